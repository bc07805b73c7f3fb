import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { loader } from '../../engine/load/Loader';
import { replaceCfg } from '../../foundation/Cfg';
import { frameClock } from '../../foundation/FrameClock';
import { HostPlayers } from '../minigame/HostPlayers';
import { Platform } from '../Platform';
import { SoundMgr } from '../SoundMgr';
import { gameServerSlot } from '../services';
import { Script } from '../standins/Director';
import { pass, quiet, startOn } from '../standins/fixture';
import { StandinHost } from '../standins/StandinHost';
import { wxPlatform } from './wxPlatform';

const script = new Script();
const host = new StandinHost('wx', script, { code: 'the code', user: { nickName: '小沃' } });
// The host has to be in place before Platform.inst is read, because the platform is chosen by the
// host object that is found.
startOn({ wx: host });
const platform = Platform.inst as wxPlatform;

const broken = () => {
  throw new Error('broken host');
};

/** The host with other functions in the place of its own. */
function lend(functions: object): void {
  vi.stubGlobal('wx', Object.assign(Object.create(host), functions));
}

const at = (sx: number, sy: number, y = 0) => ({ x: 0, sx, y, sy });

beforeEach(quiet);

afterEach(() => {
  vi.unstubAllGlobals();
  Object.assign(globalThis, { wx: host });
  vi.restoreAllMocks();
  gameServerSlot.fill(null);
  replaceCfg(null);
  // Host and tests share this one script, so its endings are deleted in place. Otherwise a login
  // refused in one test would be refused in the next as well.
  for (const matter of Object.keys(script.ends)) Reflect.deleteProperty(script.ends, matter);
});

it('is chosen where the host has its object', () => {
  expect([platform instanceof wxPlatform, platform.name, platform.codeapi.api]).toEqual([true, 'wx', 'wx/code']);
});

// Whatever the host lacks or breaks, the start has to resolve with true exactly once, and the safe
// area has to be 375 wide even when the host gives no usable record of the device.
it.each<[string, object, number]>([
  ['a whole host', {}, 375],
  ['a host that says nothing of itself', { getSystemInfo: ({ fail }: { fail(): void }) => fail() }, 375],
  [
    'a host with an empty record',
    { getSystemInfo: ({ success }: { success(info: object): void }) => success({}) },
    375,
  ],
  ['a host without a share menu', { showShareMenu: undefined, getUpdateManager: undefined }, 375],
  [
    'a broken host',
    { getUpdateManager: broken, getSystemInfo: broken, showShareMenu: broken, onMemoryWarning: broken, onShow: broken },
    375,
  ],
])('starts on %s', async (_, functions, width) => {
  lend(functions);
  const ready = vi.fn();
  platform.initAsyn().then(ready);
  await pass(0.3);
  expect(ready).toHaveBeenCalledExactlyOnceWith(true);
  expect(platform.getDeviceInfo().safeArea.width).toBe(width);
});

it('bears a host that breaks in what only some features need', () => {
  // The ad object has no onError, so the constructor of wxInterstitialAd throws on it; the
  // platform has to turn that into null.
  lend({ onAudioInterruptionEnd: broken, onShareAppMessage: broken, createInterstitialAd: () => ({}) });
  expect(() => new HostPlayers(1)).not.toThrow();
  expect(() => platform.sharer.setInfoGetter(() => ({ msg: '', imgUrl: '' }))).not.toThrow();
  expect(platform.createInterstitialAd('unit')).toBeNull();
});

// false and 0 are real values and come back as they are, while an empty string and null read back
// as the default.
it.each([
  [false, false],
  [0, 0],
  [{ a: [1] }, { a: [1] }],
  ['', 'default'],
  [null, 'default'],
])('keeps %j, and reads back %j', (value, read) => {
  platform.setLocalStorage('key', value);
  expect(platform.getLocalStorage('key', 'default')).toEqual(read);
});

it.each<[string, object]>([
  ['refuses everything', { setStorageSync: broken, getStorageSync: broken, removeStorageSync: broken }],
  ['takes nothing new', { setStorageSync: broken }],
])('keeps for this run what belongs into a store that %s', (_, functions) => {
  platform.setLocalStorage('key', 'old');
  lend(functions);
  // The write fails, yet the new value has to win below over the 'old' that the host's store may
  // still hold.
  expect(platform.setLocalStorage('key', 'new')).toBe(false);
  SoundMgr.vibrateOpened = false;
  expect([platform.getLocalStorage('key'), SoundMgr.vibrateOpened]).toEqual(['new', false]);
  // Removal must also drop the values held for this run, or the last read would find 'new' instead
  // of the default.
  for (const key of ['key', 'sys_vibrate']) platform.removeLocalStorage(key);
  expect(platform.getLocalStorage('key', 'default')).toBe('default');
});

// done hears false when the host lacks setStorage, when the call throws, and when the failure
// comes 200 ms later, still within the 0.3 seconds waited.
it.each<[boolean, object]>([
  [true, {}],
  [false, { setStorage: undefined }],
  [false, { setStorage: broken }],
  [false, { setStorage: ({ fail }: { fail(): void }) => frameClock.later(200, fail) }],
])('tells %s for whether a large value is kept', async (isKept, functions) => {
  lend(functions);
  const done = vi.fn();
  platform.setLocalStorageAsync('large', { a: 1 }, done);
  await pass(0.3);
  expect(done).toHaveBeenCalledExactlyOnceWith(isKept);
});

describe('answers once', () => {
  const logIn = (func: (...answer: unknown[]) => void) => platform.login(null, func);
  const check = (func: (valid: boolean) => void) => platform.checkSession(null, func);
  const ask = (func: (yes: boolean) => void) => platform.showSystemMessage('m', null, null, null, null, func);
  // Reports both a success and a failure. Only the first may reach the caller, so the row that
  // uses it expects a single call with 'first'.
  const twice = ({ success, fail }: { success(code: object): void; fail(): void }) => {
    success({ code: 'first' });
    fail();
  };

  // The last column holds the arguments of that single call. A login that is refused or breaks
  // calls back with none, whereas a session or a question that fails answers false.
  it.each<[string, (func: () => void) => void, object, Script['ends'], unknown[]]>([
    ['a login', logIn, {}, {}, [{ Code: 'the code' }]],
    ['a refused login', logIn, {}, { login: 'failed' }, []],
    ['a login that breaks', logIn, { login: broken }, {}, []],
    ['a login that ends twice', logIn, { login: twice }, {}, [{ Code: 'first' }]],
    ['a session', check, {}, {}, [true]],
    ['a session that has ended', check, { checkSession: ({ fail }: { fail(): void }) => fail() }, {}, [false]],
    ['a question', ask, {}, {}, [true]],
    ['a question with no', ask, {}, { confirm: 'no' }, [false]],
    ['a question without a box', ask, { showModal: undefined }, {}, [false]],
    ['a box that breaks', ask, { showModal: broken }, {}, [false]],
  ])('%s', async (_, question, functions, ends, answer) => {
    lend(functions);
    Object.assign(script.ends, ends);
    const func = vi.fn();
    question(func);
    await pass(0.2);
    expect(func).toHaveBeenCalledExactlyOnceWith(...answer);
  });

  it('with no for the session of any build but the public one, without asking', () => {
    gameServerSlot.fill({ isReleaseBuild: () => false });
    lend({ checkSession: broken });
    const func = vi.fn();
    check(func);
    // Checked without letting time pass, so the answer has to come within the call itself.
    expect(func).toHaveBeenCalledExactlyOnceWith(false);
  });
});

it('tells the game what the host tells', async () => {
  const heard: unknown[] = [];
  // Each start listens anew.
  host.offAll();
  // Not awaited: the listeners are registered during the call, before the start has finished.
  platform.initAsyn();
  platform.onVisible((visible, info) => heard.push(visible, info?.scene));
  platform.onTouchEnd((touch) => heard.push(touch));
  platform.onAudioInterruptionEnd(() => heard.push('sound'));
  host.tellVisible(false);
  host.tellVisible(true);
  host.event('touchEnd', { changedTouches: [] });
  host.event('audioInterruptionEnd');
  // Each change of visibility pushes two entries, the flag and the scene, so two changes make the
  // first four.
  expect(heard).toEqual([false, 1001, true, 1001, { changedTouches: [] }, 'sound']);
});

it('leaves music alone that is on already, and goes on with paused music', () => {
  // Gives the music a resource at once, so that nothing has to be loaded.
  vi.spyOn(loader, 'getRes').mockImplementation((url) => ({ duration: 0, url }));
  platform.playMusic('http://a/park.mp3', 0.7);
  platform.playMusic('http://a/park.mp3', 0.5);
  // The second call asked for 0.5, but for music that is already on it changes nothing, not even
  // the volume.
  expect(host.audios).toMatchObject([{ src: 'http://a/park.mp3', playing: true, loop: true, volume: 0.7 }]);
  platform.pauseMusic();
  expect(host.audios[0].playing).toBe(false);
  platform.playMusic('http://a/park.mp3', 1);
  expect(host.audios).toMatchObject([{ playing: true }]);
  platform.playMusic('http://a/fight.mp3', 1);
  // Matching against an array also checks its length, so the second piece must not leave another
  // player behind.
  expect(host.audios).toMatchObject([{ src: 'http://a/fight.mp3', playing: true }]);
  platform.stopMusic();
  expect(host.audios[0].playing).toBe(false);
});

it('goes on without a host that stays silent', async () => {
  const silent = () => {};
  lend({ getSystemInfo: silent, showShareMenu: silent, login: silent });
  const started = vi.fn();
  const loggedIn = vi.fn();
  platform.initAsyn().then(started);
  platform.login(null, loggedIn);
  // Long enough for the platform's own time limits to run out: the start then resolves with true,
  // and the login calls back without arguments, as a refused one does.
  await pass(25);
  expect([started.mock.calls, loggedIn.mock.calls]).toEqual([[[true]], [[]]]);
});

it('places a banner anew where it was', async () => {
  replaceCfg({ AdvCfg: { Banner: { interval: { refresh: 60 } } } } as never);
  // As wide as the screen and 100 high, with the middle of its bottom edge on the middle of the
  // screen's bottom edge. The top at 567 and the height of 100 add up to 667.
  const location = { size: at(1, 0, 100), pivot: at(0.5, 1), pos: at(0.5, 1) };
  const banner = platform.createBannerAd({ user: null, id: 'unit', location })!;
  await pass(0.5);
  // A copy, since a comparison with the live object would prove nothing if adjust changed that
  // object in place.
  const style = { ...host.banners[0].style };
  expect([style.top, style.realHeight]).toEqual([567, expect.closeTo(100)]);
  // Repeated, because an error that shifts the banner a little each time would add up.
  for (let i = 0; i < 3; i += 1) {
    banner.adjust({ user: null, id: 'unit', location });
    await pass(0.5);
    expect(host.banners[0].style).toEqual(style);
  }
});

it('gathers requests for a collection', async () => {
  const triggerGC = vi.fn();
  lend({ triggerGC });
  platform.triggerGC();
  await pass(0.2);
  platform.triggerGC();
  await pass(0.2);
  // Two requests 0.2 seconds apart have led to one collection.
  expect(triggerGC).toHaveBeenCalledTimes(1);
  platform.triggerGC();
  platform.triggerGC(0);
  await pass(0.5);
  // The second pair adds one more, so four requests make two collections in all.
  expect(triggerGC).toHaveBeenCalledTimes(2);
});

it.each<[object, boolean]>([
  [{ left: 280, top: 24, width: 87, height: 32 }, true],
  [{ left: 280, top: 0, width: 87, height: 32 }, false],
])('believes a menu button at %j: %s', (place, isBelieved) => {
  lend({ getMenuButtonBoundingClientRect: () => place });
  // A top of 24 comes back as y. A button at the very top, at 0, is not believed, and no y can be
  // read.
  expect(platform.getMenuButtonBoundingClientRect()?.y).toBe(isBelieved ? 24 : undefined);
});

// Up to 2.2.9 the host's report decides, so two sent shares both succeed. From 2.3.0 on the policy
// decides: the first sent share counts, the second is refused, and ForceShareFailNum rises to 1.
// Cancelled shares fail on either side and leave that count at 0.
it.each<[string, string, Script['ends'], boolean[], number]>([
  ['2.2.9', 'sent', {}, [true, true], 0],
  ['2.2.9', 'back at once', { share: 'back' }, [false, false], 0],
  ['2.2.9', 'cancelled', { share: 'cancelled' }, [false, false], 0],
  ['2.3.0', 'sent', {}, [true, false], 1],
  ['2.3.0', 'cancelled', { share: 'cancelled' }, [false, false], 0],
])('base library %s, two shares %s', async (SDKVersion, _, ends, outcomes, forced) => {
  host.manners.reportsShares = SDKVersion === '2.2.9';
  host.manners.device = { SDKVersion };
  // ForceShareFailNum lives in the local store, so a count left by an earlier row would spoil this
  // one.
  platform.clearLocalStorage();
  // Starts again so that the device record with this row's version is read; the sharer compares
  // that version.
  platform.initAsyn();
  await pass(0.3);
  Object.assign(script.ends, ends);
  replaceCfg({ SharePolicyCfg: { failTime: 3, sucRate: 100, sucFailNum: 9 } } as never);
  const got: boolean[] = [];
  for (let i = 0; i < 2; i += 1) {
    platform.sharer.do({ msg: 'card', imgUrl: '' }).then((success) => got.push(success));
    await pass(5);
  }
  expect([got, platform.getLocalStorage('ForceShareFailNum', 0)]).toEqual([outcomes, forced]);
});

it('offers a version that the host has ready', async () => {
  const manager = { onCheckForUpdate: vi.fn(), onUpdateReady: vi.fn(), applyUpdate: vi.fn() };
  const offerUpdate = vi.fn();
  gameServerSlot.fill({ offerUpdate });
  lend({ getUpdateManager: () => manager });
  platform.initAsyn();
  // Plays the host's part by calling the listener that the platform registered. Nothing is awaited
  // before it, since updates are watched from the first step of the start.
  manager.onUpdateReady.mock.calls[0][0]();
  expect(offerUpdate).toHaveBeenCalledExactlyOnceWith(manager);
});

it('puts a card into the menu of the host', () => {
  platform.sharer.setInfoGetter(() => ({ msg: 'card', imgUrl: 'a.png', userData: { a: 1, b: 'x' } }));
  // The user data becomes the query of the card, its pairs joined in the order of the keys.
  expect(host.menuCard?.()).toEqual({ title: 'card', imageUrl: 'a.png', query: 'a=1&b=x' });
});

it('shows ads between screens, and passes on why one was not shown', async () => {
  const ends: unknown[] = [];
  const show = () =>
    platform
      .createInterstitialAd('unit')
      ?.show()
      .then(
        () => ends.push('shown'),
        (error) => ends.push(error),
      );
  show();
  lend({ createInterstitialAd: () => ({ onError() {}, show: () => Promise.reject('no ad') }) });
  show();
  lend({ createInterstitialAd: undefined });
  show();
  await pass(0.1);
  // Three calls leave two ends: the reason of the second arrives unchanged, and the third gets
  // null for an ad, so its chain stops before show.
  expect(ends).toEqual(['shown', 'no ad']);
});

it('sends cloud values with their version, and copies records as JSON', () => {
  const setUserCloudStorage = vi.fn();
  const setClipboardData = vi.fn();
  lend({ setUserCloudStorage, setClipboardData });
  replaceCfg({ SystemCfg: { versionCode: 7 } } as never);
  gameServerSlot.fill({ isTestBuild: () => true });
  platform.setUserCloudStorage('score', '5');
  // The version goes along as a second pair, turned from the number 7 into text, under a key that
  // here belongs to a test build.
  expect(setUserCloudStorage.mock.calls[0][0].KVDataList).toEqual([
    { key: 'score', value: '5' },
    { key: 'vc_test', value: '7' },
  ]);
  // Records and numbers are copied as text. null is refused with false and never reaches the host,
  // which leaves two calls for three values.
  expect([{ a: 1 }, 12, null].map((value) => platform.copy2clipboard(value))).toEqual([true, true, false]);
  expect(setClipboardData.mock.calls.map(([{ data }]) => data)).toEqual(['{"a":1}', '12']);
});
