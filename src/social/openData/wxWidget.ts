import { TimerServer } from '../../foundation/TimerServer';
import type { wxOpenBlockBinder } from './wxOpenBlockBinder';
import type { wxOpenGUI } from './wxOpenGUI';

/** Seconds from one look at the shared canvas to the next: nobody says when the script has drawn. */
export const longBindIntervals: readonly number[] = [0.05, 0.2, 1, 2, 1, 1, 2, 3, 4, 5];
export const normalBindIntervals: readonly number[] = [0.1, 0.8, 2, 1, 5];
export const shortBindIntervals: readonly number[] = [0.2, 1, 2];
export const immediateBindIntervals: readonly number[] = [0.5];

/** Something on the screen that the host's script draws. It shows nothing before its first `refresh`. */
export class wxWidget {
  readonly id: number;
  private _visible = true;
  private _data: unknown;
  private _bg: { color: string } | undefined;
  /** It was to be drawn while it was hidden. */
  private _renderRequested = false;
  private _everRendered = false;
  private _intervals = normalBindIntervals;
  /** Place of the next one in the intervals. */
  private _bindPos = 0;
  private _renderTimer: number | null = null;
  private _bindTimer: number | null = null;

  constructor(
    readonly type: string,
    private readonly _binder: wxOpenBlockBinder,
    private readonly _gui: wxOpenGUI,
  ) {
    this.id = _gui._nextGlobalID;
    _binder.spriteVisible = false;
  }

  get visible(): boolean {
    return this._visible;
  }

  set visible(visible: boolean) {
    if (visible === this._visible) return;
    this._visible = visible;
    if (!visible) this._hide();
    else if (this._renderRequested) this._requestRender();
  }

  get alpha(): number {
    return this._binder.sprite?.alpha ?? 1;
  }

  set alpha(alpha: number) {
    if (this._binder.sprite) this._binder.sprite.alpha = alpha;
  }

  get width(): number {
    return this._binder.width;
  }

  get height(): number {
    return this._binder.height;
  }

  get bgColor(): string | undefined {
    return this._bg?.color;
  }

  set bgColor(color: string) {
    if (color === this._bg?.color) return;
    this._bg = { color };
    this.invalidate();
  }

  set bindIntervals(intervals: readonly number[] | null) {
    this._intervals = intervals?.length ? intervals : normalBindIntervals;
  }

  /** Has it drawn with that data. */
  refresh(data?: unknown): void {
    this._data = data;
    if (this._visible) this._requestRender();
    else this._renderRequested = true;
  }

  /** Has it drawn again, because something else about it has changed. */
  invalidate(): void {
    if (this._everRendered) this.refresh(this._data);
  }

  /** The canvas has another size, and will be drawn anew. */
  rebind(): void {
    if (!this._visible || !this._binder.allocated) return;
    const isWaiting = this._bindTimer !== null;
    // Otherwise it has come to rest, and two looks are enough.
    this._bindAfter(this._intervals[0], isWaiting ? 1 : this._intervals.length - 1);
  }

  /** Adds to what is sent about the widget. */
  onRender(_json: Record<string, unknown>): void {}

  /** Nobody uses it any more. */
  destroy(): void {
    this.visible = false;
    this._everRendered = false;
    this._binder.destroy();
    this._gui._handleWidgetRemoved(this);
  }

  private _hide(): void {
    this._renderTimer = TimerServer.me.destroy(this._renderTimer);
    this._bindTimer = TimerServer.me.destroy(this._bindTimer);
    this._bindPos = 0;
    if (this._binder.allocated) {
      this._gui._call('remove', { id: this.id });
      this._binder.allocated = false;
    }
    this._binder.spriteVisible = false;
  }

  private _requestRender(): void {
    this._renderRequested = false;
    this._renderTimer ??= TimerServer.me.nextFrame(this, this._render);
  }

  private _render(): void {
    this._renderTimer = null;
    this._binder.allocated = true;
    const { id, type, width, height, _bg: bg, _data: data } = this;
    const { x, y } = this._binder;
    const json = { id, type, x, y, width, height, bg, data };
    this.onRender(json);
    this._gui._call('render', json);
    this._everRendered = true;
    // Before its first look the list is as good as new.
    if (this._bindTimer === null || this._bindPos > 1) this._bindAfter(this._intervals[0], 1);
  }

  private _bindAfter(seconds: number, nextPos: number): void {
    TimerServer.me.destroy(this._bindTimer);
    this._bindTimer = TimerServer.me.delay(seconds, this, this._bind);
    this._bindPos = nextPos;
  }

  private _bind(): void {
    this._bindTimer = null;
    this._binder.spriteVisible = true;
    this._binder.bind();
    const seconds = this._intervals[this._bindPos];
    if (seconds !== undefined) this._bindAfter(seconds, this._bindPos + 1);
  }
}
