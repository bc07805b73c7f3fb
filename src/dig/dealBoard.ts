import { ItemBag } from '../data/items/ItemBag';
import type { DigStart } from '../data/records/SimuRpcProxy';
import type { DigLevelBase } from '../data/tables/DigLevelTable';
import { TableServer } from '../data/tables/TableServer';
import { _Math } from '../foundation/_Math';
import { type Board, type BoardPos, columns, Orientation, rows } from './board';

/** What is drawn from the ground, with its shape; one without orientation covers one cell. */
interface Piece {
  id: number;
  orientation?: Orientation;
}

/** Something that wants a place. */
interface Thing {
  into: 'realFragment' | 'fakeFragment' | 'item';
  /** One of these it will be. */
  choices: Piece[];
  /** Whether a stone lies on its first cell. */
  covered: boolean;
}

/** Cells by number, row by row. */
const allCells = Array.from({ length: rows * columns }, (_, cell) => cell);
const posOf = (cell: number): BoardPos => ({ x: Math.floor(cell / columns), y: cell % columns });

/** Lays out one dig; null when the pieces leave no place for one of them, which another try may find. */
export function dealBoard(start: DigStart, level: DigLevelBase, drawStone: () => number): Board | null {
  const board: Board = { fossil: start.fossil, realFragment: [], fakeFragment: [], item: [], stone: [] };
  const free = new Set(allCells);
  const stones = new Map<number, number>();
  const cover = (cell: number) => stones.set(cell, drawStone());
  const bones: number[][] = [];

  for (const { into, choices, covered } of thingsOf(start, level)) {
    const place = findPlace(choices, free);
    if (!place) return null;
    const { piece, cell } = place;
    const cells = cellsOf(piece, cell);
    for (const taken of cells) free.delete(taken);
    board[into].push({ ...piece, pos: posOf(cell) });
    if (covered) cover(cell);
    if (into === 'realFragment') bones.push(cells);
  }
  for (const cell of pickBonesToCover(bones, level)) cover(cell);
  const bare = allCells.filter((cell) => !stones.has(cell));
  for (let left = Math.round(bare.length * level.restCoverRate); left > 0; left -= 1) {
    cover(bare.splice(_Math.random_range_int(0, bare.length), 1)[0]);
  }
  board.stone = allCells
    .filter((cell) => stones.has(cell))
    .map((cell) => ({ id: stones.get(cell)!, pos: posOf(cell) }));
  return board;
}

function thingsOf(start: DigStart, level: DigLevelBase): Thing[] {
  const bones = start.fossil.flatMap((id) => TableServer.fossilTable.getFossil(id)!.part).map(pieceOf);
  const coveredOf = (choices: Piece[][], into: Thing['into'], rate: number): Thing[] => {
    const covered = Math.round(choices.length * rate);
    return choices.map((choice, i) => ({ into, choices: choice, covered: i < covered }));
  };
  const goods = (ids: number[], rate: number) =>
    coveredOf(
      ids.map((id) => [{ id }]),
      'item',
      rate,
    );
  const many = (id: number, num: number) => Array<number>(num).fill(id);
  return [
    // Their stones come when everything has its place.
    ...bones.map((bone): Thing => ({ into: 'realFragment', choices: [bone], covered: false })),
    ...goods(start.otherItems, 0),
    ...goods(many(ItemBag.MoneyId, start.moneyNum), level.moneyCoverRate),
    ...goods(many(ItemBag.DiamondId, start.diamondNum), level.diamondCoverRate),
    ...goods(many(ItemBag.InviteLetter, start.hireTicketNum), level.hireTicketCoverRate),
    ...goods(start.collects, level.collectCoverRate),
    ...(start.limit ? goods([start.limit], _Math.expect(level.limitCoverRate) ? 1 : 0) : []),
    ...coveredOf(Array(start.fakeNum).fill(bones), 'fakeFragment', level.fakeFragmentCoverRate),
  ];
}

function pieceOf(fragment: number): Piece {
  const { id, blockNum, orientation } = TableServer.fragmentTable.getFragment(fragment)!;
  if (!(blockNum > 1)) return { id };
  return { id, orientation: orientation === Orientation.horizontal ? Orientation.horizontal : Orientation.vertical };
}

/** The cells under a piece, its first one last. */
function cellsOf({ orientation }: Piece, cell: number): number[] {
  if (orientation === undefined) return [cell];
  return [cell + (orientation === Orientation.horizontal ? 1 : columns), cell];
}

/** Where a piece of that shape could lie on an empty board. */
function placesOf({ orientation }: Piece): number[] {
  if (orientation === Orientation.horizontal) return allCells.filter((cell) => cell % columns < columns - 1);
  return orientation === Orientation.vertical ? allCells.slice(0, -columns) : allCells;
}

/** Each choice is as likely as the chance that a throw on the whole board would find it a free place. */
function findPlace(choices: Piece[], free: Set<number>): { piece: Piece; cell: number } | null {
  const fitting = choices
    .map((piece) => {
      const all = placesOf(piece);
      const open = all.filter((cell) => cellsOf(piece, cell).every((covered) => free.has(covered)));
      return { piece, open, chance: open.length / all.length };
    })
    .filter(({ chance }) => chance > 0);
  if (!fitting.length) return null;
  const { piece, open } = fitting[_Math.rand_weights_by(fitting, 'chance')];
  return { piece, cell: open[_Math.random_range_int(0, open.length)] };
}

/**
 * A big fragment gets a stone on one of its halves, as long as there are stones for big ones. The stones for small ones go
 * to whatever comes next, also to both halves of a big one that got none.
 */
function pickBonesToCover(bones: number[][], level: DigLevelBase): number[] {
  const big = bones.filter(({ length }) => length > 1).length;
  let forBig = Math.round(big * level.bigFragmentCoverRate);
  let forSmall = Math.round((bones.length - big) * level.smallFragmentCoverRate);
  return bones.flatMap((cells) => {
    if (cells.length > 1 && forBig > 0) {
      forBig -= 1;
      return [cells[_Math.random_range_int(0, 2)]];
    }
    const covered = cells.slice(0, forSmall);
    forSmall -= covered.length;
    return covered;
  });
}
