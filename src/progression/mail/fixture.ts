import { vi } from 'vitest';
import { Promise5T } from '../../foundation/Promise5';
import { BGAsk } from '../../link/BGAsk';
import { type FrameHandler, WS } from '../../link/WS';
import { WebReqItem } from '../../platform/WebReqItem';

/** For tests: the server's side. Requests wait until they are answered, and messages come when the test sends them. */
export class ServerSide {
  readonly asked: [path: string, pars: unknown][] = [];
  private readonly _waiting: ((data: Record<string, unknown> | null) => void)[] = [];
  private readonly _handlers = new Map<string, FrameHandler | null>();

  constructor() {
    vi.spyOn(WS.me, 'reg').mockImplementation((name, handler) => void this._handlers.set(name, handler));
    vi.mocked(BGAsk.req).mockImplementation(({ api }, pars) => void this.asked.push([api, pars]));
    vi.spyOn(BGAsk, 'rpc').mockImplementation(({ api }, pars) => {
      this.asked.push([api, pars]);
      return new Promise5T((resolve) => {
        this._waiting.push((data) => {
          const item = new WebReqItem(api, null, true);
          item.data = data;
          item.error = data ? data.ErrCode || null : 'refused';
          resolve(item);
        });
      });
    });
  }

  /** The requests since the last look. */
  get news(): [path: string, pars: unknown][] {
    return this.asked.splice(0);
  }

  /** Answers the oldest request; null is a lost connection. */
  answer(data: Record<string, unknown> | null): void {
    this._waiting.shift()!(data);
  }

  push(name: string, Cnt: unknown): void {
    this._handlers.get(name)!({ Tp: 2, Name: name, Cnt });
  }
}
