/*
 * Wraps an interstitial ad of the host: errors it reports are logged, and show settles its promise
 * through awaitHost with the outcome of the host's call.
 */
import { Promise5 } from '../../foundation/Promise5';
import { InterstitialAd } from '../ads';
import { awaitHost } from '../minigame/askHost';
import type { HostInterstitial } from '../minigame/MiniGameHost';

export class wxInterstitialAd extends InterstitialAd {
  constructor(private readonly _host: HostInterstitial) {
    super();
    _host.onError((error) => console.error('wxinsterstitial:', error));
  }

  show(): Promise5 {
    return new Promise5((resolve, reject) => awaitHost(() => this._host.show(), resolve, reject));
  }
}
