/*
 * Imitates a host's banner with a plain element laid over the game. Once a short delay is over, it
 * either reports its fault or works out its real size and reports that it has loaded. The game
 * moves and resizes it by writing to `style`, a proxy that redraws on every write. Without a
 * document nothing is drawn, but events and sizes work the same.
 */
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { frameClock } from '../../foundation/FrameClock';
import type { HostBanner, HostBannerStyle, HostError } from '../minigame/MiniGameHost';

/** Height of its pictures for each unit of width. */
const shape = 130 / 375;
const loadingTime = 100;

/** A banner over the game: its size is known when it has loaded, and told again whenever it changes. */
export class StandinBanner extends EventDispatcher implements HostBanner {
  readonly style: HostBannerStyle;
  shown = false;
  destroyed = false;
  /**
   * The values behind the proxy. Writing here directly, as `_measure` does, doesn't set off a
   * redraw.
   */
  private readonly _look: HostBannerStyle;
  private readonly _element = typeof document === 'undefined' ? null : document.createElement('div');

  constructor(
    readonly adUnitId: string,
    style: HostBannerStyle,
    /** Why it doesn't load; nothing for one that does. */
    readonly fault?: HostError,
  ) {
    super();
    // A copy, so the caller's own object neither gets the real size nor moves the banner later.
    this._look = { ...style };
    this.style = new Proxy(this._look, { set: (_, name, value) => this._restyle(name, value) });
    if (this._element) {
      this._element.className = 'standin-banner';
      this._element.textContent = `广告 ${adUnitId}`;
      document.getElementById('game')?.append(this._element);
    }
    frameClock.later(loadingTime, () => this._load());
  }

  show(): Promise<void> {
    this.shown = true;
    this._draw();
    // Doesn't wait for loading; a faulty banner is marked as shown and still rejects.
    return this.fault ? Promise.reject(this.fault) : Promise.resolve();
  }

  hide(): void {
    this.shown = false;
    this._draw();
  }

  destroy(): void {
    this.destroyed = true;
    this._element?.remove();
  }

  onLoad(listener: () => void): void {
    this.on('load', null, listener);
  }

  onError(listener: (error: HostError) => void): void {
    this.on('error', null, listener);
  }

  offError(listener: (error: HostError) => void): void {
    this.off('error', null, listener);
  }

  onResize(listener: () => void): void {
    this.on('resize', null, listener);
  }

  offResize(listener: () => void): void {
    this.off('resize', null, listener);
  }

  private _load(): void {
    // The delay isn't cancelled by `destroy`, so a banner gone before its end must stay silent
    // here.
    if (this.destroyed) return;
    if (this.fault) {
      this.event('error', this.fault);
      return;
    }
    this._measure();
    this.event('load');
  }

  private _measure(): void {
    const { width } = this._look;
    // A width of 300 gives a height of 300 * 130 / 375 = 104.
    Object.assign(this._look, { realWidth: width, realHeight: width * shape });
  }

  private _restyle(name: string | symbol, value: unknown): boolean {
    // Compared before the new value is stored. Until loading has set `realWidth`, a new width
    // counts as no resize.
    const isResized = name === 'width' && value !== this._look.width && this._look.realWidth !== undefined;
    Reflect.set(this._look, name, value);
    if (isResized) {
      this._measure();
      // Told later, so that listeners don't run inside the game's assignment; the new size is
      // already there.
      frameClock.later(0, () => this.event('resize'));
    }
    this._draw();
    // A proxy's setter that returns false makes the assignment throw in a module.
    return true;
  }

  private _draw(): void {
    if (!this._element) return;
    const { left, top, width } = this._look;
    const px = (length: number) => `${length}px`;
    this._element.hidden = !this.shown;
    Object.assign(this._element.style, { left: px(left), top: px(top), width: px(width), height: px(width * shape) });
  }
}
