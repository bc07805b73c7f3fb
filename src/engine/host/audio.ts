import { soundRate } from '../../../world/format/sound';
import { frameClock } from '../../foundation/FrameClock';

/** A decoded sound, ready to be heard any number of times at once. */
export interface Clip {
  /** Seconds. */
  readonly duration: number;
}

/** One sounding of a clip. */
export interface Voice {
  volume: number;
  /** Seconds from the beginning of the clip. */
  readonly position: number;
  /** Silence, without the call at the end. */
  stop(): void;
}

export interface VoiceOptions {
  volume: number;
  /** Seconds of the clip to leave out. */
  from: number;
  /** Starts over without a gap until it is stopped. */
  endless: boolean;
  ended: () => void;
}

/** Where sounds come out. */
export interface AudioOut {
  /** Whether a sound that starts now is heard: the player has touched the page, and the page is in view. */
  readonly awake: boolean;
  /** Called each time sounds can be heard again. */
  onWake: (() => void) | null;
  /** Answers later; null for what is no sound. `url` is where it came from, for hosts that play by address. */
  decode(bytes: ArrayBuffer, done: (clip: Clip | null) => void, url: string): void;
  play(clip: Clip, options: VoiceOptions): Voice;
}

/** Seconds between two beginnings of the same sound: exactly together they would only be louder, until they break. */
const spacing = 0.05;

/** Events that let a page make itself heard. A finger's touch counts when it ends. */
const gestures = ['mousedown', 'pointerup', 'touchend', 'keydown'] as const;

class BrowserAudio implements AudioOut {
  onWake: (() => void) | null = null;
  private _context: AudioContext | null = null;
  // Decoding must not wait for the first touch, which the real context does.
  private readonly _decoder = new OfflineAudioContext(1, 1, soundRate);
  /** When each sound began last. */
  private readonly _beginnings = new WeakMap<Clip, number>();

  constructor() {
    document.addEventListener('visibilitychange', this._changeView);
    for (const type of gestures) window.addEventListener(type, this._wake, { capture: true });
    if (navigator.userActivation?.hasBeenActive) this._wake();
  }

  get awake(): boolean {
    return this._context?.state === 'running' && !document.hidden;
  }

  decode(bytes: ArrayBuffer, done: (clip: Clip | null) => void): void {
    this._decoder
      .decodeAudioData(bytes)
      .catch(() => null)
      .then(done);
  }

  play(clip: Clip, options: VoiceOptions): Voice {
    this._context ??= this._makeContext();
    const at = Math.max(this._context.currentTime, (this._beginnings.get(clip) ?? -spacing) + spacing);
    this._beginnings.set(clip, at);
    return new BrowserVoice(this._context, clip as AudioBuffer, at, options);
  }

  private _makeContext(): AudioContext {
    // The device brings what comes out to its own rate, better than each sound would be by itself.
    const context = new AudioContext({ sampleRate: soundRate });
    context.onstatechange = () => this.awake && this.onWake?.();
    return context;
  }

  /** Not every touch may start sound (on an iPhone a swipe may not), and a phone call ends it: each one tries again. */
  private _wake = () => {
    this._context ??= this._makeContext();
    if (this._context.state !== 'running' && !document.hidden) this._context.resume().catch(() => {});
  };

  private _changeView = () => {
    if (document.hidden) void this._context?.suspend();
    else if (this._context) this._wake();
  };
}

class BrowserVoice implements Voice {
  private readonly _source: AudioBufferSourceNode;
  private readonly _gain: GainNode;
  private readonly _began: number;

  constructor(
    private readonly _context: AudioContext,
    private readonly _clip: AudioBuffer,
    at: number,
    options: VoiceOptions,
  ) {
    this._gain = _context.createGain();
    this._gain.gain.value = options.volume;
    this._gain.connect(_context.destination);
    this._source = _context.createBufferSource();
    this._source.buffer = _clip;
    this._source.loop = options.endless;
    this._source.onended = () => {
      this._gain.disconnect();
      options.ended();
    };
    this._source.connect(this._gain);
    this._source.start(at, options.from);
    this._began = at - options.from;
  }

  get volume(): number {
    return this._gain.gain.value;
  }

  set volume(volume: number) {
    this._gain.gain.value = volume;
  }

  get position(): number {
    return Math.max(0, this._context.currentTime - this._began) % this._clip.duration;
  }

  stop(): void {
    this._source.onended = null;
    this._source.stop();
    this._gain.disconnect();
  }
}

/** For hosts without ears: every sound is over in the next frame. */
const silence: AudioOut = {
  awake: true,
  onWake: null,
  decode(_bytes, done) {
    queueMicrotask(() => done({ duration: 0 }));
  },
  play(_clip, { volume, endless, ended }) {
    const cancel = endless ? () => {} : frameClock.later(0, ended);
    return { volume, position: 0, stop: cancel };
  },
};

let out: AudioOut | null = null;

/** The device's sound; it is woken up by the first call. */
export function audioOut(): AudioOut {
  out ??= typeof AudioContext === 'undefined' ? silence : new BrowserAudio();
  return out;
}

/** Puts another host's sound in its place; without one, the browser's own comes back. */
export function setAudioOut(next?: AudioOut): void {
  out = next ?? null;
}
