import type { Listener } from '../foundation/EventDispatcher';
import { FreeList } from '../foundation/ferrun/FreeList';

export type BubbleHandler = Listener;

interface Registration {
  method: BubbleHandler;
  thisObj: unknown;
}

/** The handlers of one node, by event. The first that doesn't answer false takes the event. */
export class Bubbles {
  private _handlers: Map<string, FreeList<Registration>> | null = null;

  add(event: string, method: BubbleHandler, thisObj: unknown): void {
    if (!event || !method) return;
    this._handlers ??= new Map();
    let list = this._handlers.get(event);
    if (!list) this._handlers.set(event, (list = new FreeList()));
    list.push({ method, thisObj });
  }

  remove(event: string, method: BubbleHandler, thisObj: unknown): boolean {
    const list = this._handlers?.get(event);
    return list?.removeFirstIf((one) => one.method === method && one.thisObj === thisObj) !== undefined;
  }

  /** Keeps the emptied lists for the next life of their node. */
  clear(): void {
    if (this._handlers) for (const list of this._handlers.values()) list.clear();
  }

  /** Answers whether somebody took the event. */
  deliver(event: string, args: unknown): boolean {
    const list = this._handlers?.get(event);
    if (!list?.length) return false;
    return !list.foreach_safe(({ method, thisObj }) => {
      const answer = Array.isArray(args) ? method.apply(thisObj, args) : method.call(thisObj, args);
      return answer === false;
    });
  }
}
