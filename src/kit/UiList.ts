import type { ListChild, ScrollDef } from '../../world/format/screen';
import { Event } from '../engine/tree/Event';
import type { Node } from '../engine/tree/Node';
import type { Point } from '../foundation/geometry';
import { GComponent } from './GComponent';
import type { GObject } from './GObject';
import { GObjectPool } from './GObjectPool';
import { LineSizes } from './LineSizes';
import { ListFlow } from './ListFlow';

type Renderer = (index: number, cell: GObject) => void;
type Provider = (index: number) => string;
type ListOptions = Pick<ListChild, 'flow' | 'gap' | 'perLine' | 'align' | 'valign' | 'scroll' | 'fold' | 'select'>;

/**
 * Cells one after the other: fixed ones from the package, pooled ones taken by code, or a number of rendered ones.
 * They stand in lines: one each in a column or row, several where the flow wraps.
 */
export class UiList extends GComponent {
  /** (cell) when the player presses a cell. */
  static readonly CLICK_ITEM = 'clickItem';

  /** Whether pressing a cell that is partly hidden scrolls it into view. */
  scrollOnClick = true;
  /** Single choice, any choice, or cells that are plain buttons. */
  select: 'single' | 'multiple' | 'none';

  private readonly _flow: ListFlow;
  private readonly _scrollDef: ScrollDef;
  private readonly _pool = new GObjectPool();
  private readonly _selection = new Set<number>();
  private _cellAddress = '';
  /** Hidden cells leave no gap. */
  private readonly _fold: boolean;
  private _render: Renderer | null = null;
  private _provide: Provider | null = null;
  /** Size of the default cell, once somebody has asked. */
  private _model: { width: number; height: number } | null = null;
  /** Cells come and go by the list's own hand: laying out waits. */
  private _busy = false;
  /** Where each line ends, while the list isn't virtual. */
  private _lineEnds: number[] = [];
  private _cellsPerLine: number[] = [];

  /** Only in a virtual list. */
  private _lines: LineSizes | null = null;
  private _count = 0;
  private readonly _inView = new Map<number, GObject>();

  constructor(options: ListOptions = {}) {
    super();
    this._flow = new ListFlow(options);
    this._fold = options.fold ?? false;
    this.select = options.select ?? 'none';
    this._scrollDef = options.scroll ?? { direction: this._flow.down ? 'vertical' : 'horizontal' };
    if (options.scroll) this._enableOwnScroll();
    this.displayObject.on(Event.CLICK, this, this._clicked);
  }

  /** Address of the cells that it makes by itself. */
  get cellAddress(): string {
    return this._cellAddress;
  }

  set cellAddress(address: string) {
    this._cellAddress = address;
    this._model = null;
    if (this._lines) this._lines = this._newLines();
  }

  get gapX(): number {
    return this._flow.gapX;
  }

  set gapX(gap: number) {
    this._flow.gapX = gap;
    this._layOutAnew();
  }

  get gapY(): number {
    return this._flow.gapY;
  }

  set gapY(gap: number) {
    this._flow.gapY = gap;
    this._layOutAnew();
  }

  /** Size of the default cell. */
  get cellWidth(): number {
    return this._modelSize.width;
  }

  /** A cell from the list's pool (or a new one), appended. A missing asset gives an empty one. */
  takeCell(): GObject {
    return this.addChild(this._makeCell(this._cellAddress));
  }

  /** Puts a cell back into the pool. */
  returnCell(cell: GObject): void {
    if (cell.parent !== this) return;
    this.removeChild(cell);
    this._pool.returnObject(cell);
  }

  returnAll(): void {
    this._atOnce(() => {
      for (let cell = this.children.at(-1); cell; cell = this.children.at(-1)) this.returnCell(cell);
    });
  }

  /** Fills a cell; called for every cell at each write of `count` and each `refresh`. */
  setRenderer(caller: unknown, render: Renderer | null): void {
    this._render = render && ((index, cell) => render.call(caller, index, cell));
  }

  /** The address of the cell for an index, when a list has several kinds. */
  setProvider(caller: unknown, provide: Provider | null): void {
    this._provide = provide && ((index) => provide.call(caller, index));
  }

  /** Number of cells. Writing it makes and renders them before the call returns. */
  get count(): number {
    return this._lines ? this._count : this.numChildren;
  }

  set count(count: number) {
    for (const index of this._selection) if (index >= count) this._selection.delete(index);
    if (this._lines) {
      this._count = count;
      this._lines.count = Math.ceil(count / this._virtualPerLine);
      this._fillView(true);
      return;
    }
    this._atOnce(() => {
      while (this.numChildren > count) this.returnCell(this.children[this.numChildren - 1]);
      for (let i = 0; i < count; i += 1) this._renderCell(i, this._cellFor(i));
    });
  }

  /** From now on only the cells in view exist. */
  setVirtual(): void {
    if (this._lines) return;
    this.returnAll();
    this._enableOwnScroll();
    this._lines = this._newLines();
  }

  /** Renders all cells again. */
  refresh(): void {
    this.count = this.count;
  }

  /** The cell that now shows an index, while there is one. */
  cellAt(index: number): GObject | null {
    return this._lines ? (this._inView.get(index) ?? null) : this.getChildAt(index);
  }

  /** The index that a cell shows; -1 for none. */
  indexOfCell(cell: GObject): number {
    if (!this._lines) return this.getChildIndex(cell);
    for (const [index, shown] of this._inView) if (shown === cell) return index;
    return -1;
  }

  scrollToCell(index: number, animated = false, atTop = false): void {
    if (!this.scroll || !this.count) return;
    const wanted = Math.max(0, Math.min(index, this.count - 1));
    if (!this._lines) {
      const { left, top, width, height } = this.children[wanted];
      this.scroll._show(left, top, width, height, animated, atTop);
      return;
    }
    const line = Math.floor(wanted / this._virtualPerLine);
    const start = this._lines.startOf(line);
    const size = this._lines.sizeOf(line);
    if (this._flow.down) this.scroll._show(0, start, 0, size, animated, atTop);
    else this.scroll._show(start, 0, size, 0, animated, atTop);
  }

  /** The first chosen cell; -1 for none. Writing it chooses that cell alone. */
  get selectedIndex(): number {
    return this._selection.size ? Math.min(...this._selection) : -1;
  }

  set selectedIndex(index: number) {
    this._selection.clear();
    if (index >= 0) this._selection.add(index);
    this._showSelection();
  }

  /** Makes the list as high (wide) as its cells, up to `most` of them. */
  resizeToFit(most = Number.POSITIVE_INFINITY): void {
    const standing = this._lines ? this._count : this._cellsPerLine.reduce((sum, cells) => sum + cells, 0);
    const size = this._sizeOfCells(Math.min(standing, most));
    if (this._flow.down) this.height = size;
    else this.width = size;
  }

  override removeChild(child: GObject, dispose = false): void {
    const index = this._lines ? this.indexOfCell(child) : -1;
    if (index >= 0) this._inView.delete(index);
    super.removeChild(child, dispose);
  }

  override get asList(): UiList {
    return this;
  }

  override _childChanged(_child: GObject, reflow: boolean): void {
    // A cell may move on its own, as animations do; only sizes and coming and going concern the others.
    if (reflow) this._layOutAnew();
  }

  override _scrolled(): void {
    if (this._lines) this._fillView(false);
  }

  override _measureContent(out: Point): Point {
    const along = this._lines ? this._lines.total : (this._lineEnds.at(-1) ?? 0);
    if (this._flow.down) return out.setTo(this._flow.endAcross(this.children), along);
    return out.setTo(along, this._flow.endAcross(this.children));
  }

  protected override _resized(): void {
    super._resized();
    if (this._lines) {
      const lines = Math.ceil(this._count / this._virtualPerLine);
      if (lines !== this._lines.count) this._lines.count = lines;
    }
    this._layOutAnew();
  }

  protected override _disposing(): void {
    this._busy = true;
    super._disposing();
    this._pool.clear();
    this._inView.clear();
  }

  private get _modelSize(): { width: number; height: number } {
    if (!this._model) {
      const cell = this._makeCell(this._cellAddress);
      this._model = { width: cell.width, height: cell.height };
      this._pool.returnObject(cell);
    }
    return this._model;
  }

  private get _virtualPerLine(): number {
    return this._flow.cellsPerLine(this._modelSize, this);
  }

  private _newLines(): LineSizes {
    const lines = new LineSizes(Math.max(1, this._flow.along(this._modelSize)), this._flow.gapAlong);
    lines.count = Math.ceil(this._count / this._virtualPerLine);
    return lines;
  }

  private _enableOwnScroll(): void {
    const scroll = this.enableScroll(this._scrollDef);
    scroll.snapToItem = (place) => this._nearestLine(place);
  }

  private _nearestLine(place: number): number {
    if (this._lines) {
      const line = this._lines.lineAt(place);
      const [start, next] = [this._lines.startOf(line), this._lines.startOf(line + 1)];
      return place - start < next - place ? start : next;
    }
    const starts = [0, ...this._lineEnds.map((end) => end + this._flow.gapAlong)];
    return starts.reduce((best, start) => (Math.abs(start - place) < Math.abs(best - place) ? start : best));
  }

  private _makeCell(address: string): GObject {
    return this._pool.getObject(address) ?? new GComponent();
  }

  private _addressFor(index: number): string {
    return this._provide?.(index) ?? this._cellAddress;
  }

  /** The cell at an index of a list that isn't virtual; another kind of cell gives way. */
  private _cellFor(index: number): GObject {
    const present = this.getChildAt(index);
    if (present && !this._provide) return present;
    const address = this._addressFor(index);
    if (present?.address === address) return present;
    if (present) this.returnCell(present);
    return this.addChildAt(this._makeCell(address), index);
  }

  private _renderCell(index: number, cell: GObject): void {
    if (this.select !== 'none' && cell.asButton) cell.asButton.selected = this._selection.has(index);
    this._render?.(index, cell);
  }

  /** Changes many cells, then lays them out once. */
  private _atOnce(change: () => void): void {
    const outer = this._busy;
    this._busy = true;
    try {
      change();
    } finally {
      this._busy = outer;
    }
    this._layOutAnew();
  }

  private _layOutAnew(): void {
    if (this._busy || this.disposed) return;
    if (this._lines) {
      if (this._lines.gap !== this._flow.gapAlong) this._lines = this._newLines();
      this._fillView(false);
      return;
    }
    this._busy = true;
    const cells = this._fold ? this.children.filter((cell) => cell.shown) : this.children;
    const lines = this._flow.split(cells, this);
    const ends: number[] = [];
    let end = -this._flow.gapAlong;
    for (const line of lines) {
      end += this._flow.gapAlong + Math.max(...line.map((cell) => this._flow.along(cell)));
      ends.push(end);
    }
    this._lineEnds = ends;
    this._cellsPerLine = lines.map((line) => line.length);
    const offset = this._flow.startIn(this, ends.at(-1) ?? 0);
    lines.forEach((line, i) => {
      this._flow.placeLine(line, offset + (i ? ends[i - 1] + this._flow.gapAlong : 0), this);
    });
    this._busy = false;
    this.scroll?._contentChanged();
  }

  private _sizeOfCells(cells: number): number {
    if (!cells) return 0;
    if (this._lines) {
      const lines = Math.ceil(cells / this._virtualPerLine);
      const missing = Math.max(0, lines - this._lines.count);
      return (
        this._lines.startOf(lines - missing) + missing * (this._lines.usual + this._flow.gapAlong) - this._flow.gapAlong
      );
    }
    let line = 0;
    let missing = cells;
    while (missing > 0 && line < this._lineEnds.length) missing -= this._cellsPerLine[line++];
    const size = line ? this._lineEnds[line - 1] + this._flow.gapAlong : 0;
    return (
      size + Math.max(0, missing) * (this._flow.along(this._modelSize) + this._flow.gapAlong) - this._flow.gapAlong
    );
  }

  private get _viewPlace(): number {
    return this._flow.down ? this.scroll!.posY : this.scroll!.posX;
  }

  /** Gives every index in view its cell, and renders the new ones, or all. */
  private _fillView(renderAll: boolean): void {
    if (this._busy) return;
    this._busy = true;
    try {
      // Cells of another size than expected may leave the view beyond the end: then once more.
      for (let round = 0; round < 3; round += 1) {
        this.scroll!._contentChanged();
        const place = this._viewPlace;
        this._showLines(place, renderAll && !round);
        this.scroll!._contentChanged();
        if (this._viewPlace === place) break;
      }
    } finally {
      this._busy = false;
    }
  }

  private _showLines(place: number, renderAll: boolean): void {
    const lines = this._lines!;
    const perLine = this._virtualPerLine;
    const end = place + (this._flow.down ? this.height : this.width);
    let line = lines.lineAt(place);
    const first = line * perLine;
    const spare = this._takeOut(first, Math.min(this._count, (lines.lineAt(end) + 1) * perLine));
    const shown: [GObject[], number][] = [];
    while (line < lines.count && lines.startOf(line) < end) {
      const cells: GObject[] = [];
      for (let i = line * perLine; i < Math.min(this._count, (line + 1) * perLine); i += 1) {
        cells.push(this._showIndex(i, i - first, spare, renderAll));
      }
      this._noteSize(line, Math.max(1, ...cells.map((cell) => this._flow.along(cell))), place);
      shown.push([cells, line]);
      line += 1;
    }
    const offset = this._flow.startIn(this, lines.total);
    for (const [cells, at] of shown) this._flow.placeLine(cells, offset + lines.startOf(at), this);
    spare.push(...this._takeOut(first, line * perLine));
    for (const cell of spare) this.returnCell(cell);
  }

  /** Cells whose index lies outside give up their place and wait behind the others for another one. */
  private _takeOut(first: number, end: number): GObject[] {
    const out: GObject[] = [];
    for (const [index, cell] of this._inView) {
      if (index >= first && index < end) continue;
      this._inView.delete(index);
      this.setChildIndex(cell, this.numChildren - 1);
      out.push(cell);
    }
    return out;
  }

  private _showIndex(index: number, position: number, spare: GObject[], renderAll: boolean): GObject {
    let cell = this._inView.get(index);
    const address = !cell || (renderAll && this._provide) ? this._addressFor(index) : cell.address;
    if (cell && cell.address !== address) {
      spare.push(cell);
      cell = undefined;
    }
    const isNew = !cell;
    if (!cell) {
      const kept = spare.findIndex((one) => one.address === address);
      cell = kept < 0 ? this.addChild(this._makeCell(address ?? '')) : spare.splice(kept, 1)[0];
      this._inView.set(index, cell);
    }
    if (this.children[position] !== cell) this.setChildIndex(cell, position);
    if (isNew || renderAll) this._renderCell(index, cell);
    return cell;
  }

  private _noteSize(line: number, size: number, place: number): void {
    const lines = this._lines!;
    const change = size - lines.sizeOf(line);
    if (!change) return;
    const above = lines.startOf(line) < place;
    lines.setSize(line, size);
    // While it scrolls, what the player sees stays under the thumb.
    if (!above || !this.scroll!.moving) return;
    if (this._flow.down) this.scroll!._shiftContent(0, change);
    else this.scroll!._shiftContent(change, 0);
  }

  private _clicked(event: Event): void {
    let node: Node | null = event.target;
    while (node && node.parent !== this.container) node = node.parent;
    const cell = this.children.find((one) => one.displayObject === node);
    if (!cell) return;
    this._choose(this.indexOfCell(cell));
    if (this.scrollOnClick) this.scroll?._show(cell.left, cell.top, cell.width, cell.height, true, false);
    this.event(UiList.CLICK_ITEM, cell);
  }

  private _choose(index: number): void {
    if (this.select === 'none') return;
    if (this.select === 'single') this._selection.clear();
    if (!this._selection.delete(index)) this._selection.add(index);
    this._showSelection();
  }

  private _showSelection(): void {
    this.children.forEach((cell) => {
      if (cell.asButton) cell.asButton.selected = this._selection.has(this.indexOfCell(cell));
    });
  }
}
