import { pointer } from '../engine/pointer/Pointer';
import { frameClock } from '../foundation/FrameClock';

/** Milliseconds without a touch after which the player only looks on. */
const calm = 400;

/** Work that nobody waits for yet: it is done while nothing is touched, one piece a frame. */
export class QuietTime {
  private static readonly _pieces: (() => void)[] = [];

  static use(piece: () => void): void {
    QuietTime._pieces.push(piece);
    frameClock.loop(QuietTime, QuietTime._work);
  }

  private static _work(): void {
    if (pointer.idle < calm) return;
    QuietTime._pieces.shift()?.();
    if (!QuietTime._pieces.length) frameClock.clear(QuietTime, QuietTime._work);
  }
}
