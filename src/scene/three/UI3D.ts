import { stage } from '../../engine/tree/Stage';
import type { Listener } from '../../foundation/EventDispatcher';
import { Point } from '../../foundation/geometry';
import { TimerServer } from '../../foundation/TimerServer';
import { smartCall } from '../../foundation/values';
import type { GObject } from '../../kit/GObject';
import type { Binding3D } from '../../ui/services';
import { UIBase } from '../../ui/UIBase';
import { UISize } from '../../ui/UISize';
import type { ISceneRenderable } from './ISceneRenderable';
import { ResourceObject } from './ResourceObject';
import { ResourcePool } from './ResourcePool';
import { SceneRenderer } from './SceneRenderer';

/** Keeps a 3D object at the place and in the scale of a UI object. */
export class UI3D extends ResourceObject implements Binding3D {
  private static readonly s_pool = new ResourcePool(40, () => new UI3D());

  /** Whether the 3D object ends with the binding. */
  hold = true;

  private _ui: GObject | null = null;
  private _obj: ISceneRenderable | null = null;
  private _offsetX = 0;
  private _offsetY = 0;
  private _adjScaleX = 1;
  private _adjScaleY = 1;
  private _timer: number | null = null;
  private readonly _tempPos = new Point();
  private _unbindCallback: Listener | null = null;
  private _thisObj: unknown = null;

  /** `track` "" places the object once; anything else, and nothing, lets it follow from frame to frame. */
  static create(ui: GObject, obj: ISceneRenderable, track?: string | null, hold = true): UI3D {
    const binding = UI3D.s_pool.fetch();
    binding._reset(ui, obj, track, hold);
    return binding;
  }

  static destroy(binding: UI3D | null | undefined): null {
    return UI3D.s_pool.gabage(binding);
  }

  static profile(): string {
    return UI3D.s_pool.profile('UI3D');
  }

  /** There are both objects until the binding ends. */
  get objUI(): GObject {
    return this._ui as GObject;
  }

  get obj3D(): ISceneRenderable {
    return this._obj as ISceneRenderable;
  }

  get scene(): SceneRenderer | null {
    return this._obj?.scene ?? null;
  }

  /** Comes on top of the UI object's own scale. */
  get scaleX(): number {
    return this._adjScaleX;
  }

  set scaleX(scale: number) {
    this._adjScaleX = scale;
    this._handleUpdate();
  }

  /** Stage units from the place of the UI object. */
  setOffset(x = 0, y = 0): this {
    this._offsetX = x;
    this._offsetY = y;
    this._handleUpdate();
    return this;
  }

  /** Gives the object the size that it has on a stage of the design's height. */
  adjustUIScale(): this {
    if (!this._obj) return this;
    this._adjScaleX = this._adjScaleY = UISize.designHeight / stage.height;
    this._handleUpdate();
    return this;
  }

  setUnbindCallback(callback: Listener | null, thisObj?: unknown): void {
    this._unbindCallback = callback;
    this._thisObj = thisObj;
  }

  _gabage(): void {
    const { _unbindCallback: callback, _thisObj: thisObj, _obj: obj } = this;
    this._unbindCallback = null;
    this._thisObj = null;
    smartCall(callback, thisObj, this);
    this._timer = TimerServer.me.destroy(this._timer);
    const scene = !obj || obj.sceneHold || obj.scene?.kept ? null : obj.scene;
    if (this.hold) obj?.destroy();
    // What lives on must not end with the scene.
    else if (scene) obj?.putInScene(null);
    SceneRenderer.destroy(scene);
    this._obj = null;
    this._ui = null;
  }

  _dispose(): void {}

  private _reset(ui: GObject, obj: ISceneRenderable, track: string | null | undefined, hold: boolean): void {
    this._ui = ui;
    this._obj = obj;
    this.hold = hold;
    this._offsetX = this._offsetY = 0;
    this._adjScaleX = this._adjScaleY = 1;
    if (track !== '') this._timer = TimerServer.me.frame(-1, this, this._handleUpdate);
    this._handleUpdate();
  }

  private _handleUpdate(): void {
    const { _ui: ui, _obj: obj, scene } = this;
    if (!ui || !obj || !scene) return;
    const { x, y } = UIBase.toGlobalPos2(ui, 0, 0, false, this._tempPos);
    obj.setPosition(
      scene.x_stage_to_scene(x + this._offsetX),
      scene.y_stage_to_scene(y + this._offsetY),
      undefined,
      false,
    );
    obj.setScale(ui.scaleX * this._adjScaleX, ui.scaleY * this._adjScaleY);
  }
}
