import { item } from './items';
import { nice, sheet, upTo } from './rows';
import type { ConfigSections, StoreLevel } from './types';

/** By how much a level is more than the one before, up to the last level for which that holds. */
type Slope = [upTo: number, factor: number][];

/** What each level has, from the first one on. */
function climb(first: number, slope: Slope): number[] {
  const values = [first];
  for (const [last, factor] of slope) while (values.length < last) values.push(values[values.length - 1] * factor);
  return values;
}

/** Whole numbers that rise by at least one with every level. */
function steps(slope: Slope): number[] {
  const values: number[] = [];
  for (const value of climb(2, slope)) values.push(Math.max((values.at(-1) ?? 1) + 1, Math.round(value)));
  return values;
}

// --- Habitats

const habitatLevels = 50;
/** Whole coins for each tick of five seconds. */
const habitatSteps = steps([
  [30, 1.22],
  [habitatLevels, 1.1],
]);
/** The first levels come quickly; the later ones cost a few hours of what the whole park earns. */
const habitatPrices = climb(15, [
  [6, 1.55],
  [16, 2.15],
  [19, 1.86],
  [30, 1.36],
  [habitatLevels, 1.12],
]);
const output = (level: number) => habitatSteps[level - 1] / 5;
/** Each advance brings a star, and behind it the habitat holds more. */
const tier = (level: number) => Math.min(storage.length - 1, Math.floor((level - 1) / 5));
/** Seconds of income that a habitat of each tier can hold at its last level. The last tier goes on to the top level. */
const storage = [900, 3600, 21600, 28800, 28800, 14400];
const lastOf = (tier: number) => (tier === storage.length - 1 ? habitatLevels : 5 * tier + 5);
/** One for every tier but the last. None costs more than a ticket in the shop: who spends diamonds at once would never get on. */
const advances: Record<number, { diamonds: number; vornLevel: number; godLevel: number }> = {
  5: { diamonds: 10, vornLevel: 1, godLevel: 1 },
  10: { diamonds: 20, vornLevel: 1, godLevel: 1 },
  15: { diamonds: 20, vornLevel: 1, godLevel: 1 },
  20: { diamonds: 30, vornLevel: 2, godLevel: 1 },
  25: { diamonds: 30, vornLevel: 2, godLevel: 2 },
};

export const habitatSheet = sheet(
  'habitat',
  upTo(habitatLevels).map((level) => ({
    level,
    quality: tier(level),
    output: output(level),
    maxCoin: nice(output(lastOf(tier(level))) * storage[tier(level)]),
    maxVorn: 3 + tier(level),
    upgradeCost: level === habitatLevels ? 0 : nice(habitatPrices[level - 1]),
    advanceCost: advances[level]?.diamonds,
    vornLevel: advances[level]?.vornLevel,
    godLevel: advances[level]?.godLevel,
  })),
);

// --- Ticket lobby and stores

const lobbyLevels = 30;
/** How long the lobby stays open after its takings were collected, by level; from then on ten minutes more with each. */
const openFor = [180, 300, 600, 1200, 1800, 2700, 3600, 5400, 7200, 9000, 10800, 12600, 14400, 18000, 21600];
const lobbyPrices = climb(150, [
  [12, 2.5],
  [21, 1.35],
  [lobbyLevels, 1.26],
]);

const storeLevels = 30;
const storeSteps = steps([
  [15, 1.3],
  [storeLevels, 1.2],
]);
const storePrices = climb(400, [
  [2, 4.2],
  [3, 3.15],
  [4, 2.8],
  [11, 2.1],
  [18, 1.4],
  [storeLevels, 1.3],
]);
const store = (n: number): StoreLevel[] =>
  storeSteps.map((step, i) => {
    const income = (n + 1) * step;
    return {
      // Two hours' sales, and an hour more every three levels.
      size: 3600 * (2 + Math.floor(i / 3)) * income,
      income,
      cost: { id: item.coin, num: nice((6 * n + 1) * storePrices[i]) },
      parkLv: 0,
    };
  });

/** Coins in one part of a purse, by park level. */
const moneyBag = { a: 4, b: 20 };
export const purseWorth = (parkLevel: number) => moneyBag.a * parkLevel ** 2 + moneyBag.b;

export const growth: Pick<
  ConfigSections,
  'TicketLobbyUpdateCfg' | 'StoreUpdateCfg' | 'MoneyStorageCfg' | 'PowerCfg' | 'InitCfg'
> = {
  TicketLobbyUpdateCfg: {
    update: lobbyPrices.map((price, i) => ({
      time: openFor[i] ?? openFor[openFor.length - 1] + 600 * (i + 1 - openFor.length),
      parkLv: 0,
      cost: { id: item.coin, num: nice(price) },
    })),
  },
  StoreUpdateCfg: { update0: store(0), update1: store(1) },
  MoneyStorageCfg: { moneyBag, gateIncome: { m: 10, a: 10, b: 0.5, c: 0.5 } },
  PowerCfg: { InitialValue: 30, RecoverTime: 300, MaxValue: 20, LevelAdd: 4 },
  InitCfg: {
    NewPlayerReward: [
      { id: item.coin, num: 200 },
      { id: item.diamond, num: 20 },
      { id: item.fishingTicket, num: 2 },
    ],
    initPopular: 0,
  },
};
