import { functionPicture, type Goal, goalPicture, ui } from '../names';
import { item } from './items';
import { stormSpecies, vornId } from './species';
import type { ConfigSections, DailyMissionKind, SignDay } from './types';

const kinds: DailyMissionKind[] = [
  'dig',
  'vornAwake',
  'vornMerge',
  'habitatUp',
  'hopscotch',
  'coin',
  'diamond',
  'power',
  'fishing',
  'explore',
  'randomEvent',
  'battle',
];

const goal = (name: Goal) => ui(goalPicture(name));
const func = (name: string) => ui(functionPicture(name));
const diamonds = (count: number) => ({ rewardId: item.diamond, rewardNum: count });
const purse = { rewardId: item.coinPart, rewardNum: 15 };

const missions: (Omit<ConfigSections['DailyMissionCfg']['missions'][number], 'id' | 'type'> & {
  kind: DailyMissionKind;
})[] = [
  { kind: 'dig', need: 10, title: '挖掘', desc: '挖掘10次。', icon: goal('dig'), ...diamonds(5) },
  { kind: 'vornAwake', need: 1, title: '复活', desc: '拼好化石，复活1只沃恩。', icon: goal('revive'), ...diamonds(3) },
  { kind: 'vornMerge', need: 2, title: '合成', desc: '合成2次沃恩。', icon: goal('grow'), ...diamonds(4) },
  { kind: 'habitatUp', need: 5, title: '修围栏', desc: '升级5次围栏。', icon: goal('habitat'), ...purse },
  { kind: 'coin', need: 1, title: '补充金币', desc: '在商店换1次金币。', icon: goal('coins'), ...diamonds(2) },
  { kind: 'diamond', need: 1, title: '补充钻石', desc: '在商店领1次钻石。', icon: goal('diamonds'), ...purse },
  { kind: 'power', need: 1, title: '补充体力', desc: '在商店领1次体力。', icon: goal('stamina'), ...diamonds(8) },
  { kind: 'hopscotch', need: 3, title: '跳格子', desc: '掷3次骰子。', icon: func('hopscotch'), ...diamonds(3) },
  { kind: 'fishing', need: 1, title: '钓鱼', desc: '去水边钓1次鱼。', icon: func('fish'), ...diamonds(3) },
  { kind: 'explore', need: 1, title: '探索', desc: '派出1支探索队。', icon: func('explore'), ...diamonds(3) },
  { kind: 'randomEvent', need: 1, title: '热心帮忙', desc: '解决1次公园奇遇。', icon: goal('event'), ...diamonds(2) },
  { kind: 'battle', need: 2, title: '联赛', desc: '赢下2场比赛。', icon: func('battle'), ...diamonds(4) },
];

const day = (id: number, rewardId: number, num: number, rewardDes: string, canMul = false): SignDay => ({
  id,
  type: rewardId >= 10000 ? 3 : 1,
  rewardId,
  num,
  showRewardId: rewardId,
  rewardDes,
  canMul,
});
const stormVorn = vornId(stormSpecies, 1);

export const daily: Pick<ConfigSections, 'DailyMissionCfg' | 'SevenDayLoginCfg' | 'RandomRwdCfg' | 'ActivityCfg'> = {
  DailyMissionCfg: {
    missionType: Object.fromEntries(kinds.map((kind, i) => [kind, i + 1])) as Record<DailyMissionKind, number>,
    missions: missions.map(({ kind, ...mission }, i) => ({ id: i + 1, type: kinds.indexOf(kind) + 1, ...mission })),
    finishNeed: 6,
    finishRewards: [
      { rewardId: item.diamond, num: 20 },
      { rewardId: item.coinPart, num: 15 },
    ],
    guidHandShowTime: 4,
  },
  SevenDayLoginCfg: {
    FirstRewards: [
      day(1, item.coinPart, 10, '钱袋×10', true),
      day(2, item.diamond, 10, '钻石×10', true),
      day(3, item.fishingTicket, 1, '钓鱼券×1', true),
      day(4, item.letter, 1, '邀请函×1', true),
      day(5, item.diamond, 20, '钻石×20', true),
      day(6, item.relicPack, 1, '藏品礼包×1'),
      day(7, stormVorn, 1, '圣岚沃恩'),
    ],
    Rewards: [
      day(1, item.coinPart, 100, '钱袋×100', true),
      day(2, item.diamond, 10, '钻石×10', true),
      day(3, item.fishingTicket, 2, '钓鱼券×2', true),
      day(4, item.letter, 1, '邀请函×1', true),
      day(5, item.diamond, 20, '钻石×20', true),
      day(6, item.relicPack, 1, '藏品礼包×1'),
      day(7, item.diamond, 50, '钻石×50'),
    ],
    multiGet: 2,
  },
  RandomRwdCfg: {
    events: [
      { id: 1, type: 'adv', itemId: item.coinPart, num: 30, max: -1 },
      { id: 2, type: 'adv', itemId: item.diamond, num: 8, max: 3 },
      { id: 3, type: 'adv', itemId: item.fishingTicket, num: 1, max: 1 },
      { id: 4, type: 'adv', itemId: item.letter, num: 1, max: 1 },
      { id: 5, type: 'share', itemId: item.coinPart, num: 2, max: 2 },
    ],
    initInterval: 20,
    cutDown: 15,
    minInterval: 150,
    existDuration: 60,
  },
  ActivityCfg: {
    newYear: {
      name: 'newYear',
      // Every winter: until the lantern festival, which is the first days of March at the latest, and a week more.
      startTime: { mon: 12, day: 15, hour: 0, min: 0, sec: 0 },
      endTime: { mon: 3, day: 5, hour: 23, min: 59, sec: 59 },
      entryEndTime: { mon: 3, day: 12, hour: 23, min: 59, sec: 59 },
      rewardList: [
        { rewardId: item.coinPart, rewardNum: 10, lanterns: 2, blessings: 0, limit: 20 },
        { rewardId: item.diamond, rewardNum: 20, lanterns: 2, blessings: 2, limit: 10 },
        { rewardId: item.fishingTicket, rewardNum: 2, lanterns: 0, blessings: 3, limit: 10 },
        { rewardId: item.relicPack, rewardNum: 1, lanterns: 4, blessings: 4, limit: 5 },
        { rewardId: item.vornPack, rewardNum: 1, lanterns: 6, blessings: 6, limit: 3 },
        { rewardId: stormVorn, rewardNum: 1, lanterns: 20, blessings: 20, limit: 1 },
      ].map(({ lanterns, blessings, ...prize }, id) => ({
        id,
        rewardType: prize.rewardId >= 10000 ? 3 : 1,
        costList: [
          { id: item.lantern, num: lanterns },
          { id: item.blessing, num: blessings },
        ].filter((cost) => cost.num > 0),
        ...prize,
      })),
    },
  },
};
