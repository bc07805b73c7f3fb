/*
 * Deals boards in two ways and checks what lies on them. The level test goes through
 * DigFragmentMgr with the level rows as they stand, looks for faults in each board, and plays it
 * with a few chisels to see how many fossils come out whole. The stone tests call dealBoard
 * directly, with all cover rates but the named ones at zero, so that each stone can be traced to
 * one rate. Everything is compared by cell number, counted row by row.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { RpcServer } from '../data/records/RpcServer';
import type { DigStart } from '../data/records/SimuRpcProxy';
import type { DigLevelBase } from '../data/tables/DigLevelTable';
import { TableServer } from '../data/tables/TableServer';
import { type Board, type BoardFragment, type BoardPos, columns, Orientation, rows } from './board';
import { DigFragmentMgr } from './DigFragmentMgr';
import { dealBoard } from './dealBoard';
import { dig, startDigging } from './fixture';

/** One standing piece and two small ones, a lying piece and a small one. */
const [skull, tail] = [20011, 20013];
/**
 * Strikes that digUp may spend on one board. The bounds on found fossils further down hold for
 * this number only.
 */
const chisels = 3;

/**
 * x is the row, so it is what gets multiplied: row 2, column 3 is cell 5 * 2 + 3 = 13.
 */
const cellOf = ({ x, y }: BoardPos) => columns * x + y;
/**
 * A lying piece at cell 7 covers 7 and 8, a standing one 7 and 12. Items have no orientation and
 * count as one cell.
 */
const cellsOf = ({ pos, orientation }: BoardFragment) => {
  if (orientation === undefined) return [cellOf(pos)];
  return [cellOf(pos), cellOf(pos) + (orientation === Orientation.horizontal ? 1 : columns)];
};
const piecesOf = (fossil: number) => TableServer.fossilTable.getFossil(fossil)!.part;

/** Deals with no stones but those asked for. */
function deal(finds: Partial<DigStart>, rates: Partial<DigLevelBase> = {}): Board | null {
  const level = TableServer.digLevelTable.getDigLevel(1)!;
  const none = Object.keys(level).filter((name) => name.endsWith('CoverRate'));
  // This changes the table's own row. Every cover rate goes back to zero before the given ones are
  // set, so rates of an earlier deal don't leak into this one.
  Object.assign(level, Object.fromEntries(none.map((name) => [name, 0])), rates);
  return dealBoard(dig(finds), level, () => 1);
}

function draw(level: number): Board {
  let drawn: Board | null = null;
  // The answer must arrive before the function returns, which works only while the whole chain
  // settles at once; a native promise would leave drawn at null. It is also null when no board
  // could be dealt.
  DigFragmentMgr.me.randomEveryPos(level).then((board: Board | null) => {
    drawn = board;
  });
  return drawn!;
}

/** Strikes first where a piece looks out beside its stone, then anywhere. Answers which fossils are whole. */
function digUp({ fossil, realFragment, stone }: Board): number[] {
  const covered = new Set(stone.map(({ pos }) => cellOf(pos)));
  const hiddenOf = (piece: BoardFragment) => cellsOf(piece).filter((cell) => covered.has(cell));
  for (let strike = 0; strike < chisels && covered.size; strike += 1) {
    // Exactly one hidden cell means that the other half is in view. A big piece under two stones
    // shows nothing and is not found here.
    const half = realFragment.find((piece) => piece.orientation !== undefined && hiddenOf(piece).length === 1);
    // Nobody sees what lies below the others, so the first is as good as any.
    covered.delete(half ? hiddenOf(half)[0] : [...covered][0]);
  }
  const free = realFragment.filter((piece) => !hiddenOf(piece).length).map(({ id }) => id);
  return fossil.filter((id) => piecesOf(id).every((piece) => free.includes(piece)));
}

function faultsOf({ fossil, realFragment, fakeFragment, item, stone }: Board, least: number): string[] {
  const fragments = [...realFragment, ...fakeFragment];
  const cells = [...fragments, ...item].flatMap(cellsOf);
  const stones = stone.map(({ pos }) => cellOf(pos));
  const isLying = ({ orientation }: BoardFragment) => orientation === Orientation.horizontal;
  // A standing piece in the bottom row gives a number past the board, as 27 + 5 = 32. A lying one
  // in the last column gives 9 and 10, both valid, so it needs its own check. Pieces are compared
  // in order, fossil by fossil, and stones must rise strictly, which also rules out two on one
  // cell.
  const faults = {
    'two things in one cell': new Set(cells).size < cells.length,
    'something beyond the board': cells.some((cell) => cell >= rows * columns),
    'a piece that is broken at the edge': fragments.some((piece) => isLying(piece) && piece.pos.y === columns - 1),
    'not the pieces of its fossils': String(realFragment.map(({ id }) => id)) !== String(fossil.flatMap(piecesOf)),
    'too little': fragments.length + item.length < least,
    'stones in disorder': stones.some((cell, i) => i > 0 && cell <= stones[i - 1]),
  };
  return Object.entries(faults).flatMap(([name, isThere]) => (isThere ? [name] : []));
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  startDigging({}, { parkLevel: 40, open: ['collectionGet', 'collection'] });
});

afterEach(() => vi.restoreAllMocks());

it('deals every level, each thing with a place of its own, and lets three chisels find enough', () => {
  const digs = 600;
  const averages = TableServer.digLevelTable.digLevelDic.values().map(({ id, minItem }) => {
    let drawn = 0;
    let found = 0;
    for (let i = 0; i < digs; i += 1) {
      const board = draw(id);
      expect(faultsOf(board, minItem)).toEqual([]);
      const whole = digUp(board);
      drawn += board.fossil.length;
      found += whole.length;
      // Reports each fossil in its place, with null for one that stayed incomplete. Later draws
      // build on this record, so leaving it out would change the averages.
      RpcServer.digData.digReward(
        board.fossil.map((one) => (whole.includes(one) ? one : null)),
        [],
      );
    }
    return [drawn / digs, found / digs];
  });
  for (const [drawn, found] of averages) {
    expect(drawn).toBeGreaterThan(2.4);
    expect(found).toBeGreaterThan(1.6);
    expect(found).toBeLessThan(2.2);
  }
}, 300_000);

it('covers with stones what the level says', () => {
  const stonesOf = (finds: Partial<DigStart>, rates: Partial<DigLevelBase>) => {
    const board = deal(finds, rates)!;
    const stones = board.stone.map(({ pos }) => cellOf(pos));
    // Counts the stones on each piece, in the order in which the pieces were placed: 2 is a big
    // piece with both halves covered.
    const under = (pieces: BoardFragment[]) =>
      pieces.map((piece) => cellsOf(piece).filter((cell) => stones.includes(cell)).length);
    return {
      all: stones.length,
      real: under(board.realFragment),
      fake: under(board.fakeFragment),
      item: under(board.item),
    };
  };
  // The other item comes first and gets no stone. Of three coins, Math.round(3 * 0.5) = 2 are
  // covered, and these are the first two.
  expect(stonesOf({ moneyNum: 3, otherItems: [11] }, { moneyCoverRate: 0.5 })).toMatchObject({ item: [0, 1, 1, 0] });
  expect(stonesOf({ diamondNum: 1, collects: [401], limit: 15 }, { limitCoverRate: 1 }).item).toEqual([0, 0, 1]);
  // Even at full rate a big piece gets a stone on just one of its halves.
  expect(stonesOf({ fossil: [skull] }, { bigFragmentCoverRate: 1 }).real).toEqual([1, 0, 0]);
  // Without stones for big pieces, the first one takes those of the two small ones.
  expect(stonesOf({ fossil: [skull] }, { smallFragmentCoverRate: 1 }).real).toEqual([2, 0, 0]);
  // A fake gets one stone at most, on its first cell, whatever its shape. The real pieces stay
  // bare, so four is the total.
  expect(stonesOf({ fossil: [tail], fakeNum: 4 }, { fakeFragmentCoverRate: 1 })).toMatchObject({
    all: 4,
    fake: [1, 1, 1, 1],
  });
  expect(stonesOf({ fossil: [skull, tail] }, { bigFragmentCoverRate: 1, restCoverRate: 1 }).all).toBe(rows * columns);
});

it('finds the last free place, and gives up where there is none', () => {
  // 30 single cells fill the 6 by 5 board exactly, so one more has no place.
  expect(deal({ otherItems: Array(30).fill(11) })!.item).toHaveLength(30);
  expect(deal({ otherItems: Array(31).fill(11) })).toBeNull();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // 40 things can't lie on 30 cells, so no further try can help and the draw has to end with null.
  Object.assign(TableServer.digLevelTable.getDigLevel(1)!, { minItem: 40, maxItem: 40 });
  expect(draw(1)).toBeNull();
});
