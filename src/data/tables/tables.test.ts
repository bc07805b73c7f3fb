import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { makeConfig } from '../../../world/tables';
import { type Column, columns } from '../../../world/tables/columns';
import type { Cell, Sheet, SheetName } from '../../../world/tables/types';
import { Cfg, replaceCfg } from '../../foundation/Cfg';
import { setRandomSource } from '../../foundation/random';
import { loadTables } from '../fixture';
import { collectionBuffSlot } from '../services';
import { AnimTable } from './AnimTable';
import { BattleTable } from './BattleTable';
import { CollectionTable } from './CollectionTable';
import { CustomerTable } from './CustomerTable';
import { DigLevelTable } from './DigLevelTable';
import { HabitatTable } from './HabitatTable';
import { MissionTable } from './MissionTable';
import { TableParser } from './TableParser';
import { TableServer } from './TableServer';
import { VornTable } from './VornTable';

/** A sheet with its header, and in its rows only the cells that matter. */
function sheet<Name extends SheetName>(name: Name, ...rows: Partial<Record<Column<Name>, Cell>>[]): Sheet {
  const names = Object.keys(columns[name]) as Column<Name>[];
  return [names as string[], ...rows.map((row) => names.map((column) => row[column] ?? null))];
}

beforeEach(loadTables);
afterEach(() => {
  collectionBuffSlot.fill(null);
  setRandomSource();
});

describe('the game’s own tables', () => {
  it('have no fault, and say where one is before anything reads them', () => {
    replaceCfg(makeConfig());
    expect(TableServer.findFault()).toBeNull();
    Cfg.Tables.digLevel[2][8] = 'much';
    expect(TableServer.findFault()).toBe('digLevel, row 2, column pool1: "much" should look like "2001102,2001201"');
    delete (Cfg as Partial<typeof Cfg>).AnimCfg;
    expect(TableServer.findFault()).toContain('AnimCfg');
  });

  it('lead from a fossil to its vorn, and from a vorn to the next level until the last', () => {
    const { vornTable, fossilTable, fragmentTable } = TableServer;
    const first = vornTable.getVorn(10011)!;
    const { id } = first.parts[0];
    expect(vornTable.getVornByFossilID(id)).toBe(first);
    expect(fossilTable.getFossil(id)!.part.every((part) => fragmentTable.getFragment(part))).toBe(true);
    const top = vornTable.getVornsByType(first.type)!.at(-1)!;
    expect([vornTable.getMergeVornID(10011), vornTable.getMergeVornID(top.id)]).toEqual([10012, 0]);
    expect(vornTable.getMaxLvByType(first.type)).toBe(top.level);
  });
});

describe('rows', () => {
  it('stand under their ids in rising order, texts and numbers alike; the later of two with one id counts', () => {
    const table = new VornTable(sheet('vorn', { id: 3 }, { id: '1', type: 7 }, { id: 2 }, { id: 3, type: 8 }), 1);
    expect(table.vornDic.keys()).toEqual(['1', '2', '3']);
    expect([table.getVornType(1), table.getVornType('3'), table.getVornType(9)]).toEqual([7, 8, 0]);
  });

  it('sort vorns by place and level, and species by their first', () => {
    const rows = [
      { id: 21, type: 2, level: 1, sortNumber: 5 },
      { id: 22, type: 2, level: 2, sortNumber: 5 },
      { id: 11, type: 1, level: 1, sortNumber: 5 },
      { id: 31, type: 100, level: 9, sortNumber: 1 },
    ];
    const table = new VornTable(sheet('vorn', ...rows), 1);
    expect(table.sortedVorns.map(({ id }) => id)).toEqual([31, 11, 21, 22]);
    expect(table.sortedVornTypes).toEqual([100, 1, 2]);
    expect([table.isSpecialVorn(99), table.isSpecialVorn(100), table.getVorn(31)?.isGodVorn]).toEqual([
      false,
      true,
      true,
    ]);
  });

  it.each([
    [0.25, 750],
    [1.2, 0],
  ])('make merges cheaper by %d', (buff, cost) => {
    collectionBuffSlot.fill({ getBuffByType: () => buff });
    const table = new VornTable(sheet('vorn', { id: 1, upgradeCost: '1,1000' }), 1);
    expect(table.getVorn(1)!.upgradeCostAfterBuff).toBe(cost);
  });

  it('read lists loosely, and an empty one as one entry of nothing', () => {
    const cells = { id: 1, items: '3,8', pool1: '203,1501', pool2: null, itemPool: '5.30,8', existVorn: '10011,10021' };
    const row = new DigLevelTable(sheet('digLevel', cells), 1).getDigLevel('1')!;
    expect(row.pool1).toEqual([
      { id: 2, num: 3 },
      { id: 15, num: 1 },
    ]);
    expect(row.pool2).toEqual([{ id: Number.NaN, num: Number.NaN }]);
    expect(row.itemPool).toEqual([
      { id: 5, rate: 30 },
      { id: 8, rate: Number.NaN },
    ]);
    expect([row.minItem, row.maxItem, row.existVorn]).toEqual([3, 8, [10011, 10021]]);
  });

  it('gather the levels of a collectible wherever they stand', () => {
    const rows = [
      { id: 401, level: 0 },
      { id: 401, level: 1 },
      { id: 402, level: 0 },
      { id: 401, level: 2 },
    ];
    const table = new CollectionTable(sheet('collection', ...rows), 1);
    expect(table.getCollection(401)!.map(({ level }) => level)).toEqual([0, 1, 2]);
  });

  it.each([
    [1, false, 3, 2],
    [3, false, 3, 2],
    [3, true, 7, 3],
    [8, false, 10, 3],
  ])('find the next advance from habitat level %i (paid: %s) at %i', (level, isPaid, next, quality) => {
    const rows = Array.from({ length: 10 }, (_, i) => ({
      level: i + 1,
      quality: [3, 7].filter((advance) => advance <= i).length + 1,
      advanceCost: { 3: 20, 5: '0', 7: 50 }[i + 1],
    }));
    expect(new HabitatTable(sheet('habitat', ...rows), 1).getNextAdvanceLevel(level, isPaid)).toEqual({
      level: next,
      quality,
    });
  });

  it('tell a target of one building from a plain number', () => {
    const rows = [
      { id: 1, target: '2,5', reward: '2,50' },
      { id: 2, target: 300 },
    ];
    const table = new MissionTable(sheet('mission', ...rows), 1);
    expect(table.getMission(1)).toMatchObject({ buildTarget: 2, target: 5, reward: { id: 2, num: 50 } });
    expect(table.getMission(2)).toMatchObject({ buildTarget: undefined, target: '300' });
  });

  it('leave places of a fight empty, and answer the first fight for an unknown one', () => {
    Cfg.Tables.level = sheet('level', { id: 1, npcIds: '31,,32', rewards: '14,30|2,20' });
    Cfg.Tables.chapter = sheet('chapter', { id: 2 }, { id: 1, levels: '1,2,3' });
    const table = new BattleTable();
    expect(table.getLevelByID(99)).toMatchObject({ id: 1, npcIds: [31, 0, 32] });
    expect(table.getLevelByID(1).rewards).toEqual([
      { id: 14, num: 30, rewardType: 1 },
      { id: 2, num: 20, rewardType: 1 },
    ]);
    expect(table.getChapters().map(({ id, levelCount }) => [id, levelCount])).toEqual([
      [1, 3],
      [2, 1],
    ]);
  });

  it('draw visitors evenly from all groups named', () => {
    const rows = ['a', 'b', 'a', 'c'].map((flag, i) => ({ id: i + 1, flag }));
    const table = new CustomerTable(sheet('customer', ...rows), 1);
    const drawn = [0, 0.3, 0.6, 0.99].map((chance) => {
      setRandomSource(() => chance);
      return table.randomBase(['c', 'x', 'a'])?.id;
    });
    expect(drawn).toEqual([4, 4, 1, 3]);
    expect(table.randomBase(['x'])).toBeUndefined();
  });

  it('keep the size 0 of a figure', () => {
    const table = new AnimTable(
      [
        { id: 1, res: 'a', scale: 0 },
        { id: 2, res: 'b' },
      ],
      0,
    );
    expect([table.getAnim(1)?.scale, table.getAnim(2)?.scale]).toEqual([0, 1]);
  });
});

describe('parseKVS', () => {
  it.each<[string, number[][]]>([
    ['', []],
    [
      '3:10|7|:4',
      [
        [0, 3, 10],
        [1, 7, Number.NaN],
        [2, Number.NaN, 4],
      ],
    ],
    [
      ' 2 : 8|1:2:3|',
      [
        [0, 2, 8],
        [1, 1, 2],
      ],
    ],
    [
      '|1:2',
      [
        [0, Number.NaN, Number.NaN],
        [1, 1, 2],
      ],
    ],
  ])('reads "%s"', (text, calls) => {
    const call = vi.fn();
    TableParser.parseKVS(text, call);
    expect(call.mock.calls).toEqual(calls);
  });

  it('stops when it is told to', () => {
    const call = vi.fn(() => false);
    TableParser.parseKVS('1|2', call);
    expect(call).toHaveBeenCalledOnce();
  });
});
