import type { Listener } from './EventDispatcher';

/** A function with its receiver and first arguments, to be called later; one-shot handlers return to a pool after their call. */
export class Handler {
  private static _pool: Handler[] = [];

  caller: unknown = null;
  method: Listener | null = null;
  args: unknown[] | null = null;
  once = false;

  /** A handler from the pool; `once` (the default) lets it run a single time. */
  static create(caller: unknown, method: Listener, args?: unknown[] | null, once = true): Handler {
    const handler = Handler._pool.pop() ?? new Handler();
    handler.caller = caller;
    handler.method = method;
    handler.args = args ?? null;
    handler.once = once;
    return handler;
  }

  run(): unknown {
    return this._call([]);
  }

  /** Runs with further values behind the stored arguments; a list is spread. */
  runWith(data: unknown): unknown {
    return this._call(Array.isArray(data) ? data : data === undefined ? [] : [data]);
  }

  /** Forgets what was to be called; a cleared handler does nothing. */
  clear(): this {
    this.caller = null;
    this.method = null;
    this.args = null;
    return this;
  }

  /** Gives an unused handler back to the pool. */
  recover(): void {
    if (this.method) Handler._pool.push(this.clear());
  }

  private _call(values: unknown[]): unknown {
    const { caller, method, args } = this;
    if (!method) return undefined;
    // Back in the pool before the call, so that the callee may take this very object again.
    if (this.once) this.recover();
    return method.call(caller, ...(args ?? []), ...values);
  }
}
