import { Cfg } from '../../foundation/Cfg';
import { TimerServer } from '../../foundation/TimerServer';
import type { InterstitialAd } from '../../platform/ads';
import { Platform } from '../../platform/Platform';

/** Shows an ad of the host's between two moments of the game, again and again for the whole run. */
export class InterstitialMgr {
  private static _me: InterstitialMgr | null = null;

  private readonly _adUnitId: string;
  private _ad: InterstitialAd | null;
  private _timer: number | null = null;
  private _delayTimer: number | null = null;

  constructor() {
    InterstitialMgr._me = this;
    const units = Cfg.AdvCfg.InterstitialAd.default;
    this._adUnitId = units[Platform.inst.name] ?? units.id;
    this._ad = this._create();
    this._startTimer();
  }

  static get me(): InterstitialMgr | null {
    return InterstitialMgr._me;
  }

  /** Leaves the player alone for a while, and then begins anew. */
  _unlockDo(): void {
    TimerServer.me.destroy(this._delayTimer);
    this._delayTimer = TimerServer.me.delay(Cfg.AdvCfg.InterstitialAd.newProtect, this, this._startTimer);
  }

  private _create(): InterstitialAd | null {
    return Platform.inst.createInterstitialAd(this._adUnitId);
  }

  private _startTimer(): void {
    TimerServer.me.destroy(this._timer);
    this._timer = TimerServer.me.timer(Cfg.AdvCfg.InterstitialAd.interval, -1, this, this._show);
  }

  private _show(): void {
    if (this._ad) {
      this._ad.show().then(
        () => console.log('insterstitialShowSuccess'),
        (error) => console.log('insterstitialShowFail', error?.errCode),
      );
    } else {
      // Some hosts have one only later.
      this._ad = this._create();
    }
  }
}
