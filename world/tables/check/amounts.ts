/*
 * Tests single amounts in the sections and yields a line for each that won't do. Two lists of
 * dotted paths name the amounts, places finds their values, and the list that holds a path decides
 * between a test for above 0 and one for a finite number. After these come pairs of customer
 * intervals and three caps, which are measured against other numbers in the tables.
 */
import { places, type Rule } from './reading';

/** A nought here would divide by it, run every frame, or never end. */
const aboveZero = [
  'AdvCfg.InterstitialAd.interval',
  'AdvCfg.Banner.interval.refresh',
  'SceneCfg.moneyAddInterval',
  'SceneCfg.habitatMoneyAddInterval',
  'SceneCfg.building.defaultWidth',
  'SceneCfg.building.defaultHeight',
  'SceneCfg.cloudsAnim.cloud_1.speed.min',
  'SceneCfg.cloudsAnim.cloud_2.speed.min',
  'InviteFriendsCfg.synInvitePeopleTime',
  'DigCfg.scaleInterval',
  'PowerCfg.RecoverTime',
  'PowerCfg.LevelAdd',
  'BattleCfg.fightFactor',
  'MoneyStorageCfg.moneyBag.b',
  'MoneyStorageCfg.gateIncome.m',
  'ItemFlyCfg.Fly.default.speed',
  'VornPuzzleCfg.autoPuzzle.flySpe',
  'ShopCoinsNum[]',
  'SharePolicyCfg.sucFailNum',
  'HopscotchCfg.startDiceNum',
  'RedPacketCfg.exchangeRate',
  'DailyMissionCfg.guidHandShowTime',
  'MixCfg.DragDist',
  'CustomerCfg.speed',
  'CustomerCfg.crazySpeed',
  'CustomerCfg.creatInterval',
  'CustomerCfg.happyCoinDur',
  'CustomerCfg.AI.normal.speed',
  'CustomerCfg.AI.event.speed',
  'CustomerCfg.AI.child.speed',
  'TicketLobbyUpdateCfg.update[].time',
  'StoreUpdateCfg.*[].size',
  'ActivityCfg.newYear.rewardList[].limit',
  'ParticleCfg.Camera.default.pos.z',
  'BattleCfg.skillInfos.101.round',
  'BattleCfg.skillInfos.103.round',
];
/**
 * Nought and negatives pass here, but nothing is converted: the text "5" is reported, while in
 * aboveZero it would count as 5.
 */
const anyNumber = [
  'InitCfg.initPopular',
  'MixCfg.maxCoin',
  'MixCfg.maxDiamond',
  'MixCfg.maxPopular',
  'PowerCfg.InitialValue',
  'PowerCfg.MaxValue',
  'MoneyStorageCfg.moneyBag.a',
  'SoundCfg.setting.trafficCtrlDur',
  'SoundCfg.setting.trafficCtrlNum',
];

/** The lower end of a number, a pair or a range. */
function least(value: unknown): number {
  // An empty list gives NaN, which isn't above 0 and so is reported.
  if (Array.isArray(value)) return Number(value[0]);
  // A null is an object too: reading its min throws, and checkConfig turns that into a line for
  // the section read last.
  return Number(typeof value === 'object' ? (value as { min: number }).min : value);
}

export const amounts: Rule = function* ({ config }) {
  for (const path of [...aboveZero, ...anyNumber]) {
    const found = places(config, path);
    // Only the first dot is replaced, so SceneCfg.building.defaultWidth is reported as "SceneCfg,
    // building.defaultWidth".
    if (found.length === 0) yield `${path.replace('.', ', ')}: is missing`;
    for (const { where, value } of found) {
      const sound = aboveZero.includes(path) ? least(value) > 0 : Number.isFinite(value);
      if (!sound) {
        yield `${where}: ${JSON.stringify(value)} should be a number${aboveZero.includes(path) ? ' above 0' : ''}`;
      }
    }
  }
  for (const name of ['diamondCustomer', 'itemCustomer', 'cryCustomer', 'vornError'] as const) {
    const [min, max] = config.CustomerCfg[`${name}Interval`];
    // Written as a negation so that NaN or a missing number fails as well. The pair 5,5 is
    // reported too, since max must be larger.
    if (!(min >= 1 && max > min)) yield `CustomerCfg, ${name}Interval: should be two rising numbers`;
  }
  const { maxCoin, coinKeep, maxDiamond, diamondKeep, maxPopular, popularKeep } = config.MixCfg;
  const caps = {
    maxCoin: [maxCoin, coinKeep],
    maxDiamond: [maxDiamond, diamondKeep],
    maxPopular: [maxPopular, popularKeep],
  };
  for (const [name, [cap, keep]] of Object.entries(caps)) {
    // With a keep of 4 the limit is 10 to the power of 9: 999,999,999 passes, 1,000,000,000 is
    // reported.
    if (cap >= 10 ** (keep + 5)) yield `MixCfg, ${name}: there is no unit for so much`;
  }
};
