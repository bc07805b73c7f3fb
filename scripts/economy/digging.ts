import type { DigStart } from '../../src/data/records/SimuRpcProxy';
import type { DigLevelBase } from '../../src/data/tables/DigLevelTable';
import { TableServer } from '../../src/data/tables/TableServer';
import { _Math } from '../../src/foundation/_Math';
import { Cfg } from '../../src/foundation/Cfg';
import { item } from '../../world/tables/items';

// What three chisels find in the ground that the game has laid.

const cellCount = 30;
const chisels = 3;

export interface Finds {
  /** By their places in the dig; those that stayed in the ground are missing. */
  fossils: (number | undefined)[];
  /** Of a money bag. */
  coinParts: number;
  diamonds: number;
  /** Letters, tickets, collectibles and the like, one entry each. */
  goods: number[];
}

const levelRow = (level: number) => TableServer.digLevelTable.getDigLevel(level)!;
const piecesOf = (fossil: number) => TableServer.fossilTable.getFossil(fossil)!.part;

/** What lies in one cell of the board. */
interface Cell {
  /** Place of the fossil that isn't whole without it. */
  fossil?: number;
  /** The other half of a big piece looks out beside the stone. */
  tells?: boolean;
  diamond?: boolean;
  /** Something else that the player can take home. */
  good?: number;
}

/** The player strikes first where a piece looks out, then anywhere. */
export function unearth(start: DigStart, level: number): Finds {
  const stones = shuffled(layStones(start, levelRow(level)));
  const hidden = [...stones.filter(({ tells }) => tells), ...stones.filter(({ tells }) => !tells)].slice(chisels);
  const { diamond, moneyBag } = Cfg.DigCfg.reward;
  const diamonds = start.diamondNum - hidden.filter((cell) => cell.diamond).length;
  const bags = start.otherItems.filter((id) => id === item.coinPart).length;
  return {
    fossils: start.fossil.map((id, place) => (hidden.some(({ fossil }) => fossil === place) ? undefined : id)),
    coinParts: total(bags, () => _Math.random_range(moneyBag.min, moneyBag.max)),
    diamonds: total(diamonds, () => _Math.random_closed_int(diamond.min, diamond.max)),
    goods: goodsOf(start).filter((good) => !takeOut(hidden, good)),
  };
}

function goodsOf({ hireTicketNum, otherItems, collects, limit }: DigStart): number[] {
  const others = otherItems.filter((id) => id !== item.coinPart);
  return [...Array<number>(hireTicketNum).fill(item.letter), ...others, ...collects, ...(limit ? [limit] : [])];
}

/** Answers whether such a thing was there; each counts once. */
function takeOut(cells: Cell[], good: number): boolean {
  const index = cells.findIndex((cell) => cell.good === good);
  if (index >= 0) cells.splice(index, 1);
  return index >= 0;
}

/** Answers what the stones cover. */
function layStones(
  { fossil, diamondNum, hireTicketNum, collects, limit, fakeNum }: DigStart,
  row: DigLevelBase,
): Cell[] {
  const stones: Cell[] = [];
  const open: Cell[] = [];
  const lay = (things: Cell[], share: number) => {
    const covered = Math.round(things.length * share);
    stones.push(...things.slice(0, covered));
    open.push(...things.slice(covered));
  };
  const pieces = fossil.flatMap((id, place) => piecesOf(id).map((piece) => ({ fossil: place, big: isBig(piece) })));
  const big = pieces.filter((piece) => piece.big).map((piece) => ({ fossil: piece.fossil, tells: true }));
  const small = pieces.filter((piece) => !piece.big);
  lay(big, row.bigFragmentCoverRate);
  lay(small, row.smallFragmentCoverRate);
  lay(cells(diamondNum, { diamond: true }), row.diamondCoverRate);
  lay(cells(hireTicketNum, { good: item.letter }), row.hireTicketCoverRate);
  lay(
    collects.map((good) => ({ good })),
    row.collectCoverRate,
  );
  if (limit) lay([{ good: limit }], row.limitCoverRate);
  lay(cells(fakeNum), row.fakeFragmentCoverRate);
  // Here lies the other half of each big piece, or something that is found anyway.
  open.push(...big, ...cells(cellCount - stones.length - open.length - big.length));
  stones.push(...shuffled(open).slice(0, Math.round(open.length * row.restCoverRate)));
  return stones;
}

const isBig = (piece: number) => TableServer.fragmentTable.getFragment(piece)!.blockNum > 1;
const cells = (count: number, cell: Cell = {}) => Array<Cell>(Math.max(0, count)).fill(cell);
export const oneOf = <T>(list: T[]) => list[_Math.random_range_int(0, list.length)];
const total = (count: number, draw: () => number) => Array.from({ length: count }, draw).reduce((a, b) => a + b, 0);

function shuffled<T>(list: T[]): T[] {
  const keyed = list.map((value) => ({ value, key: _Math.random_range(0, 1) }));
  return keyed.sort((a, b) => a.key - b.key).map(({ value }) => value);
}
