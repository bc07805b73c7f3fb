/*
 * Checks what the shop and its rewards rely on: items with a fixed type and effect, the ranges of
 * item ids, the offers, and the reward points that a video or a share pays. The rules stand alone
 * and build their own lookups from ItemTable. The bare numbers in their lists are mostly item ids,
 * so renumbering an item means changing them here too.
 */
import type { PromoteEntry } from '../types';
import { at, type Rule } from './reading';

export const items: Rule = function* ({ config, sheets }) {
  const byId = new Map(config.ItemTable.map((row) => [row.id, row]));
  // A type or effect left undefined isn't skipped: the row must not have one either. An item gets
  // one message at most, for the first thing that fails.
  const types: [id: number, type: string | undefined, effect?: string][] = [
    [1, 'money'],
    [2, 'diamond'],
    [4, undefined],
    [5, undefined],
    [11, 'money'],
    [12, undefined],
    [13, 'package', 'AddStamina'],
    [14, undefined],
    [15, undefined, 'AddVorn'],
    [16, undefined, 'AddCollection'],
  ];
  for (const [id, type, effect] of types) {
    const row = byId.get(id);
    if (!row) yield `ItemTable, item ${id}: the game asks for it`;
    else if (row.type !== type) yield `ItemTable, item ${id}.type: should be ${type ?? 'absent'}`;
    else if (row.useFunc !== effect) yield `ItemTable, item ${id}.useFunc: should be ${effect ?? 'absent'}`;
  }
  const relics = new Set(sheets.collection.map(({ id }) => id));
  for (const { id, type } of config.ItemTable) {
    if (id >= 100000) yield `ItemTable, item ${id}.id: from 100000 on live fragments`;
    if (sheets.fossil.some((line) => line.id === id)) {
      yield `ItemTable, item ${id}.id: is a fossil, fishing would mix them up`;
    }
    // Three facts must agree: the id range, the type and a row in the sheet. Item 450 with another
    // type is reported, and so is a collectible with id 501.
    const relic = id > 400 && id <= 500;
    if (relic !== (type === 'collection') || relic !== relics.has(id)) {
      yield `ItemTable, item ${id}: ids 401 to 500 are collectibles with rows in the sheet collection, no others`;
    }
  }
  for (const id of relics) {
    const levels = sheets.collection.filter((line) => line.id === id).map(({ upgradeNum }) => Number(upgradeNum));
    // Rows are taken in sheet order: 3, 5, -1 is right, 3, -1, 5 is not. A relic with a single row
    // needs a negative number there.
    const sound = levels.every((count, i) => (i === levels.length - 1 ? count < 0 : count > 0));
    if (!sound) yield `${at('collection', id, 'upgradeNum')}: should be above 0, and negative at the top level only`;
  }
};

export const shop: Rule = function* ({ config }) {
  const offers = config.ShopCfg.flatMap(({ items: always, lockItems }) => [...always, ...lockItems]);
  const types = new Map(config.ItemTable.map(({ id, type }) => [id, type]));
  // The highest idx decides, not the place in the list.
  const last = offers.reduce((a, b) => (b.idx > a.idx ? b : a));
  if (last.id !== 4 || last.costTp !== 1) {
    yield 'ShopCfg: the bomb must stand last and cost an item, its guide looks there';
  }
  for (const { globalID, id, costTp } of offers) {
    // An unknown item and one without a type both give undefined here, so either is refused for
    // video offers.
    if (costTp === 2 && !types.get(id)) {
      yield `ShopCfg, offer ${globalID}.costTp: no reward point pays item ${id} by video`;
    }
  }
  for (const id of [1, 2, 11, 13]) {
    const row = config.ShopPoorItems.find(({ itemID }) => itemID === id);
    if (!row) yield `ShopPoorItems: without a row for item ${id} a shortage shows nothing`;
    // Without a row no offer matches, so the message above stays the only one for that item.
    const offer = offers.find(({ globalID }) => globalID === row?.shopGlobalID);
    if (offer && !(offer.icon && types.get(offer.id))) {
      yield `ShopCfg, offer ${offer.globalID}.icon: a shortage shows it`;
    }
  }
};

const rewardPoints = `BattleRevive TalentRevert Chisel ExploreSpeedUp UpgradeExplorer Fishing GetDice KnockEgg BuyCoin
  BuyDiamond FreePower RedPacket SevenDay RandomRwd_coin RandomRwd_Diamond RandomRwd_fishing RandomRwd_explore
  Customer`.split(/\s+/);

export const videos: Rule = function* ({ config }) {
  const names = new Set<string>();
  // Joining both lists tests the points named above even when the configuration lacks them, and
  // further ones that it adds, each once.
  for (const key of new Set([...rewardPoints, ...Object.keys(config.FreePromoteCfg)])) {
    if (['adv', 'share', 'failPass'].includes(key)) continue;
    const entry = config.FreePromoteCfg[key] as PromoteEntry | undefined;
    if (!entry?.name || !entry.promotes?.length) yield `FreePromoteCfg, ${key}: needs a name and a line`;
    else if (names.has(entry.name)) yield `FreePromoteCfg, ${key}.name: ${entry.name} stands twice`;
    names.add(entry?.name ?? '');
  }
  const stamina = config.FreePromoteCfg.FreePower as PromoteEntry | undefined;
  if (!stamina?.loop) yield 'FreePromoteCfg, FreePower.loop: the shortage dialog shows how many are left';
  for (const line of ['adv', 'share'] as const) {
    if (!config.FreePromoteCfg[line]?.icon) yield `FreePromoteCfg, ${line}.icon: all buttons fall back on it`;
  }
  for (const [key, value] of Object.entries(config.ShareCards)) {
    if (key !== 'pools' && typeof value !== 'number') yield `ShareCards, ${key}: groups are numbers, not texts`;
  }
  const paid = [1, 2, 5, 11, 12];
  // Events of other types may give any item; the list binds those of type adv alone.
  const unpaid = config.RandomRwdCfg.events.findIndex(({ type, itemId }) => type === 'adv' && !paid.includes(itemId));
  if (unpaid >= 0) yield `RandomRwdCfg, events[${unpaid}].itemId: no reward point pays it, the bubbles would stop`;
  if (config.CustomerCfg.happyCustomerReward.id !== 11) {
    yield 'CustomerCfg, happyCustomerReward.id: only item 11 is paid';
  }
};
