import { FreeList } from '../../foundation/ferrun/FreeList';
import { Stack } from '../../foundation/ferrun/Stack';

/** A rectangle of whole pixels. */
export class Recti {
  constructor(
    public x = 0,
    public y = 0,
    public width = 0,
    public height = 0,
  ) {}

  static get zero(): Recti {
    return new Recti();
  }

  get xMax(): number {
    return this.x + this.width;
  }

  get yMax(): number {
    return this.y + this.height;
  }

  reset(x = 0, y = 0, width = 0, height = 0): this {
    this.x = x;
    this.y = y;
    this.width = width;
    this.height = height;
    return this;
  }

  from({ x, y, width, height }: Recti): this {
    return this.reset(x, y, width, height);
  }

  /** Whether they share an area; a common edge is none. */
  intersect(other: Recti): boolean {
    return this.x < other.xMax && other.x < this.xMax && this.y < other.yMax && other.y < this.yMax;
  }

  /** What lies to the left of the other one, or above it if that begins no further to the right. */
  simpleSubstract(other: Recti): Recti {
    if (other.x > this.x) return new Recti(this.x, this.y, other.x - this.x, this.height);
    return new Recti(this.x, this.y, this.width, other.y - this.y);
  }
}

/**
 * A part of a sheet: free, handed out, or cut into smaller ones. To whoever holds a block, this is its place. A border of free
 * pixels lies to the right of it and below.
 */
export class RectBin {
  private static readonly s_Pool = new Stack<RectBin>();

  /** With the border. */
  readonly rect = new Recti();
  width = 0;
  height = 0;
  /** It is a block that somebody holds. */
  occupied = false;
  /** The free sibling that covers a part of the same area. */
  conj: RectBin | null = null;
  parent: RectBin | null = null;
  readonly children = new FreeList<RectBin>();
  /** Of a block: its corners in the sheet's picture, as (x, y) from the left top one clockwise. */
  uv: number[] = [];

  static create(): RectBin {
    return RectBin.s_Pool.pop() ?? new RectBin();
  }

  static gabage(bin: RectBin): void {
    bin.clear();
    RectBin.s_Pool.push(bin);
  }

  get x(): number {
    return this.rect.x;
  }

  get y(): number {
    return this.rect.y;
  }

  get allocX(): number {
    return this.rect.x;
  }

  get allocY(): number {
    return this.rect.y;
  }

  get allocWidth(): number {
    return this.rect.width;
  }

  get allocHeight(): number {
    return this.rect.height;
  }

  setRect({ x, y, width, height }: Recti, border: number): this {
    return this.setRect2(x, y, width, height, border);
  }

  setRect2(x: number, y: number, width: number, height: number, border: number): this {
    this.rect.reset(x, y, width, height);
    this.width = width - border;
    this.height = height - border;
    return this;
  }

  clear(): void {
    this.setRect2(0, 0, 0, 0, 0);
    this.conj = null;
    this.parent = null;
    this.uv = [];
    this.clearChildren();
    this.occupied = false;
  }

  clearChildren(): void {
    this.children.foreach_safe((child) => RectBin.gabage(child));
    this.children.clear();
  }
}
