import { functionBanner, functionPicture, goalPicture, img, ui, vornPicture } from '../names';
import { purseWorth } from './growth';
import { item } from './items';
import { list, nice, pair, type Row, sheet } from './rows';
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
  icon: ui(vornPicture(id, level, 'head')),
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
 * Coins, bones and popularity stand side by side in most groups: whoever lacks one gets on with the others. From level 20 of the
 * habitats on, each of their levels has a group of its own. Who always buys the cheapest thing reaches its goals evenly: the first
 * habitats, most of them, then the lobby or a store. A few habitats are left out, for they wait long for grown-up vorns; the
 * first four never do. Each group asks for one of these by its name, since goals for so many habitats read alike.
 * Whoever changes prices or goals simulates a few players anew: `scripts/economy.ts`.
 */
const groups: Target[][] = [
  [speciesOwned(1), digs(2), habitat(1, 3), vornLevel(1, 2)],
  [lobby(2), digs(5), habitat(1, 5), lobby(4)],
  [habitats(2, 5), digs(10), habitat(1, 9), popularity(45)],
  [speciesOwned(3), digs(16), lobby(5), habitats(2, 9)],
  [habitats(3, 8), speciesOwned(5), lobby(7), digs(20)],
  [store(0, 3), digs(24), speciesOwned(6), habitats(5, 10)],
  [habitats(1, 14), digs(27), speciesOwned(7), popularity(150)],
  [store(0, 7), habitats(2, 16), lobby(9), digs(30)],
  [store(0, 8), habitats(2, 17), speciesOwned(8), lobby(10)],
  [store(0, 9), habitats(5, 17), lobby(11), popularity(400)],
  [habitat(2, 19), habitats(6, 19), vornLevel(1, 3), digs(34)],
  [habitat(4, 20), habitats(6, 20), popularity(650), speciesOwned(10)],
  [store(1, 9), habitat(3, 21), habitats(7, 21), store(0, 12)],
  [habitat(1, 22), habitats(8, 22), lobby(13), vornLevel(4, 3)],
  [store(1, 10), habitat(2, 23), habitats(8, 23), popularity(1500)],
  [store(0, 14), habitat(4, 24), habitats(8, 24), digs(66)],
  [lobby(15), habitat(3, 25), habitats(8, 25), popularity(2400)],
  [store(1, 11), habitat(1, 26), habitats(7, 26), lobby(17)],
  [habitat(2, 27), habitats(7, 27), vornLevel(6, 3), lobby(18)],
  [habitat(4, 28), habitats(6, 28), digs(100), lobby(19)],
  [habitat(3, 29), habitats(8, 29), popularity(5500), store(0, 19)],
  [store(0, 20), habitat(1, 30), habitats(8, 30), lobby(21)],
  [lobby(22), habitat(2, 31), habitats(8, 31), vornLevel(5, 5)],
  [habitat(4, 32), habitats(8, 32), popularity(9500), store(0, 22)],
  [habitat(3, 33), habitats(8, 33), digs(150), store(1, 16)],
  [habitat(1, 34), habitats(8, 34), vornLevel(3, 5), store(0, 23)],
  [habitat(2, 35), habitats(8, 35), popularity(18000), lobby(24)],
  [habitat(4, 36), habitats(8, 36), digs(190), store(1, 17)],
  [habitat(3, 37), habitats(8, 37), vornLevel(4, 5), lobby(25)],
  [habitat(1, 38), habitats(8, 38), popularity(26000), store(1, 18)],
  [habitat(2, 39), habitats(8, 39), digs(235), lobby(26)],
  [habitat(4, 40), habitats(8, 40), popularity(34000), store(0, 25)],
  [habitat(3, 41), habitats(8, 41), vornLevel(8, 5), lobby(27)],
  [habitat(1, 42), habitats(8, 42), popularity(45000), store(0, 26)],
  [habitat(2, 43), habitats(8, 43), digs(300), lobby(28)],
  [habitat(4, 44), habitats(8, 44), popularity(60000), store(0, 27)],
  [habitat(3, 45), habitats(8, 45), vornLevel(10, 5), lobby(29)],
  [habitat(1, 46), habitats(8, 46), popularity(80000), store(0, 28)],
  [habitat(2, 47), habitats(8, 47), digs(370), lobby(30)],
  [habitat(4, 48), habitats(8, 48), popularity(110000), store(0, 29)],
  [habitat(3, 49), habitats(8, 49), digs(440), store(1, 22)],
  [habitat(1, 50), store(0, 30), popularity(150000), habitats(10, 50)],
];

/** From the second day on, what the park earns in a quarter of an hour. */
const coins = (level: number) => {
  const parts = Math.min(80, 4 + 1.35 * Math.max(0, level - 20));
  return nice(parts * purseWorth(level - 1));
};
/** Coins and diamonds in turn. */
const reward = (level: number) =>
  level % 2 === 1 ? pair(item.coin, coins(level)) : pair(item.diamond, 2 * Math.floor(5 + level / 4));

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
  battle: opens(20, '沃恩联赛', '带上三只沃恩，去赛场一展身手！', 'Battle'),
  talent: { title: '天赋', desc: '用技能点让全队越战越强。', complete: { guide: 'Talent' } },
  hopscotch: opens(34, '跳格子', '掷出骰子，跳到哪格拿哪格！', 'Hopscotch'),
  newYearActivity: silent(26),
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
