import { functionBanner, functionPicture, goalPicture, growthOf, img, ui, vornPicture } from '../names';
import { item } from './items';
import { list, pair, type Row, sheet } from './rows';
import { nameOf, vornId } from './species';
import type { ConfigSections, FuncList } from './types';

// --- The targets. The park level is the number of targets claimed; a group of four opens when the last is done.

type Target = Pick<Row<'mission'>, 'tp' | 'target' | 'title' | 'desc' | 'icon'>;

const stores = ['纪念品店', '冷饮店'];

const popularity = (goal: number): Target => ({
  tp: 1,
  target: goal,
  title: '公园人气',
  desc: '让更多沃恩长大，人气就会上涨。',
  icon: ui(goalPicture('popularity')),
});
const speciesOwned = (goal: number): Target => ({
  tp: 2,
  target: goal,
  title: '沃恩种类',
  desc: `让${goal}种沃恩住进公园。`,
  icon: ui(goalPicture('species')),
});
const vornLevel = (id: number, level: number): Target => ({
  tp: 3,
  target: vornId(id, level),
  title: '沃恩等级',
  desc: `合成一只${level}级的${nameOf(id)}。`,
  icon: ui(vornPicture(id, growthOf(id, level), 'head')),
});
const digs = (goal: number): Target => ({
  tp: 4,
  target: goal,
  title: '挖掘次数',
  desc: `一共挖掘${goal}次。`,
  icon: ui(goalPicture('dig')),
});
const lobby = (level: number): Target => ({
  tp: 5,
  target: level,
  title: '售票厅等级',
  desc: `把售票厅升到${level}级。`,
  icon: ui(goalPicture('lobby')),
});
const habitat = (id: number, level: number): Target => ({
  tp: 6,
  target: list(id, level),
  title: '围栏等级',
  desc: `升级${nameOf(id)}的围栏。`,
  icon: ui(vornPicture(id, 1, 'head')),
});
const store = (position: number, level: number): Target => ({
  tp: 7,
  target: list(position, level),
  title: '商店等级',
  desc: `把${stores[position]}升到${level}级。`,
  icon: ui(goalPicture('store')),
});
const habitats = (count: number, level: number): Target => ({
  tp: 8,
  target: list(count, level),
  title: '围栏数量',
  desc: `让${count}座围栏升到${level}级。`,
  icon: ui(goalPicture('habitat')),
});

/**
 * Coins, bones and popularity stand side by side in most groups: whoever lacks one gets on with the others. Habitats rise one after
 * the other, so that each of their levels has two or three goals, and even who comes for five minutes reaches one every few days.
 * Whoever changes prices or goals simulates a few players anew: `scripts/economy.ts`.
 */
const groups: Target[][] = [
  [speciesOwned(1), digs(2), habitat(1, 3), vornLevel(1, 2)],
  [lobby(2), digs(5), speciesOwned(2), habitat(1, 5)],
  [habitats(2, 5), digs(12), speciesOwned(3), popularity(80)],
  [lobby(3), digs(20), speciesOwned(4), habitat(1, 9)],
  [habitats(3, 8), speciesOwned(5), store(0, 3), digs(32)],
  [lobby(5), vornLevel(1, 3), speciesOwned(6), habitats(5, 10)],
  [digs(36), store(0, 9), habitats(2, 17), popularity(300)],
  [lobby(10), habitats(6, 11), store(0, 10), popularity(500)],
  [habitats(3, 18), speciesOwned(10), lobby(11), store(1, 6)],
  [habitats(2, 19), digs(48), store(1, 8), habitats(6, 19)],
  [store(0, 12), vornLevel(2, 3), habitats(3, 20), store(1, 9)],
  [habitats(1, 22), store(0, 13), vornLevel(4, 3), habitats(4, 22)],
  [habitats(6, 23), store(1, 10), habitats(3, 24), store(0, 14)],
  [habitats(7, 24), habitats(3, 25), digs(85), popularity(3000)],
  [habitats(7, 25), store(1, 11), lobby(15), habitats(2, 26)],
  [habitats(5, 26), store(0, 15), popularity(4500), habitats(3, 27)],
  [habitats(7, 27), lobby(16), store(1, 12), habitats(1, 28)],
  [vornLevel(6, 3), habitats(7, 28), store(0, 16), habitats(1, 29)],
  [habitats(6, 29), popularity(5500), lobby(17), store(1, 13)],
  [habitats(1, 30), habitats(7, 30), digs(120), store(0, 17)],
  [habitats(1, 31), lobby(19), popularity(7500), habitats(7, 31)],
  [store(1, 14), habitats(1, 32), habitats(5, 32), vornLevel(6, 4)],
  [habitats(7, 32), store(0, 18), habitats(1, 33), lobby(20)],
  [habitats(5, 33), habitats(7, 33), store(1, 15), popularity(12000)],
  [habitats(1, 34), habitats(6, 34), lobby(21), vornLevel(3, 5)],
  [habitats(8, 34), habitats(1, 35), store(0, 19), digs(185)],
  [habitats(6, 35), habitats(10, 35), popularity(22000), store(1, 16)],
  [habitats(1, 36), habitats(6, 36), lobby(22), habitats(10, 36)],
  [habitats(1, 37), store(0, 20), habitats(6, 37), vornLevel(8, 5)],
  [habitats(10, 37), habitats(1, 38), store(1, 17), popularity(36000)],
  [habitats(6, 38), lobby(23), habitats(10, 38), digs(260)],
  [habitats(1, 39), habitats(6, 39), store(0, 21), habitats(10, 39)],
  [habitats(1, 40), lobby(24), habitats(6, 40), popularity(52000)],
  [habitats(10, 40), store(1, 18), habitats(1, 41), vornLevel(10, 5)],
  [habitats(6, 41), store(0, 22), habitats(10, 41), lobby(25)],
  [habitats(1, 42), habitats(6, 42), popularity(75000), store(1, 19)],
  [habitats(1, 43), lobby(26), habitats(6, 43), digs(360)],
  [habitats(1, 44), store(0, 23), habitats(6, 44), store(1, 20)],
  [habitats(1, 45), popularity(120000), habitats(6, 45), lobby(27)],
  [habitats(1, 46), store(0, 24), habitats(10, 46), store(1, 21)],
  [habitats(1, 47), lobby(28), habitats(6, 47), popularity(160000)],
  [habitats(1, 48), store(0, 25), habitats(6, 48), store(1, 22)],
  [habitats(1, 49), lobby(29), habitats(6, 49), digs(500)],
  [habitats(1, 50), store(0, 26), popularity(220000), habitats(10, 50)],
];

/** Parts of a purse: from the second day on, what the park earns in a quarter of an hour. */
const purse = (level: number) => Math.min(80, Math.round(4 + 1.35 * Math.max(0, level - 16)));
/** Coins and diamonds in turn. */
const reward = (level: number) =>
  level % 2 === 1 ? pair(item.coinPart, purse(level)) : pair(item.diamond, 2 * Math.floor(5 + level / 4));

export const missionSheet = sheet(
  'mission',
  groups.flat().map((target, i) => ({ id: i + 1, reward: reward(i + 1), ...target })),
);

// --- Functions, by the park level that opens them. Two never come by level: a dig and a fight open them.

const opens = (parkLevel: number, title: string, desc: string, guide?: string) => ({
  condition: { parkLevel },
  title,
  desc,
  ...(guide && { complete: { guide } }),
});
const silent = (parkLevel: number) => ({ condition: { parkLevel }, unlock: false });

const functions: FuncList = {
  cdk: silent(2),
  dailyMission: opens(4, '每日任务', '每天都有新任务，做完领大奖！'),
  sign: opens(5, '七日签到', '天天来公园，天天有礼物。', 'Login'),
  randomRwd: silent(6),
  knockEgg: opens(7, '砸金蛋', '举起小锤，看看蛋里藏着什么！', 'KnockEgg'),
  boom: opens(8, '炸药', '石头太多？轰的一声全搞定！'),
  myMiniGame: silent(9),
  fish: opens(10, '钓鱼', '水底沉睡着神圣沃恩的化石。', 'Fish'),
  collectionGet: silent(11),
  collection: { title: '藏品', desc: '把挖到的老物件摆出来，公园会更红火。', complete: { guide: 'Collect' } },
  randomEvent: opens(12, '公园奇遇', '有人需要帮忙！解决小麻烦，收下谢礼。'),
  explore: opens(13, '探索队', '派探索者去远方，等他们满载而归。', 'Explore'),
  inviteFriend: silent(14),
  battle: opens(16, '沃恩联赛', '带上三只沃恩，去赛场一展身手！', 'Battle'),
  talent: { title: '天赋', desc: '用技能点让全队越战越强。', complete: { guide: 'Talent' } },
  hopscotch: opens(18, '跳格子', '掷出骰子，跳到哪格拿哪格！', 'Hopscotch'),
  newYearActivity: silent(20),
  // Only the shop asks for it.
  richOffers: silent(48),
};

const announced = [
  'dailyMission',
  'sign',
  'knockEgg',
  'boom',
  'fish',
  'randomEvent',
  'explore',
  'battle',
  'hopscotch',
] as const;

export const targets: Pick<ConfigSections, 'FuncList' | 'ParkTargetCfg'> = {
  FuncList: Object.fromEntries(
    Object.entries(functions).map(([key, entry]) => [
      key,
      entry.title ? { ...entry, icon: ui(functionPicture(key)) } : entry,
    ]),
  ),
  ParkTargetCfg: { showUnlockedFuncs: announced.map((name) => ({ name, banner: img(functionBanner(name)) })) },
};
