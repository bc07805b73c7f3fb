import type { Voice, VoiceOptions } from './audio';

/** Seconds in which a sound that is cut off, or that begins in its middle, goes and comes: a jump clicks. */
const fade = 0.06;

/** A sound in the air: the way out of its context is `exit`. */
export class BrowserVoice implements Voice {
  private readonly _source: AudioBufferSourceNode;
  private readonly _gain: GainNode;
  private readonly _began: number;

  constructor(
    exit: AudioNode,
    private readonly _clip: AudioBuffer,
    at: number,
    { volume, from, endless, ended }: VoiceOptions,
  ) {
    this._gain = exit.context.createGain();
    this._gain.connect(exit);
    // A piece that goes round is nowhere silent.
    const isInMiddle = endless || from > 0;
    this._gain.gain.value = isInMiddle ? 0 : volume;
    if (isInMiddle) this.volume = volume;
    this._source = exit.context.createBufferSource();
    this._source.buffer = _clip;
    this._source.loop = endless;
    this._source.onended = () => {
      this._gain.disconnect();
      ended();
    };
    this._source.connect(this._gain);
    this._source.start(at, from);
    this._began = at - from;
  }

  get volume(): number {
    return this._gain.gain.value;
  }

  set volume(volume: number) {
    this._gain.gain.setTargetAtTime(volume, this._now, fade / 5);
  }

  get position(): number {
    return Math.max(0, this._now - this._began) % this._clip.duration;
  }

  stop(): void {
    this.volume = 0;
    this._source.onended = () => this._gain.disconnect();
    this._source.stop(this._now + fade);
  }

  private get _now(): number {
    return this._gain.context.currentTime;
  }
}
