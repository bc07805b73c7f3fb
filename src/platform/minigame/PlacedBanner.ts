import type { HostBanner } from './MiniGameHost';
import { type BannerLocation, type BannerPlace, placeBanner } from './placeBanner';

export const BannerState = { Loading: 0, Ready: 1, Error: 2 } as const;

/** For requests that name no place: the foot of the screen. */
const usualLocation: BannerLocation = {
  size: { x: 0, sx: 1, y: 100, sy: 0 },
  pivot: { x: 0, sx: 0.5, y: 0, sy: 1 },
  pos: { x: 0, sx: 0.5, y: 0, sy: 1 },
};

/** One banner of the host for one ad unit. It is sized once, when it has loaded; its true size then moves it once more. */
export abstract class PlacedBanner {
  protected _host: HostBanner | null = null;
  protected _state: number = BannerState.Loading;
  /** How often it has been placed since it was sized. */
  protected _count = 0;
  protected _location: BannerLocation;
  private _visible = false;

  /** `movesAtMost`: hosts that report a size without end must not be followed without end. */
  constructor(
    protected _id: string,
    location: BannerLocation | undefined,
    private readonly _movesAtMost: number,
  ) {
    this._location = location ?? usualLocation;
  }

  get id(): string {
    return this._id;
  }

  get valid(): boolean {
    return this._state !== BannerState.Error;
  }

  get x(): number {
    return this._host?.style.left ?? 0;
  }

  get y(): number {
    return this._host?.style.top ?? 0;
  }

  get visible(): boolean {
    return this._visible;
  }

  set visible(visible: boolean) {
    if (visible === this._visible) return;
    this._visible = visible;
    this._synVisible();
  }

  apply(location: BannerLocation | undefined): void {
    if (!location) return;
    this._location = location;
    this._relocation(0);
  }

  abstract destroy(): void;

  protected abstract _synVisible(): void;

  /** Where it belongs; without its true size, by the one that it was asked to have. */
  protected _calculateLocation(realWidth?: number, realHeight?: number): BannerPlace {
    return placeBanner(this._location, realWidth, realHeight);
  }

  protected _relocation(count: number): void {
    if (!this._host || this._state !== BannerState.Ready) return;
    this._count = count + 1;
    const { style } = this._host;
    const { left, top, width } = this._calculateLocation(style.realWidth, style.realHeight);
    if (count === 0) Object.assign(style, { left, top, width });
    else if (count <= this._movesAtMost) Object.assign(style, { left, top });
  }
}
