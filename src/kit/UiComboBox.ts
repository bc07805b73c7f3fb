/*
 * Keeps a list of strings and the index of the chosen one, whose string is the title. A click
 * toggles the child list, which is filled from the strings each time it opens. A press on a cell
 * comes back through _choose, the one place that sends CHANGED; an index set by code sends
 * nothing.
 */
import { Event } from '../engine/tree/Event';
import type { GObject } from './GObject';
import { UiLabel } from './UiLabel';
import type { UiList } from './UiList';

/**
 * The type ties this text to the constant in UiList, which is imported as a type only and so isn't
 * loaded from here.
 */
const clickItem: typeof UiList.CLICK_ITEM = 'clickItem';

/** A button that opens a list of choices: its child "list", whose cells are labels or buttons. */
export class UiComboBox extends UiLabel {
  static readonly CHANGED = 'changed';

  private _items: string[] = [];
  private _selectedIndex = -1;

  constructor() {
    super();
    this.displayObject.on(Event.CLICK, this, this._clicked);
  }

  get items(): string[] {
    return this._items;
  }

  set items(items: string[]) {
    this._items = items;
    // Cut from 5 items to 2, index 4 becomes 1; with no items it becomes -1 and the title empty.
    // Writing it also renews the title when the index stays.
    this.selectedIndex = Math.min(this._selectedIndex, items.length - 1);
  }

  get selectedIndex(): number {
    return this._selectedIndex;
  }

  set selectedIndex(index: number) {
    this._selectedIndex = index;
    this.title = this._items[index] ?? '';
  }

  override get asComboBox(): UiComboBox {
    return this;
  }

  override _built(): void {
    const list = this._list;
    if (!list) return;
    list.visible = false;
    list.setRenderer(this, (index, cell) => {
      cell.text = this._items[index];
    });
    list.on(clickItem, this, this._choose);
  }

  private get _list(): UiList | null {
    return this.findChild('list')?.asList ?? null;
  }

  private _clicked(): void {
    const list = this._list;
    if (!list) return;
    list.visible = !list.visible;
    if (list.visible) list.count = this._items.length;
  }

  private _choose(cell: GObject): void {
    const index = this._list!.indexOfCell(cell);
    if (index === this._selectedIndex) return;
    this.selectedIndex = index;
    this.event(UiComboBox.CHANGED);
  }
}
