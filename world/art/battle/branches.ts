import type { Picture } from '../../format/picture';
import { shade, tone } from '../draw/colour';
import { leaf, smooth } from '../draw/shapes';
import { lineOf, plain } from '../draw/svg';

/** From the middle of the talents' page to the talents at its sides, and from one row to the next. */
export const branchSize = { width: 380, height: 142, reach: 177, fall: 121 };

const { width, reach, fall } = branchSize;
const middle = width / 2;
const edge = 8;
const foot = edge + fall;
const bend = 62;

/** Where a leaf grows, and where it points to. */
type Sprout = readonly [x: number, y: number, degrees: number];

const mirrored = (sprouts: readonly Sprout[]) =>
  sprouts.flatMap(([x, y, degrees]): Sprout[] => [
    [x, y, degrees],
    [width - x, y, 180 - degrees],
  ]);

/** Twigs: a pair leads down to a single talent, or a single one down to a pair. */
const ways = {
  talent_branch_join: {
    way: [-1, 1]
      .map(
        (side) =>
          `M${middle + side * reach} ${edge}H${middle + side * bend}Q${middle} ${edge} ${middle} ${edge + bend}V${foot}`,
      )
      .join(''),
    leaves: mirrored([
      [86, edge, 50],
      [124, edge + 4, 62],
    ]),
  },
  talent_branch_fork: {
    way: [-1, 1]
      .map(
        (side) =>
          `M${middle} ${edge}V${foot - bend}Q${middle} ${foot} ${middle + side * bend} ${foot}H${middle + side * reach}`,
      )
      .join(''),
    leaves: mirrored([
      [84, foot, -52],
      [122, foot - 3, -66],
    ]),
  },
};

const leavesOf = (sprouts: readonly Sprout[], colour: string) =>
  sprouts
    .map(([x, y, degrees], i) => {
      const blade = smooth(leaf(x, y, degrees, 27, 14, 0, 0.5));
      return lineOf(blade, shade(colour, 1.5), 4) + plain(blade, i % 4 < 2 ? colour : shade(colour, 0.4));
    })
    .join('');

export const branches: Picture[] = Object.entries(ways).flatMap(([name, { way, leaves }]): Picture[] => [
  {
    name,
    ...sizeOf(),
    density: 1,
    draw: () => leavesOf(leaves, '#DCC79A') + lineOf(way, '#B98A5E', 16) + lineOf(way, '#D6AC7C', 9),
  },
  {
    name: `${name}_lit`,
    ...sizeOf(),
    density: 1,
    draw: () =>
      leavesOf(leaves, tone.leaf) +
      lineOf(way, '#DA7800', 18) +
      lineOf(way, tone.amber, 11) +
      lineOf(way, '#FFF3C4', 3.4),
  },
]);

function sizeOf() {
  return { width, height: branchSize.height };
}
