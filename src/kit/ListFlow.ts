import type { ListChild } from '../../world/format/screen';
import type { GObject } from './GObject';

interface Size {
  width: number;
  height: number;
}

const sharesOfRoom = { left: 0, top: 0, center: 0.5, middle: 0.5, right: 1, bottom: 1 };

/**
 * How the cells of a list follow each other. They stand in lines: one cell each in a column or row, several where the
 * flow wraps. "Along" is the way from line to line, "across" the way within one.
 */
export class ListFlow {
  /** Lines lie below each other, else side by side. */
  readonly down: boolean;
  gapX: number;
  gapY: number;
  private readonly _wraps: boolean;
  private readonly _perLine: number;
  private readonly _align: 'left' | 'center' | 'right';
  private readonly _valign: 'top' | 'middle' | 'bottom';

  constructor(options: Pick<ListChild, 'flow' | 'gap' | 'perLine' | 'align' | 'valign'>) {
    const { flow = 'column', gap = [0, 0], perLine = 0, align = 'left', valign = 'top' } = options;
    this.down = flow === 'column' || flow === 'wrap-row';
    [this.gapX, this.gapY] = gap;
    this._wraps = flow.startsWith('wrap');
    this._perLine = perLine;
    this._align = align;
    this._valign = valign;
  }

  get gapAlong(): number {
    return this.down ? this.gapY : this.gapX;
  }

  get gapAcross(): number {
    return this.down ? this.gapX : this.gapY;
  }

  along(size: Size): number {
    return this.down ? size.height : size.width;
  }

  across(size: Size): number {
    return this.down ? size.width : size.height;
  }

  /** How many cells of that size stand in one line of the view. */
  cellsPerLine(cell: Size, view: Size): number {
    if (!this._wraps) return 1;
    if (this._perLine) return this._perLine;
    return Math.max(1, Math.floor((this.across(view) + this.gapAcross) / (this.across(cell) + this.gapAcross)));
  }

  split(cells: readonly GObject[], view: Size): GObject[][] {
    if (!this._wraps) return cells.map((cell) => [cell]);
    const lines: GObject[][] = [];
    let used = 0;
    for (const cell of cells) {
      const line = lines.at(-1);
      const size = this.across(cell);
      const fits = this._perLine
        ? line && line.length < this._perLine
        : used + this.gapAcross + size <= this.across(view);
      if (line && fits) {
        line.push(cell);
        used += this.gapAcross + size;
      } else {
        lines.push([cell]);
        used = size;
      }
    }
    return lines;
  }

  /** Where the first line begins: lines that don't fill the view stand at its start, middle or end. */
  startIn(view: Size, size: number): number {
    return Math.max(0, this.along(view) - size) * sharesOfRoom[this.down ? this._valign : this._align];
  }

  placeLine(cells: readonly GObject[], along: number, view: Size): void {
    const used = cells.reduce((sum, cell) => sum + this.across(cell) + this.gapAcross, -this.gapAcross);
    let across = Math.max(0, this.across(view) - used) * sharesOfRoom[this.down ? this._align : this._valign];
    for (const cell of cells) {
      if (this.down) cell.setCorner(across, along);
      else cell.setCorner(along, across);
      across += this.across(cell) + this.gapAcross;
    }
  }

  /** Far end of cells that are placed, across the lines. */
  endAcross(cells: readonly GObject[]): number {
    return Math.max(0, ...cells.map((cell) => (this.down ? cell.left : cell.top) + this.across(cell)));
  }
}
