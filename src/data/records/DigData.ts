import type { ItemCount } from '../../../world/tables/types';
import type { ApcBase } from '../../foundation/ferrun/Apc';
import { GameDataKey } from '../../foundation/storageKeys';
import { isNull, toNumber } from '../../foundation/values';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { Player } from '../player/Player';
import { TableServer } from '../tables/TableServer';
import { rpc } from './operations';
import { RpcDataBase } from './RpcDataBase';
import { type Form, flagForm, listForm, mapForm, nullable, recordForm, wholeForm } from './salvage';

/** What was got from one pool, by dig level; null after the pool was filled anew. */
export type GotFragments = Record<string, ItemCount[] | null>;
type PoolID = 1 | 2 | 3;

/** Each dig on a level costs more than the one before; the steps grow with the level and with the digs. */
const priceStep = (level: number, digs: number): number => (15 + 3 * (level - 1)) * (1 + digs / 60);

/** What the player has dug. */
export class DigData extends RpcDataBase {
  /** With today's count, and once more without it when the level is counted. */
  static readonly Event = { DigCountChange: 'dig_count_change' } as const;

  static readonly digMsg = {
    compensation: 'compensation',
    poolById: 'poolById',
    fragmentPool1: 'fragmentPool1',
    fragmentPool2: 'fragmentPool2',
    fragmentPool3: 'fragmentPool3',
    digCount: 'digCount',
    fossilPosInset: 'fossilPosInset',
  } as const;

  // How often the player digs, and what that costs.

  get dayDigCount(): number {
    return toNumber(this.getTodayValue(GameDataKey.DigCountToday, 0));
  }

  set dayDigCount(count: number) {
    this.setTodayValue(GameDataKey.DigCountToday, count);
    this.event(DigData.Event.DigCountChange, count);
  }

  get allDigCount(): number {
    return Object.values(this._digCounts).reduce((sum, { count }) => sum + count, 0);
  }

  getDigCountByStage(level: number): number {
    return this._digCounts[level]?.count ?? 0;
  }

  /** Coins for the next dig on this level. */
  getStageNextCost(level: number): number {
    return this._digCounts[level]?.cost || (TableServer.digLevelTable.getDigLevel(level)?.baseMoney ?? 0);
  }

  addOnceDigCount(level: number): void {
    this.dayDigCount += 1;
    const counts = this._digCounts;
    const count = this.getDigCountByStage(level) + 1;
    // The first two digs raise the price alike.
    const step = priceStep(level, Math.max(1, count - 1));
    counts[level] = { count, cost: Math.floor(this.getStageNextCost(level) + step) };
    this.setValue(GameDataKey.DigCount, counts);
    this.event(DigData.Event.DigCountChange);
    if (count === 1) NotifyMgr.me.invalidNode(NotifyNodeID.digEnter);
  }

  // The pools of fossils.

  /** The last dig found no fossil, so the next one has better chances. */
  get digCompensation(): boolean {
    return this.getValue(GameDataKey.DigCompensation, false);
  }

  setDigCompensation(isDue: boolean): void {
    this.setValue(GameDataKey.DigCompensation, isDue);
  }

  get gotFragments1(): GotFragments {
    return this.getValue(GameDataKey.GotFragmentsPool1, {});
  }

  get gotFragments2(): GotFragments {
    return this.getValue(GameDataKey.GotFragmentsPool2, {});
  }

  get gotFragments3(): GotFragments {
    return this.getValue(GameDataKey.GotFragmentsPool3, {});
  }

  setGotFragments1(got: GotFragments): void {
    this.setValue(GameDataKey.GotFragmentsPool1, got);
  }

  setGotFragments2(got: GotFragments): void {
    this.setValue(GameDataKey.GotFragmentsPool2, got);
  }

  setGotFragments3(got: GotFragments): void {
    this.setValue(GameDataKey.GotFragmentsPool3, got);
  }

  getGotFragmentsById(pool: number): GotFragments | undefined {
    return isPool(pool) ? this[`gotFragments${pool}`] : undefined;
  }

  setGotFragmentsById(pool: number, got: GotFragments): void {
    if (isPool(pool)) this[`setGotFragments${pool}`](got);
  }

  // The puzzle.

  getVornFossilPosIsInset(vorn: number | string, fossil: number | string, pos: string): boolean | undefined {
    const flag = this.getValue(insetKey(vorn, fossil, pos));
    if (!isNull(flag)) return flag;
    // Players of old have one map, in which being there means being inset. It is never changed, so a newer flag counts first.
    return isNull(this.getValue(GameDataKey.FossilPosInset)?.[vorn]?.[fossil]?.[pos]) ? undefined : true;
  }

  setVornFossilPosIsInset(vorn: number | string, fossil: number | string, pos: string, inset = true): void {
    this.setValue(insetKey(vorn, fossil, pos), inset);
  }

  // Introductions of items.

  get digNewItemDesc(): number[] {
    return this.getValue(GameDataKey.DigNewItemDesc, []);
  }

  checkDigItemDescPoped(item: number): boolean {
    return this.digNewItemDesc.includes(item);
  }

  /** Remembers that the item has been introduced. */
  synDigItemDescPopde(item: number): void {
    if (!this.checkDigItemDescPoped(item)) this.setValue(GameDataKey.DigNewItemDesc, [...this.digNewItemDesc, item]);
  }

  // Dig levels.

  checkLvUnlock(level: number): boolean {
    return Player.level >= (TableServer.digLevelTable.getDigLevel(level)?.unlockLv ?? Number.POSITIVE_INFINITY);
  }

  /** How many levels are open; none counts behind the first closed one. */
  unlockLevelNum(): number {
    const levels = TableServer.digLevelTable.digLevelDic.values();
    const closed = levels.findIndex(({ unlockLv }) => unlockLv > Player.level);
    return closed < 0 ? levels.length : closed;
  }

  // Remote operations.

  /** Draws the next dig; the continuation gets what lies in the ground. */
  askDig(level: number): ApcBase {
    return this.rpc(rpc.dig.start, { level: String(level) });
  }

  /** Ends a dig: per fossil drawn its id, or nothing where it stayed in the ground. */
  digReward(fossil: (number | null | undefined)[], items: number[]): ApcBase {
    return this.rpc(rpc.dig.reward, { fossil, items });
  }

  protected override _forms(): Record<string, Form> {
    const whole = wholeForm();
    const pool = mapForm(nullable(listForm(recordForm({ id: whole, num: whole }))));
    return {
      [GameDataKey.DigCount]: mapForm(recordForm({ count: whole, cost: whole })),
      [GameDataKey.DigCompensation]: flagForm,
      [GameDataKey.GotFragmentsPool1]: pool,
      [GameDataKey.GotFragmentsPool2]: pool,
      [GameDataKey.GotFragmentsPool3]: pool,
      [GameDataKey.DigNewItemDesc]: listForm(whole),
    };
  }

  /** Ignores names that it doesn't know. */
  // biome-ignore lint/suspicious/noExplicitAny: each message has its own payload
  protected override onMsg(_msgType: string, name: string, payload: any): boolean {
    const names = DigData.digMsg;
    if (name === names.compensation) this.setDigCompensation(payload);
    else if (name === names.poolById) this.setGotFragmentsById(payload.id, payload.value);
    else if (name === names.fragmentPool1) this.setGotFragments1(payload);
    else if (name === names.fragmentPool2) this.setGotFragments2(payload);
    else if (name === names.fragmentPool3) this.setGotFragments3(payload);
    else if (name === names.digCount) this.addOnceDigCount(payload);
    else if (name === names.fossilPosInset) {
      this.setVornFossilPosIsInset(payload.vorn, payload.fossil, payload.pos, payload.inset);
    }
    return true;
  }

  private get _digCounts(): Record<string, { count: number; cost: number }> {
    return this.getValue(GameDataKey.DigCount, {});
  }
}

function isPool(pool: number): pool is PoolID {
  return pool === 1 || pool === 2 || pool === 3;
}

function insetKey(vorn: number | string, fossil: number | string, pos: string): string {
  return `${GameDataKey.FossilPosInset}-${vorn}-${fossil}-${pos}`;
}
