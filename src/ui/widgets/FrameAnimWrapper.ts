import { _Math } from '../../foundation/_Math';
import { isNumber } from '../../foundation/values';
import { GComponent } from '../../kit/GComponent';
import { UiLoader } from '../../kit/UiLoader';
import { UIWrapperBase } from '../UIWrapperBase';

const usualSeconds = 0.2;
const leastSeconds = 0.01;

/** Pictures that take turns in a component. */
export class FrameAnimWrapper extends UIWrapperBase {
  private _loaders: UiLoader[] = [];
  private _index = 0;
  private _seconds = usualSeconds;
  private _timer: number | null = null;

  /** With a component of its own, for the caller to place and to size. The caller ends it, too. */
  static create(frames?: string[] | null, seconds?: number): FrameAnimWrapper {
    const anim = new FrameAnimWrapper();
    anim.init(new GComponent(), [frames, seconds]);
    return anim;
  }

  override onInit(frames?: string[] | null, seconds?: number): void {
    if (frames) this.play(frames, seconds);
  }

  override onDestroy(): void {
    this.stop();
  }

  /**
   * Shows each picture for so many seconds, beginning with that of the index. What is left out stays as it is: without
   * anything, a paused animation goes on.
   */
  play(frames?: string[] | null, seconds?: number | null, startIndex?: number | null): void {
    if (!this.b_root_com) return;
    if (frames) this._setFrames(frames);
    if (seconds) this._seconds = Math.max(leastSeconds, seconds);
    if (isNumber(startIndex)) this._index = startIndex;
    const count = this._loaders.length;
    this._index = _Math.clamp(0, Math.max(0, count - 1), this._index);
    this.pause();
    this._show(this._index);
    if (count > 1) this._timer = this.addEndlessTimer(this._seconds, this._next);
  }

  /** The present picture stays. */
  pause(): void {
    this._timer = this.clearTimer(this._timer);
  }

  stop(): void {
    this.pause();
    this._show(-1);
  }

  private _setFrames(frames: string[]): void {
    this._index = 0;
    for (const surplus of this._loaders.splice(frames.length)) surplus.dispose();
    frames.forEach((url, i) => {
      this._loaders[i] ??= this._addLoader();
      this._loaders[i].url = url;
    });
  }

  private _addLoader(): UiLoader {
    const loader = this.rootComponent.addChild(new UiLoader());
    loader.fit = 'shrink';
    loader.followSize(this.root);
    return loader;
  }

  private _next(): void {
    this._index = (this._index + 1) % this._loaders.length;
    this._show(this._index);
  }

  private _show(index: number): void {
    this._loaders.forEach((loader, i) => {
      loader.visible = i === index;
    });
  }
}
