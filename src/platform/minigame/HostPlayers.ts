import type { AudioOut, Clip, Voice, VoiceOptions } from '../../engine/host/audio';
import { loader } from '../../engine/load/Loader';
import { frameClock } from '../../foundation/FrameClock';
import { type HostAudio, wxObject } from './MiniGameHost';

/** Sounds are played by their address; the host reads the file by itself. */
type HostClip = Clip & { url: string };

/** Lets the engine be heard through the host's players, of which there are only so many. */
export class HostPlayers implements AudioOut {
  readonly awake = true;
  onWake: (() => void) | null = null;
  private readonly _idle: HostAudio[] = [];
  /** The oldest first. */
  private _voices: HostVoice[] = [];

  constructor(private readonly _most: number) {
    // A phone call silences all of them, and music would never end by itself.
    try {
      wxObject()?.onAudioInterruptionEnd?.(() => {
        for (const voice of this._voices) voice.playAgain();
      });
    } catch (error) {
      console.error('onAudioInterruptionEnd:', error);
    }
  }

  decode(_bytes: ArrayBuffer, done: (clip: Clip | null) => void, url: string): void {
    queueMicrotask(() => done({ duration: 0, url: loader.formatUrl(url) } as HostClip));
  }

  /** Where all players are busy, the oldest effect is cut short. */
  play(clip: Clip, options: VoiceOptions): Voice {
    try {
      if (this._voices.length === this._most) this._voices.find((voice) => !voice.options.endless)?.end();
      const voice = new HostVoice(this._idle.pop() ?? this._createPlayer(), options, this._release);
      this._voices.push(voice);
      voice.begin((clip as HostClip).url);
      return voice;
    } catch (error) {
      console.error('sound:', error);
      return { volume: options.volume, pause() {}, resume() {}, stop: frameClock.later(0, options.ended) };
    }
  }

  private _createPlayer(): HostAudio {
    const player = wxObject()!.createInnerAudioContext();
    const find = () => this._voices.find((voice) => voice.player === player);
    player.onEnded(() => find()?.end());
    player.onError?.(() => find()?.fail());
    return player;
  }

  private readonly _release = (voice: HostVoice) => {
    this._voices = this._voices.filter((other) => other !== voice);
    this._idle.push(voice.player);
  };
}

class HostVoice implements Voice {
  private _over = false;
  private _isPaused = false;

  constructor(
    readonly player: HostAudio,
    readonly options: VoiceOptions,
    private readonly _release: (voice: HostVoice) => void,
  ) {}

  begin(src: string): void {
    const { volume, endless: loop, from: startTime } = this.options;
    Object.assign(this.player, { src, volume, loop, startTime });
    this.player.play();
  }

  get volume(): number {
    return this.player.volume;
  }

  /** The player may have another sound by now. */
  set volume(volume: number) {
    if (!this._over) this.player.volume = volume;
  }

  pause(): void {
    this._isPaused = true;
    this.player.pause();
  }

  resume(volume: number): void {
    this._isPaused = false;
    this.player.volume = volume;
    this.player.play();
  }

  /** The host has silenced it, and not the game. */
  playAgain(): void {
    if (this.options.endless && !this._isPaused) this.player.play();
  }

  stop(): void {
    if (this._over) return;
    this._over = true;
    this.player.stop();
    this._release(this);
  }

  end(): void {
    if (this._over) return;
    this.stop();
    this.options.ended();
  }

  /** Music isn't over by that: it is tried again when the player comes back. */
  fail(): void {
    if (!this.options.endless) this.end();
  }
}
