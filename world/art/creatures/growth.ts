import type { Growth } from '../../names';

/** What growing up changes: `size` scales the whole figure, the rest multiplies the adult's numbers on top. */
export interface GrowthFactors {
  size: number;
  body: number;
  head: number;
  neck: number;
  leg: number;
  tail: number;
  ornament: number;
  /** How many marks the skin has. */
  marks: number;
  eyes: number;
  muzzle: number;
  /** Turns of the curl on the flank. */
  turns: number;
}

export const growths: Record<Growth, GrowthFactors> = {
  1: {
    size: 0.6,
    body: 0.88,
    head: 1.3,
    neck: 0.42,
    leg: 0.72,
    tail: 0.62,
    ornament: 0.52,
    marks: 0.45,
    eyes: 1.16,
    muzzle: 0.72,
    turns: 0.8,
  },
  2: {
    size: 0.8,
    body: 0.95,
    head: 1.13,
    neck: 0.72,
    leg: 0.88,
    tail: 0.82,
    ornament: 0.77,
    marks: 0.75,
    eyes: 1.07,
    muzzle: 0.86,
    turns: 1.4,
  },
  3: {
    size: 1,
    body: 1,
    head: 1,
    neck: 1,
    leg: 1,
    tail: 1,
    ornament: 1,
    marks: 1,
    eyes: 1,
    muzzle: 1,
    turns: 2.1,
  },
};
