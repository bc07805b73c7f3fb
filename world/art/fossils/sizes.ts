import { speciesIds } from '../../names';

/** 1 skull, 2 trunk, 3 tail. */
export type FossilKind = 1 | 2 | 3;
export const fossilKinds: readonly FossilKind[] = [1, 2, 3];

/** Born from an egg alone: nobody digs up its bones. */
export const bonelessSpecies: readonly number[] = [104];
export const fossilSpecies: readonly number[] = speciesIds.filter((species) => !bonelessSpecies.includes(species));

export const fossilId = (species: number, kind: FossilKind) =>
  species >= 100 ? 21000 + (species - 100) * 10 + kind : 20000 + species * 10 + kind;

/** Pieces count from 1. */
export const fragmentId = (fossil: number, piece: number) => fossil * 10 + piece;

/** Side of a cell of the dig board, in stage units. */
export const boardCell = 120;

/** The cells that a piece covers in the picture of its whole fossil. */
export interface PieceCells {
  x: number;
  y: number;
  wide: number;
  high: number;
}

/** How every fossil of a kind breaks: piece 1 first. No piece is larger than two cells. */
export const piecesOf: Record<FossilKind, readonly PieceCells[]> = {
  1: [
    { x: 0, y: 0, wide: 1, high: 2 },
    { x: 1, y: 0, wide: 1, high: 1 },
    { x: 1, y: 1, wide: 1, high: 1 },
  ],
  2: [
    { x: 0, y: 0, wide: 1, high: 1 },
    { x: 1, y: 0, wide: 1, high: 1 },
  ],
  3: [
    { x: 0, y: 0, wide: 2, high: 1 },
    { x: 2, y: 0, wide: 1, high: 1 },
  ],
};

/** Side of a cell in the picture of the whole fossil, which is smaller than its pieces on the dig board. */
export const wholeCell: Record<FossilKind, number> = { 1: 66, 2: 75, 3: 52 };

/** Logical size of the picture of the whole fossil. */
export function wholeSize(kind: FossilKind): { width: number; height: number } {
  const cells = piecesOf[kind];
  return {
    width: Math.max(...cells.map((piece) => piece.x + piece.wide)) * wholeCell[kind],
    height: Math.max(...cells.map((piece) => piece.y + piece.high)) * wholeCell[kind],
  };
}
