import { frameClock } from '../../foundation/FrameClock';
import type { Handler } from '../../foundation/Handler';
import { audioOut, type Clip, type Voice } from '../host/audio';
import type { SoundChannel } from './SoundManager';

/** Milliseconds after which a sound whose file comes late would only puzzle the player. */
const longestDelay = 700;

export interface ChannelOptions {
  /** What was asked for; it may be played in several ways. */
  name: string;
  volume: number;
  /** How often it is heard; 0 is endless. */
  loops: number;
  /** Seconds of its beginning to leave out. */
  from: number;
  complete: Handler | null;
  /** Waits until it can be heard, as music does; what doesn't is over then. */
  patient: boolean;
}

/** A sound from the moment it is asked for: it may still wait for its file, or for ears. */
export class Channel implements SoundChannel {
  private _clip: Clip | null = null;
  private _voice: Voice | null = null;
  private _volume: number;
  private _from: number;
  private _loops: number;
  private _paused = false;
  private _over = false;
  private readonly _asked = frameClock.now;

  constructor(
    readonly url: string,
    private readonly _options: ChannelOptions,
    /** The channel is done, by its end or by being stopped. */
    private readonly _release: (channel: Channel) => void,
  ) {
    this._volume = _options.volume;
    this._from = _options.from;
    this._loops = _options.loops;
  }

  get isOver(): boolean {
    return this._over;
  }

  get volume(): number {
    return this._volume;
  }

  set volume(volume: number) {
    this._volume = volume;
    if (this._voice && !this._paused) this._voice.volume = volume;
  }

  /** The file has come; one that failed ends the channel without its handler. */
  setClip(clip: Clip | null): void {
    this._clip = clip;
    const isInTime = this._options.patient || frameClock.now - this._asked <= longestDelay;
    if (clip && isInTime) this.begin();
    else this.stop();
  }

  /** Sounds, if it has what it needs and doesn't yet. */
  begin(): void {
    if (!this._clip || this._voice || this._paused || this._over) return;
    if (!audioOut().awake) {
      if (!this._options.patient) this.stop();
      return;
    }
    this._voice = audioOut().play(this._clip, {
      name: this._options.name,
      volume: this._volume,
      from: this._from,
      endless: this._loops === 0,
      ended: () => this._playedOnce(),
    });
  }

  stop(): void {
    if (this._over) return;
    this._over = true;
    this._voice?.stop();
    this._voice = null;
    this._release(this);
  }

  pause(): void {
    if (this._paused) return;
    this._paused = true;
    this._voice?.pause();
  }

  resume(): void {
    if (this._paused) this._voice?.resume(this._volume);
    this._paused = false;
    this.begin();
  }

  private _playedOnce(): void {
    this._voice = null;
    this._from = 0;
    this._loops -= 1;
    if (this._loops > 0) {
      this.begin();
      return;
    }
    this.stop();
    this._options.complete?.run();
  }
}
