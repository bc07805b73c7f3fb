/*
 * Runs SoundManager against a made-up audio output that keeps the voices now heard in `sounding`,
 * so a case checks what plays by reading that list. Time moves when a case steps `frameClock`, and
 * the loader is stubbed to have a clip at hand unless a case says otherwise. All cases share one
 * SoundManager, so what they set on it has to be put back afterwards.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { frameClock } from '../../foundation/FrameClock';
import { Handler } from '../../foundation/Handler';
import { type AudioOut, setAudioOut, type VoiceOptions } from '../host/audio';
import { loader } from '../load/Loader';
import { SoundManager } from './SoundManager';

/** What sounds at this moment, and how. */
let sounding: VoiceOptions[];
let out: AudioOut & { awake: boolean };

beforeEach(() => {
  sounding = [];
  out = {
    awake: true,
    onWake: null,
    decode: () => {},
    play(_clip, options) {
      // The voice must be in the list: for an absent one `indexOf` gives -1, and `splice` would
      // take out the last voice instead.
      const silence = () => void sounding.splice(sounding.indexOf(voice), 1);
      const resume = (volume: number) => void sounding.push(Object.assign(voice, { volume }));
      const voice = { ...options, pause: silence, resume, stop: silence };
      sounding.push(voice);
      return voice;
    },
  };
  setAudioOut(out);
  vi.spyOn(loader, 'getRes').mockReturnValue({ duration: 1 });
  vi.spyOn(console, 'log').mockImplementation(() => {});
  // Beyond every window, so that no case feels the starts of the one before.
  frameClock.step(60_000);
});

afterEach(() => {
  SoundManager.stopMusic();
  SoundManager.stopAllSound();
  // With both limits at 0, the first case still meets a limit of six starts in 3000 ms.
  Object.assign(SoundManager, { trafficCtrlDur: 0, trafficCtrlNum: 0, effectTypes: null });
  Object.assign(SoundManager, { soundMuted: false, soundVolume: 1 });
  setAudioOut();
  vi.restoreAllMocks();
});

const play = (count: number) => Array.from({ length: count }, () => SoundManager.playSound('a.wav') !== null);

it('refuses the seventh start within three seconds', () => {
  expect(play(7)).toEqual([true, true, true, true, true, true, false]);
  expect(console.log).toHaveBeenCalledExactlyOnceWith('audio ctrled', 6);
  frameClock.step(2999);
  expect(play(1)).toEqual([false]);
  frameClock.step(1);
  expect(play(1)).toEqual([true]);
});

it('counts music without refusing it, and nothing that plays for other reasons', () => {
  // Two starts a second: the muted and the unsupported ones leave room for one effect, then two
  // pieces of music bring the count to three. Had music not counted, the effect at 999 ms would be
  // let through.
  SoundManager.trafficCtrlNum = 2;
  SoundManager.trafficCtrlDur = 1;
  SoundManager.soundMuted = true;
  play(3);
  SoundManager.soundMuted = false;
  SoundManager.playSound('');
  SoundManager.effectTypes = ['ogg'];
  play(3);
  SoundManager.effectTypes = null;
  expect(play(1)).toEqual([true]);
  expect(SoundManager.playMusic('x.wav')).not.toBeNull();
  expect(SoundManager.playMusic('y.wav')).not.toBeNull();
  expect(sounding.map((voice) => voice.endless)).toEqual([false, true]);
  frameClock.step(999);
  expect(play(1)).toEqual([false]);
});

it('keeps the music asked for before the first tap, and drops effects', () => {
  out.awake = false;
  // Replaces the first music while both wait, so waking brings one voice, not two.
  SoundManager.playMusic('first.wav');
  SoundManager.playMusic('second.wav');
  expect(play(1)).toEqual([false]);
  expect(sounding).toHaveLength(0);
  out.awake = true;
  out.onWake?.();
  expect(sounding).toHaveLength(1);
});

it('begins the music that is still wanted when the network is back', () => {
  vi.spyOn(loader, 'getRes').mockReturnValue(null);
  let isOnline = false;
  const load = vi
    .spyOn(loader, 'load')
    .mockImplementation((_, done) => done!.runWith([isOnline ? { duration: 1 } : null]));
  SoundManager.playMusic('park.mp3');
  SoundManager.playMusic('battle.mp3');
  isOnline = true;
  // Both loads have failed by now; only the music asked for last is loaded again.
  frameClock.step(5000);
  expect([sounding.length, load.mock.calls.map(([url]) => url)]).toEqual([1, ['park.mp3', 'battle.mp3', 'battle.mp3']]);
});

it('leaves out an effect whose file comes too late', () => {
  vi.spyOn(loader, 'getRes').mockReturnValue(null);
  const load = vi.spyOn(loader, 'load').mockReturnValue();
  // 200 ms is within the 700 that Channel allows an effect, 2000 ms is not.
  for (const wait of [200, 2000]) {
    SoundManager.playSound('a.wav');
    frameClock.step(wait);
    load.mock.lastCall![1]!.runWith([{ duration: 1 }]);
  }
  expect(sounding).toHaveLength(1);
});

it('plays as often as asked, then calls the end handler once', () => {
  const complete = vi.fn();
  SoundManager.playSound('a.wav', 2, Handler.create(null, complete), 0.5);
  expect(sounding[0].from).toBe(0.5);
  // Taken off the list before it ends, because `ended` starts the second round at once and that
  // voice must become the first entry.
  sounding.shift()!.ended();
  expect(sounding[0].from).toBe(0);
  expect(complete).not.toHaveBeenCalled();
  sounding.shift()!.ended();
  expect([sounding.length, complete.mock.calls.length]).toEqual([0, 1]);
});

it('continues paused music, as loud as it was set meanwhile', () => {
  const music = SoundManager.playMusic('a.wav')!;
  const [voice] = sounding;
  music.pause();
  music.pause();
  expect(sounding).toHaveLength(0);
  // A paused channel only remembers the volume and hands it to the voice on resuming.
  music.volume = 0.4;
  music.resume();
  // Must not resume the voice again, or the list would hold it twice.
  music.resume();
  expect(sounding).toEqual([voice]);
  expect(voice.volume).toBe(0.4);
});

it('gives a new effect volume to effects that are playing and to later ones, not to music', () => {
  SoundManager.playMusic('m.wav');
  SoundManager.playSound('a.wav');
  SoundManager.setSoundVolume(0.3);
  SoundManager.playSound('b.wav');
  // With a name, only that sound changes: a.wav stays at 0.3.
  SoundManager.setSoundVolume(0.1, 'b.wav');
  expect(sounding.map((voice) => voice.volume)).toEqual([1, 0.3, 0.1]);
});

it('plays a frequent sound in turns of its takes', () => {
  SoundManager.setTakes([['coin.wav', 'coin_2.wav']]);
  const heard = [1, 2, 3].map(() => SoundManager.playSound('coin.wav')!.url);
  // Cleared here because `afterEach` doesn't reset the takes.
  SoundManager.setTakes();
  expect(heard).toEqual(['coin.wav', 'coin_2.wav', 'coin.wav']);
});
