import { TimerServer } from '../../foundation/TimerServer';
import { WebReqItem } from '../WebReqItem';
import { requestHeaders, takeSendByJson, WebRequester } from '../WebRequester';
import { wxObject } from './MiniGameHost';

/** Seconds after which nobody waits for the host any longer. Those in which the game was hidden don't count. */
const limit = 30;

const { Json, Binary } = WebReqItem.RawType;

/** Sends through the host of a mini-game. */
export class WXWebRequester extends WebRequester {
  private _timer: number | null = null;

  protected _DoReq(item: WebReqItem): void {
    const { param, rawType } = item;
    let left = limit;
    // However long a pause is, a timer comes once after it.
    this._timer = TimerServer.me.timer(1, -1, null, () => {
      left -= 1;
      if (left === 0) this._end(item, null, 0, 'timeout: ');
    });
    wxObject()!.request({
      url: item.url,
      data: takeSendByJson(param) ? JSON.stringify(param) : param,
      dataType: rawType === Json ? 'json' : 'other',
      responseType: rawType === Binary ? 'arraybuffer' : 'text',
      method: item.post ? 'POST' : 'GET',
      header: requestHeaders,
      complete: ({ data, statusCode = 0, errMsg }) => {
        const isText = typeof data === 'string';
        if (isText && !errMsg) console.log('非法数据！');
        // What the host can't read as JSON is no reply of our server's, but a page of some gateway.
        if (isText && data && rawType === Json) this._end(item, null, statusCode, `parse failed\n${errMsg ?? ''}`);
        else this._end(item, data ?? null, statusCode, data ? null : errMsg || (isText ? 'error data!' : null));
      },
    });
  }

  protected override Done(data: unknown, statusCode: number, errorStr?: unknown): void {
    this._timer = TimerServer.me.destroy(this._timer);
    super.Done(data, statusCode, errorStr);
  }

  /** What comes after the time limit belongs to no request any more. */
  private _end(item: WebReqItem, data: unknown, statusCode: number, error: unknown): void {
    if (this._reqesting === item) this.Done(data, statusCode, error);
  }
}
