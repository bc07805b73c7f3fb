import { TimerServer } from '../TimerServer';

// biome-ignore lint/suspicious/noExplicitAny: each step takes what the step before it answered
type Step = (...args: any[]) => unknown;
// biome-ignore lint/suspicious/noExplicitAny: a step completes with whatever its continuation expects
type Complete = (...results: any[]) => void;

/**
 * One step in a chain of calls. `then` appends the next one, which gets this one's results. A step that answers
 * another chain lets the rest wait for that chain. Steps run inside the call that delivers, never later.
 */
export class ApcBase {
  private static readonly s_pool: ApcBase[] = [];
  private static s_backup: ApcBase[] = [];
  private static s_timer: number | null = null;

  private _proc: Step | null = null;
  private _inArgs: unknown[] | null = null;
  private _outArgs: unknown[] | null = null;
  private _isTriggered = false;
  private _next: ApcBase | null = null;
  /** Tells a completion that comes twice, and late, that its node serves another chain by now. */
  private _life = 0;

  /** Starts a chain: runs the function at once and goes on when it calls its completion. */
  static _process(run: (complete: Complete) => void): ApcBase {
    const head = ApcBase._create();
    const life = head._life;
    run((...results) => {
      if (head._life === life) head._trigger(null, results);
    });
    return head;
  }

  // biome-ignore lint/suspicious/noThenProperty: the name that the whole game calls
  then(callback: Step): ApcBase {
    const node = new ApcBase();
    node._proc = callback;
    this._append(node);
    return node;
  }

  private _trigger(inArgs: unknown[] | null, outArgs: unknown[] | null): void {
    const isFirst = !this._isTriggered;
    this._isTriggered = true;
    if (inArgs) this._inArgs = inArgs;
    if (outArgs) this._outArgs = outArgs;
    this._runStep();
    this._takeNext()?._trigger(this._outArgs, null);
    if (isFirst) this._gabage();
  }

  private _runStep(): void {
    const step = this._proc;
    if (!step) return;
    this._proc = null;
    const answer = step(...(this._inArgs ?? []));
    if (answer instanceof ApcBase) {
      const next = this._takeNext();
      if (next) answer._append(next);
    } else if (answer !== undefined) {
      this._outArgs ??= [answer];
    }
  }

  private _append(node: ApcBase): void {
    if (this._next) this._next._append(node);
    else if (this._isTriggered) node._trigger(this._outArgs, null);
    else this._next = node;
  }

  private _takeNext(): ApcBase | null {
    const next = this._next;
    this._next = null;
    return next;
  }

  private static _create(): ApcBase {
    const node = ApcBase.s_pool.pop() ?? new ApcBase();
    node._proc = null;
    node._inArgs = null;
    node._outArgs = null;
    node._isTriggered = false;
    node._next = null;
    node._life += 1;
    return node;
  }

  /** A released node keeps its results for a moment: whoever holds it may still attach a continuation. */
  private _gabage(): void {
    ApcBase.s_backup.push(this);
    ApcBase.s_timer ??= TimerServer.me.timer(0.1, 30, ApcBase, ApcBase._refillPool);
  }

  private static _refillPool(timer: number): void {
    for (const node of ApcBase.s_backup) ApcBase.s_pool.push(node);
    ApcBase.s_backup = [];
    if (TimerServer.me.isTimerComplete(timer)) ApcBase.s_timer = null;
  }
}

/** Chains of the game's own steps: animations, loads, promotions. */
export class Apc extends ApcBase {
  static process(run: (complete: Complete) => void): ApcBase {
    return ApcBase._process(run);
  }

  static isApc(value: unknown): value is ApcBase {
    return value instanceof ApcBase;
  }
}

/** Whoever answers remote calls: calls back once, perhaps before it returns. */
export interface RpcProxy {
  process(api: unknown, pars: unknown, callback: Complete): void;
}

/** Chains that begin with a remote call. */
export class Rpc extends ApcBase {
  static readonly Method = { Get: 'Get', Post: 'Post' } as const;
  static readonly Result = { Success: 'success', Failed: 'failed' } as const;

  static process(proxy: RpcProxy, api: unknown, pars?: unknown): ApcBase {
    return ApcBase._process((complete) => proxy.process(api, pars, complete));
  }

  static processT(proxy: RpcProxy, api: unknown, pars?: unknown): ApcBase {
    return Rpc.process(proxy, api, pars);
  }
}

/** `Rpc` under the name that typed callers use. */
export class RpcT extends Rpc {}
