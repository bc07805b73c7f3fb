import { Mesh3D } from '../../engine/three/Mesh3D';
import { Node3D } from '../../engine/three/Node3D';
import { EventDelegate } from '../../foundation/EventDelegate';
import { PureColorMaterial } from './PureColorMaterial';
import { Res3DUtil } from './Res3DUtil';
import { ResourcePool } from './ResourcePool';
import { SceneObject3D } from './SceneObject3D';
import { type TextureHandle, TextureMgr } from './TextureMgr';
import { Vec3Pool } from './valuePools';

type ReadyCallback = (image: Image3D) => void;

/** A picture in a 3D scene. Until it is given a size it is one unit wide, and as high as the picture wants. */
export class Image3D extends SceneObject3D {
  private static readonly s_pool = new ResourcePool(20, () => new Image3D());

  readonly material: PureColorMaterial;
  private _node: Node3D;
  private _handle: TextureHandle | null = null;
  private _visible = true;
  private _width: number | null = null;
  private _height: number | null = null;
  private _scaleX = 1;
  private _scaleY = 1;
  private _readyCallbacks: EventDelegate | null = null;

  /** Shows the picture of that address, or the texture that was given that name. */
  static create(url?: string | null): Image3D {
    const image = Image3D.s_pool.fetch();
    image._reset();
    image.url = url ?? null;
    return image;
  }

  static destroy(img: Image3D | null | undefined): null {
    return Image3D.s_pool.gabage(img);
  }

  static profile(): string {
    return Image3D.s_pool.profile('Image3D');
  }

  constructor() {
    super();
    PureColorMaterial.load_shader();
    this.material = new PureColorMaterial();
    this._node = this._makeNode();
  }

  get sprite(): Node3D {
    return this._node;
  }

  get url(): string | null {
    return this._handle?.url ?? null;
  }

  set url(url: string | null) {
    const next = url || null;
    if (next === this.url) return;
    this._clearTexture();
    if (!next) return;
    this._handle = TextureMgr.me.fetch(next, this._onTexture, this);
    this._handle.hurry();
  }

  /** Whether its picture has come, or failed to. */
  get ready(): boolean {
    return this._handle?.complete ?? false;
  }

  /** Calls at once when the image is ready. */
  onImageReady(callback: ReadyCallback, thisObj?: unknown): void {
    if (this.ready) {
      callback.call(thisObj, this);
      return;
    }
    this._readyCallbacks ??= EventDelegate.create();
    this._readyCallbacks.add(thisObj, callback);
  }

  offImageReady(callback: ReadyCallback, thisObj?: unknown): void {
    this._readyCallbacks?.remove(thisObj, callback);
  }

  /** Pixels; 0 without a picture. */
  get textureWidth(): number {
    return this._picture?.width ?? 0;
  }

  get textureHeight(): number {
    return this._picture?.height ?? 0;
  }

  /** What is wanted; it shows when the picture is there. */
  override get visible(): boolean {
    return this._visible;
  }

  override set visible(visible: boolean) {
    this._visible = visible;
    if (this.ready) this._node.active = visible;
  }

  // Scene units.

  get width(): number {
    return this._width ?? 1;
  }

  set width(width: number) {
    this._width = width;
    this._applyGeometry();
  }

  get height(): number {
    return this._height ?? 1;
  }

  set height(height: number) {
    this._height = height;
    this._applyGeometry();
  }

  setSize(w: number, h: number): void {
    this._width = w;
    this._height = h;
    this._applyGeometry();
  }

  setRect(left: number, top: number, w: number, h: number): void {
    this.setPosition(left + w / 2, top - h / 2);
    this.setSize(w, h);
  }

  // Stage units; only within a scene.

  setSizeAsUI(w: number, h: number): void {
    if (this.scene) this.setSize(this.scene.width_stage_to_scene(w), this.scene.height_stage_to_scene(h));
  }

  setRectAsUI(x: number, y: number, w: number, h: number): void {
    const scene = this.scene;
    if (!scene) return;
    this.setRect(
      scene.x_stage_to_scene(x),
      scene.y_stage_to_scene(y),
      scene.width_stage_to_scene(w),
      scene.height_stage_to_scene(h),
    );
  }

  // Factors on top of its size.

  override get scaleX(): number {
    return this._scaleX;
  }

  override set scaleX(sx: number) {
    this.setScale(sx, this._scaleY);
  }

  override get scaleY(): number {
    return this._scaleY;
  }

  override set scaleY(sy: number) {
    this.setScale(this._scaleX, sy);
  }

  override setScale(sx: number, sy: number): void {
    if (sx === this._scaleX && sy === this._scaleY) return;
    this._scaleX = sx;
    this._scaleY = sy;
    this._applyGeometry();
  }

  destroy(): void {
    Image3D.destroy(this);
  }

  _gabage(): void {
    this._readyCallbacks = EventDelegate.gabage(this._readyCallbacks);
    this._clearTexture();
    this.putInScene(null);
    Res3DUtil.resetTrasform(this._node.transform);
  }

  _dispose(): void {
    this._node.destroy();
    this.material.dispose();
  }

  private get _picture(): { width: number; height: number } | undefined {
    return this._handle?.texture?.image as { width: number; height: number } | undefined;
  }

  private _makeNode(): Node3D {
    const node = new Node3D('image');
    node.addPart(new Mesh3D(Res3DUtil.identityQuadMesh, this.material));
    return node;
  }

  private _reset(): void {
    this.material.reset();
    // Somebody may have left it in a scene that ended.
    if (this._node.destroyed) this._node = this._makeNode();
    this._node.active = false;
    this._visible = true;
    this._width = this._height = null;
    this._scaleX = this._scaleY = 1;
  }

  private _clearTexture(): void {
    this._node.active = false;
    this.material.diffuse_texture = null;
    this._handle = TextureMgr.me.release(this._handle);
  }

  private _onTexture({ texture }: TextureHandle): void {
    if (texture) {
      this.material.diffuse_texture = texture;
      this._applyGeometry();
    }
    this._node.active = this._visible;
    const callbacks = this._readyCallbacks;
    this._readyCallbacks = null;
    callbacks?.execute(this);
    EventDelegate.gabage(callbacks);
  }

  private _applyGeometry(): void {
    const { textureWidth: w, textureHeight: h } = this;
    if (w < 0.1 || h < 0.1) return;
    const width = (this._width ?? 1) * this._scaleX;
    const height = (this._height ?? h / w) * this._scaleY;
    Res3DUtil.setLocalScale(this._node.transform, Vec3Pool.fetch(width, height, 1));
  }
}
