import { AppSetting } from '../foundation/AppSetting';
import type { Listener } from '../foundation/EventDispatcher';
import { FastDict } from '../foundation/ferrun/FastDict';
import { TimeUtil } from '../foundation/TimeUtil';
import { format } from '../foundation/text';
import { isNull, smartCall } from '../foundation/values';
import type { WebParams, WebReqItem } from './WebReqItem';

/** So many requests to one address within a minute are worth a word to the developer. */
const busyRate = { seconds: 60, requests: 8 };

/** Every request carries these. */
export const requestHeaders = {
  'content-type': 'application/x-www-form-urlencoded',
  'Cache-Control': 'no-cache, no-store, must-revalidate',
  Pragma: 'no-cache',
  Expires: '0',
} as const;

/** Sends requests one at a time, in their order. How one is sent is the subclass's matter. */
export abstract class WebRequester {
  protected _reqesting: WebReqItem | null = null;

  private readonly _list: WebReqItem[] = [];
  private readonly _times = new FastDict<number>();
  private _nextClearTime = 0;
  private _monitor: { thisObj: unknown; func: Listener } | null = null;

  /** Whether a request is on its way. */
  get busy(): boolean {
    return this._reqesting !== null;
  }

  /** The one who hears of every error before the caller does. */
  SetErrorMonitor(thisObj: unknown, func: Listener): void {
    this._monitor = { thisObj, func };
  }

  Req(item: WebReqItem): void {
    if (AppSetting.isTest) this._count(item.url);
    this._list.push(item);
    this._TryNext();
  }

  /** Begins to send the item; exactly one `Done` must follow, now or later. */
  protected abstract _DoReq(item: WebReqItem): void;

  /** The end of the item in flight. */
  protected Done(data: unknown, statusCode: number, errorStr?: unknown): void {
    const item = this._reqesting;
    if (!item) return;
    item.data = data;
    item.statusCode = statusCode;
    item.error = errorOf(data, statusCode, errorStr);
    // Whatever a callback throws, the queue goes on.
    try {
      if (!item.success) smartCall(this._monitor?.func, this._monitor?.thisObj, item, item.error);
    } finally {
      this._reqesting = null;
      try {
        item.Notify();
      } finally {
        this._TryNext();
      }
    }
  }

  protected _TryNext(): void {
    if (this._reqesting || !this._list.length) return;
    const item = this._list.shift()!;
    this._reqesting = item;
    try {
      this._DoReq(item);
    } catch (error) {
      // Ended already, it is a callback that threw, and not the host.
      if (this._reqesting !== item) throw error;
      this.Done(null, 0, `request failed: ${error}`);
    }
  }

  /** The fields of a form. */
  protected _obj2url(obj: WebParams | null): string {
    return Object.entries(obj ?? {})
      .map(([name, value]) => format('{0}={1}', name, escaped(value)))
      .join('&');
  }

  /** The parameters as text: a form, or JSON where the caller wants it. */
  protected _bodyOf(param: WebParams | null): string {
    const asJson = takeSendByJson(param);
    return asJson ? JSON.stringify(param) : this._obj2url(param);
  }

  private _count(url: string): void {
    if (TimeUtil.seconds >= this._nextClearTime) {
      this._times.clear();
      this._nextClearTime = TimeUtil.seconds + busyRate.seconds;
    }
    const times = (this._times.getValue(url) ?? 0) + 1;
    this._times.setValue(url, times);
    if (times > busyRate.requests) console.error('接口请求频率太高！！！', url, times);
  }
}

/** Reads the wish for JSON and takes it off, so that it is never sent itself. */
export function takeSendByJson(param: WebParams | null): boolean {
  const wished = param?.sendByJson === true;
  if (param) delete param.sendByJson;
  return wished;
}

/** A value that would break a form or a query is encoded; all others go out as they are, Base64 with its "+" included. */
export function escaped(value: unknown): unknown {
  const text = String(value);
  return !isNull(value) && /[&#%\s]/.test(text) ? encodeURIComponent(text) : value;
}

function errorOf(data: unknown, statusCode: number, errorStr: unknown): unknown {
  if (!isNull(errorStr) && errorStr !== '') return errorStr;
  const code = (data as { ErrCode?: unknown } | null | undefined)?.ErrCode;
  if (!isNull(code) && code !== '') return code;
  return statusCode === 200 ? null : `error web status:${statusCode}`;
}
