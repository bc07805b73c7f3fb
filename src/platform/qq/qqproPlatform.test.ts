/*
 * Runs the QQ platform against one `StandinHost` and checks storage, coming and going, shares and
 * banners through the platform's own methods. Host and platform are made once and serve all tests,
 * so the hooks around each test reset what would carry over. Tests steer the host by `manners` and
 * `tellVisible`, let time go by with `pass`, then compare what callers were answered and what the
 * host recorded.
 */
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppSetting, DebugLevel } from '../../foundation/AppSetting';
import { replaceCfg } from '../../foundation/Cfg';
import { setRandomSource } from '../../foundation/random';
import { Platform } from '../Platform';
import { gameServerSlot } from '../services';
import { Script } from '../standins/Director';
import { pass, quiet, startOn } from '../standins/fixture';
import { StandinHost } from '../standins/StandinHost';

const script = new Script();
const host = new StandinHost('qq', script);
// One host under both names: the platform's constructor looks for the global `qq` to hear of
// returns, so it must be there before the platform is made.
startOn({ wx: host, qq: host });
const platform = Platform.inst;

beforeAll(() => {
  quiet();
  // Once for all tests, since each call subscribes to the host's `onShow` and `onHide` again.
  platform.initAsyn();
});

beforeEach(() => {
  quiet();
  // The count of share successes is stored, and a run left by one case would change the outcomes
  // of the next.
  platform.clearLocalStorage();
});

afterEach(() => {
  vi.restoreAllMocks();
  setRandomSource();
  replaceCfg(null);
  gameServerSlot.fill(null);
  AppSetting.innerDebugLevel = DebugLevel._Auto;
});

it('keeps texts that tell what kind of value they hold', () => {
  // Falsy values must come back as themselves; the fallback is for keys that were never written.
  for (const value of [0, false, '', null, { a: [1] }]) {
    platform.setLocalStorage('key', value);
    expect(platform.getLocalStorage('key', 'default')).toEqual(value);
  }
  expect(host.getStorageSync('key')).toBe('{"type":"object","value":{"a":[1]}}');
  expect(platform.getLocalStorage('other', 'default')).toBe('default');
  vi.spyOn(host, 'setStorageSync').mockImplementation(() => {
    throw new Error('full');
  });
  expect(() => platform.setLocalStorage('key', 1)).not.toThrow();
});

it('knows how the player came back, and reports each leaving once', () => {
  const reportHide = vi.fn();
  gameServerSlot.fill({ reportHide });
  host.tellVisible(false);
  expect(reportHide).toHaveBeenCalledTimes(1);
  platform.onVisible(() => {});
  // No return lies between the two leavings, so this one isn't reported.
  host.tellVisible(false);
  expect(reportHide).toHaveBeenCalledTimes(1);
  host.manners.launch = { scene: 1022 };
  host.tellVisible(true);
  // Changes nothing for the platform, which keeps what `onShow` handed over at the return and
  // prefers it.
  host.manners.launch = { scene: 1 };
  expect(platform.getLaunchInfo().scene).toBe(1022);
});

describe('A share', () => {
  const policy = { failTime: 3, sucRate: 100, sucFailNum: 9 };

  /** Shares, and comes back after so many seconds. */
  async function share(away: number): Promise<[boolean, number | undefined] | null> {
    let outcome: [boolean, number | undefined] | null = null;
    platform.sharer.do({ msg: 'card', imgUrl: '' }).then((success, result) => {
      outcome = [success, result?.shareDur && Math.round(result.shareDur)];
    });
    await pass(away);
    host.tellVisible(true);
    // Without an answer by now the outcome stays null, which matches no expected boolean.
    await pass(0.3);
    return outcome;
  }

  beforeEach(() => {
    // The player comes back when the test says so.
    vi.spyOn(host, 'shareAppMessage').mockImplementation(() => {});
  });

  it.each<[string, object, number[], boolean[]]>([
    [
      'counts, but not twice in a row at first',
      {},
      [5, 5, 5, 5, 5, 5, 5],
      [true, false, true, false, true, true, true],
    ],
    ['fails when the player is back too soon', {}, [1, 5, 1, 5], [false, true, false, true]],
    [
      'fails after a run of successes',
      { sucFailNum: 1 },
      [5, 5, 5, 5, 5, 5, 5],
      [true, false, true, false, true, false, true],
    ],
    ['never counts where no run is allowed', { sucFailNum: 0 }, [5, 5], [false, false]],
    [
      'may fail by chance after a success',
      { sucRate: 40 },
      [5, 5, 5, 5, 5, 5, 5],
      [true, false, true, false, true, false, true],
    ],
  ])('%s', async (_, own, aways, outcomes) => {
    replaceCfg({ SharePolicyCfg: { ...policy, ...own } } as never);
    // Fixes the chance at one half. The sixth share shows the effect: it counts with a `sucRate`
    // of 100 and fails with 40.
    setRandomSource(() => 0.5);
    const got: unknown[] = [];
    for (const away of aways) got.push((await share(away))?.[0]);
    expect(got).toEqual(outcomes);
  });

  it('counts at once under review', async () => {
    replaceCfg({ SharePolicyCfg: policy } as never);
    AppSetting.innerDebugLevel = DebugLevel.Review;
    // One second is less than `failTime`, yet counts at this level.
    expect(await share(1)).toEqual([true, 1]);
  });

  it('that is followed by another one has failed, and a broken host fails at once', async () => {
    replaceCfg({ SharePolicyCfg: policy } as never);
    const ends: unknown[] = [];
    const card = { msg: 'card', imgUrl: '' };
    platform.sharer.do(card).then((success) => ends.push(success));
    platform.sharer.do(card).then((success) => ends.push(success));
    // Checked without waiting: the second request ends the first within the call.
    expect(ends).toEqual([false]);
    vi.spyOn(host, 'shareAppMessage').mockImplementation(() => {
      throw new Error('broken host');
    });
    platform.sharer.do(card).then((success) => ends.push(success));
    // Two more at once: the third request ends the second, then fails itself as the host throws.
    expect(ends).toEqual([false, false, false]);
    host.tellVisible(true);
    await pass(0.3);
    expect([ends.length, platform.getLocalStorage('ShareSucNum', 0)]).toEqual([3, 0]);
  });
});

describe('Banners', () => {
  const place = { x: 0, sx: 0.5, y: 0, sy: 1 };
  const location = { size: { x: 0, sx: 1, y: 104, sy: 0 }, pivot: place, pos: place };
  const request = (id: string) => ({ user: null, id, location });

  beforeEach(() => {
    host.banners.length = 0;
    replaceCfg({ AdvCfg: { Banner: { interval: { refresh: 60 } } } } as never);
  });

  it('load one after the other, are sized once, then moved, and change now and then', async () => {
    const first = platform.createBannerAd(request('first'))!;
    const second = platform.createBannerAd(request('second'))!;
    // The second banner waits in the queue until the first one is shown.
    expect(host.banners.map(({ adUnitId, style }) => [adUnitId, style.left, style.top, style.width])).toEqual([
      ['first', 0, 563, 375],
    ]);
    await pass(1);
    expect(host.banners.map(({ adUnitId }) => adUnitId)).toEqual(['first', 'second']);
    const [{ style }] = host.banners;
    // Still centred: 37.5 plus half of 300 is 187.5, the middle of 375.
    expect([style.left, style.top, style.width]).toEqual([37.5, 563, 300]);
    second.destroy();
    await pass(60);
    const gone = host.banners.map(({ adUnitId, destroyed }) => `${adUnitId} ${destroyed}`);
    // The refresh replaces the first banner with a new one of the same id. The second was
    // destroyed before its 60 seconds were over, which stopped its timer, so no fourth appears.
    expect(gone).toEqual(['first true', 'second true', 'first false']);
    first.destroy();
    expect(host.banners[2].destroyed).toBe(true);
  });

  it('make way when they fail', async () => {
    host.manners.bannerFault = { errMsg: 'no banner' };
    platform.createBannerAd(request('bad'));
    // Cleared before the second request, so that only the first banner fails; its failure takes it
    // off the queue and lets the next one load.
    host.manners.bannerFault = undefined;
    platform.createBannerAd(request('good'));
    await pass(1);
    expect(host.banners.map(({ adUnitId, shown }) => `${adUnitId} ${shown}`)).toEqual(['bad true', 'good true']);
  });
});
