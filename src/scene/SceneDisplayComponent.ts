import type { Point } from '../foundation/geometry';
import { SceneNodeComponent } from './SceneNodeComponent';

type PointLike = { x: number; y: number };

/** A component that places and measures its own node. */
export class SceneDisplayComponent extends SceneNodeComponent {
  get localX(): number {
    return this.node.localX;
  }

  set localX(x: number) {
    this.node.localX = x;
  }

  get localY(): number {
    return this.node.localY;
  }

  set localY(y: number) {
    this.node.localY = y;
  }

  get localPosition(): Point {
    return this.node.localPosition;
  }

  set localPosition(point: PointLike) {
    this.node.localPosition = point;
  }

  setLocalPosition(x: number, y: number): void {
    this.node.setLocalPosition(x, y);
  }

  /** Middle of the logical rectangle; scale, rotation and pivot don't count. */
  get localCenterX(): number {
    return this.node.localX + this.node.width * 0.5;
  }

  set localCenterX(x: number) {
    this.node.localX = x - this.node.width * 0.5;
  }

  get localCenterY(): number {
    return this.node.localY + this.node.height * 0.5;
  }

  set localCenterY(y: number) {
    this.node.localY = y - this.node.height * 0.5;
  }

  setLocalCenter(x: number, y: number): void {
    this.node.setLocalPosition(x - this.node.width * 0.5, y - this.node.height * 0.5);
  }

  get x(): number {
    return this.node.x;
  }

  set x(x: number) {
    this.node.x = x;
  }

  get y(): number {
    return this.node.y;
  }

  set y(y: number) {
    this.node.y = y;
  }

  get position(): Point {
    return this.node.position;
  }

  set position(point: PointLike) {
    this.node.position = point;
  }

  setPosition(x: number, y: number): void {
    this.node.setPosition(x, y);
  }

  get width(): number {
    return this.node.width;
  }

  set width(width: number) {
    this.node.width = width;
  }

  get height(): number {
    return this.node.height;
  }

  set height(height: number) {
    this.node.height = height;
  }

  setSize(width: number, height: number): void {
    this.node.setSize(width, height);
  }

  get localRotation(): number {
    return this.node.localRotation;
  }

  set localRotation(degrees: number) {
    this.node.localRotation = degrees;
  }

  get localScaleX(): number {
    return this.node.localScaleX;
  }

  set localScaleX(x: number) {
    this.node.localScaleX = x;
  }

  get localScaleY(): number {
    return this.node.localScaleY;
  }

  set localScaleY(y: number) {
    this.node.localScaleY = y;
  }

  get localScale(): Point {
    return this.node.localScale;
  }

  set localScale(scale: PointLike) {
    this.node.localScale = scale;
  }

  setLocalScale(x: number, y: number): void {
    this.node.setLocalScale(x, y);
  }

  ptInLocalRect(x: number, y: number): boolean {
    return this.node.ptInLocalRect(x, y);
  }

  ptInRect(x: number, y: number): boolean {
    return this.node.ptInRect(x, y);
  }
}
