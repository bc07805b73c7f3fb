import { frameClock } from '../../foundation/FrameClock';
import { Handler } from '../../foundation/Handler';
import { audioOut, type Clip } from '../host/audio';
import { loader } from '../load/Loader';
import { Channel } from './Channel';

/** One sound that is playing. */
export interface SoundChannel {
  readonly url: string;
  /** It has ended, was stopped, or its file didn't come. */
  readonly isOver: boolean;
  volume: number;
  stop(): void;
  pause(): void;
  resume(): void;
}

/** At most so many starts in so many seconds, where nothing else is set. */
const usualLimit = { seconds: 3, starts: 6 };

/**
 * Effects and music, with a limit on how many may start within a few seconds. Music counts but is never refused: what is
 * asked for before the player's first tap, or while the page is hidden, begins when it can be heard.
 */
export class SoundManager {
  /** Length of the window in seconds, and most starts within it; 0 takes the usual value. */
  static trafficCtrlDur = 0;
  static trafficCtrlNum = 0;
  /** Extensions of the effects that this host can play; null for all. */
  static effectTypes: readonly string[] | null = null;

  /** For each sound that is played in several ways, the ones that follow, in turns. */
  private static _takes = new Map<string, string[]>();
  /** Clock readings of the recent starts, oldest first. */
  private static readonly _soundQ: number[] = [];
  private static readonly _effects = new Set<Channel>();
  private static _music: Channel | null = null;
  private static _soundMuted = false;
  private static _soundVolume = 1;

  /** Effects and the clicks of buttons, not music. */
  static get soundMuted(): boolean {
    return this._soundMuted;
  }

  static set soundMuted(muted: boolean) {
    this._soundMuted = muted;
    if (muted) this.stopAllSound();
  }

  static get soundVolume(): number {
    return this._soundVolume;
  }

  static set soundVolume(volume: number) {
    this._soundVolume = volume;
    for (const channel of this._effects) channel.volume = volume;
  }

  /** Plays an effect, once unless told otherwise (0 is endless); answers null when it is refused. `startTime` in seconds. */
  static playSound(url: string, loops = 1, complete: Handler | null = null, startTime = 0): SoundChannel | null {
    if (!url || this._soundMuted || !audioOut().awake || !this._canPlay(url)) return null;
    const recent = this._recentStarts();
    if (recent >= (this.trafficCtrlNum || usualLimit.starts)) {
      console.log('audio ctrled', recent);
      return null;
    }
    const options = { name: url, volume: this._soundVolume, loops, from: startTime, complete, patient: false };
    const channel = new Channel(this._nextTake(url), options, () => this._effects.delete(channel));
    this._effects.add(channel);
    this._start(channel);
    return channel;
  }

  /** Plays music in place of the present one, without end unless told otherwise. */
  static playMusic(url: string, loops = 0): SoundChannel | null {
    this.stopMusic();
    if (!url) return null;
    const options = { name: url, volume: 1, loops, from: 0, complete: null, patient: true };
    const channel = new Channel(url, options, () => {
      if (this._music === channel) this._music = null;
    });
    this._music = channel;
    audioOut().onWake = () => this._music?.begin();
    this._start(channel);
    return channel;
  }

  /** Each list names one sound in several ways: whoever asks for the first hears the next one. */
  static setTakes(lists: readonly string[][] = []): void {
    this._takes = new Map(lists.map((list) => [list[0], [...list]]));
  }

  /** Brings what is heard all the time to this device before somebody asks for it. */
  static fetchTakes(): void {
    if (this._soundMuted) return;
    for (const [first] of this._takes.values()) loader.load(first, null, 'sound');
  }

  static stopMusic(): void {
    this._music?.stop();
  }

  /** Stops every effect. */
  static stopAllSound(): void {
    for (const channel of [...this._effects]) channel.stop();
  }

  /** For effects that are playing and later ones; with an address, for those of its effects that are playing. */
  static setSoundVolume(volume: number, url?: string): void {
    if (!url) this.soundVolume = volume;
    else for (const channel of this._effects) if (channel.url === url) channel.volume = volume;
  }

  /** The take after it is fetched by then, since the first use of a file would come late. */
  private static _nextTake(url: string): string {
    const takes = this._takes.get(url);
    if (!takes) return url;
    const take = takes.shift()!;
    takes.push(take);
    if (!loader.getRes(takes[0])) loader.load(takes[0], null, 'sound');
    return take;
  }

  private static _canPlay(url: string): boolean {
    return this.effectTypes?.some((type) => url.endsWith(`.${type}`)) ?? true;
  }

  /** Starts within the window; older ones are forgotten. */
  private static _recentStarts(): number {
    const window = (this.trafficCtrlDur || usualLimit.seconds) * 1000;
    while (this._soundQ.length && this._soundQ[0] + window <= frameClock.now) this._soundQ.shift();
    return this._soundQ.length;
  }

  /** It would be missed for long; an effect is over anyway. */
  private static _awaitMusic(channel: Channel): void {
    const take = (clip: unknown) => {
      if (clip) channel.setClip(clip as Clip);
    };
    loader.keepAsking(channel.url, 'sound', () => !channel.isOver, take);
  }

  private static _start(channel: Channel): void {
    this._soundQ.push(frameClock.now);
    const clip: Clip | null = loader.getRes(channel.url);
    if (clip) channel.setClip(clip);
    else if (channel === this._music) this._awaitMusic(channel);
    else loader.load(channel.url, Handler.create(channel, channel.setClip), 'sound');
  }
}
