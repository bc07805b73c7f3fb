const aYear = 31_536_000;

/**
 * Who plays here, should the device's store be gone: some browsers empty it when nobody has opened the page for a week, others
 * when they need the room. A cookie that a page has made ends as early, but the game's server renews it.
 */
export const playerCookie = {
  read(): string {
    return new RegExp(`(?:^|; )${nameHere()}=([^;]*)`).exec(allCookies())?.[1] ?? '';
  },

  write(code: string): void {
    // The server's own lasts longer than another one from here.
    if (playerCookie.read() === code) return;
    const limits = `Path=/; Max-Age=${aYear}; SameSite=Strict${isSafe() ? '; Secure' : ''}`;
    try {
      // biome-ignore lint/suspicious/noDocumentCookie: not all browsers know another way, and none needs to be fast here.
      document.cookie = `${nameHere()}=${code}; ${limits}`;
    } catch {
      // There is no page, or its browser blocks all that it would keep.
    }
  },
};

const isSafe = () => globalThis.location?.protocol === 'https:';

/** Browsers send nothing by such a name where others could read it. */
const nameHere = () => (isSafe() ? '__Secure-player' : 'player');

function allCookies(): string {
  try {
    return document.cookie;
  } catch {
    return '';
  }
}
