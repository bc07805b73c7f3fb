import { Node3D } from '../../engine/three/Node3D';
import { ParticleSystem } from '../../engine/three/ParticleSystem';
import { Trail3D } from '../../engine/three/Trail3D';
import type { Listener } from '../../foundation/EventDispatcher';
import { TimerServer } from '../../foundation/TimerServer';
import { smartCall } from '../../foundation/values';
import { type EffectResourceHandle, EffectResourceMgr } from './EffectResourceMgr';
import { Placed3D } from './Placed3D';
import { Res3DUtil } from './Res3DUtil';
import { ResourcePool } from './ResourcePool';
import { Vec3Pool } from './valuePools';

/** For an effect in which nothing takes any time. */
const shortest = 0.01;

/** One play of an effect: loads it, shows a copy of it below its root, and tells once when that is over. */
export class EffectInstance extends Placed3D {
  private static readonly s_pool = new ResourcePool(30, () => new EffectInstance());
  private static s_nextID = 1;

  private _root = new Node3D('effect');
  private _globalID = 0;
  private _name = '';
  private _handle: EffectResourceHandle | null = null;
  private _thisObj: unknown = null;
  private _callback: Listener | null = null;
  private _ready: Listener | null = null;
  /** A play that begins when the effect has come: its duration, 0 for the effect's own. */
  private _waiting: number | null = null;
  private _playRoot: Node3D | null = null;
  /** What moves in the present play, and those of them with whose last it ends. */
  private _parts: (ParticleSystem | Trail3D)[] = [];
  private _finite: ParticleSystem[] = [];
  private _playTimer: number | null = null;

  /** Both callbacks get the instance, once: `callback` at the end of the play, `ready` when the effect is loaded. */
  static create(
    nameOrUrl: string,
    thisObj?: unknown,
    callback?: ((instance: EffectInstance) => void) | null,
    ready?: ((instance: EffectInstance) => void) | null,
  ): EffectInstance {
    const instance = EffectInstance.s_pool.fetch();
    instance._reset(nameOrUrl, thisObj, callback, ready);
    return instance;
  }

  /** Without `notify` nobody hears of the end. */
  static destroy(effect: EffectInstance | null | undefined, notify = true): null {
    if (!notify && !effect?._recycled) effect?.clearCallback();
    return EffectInstance.s_pool.gabage(effect);
  }

  static profile(): string {
    return EffectInstance.s_pool.profile('EffectInstance');
  }

  /** Another one at each `create`. */
  get globalID(): number {
    return this._globalID;
  }

  get name(): string {
    return this._name;
  }

  get url(): string {
    return EffectResourceMgr.me.effectName2Path(this._name);
  }

  /** Whether the effect has come, or failed to. */
  get loaded(): boolean {
    return this._handle?.complete ?? false;
  }

  get playing(): boolean {
    return this._playRoot !== null;
  }

  get sprite(): Node3D {
    return this._root;
  }

  /** Effects lie flat: the factor of their height goes to the z axis. */
  override get scaleY(): number {
    return this._root.transform.localScale.z;
  }

  override set scaleY(sy: number) {
    this.setScale(this.scaleX, sy);
  }

  override setScale(sx: number, sy: number): void {
    Res3DUtil.setLocalScale(this._root.transform, Vec3Pool.fetch(sx, 1, sy));
  }

  /** Plays from the beginning, for so many seconds at most; endless effects need them. */
  play(duration?: number | null): void {
    this._stop(false);
    if (this.loaded) {
      this._startPlay(duration ?? 0);
      return;
    }
    this._waiting = duration ?? 0;
    // On a slow line it may come too late: who waits for its end isn't kept longer.
    if (duration) this._endIn(duration);
  }

  stop(): void {
    this._stop(true);
  }

  removeFromParent(): void {
    this._root.removeSelf();
  }

  clearCallback(): void {
    this._thisObj = null;
    this._callback = null;
    this._ready = null;
  }

  _gabage(): void {
    this.removeFromParent();
    this._stop(true);
    this._handle = EffectResourceMgr.me.release(this._handle);
    this.clearCallback();
  }

  _dispose(): void {
    this._root.destroy();
  }

  private _reset(name: string, thisObj: unknown, callback?: Listener | null, ready?: Listener | null): void {
    this._globalID = EffectInstance.s_nextID++;
    this._name = name;
    this._thisObj = thisObj;
    this._callback = callback ?? null;
    this._ready = ready ?? null;
    // Somebody may have left it in a scene that ended.
    if (this._root.destroyed) this._root = new Node3D('effect');
    Res3DUtil.resetTrasform(this._root.transform);
    this._root.active = true;
    this._handle = EffectResourceMgr.me.fetch(this.url, this._onLoaded, this);
    this._handle.hurry();
  }

  private _onLoaded(): void {
    const ready = this._ready;
    this._ready = null;
    smartCall(ready, this._thisObj, this);
    const waiting = this._waiting;
    this._waiting = null;
    if (waiting !== null) this._startPlay(waiting);
  }

  private _startPlay(duration: number): void {
    this._playTimer = TimerServer.me.destroy(this._playTimer);
    const copy = this._handle?.sprite;
    if (!copy) {
      this._playTimer = TimerServer.me.nextFrame(this, this.stop);
      return;
    }
    this._playRoot = this._root.addChild(copy);
    const length = this._startParts(copy);
    for (const system of this._finite) system.on(ParticleSystem.STOPPED, this, this._onSystemStopped);
    if (Math.abs(length) < 0.001) this._endIn(shortest);
    else if (duration > 0 && (length < 0 || duration < length)) this._endIn(duration);
  }

  /** Answers the seconds until the last system has given all its particles; below 0 for an effect without end. */
  private _startParts(copy: Node3D): number {
    let length = 0;
    const start = (node: Node3D) => {
      const trail = node.getPart(Trail3D);
      if (trail) {
        trail.reset();
        this._parts.push(trail);
        length = -1;
      }
      const system = node.getPart(ParticleSystem);
      if (!system?.textured) return;
      system.play();
      this._parts.push(system);
      if (length < 0) return;
      if (system.looping) {
        length = -1;
        this._finite = [];
      } else {
        length = Math.max(length, system.startDelay.most + system.duration);
        this._finite.push(system);
      }
    };
    Res3DUtil.traverseChilds(copy, start, false);
    return length;
  }

  private _endIn(seconds: number): void {
    this._playTimer = TimerServer.me.delay(seconds, this, this.stop);
  }

  private _onSystemStopped(): void {
    if (this._finite.every(({ playing }) => !playing)) this.stop();
  }

  private _stop(notify: boolean): void {
    for (const system of this._finite) system.off(ParticleSystem.STOPPED, this, this._onSystemStopped);
    for (const part of this._parts) part.stop();
    this._finite = [];
    this._parts = [];
    this._playRoot?.removeSelf();
    this._playRoot = null;
    this._waiting = null;
    this._playTimer = TimerServer.me.destroy(this._playTimer);
    if (!notify) return;
    const callback = this._callback;
    this._callback = null;
    smartCall(callback, this._thisObj, this);
  }
}
