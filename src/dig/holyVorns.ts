import { Player } from '../data/player/Player';
import { TableServer } from '../data/tables/TableServer';
import { Cfg } from '../foundation/Cfg';

/** Fished, where others are dug up. */
export const isSpVorn = (vornID: number) =>
  TableServer.vornTable.isSpecialVorn(TableServer.vornTable.getVornType(vornID));

export const getSpVornCfgByVorn = (vornID: number) => Cfg.SpVornCfg.spVorn.find(({ id }) => id === vornID);

/** Whether the park is large enough for it. */
export function isSpVornUnlocked(vornID: number): boolean {
  const row = getSpVornCfgByVorn(vornID);
  return row !== undefined && Player.level >= row.unlock;
}
