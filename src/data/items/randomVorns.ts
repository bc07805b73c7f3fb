import { _Math } from '../../foundation/_Math';
import { RpcServer } from '../records/RpcServer';
import { TableServer } from '../tables/TableServer';

/** Whoever comes while none of the wanted species has a habitat. */
const FIRST_VORN = 10011;

/**
 * Adds vorns of the lowest level, each of a species drawn by weight among those that have a habitat already. Answers their
 * ids.
 */
export function addRandomVorns(count: number, choices: readonly { type: number; w: number }[]): number[] {
  const { vornData } = RpcServer;
  const housed = choices.filter(({ type }) => vornData.getBuildingIndex(type) >= 0);
  return Array.from({ length: count }, () => {
    const drawn = housed[_Math.rand_weights_by(housed, 'w')];
    const id = drawn ? TableServer.vornTable.getVornsByType(drawn.type)![0].id : FIRST_VORN;
    vornData.addVorn(id, 1);
    return id;
  });
}
