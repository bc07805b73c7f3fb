import { GComponent } from './GComponent';
import type { GObject } from './GObject';

/** Cells one after the other: fixed ones from the package, pooled ones taken by code, or a number of rendered ones. */
export declare class UiList extends GComponent {
  /** (cell) when the player presses a cell. */
  static readonly CLICK_ITEM: 'clickItem';
  /** Address of the cells that it makes by itself. */
  cellAddress: string;
  gapX: number;
  gapY: number;
  /** Hidden cells leave no gap. */
  fold: boolean;

  /** A cell from the list's pool (or a new one), appended. */
  takeCell(address?: string): GObject;
  /** Puts a cell, or all of them, back into the pool. */
  returnCell(cell: GObject): void;
  returnAll(): void;

  /** Fills a cell; called for every cell at each write of `count` and each `refresh`. */
  setRenderer(caller: unknown, render: ((index: number, cell: GObject) => void) | null): void;
  /** The address of the cell for an index, when a list has several kinds. */
  setProvider(caller: unknown, provide: ((index: number) => string) | null): void;
  /** Number of cells. Writing it makes and renders them before the call returns. */
  count: number;
  /** From now on only the cells in view exist. */
  setVirtual(): void;
  readonly virtual: boolean;
  refresh(): void;

  /** The cell that now shows an index, while there is one. */
  cellAt(index: number): GObject | null;
  /** The index that a cell shows; -1 for none. */
  indexOfCell(cell: GObject): number;
  scrollToCell(index: number, animated?: boolean, atTop?: boolean): void;
  /** Whether pressing a cell that is partly hidden scrolls it into view. Default on. */
  scrollOnClick: boolean;

  select: 'single' | 'multiple' | 'none';
  selectedIndex: number;
  /** Makes the list as high (wide) as its cells, up to `most` of them. */
  resizeToFit(most?: number, least?: number): void;
}
