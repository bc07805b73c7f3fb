import { EventDispatcher } from '../foundation/EventDispatcher';
import { TimerServer } from '../foundation/TimerServer';
import { Platform } from '../platform/Platform';
import { WSocket } from '../platform/WSocket';

export const wsStatus = { Closed: 0, Opening: 1, Connected: 2, Closing: 3 } as const;
type Status = (typeof wsStatus)[keyof typeof wsStatus];

/** What the server sends: the reply to a request (`Tp` 1, `Cnt` a JSON text), or a message of its own (`Tp` 2). */
export interface WsFrame {
  Tp: number;
  Name?: string;
  // biome-ignore lint/suspicious/noExplicitAny: every message has its own content
  Cnt?: any;
  [field: string]: unknown;
}

/** A request as it travels: address and parameters as over HTTP. */
export interface WsMessage {
  URL: string;
  Method: string;
  Data: string;
}

export type FrameHandler = (frame: WsFrame) => void;

const attempts = 3;
const secondsBetween = 1.66;

/** The one websocket to the game's server. It carries requests and brings the server's own messages. */
export class WS extends EventDispatcher {
  /** With true when the link is up, with false when it has been closed from here or has been given up. */
  static readonly Event_ConntectChanged = 'Event_ConntectChanged';
  /** Nobody tries to connect for now, or ever: what waits for the link must not wait for that. */
  static readonly Event_GivenUp = 'Event_GivenUp';

  private static _me: WS | null = null;

  private _url = '';
  private _socket: WSocket | null = null;
  private _status: Status = wsStatus.Closed;
  /** Since the link was last up. */
  private _attempts = 0;
  private _givenUp = false;
  private _timer: number | null = null;
  private readonly _handlers = new Map<string, FrameHandler>();
  /** What was asked on this link and isn't answered yet, the oldest first. */
  private _asked: { url: string; onReply: FrameHandler }[] = [];

  static get me(): WS {
    WS._me ??= new WS();
    return WS._me;
  }

  get connected(): boolean {
    return this._status === wsStatus.Connected;
  }

  get curUrl(): string {
    return this._url;
  }

  get givenUp(): boolean {
    return this._givenUp;
  }

  open(url: string): void {
    if (this._status !== wsStatus.Closed) {
      console.error('already opned socket!');
      return;
    }
    this._timer = TimerServer.me.destroy(this._timer);
    this._url = url;
    this._attempts = 0;
    this._givenUp = false;
    this._connect();
  }

  /** Ends a link that is up; it doesn't come back by itself. */
  close(): void {
    console.log('主动关闭socket!');
    if (!this.connected) return;
    this._detach(() => this.event(WS.Event_ConntectChanged, false));
  }

  /** Says that nobody will open the link again. */
  giveUp(): void {
    if (this._status !== wsStatus.Closed) return;
    this._givenUp = true;
    this.event(WS.Event_GivenUp);
  }

  send(message: object): void {
    if (!this._socket || !this.connected) {
      console.error('connect lost!');
      return;
    }
    try {
      this._socket.send(JSON.stringify(message));
    } catch (error) {
      console.error('消息发送异常：', error);
    }
  }

  /** Sends a request. Its reply comes on this link or never. */
  ask(message: WsMessage, onReply: FrameHandler): void {
    this._asked.push({ url: message.URL, onReply });
    this.send(message);
  }

  /** Sets the one handler of a message. */
  reg(name: string, handler: FrameHandler | null): void {
    if (handler) this._handlers.set(name, handler);
    else this._handlers.delete(name);
  }

  private _connect(): void {
    this._attempts += 1;
    console.log('websocket 连接：', this._url, this._attempts);
    const socket = Platform.inst.createWebSocket(this._url);
    this._socket = socket;
    this._status = wsStatus.Opening;
    socket.on(WSocket.OPEN, this, this._onOpen);
    socket.on(WSocket.MESSAGE, this, this._onMessage);
    socket.on(WSocket.CLOSE, this, this._onClosed);
    socket.on(WSocket.ERROR, this, this._onError);
  }

  private _onOpen(): void {
    console.log('socket opened!');
    this._status = wsStatus.Connected;
    this._attempts = 0;
    this.event(WS.Event_ConntectChanged, true);
  }

  private _onMessage(text: string): void {
    const frame = readFrame(text);
    if (!frame) {
      // Not the text itself: it may hold the player's key.
      console.error('websocket: unreadable frame', text?.length);
      return;
    }
    if (frame.Tp === 1) this._answer(frame);
    else if (frame.Tp === 2) this._handlers.get(String(frame.Name))?.(frame);
    else console.log('websocket: unknown frame', frame);
  }

  /** The server answers in order, and names the path. */
  private _answer(frame: WsFrame): void {
    const index = this._asked.findIndex(({ url }) => url.includes(frame.Name ?? ''));
    if (index < 0) console.log(`request api is error > ${frame.Name}`);
    else this._asked.splice(index, 1)[0].onReply(frame);
  }

  private _onClosed(): void {
    console.log('socket closed!');
    this._reconnect();
  }

  private _onError(event: unknown): void {
    console.error('socket error:', event);
    this._reconnect();
  }

  private _reconnect(): void {
    this._timer = TimerServer.me.destroy(this._timer);
    this._detach(() => {
      this._timer = TimerServer.me.delay(secondsBetween, this, this._tryAgain);
    });
  }

  private _tryAgain(): void {
    this._timer = null;
    if (this._status !== wsStatus.Closed) return;
    if (this._attempts < attempts) {
      this._connect();
      return;
    }
    this._givenUp = true;
    this.event(WS.Event_ConntectChanged, false);
    console.log('多次重连仍不成功，掉线！');
    // Whoever has just been told may have opened the link anew.
    if (this._givenUp) this.event(WS.Event_GivenUp);
  }

  private _detach(closed: () => void): void {
    const socket = this._socket;
    this._socket = null;
    this._asked = [];
    this._status = wsStatus.Closing;
    socket?.offAllCaller(this);
    socket?.close(() => {
      this._status = wsStatus.Closed;
      closed();
    });
  }
}

function readFrame(text: string): WsFrame | null {
  try {
    const frame = JSON.parse(text);
    return typeof frame === 'object' ? frame : null;
  } catch {
    return null;
  }
}
