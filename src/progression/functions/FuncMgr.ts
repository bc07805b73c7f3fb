import type { FunctionEntry } from '../../../world/tables/types';
import { FuncData } from '../../data/records/FuncData';
import { RpcServer } from '../../data/records/RpcServer';
import { Cfg } from '../../foundation/Cfg';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { TimerServer } from '../../foundation/TimerServer';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { GuideMgr } from '../guides/GuideMgr';
import { ParkTargetMgr } from '../targets/ParkTargetMgr';
import { bringHome, isHomeAlone } from '../wayHome';
import { FuncOpenDlg } from './FuncOpenDlg';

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

  /** The guides of new functions that the player hasn't seen to the end, the next one first. */
  private _guides: string[] = [];
  private _homeTimer: number | null = null;

  constructor() {
    super();
    if (FuncMgr._me) throw new Error('FuncMgr constructed more than ONCE!');
    FuncMgr._me = this;
    for (const [name, entry] of Object.entries(Cfg.FuncList)) entry.name = name;
    ParkTargetMgr.me.on(ParkTargetMgr.Event_ParkLevelUp, this, this._openByLevel);
    RpcServer.funcData.on(FuncData.Event.Unlock, this, this._onUnlock);
    RpcServer.funcData.pipe(this);
    // One guide may lead straight into another: that one goes first.
    GuideMgr.me.on(GuideMgr.Event.GuideEnd, this, () => TimerServer.me.nextFrame(this, this._leadOnFromHome));
    // Whoever has closed the game at a popup still gets its guide.
    for (const entry of Object.values(Cfg.FuncList)) if (this.isFuncOpen(entry)) this._await(entry);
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

  /** Starts the next guide, unless the player is being led already. Who is in the midst of something ends that first. */
  leadOn(): void {
    const guides = GuideMgr.me;
    this._guides = this._guides.filter((name) => !guides.checkGuideDone(name));
    if (!this._guides.length || guides.isGuiding) return;
    if (!bringHome()) this._leadOnFromHome();
    // The popup of new functions completes those that still waited in it: the first of them may have started a guide.
    else if (!guides.isGuiding) guides.startGuide(this._guides[0]);
  }

  /** The player may still have to do with what the last guide has led to: a gift, or a game that was paid for. */
  private _leadOnFromHome(): void {
    this._homeTimer = TimerServer.me.destroy(this._homeTimer);
    if (isHomeAlone()) this.leadOn();
    else if (this._guides.length) this._homeTimer = TimerServer.me.delay(1, this, this._leadOnFromHome);
  }

  private _openByLevel(): void {
    const isReached = ({ condition }: FunctionEntry, level: number) => (condition?.parkLevel ?? Infinity) <= level;
    this.checkAllFuncUnlockBy(isReached, null, ParkTargetMgr.me.parkLevel);
  }

  private _onUnlock(name: string): void {
    const entry = this.getFuncCfg(name);
    if (!entry) return;
    if (entry.unlock ?? true) {
      FuncOpenDlg.popup(entry, this._complete, this);
      NotifyMgr.me.refreshAll();
    } else this._complete(entry);
  }

  private _complete({ name, complete }: FunctionEntry): void {
    this.event(FuncMgr.Event.UnlockComplete, name);
    if (this._await({ complete })) this.leadOn();
  }

  /** Answers whether there is a guide to wait for. */
  private _await({ complete }: FunctionEntry): boolean {
    if (complete?.guide) this._guides.push(complete.guide);
    return Boolean(complete?.guide);
  }
}
