import { Object3D } from 'three';
import type { ParticleDef, Range } from '../../../world/format/effect';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { frameClock } from '../../foundation/FrameClock';
import { random } from '../../foundation/random';
import { Cloud } from './Cloud';
import type { Node3D, Part3D } from './Node3D';
import type { Picture3D } from './picture';

const lowest = (range: Range = 0) => (typeof range === 'number' ? range : range[0]);
const highest = (range: Range = 0) => (typeof range === 'number' ? range : range[1]);

/**
 * A cloud of particles. Sends "stopped" once for each play: when its duration is over and the last particle gone, or at the
 * call that stops it. A looping system has no end of its own, and rests while its scene isn't shown.
 */
export class ParticleSystem extends EventDispatcher implements Part3D {
  static readonly STOPPED = 'stopped';

  readonly drawing: Object3D;
  looping: boolean;
  /** Seconds. */
  duration: number;
  /** The delay is the same for each play, or lies anywhere between the two. */
  readonly startDelay: { least: number; most: number };

  private readonly _cloud: Cloud | null;
  private _node: Node3D | null = null;
  private _playing = false;
  /** Seconds since the delay was over. */
  private _time = 0;
  /** Up to where bursts have come, and how many particles of the steady flow. */
  private _bornUntil = 0;
  private _flowed = 0;
  private _lastDeath = 0;

  /** Without a picture nothing is drawn, and time passes all the same. */
  constructor(
    private readonly _def: ParticleDef,
    private readonly _picture: Picture3D | null,
  ) {
    super();
    this.looping = _def.looping;
    this.duration = _def.duration;
    this.startDelay = { least: lowest(_def.startDelay), most: highest(_def.startDelay) };
    this._cloud = _picture && new Cloud(_def, _picture);
    this.drawing = this._cloud?.mesh ?? new Object3D();
  }

  /** Whether it has something to show; others don't count for the length of an effect. */
  get textured(): boolean {
    return this._picture !== null;
  }

  get playing(): boolean {
    return this._playing;
  }

  attach(node: Node3D): void {
    this._node = node;
  }

  /** Plays from the beginning. A play under way ends without a word. */
  play(): void {
    const { least, most } = this.startDelay;
    // One throw of the game's dice for a whole play: how often a screen is drawn must not change what the game throws next.
    const chance = random();
    this._playing = true;
    this._time = -(least + (most - least) * chance);
    this._bornUntil = -1;
    this._flowed = 0;
    this._lastDeath = 0;
    this._cloud?.clear(chance);
    frameClock.loop(this, this._advance);
  }

  /** Takes all particles away. */
  stop(): void {
    this._cloud?.clear(0);
    if (this._playing) this._end();
  }

  clone(): ParticleSystem {
    return new ParticleSystem(this._def, this._picture);
  }

  destroy(): void {
    this._playing = false;
    frameClock.clear(this, this._advance);
    this.offAll();
    this._cloud?.destroy();
  }

  private _end(): void {
    this._playing = false;
    frameClock.clear(this, this._advance);
    this.event(ParticleSystem.STOPPED);
  }

  private _advance(): void {
    if (!this._node?.activeInTree || (this.looping && !this._node.scene?.displayedInStage)) return;
    this._time += frameClock.deltaSeconds;
    this._bear(this.looping ? this._time : Math.min(this._time, this.duration));
    this._cloud?.show(this._time);
    if (!this.looping && this._time >= Math.max(this.duration, this._lastDeath)) this._end();
  }

  /** Births up to that moment. After a long gap, those who would be gone by now are left out. */
  private _bear(until: number): void {
    if (until < 0) return;
    const { rate = 0, bursts = [], life } = this._def;
    const oldest = this._time - highest(life);
    const from = Math.max(this._bornUntil, oldest);
    const round = (this.looping && this.duration) || Number.POSITIVE_INFINITY;
    for (const burst of bursts) {
      const missed = from > burst.at && this.looping ? Math.floor((from - burst.at) / round) : 0;
      for (let at = burst.at + (missed && missed * round); at <= until; at += round) {
        if (at > from) for (let i = 0; i < burst.count; i += 1) this._spawn(at);
      }
    }
    this._flowed = Math.max(this._flowed, Math.ceil(oldest * rate));
    for (; this._flowed < until * rate; this._flowed += 1) this._spawn(this._flowed / rate);
    this._bornUntil = until;
  }

  private _spawn(at: number): void {
    const life = this._cloud ? this._cloud.spawn(at, this._time) : highest(this._def.life);
    this._lastDeath = Math.max(this._lastDeath, at + life);
  }
}
