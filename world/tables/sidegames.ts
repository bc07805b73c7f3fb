import { hopPicture, img, itemPicture, lockedPlayPicture, playPicture, ui } from '../names';
import { item } from './items';
import { stormSpecies, vornId } from './species';
import type { ConfigSections, HopscotchLevel } from './types';

const entry = (type: number, func: string, restText: string, newTimes: number) => ({
  type,
  icon: img(playPicture(func)),
  lockIcon: img(lockedPlayPicture(func)),
  restText,
  newTimes,
});

// --- The hopscotch ring

/** What a block can hold. Row 3 is what a plain block pays, row 11 the dice of the shop window. */
const hops = { start: 1, coins: 3, diamonds: 4, ticket: 5, letter: 6, forward: 7, back: 8, dice: 11 };

type Option = HopscotchLevel['spBlock'][number]['reward'][number];
const stay = (id: number, stayNum: number, passNum = 0): Option => ({ id, stayNum, passNum });
const block = (index: number, type: 0 | 1 | 2, ...reward: Option[]) => ({ block: index, type, reward });

/** A ring of twenty. A block never sends anybody to one that sends them back. */
const ring = (ticketAt: number, diamondAt: number, forwardAt: number, backAt: number, diceAt: number) => ({
  minBlankNum: 2,
  maxBlankNum: 5,
  spBlock: [
    block(0, 0, stay(hops.start, 0)),
    block(ticketAt, 1, stay(hops.ticket, 1), stay(hops.letter, 1)),
    block(diamondAt, 1, stay(hops.diamonds, 10, 3), stay(hops.diamonds, 6, 4)),
    block(forwardAt, 2, stay(hops.forward, 2)),
    block(backAt, 2, stay(hops.back, 2)),
    block(diceAt, 2, stay(hops.dice, 1)),
  ],
});

// --- Eggs

const prize = (prob: number, itemId: number, num: number) =>
  ({ prob, itemId, num, type: itemId >= 10000 ? 3 : 1 }) as const;

export const sideGames: Pick<ConfigSections, 'DailyPlayCfg' | 'HopscotchCfg' | 'HopscotchLevelCfg' | 'KnockEggCfg'> = {
  DailyPlayCfg: {
    funcType: { fishing: 1, explore: 2, knockEgg: 3, battle: 4, hopscotch: 5 },
    // Whatever counts by the day would be new again every morning.
    funcs: [
      entry(3, 'knockEgg', '今日次数：', 0),
      entry(1, 'fish', '钓鱼券：', 1),
      entry(2, 'explore', '空闲队伍：', 1),
      entry(4, 'battle', '距刷新：', 0),
      entry(5, 'hopscotch', '骰子：', 0),
    ],
  },
  HopscotchCfg: {
    startDiceNum: 3,
    advGetDiceNum: 2,
    jumpTime: 0.4,
    effect: { diceTime: 1 },
    pointer: { minRot: -60, maxRot: 60 },
    rewards: [
      { id: hops.start, type: 0, itemId: 0, icon: ui(hopPicture('start')) },
      { id: hops.coins, type: 1, itemId: item.coinPart, icon: ui(itemPicture(item.coinPart)) },
      { id: hops.diamonds, type: 1, itemId: item.diamond, icon: ui(itemPicture(item.diamond)) },
      { id: hops.ticket, type: 1, itemId: item.fishingTicket, icon: ui(itemPicture(item.fishingTicket)) },
      { id: hops.letter, type: 1, itemId: item.letter, icon: ui(itemPicture(item.letter)) },
      { id: hops.forward, type: 2, itemId: 2, icon: ui(hopPicture('forward')) },
      { id: hops.back, type: 2, itemId: 3, icon: ui(hopPicture('back')) },
      { id: hops.dice, type: 2, itemId: 1, icon: ui(hopPicture('dice')) },
    ],
  },
  HopscotchLevelCfg: {
    // One is drawn each day: of so many, yesterday's seldom comes again.
    randomLvPool: [1, 2, 3, 4, 5, 6, 7],
    lv1: ring(5, 10, 7, 13, 16),
    lv2: ring(15, 4, 9, 18, 11),
    lv3: ring(3, 13, 16, 6, 9),
    lv4: ring(12, 17, 2, 8, 14),
    lv5: ring(8, 2, 11, 17, 5),
    lv6: ring(18, 7, 13, 4, 10),
    lv7: ring(6, 15, 3, 12, 18),
  },
  KnockEggCfg: {
    goldRwdPool: [
      prize(2, vornId(stormSpecies, 1), 1),
      prize(28, item.vornPack, 1),
      prize(30, item.diamond, 30),
      prize(40, item.coinPart, 60),
    ],
    silverRwdPool: [
      prize(45, item.coinPart, 20),
      prize(35, item.diamond, 8),
      prize(10, item.letter, 1),
      prize(10, item.fishingTicket, 1),
    ],
    goldTimes: 5,
    freeTimes: 1,
    silverTimes: 4,
    silverCD: 300,
    cost: { itemId: item.diamond, num: 20 },
  },
};
