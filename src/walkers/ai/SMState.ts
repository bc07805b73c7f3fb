/*
 * Runs the acts of one machine state and passes on how they ended. `execute` has the machine make
 * an act and starts it; its end comes back through `_handleAct`, which keeps the result for `next`
 * and then calls the machine. A cancelled act reports nothing, so no next state follows from it.
 */
import type { AiState } from '../../../world/tables/types';
import { SMPar } from '../../foundation/SMPar';
import { SMAct } from './SMAct';
import type { SMAI } from './SMAI';
import type { AIActPar, SMProxy } from './SMProxy';

export type StateComplete = (state: SMState, success: boolean) => void;

/** One state of one machine, used again each time the machine comes back to it. */
export class SMState implements AIActPar {
  private static readonly _pool: SMState[] = [];

  private _ai: SMAI | null = null;
  private _proxy: SMProxy | null = null;
  private _name = '';
  private _cfg: AiState = {};
  private _pars: SMPar | null = null;
  private _success = true;
  private _act: SMAct | null = null;
  private _complete: StateComplete | null = null;
  private _caller: unknown = null;

  static create(ai: SMAI, proxy: SMProxy, name: string, cfg: AiState): SMState {
    const state = SMState._pool.pop() ?? new SMState();
    state._ai = ai;
    state._proxy = proxy;
    state._name = name;
    state._cfg = cfg;
    state._pars = SMPar.wrap(cfg as Record<string, unknown>);
    state._success = true;
    return state;
  }

  /** Answers null, so that its owner clears the field in the same statement. */
  static gabage(state: SMState | null | undefined): null {
    // A set `_ai` marks a state in use, so giving it back twice can't put it into the pool twice.
    if (!state?._ai) return null;
    state.cancel();
    state._ai = state._proxy = state._complete = null;
    state._caller = null;
    state._cfg = {};
    state._pars = SMPar.unwrap(state._pars);
    SMState._pool.push(state);
    return null;
  }

  dispose(): null {
    return SMState.gabage(this);
  }

  get ai(): SMAI {
    return this._ai as SMAI;
  }

  get proxy(): SMProxy {
    return this._proxy as SMProxy;
  }

  get name(): string {
    return this._name;
  }

  get cfg(): AiState {
    return this._cfg;
  }

  get ready(): boolean {
    return this._act === null;
  }

  get running(): boolean {
    return this._act?.state === SMAct.State.Excecuting;
  }

  /** Drawn anew at each look. */
  get next(): string {
    // `fail` is drawn only after a failure; if it yields nothing, `next` decides, with `idle` as
    // its default.
    return (!this._success && this.arrayPar('fail')) || this.arrayPar('next', 'idle');
  }

  /** Begins a new act. It may be over, and the state left, before this returns. */
  execute(complete: StateComplete, caller: unknown, args?: unknown[]): void {
    this.cancel();
    this._complete = complete;
    this._caller = caller;
    this._act = this.ai._internal_createAct(this._cfg.act ?? '', this._cfg, this, args);
    // The field is set before the act starts, because an act that ends at once must find it there
    // to be cleared by `_handleAct`.
    this._act.execute(this._handleAct, this);
  }

  /** Ends the act; nobody hears of it. */
  cancel(): void {
    const act = this._act;
    this._act = null;
    SMAct.gabage(act);
  }

  singlePar<Value>(name: string, def?: Value): Value {
    return this._pars?.singlePar(name, def);
  }

  arrayPar(name: string, def?: string): string {
    return this._pars?.arrayPar(name, def);
  }

  rangePar(name: string, def?: number, isInt?: boolean): number {
    return this._pars?.rangePar(name, def, isInt);
  }

  private _handleAct(act: SMAct, success: boolean): void {
    this._act = null;
    SMAct.gabage(act);
    this._success = success;
    const complete = this._complete;
    // Cleared before the call, since the callback may execute this same state again (idle after
    // idle) and set a new one, which clearing afterwards would wipe out.
    this._complete = null;
    complete?.call(this._caller, this, success);
  }
}
