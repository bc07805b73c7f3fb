import { stage } from '../engine/tree/Stage';
import { frameClock } from '../foundation/FrameClock';
import { Point } from '../foundation/geometry';
import type { SceneNode } from './SceneNode';
import { SceneNodeComponent } from './SceneNodeComponent';

/** Milliseconds without a move after which the camera rests. */
const pause = 100;

/** Chooses what the stage shows of a scene, by moving the scene's root: the point at the camera lies in its top left corner. */
export class SceneCamera extends SceneNodeComponent {
  private _root: SceneNode | null = null;
  private _movedAt = Number.NEGATIVE_INFINITY;

  override onInit(sceneRoot?: SceneNode | null): void {
    this._root = sceneRoot ?? this.node;
  }

  // Subtracted from 0, since a mere minus would make -0 of it.
  get x(): number {
    return 0 - this._root!.localX;
  }

  set x(x: number) {
    if (x === this.x) return;
    this._root!.localX = 0 - x;
    this._moved();
  }

  get y(): number {
    return 0 - this._root!.localY;
  }

  set y(y: number) {
    if (y === this.y) return;
    this._root!.localY = 0 - y;
    this._moved();
  }

  get position(): Point {
    return new Point(this.x, this.y);
  }

  set position({ x, y }: { x: number; y: number }) {
    this.setPosition(x, y);
  }

  setPosition(x: number, y: number): void {
    if (x === this.x && y === this.y) return;
    this._root!.setLocalPosition(0 - x, 0 - y);
    this._moved();
  }

  get centerX(): number {
    return this.x + this.viewWidth * 0.5;
  }

  set centerX(x: number) {
    this.x = x - this.viewWidth * 0.5;
  }

  get centerY(): number {
    return this.y + this.viewHeight * 0.5;
  }

  set centerY(y: number) {
    this.y = y - this.viewHeight * 0.5;
  }

  get center(): Point {
    return new Point(this.centerX, this.centerY);
  }

  set center({ x, y }: { x: number; y: number }) {
    this.setCenter(x, y);
  }

  setCenter(x: number, y: number): void {
    this.setPosition(x - this.viewWidth * 0.5, y - this.viewHeight * 0.5);
  }

  /** What takes long can wait until it rests. */
  get isMoving(): boolean {
    return frameClock.now - this._movedAt < pause;
  }

  get viewWidth(): number {
    return stage.width;
  }

  get viewHeight(): number {
    return stage.height;
  }

  get viewSize(): Point {
    return new Point(this.viewWidth, this.viewHeight);
  }

  /** Whether a point of the scene is on the screen; its edges count. */
  inViewScreen(x: number, y: number): boolean {
    return this._isWithin(x, y, 0);
  }

  /** Whether it is there, or no more than one screen away. */
  in3Screen(x: number, y: number): boolean {
    return this._isWithin(x, y, 1);
  }

  in5Screen(x: number, y: number): boolean {
    return this._isWithin(x, y, 2);
  }

  private _moved(): void {
    this._movedAt = frameClock.now;
    this.scene.projector?.follow();
  }

  private _isWithin(x: number, y: number, screens: number): boolean {
    const [left, top, width, height] = [this.x, this.y, this.viewWidth, this.viewHeight];
    return (
      x >= left - screens * width &&
      x <= left + (screens + 1) * width &&
      y >= top - screens * height &&
      y <= top + (screens + 1) * height
    );
  }
}
