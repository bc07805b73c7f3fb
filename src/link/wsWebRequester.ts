import { Cfg } from '../foundation/Cfg';
import { TimerServer } from '../foundation/TimerServer';
import { parseJson } from '../foundation/values';
import type { WebReqItem } from '../platform/WebReqItem';
import { WebRequester } from '../platform/WebRequester';
import { WebAPI } from './WebAPI';
import { WS, type WsFrame, type WsMessage } from './WS';

/** Seconds for a reply, when the configuration names none. */
const usualTimeout = 5.89;
/** The wait for a reply comes in parts: a pause of the game, however long, ends only one of them. */
const partsOfTimeout = 4;
const sendsAtMost = 2;
const noMessage: WsMessage = { URL: '', Method: 'POST', Data: '' };

/**
 * Sends requests through the websocket: one at a time, and once more when no reply comes, unless the server might then do
 * something twice.
 */
export class wsWebRequester extends WebRequester {
  private _message = noMessage;
  private _sends = 0;
  private _timer: number | null = null;

  protected _DoReq(item: WebReqItem): void {
    this._sends = 0;
    this._message = { URL: item.url, Method: item.post ? 'POST' : 'GET', Data: this._bodyOf(item.param) };
    if (WS.me.connected) this._send();
    else this._awaitLink();
  }

  private _awaitLink(): void {
    if (WS.me.givenUp) {
      this._onGivenUp();
      return;
    }
    WS.me.on(WS.Event_ConntectChanged, this, this._onLink);
    WS.me.on(WS.Event_GivenUp, this, this._onGivenUp);
  }

  private _onLink(connected: boolean): void {
    if (connected) this._send();
  }

  private _onGivenUp(): void {
    this._finish(null, 0, 'connect lost');
  }

  private _send(): void {
    WS.me.offAllCaller(this);
    this._sends += 1;
    const message = this._message;
    WS.me.ask(message, (reply) => {
      // Else it was late, and nobody waits for it any more.
      if (message === this._message) this._onReply(reply);
    });
    TimerServer.me.destroy(this._timer);
    const part = (Cfg.SystemCfg?.httpSimuTimeout || usualTimeout) / partsOfTimeout;
    this._timer = TimerServer.me.timer(part, partsOfTimeout, this, (timer) => {
      if (TimerServer.me.isTimerComplete(timer)) this._onTimeout();
    });
  }

  private _onReply({ Cnt }: WsFrame): void {
    const reply = parseJson(Cnt);
    if (reply === undefined) this._finish(null, 200, `parse failed\n${Cnt}`);
    else this._finish(reply, 200);
  }

  private _onTimeout(): void {
    this._timer = null;
    if (this._sends >= sendsAtMost) {
      console.log('请求超时，且超过重试次数！', this._sends);
      this._finish(null, 0, 'time out');
      return;
    }
    console.log('请求超时，断开连接，以使重新连接！');
    // Before anything else: whatever is asked next would still go out on this link, and its reply get lost.
    WS.me.close();
    if (WebAPI.once.some(({ api }) => this._message.URL.endsWith(api))) this._finish(null, 0, 'time out');
    else this._awaitLink();
  }

  private _finish(data: unknown, status: number, error?: string): void {
    WS.me.offAllCaller(this);
    this._message = noMessage;
    this._timer = TimerServer.me.destroy(this._timer);
    this.Done(data, status, error);
  }
}
