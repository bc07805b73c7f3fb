import { Socket } from '../../engine/host/network';
import { WSocket } from '../WSocket';

/** The engine's socket. Once closed it is silent, and closed at once. */
export class WebSocket extends WSocket {
  private readonly _socket: Socket;

  constructor(url: string) {
    super();
    this._socket = new Socket(url);
    for (const type of [WSocket.OPEN, WSocket.MESSAGE, WSocket.CLOSE, WSocket.ERROR]) {
      this._socket.on(type, this, this.event, [type]);
    }
  }

  send(data: string): void {
    this._socket.send(data);
  }

  close(complete?: (() => void) | null): void {
    this._stopWaiting();
    this._socket.close();
    complete?.();
  }
}
