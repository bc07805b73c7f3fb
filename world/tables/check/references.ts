/*
 * Checks that ids and names used in sheets and configuration exist where they are defined. `known`
 * tells how to gather the ids of a kind of thing, two tables tie columns and configuration paths
 * to a kind, and a third lists prizes whose own type field picks it. `references` walks the three
 * tables in turn against the same gathered ids. A new column or path needs just a line in its
 * table, as long as its kind stands in `known`.
 */
import { columns } from '../columns';
import type { Cell, SheetName } from '../types';
import { at, numbers, packedOf, pairOf, places, prizesOf, type Reading, type Rule, weightedOf } from './reading';

/** Everything that a cell or a key can name, with the ids that exist. */
const known = {
  // The functions gather anew at each call, and `references` keeps the result. Doubles do no harm,
  // since the ids end up in a Set.
  item: ({ config }: Reading) => config.ItemTable.map(({ id }) => id),
  relic: ({ sheets }: Reading) => sheets.collection.map(({ id }) => id),
  vorn: ({ sheets }: Reading) => sheets.vorn.map(({ id }) => id),
  'first-level vorn': ({ sheets }: Reading) => sheets.vorn.filter(({ level }) => level === 1).map(({ id }) => id),
  // Taken from the type column, not from the row ids, so the levels of one species give the same
  // value several times.
  species: ({ sheets }: Reading) => sheets.vorn.map(({ type }) => type),
  fossil: ({ sheets }: Reading) => sheets.fossil.map(({ id }) => id),
  fragment: ({ sheets }: Reading) => sheets.fragment.map(({ id }) => id),
  'dig level': ({ sheets }: Reading) => sheets.digLevel.map(({ id }) => id),
  // 0 is accepted beside the real ids, so a level may have 0 among its npcIds.
  enemy: ({ sheets }: Reading) => [0, ...sheets.npc.map(({ id }) => id)],
  'battle level': ({ sheets }: Reading) => sheets.level.map(({ id }) => id),
  talent: ({ sheets }: Reading) => sheets.talent.map(({ id }) => id),
  figure: ({ config }: Reading) => config.AnimCfg.map(({ id }) => id),
  'battle type': ({ config }: Reading) => config.BattleCfg.fight.map(({ type }) => type),
  // Object keys are texts even where they look like numbers; the lookup compares texts for that
  // reason.
  skill: ({ config }: Reading) => Object.keys(config.BattleCfg.skillInfos),
  'visitor group': ({ sheets }: Reading) => sheets.customer.map(({ flag }) => flag),
  function: ({ config }: Reading) => Object.keys(config.FuncList),
  // A name counts only if its guide is there as well: a value of GuideName without a key in
  // GuideCfg is unknown, and a function that names it gets a message.
  guide: ({ config }: Reading) => Object.values(config.GuideName).filter((name) => name in config.GuideCfg),
  'guide target': ({ config }: Reading) => Object.values(config.GuideUIID),
  'guide event': ({ config }: Reading) => Object.values(config.GuideStartEvt),
  'reward point': ({ config }: Reading) => Object.keys(config.FreePromoteCfg),
  'share group': ({ config }: Reading) => Object.keys(config.ShareCards.pools),
  'share occasion': ({ config }: Reading) => Object.keys(config.ShareCards),
  'shop offer': ({ config }: Reading) => config.ShopCfg.flatMap(({ items }) => items.map(({ globalID }) => globalID)),
  'fishing reward': ({ config }: Reading) => [999, ...config.FishingCfg.rewards.map(({ id }) => id)],
  'hopscotch reward': ({ config }: Reading) => config.HopscotchCfg.rewards.map(({ id }) => id),
  'explorer kind': ({ config }: Reading) => config.ExploreCfg.buff.map(({ id }) => id),
  'explorer buff': ({ config }: Reading) => Object.values(config.ExploreCfg.buffType),
  'mission type': ({ config }: Reading) => Object.values(config.DailyMissionCfg.missionType),
  'side game': ({ config }: Reading) => Object.values(config.DailyPlayCfg.funcType),
  'ad unit': ({ config }: Reading) => Object.keys(config.AdvCfg.Video),
  'particle effect': ({ config }: Reading) => config.ParticleCfg.particles.map(({ name }) => name),
  // A distribution may hold 0 or a stone from either of the two lists.
  stone: ({ config }: Reading) => [0, ...config.DigCfg.normalStone, ...config.DigCfg.gapStone],
} satisfies Record<string, (reading: Reading) => Iterable<Cell>>;
/**
 * Taken from the keys of `known`, so a misspelt kind in the tables below doesn't compile.
 */
type Thing = keyof typeof known;

/**
 * Says what a column names, while the column's kind in `columns` says how its cells are written.
 * Column names are plain strings to the compiler, and one that `columns` lacks would make `idsIn`
 * throw, as it has no kind to read.
 */
const inSheets: Partial<Record<SheetName, Record<string, Thing>>> = {
  vorn: { battleType: 'battle type', skillId: 'skill', upgradeCost: 'item', parts: 'fossil', model: 'figure' },
  fossil: { part: 'fragment' },
  mission: { reward: 'item' },
  digLevel: {
    pool1: 'fossil',
    pool2: 'fossil',
    pool3: 'fossil',
    itemPool: 'item',
    collectPool: 'relic',
    limitPool: 'item',
    existVorn: 'first-level vorn',
  },
  customer: { model: 'figure' },
  collection: { id: 'item' },
  npc: { vornId: 'vorn' },
  level: { npcIds: 'enemy', rewards: 'item', firstRewards: 'item' },
  chapter: { levels: 'battle level', rewards: 'item' },
  talent: { battleType: 'battle type', parents: 'talent' },
};

/**
 * Paths are written for `places`. A * also crosses keys that lack the next step, and these drop
 * out: under FishingLevelCfg it meets showRwardID, which has no `rewards`. For the same reason a
 * misspelt step finds nothing and gives no message, so a new path is best tried once with a wrong
 * id.
 */
const inSections: Record<string, Thing> = {
  'SpVornCfg.spVorn[].id': 'first-level vorn',
  'DigCfg.boomCostItem': 'item',
  'DigCfg.introduceItems[].id': 'item',
  'DigLevelCfg.*.fossils[]': 'fossil',
  'DigLevelCfg.*.distribution[][].stone': 'stone',
  'CollectionCfg.firstFreeCollection': 'relic',
  'ExploreCfg.ledge[].ledgeLvl': 'dig level',
  'ExploreCfg.buff[].bufferType': 'explorer buff',
  'ExploreCfg.openFreeExplorers[].buffId': 'explorer kind',
  'ExploreCfg.reserveExplorers[].buffId': 'explorer kind',
  'ExploreCfg.reward.collection[].id': 'relic',
  'ExploreCfg.newYearOutput.ids[]': 'item',
  'FishingLevelCfg.*.specialVornId': 'vorn',
  'FishingLevelCfg.*.showRwardID[]': 'fishing reward',
  'FishingLevelCfg.*.*.rewards.limit.totalPool[].id': 'fishing reward',
  'FishingLevelCfg.*.*.rewards.normal[].id': 'fishing reward',
  'FishingLevelCustomCfg.*.*[].id': 'fishing reward',
  'FishingCfg.paopao.effectName': 'particle effect',
  'HopscotchLevelCfg.*.spBlock[].reward[].id': 'hopscotch reward',
  'KnockEggCfg.goldRwdPool[].itemId': 'item',
  'KnockEggCfg.silverRwdPool[].itemId': 'item',
  'KnockEggCfg.cost.itemId': 'item',
  'BattleCfg.fight[].restraint[]': 'battle type',
  'BattleCfg.skillInfos.*.particles[]': 'particle effect',
  'BattleCfg.preloadParticles[]': 'particle effect',
  'TicketLobbyUpdateCfg.update[].cost.id': 'item',
  'StoreUpdateCfg.*[].cost.id': 'item',
  'InitCfg.NewPlayerReward[].id': 'item',
  'AppGuide.miniGame.rewards[].id': 'item',
  'CustomerCfg.random[][]': 'visitor group',
  'CustomerCfg.randomEventDiamondReward.id': 'item',
  'CustomerCfg.itemCustomerCfgs[].unlockFollow': 'function',
  'CustomerCfg.itemCustomerCfgs[].freePromote': 'reward point',
  'CustomerCfg.itemCustomerCfgs[].randomEventItemReward.id': 'item',
  'CustomerCfg.cryCustomerTips.rewardID': 'item',
  'CustomerCfg.vornErrorTips.rewardID': 'item',
  'CustomerCfg.shareEventTips.rewardID': 'item',
  'ParkTargetCfg.showUnlockedFuncs[].name': 'function',
  'FuncList.*.complete.guide': 'guide',
  'GuideCfg.*[].btn': 'guide target',
  'GuideCfg.*[].evt': 'guide event',
  'DailyMissionCfg.missions[].type': 'mission type',
  'DailyMissionCfg.missions[].rewardId': 'item',
  'DailyMissionCfg.finishRewards[].rewardId': 'item',
  'DailyPlayCfg.funcs[].type': 'side game',
  'RandomRwdCfg.events[].itemId': 'item',
  'ActivityCfg.newYear.rewardList[].costList[].id': 'item',
  'ShopCfg[].items[].id': 'item',
  'ShopCfg[].items[].costID': 'item',
  'ShopCfg[].lockItems[].id': 'item',
  'ShopCfg[].lockItems[].costID': 'item',
  'ShopCfg[].lockItems[].lockFunc': 'function',
  'ShopPoorItems[].itemID': 'item',
  'ShopPoorItems[].shopGlobalID': 'shop offer',
  'FreePromoteCfg.*.promotes[].shareID': 'share occasion',
  'AdvCfg.Video.default.id': 'ad unit',
  'ShareCards.defaultGrpID': 'share group',
  'ShareCards.inviteNew': 'share group',
  'ShareCards.ShareEvent': 'share group',
  'ShareCards.RandomRwd_share': 'share group',
  'InviteFriendsCfg.Bronze[].rewards[].rewardId': 'item',
  'InviteFriendsCfg.Sliver[].rewards[].rewardId': 'item',
  'InviteFriendsCfg.Gold[].rewards[].rewardId': 'item',
  'InviteFriendsCfg.rewards[].items.id': 'item',
  'ItemTable[].useArgs[].id': 'relic',
  'ItemTable[].useArgs[].type': 'species',
};

/** Lists of prizes whose `type` says what the id is. */
const prizeLists: [path: string, id: string, type: string][] = [
  ['ActivityCfg.newYear.rewardList[]', 'rewardId', 'rewardType'],
  ['SevenDayLoginCfg.FirstRewards[]', 'rewardId', 'type'],
  ['SevenDayLoginCfg.FirstRewards[]', 'showRewardId', 'type'],
  ['SevenDayLoginCfg.Rewards[]', 'rewardId', 'type'],
  ['SevenDayLoginCfg.Rewards[]', 'showRewardId', 'type'],
  ['KnockEggCfg.goldRwdPool[]', 'itemId', 'type'],
  ['KnockEggCfg.silverRwdPool[]', 'itemId', 'type'],
];

/**
 * Takes the ids out of a cell and leaves counts and weights aside. Packed 1203 gives 12, weighted
 * "5.30,6.70" gives 5 and 6, prizes "11,50|2,5" give 11 and 2. Empty cells differ by kind: packed,
 * list and plain ones name nothing and pass, whereas a pair or prizes give undefined and weighted
 * gives 0, which are looked up like other ids.
 */
function idsIn(cell: Cell, kind: string): Cell[] {
  if (kind.startsWith('packed')) return packedOf(cell).map(([id]) => id);
  if (kind === 'weighted') return weightedOf(cell).map(([id]) => id);
  if (kind === 'prizes') return prizesOf(cell).map(([id]) => id);
  if (kind === 'pair') return [pairOf(cell)[0]];
  if (kind.startsWith('list')) return numbers(cell);
  return cell === null ? [] : [cell];
}

export const references: Rule = function* (reading) {
  // Filled on first need and kept for this run alone, because another reading can have other ids.
  const ids = new Map<Thing, Set<string>>();
  const exists = (thing: Thing, id: unknown) => {
    // Both sides become text, so 12 in a sheet matches the key "12" of a section.
    if (!ids.has(thing)) ids.set(thing, new Set([...known[thing](reading)].map(String)));
    return ids.get(thing)!.has(String(id));
  };

  // Messages find the row by `line.id`, so a sheet added to the table needs a column id.
  for (const [sheet, named] of Object.entries(inSheets) as [SheetName, Record<string, Thing>][]) {
    const kinds = columns[sheet] as Record<string, string>;
    for (const line of reading.sheets[sheet] as Record<string, Cell>[]) {
      for (const [column, thing] of Object.entries(named)) {
        const wrong = idsIn(line[column], kinds[column]).filter((id) => !exists(thing, id));
        // A cell with several unknown ids gets a message for each of them.
        for (const id of wrong) yield `${at(sheet, line.id, column)}: there is no ${thing} ${id}`;
      }
    }
  }
  for (const [path, thing] of Object.entries(inSections)) {
    // Absent values never arrive here, so an optional field may be left out.
    for (const { where, value } of places(reading.config, path)) {
      if (!exists(thing, value)) yield `${where}: there is no ${thing} ${value}`;
    }
  }
  for (const [path, id, type] of prizeLists) {
    // These paths stop at the prize itself, because its type and its id must be read together. An
    // id that is absent is therefore looked up as undefined and reported, unlike in the sections
    // above.
    for (const { where, value } of places(reading.config, path)) {
      const prize = value as Record<string, number>;
      // Types count from 1: 1 is an item, 2 a fossil, 3 a vorn. Type 0 looks at index -1, and 4 or
      // a missing type finds nothing either, so all of these are reported as no such prize.
      const thing = (['item', 'fossil', 'vorn'] as const)[prize[type] - 1];
      if (!thing || !exists(thing, prize[id])) {
        yield `${where}.${id}: there is no ${thing ?? 'such prize'} ${prize[id]}`;
      }
    }
  }
};
