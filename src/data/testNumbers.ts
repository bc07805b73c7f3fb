import type { Cell, ConfigSections, SheetName, StoreLevel } from '../../world/tables/types';

// What tests count with: the numbers of the world belong to whoever balances the park, and change without any fault.

const coins = (num: number) => ({ id: 1, num });
const openFor = [180, 300, 600, 1200, 1800, 2700, 3600, 5400, 7200, 9000, 10800, 12600, 14400, 18000, 21600];
const store = (step: number): StoreLevel[] =>
  Array.from({ length: 20 }, (_, i) => {
    const income = step * (i + 2);
    return { size: 7200 * income, income, cost: coins(400 * step * 2 ** i), parkLv: 0 };
  });

/** Tests change them, so that each needs its own. */
const sections = ({ CustomerCfg }: ConfigSections): Partial<ConfigSections> => ({
  // Guests with gifts and those who have strayed come later than most tests last.
  CustomerCfg: {
    ...CustomerCfg,
    customerPow: 0.35,
    baseCustomer: 3,
    maxCustomer: 30,
    crazyCustomerMax: 15,
    diamondCustomerInterval: [150, 300],
    itemCustomerInterval: [240, 420],
    cryCustomerInterval: [40, 150],
    vornErrorInterval: [40, 150],
  },
  Occ: {},
  TicketLobbyUpdateCfg: { update: openFor.map((time, i) => ({ time, parkLv: 0, cost: coins(150 * 2 ** i) })) },
  StoreUpdateCfg: { update0: store(1), update1: store(2) },
  MoneyStorageCfg: { moneyBag: { a: 2, b: 20 }, gateIncome: { m: 10, a: 10, b: 0.5, c: 0.5 } },
  PowerCfg: { InitialValue: 30, RecoverTime: 300, MaxValue: 20, LevelAdd: 4 },
});

/** Cells of the sheets, by the first cell of their row. */
const cells: Partial<Record<SheetName, Record<number, Record<string, Cell>>>> = {
  habitat: {
    1: { upgradeCost: 15, output: 0.4, maxCoin: 720 },
    2: { upgradeCost: 23, output: 0.6, maxCoin: 720 },
    3: { upgradeCost: 36, output: 0.8, maxCoin: 720 },
    4: { upgradeCost: 56, output: 1, maxCoin: 720 },
    5: { upgradeCost: 87, output: 1.2, maxCoin: 720, advanceCost: 10, vornLevel: 1, godLevel: 1 },
    6: { upgradeCost: 130, output: 1.4, maxCoin: 2900 },
    10: { advanceCost: 20, vornLevel: 2, godLevel: 1 },
  },
  vorn: {
    10011: { popularity: 10, parkLevel: 0, upgradeCost: '1,20' },
    10012: { popularity: 22, parkLevel: 4, upgradeCost: '1,100' },
    10013: { popularity: 48, parkLevel: 10, upgradeCost: '1,500' },
    10021: { popularity: 12, parkLevel: 0, upgradeCost: '1,30' },
    10022: { parkLevel: 4, upgradeCost: '1,150' },
    10031: { popularity: 13 },
    10041: { popularity: 15 },
    10051: { popularity: 16 },
    10072: { parkLevel: 4, upgradeCost: '1,400' },
  },
  digLevel: { 1: { unlockLv: 0 }, 2: { unlockLv: 3 }, 3: { unlockLv: 8 }, 4: { unlockLv: 14 }, 5: { unlockLv: 20 } },
  talent: { 1001: { costs: '30,60,120' }, 1002: { costs: '30,60,120' } },
};

/** The configuration with these numbers in place of its own. */
export function withTestNumbers(config: ConfigSections): ConfigSections {
  for (const [name, rows] of Object.entries(cells)) {
    const [head, ...sheet] = config.Tables[name as SheetName] as Cell[][];
    for (const row of sheet) {
      for (const [column, cell] of Object.entries(rows[Number(row[0])] ?? {})) row[head.indexOf(column)] = cell;
    }
  }
  return { ...config, ...sections(config) };
}
