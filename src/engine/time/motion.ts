import { frameClock } from '../../foundation/FrameClock';

/** Something that moves by itself: a transition, a clip, a list that glides on, a visitor on the way. */
export interface Mover {
  /** One frame of the given length; called until the mover is put to rest. */
  _move(seconds: number): void;
}

/** Who moves, with the frame in which it began. Nobody here costs nothing per frame. */
const movers = new Map<Mover, number>();

function stepAll(): void {
  for (const [mover, since] of movers) {
    // What another mover has just started waits for the next frame.
    if (since === frameClock.frame) continue;
    try {
      mover._move(frameClock.deltaSeconds);
    } catch (error) {
      frameClock.onError(error);
    }
  }
  if (!movers.size) frameClock.clear(movers, stepAll);
}

/** From the next frame on the mover moves; harmless when it already does. */
export function setMoving(mover: Mover): void {
  if (!movers.size) frameClock.loopLate(movers, stepAll);
  if (!movers.has(mover)) movers.set(mover, frameClock.frame);
}

export function setResting(mover: Mover): void {
  movers.delete(mover);
}

/** For tests: whether anything would be called in the next frame. */
export function moverCount(): number {
  return movers.size;
}
