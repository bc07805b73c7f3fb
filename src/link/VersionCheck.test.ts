/*
 * Runs `VersionCheck` against a `FakeServer` whose replies each test sets by address, and reads
 * the outcome from `AppSetting`, `TimeUtil` and the getters of `VersionCheck`. Most tests go
 * through `check`, which plays one reply through `init`. The state under test is static and
 * outlives a test, so `afterEach` sends one last neutral reply before it closes the server. Time
 * moves by `pass`, which drives the retry and the pause between two update questions.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppSetting, buildStateSlot } from '../foundation/AppSetting';
import { replaceCfg } from '../foundation/Cfg';
import { clockStoreSlot, TimeUtil } from '../foundation/TimeUtil';
import type { HostModal } from '../platform/host';
import { Platform } from '../platform/Platform';
import { BGAsk } from './BGAsk';
import { buildState } from './fillings';
import { FakeServer, listenToConsole, pass } from './fixture';
import { VersionCheck } from './VersionCheck';

let server: FakeServer;

beforeEach(() => {
  listenToConsole();
  server = new FakeServer();
  buildStateSlot.fill(buildState);
  // An account left logged in would carry its debug level into the next test, and `stateName`
  // follows that level.
  BGAsk.loginData.Clear();
});

afterEach(() => {
  // `ReportSwitch` has to be there, though empty: without it the switches, the interval and
  // `BlackIP` of the last test would stay.
  check({ State: 2, ReportSwitch: {} });
  server.close();
  buildStateSlot.fill(null);
  clockStoreSlot.fill(null);
  replaceCfg(null);
  TimeUtil.useServerTime = true;
  vi.restoreAllMocks();
});

/** Lets the server answer so; answers how often the start went on. */
function check(reply: object): number {
  // The count is right only because the fake server answers within `init`; with `server.held` set
  // it would be 0.
  const done = vi.fn();
  server.replies['wx/confversion/get'] = reply;
  VersionCheck.init(done);
  return done.mock.calls.length;
}

// The state is taken over before the address is judged, so the same http address is refused in
// state 2 and accepted in state 0.
it.each([
  [2, 'https://other/path', 'https://other/path/'],
  [2, 'https://other/', 'https://other/'],
  [2, '', 'http://server/'],
  [2, undefined, 'http://server/'],
  [2, 'http://other/', 'http://server/'],
  [0, 'http://other/', 'http://other/'],
  [0, 'javascript:alert(1)', 'http://server/'],
])('in state %i the server names %s, and the game asks %s', (State, Url, address) => {
  // Shows that a missing or refused address also drops the earlier one instead of keeping it.
  AppSetting.dynamicWebUrl = 'https://earlier/';
  expect(check({ State, Url })).toBe(1);
  expect(AppSetting.getWebUrl()).toBe(address);
});

it.each([
  [{ State: 0 }, 'test'],
  [{ State: 1 }, 'review'],
  [{ State: 2 }, 'release'],
  [{}, 'release'],
  [{ State: 2, ReportSwitch: { BlackIP: true } }, 'review'],
])('%j is a %s build', (reply, name) => {
  // A reply without `State` keeps the one before, so the `{}` row needs a known start.
  check({ State: 2 });
  check(reply);
  expect(VersionCheck.stateName).toBe(name);
});

it('lets the account of a developer raise the level', () => {
  replaceCfg({ GMs: [{ id: 'dev', debug: 3 }, { id: 'tester' }] });
  const levels = ['dev', 'tester', 'player'].map((id) => {
    BGAsk.loginData.Set('code', 'key', 'unique', id);
    return AppSetting.debugLevel;
  });
  expect(levels).toEqual([3, 2, 1]);
  expect(AppSetting.specialTest).toBe(true);
});

it('sets the clock to the time of the server and the way of the reply', () => {
  server.held = [];
  server.replies['wx/confversion/get'] = { SrvTime: 1_700_000_000_000 };
  VersionCheck.init(() => {});
  // Four steps of 0.1 s while the reply is held make the 0.4 s that is added to the server's time.
  for (let i = 0; i < 4; i += 1) {
    pass(0.1);
    TimeUtil.updateAppRunningTime();
  }
  server.release();
  expect(TimeUtil.seconds).toBeCloseTo(1_700_000_000.4);
});

it('keeps the time of the device when the server tells none that can be read', () => {
  check({ SrvTime: '2026-12-26 12:00' });
  expect(TimeUtil.seconds).toBeCloseTo(TimeUtil.localSeconds);
});

it('brings what a running game has slept through as one long frame, also when it asks because its link has died', () => {
  // 1,000,000 ms set the clock to 1000 s. The second reply is 3600 s ahead, but the clock takes
  // the jump only with the next frame: 3600 + 0.1.
  check({ SrvTime: 1_000_000 });
  check({ SrvTime: 4_600_000 });
  expect(TimeUtil.seconds).toBe(1000);
  pass(0.1);
  expect(TimeUtil.elapsed).toBeCloseTo(3600.1);
});

it('takes a stored time in test builds only', () => {
  const stored: Record<string, unknown> = { GmServerTime: 1_000 };
  clockStoreSlot.fill({
    getValue: (key, fallback) => stored[key] ?? fallback,
    setValue: (key, value) => void (stored[key] = value),
  });
  check({ State: 2, SrvTime: 5_000_000 });
  expect([TimeUtil.seconds, stored.GmServerTime]).toEqual([5_000, 1_000]);
});

it('keeps what a reply does not mention', () => {
  // Only a literal `false` turns `err` off, so 0 leaves it on.
  check({ ReportSwitch: { Track: true, Err: 0 }, DataPutInterval: 30, WsOk: 1 });
  expect([VersionCheck.reportSwitch, VersionCheck.dataPutInterval, VersionCheck.wsOK]).toEqual([
    { track: true, err: true },
    30,
    true,
  ]);
  // Without `ReportSwitch` the interval is ignored too, so 30 stays; `wsOK` is worked out anew
  // from each reply and falls back to false.
  check({ DataPutInterval: 60 });
  expect([VersionCheck.reportSwitch.track, VersionCheck.dataPutInterval, VersionCheck.wsOK]).toEqual([true, 30, false]);
  // Without a number, nothing would be saved any more.
  check({ ReportSwitch: {}, DataPutInterval: '15 s' });
  expect(VersionCheck.dataPutInterval).toBe(15);
});

it('asks every minute until there is an answer', () => {
  const done = vi.fn();
  // A null reply counts as a failed request, which doesn't call `done` but asks again after 60 s.
  server.replies['wx/confversion/get'] = null;
  VersionCheck.init(done);
  pass(59.9);
  expect(server.asked).toHaveLength(1);
  server.replies['wx/confversion/get'] = {};
  pass(0.2);
  expect([server.asked.length, done.mock.calls.length]).toEqual([2, 1]);
});

describe('a newer version', () => {
  // The running version is 0.2.0. A newer last number alone is optional and can be cancelled; a
  // higher first or second number leaves no way to go on.
  it.each([
    ['0.2.1', ['游戏有新版本，请退出游戏再进入', true]],
    ['0.3.0', ['游戏有新版本，请退出游戏再进入', false]],
    ['1.0.0', ['游戏有新版本，请退出游戏再进入', false]],
    ['0.1.9', null],
    ['0.2.0', null],
    [undefined, null],
  ])('%s offers %j', (Version, offer) => {
    const boxes: HostModal[] = [];
    vi.spyOn(Platform.inst, 'showModal').mockImplementation((modal) => void boxes.push(modal));
    server.replies['wx/clientversion/get'] = { Version };
    // More than the default ten minutes, 600 s, must pass since the last question; the second call
    // below comes too early and asks nothing.
    pass(601);
    VersionCheck.checkGameUpdate();
    VersionCheck.checkGameUpdate();
    expect(server.asked).toHaveLength(1);
    expect(boxes.map(({ content, showCancel }) => [content, showCancel])).toEqual(offer ? [offer] : []);
  });

  it('that the host has downloaded starts when the player wants it', () => {
    const boxes: HostModal[] = [];
    vi.spyOn(Platform.inst, 'showModal').mockImplementation((modal) => void boxes.push(modal));
    const applyUpdate = vi.fn();
    VersionCheck.setWxUpdate({ applyUpdate });
    // `setWxUpdate` has already shown the box and cleared its mark, so this call adds no second
    // one.
    VersionCheck.applyUpdate();
    expect(boxes.map(({ content }) => content)).toEqual(['新版本已准备好，马上体验']);
    boxes[0].success?.({ confirm: false });
    expect(applyUpdate).not.toHaveBeenCalled();
    boxes[0].success?.({ confirm: true });
    expect(applyUpdate).toHaveBeenCalledOnce();
  });
});
