import type { Listener } from './EventDispatcher';
import { FreeList } from './ferrun/FreeList';

interface Entry {
  caller: unknown;
  func: Listener;
}

const poolSize = 30;

/** One announcement to many listeners: (caller, function) pairs, called in the order in which they were added. */
export class EventDelegate {
  private static readonly s_pool: EventDelegate[] = [];

  private _records: FreeList<Entry> | null = null;

  static create(): EventDelegate {
    return EventDelegate.s_pool.pop() ?? new EventDelegate();
  }

  /** Gives the list back. Answers null, so that its owner clears the field in the same statement. */
  static gabage(list: EventDelegate | null | undefined): null {
    if (list) {
      list.clear();
      if (EventDelegate.s_pool.length < poolSize) EventDelegate.s_pool.push(list);
    }
    return null;
  }

  get records(): FreeList<Entry> {
    this._records ??= new FreeList();
    return this._records;
  }

  /** A pair that is added twice is called twice. */
  add(caller: unknown, func: Listener | null | undefined): void {
    if (func) this.records.push({ caller, func });
  }

  addIfNotExist(caller: unknown, func: Listener | null | undefined): void {
    if (func && this._indexOf(caller, func) < 0) this.add(caller, func);
  }

  /** Takes off the pair once, or without a function everything of this caller. */
  remove(caller: unknown, func?: Listener | null): void {
    if (!this._records) return;
    if (func) this._records.removeAt(this._indexOf(caller, func));
    else if (caller) this._records.removeIf((entry) => entry.caller === caller);
  }

  /** How often the pair, or without a function the caller, is listed. */
  exist(caller: unknown, func?: Listener | null): number {
    let count = 0;
    this._records?.foreach_unsafe((entry) => {
      if (isSameCaller(entry, caller) && (!func || entry.func === func)) count += 1;
    });
    return count;
  }

  clear(): void {
    this._records?.clear();
  }

  execute(...values: unknown[]): void {
    this._records?.foreach(({ caller, func }) => {
      func.apply(caller, values);
    });
  }

  executeWithoutArgs(): void {
    this.execute();
  }

  private _indexOf(caller: unknown, func: Listener): number {
    return this._records?.indexIf((entry) => entry.func === func && isSameCaller(entry, caller)) ?? -1;
  }
}

/** No caller is the same as no caller, whether it is null or left out. */
function isSameCaller(entry: Entry, caller: unknown): boolean {
  return (entry.caller ?? null) === (caller ?? null);
}
