import { _Math } from '../../foundation/_Math';
import { Rect } from '../../foundation/Rect';

/** Where somebody's feet are, in the space of the page. */
export interface Place {
  x: number;
  y: number;
}

/** The part of the meadow in which a vorn strolls. Who is outside of it, since others have come, finds its way in and never jumps. */
export class Beat extends Rect {
  /** Its middle; null for one that has none yet. */
  place: Place | null = null;
  /** The player has put the vorn there: it isn't sent elsewhere. */
  isChosen = false;
  /** Who strolls there, once it is on the page. */
  walker: { readonly localX: number; readonly localY: number } | null = null;

  /** How far the vorn's face is from its feet, to the side and above. */
  constructor(
    readonly reach: number,
    readonly tall: number,
  ) {
    super();
  }

  // From outside, the way back closes behind the vorn.
  override get left(): number {
    return Math.min(this.x, this.walker?.localX ?? this.x);
  }

  override get right(): number {
    return Math.max(super.right, this.walker?.localX ?? this.x);
  }

  override get top(): number {
    return Math.min(this.y, this.walker?.localY ?? this.y);
  }

  override get bottom(): number {
    return Math.max(super.bottom, this.walker?.localY ?? this.y);
  }

  /** So far to either side, to the back and to the front of its place, as far as there is room. */
  spread(across: number, deep: number, { left, right, top, bottom }: Rect): void {
    const { x, y } = this.place!;
    const [from, to] = [_Math.clamp(left, right, x - across), _Math.clamp(left, right, x + across)];
    const [back, front] = [_Math.clamp(top, bottom, y - deep), _Math.clamp(top, bottom, y + deep)];
    this.setTo(from, back, to - from, front - back);
  }
}
