import { Player } from '../../src/data/player/Player';
import { RpcServer } from '../../src/data/records/RpcServer';
import { VornWhere } from '../../src/data/records/VornSpeci';
import { TableServer } from '../../src/data/tables/TableServer';
import { Cfg } from '../../src/foundation/Cfg';
import { Gate } from '../../src/park/Gate';
import { Habitat } from '../../src/park/habitat/Habitat';
import { Store } from '../../src/park/Store';
import { VornPark } from '../../src/park/VornPark';
import { SelfTriggerEvents } from '../../src/ui/effects/SelfTriggerEvents';
import { item } from '../../world/tables/items';
import type { ItemCount } from '../../world/tables/types';

/** Something that the player can have for coins or diamonds. */
export interface Step {
  kind: 'lobby' | 'store' | 'habitat' | 'advance' | 'merge';
  /** Of the store, from 1, or the species; 0 for the lobby. */
  which: number;
  /** The one that it leads to. */
  level: number;
  price: ItemCount;
  /** Of a merge: the habitat waits for a bigger vorn. */
  isAskedFor?: boolean;
  take(): void;
}

/** All that the park would sell now, paid or not. */
export function openSteps(): Step[] {
  const steps: Step[] = [];
  VornPark.me.traverseBuilding((building) => {
    if (building instanceof Gate) steps.push(...raise('lobby', 0, building, Cfg.TicketLobbyUpdateCfg.update));
    if (building instanceof Store) steps.push(...raise('store', building.typeIndex + 1, building, building.upgradeCfg));
    if (building instanceof Habitat) steps.push(...growHabitat(building), ...merges(building));
  });
  return steps;
}

function raise(
  kind: Step['kind'],
  which: number,
  { level, index }: Gate | Store,
  rows: { parkLv: number; cost: ItemCount }[],
): Step[] {
  const { parkLv, cost } = rows[level - 1];
  if (level === rows.length || parkLv > Player.level) return [];
  return [{ kind, which, level: level + 1, price: cost, take: () => RpcServer.parkData.levelupBuilding(index) }];
}

function growHabitat(habitat: Habitat): Step[] {
  const { level, data, index, vornType: which } = habitat;
  const { upgradeCost, advanceCost } = TableServer.habitatTable.getHabitatCfgByLevel(level)!;
  if (!upgradeCost) return [];
  if (!advanceCost || data.hasAdvance) {
    const take = () => {
      data.hasAdvance = false;
      RpcServer.parkData.levelupBuilding(index);
      RpcServer.parkData.habitatUpgradeTimesToday += 1;
    };
    return [{ kind: 'habitat', which, level: level + 1, price: { id: item.coin, num: upgradeCost }, take }];
  }
  if (habitat.waitsForVorn) return [];
  const take = () => {
    data.hasAdvance = true;
    RpcServer.parkData._internal_syncBuildingData();
    habitat.habitatAdvance();
  };
  return [{ kind: 'advance', which, level: level + 1, price: { id: item.diamond, num: advanceCost }, take }];
}

function merges(habitat: Habitat): Step[] {
  const { vornData } = RpcServer;
  const which = habitat.vornType;
  const isAskedFor = habitat.waitsForVorn;
  return TableServer.vornTable
    .getVornsByType(which)!
    .filter(({ upgradeCost, parkLevel }) => upgradeCost.num > 0 && parkLevel <= Player.level)
    .filter(({ id }) => vornData.getVornNum(VornWhere.Habitat | VornWhere.Nest, which, id) >= 2)
    .map(({ id, level, upgradeCost, upgradeCostAfterBuff }) => {
      const take = () => {
        const events = new SelfTriggerEvents();
        vornData.mergeVorn(id, events);
        events.doEvent();
        vornData.mergeCountToday += 1;
      };
      const price = { id: upgradeCost.id, num: upgradeCostAfterBuff };
      return { kind: 'merge' as const, which, level: level + 1, price, isAskedFor, take };
    });
}

type Thing = Pick<Step, 'kind' | 'which'>;

export const thingName = ({ kind, which }: Thing) => (which ? `${kind} ${which}` : kind);
export const stepName = (step: Thing & Pick<Step, 'level'>) => `${thingName(step)} to level ${step.level}`;

/** What the park earns while all its buildings run. */
export function coinsPerSecond(): number {
  let coins = 0;
  VornPark.me.traverseBuilding((building) => {
    if (building instanceof Gate) {
      coins += building.getMaxIncome() / Cfg.TicketLobbyUpdateCfg.update[building.level - 1].time;
    } else if (building instanceof Store) coins += building.upgradeCfg[building.level - 1].income;
    else if (building instanceof Habitat)
      coins += TableServer.habitatTable.getHabitatCfgByLevel(building.level)!.output;
  });
  return coins;
}
