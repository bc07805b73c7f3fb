import { RectBin, Recti } from './RectBin';

const usualSize = 512;
const usualBorder = 2;

/** What a walk over the sheet meets. */
const BinKind = { Free: 0, Block: 1, Inner: 2 } as const;
type BinKind = (typeof BinKind)[keyof typeof BinKind];

type ExtentChanged = (width: number, height: number) => void;

/**
 * Divides a sheet into blocks. It tells its owner how much of the sheet, from the left top corner, the blocks reach: that is the
 * size of the picture by which their texture coordinates are measured.
 */
export class RectBlockAllocator {
  readonly border: number;
  private readonly _root = RectBin.create();
  private readonly _total: Recti;
  private _extentWidth = 0;
  private _extentHeight = 0;

  constructor(
    width?: number,
    height?: number,
    border?: number,
    private readonly _callee?: unknown,
    private readonly _callback?: ExtentChanged,
  ) {
    this.border = border || usualBorder;
    this._total = new Recti(0, 0, width || usualSize, height || usualSize);
    this._root.setRect(this._total, this.border);
  }

  get width(): number {
    return this._total.width;
  }

  get height(): number {
    return this._total.height;
  }

  /** How many blocks are held. */
  get allocCount(): number {
    let count = 0;
    this._traverse(this._root, (_, kind) => {
      if (kind === BinKind.Block) count += 1;
    });
    return count;
  }

  /** A block of that size. Where there is no room, an empty one outside the sheet. */
  alloc(w: number, h: number): RectBin {
    const [width, height] = [w + this.border, h + this.border];
    const bin = this._selectBestBin(width, height);
    if (!bin) {
      console.error('sheet alloc failed', this.allocCount, width, height);
      return RectBin.create();
    }
    const block = this._spliteBin(bin, width, height);
    this._reach(block);
    return block;
  }

  /** Takes a block back, once. The extent stays as it is. */
  free(block: RectBin | null | undefined): null {
    if (!block) return null;
    if (!block.occupied) {
      const { x, y, width, height, allocWidth, allocHeight } = block;
      console.error('block handle error', x, y, width, height, allocWidth, allocHeight);
      return null;
    }
    block.occupied = false;
    this._adjustBin(block.parent, block);
    return null;
  }

  clear(): void {
    this._root.clear();
    this._root.setRect(this._total, this.border);
    if (this._extentWidth || this._extentHeight) this._setExtent(0, 0);
  }

  checkOccupiedDeeply(bin: RectBin): boolean {
    return !this._traverse(bin, (_, kind) => kind !== BinKind.Block);
  }

  /** The smallest free bin that holds it; the first of equals, and at once one that it fills. */
  private _selectBestBin(width: number, height: number): RectBin | null {
    let best: RectBin | null = null;
    let bestArea = Number.POSITIVE_INFINITY;
    this._traverse(this._root, (bin, kind) => {
      const { allocWidth, allocHeight } = bin;
      if (kind !== BinKind.Free || allocWidth < width || allocHeight < height) return true;
      const isExact = allocWidth === width && allocHeight === height;
      const area = allocWidth * allocHeight;
      if (isExact || area < bestArea) [best, bestArea] = [bin, area];
      return !isExact;
    });
    return best;
  }

  /** Puts a block into the left top corner of a free bin. What is left of the bin are two rectangles that overlap. */
  private _spliteBin(bin: RectBin, width: number, height: number): RectBin {
    const block = new Recti(bin.allocX, bin.allocY, width, height);
    this._partFromConjugate(bin, block);
    const area = new Recti().from(bin.rect);
    if (area.width === width && area.height === height) {
      bin.occupied = true;
      return bin;
    }
    const right = width < area.width ? this._addChild(bin, block.xMax, area.y, area.width - width, area.height) : null;
    const bottom =
      height < area.height ? this._addChild(bin, area.x, block.yMax, area.width, area.height - height) : null;
    if (right && bottom) [right.conj, bottom.conj] = [bottom, right];
    const child = this._addChild(bin, block.x, block.y, width, height);
    child.occupied = true;
    return child;
  }

  /** What both cover goes to the bin if the block needs it, else to the other one. */
  private _partFromConjugate(bin: RectBin, block: Recti): void {
    const { conj } = bin;
    if (!conj) return;
    if (conj.rect.intersect(block)) conj.setRect(conj.rect.simpleSubstract(bin.rect), this.border);
    else bin.setRect(bin.rect.simpleSubstract(conj.rect), this.border);
    bin.conj = null;
    conj.conj = null;
  }

  private _addChild(parent: RectBin, x: number, y: number, width: number, height: number): RectBin {
    const child = RectBin.create().setRect2(x, y, width, height, this.border);
    child.parent = parent;
    parent.children.push(child);
    return child;
  }

  private _reach(block: RectBin): void {
    const right = block.x + block.allocWidth;
    const bottom = block.y + block.allocHeight;
    // Only for a lone block can the picture become smaller.
    if (this.allocCount === 1 && (right !== this._extentWidth || bottom !== this._extentHeight)) {
      this._extentWidth = 0;
      this._extentHeight = 0;
    }
    if (right > this._extentWidth || bottom > this._extentHeight) {
      this._setExtent(Math.max(right, this._extentWidth), Math.max(bottom, this._extentHeight));
    } else this._calculateBinUV(block);
  }

  private _setExtent(width: number, height: number): void {
    this._extentWidth = width;
    this._extentHeight = height;
    this._traverse(this._root, (bin, kind) => {
      if (kind === BinKind.Block) this._calculateBinUV(bin);
    });
    this._callback?.call(this._callee, width, height);
  }

  private _calculateBinUV(block: RectBin): void {
    const { x, y, width, height } = block;
    const [left, right] = [x / this._extentWidth, (x + width) / this._extentWidth];
    const [top, bottom] = [y / this._extentHeight, (y + height) / this._extentHeight];
    block.uv = [left, top, right, top, right, bottom, left, bottom];
  }

  /** Joins free space again, after `trigger` below that bin has become free. */
  private _adjustBin(bin: RectBin | null, trigger: RectBin): void {
    if (!bin) return;
    if (bin.occupied) {
      console.error('parent should not occupied');
      return;
    }
    if (!this.checkOccupiedDeeply(bin)) {
      bin.clearChildren();
      this._adjustBin(bin.parent, bin);
      return;
    }
    const brother = bin.children.findFirstIf(
      (child) => child !== trigger && isInLine(child.rect, trigger.rect) && !this.checkOccupiedDeeply(child),
    );
    if (!brother) return;
    if (brother.conj) console.error('merge bin error');
    trigger.setRect(union(trigger.rect, brother.rect), this.border);
    bin.children.remove(brother);
    RectBin.gabage(brother);
  }

  /** Visits a bin before those in it. An answer of false ends the walk, which then answers false, too. */
  private _traverse(bin: RectBin, visitor: (bin: RectBin, kind: BinKind) => unknown): boolean {
    const kind = bin.occupied ? BinKind.Block : bin.children.length ? BinKind.Inner : BinKind.Free;
    if (visitor(bin, kind) === false) return false;
    return bin.children.foreach_safe((child) => this._traverse(child, visitor));
  }
}

/** One above the other, or side by side. */
function isInLine(a: Recti, b: Recti): boolean {
  return (a.x === b.x && a.width === b.width) || (a.y === b.y && a.height === b.height);
}

function union(a: Recti, b: Recti): Recti {
  const [x, y] = [Math.min(a.x, b.x), Math.min(a.y, b.y)];
  if (a.x === b.x && a.width === b.width) return new Recti(x, y, a.width, a.height + b.height);
  return new Recti(x, y, a.width + b.width, a.height);
}
