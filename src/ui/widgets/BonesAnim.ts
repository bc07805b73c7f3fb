import { loader } from '../../engine/load/Loader';
import { Figure, type Rig } from '../../engine/rig/Figure';
import { Sprite } from '../../engine/tree/Sprite';

/**
 * Shows a rig by its address and remembers what to play until that has come. "rig/name#outfit" shows it in that outfit. Sends
 * `Figure.STOPPED` when an action that is played once has ended, or was stopped.
 */
export class BonesAnim extends Sprite {
  /** The figure stands, or the address was the present one. */
  static readonly Event_LoadComplete = 'Event_LoadComplete';
  /** The rig didn't come; it is asked for again. */
  static readonly Event_LoadFailed = 'Event_LoadFailed';

  private _url = '';
  private _figure: Figure | null = null;
  private _canChangeSkins = false;
  /** Counts what was asked to be shown: whatever comes for an earlier wish is dropped. */
  private _wish = 0;
  private _pendingRate: number | null = null;
  private _pendingPlay: { name: string; loop: boolean } | null = null;
  private _waiting = false;

  /** Brings the rig of an address before somebody is to be seen in it. */
  static fetch(url: string): void {
    loader.load(fileOf(url), null, 'rig');
  }

  /** The address that was asked for last; empty after `clear`. */
  get url(): string {
    return this._url;
  }

  /** In mode 0 the skins of the slots are fixed, in 1 and 2 they can be changed. */
  load(url: string, animMode = 0): void {
    if (url === this._url) {
      this.event(BonesAnim.Event_LoadComplete);
      return;
    }
    this._url = url;
    this._canChangeSkins = animMode > 0;
    this._wish += 1;
    const wish = this._wish;
    const file = fileOf(url);
    const rig: Rig | null = loader.getRes(file);
    if (rig?.file) this._build(rig);
    else {
      loader.keepAsking(
        file,
        'rig',
        () => wish === this._wish,
        (came) => this._build(came as Rig | null),
      );
    }
  }

  /** Shows nothing any more. */
  clear(): void {
    this._url = '';
    this._wish += 1;
    this._figure?.destroy();
    this._figure = null;
  }

  /** Stands still; what waits for its rig will still play. */
  stop(): void {
    this._figure?.stop();
  }

  playByIdx(index: number, loop: boolean): void {
    this._figure?.play(index, loop);
  }

  /** An action that the rig lacks changes nothing. */
  playByName(name: string, loop: boolean): void {
    const isReady = this._figure && !this._waiting;
    this._pendingPlay = isReady ? null : { name, loop };
    if (isReady) this._figure!.play(name, loop);
  }

  setPlayBackRate(rate: number): void {
    if (this._figure) this._figure.playbackRate = rate;
    else this._pendingRate = rate;
  }

  /** Only for a figure that stands: say it again on `Event_LoadComplete`. */
  showSlotSkinByName(slotName: string, skinName: string): void {
    if (this._canChangeSkins) this._figure?.showSkin(slotName, skinName);
  }

  /** From now on actions by name wait for `finishSync`, so that several figures can begin together. */
  waitForSync(): void {
    this._waiting = true;
  }

  finishSync(): void {
    this._waiting = false;
    this._playPending();
  }

  override destroy(destroyChildren = true): void {
    this.clear();
    super.destroy(destroyChildren);
  }

  private _build(rig: Rig | null): void {
    if (!rig) {
      console.error('parse skeleton failed!', this._url);
      this.event(BonesAnim.Event_LoadFailed);
      return;
    }
    this._figure?.destroy();
    this._figure = this.addChild(new Figure(rig, this._url.split('#')[1]));
    this._figure.on(Figure.STOPPED, this, this.event, [Figure.STOPPED]);
    if (this._pendingRate !== null) this.setPlayBackRate(this._pendingRate);
    this._pendingRate = null;
    this._playPending();
    this.event(BonesAnim.Event_LoadComplete);
  }

  private _playPending(): void {
    if (this._pendingPlay) this.playByName(this._pendingPlay.name, this._pendingPlay.loop);
  }
}

/** All outfits lie in one. */
const fileOf = (url: string) => url.split('#')[0];
