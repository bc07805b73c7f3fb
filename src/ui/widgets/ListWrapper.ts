import type { GObject } from '../../kit/GObject';
import type { UiList } from '../../kit/UiList';
import { UIWrapperBase } from '../UIWrapperBase';

/** Logic around one cell of a `ListWrapper`: it shows whatever row the list gives it, another one each time it is reused. */
export class ListItemWrapper<Data = unknown> extends UIWrapperBase {
  private _data: Data | null = null;
  private _index = -1;

  /** Place of the row in the list's data. */
  get index(): number {
    return this._index;
  }

  refresh(data: Data, index: number): void {
    this._data = data;
    this._index = index;
    this.onRefresh(data, index);
  }

  /** The row has changed within. */
  internalRefresh(): void {
    this.onRefresh(this._data as Data, this._index);
  }

  /** Fills the cell. */
  onRefresh(_data: Data, _index: number): void {}
}

/** A list of many rows, of which only those in view have a cell. */
export class ListWrapper<Data = unknown> extends UIWrapperBase {
  private readonly _items = new Map<string, ListItemWrapper<Data>>();
  private _itemType: new () => ListItemWrapper<Data> = ListItemWrapper;
  private _itemArgs: unknown[] = [];
  private _data: readonly Data[] = [];

  /** The further arguments go to each item's `onInit`. */
  override onInit(itemType: new () => ListItemWrapper<Data>, data: readonly Data[] = [], ...itemArgs: unknown[]): void {
    this._itemType = itemType;
    this._itemArgs = itemArgs;
    this._list.setVirtual();
    this._list.setRenderer(this, this._render);
    this.SourceData = data;
  }

  override onDestroy(): void {
    this._list.setRenderer(null, null);
  }

  /** Shows other rows, or the same ones anew. */
  set SourceData(data: readonly Data[]) {
    this._data = data;
    this._list.count = data.length;
  }

  /** Fills the cell of that row anew, if it is in view. */
  refreshItemByIndex(index: number): void {
    const cell = this._list.cellAt(index);
    if (cell) this._items.get(cell.id)?.internalRefresh();
  }

  private get _list(): UiList {
    return this.root.asList as UiList;
  }

  private _render(index: number, cell: GObject): void {
    let item = this._items.get(cell.id);
    if (!item) {
      item = this.wrapUI(this._itemType, cell, ...this._itemArgs) as ListItemWrapper<Data>;
      this._items.set(cell.id, item);
    }
    item.refresh(this._data[index], index);
  }
}
