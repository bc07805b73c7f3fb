import { SceneNodeComponent } from './SceneNodeComponent';

/** A place at which the sliding camera may come to rest, with that place in the middle of the view. */
export class CameraGlue extends SceneNodeComponent {
  static readonly Event = {
    AddGlue: 'camera_glue_add',
    RemoveGlue: 'camera_glue_remove',
    PosChanged: 'camera_glue_pos',
    /** Sent on the glue by the slider: the glue, and whether the camera arrived or leaves. */
    FocusChanged: 'camera_focus',
  } as const;

  private _offsetX = 0;
  private _offsetY = 0;
  private _dynamic = false;

  override onInit(offsetX = 0, offsetY = 0): void {
    this._offsetX = offsetX;
    this._offsetY = offsetY;
  }

  protected override onEnabled(): void {
    if (this._dynamic) this.node.addPosChangeCallback(this._handlePosChanged, this);
    this.node.bubble(CameraGlue.Event.AddGlue, null, this);
  }

  protected override onDisabled(): void {
    if (this._dynamic) this.node.removePosChangeCallback(this._handlePosChanged, this);
    this.node.bubble(CameraGlue.Event.RemoveGlue, null, this);
  }

  get x(): number {
    return this.node.x + this._offsetX;
  }

  get y(): number {
    return this.node.y + this._offsetY;
  }

  get offsetX(): number {
    return this._offsetX;
  }

  set offsetX(x: number) {
    this.setOffset(x, this._offsetY);
  }

  get offsetY(): number {
    return this._offsetY;
  }

  set offsetY(y: number) {
    this.setOffset(this._offsetX, y);
  }

  setOffset(x: number, y: number): void {
    if (x === this._offsetX && y === this._offsetY) return;
    this._offsetX = x;
    this._offsetY = y;
    this._handlePosChanged();
  }

  /** Whether moves of the glue's node are told, too. */
  get dynamic(): boolean {
    return this._dynamic;
  }

  set dynamic(dynamic: boolean) {
    if (dynamic === this._dynamic) return;
    this._dynamic = dynamic;
    if (!this.enabled) return;
    if (dynamic) this.node.addPosChangeCallback(this._handlePosChanged, this);
    else this.node.removePosChangeCallback(this._handlePosChanged, this);
  }

  private _handlePosChanged(): void {
    this.node.bubble(CameraGlue.Event.PosChanged, null, this);
  }
}
