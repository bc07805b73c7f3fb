import { Rect } from '../../foundation/Rect';
import type { VornZone } from './VornScene';

/** Where somebody's feet are, in the space of the page. */
export interface Place {
  x: number;
  y: number;
}

/** The part of the meadow in which one vorn strolls, and what counts when it is chosen. */
export class Beat implements VornZone {
  readonly vornZone = new Rect();
  /** Its middle; null for one that has none yet. */
  place: Place | null = null;
  /** The player has put the vorn there: it isn't sent elsewhere. */
  isChosen = false;
  /** Who strolls there, once it is on the page. */
  walker: { readonly localX: number; readonly localY: number } | null = null;

  /**
   * How far the vorn's face is from its feet, to the side and above, and how far up it covers those behind it. Who is sought stands
   * before all others.
   */
  constructor(
    readonly reach: number,
    readonly tall: number,
    readonly cover: number,
    readonly isSought = false,
  ) {}
}
