import type { Cell } from '../../../world/tables/types';
import { SheetRow } from '../../data/tables/SheetRow';
import { TableServer } from '../../data/tables/TableServer';
import { ttt } from '../../foundation/text';
import type { GComponent } from '../../kit/GComponent';
import type { PersistentFields } from '../../link/store/PersistentFields';
import { BattlegroundHelper } from '../BattlegroundHelper';
import { type TalentAffectType, TalentState, TalentType } from './kinds';

/** A talent as the open talent page shows it. */
export interface TalentNodeView {
  /** The line from its row to the next one. */
  readonly line: GComponent | null;
  refreshUI(): void;
}

/** One talent. Each level makes the vorns that it is for a little better at one thing. */
export class TalentNode extends SheetRow<'talent'> {
  readonly id = this._integer('id');
  readonly desc = this._text('desc');
  readonly type = this._integer('type') as TalentType;
  readonly battleType = this._integer('battleType');
  /** The species of a small talent. */
  readonly vornType = this._integer('vornType');
  readonly affectType = this._integer('affectType') as TalentAffectType;
  /** Percent, by level. */
  readonly factors = this._numbers('factors');
  /** Talent points, by level. */
  readonly costs = this._numbers('costs');
  /** None at the top of the tree. */
  readonly parentIds = this._list('parents');
  /** The level that each parent must have before this talent can be activated. */
  readonly levelLimit = this._list('levelLimit');
  readonly icon = this._text('icon');
  readonly grayIcon = this._text('grayIcon');

  readonly parentNodes: TalentNode[] = [];
  /** By id. */
  readonly childNodes: TalentNode[] = [];
  /** While the talents are on the screen. */
  nodeUI: TalentNodeView | null = null;

  private _state: TalentState = TalentState.cant;

  constructor(
    cells: readonly Cell[],
    private readonly _levels: PersistentFields,
  ) {
    super('talent', cells);
  }

  get level(): number {
    return this._levels.getValue(`lv${this.id}`, 0);
  }

  /** Leaves all states as they are; see `refreshState`. */
  set level(level: number) {
    this._levels.setValue(`lv${this.id}`, level);
  }

  get maxLevel(): number {
    return this.factors.length;
  }

  get isMaxLevel(): boolean {
    return this.level >= this.maxLevel;
  }

  get curFactor(): number {
    return this.level > 0 ? this.factors[this.level - 1] : 0;
  }

  /** At the top, the one that it has. */
  get nextFactor(): number {
    return this.factors[Math.min(this.level + 1, this.maxLevel) - 1];
  }

  /** At the top, what the last level has cost. */
  get upgradeCost(): number {
    return this.costs[Math.min(this.level, this.maxLevel - 1)];
  }

  /** Whether the game has whom it is for, and all that stands above it. */
  get isAready(): boolean {
    const hasSpecies = this.type !== TalentType.small || Boolean(TableServer.vornTable.getVornsByType(this.vornType));
    return hasSpecies && this.parentNodes.every((parent) => parent.isAready);
  }

  get state(): TalentState {
    return this._state;
  }

  get name(): string {
    if (!this.isAready) return ttt('未开放');
    if (this.type === TalentType.small) return TableServer.vornTable.getNameByType(this.vornType);
    if (this.type === TalentType.god) return ttt('圣沃恩');
    return BattlegroundHelper.getBattleTypeCfg(this.battleType)?.otherName ?? '';
  }

  addParent(node: TalentNode): void {
    this.parentNodes.push(node);
  }

  addChild(node: TalentNode): void {
    this.childNodes.push(node);
  }

  /** The caller takes the talent points. */
  upgrade(): void {
    if (this.isMaxLevel) return;
    this.level += 1;
    this.refreshState();
    for (const child of this.childNodes) child.refreshState();
  }

  /** Needed when its own level or a parent's was set. */
  refreshState(): void {
    const isReached = this.parentNodes.every(({ level }, i) => level >= this.levelLimit[i]);
    if (this.level > 0) this._state = TalentState.has;
    else this._state = isReached ? TalentState.can : TalentState.cant;
  }

  private _list(column: 'parents' | 'levelLimit'): number[] {
    return this._cell(column) ? this._integers(column) : [];
  }
}
