/*
 * Drives a `ListWrapper` inside a real screen built from a small package, and reads the titles of
 * the cells that the list has at that moment. It follows one list through scrolling, refreshing
 * single rows, replacing all rows and the end of the screen.
 */
import { expect, it } from 'vitest';
import { makePackage } from '../../kit/fixture';
import { UIPackage } from '../../kit/UIPackage';
import type { UiList } from '../../kit/UiList';
import { UIWrapperBase } from '../UIWrapperBase';
import { ListItemWrapper, ListWrapper } from './ListWrapper';

interface Row {
  name: string;
}

/**
 * Counts `onInit`, which runs once for each wrapper and not for each row shown.
 */
let cellsMade = 0;

class Cell extends ListItemWrapper<Row> {
  override onInit(): void {
    cellsMade += 1;
  }

  override onRefresh(row: Row, index: number): void {
    this.SetText('title', `${index} ${row.name}`);
  }
}

const pack = makePackage([
  { name: 'cell', children: [{ type: 'text', name: 'title', x: 0, y: 0, size: 20, colour: '#000000' }] },
  {
    name: 'screen',
    children: [
      {
        type: 'list',
        name: 'list',
        cell: 'cell',
        width: 100,
        height: 250,
        x: 0,
        y: 0,
        scroll: { direction: 'vertical' },
      },
    ],
  },
]);

it('shows the rows in view, and gives their cells other rows as it scrolls', () => {
  const screen = new UIWrapperBase();
  screen.init(UIPackage.createObject(pack.name, 'screen')!);
  const list = screen.GetList('list') as UiList;
  const shown = () => list.children.map((cell) => cell.asCom!.getChild('title')!.text);

  const rows = Array.from({ length: 50 }, (_, i) => ({ name: `vorn${i}` }));
  const wrapper = screen.wrapUI(ListWrapper, 'list', Cell, rows)!;
  expect(shown()).toEqual(['0 vorn0', '1 vorn1', '2 vorn2']);
  // Rows turn out 100 high: position 1000 begins at row 10, and a height of 250 shows three.
  // Without reuse these three would bring `cellsMade` to 6.
  list.scroll!.posY = 1000;
  expect(shown()).toEqual(['10 vorn10', '11 vorn11', '12 vorn12']);
  // The cells that came back to other rows are the same.
  expect(cellsMade).toBeLessThan(6);

  // Cell 0 is out of view: whoever showed it last must not be touched.
  rows[0].name = 'new';
  // The wrapper holds this very array, so a change within a row shows as soon as its cell is
  // refreshed.
  rows[11].name = 'new';
  wrapper.refreshItemByIndex(0);
  wrapper.refreshItemByIndex(11);
  expect(shown()).toEqual(['10 vorn10', '11 new', '12 vorn12']);

  wrapper.SourceData = [{ name: 'only' }];
  expect(shown()).toEqual(['0 only']);
  screen.destroy();
  // The wrapper has taken its renderer off the list by now, so the new count writes nothing into
  // the cells.
  list.count = 2;
  expect(shown()[0]).toBe('0 only');
});
