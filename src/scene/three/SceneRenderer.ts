import type { Vector3 } from 'three';
import type { ParticleCfg } from '../../../world/tables/types';
import { parseColour } from '../../engine/three/colours';
import type { Node3D } from '../../engine/three/Node3D';
import { type Camera3D, Scene3D } from '../../engine/three/Scene3D';
import type { Sprite } from '../../engine/tree/Sprite';
import { stage } from '../../engine/tree/Stage';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { TimerServer } from '../../foundation/TimerServer';
import { TimeUtil } from '../../foundation/TimeUtil';
import { Res3DUtil } from './Res3DUtil';
import { Vec3Pool } from './valuePools';

export type CameraParams = ParticleCfg['Camera']['default'];

/** Something that the camera can follow to the left and right. */
export interface ICameraTarget {
  readonly x: number;
}

/** Scene units a second, for a camera that is to be there at once. */
const fastest = 1000;

/** A 3D scene with its camera, shown over a node of the 2D tree. Scenes are used again. */
export class SceneRenderer {
  private static readonly s_pool: SceneRenderer[] = [];

  /** On: whoever made it gives it back, and bindings that end leave it alone. */
  kept = false;

  private readonly _root = new Scene3D();
  private _parent: Sprite | null = null;
  private _visible = true;
  private _cameraTarget: ICameraTarget | null = null;
  private _cameraOffsetX = 0;
  private _cameraSpeed = 0;
  private _cameraTimer: number | null = null;

  constructor(cameraCfg?: CameraParams | null, parent?: Sprite | null) {
    this._root.lasting = true;
    if (cameraCfg) this.setCameraParams(cameraCfg);
    if (parent) this.parent = parent;
  }

  /** Without parameters the camera gets those of the configuration. */
  static create(node?: Sprite | null, cameraCfg?: CameraParams | null, fromPool = true): SceneRenderer {
    const renderer = (fromPool && SceneRenderer.s_pool.pop()) || new SceneRenderer();
    renderer.parent = node ?? null;
    renderer.setCameraParams(cameraCfg ?? Cfg.ParticleCfg.Camera.default);
    return renderer;
  }

  /** Ends what the scene still shows and keeps it for the next user. */
  static destroy(renderer: SceneRenderer | null | undefined): null {
    if (renderer && !SceneRenderer.s_pool.includes(renderer)) {
      renderer.clear();
      SceneRenderer.s_pool.push(renderer);
    }
    return null;
  }

  /** The 2D node that is the scene; 3D nodes hang below its `root`. */
  get scene(): Scene3D {
    return this._root;
  }

  get root(): Node3D {
    return this._root.root;
  }

  get camera(): Camera3D {
    return this._root.camera;
  }

  get parent(): Sprite | null {
    return this._parent;
  }

  /** The scene is drawn over all that the parent holds by then. */
  set parent(parent: Sprite | null) {
    if (parent === this._parent) return;
    this._parent = parent;
    this._hang();
  }

  get visible(): boolean {
    return this._visible;
  }

  set visible(visible: boolean) {
    if (visible === this._visible) return;
    this._visible = visible;
    this._hang();
  }

  setCameraParams({ size, pos, color }: CameraParams): void {
    const { camera } = this;
    const [red, green, blue] = parseColour(color);
    camera.size = size;
    camera.near = 0.1;
    camera.far = 1000;
    Res3DUtil.setPosition(camera.transform, Vec3Pool.fetch(pos.x, pos.y, pos.z));
    camera.clearColour = [red, green, blue, 0];
    camera.clear = 'depth';
  }

  /** Back to an empty scene that hangs nowhere. */
  clear(destroyContent = true): void {
    this._cameraTimer = TimerServer.me.destroy(this._cameraTimer);
    this._cameraTarget = null;
    this._cameraOffsetX = 0;
    this._cameraSpeed = 0;
    this._visible = true;
    this._parent = null;
    this.kept = false;
    this.camera.target = null;
    this._root.order = 0;
    this._root.removeSelf();
    this._root.clearContent(destroyContent);
    this._root.pos(0, 0);
  }

  /** Ends it for good. */
  _destroy(): void {
    this.clear();
    this._root.lasting = false;
    this._root.destroy();
  }

  // Between the stage (units from the top left, y down) and the scene (y up).

  /** How much of the scene is seen from left to right. */
  get camera_width(): number {
    return (this.camera.size * stage.width) / stage.height;
  }

  x_scene_to_stage(x: number): number {
    return ((x - this._eye.x) / this.camera_width + 0.5) * stage.width;
  }

  y_scene_to_stage(y: number): number {
    return (1 - _Math.clamp01((y - this._eye.y) / this.camera.size + 0.5)) * stage.height;
  }

  /** What lies beside the stage is taken to its edge. */
  x_stage_to_scene(x: number): number {
    return (_Math.clamp01(x / stage.width) - 0.5) * this.camera_width + this._eye.x;
  }

  y_stage_to_scene(y: number): number {
    return (0.5 - _Math.clamp01(y / stage.height)) * this.camera.size + this._eye.y;
  }

  width_scene_to_stage(w: number): number {
    return _Math.clamp01(w / this.camera_width) * stage.width;
  }

  height_scene_to_stage(h: number): number {
    return _Math.clamp01(h / this.camera.size) * stage.height;
  }

  width_stage_to_scene(w: number): number {
    return (w / stage.width) * this.camera_width;
  }

  height_stage_to_scene(h: number): number {
    return (h / stage.height) * this.camera.size;
  }

  // The camera can follow something to the left and right.

  get cameraX(): number {
    return this._eye.x;
  }

  setCameraPos(x: number): void {
    const { y, z } = this._eye;
    Res3DUtil.setPosition(this.camera.transform, Vec3Pool.fetch(x, y, z));
  }

  /** `duration` is the time for the way as it is now, in seconds; a target that moves on is followed at the same speed. */
  setCameraTarget(target: ICameraTarget | null, duration = 0, offsetX = 0): void {
    this._cameraTarget = target;
    this._cameraOffsetX = offsetX;
    if (!target) return;
    this._cameraTimer ??= TimerServer.me.frame(-1, this, this._follow);
    this._cameraSpeed = duration > 0 ? Math.abs(target.x + offsetX - this.cameraX) / duration : fastest;
  }

  private get _eye(): Vector3 {
    return this.camera.transform.position;
  }

  private _hang(): void {
    if (this._parent && this._visible) this._parent.addChild(this._root);
    else this._root.removeSelf();
  }

  private _follow(): void {
    if (!this._cameraTarget) return;
    const way = this._cameraTarget.x + this._cameraOffsetX - this.cameraX;
    if (Math.abs(way) < 0.001) return;
    const part = _Math.clamp01((TimeUtil.elapsed * this._cameraSpeed) / Math.abs(way));
    this.setCameraPos(this.cameraX + way * part);
  }
}
