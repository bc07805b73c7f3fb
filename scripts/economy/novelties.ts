import { BattleMgr } from '../../src/battle/BattleMgr';
import { ItemBag } from '../../src/data/items/ItemBag';
import { Player } from '../../src/data/player/Player';
import { RpcServer } from '../../src/data/records/RpcServer';
import { VornWhere } from '../../src/data/records/VornSpeci';
import { TableServer } from '../../src/data/tables/TableServer';
import { Cfg } from '../../src/foundation/Cfg';
import { Store } from '../../src/park/Store';
import { functionSlot } from '../../src/park/services';
import { VornPark } from '../../src/park/VornPark';
import { ExploreMgr } from '../../src/sidegames/expeditions/ExploreMgr';
import { FishingMgr } from '../../src/sidegames/fishing/FishingMgr';
import { digLevels } from '../../world/tables/digging';
import { relics } from '../../world/tables/items';
import { nameOf, species } from '../../world/tables/species';

/** A vorn of this level looks like none before. */
const grownUp = 3;

/** All that a player has seen for the first time by now, by a short name. */
export function reached(): string[] {
  const { vornData } = RpcServer;
  const functions = Object.entries(Cfg.FuncList).filter(
    ([, entry]) => entry.title && functionSlot.use.isFuncOpen(entry),
  );
  const owned = species.filter(({ id }) => vornData.getVornTypeUnlock(id));
  const layers = digLevels.filter(({ opensAt }) => opensAt <= Player.level);
  const waters = Cfg.SpVornCfg.spVorn.filter(({ id }) => FishingMgr.me.isSpVornUnlocked(id));
  const leagues = TableServer.battleTable.getChapters().filter(({ id }) => id <= BattleMgr.me.chapterId);
  return [
    ...functions.map(([, { title }]) => `${title}`),
    ...owned.map(({ id }) => nameOf(id)),
    ...grown(),
    ...layers.map(({ name }) => name),
    ...waters.map(({ fishLv }) => `${fishLv}号水域`),
    ...Array.from({ length: ExploreMgr.me.unlockLedgeNum }, (_, i) => `探险${i + 1}`),
    ...(functionSlot.use.isFuncOpen(Cfg.FuncList.battle) ? leagues.map(({ name }) => name) : []),
    ...stores(),
    ...relics.filter((id) => vornData.getCollectionLevel(id) > 0).map((id) => ItemBag.me.fetchItemBase(id).name),
  ];
}

function grown(): string[] {
  const levels = new Set<string>();
  RpcServer.vornData.traverseVorn(VornWhere.All, 0, ({ id }) => {
    const level = TableServer.vornTable.getVornLevel(id);
    for (let at = grownUp; at <= level; at += 1) levels.add(`${nameOf(TableServer.vornTable.getVornType(id))}${at}级`);
  });
  return [...levels];
}

function stores(): string[] {
  const found: string[] = [];
  VornPark.me.traverseBuilding((building) => {
    if (building instanceof Store) found.push(`商店${building.typeIndex + 1}`);
  });
  return found;
}
