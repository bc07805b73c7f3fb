/** A point in whatever space its user measures: x to the right, y down. */
export class Point {
  constructor(
    public x = 0,
    public y = 0,
  ) {}

  setTo(x: number, y: number): this {
    this.x = x;
    this.y = y;
    return this;
  }
}

/** A 2D vector, answered by the random-point functions. */
export class Vector2 {
  constructor(
    public x = 0,
    public y = 0,
  ) {}
}

export class Rectangle {
  constructor(
    public x = 0,
    public y = 0,
    public width = 0,
    public height = 0,
  ) {}

  get right(): number {
    return this.x + this.width;
  }

  get bottom(): number {
    return this.y + this.height;
  }

  setTo(x: number, y: number, width: number, height: number): this {
    this.x = x;
    this.y = y;
    this.width = width;
    this.height = height;
    return this;
  }

  /** Copies this rectangle into the given one, or into a new one. */
  clone(out: Rectangle = new Rectangle()): Rectangle {
    return out.setTo(this.x, this.y, this.width, this.height);
  }
}
