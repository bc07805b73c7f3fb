interface XY {
  readonly x: number;
  readonly y: number;
}

/** A vector that is only read. */
export class CVec2 {
  protected _x: number;
  protected _y: number;

  constructor(x?: number, y?: number) {
    this._x = x || 0;
    this._y = y || 0;
  }

  get x(): number {
    return this._x;
  }

  get y(): number {
    return this._y;
  }

  get length(): number {
    return Math.hypot(this.x, this.y);
  }
}

/** A vector that changes in place. */
export class Vec2 extends CVec2 {
  /** Shared by whoever needs a vector for one statement. */
  static readonly TEMP = new Vec2();

  override get x(): number {
    return this._x;
  }

  override set x(value: number) {
    this._x = value;
  }

  override get y(): number {
    return this._y;
  }

  override set y(value: number) {
    this._y = value;
  }

  /** Gives the vector the length 1; the zero vector has no direction and stays. */
  normalise(): this {
    return this.scale(1 / (this.length || 1));
  }

  setTo(x: number, y: number): this {
    this.x = x;
    this.y = y;
    return this;
  }

  scale(factor: number): this {
    return this.setTo(this.x * factor, this.y * factor);
  }

  cloneTo(to: { x: number; y: number }): void {
    to.x = this.x;
    to.y = this.y;
  }

  cloneFrom(from: XY): this {
    return this.setTo(from.x, from.y);
  }

  static add(a: XY, b: XY, out = new Vec2()): Vec2 {
    return out.setTo(a.x + b.x, a.y + b.y);
  }

  static sub(a: XY, b: XY, out = new Vec2()): Vec2 {
    return out.setTo(a.x - b.x, a.y - b.y);
  }
}
