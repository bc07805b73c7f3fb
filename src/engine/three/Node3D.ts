import { Object3D } from 'three';
import type { Scene3D } from './Scene3D';
import { Transform3D } from './Transform3D';

/** What a node of a 3D scene shows: a mesh, particles, a trail. */
export interface Part3D {
  /** What three.js draws. */
  readonly drawing: Object3D;
  /** The part now belongs to that node. */
  attach?(node: Node3D): void;
  /** A part of its own that looks the same. */
  clone(): Part3D;
  destroy(): void;
}

/** A place in a 3D scene. y points up, and the camera looks along -z. */
export class Node3D {
  readonly transform: Transform3D;
  /** The scene whose root this is. */
  _scene: Scene3D | null = null;

  private _parent: Node3D | null = null;
  private readonly _children: Node3D[] = [];
  private readonly _parts: Part3D[] = [];
  private _destroyed = false;

  /** `object` is what three.js knows of the node; drawings come to it as parts. */
  constructor(
    public name = '',
    readonly object = new Object3D(),
  ) {
    this.transform = new Transform3D(object);
  }

  get parent(): Node3D | null {
    return this._parent;
  }

  get children(): readonly Node3D[] {
    return this._children;
  }

  get parts(): readonly Part3D[] {
    return this._parts;
  }

  get destroyed(): boolean {
    return this._destroyed;
  }

  /** Off: neither the node nor anything below it is drawn or moves on. */
  get active(): boolean {
    return this.object.visible;
  }

  set active(active: boolean) {
    this.object.visible = active;
  }

  /** Whether it and everything above it is active. */
  get activeInTree(): boolean {
    for (let node: Node3D | null = this; node; node = node._parent) if (!node.active) return false;
    return true;
  }

  /** The scene that it stands in, or null. */
  get scene(): Scene3D | null {
    let top: Node3D = this;
    while (top._parent) top = top._parent;
    return top._scene;
  }

  /** Appends; the node keeps its local place. */
  addChild<T extends Node3D>(child: T): T {
    if (this._destroyed || child.destroyed) return child;
    child.removeSelf();
    this._children.push(child);
    (child as Node3D)._parent = this;
    this.object.add(child.object);
    return child;
  }

  removeChild<T extends Node3D>(child: T): T {
    const index = this._children.indexOf(child);
    if (index < 0) return child;
    this._children.splice(index, 1);
    (child as Node3D)._parent = null;
    this.object.remove(child.object);
    return child;
  }

  removeSelf(): this {
    this._parent?.removeChild(this);
    return this;
  }

  addPart<T extends Part3D>(part: T): T {
    this._parts.push(part);
    this.object.add(part.drawing);
    part.attach?.(this);
    return part;
  }

  getPart<T extends Part3D>(type: new (...args: never[]) => T): T | null {
    return (this._parts.find((part) => part instanceof type) as T | undefined) ?? null;
  }

  /** Ends the node and everything below it. */
  destroy(): void {
    if (this._destroyed) return;
    this._destroyed = true;
    this.removeSelf();
    for (const child of [...this._children]) child.destroy();
    for (const part of this._parts) part.destroy();
  }

  /** A copy with copies of everything below it, which plays on its own. */
  clone(): Node3D {
    const copy = new Node3D(this.name, this.object.clone(false));
    for (const part of this._parts) copy.addPart(part.clone());
    for (const child of this._children) copy.addChild(child.clone());
    return copy;
  }
}
