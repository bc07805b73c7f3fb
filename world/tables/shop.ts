import { hosts } from '../hosts';
import { img, itemLargePicture, ui } from '../names';
import { item } from './items';
import type { ConfigSections, ShopItem } from './types';

// --- Offers. The list on the screen follows this order; the bomb stays last, where its guide looks for it.

const price = (costID: number, costNum: number) => ({ costTp: 1 as const, costID, costNum });
const forDiamonds = (count: number) => price(item.diamond, count);
const video = { costTp: 2 as const };

/** Parts in the purse, by park level: what the park earns in a quarter to half an hour. */
const purse = [30, 54, 48, 42, 46, 52, 60, 72, 84, 86, 88, 90, 94, 98, 102, 106];
/** Coins that keep their worth, in purses. */
const purses = (count: number) => ({
  id: item.coinPart,
  number: count * purse[0],
  icon: img(itemLargePicture(count > 1 ? item.coin : item.coinPart)),
});

const offers: (Omit<ShopItem, 'idx' | 'globalID'> & { key: string })[] = [
  { key: 'purse', ...purses(1), name: '钱袋', ...video },
  { key: 'coins', ...purses(2), name: '一小堆金币', lockFunc: 'explore', ...forDiamonds(40) },
  { key: 'pile', ...purses(6), name: '一大堆金币', lockFunc: 'battle', ...forDiamonds(100) },
  { key: 'diamonds', id: item.diamond, number: 8, name: '钻石', icon: img(itemLargePicture(item.diamond)), ...video },
  { key: 'rest', id: item.stamina, number: 10, name: '体力', icon: img(itemLargePicture(item.stamina)), ...video },
  { key: 'feast', id: item.stamina, number: 20, name: '满满的体力', ...forDiamonds(40) },
  { key: 'ticket', id: item.fishingTicket, number: 1, name: '钓鱼券', limit: 5, ...forDiamonds(30) },
  { key: 'tickets', id: item.fishingTicket, number: 5, name: '钓鱼券套票', limit: 2, ...forDiamonds(120) },
  { key: 'letter', id: item.letter, number: 1, name: '邀请函', limit: 5, ...forDiamonds(30) },
  {
    key: 'relic',
    id: item.relicPack,
    number: 1,
    name: '藏品礼包',
    limit: 3,
    lockFunc: 'collection',
    ...forDiamonds(40),
  },
  { key: 'hill', ...purses(12), name: '金币小山', lockFunc: 'richOffers', ...forDiamonds(150) },
  { key: 'bomb', id: item.bomb, number: 1, name: '炸药', lockFunc: 'boom', ...forDiamonds(10) },
];
const number = (key: string) => 101 + offers.findIndex((offer) => offer.key === key);
const onSale = offers.map(({ key, ...offer }): ShopItem => ({ idx: number(key), globalID: number(key), ...offer }));

// --- Rewards for a video. One entry for every place that offers one.

const group = { menu: 1, inviteNew: 2, event: 3, reward: 4 };

/** These begin anew at 18:00, too. */
const twiceADay = ['FreePower'];

const rewardPoint = (name: string, loop?: number) => ({
  name,
  ...(loop && { loop }),
  ...(twiceADay.includes(name) && { use18Storage: true }),
  promotes: [{ first: 'adv' as const, advChannel: name, shareID: 'reward', shareFuncName: name }],
});
/** Rounds a day; without a number as often as one likes. */
const rewardPoints: Record<string, number | undefined> = {
  BattleRevive: undefined,
  TalentRevert: undefined,
  Chisel: undefined,
  ExploreSpeedUp: undefined,
  UpgradeExplorer: 10,
  Fishing: undefined,
  GetDice: 5,
  KnockEgg: undefined,
  BuyCoin: 5,
  BuyDiamond: 5,
  FreePower: 5,
  RedPacket: undefined,
  SevenDay: undefined,
  RandomRwd_coin: undefined,
  RandomRwd_Diamond: undefined,
  RandomRwd_fishing: undefined,
  RandomRwd_explore: undefined,
  Customer: undefined,
  CustomerTicket: undefined,
  CustomerLetter: undefined,
};

const onEveryHost = (unit: string) =>
  Object.fromEntries(['laya', 'wx', 'qqpro', 'tt', 'android', 'ios'].map((host) => [host, unit]));

/** What the hosts' consoles have given out for a kind of ad, by the names under which the game knows the hosts. */
const unitsOf = (kind: 'video' | 'banner' | 'interstitial') => {
  const units = Object.entries({ wx: hosts.wx, qqpro: hosts.qq, tt: hosts.tt }).map(([host, ads]) => [host, ads[kind]]);
  return Object.fromEntries(units.filter(([, unit]) => unit));
};

const point = (sx: number, sy: number, y = 0) => ({ sx, x: 0, sy, y });
const card = (id: number, title: string, image: string) => ({ id, title, image });
const diamonds = (num: number) => ({ rewardId: item.diamond, num });
const coinParts = (num: number) => ({ rewardId: item.coinPart, num });

export const shop: Pick<
  ConfigSections,
  | 'ShopCfg'
  | 'ShopCoinsNum'
  | 'ShopItemLimitTip'
  | 'ShopPoorItems'
  | 'FreePromoteCfg'
  | 'AdvCfg'
  | 'ShareCards'
  | 'SharePolicyCfg'
  | 'InviteFriendsCfg'
  | 'RedPacketCfg'
> = {
  ShopCfg: [
    {
      items: onSale.filter((offer) => !offer.lockFunc),
      lockItems: onSale.filter((offer) => offer.lockFunc),
    },
  ],
  ShopCoinsNum: purse,
  ShopItemLimitTip: '今天已经买够啦，明天再来吧！',
  ShopPoorItems: [
    { itemID: item.coin, shopGlobalID: number('purse'), name: '金币' },
    { itemID: item.coinPart, shopGlobalID: number('purse'), name: '金币' },
    { itemID: item.diamond, shopGlobalID: number('diamonds'), name: '钻石' },
    { itemID: item.stamina, shopGlobalID: number('rest'), name: '体力' },
  ],
  FreePromoteCfg: {
    adv: { first: 'adv', icon: ui('icon_video'), advChannel: 'default', shareID: 'reward' },
    share: { first: 'share', icon: ui('icon_share'), shareID: 'reward', shareFuncName: 'reward' },
    failPass: 2,
    ...Object.fromEntries(Object.entries(rewardPoints).map(([name, loop]) => [name, rewardPoint(name, loop)])),
  },
  AdvCfg: {
    Video: { default: { id: 'reward' }, reward: { ...onEveryHost('reward'), ...unitsOf('video') } },
    InterstitialAd: { default: { id: '', ...unitsOf('interstitial') }, interval: 300, newProtect: 600 },
    Banner: {
      usual: unitsOf('banner'),
      default: {
        ads: 'usual',
        leftTop: point(0, 1, -190),
        rightBottom: point(1, 1),
        align: 'bottom',
        location: { size: point(1, 0), pivot: point(0.5, 1), pos: point(0.5, 1) },
      },
      preload: 'usual',
      preloadDelay: 3,
      interval: { shift: 60, refresh: 60 },
    },
    ExpressAd: {},
  },
  ShareCards: {
    defaultGrpID: group.menu,
    inviteNew: group.inviteNew,
    ShareEvent: group.event,
    RandomRwd_share: group.reward,
    reward: group.reward,
    pools: {
      [group.menu]: [
        card(101, '我挖出了一只会打喷嚏的沃恩！', 'shareImg/1.png'),
        card(102, '这块石头下面，好像有东西在动……', 'shareImg/2.png'),
      ],
      [group.inviteNew]: [card(201, '我的沃恩乐园开门啦，快来玩！', 'shareImg/1.png')],
      [group.event]: [card(301, '公园里出了点小状况，帮帮我！', 'shareImg/2.png')],
      [group.reward]: [card(401, '帮我看看，这是谁的化石？', 'shareImg/2.png')],
    },
  },
  SharePolicyCfg: { failTime: 3, sucRate: 85, sucFailNum: 4 },
  InviteFriendsCfg: {
    TypeNum: 3,
    Bronze: [
      { needNew: 1, rewards: [diamonds(20), coinParts(5), { rewardId: item.letter, num: 1 }] },
      { needNew: 2, rewards: [diamonds(20), { rewardId: item.fishingTicket, num: 2 }, coinParts(5)] },
      { needNew: 3, rewards: [diamonds(30), { rewardId: item.vornPack, num: 1 }, coinParts(8)] },
    ],
    Sliver: [
      { needNew: 5, rewards: [diamonds(40), coinParts(10), { rewardId: item.letter, num: 2 }] },
      { needNew: 8, rewards: [diamonds(50), { rewardId: item.relicPack, num: 2 }, coinParts(15)] },
    ],
    Gold: [
      { needNew: 12, rewards: [diamonds(80), { rewardId: item.vornPack, num: 2 }, coinParts(20)] },
      { needNew: 20, rewards: [diamonds(150), { rewardId: item.relicPack, num: 5 }, coinParts(30)] },
    ],
    rewards: [
      { num: 1, items: { id: item.diamond, num: 10 } },
      { num: 3, items: { id: item.fishingTicket, num: 1 } },
      { num: 5, items: { id: item.diamond, num: 30 } },
    ],
    synInvitePeopleTime: 60,
  },
  // Cash prizes need a shell that pays them: the park has them only where the native shell is played for development.
  RedPacketCfg: {
    open: ['standin'],
    exchangeRate: 10000,
    moneyGears: [
      { id: 1, open: true, rmb: 0.3, count: 1, special: true },
      { id: 2, open: true, rmb: 1, count: 3 },
      { id: 3, open: true, rmb: 3, count: -1 },
    ],
  },
};
