/** The board of every dig. */
export const rows = 6;
export const columns = 5;
/** Side of a cell. */
export const blockSize = 120;
/** Stones are wider than their cells. */
export const stoneOffsetX = -12;
/** What the player drags floats above the finger. */
export const handleOffsetY = -100;

/** A cell: x is its ROW from the top, y its column from the left. */
export interface BoardPos {
  x: number;
  y: number;
}

/** How a fragment lies that covers two cells. It is named by the left or the upper one. */
export const Orientation = { horizontal: 0, vertical: 1 } as const;
export type Orientation = (typeof Orientation)[keyof typeof Orientation];

/** What a cell of a board holds that was laid out by hand. */
export const DistributionType = { none: 0, realFragment: 1, fakeFragment: 2, item: 3 } as const;
export type DistributionType = (typeof DistributionType)[keyof typeof DistributionType];

export interface BoardPiece {
  id: number;
  pos: BoardPos;
}

export interface BoardFragment extends BoardPiece {
  /** Only where it covers two cells. */
  orientation?: Orientation;
}

/** A dig as it lies before the player. */
export interface Board {
  /** The fossils that can be completed. */
  fossil: number[];
  realFragment: BoardFragment[];
  /** Each looks like the fragment whose id it has. */
  fakeFragment: BoardFragment[];
  item: BoardPiece[];
  /** From the top left to the bottom right: each overlaps the ones before it. */
  stone: BoardPiece[];
}
