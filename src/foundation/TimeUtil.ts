import { AppSetting } from './AppSetting';
import { Cfg } from './Cfg';
import { frameClock } from './FrameClock';
import type { Promise5T } from './Promise5';
import { Slot } from './Slot';
import { GameDataKey } from './storageKeys';
import { TimerServer } from './TimerServer';
import { format_string } from './text';
import { isNull, toNumber } from './values';

/** The store on this device, as the clock needs it. */
export interface ClockStore {
  getValue(key: string, fallback: unknown): unknown;
  setValue(key: string, value: unknown): void;
}

export const clockStoreSlot = new Slot<ClockStore>('clock store', {
  getValue: (_, fallback) => fallback,
  setValue: () => {},
});

interface TimeReply {
  success: boolean;
  /** `SrvTime` in milliseconds. */
  data: { SrvTime?: number } | null;
  error: unknown;
}

/** Where the server's time comes from. */
export interface TimeSource {
  ask(): Promise5T<TimeReply>;
  /** Writes a line to the server's log. */
  log(line: string): void;
}

export const timeSourceSlot = new Slot<TimeSource>('time source', { log: () => {} });

/** Seconds until the server is asked again. */
const syncTimes = { good: 600, slow: 180, failed: 60, empty: 6, slowDelay: 10 };

/** So many seconds the server's time may be ahead for other reasons than that the device has slept. */
const longestDrift = 5;

/**
 * The game clock, in seconds since 1970: the server's time plus the running time since. While no server time holds, the
 * frame clock leads it on from where it stood. It stands still during a frame.
 */
export class TimeUtil {
  /** Off, no server time moves the clock any more. The developer tools own this switch. */
  static useServerTime = true;

  private static _startTime = 0;
  private static _runningTime = 0;
  /** How far the server's time was ahead of the frame clock when it last held. */
  private static _lead = 0;
  private static _delay = 0;
  private static _isRequesting = false;
  private static _syncTimer: number | null = null;
  private static _isServerTimeOk = false;
  private static _neverSyncTime = true;
  private static _offset: number | null = null;
  /** The offset with which the game began. */
  private static _offsetAtStart: number | null = null;

  static get seconds(): number {
    const time = TimeUtil._isServerTimeOk ? TimeUtil._serverSeconds : TimeUtil.localSeconds + TimeUtil._lead;
    return time + TimeUtil._timeOffset;
  }

  static get nowTime(): number {
    return TimeUtil.seconds;
  }

  static get now(): Date {
    return new Date(TimeUtil.seconds * 1000);
  }

  /** Seconds until midnight. */
  static get restOfDay(): number {
    const { now } = TimeUtil;
    return (new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1).getTime() - now.getTime()) / 1000;
  }

  /** The frame clock in seconds. */
  static get localSeconds(): number {
    return frameClock.now * 0.001;
  }

  /** Length of the last frame in seconds. */
  static get elapsed(): number {
    return frameClock.deltaSeconds;
  }

  static get isServerTimeOk(): boolean {
    return TimeUtil._isServerTimeOk;
  }

  static get runningTime(): number {
    return TimeUtil._runningTime;
  }

  /** How long the last request for the time took, in seconds. */
  static get delay(): number {
    return TimeUtil._delay;
  }

  static resetStartTime(seconds: number): void {
    TimeUtil._neverSyncTime = false;
    if (!TimeUtil.useServerTime) return;
    TimeUtil._startTime = seconds;
    TimeUtil._runningTime = 0;
    TimeUtil._isServerTimeOk = true;
  }

  /** Takes over the server's time. What a running game has slept through comes as one long frame, like any other pause. */
  static catchUp(seconds: number): void {
    const missed = seconds + TimeUtil._timeOffset - TimeUtil.seconds;
    if (missed <= longestDrift || TimeUtil._neverSyncTime || !TimeUtil.useServerTime) {
      TimeUtil.resetStartTime(seconds);
    } else {
      frameClock.missed = missed * 1000;
      TimeUtil.resetStartTime(seconds - missed);
    }
  }

  /**
   * Until the next `resetStartTime` the clock follows the frame clock, without a jump: a device whose own clock is wrong
   * must not earn or cost its player anything.
   */
  static invalidServerTime(): void {
    if (TimeUtil._isServerTimeOk) TimeUtil._lead = TimeUtil._serverSeconds - TimeUtil.localSeconds;
    TimeUtil._isServerTimeOk = false;
  }

  /** Once a frame, from the first. */
  static updateAppRunningTime(): void {
    TimeUtil._runningTime += TimeUtil.elapsed;
    // The first frame after a pause carries the whole pause, which is no delay of the server's.
    if (TimeUtil._isRequesting) TimeUtil._delay += Math.min(1, TimeUtil.elapsed);
  }

  static startMeasureDelay(): void {
    TimeUtil._delay = 0;
    TimeUtil._isRequesting = true;
  }

  static endMeasureDelay(): void {
    TimeUtil._isRequesting = false;
  }

  static clearDelay(): void {
    TimeUtil._isRequesting = false;
    TimeUtil._delay = 0;
  }

  /** Whoever writes the device's store says so here, because the clock reads its offset there only once. */
  static storeChanged(): void {
    TimeUtil._offset = null;
  }

  /** Asks the server for the time, and goes on asking now and then. */
  static syncServerTime(onSuccess?: (() => void) | null): void {
    console.log('开始同步服务器时间');
    TimeUtil.startMeasureDelay();
    TimeUtil._cancelPlanSyncServerTime();
    timeSourceSlot.use.ask().then((reply) => {
      if (reply.success) TimeUtil._takeServerTime(reply.data, onSuccess);
      else {
        console.log('获取时间错误： ', reply.error);
        TimeUtil._planNextSyncServerTime(syncTimes.failed);
        TimeUtil.clearDelay();
        TimeUtil.invalidServerTime();
      }
      TimeUtil.endMeasureDelay();
    });
  }

  static _planNextSyncServerTime(seconds: number): void {
    TimeUtil._cancelPlanSyncServerTime();
    TimeUtil._syncTimer = TimerServer.me.delay(seconds, TimeUtil, () => TimeUtil.syncServerTime());
  }

  static _cancelPlanSyncServerTime(): void {
    TimeUtil._syncTimer = TimerServer.me.destroy(TimeUtil._syncTimer);
  }

  /**
   * A duration by a pattern such as "{h=0}{th=:}{m=0}{tm=:}{s=0}". What the pattern has no field for goes into the next
   * smaller unit; with `trimZero` off, hours, minutes and seconds have two digits.
   */
  static formatTime(seconds: number, pattern?: string | null, trimZero = true): string {
    const texts = Cfg.MiniCfg?.TimeFormat;
    const form = pattern || (texts?.HMS ?? '');
    const total = Math.max(0, Math.floor(toNumber(seconds)));
    let [d, h, m, s] = [
      Math.floor(total / 86400),
      Math.floor(total / 3600) % 24,
      Math.floor(total / 60) % 60,
      total % 60,
    ];
    if (!form.includes('d=0')) [d, h] = [0, h + d * 24];
    if (!form.includes('{h=0}')) [h, m] = [0, m + h * 60];
    if (!form.includes('{m=0}')) [m, s] = [0, s + m * 60];

    const fields: Record<string, string | undefined> = {};
    // A unit of zero is left out together with its word, where the pattern has one for it; elsewhere it shows its digits.
    const put = (unit: 'd' | 'h' | 'm' | 's', value: number, text: string, isShown = value > 0): void => {
      if (isShown) {
        fields[unit] = text;
        fields[`t${unit}`] = texts?.[`t${unit}`];
      } else if (form.includes(`{t${unit}=`)) {
        fields[unit] = '';
        fields[`t${unit}`] = '';
      } else {
        fields[unit] = text;
      }
    };
    const digits = (value: number): string => (trimZero ? String(value) : twoDigits(value));
    put('d', d, String(d));
    put('h', h, digits(h));
    put('m', m, digits(m));
    put('s', s, digits(s), s > 0 || total === 0);
    return format_string(form, fields);
  }

  /** The date of a moment, or of now; `parts` adds 1 the hour, 2 also the minute, 3 also the second. */
  static nowDate(time?: number | null, parts = 0, leftJoin = '.', rightJoin = ':'): string {
    const date = time ? new Date(time * 1000) : TimeUtil.now;
    const day = [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join(leftJoin);
    if (parts < 1 || parts > 3) return day;
    const clock = [date.getHours(), date.getMinutes(), date.getSeconds()].slice(0, parts);
    return `${day} ${clock.map(twoDigits).join(rightJoin)}`;
  }

  /** Whether the moment, in milliseconds, lies on the present day of this device's time zone. */
  static isToday(milliseconds: number): boolean {
    return new Date(milliseconds).toDateString() === TimeUtil.now.toDateString();
  }

  private static get _serverSeconds(): number {
    return TimeUtil._startTime + TimeUtil._runningTime;
  }

  /**
   * What a developer has added to the clock. Outside test builds only the run in which it was set heeds it: that a player is
   * a developer is known there when the clock has long been running, and it mustn't jump.
   */
  private static get _timeOffset(): number {
    if (!clockStoreSlot.filled) return 0;
    TimeUtil._offset ??= Math.floor(toNumber(clockStoreSlot.use.getValue(GameDataKey.TimeOffset, 0)));
    TimeUtil._offsetAtStart ??= TimeUtil._offset;
    if (!TimeUtil._offset || AppSetting.isTest) return TimeUtil._offset;
    return AppSetting.onlineGm && TimeUtil._offset !== TimeUtil._offsetAtStart ? TimeUtil._offset : 0;
  }

  private static _takeServerTime(data: TimeReply['data'], onSuccess?: (() => void) | null): void {
    console.log('获取服务器时间： ', data, TimeUtil._delay);
    if (TimeUtil.takeStoredTime()) return;
    const serverTime = toNumber(data?.SrvTime);
    if (serverTime) {
      TimeUtil.catchUp(serverTime * 0.001 + TimeUtil._delay);
      TimeUtil._planNextSyncServerTime(TimeUtil._delay < syncTimes.slowDelay ? syncTimes.good : syncTimes.slow);
    } else {
      TimeUtil._planNextSyncServerTime(syncTimes.empty);
      console.log('syncServerTime : 获取时间异常');
      timeSourceSlot.use.log('syncServerTime : SrvTime is Null');
    }
    onSuccess?.();
  }

  /** A tester's start time, kept for one start: from then on no server time moves the clock. */
  static takeStoredTime(): boolean {
    if (!TimeUtil._neverSyncTime || !AppSetting.isTest) return false;
    const stored = clockStoreSlot.use.getValue(GameDataKey.GmServerTime, null);
    if (isNull(stored)) return false;
    TimeUtil.resetStartTime(toNumber(stored));
    clockStoreSlot.use.setValue(GameDataKey.GmServerTime, null);
    TimeUtil.useServerTime = false;
    console.log(`启用上一次保存的本地时间 : \n${new Date(toNumber(stored) * 1000)}`);
    return true;
  }
}

function twoDigits(value: number): string {
  return String(value).padStart(2, '0');
}
