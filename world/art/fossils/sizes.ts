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

/** How many cells of the dig board a piece covers. */
export interface PieceCells {
  wide: 1 | 2;
  high: 1 | 2;
}

/** The pieces of every fossil of a kind: piece 1 first. */
export const piecesOf: Record<FossilKind, readonly PieceCells[]> = {
  // Neck and near side, face, jaw.
  1: [
    { wide: 1, high: 2 },
    { wide: 1, high: 1 },
    { wide: 1, high: 1 },
  ],
  // Rear and front ribs.
  2: [
    { wide: 1, high: 1 },
    { wide: 1, high: 1 },
  ],
  // Tip and root.
  3: [
    { wide: 2, high: 1 },
    { wide: 1, high: 1 },
  ],
};

/** Logical size of the picture of a whole fossil. */
export const wholeSize: Record<FossilKind, { width: number; height: number }> = {
  1: { width: 136, height: 136 },
  2: { width: 150, height: 84 },
  3: { width: 156, height: 60 },
};
