import { Figure } from '../engine/rig/Figure';
import { BonesAnim } from '../ui/widgets/BonesAnim';
import { AnimSceneBase } from './AnimSceneBase';

/** Told once, when what was asked for has ended. */
export type AnimComplete = (anim: string, component: SkeletonAnimScene) => void;

/** What somebody asked to see. */
interface PlayRequest {
  anim: string;
  /** Below 0 endless. */
  loops: number;
  /** Seconds, if above 0. */
  dur: number;
  rate: number | null | undefined;
  callback: AnimComplete | null | undefined;
  thisObj: unknown;
}

/** Shows a figure on its node. It plays what it is asked to, and its default action whenever nobody asks for anything. */
export class SkeletonAnimScene extends AnimSceneBase {
  static readonly Event = {
    AnimLoaded: 'anim_loaded',
    /** Follows the callback of every request. */
    AnimStop: 'anim_stop',
  } as const;

  private readonly _skeleton = new BonesAnim();
  private _defaultAnim: string | null = null;
  private _request: PlayRequest | null = null;
  private _playHandle = 0;
  private _playingAnim: string | null = null;
  /** How often the action will be played again; below 0 it runs without end. */
  private _leftLoops = 0;
  private _playRate = 1;
  private readonly _playRateScale = new Map<string, number>();
  private _limitTimer: number | null = null;
  private _stopsItself = false;
  private _offsetY = 0;

  override onInit(url: string, defaultActor?: string | null): void {
    this._skeleton.on(Figure.STOPPED, this, this._handleAnimStopped);
    this._skeleton.on(BonesAnim.Event_LoadComplete, this, this.event, [SkeletonAnimScene.Event.AnimLoaded]);
    this._skeleton.load(url, 1);
    this.node.container?.container.addChild(this._skeleton);
    this._defaultAnim = defaultActor ?? null;
  }

  protected override onEnabled(): void {
    const request = this._request;
    if (request) this.play(request.anim, request.loops, request.dur, request.callback, request.thisObj, request.rate);
    else this._playDefault();
  }

  /** What runs without end comes back with the component; anything else is over. */
  protected override onDisabled(): void {
    this._halt(false, this._request !== null && this._request.loops >= 0);
  }

  protected override onDispose(): void {
    this._request = null;
    this._skeleton.destroy();
  }

  /** The figure itself, for its skins. */
  get native(): BonesAnim {
    return this._skeleton;
  }

  get defaultActor(): string | null {
    return this._defaultAnim;
  }

  set defaultActor(actor: string | null | undefined) {
    const next = actor ?? null;
    if (next === this._defaultAnim) return;
    this._defaultAnim = next;
    if (!this._request && this.enabled) this._playDefault();
  }

  /** A factor for one action, on top of the rate that is asked for. */
  setPlayRateScale(actor: string, scale: number): void {
    this._playRateScale.set(actor, scale);
  }

  getPlayRateScale(actor: string): number {
    return this._playRateScale.get(actor) ?? 1;
  }

  /** A negative `scaleX` mirrors the figure. */
  setScale(scaleX: number, scaleY: number): void {
    this._skeleton.scale(scaleX, scaleY);
  }

  setOffset(offsetX: number, offsetY: number): void {
    this._skeleton.pos(offsetX, offsetY);
  }

  get offsetY(): number {
    return this._offsetY;
  }

  set offsetY(offsetY: number) {
    this._offsetY = offsetY;
    this._skeleton.y = offsetY;
  }

  /**
   * Plays an action once (false), so many times, or without end (true, or below 0), for `dur` seconds at most. `complete`
   * comes when that is over, also because something newer takes its place. Answers a handle for `stop`.
   */
  play(
    anim: string,
    loops: boolean | number = false,
    dur?: number | null,
    complete?: AnimComplete | null,
    thisObj?: unknown,
    playRate?: number | null,
  ): number {
    const count = typeof loops === 'number' ? loops : loops ? -1 : 1;
    const limit = dur ?? -1;
    const goesOn = anim === this._playingAnim && count < 0 && this._leftLoops < 0;
    if (goesOn) this._notify();
    else this._halt(false, true);
    // The callback just told may have asked for something else, which ends before it was seen.
    const overtaken = this._request;
    this._request = { anim, loops: count, dur: limit, rate: playRate, callback: complete, thisObj };
    this._playHandle += 1;
    const handle = this._playHandle;
    this._start(anim, count, limit, playRate);
    if (overtaken) this._tell(overtaken);
    return handle;
  }

  /** Ends the request with that handle, or whichever is running. Answers null, so that the holder clears its field. */
  stop(playHandle?: number | null): null {
    if (playHandle && playHandle !== this._playHandle) return null;
    if (this._request) this._halt(true, true);
    else if (this._playingAnim !== this._defaultAnim) this._playDefault();
    return null;
  }

  private _playDefault(): void {
    if (this._defaultAnim) this._start(this._defaultAnim, -1, -1);
  }

  private _start(anim: string, loops: number, dur: number, playRate?: number | null): void {
    const goesOn = anim === this._playingAnim && this._leftLoops < 0;
    this._playingAnim = anim;
    this._playRate = playRate ?? 1;
    this._limitTimer = this.clearTimer(this._limitTimer);
    if (dur > 0) this._limitTimer = this.addDelayTimer(dur, this._handleAnimStopped);
    this._leftLoops = loops < 0 ? -1 : Math.max(0, loops - 1);
    if (loops > 0) this._animPlay(anim, false);
    else if (loops === 0) this._handleAnimStopped();
    else if (goesOn) this._applyRate(anim);
    else this._animPlay(anim, true);
  }

  private _animPlay(anim: string, loop: boolean): void {
    this._applyRate(anim);
    this._skeleton.playByName(anim, loop);
  }

  private _applyRate(anim: string): void {
    this._skeleton.setPlayBackRate(this._playRate * this.getPlayRateScale(anim));
  }

  /** An action has run once, or its time is up. */
  private _handleAnimStopped(): void {
    if (!this._stopsItself) this._endOnce(true, true);
  }

  private _endOnce(startsDefault: boolean, notifies: boolean): void {
    if (this._playingAnim !== null && this._leftLoops > 0) {
      this._leftLoops -= 1;
      this._animPlay(this._playingAnim, false);
      return;
    }
    this._leftLoops = 0;
    this._playingAnim = null;
    this._limitTimer = this.clearTimer(this._limitTimer);
    if (startsDefault) this._playDefault();
    if (notifies) this._notify();
  }

  /** Ends what is playing, however often it was still to come. */
  private _halt(startsDefault: boolean, notifies: boolean): void {
    this._stopsItself = true;
    this._skeleton.stop();
    this._stopsItself = false;
    this._leftLoops = 0;
    this._endOnce(startsDefault, notifies);
  }

  private _notify(): void {
    const request = this._request;
    this._request = null;
    if (request) this._tell(request);
  }

  private _tell({ callback, thisObj, anim }: PlayRequest): void {
    callback?.call(thisObj, anim, this);
    this.event(SkeletonAnimScene.Event.AnimStop);
  }
}
