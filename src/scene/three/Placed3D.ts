/*
 * Turns plain numbers into changes of the transform under `sprite`. Reads go straight to the
 * transform, while writes fetch a vector from `Vec3Pool` and pass it to a `Res3DUtil` setter,
 * which gives the transform's former vector back to the pool. A setter for one axis therefore
 * reads the other axes first and writes the whole value. No state is kept here, so changes made to
 * the transform elsewhere show up in the next read.
 */
import type { Vector3 } from 'three';
import type { Node3D } from '../../engine/three/Node3D';
import { Res3DUtil } from './Res3DUtil';
import { ResourceObject } from './ResourceObject';
import { Vec3Pool } from './valuePools';

/** A pooled object with a node of its own, and the ways in which screens place, turn and scale it. */
export abstract class Placed3D extends ResourceObject {
  /** The node that carries all that it shows. */
  abstract get sprite(): Node3D;

  get visible(): boolean {
    return this.sprite.active;
  }

  set visible(visible: boolean) {
    this.sprite.active = visible;
  }

  // Its place in the scene.

  get x(): number {
    return this._transform.position.x;
  }

  set x(x: number) {
    const { y, z } = this._transform.position;
    // The false selects scene space: at (1, 2, 3), setting `x` to 5 writes (5, 2, 3).
    this.setPosition(x, y, z, false);
  }

  get y(): number {
    return this._transform.position.y;
  }

  set y(y: number) {
    const { x, z } = this._transform.position;
    this.setPosition(x, y, z, false);
  }

  get z(): number {
    return this._transform.position.z;
  }

  set z(z: number) {
    const { x, y } = this._transform.position;
    this.setPosition(x, y, z, false);
  }

  // Its place in the node that it hangs on.

  get localX(): number {
    return this._transform.localPosition.x;
  }

  set localX(x: number) {
    const { y, z } = this._transform.localPosition;
    // Leaves `local` at its default of true, so that the values read from `localPosition` are
    // written back to the same space.
    this.setPosition(x, y, z);
  }

  get localY(): number {
    return this._transform.localPosition.y;
  }

  set localY(y: number) {
    const { x, z } = this._transform.localPosition;
    this.setPosition(x, y, z);
  }

  get localZ(): number {
    return this._transform.localPosition.z;
  }

  set localZ(z: number) {
    const { x, y } = this._transform.localPosition;
    this.setPosition(x, y, z);
  }

  /** Without `z` it keeps its depth. */
  setPosition(x: number, y: number, z?: number | null, local = true): void {
    // Only null or undefined keeps the depth; a `z` of 0 is written as 0. The depth is read from
    // the same space that is written.
    const transform = this._transform;
    if (local) Res3DUtil.setLocalPosition(transform, Vec3Pool.fetch(x, y, z ?? transform.localPosition.z));
    else Res3DUtil.setPosition(transform, Vec3Pool.fetch(x, y, z ?? transform.position.z));
  }

  /**
   * Speaks for the x axis alone: after `setScale(2, 3)` it reads 2, and writing that back makes
   * both axes 2.
   */
  get scale(): number {
    return this.scaleX;
  }

  set scale(scale: number) {
    this.setScale(scale, scale);
  }

  get scaleX(): number {
    return this._transform.localScale.x;
  }

  set scaleX(sx: number) {
    this.setScale(sx, this.scaleY);
  }

  get scaleY(): number {
    return this._transform.localScale.y;
  }

  set scaleY(sy: number) {
    this.setScale(this.scaleX, sy);
  }

  setScale(sx: number, sy: number): void {
    // Depth scale is set to 1 with every call, whatever it was before.
    Res3DUtil.setLocalScale(this._transform, Vec3Pool.fetch(sx, sy, 1));
  }

  // Degrees about the axes of the node that it hangs on.

  get localRotateX(): number {
    return this._transform.localEuler.x;
  }

  set localRotateX(x: number) {
    const { y, z } = this._transform.localEuler;
    // The three angles are written together, so the two that don't change are passed on as they
    // were read.
    this.setLocalRotation(x, y, z);
  }

  get localRotateY(): number {
    return this._transform.localEuler.y;
  }

  set localRotateY(y: number) {
    const { x, z } = this._transform.localEuler;
    this.setLocalRotation(x, y, z);
  }

  get localRotateZ(): number {
    return this._transform.localEuler.z;
  }

  set localRotateZ(z: number) {
    const { x, y } = this._transform.localEuler;
    this.setLocalRotation(x, y, z);
  }

  /**
   * Copies into `out`, so the caller can change the result without turning the node. The default
   * comes from the pool with old contents, which the copy overwrites.
   */
  getLocalRotation(out: Vector3 = Vec3Pool.fetchWild()): Vector3 {
    return out.copy(this._transform.localEuler);
  }

  setLocalRotation(x: number, y: number, z: number): void {
    Res3DUtil.setLocalEuler(this._transform, Vec3Pool.fetch(x, y, z));
  }

  /**
   * Looked up at each use, so it follows a subclass whose `sprite` changes.
   */
  private get _transform() {
    return this.sprite.transform;
  }
}
