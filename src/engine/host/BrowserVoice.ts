import type { Voice, VoiceOptions } from './audio';

/** Seconds in which a sound that is cut off, or that begins in its middle, goes and comes: a jump clicks. */
const fade = 0.06;

/** A sound in the air: the way out of its context is `exit`. */
export class BrowserVoice implements Voice {
  private _source!: AudioBufferSourceNode;
  private _gain!: GainNode;
  private _began = 0;
  private _from: number;

  constructor(
    private readonly _exit: AudioNode,
    private readonly _clip: AudioBuffer,
    at: number,
    private readonly _options: VoiceOptions,
  ) {
    this._from = _options.from;
    this._begin(at, _options.volume);
  }

  get volume(): number {
    return this._gain.gain.value;
  }

  set volume(volume: number) {
    this._gain.gain.setTargetAtTime(volume, this._now, fade / 5);
  }

  pause(): void {
    this._from = Math.max(0, this._now - this._began) % this._clip.duration;
    this.stop();
  }

  /** A source sounds only once: another one goes on. */
  resume(volume: number): void {
    this._begin(this._now, volume);
  }

  stop(): void {
    const gain = this._gain;
    this.volume = 0;
    this._source.onended = () => gain.disconnect();
    this._source.stop(this._now + fade);
  }

  private _begin(at: number, volume: number): void {
    const { endless, ended } = this._options;
    const gain = this._exit.context.createGain();
    gain.connect(this._exit);
    this._gain = gain;
    // A piece that goes round is nowhere silent.
    const isInMiddle = endless || this._from > 0;
    gain.gain.value = isInMiddle ? 0 : volume;
    if (isInMiddle) this.volume = volume;
    this._source = this._exit.context.createBufferSource();
    this._source.buffer = this._clip;
    this._source.loop = endless;
    this._source.onended = () => {
      gain.disconnect();
      ended();
    };
    this._source.connect(gain);
    this._source.start(at, this._from);
    this._began = at - this._from;
  }

  private get _now(): number {
    return this._exit.context.currentTime;
  }
}
