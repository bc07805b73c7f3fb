import { _Math } from '../../foundation/_Math';
import { RpcServer } from '../records/RpcServer';
import { TableServer } from '../tables/TableServer';

/** Whoever comes while none of the wanted species has a habitat. */
const firstVorn = 10011;

/** Ids of vorns of the lowest level, each of a species drawn by weight among those that have a habitat already. */
export function drawVorns(count: number, choices: readonly { type: number; w: number }[]): number[] {
  const housed = choices.filter(({ type }) => RpcServer.vornData.getBuildingIndex(type) >= 0);
  return Array.from({ length: count }, () => {
    const drawn = housed[_Math.rand_weights_by(housed, 'w')];
    return drawn ? TableServer.vornTable.getVornsByType(drawn.type)![0].id : firstVorn;
  });
}
