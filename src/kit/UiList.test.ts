/*
 * Checks where a list puts its cells, how it keeps and reuses them, and how they are chosen, first
 * for ordinary lists and then for virtual ones. The expected numbers follow from cells of 40 by 20
 * in a list of 100 by 100, unless a test sets other sizes. Places are read right after the write,
 * without waiting for a frame, because laying out has to be done when the call returns.
 */
import { describe, expect, it } from 'vitest';
import type { ListChild } from '../../world/format/screen';
import { Event } from '../engine/tree/Event';
import { makePackage } from './fixture';
import type { GObject } from './GObject';
import { UiList } from './UiList';

const pack = makePackage([
  { name: 'cell', width: 40, height: 20, kind: 'button' },
  { name: 'tall', width: 40, height: 50 },
]);
const cell = `ui://${pack.name}/cell`;
const tall = `ui://${pack.name}/tall`;

function makeList(options: Partial<ListChild> = {}, width = 100, height = 100): UiList {
  const list = new UiList(options);
  list.setSize(width, height);
  list.cellAddress = cell;
  return list;
}

const places = (list: UiList) => list.children.map((one) => [one.x, one.y]);

describe('the cells of a list', () => {
  // Centred, a cell starts at (100 - 40) / 2 = 30; at the bottom, three cells of 20 begin at 100 -
  // 60 = 40. In a wrapping row two cells and a gap take 82, and a third would need 124, so it goes
  // to the next line. Each line is centred by itself: two cells start at 10, a single one at 30.
  it.each<[Partial<ListChild>, [number, number][]]>([
    [
      { gap: [0, 5] },
      [
        [0, 0],
        [0, 25],
        [0, 50],
      ],
    ],
    [
      { align: 'center', valign: 'bottom' },
      [
        [30, 40],
        [30, 60],
        [30, 80],
      ],
    ],
    [
      { flow: 'row', gap: [3, 0], valign: 'middle' },
      [
        [0, 40],
        [43, 40],
        [86, 40],
      ],
    ],
    [
      { flow: 'wrap-row', gap: [2, 1] },
      [
        [0, 0],
        [42, 0],
        [0, 21],
      ],
    ],
    [
      { flow: 'wrap-row', align: 'center', perLine: 2 },
      [
        [10, 0],
        [50, 0],
        [30, 20],
      ],
    ],
    [
      { flow: 'wrap-column', perLine: 2, gap: [7, 0] },
      [
        [0, 0],
        [0, 20],
        [47, 0],
      ],
    ],
  ])('with %o stand where they belong when the call returns', (options, expected) => {
    const list = makeList(options);
    list.count = 3;
    expect(places(list)).toEqual(expected);
  });

  it('close up behind hidden ones when the list folds, and follow a cell that grows', () => {
    const list = makeList({ fold: true });
    const [first, second, third] = [1, 2, 3].map(() => list.takeCell());
    second.visible = false;
    first.height = 30;
    // The hidden cell remains a child but takes no room, so the third stands right below the
    // first, which is now 30 high.
    expect([third.y, list.numChildren]).toEqual([30, 3]);
    list.resizeToFit();
    // The two visible cells: 30 + 20.
    expect(list.height).toBe(50);
    list.resizeToFit(1);
    expect(list.height).toBe(30);
  });

  it('are kept and filled again at each count, and come back from the pool as they were left', () => {
    const list = makeList();
    const filled: number[] = [];
    list.setRenderer(null, (index) => filled.push(index));
    list.count = 2;
    const first = list.getChildAt(0)!;
    first.data = 'mine';
    list.count = 2;
    // The second write renders both indexes again, but into the same cells.
    expect([filled, list.getChildAt(0)]).toEqual([[0, 1, 0, 1], first]);
    list.returnAll();
    expect([list.count, first.parent]).toEqual([0, null]);
    // Takes both cells, since the order in which the pool gives them back doesn't matter here.
    expect([list.takeCell(), list.takeCell()].map((one) => one.data)).toContain('mine');
  });

  it('are chosen by a press or by code', () => {
    const list = makeList({ select: 'single' });
    list.count = 3;
    const pressed: GObject[] = [];
    list.on(UiList.CLICK_ITEM, null, (one) => pressed.push(one));
    list.children[1].asButton!.fireClick();
    expect([list.selectedIndex, pressed]).toEqual([1, [list.children[1]]]);
    list.selectedIndex = 2;
    // Writing the index replaces the choice that the press made.
    expect(list.children.map((one) => one.asButton!.selected)).toEqual([false, false, true]);
  });
});

describe('a virtual list', () => {
  function makeVirtual(options: Partial<ListChild> = {}) {
    const list = makeList(options);
    const filled: number[] = [];
    // Comes after the cell address, whose size serves as the expected height of rows not yet
    // shown.
    list.setVirtual();
    list.setRenderer(null, (index, one) => {
      filled.push(index);
      one.name = `row ${index}`;
    });
    return { list, filled };
  }
  // Cuts off "row " and so tells for which index each cell was last rendered, in the order of the
  // children.
  const rows = (list: UiList) => list.children.map((one) => Number(one.name.slice(4)));

  it('has only the cells in view, and uses them again while it scrolls', () => {
    const { list, filled } = makeVirtual();
    list.count = 10_000;
    expect(rows(list)).toEqual([0, 1, 2, 3, 4]);
    // 10,000 rows of 20 make 200,000; row 7 is out of view and has no cell.
    expect([list.scroll!.contentHeight, list.cellAt(2)?.y, list.cellAt(7)]).toEqual([200_000, 40, null]);
    const cells = new Set(list.children);
    filled.length = 0;
    list.scroll!.posY = 30;
    // The view now reaches from 30 to 130, which touches rows 1 to 6. Rows 1 to 4 keep their
    // cells, so only 5 and 6 are rendered.
    expect([rows(list), filled]).toEqual([
      [1, 2, 3, 4, 5, 6],
      [5, 6],
    ]);
    list.scrollToCell(5000, false, true);
    expect([list.scroll!.posY, rows(list)[0]]).toEqual([100_000, 5000]);
    list.scroll!.posY = Number.MAX_VALUE;
    // The place is held at the end: 200,000 less the 100 in view.
    expect([list.scroll!.posY, rows(list).at(-1)]).toEqual([199_900, 9999]);
    // Six rows are the most that were in view at once, so jumps across the list must not make more
    // cells than that.
    expect(new Set([...cells, ...list.children]).size).toBeLessThanOrEqual(6);
  });

  it('counts rows that it has shown with their own height, and keeps its place in a redraw', () => {
    const { list } = makeVirtual();
    list.setRenderer(null, (index, one) => {
      one.height = index % 2 ? 60 : 20;
    });
    list.count = 10;
    // Rows 0 and 1 take 20 + 60, so row 2 starts at 80. Of the rows seen so far only row 1 differs
    // from the expected 20, which gives 10 * 20 + 40 = 240.
    expect([list.cellAt(2)!.y, list.scroll!.contentHeight]).toEqual([80, 240]);
    list.scroll!.posY = 90;
    list.refresh();
    expect([list.scroll!.posY, list.cellAt(2)!.y]).toEqual([90, 80]);
    list.count = 2;
    // Two rows take 80, less than the view, so the place goes back to 0.
    expect([list.scroll!.posY, list.numChildren]).toEqual([0, 2]);
  });

  it('mixes kinds of cells and wraps', () => {
    const { list } = makeVirtual({ flow: 'wrap-row', gap: [2, 1] });
    list.setProvider(null, (index) => (index < 2 ? tall : cell));
    list.count = 8;
    expect(list.children.map((one) => one.address)).toEqual([tall, tall, cell, cell, cell, cell, cell, cell]);
    expect(places(list).slice(0, 5)).toEqual([
      [0, 0],
      [42, 0],
      [0, 51],
      [42, 51],
      [0, 72],
    ]);
    list.setProvider(null, () => cell);
    list.refresh();
    // The rows shrink to the small cell, and the second line moves up to 20 + 1.
    expect([list.cellAt(0)!.address, list.cellAt(2)!.y, list.numChildren]).toEqual([cell, 21, 8]);
  });

  it('answers presses on a row by the index that it shows now', () => {
    const { list } = makeVirtual();
    list.count = 100;
    list.scroll!.posY = 300;
    let index = -1;
    list.on(UiList.CLICK_ITEM, null, (one) => {
      index = list.indexOfCell(one);
    });
    const event = new Event();
    // At 300 the view begins with row 15, so row 17 is only the third child. The test would fail
    // if the position among the children were taken for the index.
    event.target = list.cellAt(17)!.displayObject;
    list.displayObject.event(Event.CLICK, event);
    expect(index).toBe(17);
  });
});
