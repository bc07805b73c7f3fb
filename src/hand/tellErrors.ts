import { frameClock } from '../foundation/FrameClock';

/** What breaks in the running game lies over it, as a mistake in the world does. */
export function tellErrors(): void {
  if (!import.meta.hot) return;
  addEventListener('error', ({ error }) => tellOnPage(error));
  addEventListener('unhandledrejection', ({ reason }) => tellOnPage(reason));
  // Most of the game happens in its frames, which go on after an exception.
  const { onError } = frameClock;
  frameClock.onError = (error) => {
    onError(error);
    tellOnPage(error);
  };
}

/** The first one stays, whatever comes of it. */
function tellOnPage(error: unknown): void {
  const Overlay = customElements.get('vite-error-overlay') as (new (error: object) => HTMLElement) | undefined;
  // Browsers also complain of what is no exception.
  if (!error || !Overlay || document.querySelector('vite-error-overlay')) return;
  const { message = String(error), stack = '' } = error as Partial<Error>;
  document.body.append(new Overlay({ message, stack }));
}
