import { stage } from '../engine/tree/Stage';
import { Point } from '../foundation/geometry';
import type { GComponent } from '../kit/GComponent';
import type { GObject } from '../kit/GObject';
import { _UIBase } from './_UIBase';

/** What dialogs and wrappers share: place, size and looks of their root. */
export class UIBase extends _UIBase {
  get root(): GObject {
    return this.b_root;
  }

  /** The root as a component, which it nearly always is. */
  get rootComponent(): GComponent {
    return this.b_root_com as GComponent;
  }

  get screenWidth(): number {
    return stage.width;
  }

  get screenHeight(): number {
    return stage.height;
  }

  get id(): string {
    return this.b_root.id;
  }

  get name(): string {
    return this.b_root.name;
  }

  set name(name: string) {
    this.b_root.name = name;
  }

  get x(): number {
    return this.b_root.x;
  }

  set x(x: number) {
    this.b_root.x = x;
  }

  get y(): number {
    return this.b_root.y;
  }

  set y(y: number) {
    this.b_root.y = y;
  }

  setXY(x: number, y: number): void {
    this.b_root.setXY(x, y);
  }

  get width(): number {
    return this.b_root.width;
  }

  set width(width: number) {
    this.b_root.width = width;
  }

  get height(): number {
    return this.b_root.height;
  }

  setSize(width: number, height: number, ignorePivot?: boolean): void {
    this.b_root.setSize(width, height, ignorePivot);
  }

  get alpha(): number {
    return this.b_root.alpha;
  }

  set alpha(alpha: number) {
    this.b_root.alpha = alpha;
  }

  /** False without a root. */
  get visible(): boolean {
    return this._b_root?.visible ?? false;
  }

  set visible(visible: boolean) {
    if (this._b_root) this._b_root.visible = visible;
  }

  /**
   * From the object's own space to the stage. An object that is anchored at its pivot begins there: unless
   * `pivotAnchored` is false, the answer is measured from its corner all the same.
   */
  static toGlobalPos2(object: GObject, x: number, y: number, pivotAnchored = true, out: Point = new Point()): Point {
    object.localToGlobal(x, y, out);
    if (pivotAnchored && object.pivotAsAnchor) {
      out.x -= object.pivotX * object.width;
      out.y -= object.pivotY * object.height;
    }
    return out;
  }
}
