import { soundRate } from '../../../world/format/sound';
import { frameClock } from '../../foundation/FrameClock';
import { BrowserVoice } from './BrowserVoice';
import { roundOff } from './roundOff';

/** A decoded sound, ready to be heard any number of times at once. */
export interface Clip {
  /** Seconds. */
  readonly duration: number;
}

/** One sounding of a clip. */
export interface Voice {
  volume: number;
  /** Silence, until it goes on where it was. */
  pause(): void;
  resume(volume: number): void;
  /** Silence, without the call at the end. */
  stop(): void;
}

export interface VoiceOptions {
  /** What the game calls the sound, in whichever way it is played. */
  name: string;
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
const spacing = 0.035;

/** Events that let a page make itself heard. A finger's touch counts when it ends. */
const gestures = ['mousedown', 'pointerup', 'touchend', 'keydown'] as const;

class BrowserAudio implements AudioOut {
  onWake: (() => void) | null = null;
  private _context: AudioContext | null = null;
  private _exit: AudioNode | null = null;
  // Decoding must not wait for the first touch, which the real context does.
  private readonly _decoder = new OfflineAudioContext(1, 1, soundRate);
  /** When each sound began last. */
  private readonly _beginnings = new Map<string, number>();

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
    this._exit ??= roundOff(this._context);
    const at = Math.max(this._context.currentTime, (this._beginnings.get(options.name) ?? -spacing) + spacing);
    this._beginnings.set(options.name, at);
    return new BrowserVoice(this._exit, clip as AudioBuffer, at, options);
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

/** For hosts without ears: every sound is over in the next frame. */
const silence: AudioOut = {
  awake: true,
  onWake: null,
  decode(_bytes, done) {
    queueMicrotask(() => done({ duration: 0 }));
  },
  play(_clip, { volume, endless, ended }) {
    const cancel = endless ? () => {} : frameClock.later(0, ended);
    return { volume, pause() {}, resume() {}, stop: cancel };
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
