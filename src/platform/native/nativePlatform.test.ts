import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { deviceStore } from '../../engine/host/storage';
import { canDraw } from '../../engine/pixi';
import { replaceCfg } from '../../foundation/Cfg';
import { frameClock } from '../../foundation/FrameClock';
import { Platform } from '../Platform';
import { bannerOwnerSlot, playerSlot } from '../services';
import { Script } from '../standins/Director';
import { pass, quiet, startOn } from '../standins/fixture';
import { type ShellDevice, StandinShell } from '../standins/StandinShell';
import { NativeFuncCaller } from './NativeFuncCaller';
import { TTReport } from './TTReport';

let script: Script;
let shell: StandinShell;

beforeEach(() => {
  quiet();
  script = new Script();
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  replaceCfg(null);
});

/** Starts the game on a device where nobody has played. A run knows one host, and each test is a run of its own. */
function start(os: ShellDevice['os'] | null, appOpenId: unknown = 'abc', device: Partial<ShellDevice> = {}): Platform {
  // Without an `os` the facts still say android, but the globals below become null, so no bridge
  // can be made.
  const facts = { os: os ?? 'android', resolution: '2000*1500', devicename: '', phonemodel: 'P', ...device };
  shell = new StandinShell(script, facts, appOpenId);
  vi.stubGlobal('conch', os && shell.conch);
  vi.stubGlobal('PlatformClass', os && shell);
  // The platform fills this gap, which must not stay for other tests.
  vi.stubGlobal('document', undefined);
  // Both singletons are forgotten before `Platform.inst` is read; otherwise they would keep
  // serving the shell of the test before.
  Object.assign(Platform, { _type: null, _ins: null, channel: 'laya', pkgVer: 0 });
  Object.assign(NativeFuncCaller, { _me: null });
  // A login code left over from another test would be found first, and the shell would not be
  // asked.
  deviceStore.clear();
  startOn({});
  return Platform.inst;
}

/**
 * Arguments of the calls to one method, in order and without its name; an empty list means it was
 * not called.
 */
const called = (method: string) => shell.calls.filter(([name]) => name === method).map(([, ...args]) => args);

// The sizes are sorted, so '2000*1500' gives width 1500 and height 2000. An empty resolution gives
// no width above 0, so the defaults stay: screen 0 by 0, window 375 by 667.
it.each<[string, Partial<ShellDevice>, number[]]>([
  ['the longer side first', {}, [1500, 2000, 1500, 2000]],
  ['the shorter side first', { resolution: '750*1334' }, [750, 1334, 750, 1334]],
  ['nothing useful', { resolution: '' }, [0, 0, 375, 667]],
])('reads a device that tells %s', async (_, device, sizes) => {
  const platform = start('android', 'abc', device);
  const info = platform.getDeviceInfo();
  expect([info.screenWidth, info.screenHeight, info.windowWidth, info.windowHeight]).toEqual(sizes);
  // The device name is empty here, so the model falls back to `phonemodel`.
  expect([info.model, info.safeArea.width, platform.name, platform.real_name]).toEqual([
    'P',
    sizes[2],
    'native',
    'android',
  ]);
  // Code that looks for a page finds one, and nothing tries to draw on it.
  expect([Platform.isAndroid, Platform.isIOS, typeof document, canDraw()]).toEqual([true, false, 'object', false]);
});

describe('The account', () => {
  it.each<[string, ShellDevice['os'], unknown, RegExp]>([
    ['follows the id of the device', 'android', 'abc', /^laya_abc$/],
    ['follows a number, too', 'android', 12345, /^laya_12345$/],
    ['is new where the id is none', 'android', '000 000', /^laya_[0-9a-z]{32}$/],
    ['is new where the id is 0', 'ios', 0, /^laya_[0-9a-z]{32}$/],
  ])('%s', async (_, os, id, expected) => {
    const platform = start(os, id);
    const codes: string[] = [];
    const logIn = () => platform.login(null, (answer) => codes.push(answer!.Code));
    logIn();
    await pass(0.2);
    logIn();
    await pass(0.2);
    // The second login must give the very code of the first, also where that one was newly made.
    expect(codes).toEqual([expect.stringMatching(expected), codes[0]]);
    // Only Android is asked for its version, here 6, and only on iOS does the code also lie in the
    // shell's store.
    expect([Platform.pkgVer, shell.kept.get('code')]).toEqual(os === 'ios' ? [0, codes[0]] : [6, undefined]);
  });

  it('comes back from what the iOS shell has kept', async () => {
    const platform = start('ios');
    shell.kept.set('code', 'laya_kept');
    const done = vi.fn();
    platform.login(null, done);
    await pass(0.2);
    expect(done).toHaveBeenCalledExactlyOnceWith({ Code: 'laya_kept' });
    // The kept code is copied into the game's store, and no device id is asked for, as that would
    // be the way to a new account.
    expect([platform.getLocalStorage('code'), called('getAppOpenID')]).toEqual(['laya_kept', []]);
  });

  it('is made without a shell that answers', async () => {
    const platform = start('android');
    shell.missing.add('getAppOpenID');
    const done = vi.fn();
    platform.login(null, done);
    // No time has passed: a missing method is answered within the call itself.
    expect(done).toHaveBeenCalledTimes(1);
  });

  it('is no new one while the shell stays silent', async () => {
    const platform = start('ios');
    const ask = vi.spyOn(shell, 'callWithBack').mockImplementation(() => {});
    const done = vi.fn();
    platform.login(null, done);
    await pass(11);
    // The inner empty list is one call without an answer. No code may be stored either, or the
    // retry below would find it instead of the kept one.
    expect([done.mock.calls, platform.getLocalStorage('code')]).toEqual([[[]], undefined]);
    ask.mockRestore();
    shell.kept.set('code', 'laya_kept');
    platform.login(null, done);
    await pass(0.2);
    expect(done).toHaveBeenLastCalledWith({ Code: 'laya_kept' });
  });
});

describe('A video', () => {
  // The numbers are values of `VideoAdResult`: 3 for success, 1 for failure, 5 for a video that
  // did not load.
  it.each<[string, Script['ends'], string[], number]>([
    ['watched', {}, [], 3],
    ['skipped', { video: 'closed' }, [], 1],
    ['that breaks', { video: 'none' }, [], 1],
    ['that the shell can not load', {}, ['loadRewardAd'], 5],
    ['that the shell can not show', {}, ['showRewardAd'], 1],
  ])('%s', async (_, ends, missing, result) => {
    const platform = start('android');
    Object.assign(script.ends, ends);
    for (const method of missing) shell.missing.add(method);
    const results: number[] = [];
    platform.createVideoAd((end) => results.push(end)).play('unit');
    // Holds for the missing methods too, which fail at once: `_notify` puts the result off to the
    // next frame.
    expect(results).toEqual([]);
    await pass(0.5);
    expect(results).toEqual([result]);
  });

  it('is answered after a second while ads are off', async () => {
    const platform = start('android');
    replaceCfg({ Occ: { adv: 'all' } } as never);
    const results: number[] = [];
    const video = platform.createVideoAd((end) => results.push(end));
    video.play('unit');
    // The second play finds the timer of the first still running and starts none, so both share
    // one result.
    video.play('unit');
    await pass(1.2);
    expect([results, called('loadRewardAd')]).toEqual([[1], []]);
  });

  // Version 3 has a success after 12 seconds turned into a failure and one after 13 believed;
  // version 2 is believed after a single second.
  it.each<[string, number, number, boolean, boolean]>([
    ['a hasty success of an old shell', 3, 12, true, false],
    ['a slow one', 3, 13, true, true],
    ['one of a shell that is honest', 2, 1, true, true],
    ['a failure', 2, 20, false, false],
  ])('%s', async (_, version, seconds, told, result) => {
    start('android');
    const native = NativeFuncCaller.me;
    shell.version = version;
    native.getASVersion(() => {});
    await pass(0.2);
    vi.spyOn(script, 'decide').mockImplementation(() => {});
    // The clock is set by hand, so the video seems to last exactly `seconds`.
    const now = vi.spyOn(Date, 'now').mockReturnValue(0);
    const done = vi.fn();
    native.showRewardAd(done);
    now.mockReturnValue(seconds * 1000);
    shell.game.showRewardAdResult(told);
    // A late second report, even a success, must not call back again.
    shell.game.showRewardAdResult(true);
    expect(done).toHaveBeenCalledExactlyOnceWith(result);
  });

  it.each<[string, number[], boolean]>([
    ['closed, and then called watched', [1, 2], true],
    ['closed twice', [1, 1], false],
  ])('%s', async (_, states, result) => {
    start('ios');
    const native = NativeFuncCaller.me;
    vi.spyOn(script, 'decide').mockImplementation(() => {});
    const done = vi.fn();
    native.showRewardAd(done);
    for (const state of states) {
      shell.game.videoShowCallback(state, '');
      // Being closed must not settle the video within 0.6 seconds, or 'watched' would come too
      // late in the first case.
      await pass(0.6);
    }
    expect(done).toHaveBeenCalledExactlyOnceWith(result);
  });
});

it('pays for a video that is first called closed, and watched only when the game goes on', () => {
  start('android');
  vi.spyOn(script, 'decide').mockImplementation(() => {});
  const done = vi.fn();
  NativeFuncCaller.me.showRewardAd(done);
  shell.game.videoShowCallback(1, '');
  // One big step stands for the long pause, and must not use up the wait for 'watched' by itself.
  frameClock.step(15_000);
  shell.game.videoShowCallback(2, '');
  expect(done).toHaveBeenCalledExactlyOnceWith(true);
});

it('shows a banner when it has loaded, if it is wanted then', async () => {
  const platform = start('android');
  platform.createBannerAd({ user: null, id: 'a' })!.show();
  expect(called('setBannerVisible')).toEqual([]);
  await pass(0.2);
  const gone = platform.createBannerAd({ user: null, id: 'b' })!;
  gone.show();
  gone.destroy();
  await pass(0.2);
  // The first banner is shown on loading. The second was destroyed while loading, so its success
  // leads to a hide and its `show` never reaches the shell.
  expect(called('setBannerVisible')).toEqual([[true], [false]]);
  const dropBanner = vi.fn();
  bannerOwnerSlot.fill({ dropBanner });
  shell.missing.add('loadBannerAd');
  // This one has already failed when it is destroyed, so its drop a frame later does nothing. Only
  // the banner after it counts.
  platform.createBannerAd({ user: null, id: 'c' })!.destroy();
  platform.createBannerAd({ user: null, id: 'd' });
  expect(dropBanner).not.toHaveBeenCalled();
  await pass(0.1);
  expect(dropBanner).toHaveBeenCalledTimes(1);
});

it.each<[ShellDevice['os'], string]>([
  ['android', 'ttReport'],
  ['ios', 'trackEvent:params:'],
])('reports events to the analytics on %s', async (os, method) => {
  start(os);
  playerSlot.fill({ parkLevel: () => 4 });
  TTReport.me.getItem('money', '金币', undefined, 5);
  // The level comes first, and the undefined `method` vanishes in the JSON.
  expect(called(method)).toEqual([['gt_get_item', '{"lev":4,"item_type":"money","item_name":"金币","item_num":5}']]);
});

it('learns the shop from the Android shell, and hears when the game is left', async () => {
  const platform = start('android');
  NativeFuncCaller.me.initChannelName();
  await pass(0.2);
  expect(Platform.channel).toBe('standin');
  const seen: unknown[] = [];
  platform.onVisible((...args) => seen.push(args));
  platform.onExit(() => seen.push('exit'));
  shell.game.setVisible(false);
  shell.game.setVisible('true');
  shell.game.setVisible(true);
  // Three calls give two notices: 'true' as text and the real true count once together. The exit
  // listener stays silent.
  expect(seen).toEqual([[false], [true]]);
});

it('sends nothing where there is no shell', async () => {
  start(null);
  const answers: unknown[] = [];
  const native = NativeFuncCaller.me;
  native.askChannel((channel) => answers.push(channel));
  native.loadBanner('a', (success) => answers.push(success));
  native.getRequisiteData('code', (data) => answers.push(data));
  native.getASVersion((version) => answers.push(version));
  native.ttReport('event', {});
  // The answers come at once and in the order of the questions, so callers need not wait for a
  // shell that isn't there.
  expect([answers, shell.calls]).toEqual([['laya', false, undefined, 0], []]);
});
