import { laya_entry } from '../boot/laya_entry';
import { frameClock } from '../foundation/FrameClock';
import { buttons } from './buttons';
import { find, open } from './find';
import { followSources } from './followSources';
import { pass } from './pass';
import { state } from './state';
import { tellErrors } from './tellErrors';

/** What `window.hand` offers: it reads and waits, and leaves the playing to a real mouse. */
export const hand = { open, find, buttons, state, pass };

declare global {
  interface Window {
    hand: typeof hand;
  }
}

/** Puts the hand into the page. `window.ready` becomes true when the game runs. */
export function offerHand(): void {
  Object.assign(globalThis, { hand, ready: false });
  tellErrors();
  const look = () => {
    if (!laya_entry.me.inited) return;
    frameClock.clear(hand, look);
    Object.assign(globalThis, { ready: true });
    followSources();
  };
  frameClock.loop(hand, look);
}
