import { SoundManager } from '../engine/sound/SoundManager';
import { Cfg } from '../foundation/Cfg';
import { Util } from '../foundation/Util';
import { UiButton } from '../kit/UiButton';
import { Platform } from './Platform';

/** A sound of the configuration; without an address it is silence. */
export interface SoundRef {
  url?: string;
  vol?: number;
}

/** The player's switches, by the keys under which this device keeps them. */
const switches = { music: 'sys_audio', sound: 'sys_sound', vibrate: 'sys_vibrate' } as const;

/** The game's effects, its stack of music, and the player's switches for both and for vibration. */
export class SoundMgr {
  private static readonly _musicList: SoundRef[] = [];
  private static readonly _urlDic = new Map<string, string>();

  static get musicOpened(): boolean {
    return isOn(switches.music);
  }

  static set musicOpened(on: boolean) {
    if (turn(switches.music, on)) SoundMgr.synMusicPlay();
  }

  /** Effects and the clicks of buttons. */
  static get soundOpened(): boolean {
    return isOn(switches.sound);
  }

  static set soundOpened(on: boolean) {
    if (turn(switches.sound, on)) SoundMgr.synBtnClickSound();
  }

  static get vibrateOpened(): boolean {
    return isOn(switches.vibrate);
  }

  static set vibrateOpened(on: boolean) {
    turn(switches.vibrate, on);
  }

  /** Plays what should be heard now: the top of the stack, or the park's own music. */
  static synMusicPlay(): void {
    if (!SoundMgr.musicOpened) {
      Platform.inst.stopMusic();
      return;
    }
    const music: SoundRef | undefined = SoundMgr._musicList.at(-1) ?? Cfg.SoundCfg?.bg;
    if (music?.url) Platform.inst.playMusic(music.url, music.vol || 1);
  }

  /** For a screen with music of its own; `popMusic` when it closes. */
  static pushMusic(music: SoundRef): void {
    SoundMgr._musicList.push(music);
    SoundMgr.synMusicPlay();
  }

  static popMusic(): void {
    if (SoundMgr._musicList.pop()) SoundMgr.synMusicPlay();
  }

  static synBtnClickSound(): void {
    SoundManager.soundMuted = !SoundMgr.soundOpened;
    const click: SoundRef | undefined = Cfg.SystemCfg?.btnClickSound;
    if (!click || !SoundMgr.soundOpened) return;
    UiButton.clickSound = SoundMgr.fmtUrl(click.url ?? '');
    UiButton.clickVolume = click.vol ?? 1;
  }

  static resume(): void {
    if (SoundMgr.musicOpened) Platform.inst.resumeMusic();
  }

  static pause(): void {
    if (SoundMgr.musicOpened) Platform.inst.pauseMusic();
  }

  static playSound(sound: SoundRef | null | undefined): void {
    if (sound?.url && SoundMgr.soundOpened) Platform.inst.playSound(SoundMgr.fmtUrl(sound.url), sound.vol);
  }

  /** The shell plays effects from files of one kind only. */
  static fmtUrl(url: string): string {
    if (!Platform.isNative || !Util.getExt(url)) return url;
    const converted = SoundMgr._urlDic.get(url) ?? `${Util.removeExt(url)}.ogg`;
    SoundMgr._urlDic.set(url, converted);
    return converted;
  }
}

function isOn(key: string): boolean {
  return Platform.inst.getLocalStorage(key, true);
}

/** Answers whether that changed anything. */
function turn(key: string, on: boolean): boolean {
  if (isOn(key) === on) return false;
  Platform.inst.setLocalStorage(key, on);
  return true;
}
