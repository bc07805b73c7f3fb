import type { DailyPlayCfg, FunctionEntry } from '../../world/tables/types';
import { Cfg } from '../foundation/Cfg';
import { FastDict } from '../foundation/ferrun/FastDict';
import { functionSlot } from '../park/services';
import { type SideGame, sideGames } from './sideGames';

export type PlayEntry = DailyPlayCfg['funcs'][number];

/** The side games as the hub lists them. A type is a value of `funcType` in their table. */
export class DailyPlayMgr {
  private static _me: DailyPlayMgr | null = null;

  /** Those that open first come first. */
  readonly funcSortedList: readonly PlayEntry[];
  private readonly _entries = new FastDict<PlayEntry>();

  private constructor() {
    const { funcs } = Cfg.DailyPlayCfg;
    for (const entry of funcs) this._entries.setValue(entry.type, entry);
    const level = ({ type }: PlayEntry) => this.getFuncUnlockLvl(type) ?? Number.MAX_VALUE;
    this.funcSortedList = [...funcs].sort((a, b) => level(a) - level(b));
  }

  static get me(): DailyPlayMgr {
    DailyPlayMgr._me ??= new DailyPlayMgr();
    return DailyPlayMgr._me;
  }

  getSideGame(funcType: number): SideGame {
    const names = Object.keys(sideGames) as (keyof typeof sideGames)[];
    return sideGames[names.find((name) => Cfg.DailyPlayCfg.funcType[name] === funcType)!];
  }

  getFuncCfg(funcType: number): FunctionEntry {
    return Cfg.FuncList[this.getSideGame(funcType).func];
  }

  /** The park level that opens it. */
  getFuncUnlockLvl(funcType: number): number | undefined {
    return this.getFuncCfg(funcType).condition?.parkLevel;
  }

  isFuncUnlocked(funcType: number): boolean {
    return functionSlot.use.isFuncOpen(this.getFuncCfg(funcType));
  }

  /** How often it was played. */
  getFuncEntryTimes(funcType: number): number {
    return this.getSideGame(funcType).played();
  }

  /** How much of it is left. */
  getRestTxt(funcType: number): string {
    return `${this._entries.getValue(funcType)!.restText}${this.getSideGame(funcType).rest()}`;
  }
}
