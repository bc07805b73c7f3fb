/** Loads the page anew; answers false where there is none. */
export function reloadPage(): boolean {
  if (typeof globalThis.location?.reload !== 'function') return false;
  location.reload();
  return true;
}

/**
 * Calls each time the page goes out of sight. That may be the last that it hears: browsers end hidden pages without a word.
 * Without a page, or with the empty one of the native shell, there is nothing to call for.
 */
export function onPageLeft(listener: () => void): void {
  if (!globalThis.document?.addEventListener) return;
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) listener();
  });
  // Some browsers tell a page that is closed this alone.
  globalThis.addEventListener?.('pagehide', listener);
}
