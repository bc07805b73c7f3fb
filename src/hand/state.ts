import { ItemBag } from '../data/items/ItemBag';
import { BuildingType } from '../data/kinds';
import { PendingCredits } from '../data/PendingCredits';
import { Player } from '../data/player/Player';
import { RpcServer } from '../data/records/RpcServer';
import { VornWhere } from '../data/records/VornSpeci';
import { TimeUtil } from '../foundation/TimeUtil';

/** What a player could tell of the game. */
export interface GameState {
  /** Seconds of the game's clock. */
  time: number;
  coins: number;
  diamonds: number;
  /** What lies in the bag, those two included, by its id. */
  items: Record<number, number>;
  /** What is earned and not there yet, since it flies or is being shown; by its id. */
  flying: Record<number, number>;
  stamina: number;
  popularity: number;
  parkLevel: number;
  /** One entry for each vorn. */
  vorns: { id: number; where: 'Box' | 'Habitat' | 'Nest' }[];
  /** In the order of the park. */
  buildings: { type: string; level: number; income: number }[];
}

const { All: _, ...places } = VornWhere;

/** Null before the player has logged in. */
export function state(): GameState | null {
  if (!RpcServer.me) return null;
  return {
    time: TimeUtil.nowTime,
    coins: ItemBag.me.getItemNum(ItemBag.MoneyId),
    diamonds: ItemBag.me.getItemNum(ItemBag.DiamondId),
    items: items(),
    flying: flying(),
    stamina: Player.power,
    popularity: Player.popular,
    parkLevel: Player.level,
    vorns: vorns(),
    buildings: RpcServer.parkData.buildingDatas.map(({ type, level = 1, income = 0 }) => ({
      type: nameIn(BuildingType, type),
      level,
      income,
    })),
  };
}

function items(): GameState['items'] {
  const found: GameState['items'] = {};
  ItemBag.me.traverse(({ id, num }) => {
    found[id] = num;
  });
  return found;
}

function flying(): GameState['flying'] {
  const found: GameState['flying'] = {};
  for (const { id, num } of PendingCredits.all) {
    found[id] = (found[id] ?? 0) + num;
  }
  return found;
}

function vorns(): GameState['vorns'] {
  const found: GameState['vorns'] = [];
  RpcServer.vornData.traverseVorn(VornWhere.All, 0, ({ id, num, where }) => {
    for (let i = 0; i < num; i += 1) found.push({ id, where: nameIn(places, where) });
  });
  return found;
}

function nameIn<Name extends string>(kinds: Record<Name, number>, value: number): Name {
  return Object.keys(kinds).find((name) => kinds[name as Name] === value) as Name;
}
