import { item } from './items';
import { nice, sheet, upTo } from './rows';
import type { ConfigSections, StoreLevel } from './types';

/** Rises by at least one with every level, and by `factor` in the long run. */
function steps(levels: number, factor: number): number[] {
  const values = [2];
  for (let level = 2; level <= levels; level++) {
    values.push(Math.max(values[level - 2] + 1, Math.round(2 * factor ** (level - 1))));
  }
  return values;
}

// --- Habitats

const habitatLevels = 30;
/** Whole coins for each tick of five seconds. */
const habitatSteps = steps(habitatLevels, 1.22);
const output = (level: number) => habitatSteps[level - 1] / 5;
/** Every fifth level asks for an advance; behind it the habitat holds more. */
const tier = (level: number) => Math.floor((level - 1) / 5);
/** Seconds of income that a habitat of each tier can hold. */
const storage = (tier: number) => 600 * 2 ** tier;
/** One for every fifth level but the last: whoever adds levels adds theirs. */
const advances: Record<number, { diamonds: number; vornLevel: number; godLevel: number }> = {
  5: { diamonds: 10, vornLevel: 1, godLevel: 1 },
  10: { diamonds: 20, vornLevel: 2, godLevel: 1 },
  15: { diamonds: 40, vornLevel: 3, godLevel: 2 },
  20: { diamonds: 80, vornLevel: 4, godLevel: 3 },
  25: { diamonds: 150, vornLevel: 5, godLevel: 4 },
};

export const habitatSheet = sheet(
  'habitat',
  upTo(habitatLevels).map((level) => ({
    level,
    quality: tier(level),
    output: output(level),
    maxCoin: nice(output(5 * tier(level) + 5) * storage(tier(level))),
    maxVorn: 3 + tier(level),
    upgradeCost: level === habitatLevels ? 0 : nice(15 * 1.55 ** (level - 1)),
    advanceCost: advances[level]?.diamonds,
    vornLevel: advances[level]?.vornLevel,
    godLevel: advances[level]?.godLevel,
  })),
);

// --- Ticket lobby and stores

/** How long the lobby stays open after its takings were collected, by level. */
const openFor = [180, 300, 600, 1200, 1800, 2700, 3600, 5400, 7200, 9000, 10800, 12600, 14400, 18000, 21600];

const storeSteps = steps(20, 1.35);
const store = (n: number): StoreLevel[] =>
  storeSteps.map((step, i) => {
    const income = (n + 1) * step;
    return {
      size: 7200 * income,
      income,
      cost: { id: item.coin, num: nice(400 * (6 * n + 1) * 2.05 ** i) },
      parkLv: 0,
    };
  });

export const growth: Pick<
  ConfigSections,
  'TicketLobbyUpdateCfg' | 'StoreUpdateCfg' | 'MoneyStorageCfg' | 'PowerCfg' | 'InitCfg'
> = {
  TicketLobbyUpdateCfg: {
    update: openFor.map((time, i) => ({ time, parkLv: 0, cost: { id: item.coin, num: nice(150 * 2.35 ** i) } })),
  },
  StoreUpdateCfg: { update0: store(0), update1: store(1) },
  MoneyStorageCfg: { moneyBag: { a: 2, b: 20 }, gateIncome: { m: 10, a: 10, b: 0.5, c: 0.5 } },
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
