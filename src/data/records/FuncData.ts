import type { FunctionEntry } from '../../../world/tables/types';
import { RpcDataBase } from './RpcDataBase';
import { choiceForm, type Form, mapForm } from './salvage';

/** A function by its name, or by its entry in the configuration. */
type Func = string | FunctionEntry;

/** The functions of the game that the player has unlocked. What is open stays open. */
export class FuncData extends RpcDataBase {
  static readonly Key = { Unlocked: 'Unlocked' } as const;
  /** `Unlock` comes with the function's name. */
  static readonly Event = { Unlock: 'unlock' } as const;

  private _unlocked: Record<string, true> = {};

  isFuncOpen(func: Func): boolean {
    return this._unlocked[nameOf(func)] === true;
  }

  isFuncLocked(func: Func): boolean {
    return !this.isFuncOpen(func);
  }

  /** Only the function manager decides when a function opens. */
  _internal_unlockFunc(func: Func): void {
    if (this.isFuncOpen(func)) return;
    const name = nameOf(func);
    this._unlocked[name] = true;
    this.setValue(FuncData.Key.Unlocked, this._unlocked);
    this.event(FuncData.Event.Unlock, name);
  }

  protected override _forms(): Record<string, Form> {
    return { [FuncData.Key.Unlocked]: mapForm(choiceForm(true)) };
  }

  protected override onSync(): void {
    this._unlocked = this.getValue(FuncData.Key.Unlocked, {});
  }
}

function nameOf(func: Func): string {
  return typeof func === 'string' ? func : func.name!;
}
