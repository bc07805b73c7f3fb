import type { Handler } from '../foundation/Handler';
import type { UiClip } from '../kit/UiClip';
import { type PackRef, type UIHandle, UILoader } from '../ui/UILoader';
import { SceneNodeComponent } from './SceneNodeComponent';

/** Shows a clip of a UI package on its node. Whatever is set before the clip has come holds from then on. */
export class FrameAnimScene extends SceneNodeComponent {
  private _handle: UIHandle | null = null;
  private _clip: UiClip | null = null;
  private _playSettings: Parameters<UiClip['setPlaySettings']> | null = null;
  private _frame: number | undefined;
  private _scale = { x: 1, y: 1 };
  private _pos = { x: 0, y: 0 };
  private _playing = false;
  private _visible = false;

  override onInit(packageName: PackRef, name: string): void {
    this._handle = UILoader.me.fetchUI(name, packageName, this._take, this);
  }

  protected override onDispose(): void {
    this._handle = UILoader.me.releaseUI(this._handle, true);
    this._clip = null;
  }

  get clip(): UiClip | null {
    return this._clip;
  }

  get playing(): boolean {
    return this._clip?.playing ?? false;
  }

  set playing(playing: boolean) {
    this._playing = playing;
    if (this._clip) this._clip.playing = playing;
  }

  get frame(): number | undefined {
    return this._clip?.frame;
  }

  set frame(frame: number) {
    this._frame = frame;
    if (this._clip) this._clip.frame = frame;
  }

  get visible(): boolean {
    return this._clip?.visible ?? false;
  }

  set visible(visible: boolean) {
    this._visible = visible;
    if (this._clip) this._clip.visible = visible;
  }

  setScale(scaleX: number, scaleY: number): void {
    this._scale = { x: scaleX, y: scaleY };
    this._clip?.setScale(scaleX, scaleY);
  }

  setPos(x: number, y: number): void {
    this._pos = { x, y };
    this._clip?.setXY(x, y);
  }

  /** Back to the first frame. */
  rewind(): void {
    this._clip?.rewind();
  }

  setPlaySettings(start?: number, end?: number, times?: number, endAt?: number, endHandler?: Handler | null): void {
    this._playSettings = [start, end, times, endAt, endHandler];
    this._clip?.setPlaySettings(...this._playSettings);
  }

  showStart(): void {
    this.visible = true;
    this.playing = true;
  }

  hideStop(): void {
    this.visible = false;
    this.playing = false;
  }

  private _take({ ui }: UIHandle): void {
    const clip = ui?.asMovieClip;
    if (!clip) return;
    this._clip = clip;
    this.node.container?.addChild(clip);
    clip.setPivot(0.5, 0.5, true);
    if (this._playSettings) clip.setPlaySettings(...this._playSettings);
    if (this._frame) clip.frame = this._frame;
    clip.setScale(this._scale.x, this._scale.y);
    clip.setXY(this._pos.x, this._pos.y);
    clip.playing = this._playing;
    clip.visible = this._visible;
  }
}
