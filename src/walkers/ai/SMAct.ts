import type { AiState } from '../../../world/tables/types';
import { FreeList } from '../../foundation/ferrun/FreeList';
import type { AIActPar, SMProxy } from './SMProxy';
import type { SMState } from './SMState';

export type ActComplete = (act: SMAct, success: boolean) => void;

/** What a state does while it lasts. Acts are pooled: after its end nobody touches one. */
export class SMAct implements AIActPar {
  static readonly State = { Disposed: -1, Ready: 0, Excecuting: 1, Success: 2, Failed: 3 } as const;

  private static readonly _pool = new FreeList<SMAct>();

  private _smSt: SMState | null = null;
  private _proxy: SMProxy | null = null;
  private _state: number = SMAct.State.Disposed;
  private _callback: ActComplete | null = null;
  private _caller: unknown = null;

  static create<Act extends SMAct>(type: new () => Act, state: SMState, args: unknown[] = []): Act {
    const act = (SMAct._pool.removeFirstIf((one) => one instanceof type) as Act | undefined) ?? new type();
    act._smSt = state;
    act._proxy = state.proxy;
    act._state = SMAct.State.Ready;
    act.onReset(...args);
    return act;
  }

  /** Ends the act if it still runs, and takes it back. Answers null, so that its owner clears the field in the same statement. */
  static gabage(act: SMAct | null | undefined, notify = false): null {
    if (act?._state === SMAct.State.Excecuting) act.cancel(true, notify);
    // Whoever was notified may have given it back already.
    if (!act || act._state === SMAct.State.Disposed) return null;
    act._state = SMAct.State.Disposed;
    act.onDestroy();
    act._smSt = act._proxy = act._callback = null;
    act._caller = null;
    SMAct._pool.push(act);
    return null;
  }

  get state(): number {
    return this._state;
  }

  /** There is one from `onReset` to `onDestroy`, and so is the proxy. */
  get smSt(): SMState {
    return this._smSt as SMState;
  }

  get proxy(): SMProxy {
    return this._proxy as SMProxy;
  }

  get cfg(): AiState {
    return this.smSt.cfg;
  }

  get actName(): string {
    return this.cfg.act ?? '';
  }

  execute(callback?: ActComplete | null, caller?: unknown): void {
    this._callback = callback ?? null;
    this._caller = caller;
    this._state = SMAct.State.Excecuting;
    this.onExe();
  }

  /** The act has come to its end by itself. */
  complete(success = true): void {
    if (this._state !== SMAct.State.Excecuting) return;
    this._state = SMAct.State.Success;
    this.onComplete(false, success);
    this._end(success, true);
  }

  cancel(success = false, notify = false): void {
    if (this._state !== SMAct.State.Excecuting) return;
    this._state = SMAct.State.Failed;
    this.onComplete(true, success);
    this._end(success, notify);
  }

  singlePar<Value>(name: string, def?: Value): Value {
    return this.smSt.singlePar(name, def);
  }

  arrayPar(name: string, def?: string): string {
    return this.smSt.arrayPar(name, def);
  }

  rangePar(name: string, def?: number, isInt?: boolean): number {
    return this.smSt.rangePar(name, def, isInt);
  }

  /** Takes what `interrupt` was given beside the state's name. */
  protected onReset(..._args: unknown[]): void {}
  protected onDestroy(): void {}
  protected onExe(): void {}
  protected onComplete(_byCancel: boolean, _success: boolean): void {}

  /** The callback may give the act back, and somebody else may take it at once. */
  private _end(success: boolean, notify: boolean): void {
    const callback = this._callback;
    this._callback = null;
    if (notify) callback?.call(this._caller, this, success);
  }
}
