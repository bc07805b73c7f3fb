// biome-ignore lint/suspicious/noExplicitAny: listeners take whatever their sender sends
export type Listener = (...args: any[]) => unknown;

interface Registration {
  caller: unknown;
  listener: Listener;
  args: unknown[] | null;
  once: boolean;
  live: boolean;
}

/**
 * Sends named events to its listeners, at once and in the order in which they were added.
 * Nodes, components, wrappers, records and managers derive from it.
 */
export class EventDispatcher {
  // Lists are replaced, never changed, so that a send in progress keeps walking the one it began with.
  private _listeners: Map<string, Registration[]> | null = null;

  /** Adds a listener; the same (type, caller, listener) counts once. `args` come before the event's own values. */
  on(type: string, caller: unknown, listener: Listener, args?: unknown[]): this {
    return this._add(type, caller, listener, args ?? null, false);
  }

  /** Adds a listener that hears the next event only. */
  once(type: string, caller: unknown, listener: Listener, args?: unknown[]): this {
    return this._add(type, caller, listener, args ?? null, true);
  }

  /** Takes off exactly this (type, caller, listener). */
  off(type: string, caller: unknown, listener: Listener): this {
    return this._remove(type, (r) => r.caller === caller && r.listener === listener);
  }

  /** Takes off every listener of the type, or of all types. */
  offAll(type?: string): this {
    if (type !== undefined) return this._remove(type, () => true);
    for (const list of this._listeners?.values() ?? []) for (const r of list) r.live = false;
    this._listeners = null;
    return this;
  }

  /** Takes off everything that this caller listens to here. */
  offAllCaller(caller: unknown): this {
    for (const key of [...(this._listeners?.keys() ?? [])]) this._remove(key, (r) => r.caller === caller);
    return this;
  }

  hasListener(type: string): boolean {
    return this._listeners?.has(type) ?? false;
  }

  /**
   * Sends an event. A list is spread into separate arguments; any other value, 0 and false included,
   * is the one argument. Answers whether anybody listened.
   */
  event(type: string, data?: unknown): boolean {
    const list = this._listeners?.get(type);
    if (!list) return false;
    const values = Array.isArray(data) ? data : data === undefined ? [] : [data];
    for (const r of list) {
      if (!r.live) continue;
      if (r.once) this._remove(type, (other) => other === r);
      if (r.args) r.listener.call(r.caller, ...r.args, ...values);
      else r.listener.apply(r.caller, values);
    }
    return true;
  }

  /** Sends one value as it is. Once `ended(value)` holds, the listeners still to come do not hear of it. */
  eventUntil<T>(type: string, value: T, ended: (value: T) => boolean): void {
    const list = this._listeners?.get(type);
    if (!list) return;
    for (const r of list) {
      if (!r.live) continue;
      if (r.once) this._remove(type, (other) => other === r);
      if (r.args) r.listener.call(r.caller, ...r.args, value);
      else r.listener.call(r.caller, value);
      if (ended(value)) return;
    }
  }

  private _add(type: string, caller: unknown, listener: Listener, args: unknown[] | null, once: boolean): this {
    this._listeners ??= new Map();
    const list = this._listeners.get(type) ?? [];
    if (!list.some((r) => r.caller === caller && r.listener === listener)) {
      this._listeners.set(type, [...list, { caller, listener, args, once, live: true }]);
    }
    return this;
  }

  private _remove(type: string, matches: (r: Registration) => boolean): this {
    const list = this._listeners?.get(type);
    if (!list) return this;
    const kept = list.filter((r) => {
      if (!matches(r)) return true;
      r.live = false;
      return false;
    });
    if (kept.length) this._listeners?.set(type, kept);
    else this._listeners?.delete(type);
    return this;
  }
}
