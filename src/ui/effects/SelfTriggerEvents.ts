import type { EventDispatcher } from '../../foundation/EventDispatcher';

/** Events that wait until an animation has shown what they tell of. */
export class SelfTriggerEvents {
  private _dispatcher: EventDispatcher | null = null;
  private readonly _events: [name: string, args: unknown][] = [];

  /** Who sends them. */
  set thisObj(dispatcher: EventDispatcher) {
    this._dispatcher = dispatcher;
  }

  pushEvents(name: string, args?: unknown): void {
    this._events.push([name, args]);
  }

  /** Sends all, in the order in which they came; another call sends them again. */
  doEvent(): void {
    for (const [name, args] of this._events) this._dispatcher?.event(name, args);
  }
}
