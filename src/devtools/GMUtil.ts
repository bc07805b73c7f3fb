import { EventDispatcher } from '../foundation/EventDispatcher';
import { ttt } from '../foundation/text';
import { isNull } from '../foundation/values';
import { StorageEntry } from '../link/store/StorageEntry';
import { MessageTip } from '../ui/dialogs/MessageTip';

type Flags = Record<string, unknown>;

const storageKey = '__gm';

/**
 * Switches by which developers change how the game behaves, without touching what the player has. Temporary ones end with
 * the game, lasting ones stay on the device.
 */
export class GMUtil extends EventDispatcher {
  static readonly Event = {
    /** (name, new value, old value, whether it is a temporary one). */
    Flag: 'flag_changed',
  } as const;

  private static _me: GMUtil | null = null;

  private readonly _temporary: Flags = {};
  private readonly _lasting: Flags = { ...StorageEntry.local.getValue<Flags | null>(storageKey, null) };

  static get me(): GMUtil {
    GMUtil._me ??= new GMUtil();
    return GMUtil._me;
  }

  getFlag<T>(name: string, temp?: boolean, unset?: T): T {
    const flags = this._flagsOf(temp);
    const value = Object.hasOwn(flags, name) ? flags[name] : null;
    return (isNull(value) ? unset : value) as T;
  }

  /** Without `trigger` nobody hears of it. */
  setFlag(name: string, value: unknown, temp?: boolean, trigger = true): void {
    const flags = this._flagsOf(temp);
    const old = Object.hasOwn(flags, name) ? flags[name] : undefined;
    if (old === value) return;
    flags[name] = value;
    if (!temp) StorageEntry.local.setValue(storageKey, flags);
    if (!trigger) return;
    MessageTip.popLittleTip(ttt('GMFlag [{0}] {1} <- {2}', name, value, old));
    this.event(GMUtil.Event.Flag, [name, value, old, temp]);
  }

  getLocalFlag<T>(name: string, unset?: T): T {
    return this.getFlag(name, false, unset);
  }

  setLocalFlag(name: string, value: unknown, trigger?: boolean): void {
    this.setFlag(name, value, false, trigger);
  }

  getTempFlag<T>(name: string, unset?: T): T {
    return this.getFlag(name, true, unset);
  }

  setTempFlag(name: string, value: unknown, trigger?: boolean): void {
    this.setFlag(name, value, true, trigger);
  }

  private _flagsOf(temp: boolean | undefined): Flags {
    return temp ? this._temporary : this._lasting;
  }
}
