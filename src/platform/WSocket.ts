import { EventDispatcher } from '../foundation/EventDispatcher';
import { TimerServer } from '../foundation/TimerServer';

/** Seconds in which a connection must open: a server that swallows the request never says no. */
const openingLimit = 10;

/** A connection that is opened by its constructor and tells what becomes of it; nothing comes before that has returned. */
export abstract class WSocket extends EventDispatcher {
  static readonly OPEN = 'open';
  /** With the frame's text or bytes. */
  static readonly MESSAGE = 'message';
  static readonly CLOSE = 'close';
  static readonly ERROR = 'error';

  private _timer: number | null;

  constructor() {
    super();
    this._timer = TimerServer.me.delay(openingLimit, this, () => this.event(WSocket.ERROR, 'timeout'));
    for (const type of [WSocket.OPEN, WSocket.CLOSE, WSocket.ERROR]) this.once(type, this, this._stopWaiting);
  }

  abstract send(data: string): void;

  /** `complete` is called once the connection is closed. */
  abstract close(complete?: (() => void) | null): void;

  /** Nothing is late any more. */
  protected _stopWaiting(): void {
    this._timer = TimerServer.me.destroy(this._timer);
  }
}
