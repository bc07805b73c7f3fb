import { EventDispatcher } from '../foundation/EventDispatcher';

/** A connection that is opened by its constructor and tells what becomes of it; nothing comes before that has returned. */
export abstract class WSocket extends EventDispatcher {
  static readonly OPEN = 'open';
  /** With the frame's text or bytes. */
  static readonly MESSAGE = 'message';
  static readonly CLOSE = 'close';
  static readonly ERROR = 'error';

  abstract send(data: string): void;

  /** `complete` is called once the connection is closed. */
  abstract close(complete?: (() => void) | null): void;
}
