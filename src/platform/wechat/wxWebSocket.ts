import { TimerServer } from '../../foundation/TimerServer';
import { type HostSocketTask, type MiniGameHost, wxObject } from '../minigame/MiniGameHost';
import { WSocket } from '../WSocket';

/** Seconds after which a connection counts as closed, whatever the host says: the next one waits for that. */
const closingLimit = 3;

/** A socket of the host. */
export class wxWebSocket extends WSocket {
  private _task: HostSocketTask | null = null;

  constructor(url: string) {
    super();
    try {
      const wx = wxObject()!;
      this._task = wx.connectSocket!({ url }) ?? onlySocket(wx);
      this._listen(this._task);
    } catch (error) {
      // To the game that is a failed connection, and such a one is told later.
      queueMicrotask(() => this.event(WSocket.ERROR, error));
    }
  }

  send(data: string): void {
    this._task?.send({ data, fail: () => console.log('websocket发送数据失败！') });
  }

  close(complete?: (() => void) | null): void {
    this._stopWaiting();
    let isClosed = false;
    const end = () => {
      if (isClosed) return;
      isClosed = true;
      TimerServer.me.destroy(timer);
      complete?.();
    };
    const timer = TimerServer.me.delay(closingLimit, null, end);
    if (!this._task) {
      end();
      return;
    }
    try {
      this._task.close({ code: 1000, reason: 'closed by client', complete: end });
    } catch (error) {
      console.log('websocket close:', error);
      end();
    }
  }

  private _listen(task: HostSocketTask): void {
    task.onOpen((event) => this.event(WSocket.OPEN, event));
    task.onClose(() => this.event(WSocket.CLOSE));
    task.onError((error) => this.event(WSocket.ERROR, error));
    task.onMessage(({ data }) => this.event(WSocket.MESSAGE, data));
  }
}

/** Old hosts have one socket for the whole game. */
function onlySocket(wx: MiniGameHost): HostSocketTask {
  return {
    onOpen: (listener) => wx.onSocketOpen?.(listener),
    onClose: (listener) => wx.onSocketClose?.(listener),
    onError: (listener) => wx.onSocketError?.(listener),
    onMessage: (listener) => wx.onSocketMessage?.(listener),
    send: (record) => wx.sendSocketMessage?.(record),
    close: (record) => wx.closeSocket?.(record),
  };
}
