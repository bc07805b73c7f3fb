import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { beginGame } from '../../tests/unit/beginGame';
import { AppSetting, DebugLevel } from './AppSetting';
import { replaceCfg } from './Cfg';
import { frameClock } from './FrameClock';
import { Promise5T } from './Promise5';
import { RealTimerServer } from './RealTimerServer';
import { clockStoreSlot, TimeUtil, timeSourceSlot } from './TimeUtil';

const times = {
  HMS: '{h=0}{th=时}{m=0}{tm=分}{s=0}{ts=秒}',
  MS: '',
  T_DHM: '',
  td: '天',
  th: '时',
  tm: '分',
  ts: '秒',
};

describe('TimeUtil', () => {
  let stored: Record<string, unknown>;
  let reads = 0;

  const store = (key: string, value: unknown): void => {
    stored[key] = value;
    TimeUtil.storeChanged();
  };

  beforeEach(() => {
    beginGame();
    vi.spyOn(console, 'log').mockImplementation(() => {});
    stored = {};
    reads = 0;
    frameClock.now = 1_600_000_000_000;
    clockStoreSlot.fill({
      getValue: (key, fallback) => {
        reads += 1;
        return stored[key] ?? fallback;
      },
      setValue: store,
    });
    TimeUtil.storeChanged();
    replaceCfg({ MiniCfg: { TimeFormat: times } } as never);
  });

  afterEach(() => vi.restoreAllMocks());

  const frame = (milliseconds: number): void => {
    frameClock.step(milliseconds);
    TimeUtil.updateAppRunningTime();
  };

  it('follows the frame clock until the server tells its time', () => {
    expect(TimeUtil.seconds).toBe(1_600_000_000);
    TimeUtil.resetStartTime(5000);
    frame(1500);
    expect(TimeUtil.seconds).toBe(5001.5);
  });

  it('goes on without a jump while no server time holds, however wrong the clock of the device is', () => {
    TimeUtil.resetStartTime(5000);
    frame(1500);
    TimeUtil.invalidServerTime();
    expect(TimeUtil.seconds).toBe(5001.5);
    frame(3_600_000);
    TimeUtil.invalidServerTime();
    expect([TimeUtil.seconds, TimeUtil.isServerTimeOk]).toEqual([8601.5, false]);
    TimeUtil.useServerTime = false;
    TimeUtil.resetStartTime(7000);
    expect(TimeUtil.seconds).toBe(8601.5);
  });

  it('reads its offset from the store once after each write, and heeds it in test builds only', () => {
    store('TimeOffset', 3600.7);
    expect(TimeUtil.seconds).toBe(1_600_000_000);
    // Who is a developer is known late: that must not move a clock which is running.
    AppSetting.onlineGm = true;
    expect(TimeUtil.seconds).toBe(1_600_000_000);
    AppSetting.onlineGm = false;
    AppSetting.innerDebugLevel = DebugLevel.Test;
    for (let i = 0; i < 5; i += 1) expect(TimeUtil.seconds).toBe(1_600_003_600);
    expect(reads).toBe(1);
    store('TimeOffset', -10);
    expect(TimeUtil.seconds).toBe(1_599_999_990);
  });

  it('measures the delay without the length of a pause', () => {
    TimeUtil.startMeasureDelay();
    frame(5000);
    frame(500);
    TimeUtil.endMeasureDelay();
    frame(500);
    expect(TimeUtil.delay).toBe(1.5);
  });

  it.each<[number, string | undefined, boolean | undefined, string]>([
    [11225, undefined, true, '3时7分5秒'],
    [11225, undefined, false, '03时07分05秒'],
    [90000, undefined, true, '25时'],
    [3600, undefined, true, '1时'],
    [59, undefined, true, '59秒'],
    [0, undefined, true, '0秒'],
    [-5, undefined, true, '0秒'],
    [0, '{h=0}:{m=0}:{s=0}', false, '00:00:00'],
    [90061, '{d=0}d {h=0}:{m=0}', true, '1d 1:1'],
    [60, '{d=0}d {h=0}:{m=0}', true, '0d 0:1'],
    [3725, '{m=0}:{s=0}', false, '62:05'],
    [125, '{s=0}s', true, '125s'],
  ])('shows %s seconds by %s (%s) as %s', (seconds, pattern, trimZero, shown) => {
    expect(TimeUtil.formatTime(seconds, pattern, trimZero)).toBe(shown);
  });

  it('writes dates in the time zone of the device', () => {
    const time = new Date(2018, 7, 25, 9, 5, 7).getTime() / 1000;
    expect([0, 1, 2, 3, 4].map((parts) => TimeUtil.nowDate(time, parts))).toEqual([
      '2018.08.25',
      '2018.08.25 09',
      '2018.08.25 09:05',
      '2018.08.25 09:05:07',
      '2018.08.25',
    ]);
    TimeUtil.resetStartTime(time);
    expect(TimeUtil.nowDate(0, 3, '-')).toBe('2018-08-25 09:05:07');
    expect([TimeUtil.isToday(time * 1000), TimeUtil.isToday(new Date(2018, 7, 24, 23, 59, 59).getTime())]).toEqual([
      true,
      false,
    ]);
  });

  describe('syncServerTime', () => {
    /** Answers the requests one by one and notes at which second each came. */
    const serveReplies = (...replies: object[]): number[] => {
      const asked: number[] = [];
      const start = frameClock.now;
      timeSourceSlot.fill({
        ask: () => {
          asked.push((frameClock.now - start) / 1000);
          return new Promise5T((resolve) => resolve(replies.shift() as never));
        },
      });
      return asked;
    };

    it('asks again, sooner when the server failed or sent no time', () => {
      const asked = serveReplies(
        { success: false, error: 'down' },
        { success: true, data: {} },
        { success: true, data: { SrvTime: 9_000_000 } },
        { success: true, data: { SrvTime: 9_600_000 } },
      );
      const onSuccess = vi.fn();
      TimeUtil.syncServerTime(onSuccess);
      expect(TimeUtil.isServerTimeOk).toBe(false);
      for (let second = 0; second < 700; second += 1) frame(1000);
      expect(asked).toEqual([0, 60, 66, 666]);
      expect(TimeUtil.seconds).toBe(9600 + 35);
      expect(onSuccess).not.toHaveBeenCalled();
    });

    it('brings what the device has slept through as one long frame', () => {
      serveReplies({ success: true, data: { SrvTime: 8_600_000 } });
      TimeUtil.resetStartTime(5000);
      TimeUtil.syncServerTime();
      expect(TimeUtil.seconds).toBe(5000);
      frame(16);
      expect([TimeUtil.seconds, TimeUtil.elapsed]).toEqual([8600.016, 3600.016]);
    });

    it("begins at a tester's stored time, in test builds only", async () => {
      vi.resetModules();
      const fresh = await import('./TimeUtil');
      const { AppSetting: setting } = await import('./AppSetting');
      fresh.timeSourceSlot.fill({
        ask: () => new Promise5T((resolve) => resolve({ success: true, data: { SrvTime: 9_000_000 }, error: null })),
      });
      fresh.clockStoreSlot.fill({ getValue: (key, fallback) => stored[key] ?? fallback, setValue: store });
      stored['GmServerTime'] = 5000;
      setting.innerDebugLevel = DebugLevel.Test;
      fresh.TimeUtil.syncServerTime();
      expect([fresh.TimeUtil.seconds, stored['GmServerTime'], fresh.TimeUtil.useServerTime]).toEqual([
        5000,
        null,
        false,
      ]);
    });
  });

  it('lets a timer of the game time wait when the time goes back', () => {
    TimeUtil.resetStartTime(1000);
    const call = vi.fn();
    RealTimerServer.me.delay(10, null, call);
    TimeUtil.resetStartTime(500);
    frame(20_000);
    expect(call).not.toHaveBeenCalled();
    TimeUtil.resetStartTime(2000);
    frame(16);
    expect(call).toHaveBeenCalledTimes(1);
  });
});
