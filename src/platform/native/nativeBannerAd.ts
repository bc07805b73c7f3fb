/*
 * Keeps what the game wants of the banner apart from how far loading has come. The constructor
 * starts loading at once; `show` and `hide` only note the wish until `_onLoaded` reports success,
 * and from then on changes go straight to the shell. A failed load reaches the owner one frame
 * later.
 */
import { TimerServer } from '../../foundation/TimerServer';
import { BannerAd, type BannerRequest } from '../ads';
import { bannerOwnerSlot } from '../services';
import { NativeFuncCaller } from './NativeFuncCaller';

const State = { Loading: 0, Success: 1, Failed: 2, Destroy: 3 } as const;

/** The one banner of the native shell, which places it by itself. */
export class nativeBannerAd extends BannerAd {
  private _visible = false;
  private _state: number = State.Loading;

  constructor(private readonly _req: BannerRequest | null) {
    super();
    console.log('banner.native createAndLoad', this.adUnitId);
    NativeFuncCaller.me.loadBanner(this.adUnitId, (success) => this._onLoaded(success));
  }

  get adUnitId(): string {
    return this._req?.id ?? '';
  }

  get visible(): boolean {
    return this._visible;
  }

  set visible(visible: boolean) {
    if (visible === this._visible) return;
    this._visible = visible;
    if (this._state === State.Success) NativeFuncCaller.me.setBannerVisible(visible);
  }

  show(): void {
    this.visible = true;
  }

  hide(): void {
    this.visible = false;
  }

  destroy(): void {
    // Must come before the state changes: the setter reaches the shell only in Success, so a
    // loaded banner would otherwise stay on screen.
    this.visible = false;
    this._state = State.Destroy;
  }

  onResize(_func: () => void): void {}

  private _onLoaded(success: boolean): void {
    console.log('banner.native loaded', success, this._state);
    if (this._state === State.Destroy) {
      if (success) NativeFuncCaller.me.setBannerVisible(false);
    } else if (success) {
      NativeFuncCaller.me.setBannerVisible(this._visible);
      this._state = State.Success;
    } else {
      this._state = State.Failed;
      // A shell may answer at once, when the owner doesn't hold this banner yet.
      TimerServer.me.nextFrame(this, this._drop);
    }
  }

  private _drop(): void {
    // A banner destroyed during that frame is no longer Failed, and must not make the owner drop
    // another one.
    if (this._state === State.Failed) bannerOwnerSlot.use.dropBanner();
  }
}
