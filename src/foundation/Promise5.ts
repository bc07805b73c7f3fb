// biome-ignore lint/suspicious/noExplicitAny: a promise without a type hands over whatever its service delivers
type Any = any;
type Continuation<Values extends unknown[]> = (...values: Values) => void;
type Executor<Values extends unknown[]> = (resolve: Continuation<Values>, reject: Continuation<Any[]>) => void;

/**
 * What every asynchronous service answers. Not a native promise: the continuation runs inside the call that
 * delivers, or inside `then` when the result is there already, and once more with every further delivery.
 */
export class Promise5<Values extends unknown[] = Any[]> {
  private _resolve: Continuation<Values> | null = null;
  private _reject: Continuation<Any[]> | null = null;
  private _retOfResolve: Values | null = null;
  private _retOfReject: Any[] | null = null;

  constructor(executor?: Executor<Values>) {
    if (executor) this._apply_promise(executor);
  }

  /** Attaches the one pair of continuations, in place of an earlier pair. */
  // biome-ignore lint/suspicious/noThenProperty: the name that the whole game calls
  then(onResolve?: Continuation<Values> | null, onReject?: Continuation<Any[]> | null): void {
    this._resolve = onResolve ?? null;
    if (this._retOfResolve) this._resolve?.(...this._retOfResolve);
    this._reject = onReject ?? null;
    if (this._retOfReject) this._reject?.(...this._retOfReject);
  }

  protected _apply_promise(executor: Executor<Values>): void {
    executor(
      (...values) => {
        this._retOfResolve = values;
        this._resolve?.(...values);
      },
      (...values) => {
        this._retOfReject = values;
        this._reject?.(...values);
      },
    );
  }
}

export class Promise5T<A> extends Promise5<[A]> {}
export class Promise5T2<A, B> extends Promise5<[A, B]> {}
export class Promise5T3<A, B, C> extends Promise5<[A, B, C]> {}
export class Promise5T4<A, B, C, D> extends Promise5<[A, B, C, D]> {}
