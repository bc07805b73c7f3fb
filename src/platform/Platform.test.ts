/*
 * Checks how the host is recognised from its globals, then drives the browser's `Platform` through
 * storage, login, ads, dialogs and profile, and last the music and effects that `SoundMgr` sends
 * through it. One `Platform` serves all these tests, because `init` keeps the first instance. Its
 * exit callback, login code and profile therefore outlive a test, while stored values, mocks,
 * slots and config are reset around each one.
 */
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { deviceStore } from '../engine/host/storage';
import { SoundManager } from '../engine/sound/SoundManager';
import { AppSetting } from '../foundation/AppSetting';
import { replaceCfg } from '../foundation/Cfg';
import { frameClock } from '../foundation/FrameClock';
import { clockStoreSlot, TimeUtil } from '../foundation/TimeUtil';
import { findPlatformType, PlatformType } from './host';
import { Platform } from './Platform';
import { SoundMgr } from './SoundMgr';
import { noticeSlot } from './services';

describe('findPlatformType', () => {
  it.each<[string[], number]>([
    [['tt', 'wx'], PlatformType.TT],
    [['qq', 'wx'], PlatformType.QQPro],
    [['wx'], PlatformType.WX],
    [['conch'], PlatformType.Native],
    [['FBInstant'], PlatformType.FB],
    [[], PlatformType.Web],
  ])('%j is %i', (names, type) => {
    expect(findPlatformType(Object.fromEntries(names.map((name) => [name, {}])))).toBe(type);
  });
});

describe('Platform in a browser', () => {
  const policy = { createRankPolicy: () => null };
  // A function, because `Platform.inst` is still null while the tests are being collected;
  // `beforeAll` fills it later.
  const platform = (): Platform => Platform.inst;

  beforeAll(() => Platform.init(policy));

  beforeEach(() => {
    vi.spyOn(console, 'log').mockImplementation(() => {});
    platform().clearLocalStorage();
  });

  afterEach(() => {
    // Restores spied methods and getters only; the slots and the config are module-wide and have
    // to be emptied separately.
    vi.restoreAllMocks();
    noticeSlot.fill(null);
    clockStoreSlot.fill(null);
    replaceCfg(null);
  });

  it('counts a hidden page as left, since it may never be shown again', () => {
    const page = Object.assign(new EventTarget(), { hidden: true });
    // The stub must stand before the first `onExit`, since the platform starts listening only when
    // it has no exit callback yet. The second `onExit` merely replaces the callback, so hiding the
    // page reports 'now' alone, and showing it again reports nothing.
    vi.stubGlobal('document', page);
    const left = vi.fn();
    platform().onExit(() => left('before'));
    platform().onExit(() => left('now'));
    page.dispatchEvent(new Event('visibilitychange'));
    page.hidden = false;
    page.dispatchEvent(new Event('visibilitychange'));
    expect(left.mock.calls).toEqual([['now']]);
    vi.unstubAllGlobals();
  });

  it('is made once', () => {
    const first = Platform.inst;
    // `init` assigns with `??=`, so this second policy is dropped without building another
    // platform.
    Platform.init({ createRankPolicy: () => undefined });
    expect([Platform.inst === first, first.policy === policy, first.name, first.real_name]).toEqual([
      true,
      true,
      'laya',
      'laya',
    ]);
  });

  // The falsy values matter here: a reader that tested for truth would hand back 'default' instead
  // of the stored 0, '' or null.
  it.each([[true], [0], [''], [null], [{ a: [1] }]])('keeps %j on the device', (value) => {
    platform().setLocalStorage('key', value);
    expect(platform().getLocalStorage('key', 'default')).toEqual(value);
  });

  it('tells what was never written from what is unreadable', () => {
    platform().setLocalStorage('absent', undefined);
    deviceStore.write('foreign', 'plain text');
    const read = (key: string): unknown => platform().getLocalStorage(key, 'default');
    // The fallback is only for a key that was never written. A stored `undefined` and text without
    // the envelope both read as `undefined`.
    expect([read('never'), read('absent'), read('foreign')]).toEqual(['default', undefined, undefined]);
    platform().setLocalStorage('sys_audio', true);
    expect(deviceStore.read('sys_audio')).toBe('{"type":"boolean","value":true}');
  });

  it('lets the clock of a test build see a new offset at once', () => {
    vi.spyOn(AppSetting, 'isTest', 'get').mockReturnValue(true);
    clockStoreSlot.fill({
      getValue: (key, fallback) => platform().getLocalStorage(key, fallback),
      setValue: (key, value) => platform().setLocalStorage(key, value),
    });
    const before = TimeUtil.seconds;
    platform().setLocalStorage('TimeOffset', 3600);
    // Each write or removal through the platform calls `TimeUtil.storeChanged`, so the hour of
    // offset counts without waiting for a later reading of the store.
    expect(TimeUtil.seconds - before).toBeCloseTo(3600);
    platform().removeLocalStorage('TimeOffset');
    expect(TimeUtil.seconds).toBe(before);
  });

  it('knows a browser by one long code', () => {
    const sessions: boolean[] = [];
    const codes: string[] = [];
    // The first round finds no stored code, so the session is invalid and `login` stores one; the
    // second round finds that code and reuses it.
    for (let i = 0; i < 2; i += 1) {
      platform().checkSession(null, (valid) => sessions.push(valid));
      platform().login(null, (answer) => codes.push(answer!.Code));
    }
    expect(sessions).toEqual([false, true]);
    expect(codes[0]).toMatch(/^laya_[0-9a-z]{32}$/);
    expect(codes[1]).toBe(codes[0]);
    // The nickname is the first eight characters of the code, 'laya_' and three more. Outside a
    // test build, and with no 'province' stored, the province is the fixed one.
    expect([platform().playerInfo.nickName, platform().playerInfo.province]).toEqual([codes[0].slice(0, 8), '本省']);
  });

  it('hands out records that the caller may change', () => {
    // Writes into one answer and then asks again: the records are built per call, so neither
    // change shows. The safe area follows the 375 by 667 window, not the 720 by 1280 screen.
    platform().getDeviceInfo().safeArea.left = 9;
    platform().getLaunchInfo().query['a'] = 'b';
    expect(platform().getDeviceInfo().safeArea).toEqual({
      left: 0,
      right: 375,
      top: 0,
      bottom: 667,
      width: 375,
      height: 667,
    });
    expect(platform().getLaunchInfo()).toEqual({ scene: 0, query: {} });
  });

  it('plays no videos, but answers as if: failure, cancel, success', () => {
    const results: number[] = [];
    const video = platform().createVideoAd((result) => results.push(result));
    for (let i = 0; i < 4; i += 1) {
      video.play('id');
      // Eight plays give four results, one for each step of the frame clock, so a second play
      // before the step adds none. The fourth result starts the cycle again.
      video.play('id');
      frameClock.step(16);
    }
    expect(results).toEqual([1, 2, 3, 1]);
  });

  it('asks the player through the game', () => {
    const answers: boolean[] = [];
    const ask = (): void => platform().showSystemMessage('m', 't', 'yes', 'no', null, (answer) => answers.push(answer));
    ask();
    // The first question met an empty slot and counted as a no. This notice confirms only if
    // message, title and confirm text arrive in their places; the cancel text is not passed on.
    noticeSlot.fill({ askYesNo: (message, title, confirm, done) => done(`${message}${title}${confirm}` === 'mtyes') });
    ask();
    expect(answers).toEqual([false, true]);
  });

  it('tells a profile to all who wait, each time', () => {
    const { playerInfo } = platform();
    const heard: unknown[] = [];
    const waiter = (profile: { nickName: string }, fromTap: boolean): unknown => heard.push(profile.nickName, fromTap);
    // Tells the profile synchronously, so the waiter is called at once with `fromTap` false and
    // never queued. That is why `offGetInfo` finds nothing to remove.
    platform().initAsyn();
    playerInfo.onGetInfo(waiter);
    expect([heard, playerInfo.offGetInfo(waiter)]).toEqual([['layauser', false], false]);
  });

  describe('SoundMgr', () => {
    // Has no volume of its own: music then plays at 1, while an effect passes `undefined` on and
    // leaves the default to `Platform.playSound`.
    const A = { url: 'a.mp3' };
    const B = { url: 'b.mp3', vol: 0.3 };
    let heard: string[];

    beforeEach(() => {
      heard = [];
      replaceCfg({ SoundCfg: { bg: { url: 'bg.mp3' } } } as never);
      // All three spies write to one list, so the order of starts and stops can be compared as
      // well.
      vi.spyOn(platform(), 'playMusic').mockImplementation((url, volume) => void heard.push(`${url} ${volume}`));
      vi.spyOn(platform(), 'stopMusic').mockImplementation(() => void heard.push('stop'));
      vi.spyOn(platform(), 'playSound').mockImplementation((url, volume) => void heard.push(`${url} ${volume}`));
    });

    // Four pops meet three pushes, so the stack runs empty and the configured background music is
    // heard at the end as at the start. B is pushed while music is off and sounds only once it is
    // on again.
    it('keeps a stack of music, and plays its top while music is on', () => {
      SoundMgr.popMusic();
      SoundMgr.synMusicPlay();
      SoundMgr.pushMusic(A);
      SoundMgr.musicOpened = true;
      SoundMgr.musicOpened = false;
      SoundMgr.pushMusic(B);
      SoundMgr.musicOpened = true;
      SoundMgr.pushMusic({});
      SoundMgr.popMusic();
      SoundMgr.popMusic();
      SoundMgr.popMusic();
      expect(heard).toEqual(['bg.mp3 1', 'a.mp3 1', 'stop', 'stop', 'b.mp3 0.3', 'b.mp3 0.3', 'a.mp3 1', 'bg.mp3 1']);
    });

    it('plays effects and clicks while they are on', () => {
      SoundMgr.playSound(B);
      SoundMgr.playSound({});
      SoundMgr.soundOpened = false;
      SoundMgr.playSound(A);
      expect(SoundManager.soundMuted).toBe(true);
      // Turned on again for the next steps and for later tests too, as restoring mocks does not
      // reset this switch.
      SoundMgr.soundOpened = true;
      SoundMgr.playSound(A);
      expect([heard, SoundManager.soundMuted]).toEqual([['b.mp3 0.3', 'a.mp3 undefined'], false]);
    });

    it('asks the shell for files of its kind', () => {
      vi.spyOn(Platform, 'isNative', 'get').mockReturnValue(true);
      // Only an extension of the last path part is replaced: the dot in 'a.b/c' belongs to a
      // folder. `fmtUrl` is passed detached, so it must work without `this`.
      expect(['a/b.mp3', 'a/b', 'a.b/c'].map(SoundMgr.fmtUrl)).toEqual(['a/b.ogg', 'a/b', 'a.b/c']);
    });
  });
});
