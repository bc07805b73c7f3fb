/** A timer of the host; what it is differs from host to host. */
export type HostTimer = ReturnType<typeof setTimeout>;

/**
 * The error guard: code run here reports its exception as one line and lets the caller go on.
 * In test mode exceptions pass, so that a developer sees them where they happen.
 */
export class xlaya {
  private static _out_error: ((line: string) => void) | null = null;
  private static _version: string | null = null;
  private static _isTest = false;

  /** Where error lines go; until a sink is set, and in test mode, they go to the console. */
  static set write_error(sink: ((line: string) => void) | null) {
    xlaya._out_error = sink;
  }

  /** Stands in brackets at the head of each line. */
  static set version(text: string) {
    xlaya._version = text;
  }

  static set isTest(on: boolean) {
    xlaya._isTest = on;
  }

  /** Runs the function; `place` names it in the error line. */
  static execute(place: string, run: () => void): void {
    if (xlaya._isTest) {
      run();
      return;
    }
    try {
      run();
    } catch (error) {
      xlaya.error('[G_ERR]', place, xlaya.descError(error));
    }
  }

  static error(...values: unknown[]): void {
    if (!values.length) return;
    if (!xlaya._out_error || xlaya._isTest) {
      console.error(...values);
      return;
    }
    try {
      xlaya._out_error([`[${xlaya._version ?? '0.0.0'}]`, ...values].map(String).join(' '));
    } catch (error) {
      // A broken sink must not bring down what the guard protects.
      console.error(...values, error);
    }
  }

  /** An exception as one line of text; test mode throws it again. */
  static descError(error: unknown): string {
    if (xlaya._isTest) throw error;
    const stack = (error as Error | null | undefined)?.stack;
    return (stack || String(error)).replace(/[\r\n]/g, ' ->');
  }

  static setTimeout(handler: ((...args: unknown[]) => void) | null, delay: number, ...args: unknown[]): HostTimer {
    return globalThis.setTimeout(() => xlaya._runTimer('timeout', handler, args), delay);
  }

  static setInterval(handler: ((...args: unknown[]) => void) | null, period: number, ...args: unknown[]): HostTimer {
    return globalThis.setInterval(() => xlaya._runTimer('interval', handler, args), period);
  }

  /** Ends a timeout or an interval. */
  static clearTimeout(handle?: HostTimer | null): void {
    globalThis.clearTimeout(handle ?? undefined);
  }

  /** Ends an interval or a timeout. */
  static clearInterval(handle?: HostTimer | null): void {
    globalThis.clearInterval(handle ?? undefined);
  }

  private static _runTimer(place: string, handler: ((...args: unknown[]) => void) | null, args: unknown[]): void {
    if (handler) xlaya.execute(place, () => handler(...args));
  }
}
