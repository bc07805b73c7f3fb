import { item } from './items';
import { sheet } from './rows';
import type { ConfigSections, TourPars } from './types';

/** Groups of visitors, as the sheet tags them. */
const group = { grownUp: 'grownUp', guest: 'guest', onlooker: 'onlooker', child: 'child' };

export const customerSheet = sheet('customer', [
  { id: 1, name: '观光客', flag: group.grownUp, model: 201 },
  { id: 2, name: '郊游的姐姐', flag: group.grownUp, model: 202 },
  { id: 3, name: '化石迷', flag: group.grownUp, model: 204 },
  { id: 4, name: '贵客', flag: group.guest, model: 203 },
  { id: 5, name: '凑热闹的叔叔', flag: group.onlooker, model: 204 },
  { id: 6, name: '凑热闹的姐姐', flag: group.onlooker, model: 202 },
  { id: 7, name: '小朋友', flag: group.child, model: 205 },
  { id: 8, name: '散步的叔叔', flag: group.grownUp, model: 206 },
  { id: 9, name: '退休教授', flag: group.grownUp, model: 207 },
  { id: 10, name: '午休的姐姐', flag: group.grownUp, model: 208 },
  { id: 11, name: '晨跑的姐姐', flag: group.grownUp, model: 209 },
  { id: 12, name: '凑热闹的邻居', flag: group.onlooker, model: 210 },
  { id: 13, name: '凑热闹的背包客', flag: group.onlooker, model: 211 },
  { id: 14, name: '爱跑的小朋友', flag: group.child, model: 212 },
  { id: 15, name: '好奇的小朋友', flag: group.child, model: 213 },
  { id: 16, name: '爱拍照的叔叔', flag: group.grownUp, model: 214 },
  { id: 17, name: '放假的哥哥', flag: group.grownUp, model: 215 },
  { id: 18, name: '放假的姐姐', flag: group.grownUp, model: 216 },
  { id: 19, name: '追气球的小朋友', flag: group.child, model: 217 },
]);

/** On the way in, visitors take their time; on the way back, they mostly walk. */
const wayIn: TourPars = {
  speed: [50, 100],
  viewProb: 0.45,
  vOff: [-14, 14],
  viewDur: [3, 6],
  happyProb: 0.15,
  happyDur: 2,
};
const wayBack: TourPars = { ...wayIn, speed: [75, 110], viewProb: 0.2, happyProb: 0.1 };
const visit = {
  speed: [70, 110] as [number, number],
  jamIdle: [4, 12] as [number, number],
  jamSpeed: [20, 35] as [number, number],
  jamRadius: [-28, 28] as [number, number],
  in: wayIn,
  back: wayBack,
};

export const visitors: Pick<ConfigSections, 'CustomerCfg'> = {
  CustomerCfg: {
    customerPow: 0.35,
    baseCustomer: 3,
    maxCustomer: 30,
    // Longer than the way to the queue: who sets off earlier would stand in the same place.
    creatInterval: [7, 11],
    random: [[group.grownUp], [group.guest], [group.onlooker], [group.child]],
    AI: { normal: visit, event: { ...visit, speed: [60, 80] }, child: { speed: [80, 110] } },
    vRadius: [-42, 42],
    customerChildProb: [
      { value: 0, prob: 7 },
      { value: 1, prob: 2 },
      { value: 2, prob: 1 },
    ],
    jamInterval: [44, 58],
    crazyCustomerMax: 15,
    crazySpeed: [260, 360],
    crazyViewDur: [3, 5],
    crazyHappyProb: 0.6,
    onlookerNum: [6, 10],
    speed: [70, 100],
    happyDur: [1.5, 2.5],
    happyStayDur: 1,
    happyCoinDur: 12,
    happyCustomerReward: { id: item.coinPart, num: { min: 0.3, max: 0.6 } },
    diamondCustomerGetTimes: 5,
    diamondCustomerInterval: [30, 120],
    randomEventDiamondReward: { id: item.diamond, num: 8 },
    itemCustomerInterval: [60, 150],
    itemCustomerCfgs: [
      {
        index: 0,
        unlockFollow: 'fish',
        itemCustomerGetTimes: 1,
        randomEventItemReward: { id: item.fishingTicket, num: 1 },
        itemCustomerTips: { title: '钓鱼爷爷', content: '“我多买了一张钓鱼券，送给你吧！”' },
        freePromote: 'CustomerTicket',
      },
      {
        index: 1,
        unlockFollow: 'explore',
        itemCustomerGetTimes: 1,
        randomEventItemReward: { id: item.letter, num: 1 },
        itemCustomerTips: { title: '旅行作家', content: '“我认识一位了不起的探索者，要我写封信吗？”' },
        freePromote: 'CustomerLetter',
      },
    ],
    rdmEventSolveTimes: 4,
    rdmEventCoolingTime: 420,
    cryCustomerInterval: [15, 60],
    vornErrorInterval: [15, 60],
    cryCustomerTips: {
      id: 1,
      rewardID: item.diamond,
      rewardNum: 3,
      title: '走丢的小朋友',
      content: '有个小朋友在{0}找不到妈妈。\n左右滑一滑公园，找到了就点点他！',
      contentSave: '小朋友牵到了妈妈的手。妈妈送来一份谢礼！',
    },
    vornErrorTips: {
      id: 2,
      rewardID: item.diamond,
      rewardNum: 3,
      title: '串门的沃恩',
      content: '{0}有只沃恩跑错了围栏。\n左右滑一滑公园，点点它，送它回家！',
      contentSave: '沃恩回家啦，还蹭了蹭你的手。',
    },
    shareEventTips: {
      id: 3,
      rewardID: item.diamond,
      rewardNum: 5,
      descs: [{ title: '朋友来信', content: '把公园的新鲜事告诉朋友吧！', contentSave: '朋友说，下次一定来玩。' }],
    },
    specialCustomerTips: { title: '热心的贵客', content: '“公园真棒！看段小短片，礼物就归你啦。”' },
  },
};
