import { RpcServer } from '../data/records/RpcServer';
import { TableServer } from '../data/tables/TableServer';
import { Cfg } from '../foundation/Cfg';
import { Slot } from '../foundation/Slot';

/** Where the player gets more vorns of a species. `opened` runs once the screen is there. */
export interface VornSources {
  showDigLevel(level: number, opened: () => void): void;
  /** Holy species are fished. */
  showFishing(level: number, opened: () => void): void;
  /** Whether the player may fish for that holy vorn. */
  isFishingOpen(vornId: number): boolean;
}

export const vornSourceSlot = new Slot<VornSources>('vorn sources', { isFishingOpen: () => false });

/** Leads to where more of that vorn come from. */
export function showSource(vornId: number, opened: () => void): void {
  if (TableServer.vornTable.getVorn(vornId)?.isGodVorn) {
    const species = Cfg.SpVornCfg.spVorn.find(({ id }) => id === vornId);
    if (species) vornSourceSlot.use.showFishing(species.fishLv, opened);
    else console.error('跳转钓鱼关卡不存在：{0}', vornId);
    return;
  }
  const level = RpcServer.vornData.findDigLevelByVornId(vornId);
  if (level) vornSourceSlot.use.showDigLevel(level, opened);
  else console.error('跳转关卡不存在：{0}', vornId);
}
