import type { FunctionEntry } from '../../../world/tables/types';
import { FuncData } from '../../data/records/FuncData';
import { RpcServer } from '../../data/records/RpcServer';
import { Cfg } from '../../foundation/Cfg';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { ParkTargetMgr } from '../targets/ParkTargetMgr';

/** A function by its name, or by its entry in the configuration. */
type Func = string | FunctionEntry;

/** Opens the functions of the game, most of them by park level. What is open stays open. */
export class FuncMgr extends EventDispatcher {
  static readonly FuncList = {
    Sign: 'sign',
    CollectionGet: 'collectionGet',
    Collection: 'collection',
    KnockEgg: 'knockEgg',
    Explore: 'explore',
    Boom: 'boom',
  } as const;

  /** Both come with the function's name. */
  static readonly Event = {
    Unlock: FuncData.Event.Unlock,
    /** The player has been told of it, or needn't be. */
    UnlockComplete: 'unlock_complete',
  } as const;

  private static _me: FuncMgr | null = null;

  constructor() {
    super();
    if (FuncMgr._me) throw new Error('FuncMgr constructed more than ONCE!');
    FuncMgr._me = this;
    for (const [name, entry] of Object.entries(Cfg.FuncList)) entry.name = name;
    ParkTargetMgr.me.on(ParkTargetMgr.Event_ParkLevelUp, this, this._openByLevel);
    RpcServer.funcData.on(FuncData.Event.Unlock, this, this._onUnlock);
    RpcServer.funcData.pipe(this);
    this._openByLevel();
  }

  /** The one manager; there is none before the game has built it. */
  static get me(): FuncMgr {
    return FuncMgr._me as FuncMgr;
  }

  getFuncName(func: Func): string {
    return typeof func === 'string' ? func : func.name!;
  }

  getFuncCfg(name: string): FunctionEntry | undefined {
    return Cfg.FuncList[name];
  }

  /** The park level that opens it; none for those that open in another way. */
  getFuncUnlockLvl(func: FunctionEntry): number | undefined {
    return this.getFuncCfg(func.name!)?.condition?.parkLevel;
  }

  isFuncOpen(func: Func): boolean {
    return RpcServer.funcData.isFuncOpen(func);
  }

  isFuncLocked(func: Func): boolean {
    return !this.isFuncOpen(func);
  }

  isAllFuncOpened(): boolean {
    return Object.values(Cfg.FuncList).every((entry) => this.isFuncOpen(entry));
  }

  unlockFunc(func: Func): void {
    RpcServer.funcData._internal_unlockFunc(func);
  }

  /** Opens every locked function for which the check answers true. */
  checkAllFuncUnlockBy<Args extends unknown[]>(
    check: (entry: FunctionEntry, ...args: Args) => boolean,
    thisObj?: unknown,
    ...args: Args
  ): void {
    for (const entry of Object.values(Cfg.FuncList)) {
      if (this.isFuncLocked(entry) && check.call(thisObj ?? this, entry, ...args)) this.unlockFunc(entry);
    }
  }

  private _openByLevel(): void {
    const isReached = ({ condition }: FunctionEntry, level: number) => (condition?.parkLevel ?? Infinity) <= level;
    this.checkAllFuncUnlockBy(isReached, null, ParkTargetMgr.me.parkLevel);
  }

  private _onUnlock(name: string): void {
    const entry = this.getFuncCfg(name);
    if (entry) this._complete(entry);
  }

  private _complete({ name }: FunctionEntry): void {
    this.event(FuncMgr.Event.UnlockComplete, name);
  }
}
