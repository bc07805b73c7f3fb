import type { Promise5 } from '../foundation/Promise5';

/** A length along one axis: `x` window units and `sx` of the whole; the same for y. */
export interface BannerVector {
  x: number;
  sx: number;
  y: number;
  sy: number;
}

export interface BannerRequest {
  /** Who asks. */
  user: unknown;
  /** Ad unit; without one the banner goes away. */
  id?: string;
  pars?: { left: number; top: number; width: number; height: number; align: unknown };
  /** Size of the banner, the point of it that is placed, and where that point goes. */
  location?: { size: BannerVector; pivot: BannerVector; pos: BannerVector };
}

/** A banner of the host, drawn over the game. */
export abstract class BannerAd {
  abstract get adUnitId(): string;
  abstract show(): void;
  abstract hide(): void;
  abstract destroy(): void;
  abstract onResize(func: () => void): void;

  get x(): number | undefined {
    return undefined;
  }

  get y(): number | undefined {
    return undefined;
  }

  /** Follows a newer request for the same unit. */
  adjust(_request: BannerRequest): void {}

  /** Puts a new banner in the place of this one. */
  refresh(): void {}

  move(_x: number, _y: number): void {}

  setPos(_x: number, _y: number): void {}
}

/** An ad between two screens. */
export abstract class InterstitialAd {
  /** Resolves when it was shown, rejects with the host's error. */
  abstract show(): Promise5;
}
