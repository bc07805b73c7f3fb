import { Slot } from './Slot';

/** Who a build is for. */
export const DebugLevel = {
  /** Under the host's review, or played from a flagged region. */
  Review: 0,
  Release: 1,
  Test: 2,
  Debug: 3,
  /** Not set by hand. */
  _Auto: -1,
} as const;

/** What server and account say about this build. */
export interface BuildState {
  /** One of `DebugLevel`. */
  level(): number;
}

export const buildStateSlot = new Slot<BuildState>('build state', { level: () => DebugLevel.Release });

/** What a build knows of itself before it has talked to a server. */
export class AppSetting {
  static readonly version = '0.2.0';

  private static _innerDebugLevel: number = DebugLevel._Auto;

  /** Sets the level by hand; `_Auto` goes back to the derived one. */
  static set innerDebugLevel(level: number) {
    AppSetting._innerDebugLevel = level;
  }

  /** Asked anew each time: login, version check and configuration may all change it. */
  static get debugLevel(): number {
    const byHand = AppSetting._innerDebugLevel;
    return byHand === DebugLevel._Auto ? buildStateSlot.use.level() : byHand;
  }

  static get isReview(): boolean {
    return AppSetting.debugLevel === DebugLevel.Review;
  }

  static get isRelease(): boolean {
    return AppSetting.debugLevel === DebugLevel.Release;
  }

  /** Anything the public may see. */
  static get isOuter(): boolean {
    return AppSetting.debugLevel <= DebugLevel.Release;
  }

  static get isTest(): boolean {
    return !AppSetting.isOuter;
  }

  static get isDebug(): boolean {
    return AppSetting.debugLevel >= DebugLevel.Debug;
  }
}
