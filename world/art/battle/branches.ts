import type { Picture } from '../../format/picture';
import { tone } from '../draw/colour';
import { lineOf } from '../interface/surfaces';

/** From the middle of the talents' page to the talents at its sides, and from one row to the next. */
export const branchSize = { width: 380, height: 136, reach: 177, fall: 121 };

const { width, reach, fall } = branchSize;
const middle = width / 2;
const edge = 8;

/** A pair leads down to a single talent, or a single one down to a pair. */
const ways = {
  talent_branch_join: `M${middle - reach} ${edge}H${middle + reach}M${middle} ${edge}V${edge + fall}`,
  talent_branch_fork: `M${middle} ${edge}V${edge + fall}M${middle - reach} ${edge + fall}H${middle + reach}`,
};

export const branches: Picture[] = Object.entries(ways).flatMap(([name, way]): Picture[] => [
  { name, ...sizeOf(), density: 1, draw: () => lineOf(way, '#D9BE96', 10) },
  {
    name: `${name}_lit`,
    ...sizeOf(),
    density: 1,
    draw: () => lineOf(way, '#DA7800', 16) + lineOf(way, tone.amber, 10) + lineOf(way, '#FFF3C4', 3.4),
  },
]);

function sizeOf() {
  return { width, height: branchSize.height };
}
