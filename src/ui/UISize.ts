import { Point } from '../foundation/geometry';
import type { UVec2 } from './UVec2';

interface XY {
  x: number;
  y: number;
}

const design: XY = { x: 720, y: 1280 };
const real: XY = { ...design };

/** The size that the screens are drawn for, the device's, and the ways between them. */
export class UISize {
  static get designWidth(): number {
    return design.x;
  }

  static get designHeight(): number {
    return design.y;
  }

  static get realWidth(): number {
    return real.x;
  }

  static get realHeight(): number {
    return real.y;
  }

  static setRealResolution(w: number, h: number): void {
    real.x = w;
    real.y = h;
  }

  // From design to device.

  static x(v: number): number {
    return (v * real.x) / design.x;
  }

  static y(v: number): number {
    return (v * real.y) / design.y;
  }

  static width(w: number): number {
    return UISize.x(w);
  }

  static height(h: number): number {
    return UISize.y(h);
  }

  static size(w: number, h: number, out: Point = new Point()): Point {
    return out.setTo(UISize.x(w), UISize.y(h));
  }

  static size2({ x, y }: XY, out?: Point): Point {
    return UISize.size(x, y, out);
  }

  /** Letters grow with the width. */
  static fontSize(size: number): number {
    return UISize.x(size);
  }

  // And back.

  static rx(v: number): number {
    return (v * design.x) / real.x;
  }

  static ry(v: number): number {
    return (v * design.y) / real.y;
  }

  // A fraction of the device, or of a parent, and an offset of the design.

  static ux(sx = 0, ax = 0): number {
    return real.x * sx + UISize.x(ax);
  }

  static uy(sy = 0, ay = 0): number {
    return real.y * sy + UISize.y(ay);
  }

  /** A parent without a width stands for the device. */
  static uWidth(scaleW: number, relativeW = 0, parentW = 0): number {
    return scaleW * (parentW || real.x) + UISize.x(relativeW);
  }

  static uHeight(scaleH: number, relativeH = 0, parentH = 0): number {
    return scaleH * (parentH || real.y) + UISize.y(relativeH);
  }

  /** A fraction of the parent, or of the device, and an offset as it is. */
  static calcAbsPos(sx: number, rx: number, sy: number, ry: number, size: XY = real, at: XY = { x: 0, y: 0 }): Point {
    return new Point(sx * size.x + rx + at.x, sy * size.y + ry + at.y);
  }

  static toAbsX(place: UVec2): number {
    return UISize.ux(place.sx, place.x);
  }

  static toAbsY(place: UVec2): number {
    return UISize.uy(place.sy, place.y);
  }

  static toAbsPos(place: UVec2, out: Point = new Point()): Point {
    return out.setTo(UISize.toAbsX(place), UISize.toAbsY(place));
  }
}
