import type { Listener } from '../../foundation/EventDispatcher';
import { FreeList } from '../../foundation/ferrun/FreeList';
import type { Customer } from './Customer';

/**
 * Something that a visitor does: from `execute` to `complete` or `cancel`. All kinds are pooled, so whoever started one gives it
 * back with `gabage` and forgets it. One that runs others inside owns them: it gives back the old one before it starts the next,
 * and the last one when it ends itself.
 */
export abstract class CustomerLogic {
  static readonly State = { Disposed: -1, Ready: 0, Excecuting: 1, Success: 2, Failed: 3 } as const;

  /** Sent by the visitor; its children do the same. */
  static readonly LogicEvents = {
    /** (seconds) */
    HappyEvent: 'happy',
    /** (seconds) */
    ViewEvent: 'view',
    /** (left x, right x, speed, seconds of cheering) */
    Crazy: 'crazy',
    /** (speed, direction, destination, seconds) */
    Move: 'move',
    /** (fork road) */
    EnterForkRoad: 'enterForkRoad',
    ExistForkRoad: 'existForkRoad',
  } as const;

  private static readonly s_pool = new FreeList<CustomerLogic>();

  private _customer: Customer | null = null;
  private _state: number = CustomerLogic.State.Ready;
  private _callback: Listener | null = null;
  private _caller: unknown = null;

  static create<L extends CustomerLogic>(type: new () => L, customer: Customer, ...args: Parameters<L['onReset']>): L {
    const pooled = CustomerLogic.s_pool.removeFirstIf((one) => one.constructor === type) as L | undefined;
    const logic = pooled ?? new type();
    logic._customer = customer;
    logic._state = CustomerLogic.State.Ready;
    logic.onReset(...args);
    return logic;
  }

  /** Ends it and takes it back. Answers null, so that its owner clears the field in the same statement. */
  static gabage(logic: CustomerLogic | null | undefined, notify = false): null {
    const { Disposed, Excecuting } = CustomerLogic.State;
    if (!logic || logic._state === Disposed) return null;
    const wasRunning = logic._state === Excecuting;
    logic._state = Disposed;
    if (wasRunning) logic.cancel(notify);
    logic._takeCallback();
    logic.onDestroy();
    logic._customer = null;
    logic._state = Disposed;
    CustomerLogic.s_pool.push(logic);
    return null;
  }

  /** Who does it, from `onReset` to `onDestroy`. */
  get customer(): Customer {
    return this._customer as Customer;
  }

  get state(): number {
    return this._state;
  }

  get name(): string {
    return 'logic';
  }

  /** Whether it waits while something else comes in between, and then begins again from where the visitor is. */
  get reentrant(): boolean {
    return false;
  }

  /** The callback comes once, with this and what `complete` was given. */
  execute(callback?: Listener | null, caller?: unknown): void {
    this._callback = callback ?? null;
    this._caller = caller;
    this._state = CustomerLogic.State.Excecuting;
    this.onExecute();
  }

  /** Does nothing unless it is running. The callback may end the whole visitor, so nothing may follow this call. */
  complete(success: boolean, ...args: unknown[]): void {
    const { Excecuting, Success, Failed } = CustomerLogic.State;
    if (this._state !== Excecuting) return;
    this._state = success ? Success : Failed;
    this.onComplete(...args);
    this._takeCallback()?.(this, ...args);
  }

  cancel(notify = false): void {
    this._state = CustomerLogic.State.Failed;
    this.onComplete();
    const callback = this._takeCallback();
    if (notify) callback?.(this);
  }

  /** Takes the arguments that follow the visitor in `create`. */
  // biome-ignore lint/suspicious/noExplicitAny: each kind has arguments of its own
  onReset(..._args: any[]): void {}

  protected onDestroy(): void {}
  protected onExecute(): void {}
  /** Also comes without a start before it. */
  protected onComplete(..._args: unknown[]): void {}

  private _takeCallback(): Listener | null {
    const { _callback: callback, _caller: caller } = this;
    this._callback = this._caller = null;
    return callback && ((...args) => callback.apply(caller, args));
  }
}
