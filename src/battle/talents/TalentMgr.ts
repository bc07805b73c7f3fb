import { ItemBag } from '../../data/items/ItemBag';
import { TableParser } from '../../data/tables/TableParser';
import { Cfg } from '../../foundation/Cfg';
import { FastDict } from '../../foundation/ferrun/FastDict';
import { format_string } from '../../foundation/text';
import { PersistentFields } from '../../link/store/PersistentFields';
import { functionSlot } from '../../park/services';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { TalentState } from './kinds';
import { TalentNode } from './TalentNode';

/** Who holds no more than this is still saving. */
const pointsWorthATip = 20;

/** Visits a talent. Where it answers true for a talent between two pairs, nothing below that one is visited. */
type Visitor = (node: TalentNode) => unknown;

/**
 * The talents: a tree for each battle type. Pairs stand in turn with single ones, and each of a pair leads to the same single
 * one below it.
 */
export class TalentMgr {
  private static _me: TalentMgr | null = null;

  private readonly _levels = PersistentFields.create('talents')!;
  private readonly _nodes = new FastDict<TalentNode>();
  private readonly _roots = new FastDict<TalentNode[]>();

  private constructor() {
    const [, ...rows] = TableParser.getTable('talent')!;
    for (const cells of rows) {
      const node = new TalentNode(cells, this._levels);
      this._nodes.setValue(node.id, node);
    }
    for (const node of this._nodes.values()) this._link(node);
    this._refreshStates();
    ItemBag.me.on(ItemBag.Event_Num, this, this._handleItemNum);
  }

  static get me(): TalentMgr {
    TalentMgr._me ??= new TalentMgr();
    return TalentMgr._me;
  }

  /** By id. */
  getRootNodeByType(battleType: number): TalentNode[] | undefined {
    return this._roots.getValue(battleType);
  }

  /** Row by row from the top, left before right. */
  traverseByType(battleType: number, visitor: Visitor): void {
    const roots = this.getRootNodeByType(battleType) ?? [];
    if (roots.length === 1) walkSingle(roots[0], visitor);
    else walkPair(roots, visitor);
  }

  traverseAll(visitor: Visitor): void {
    this._roots.forEach((battleType) => this.traverseByType(Number(battleType), visitor));
  }

  get hasActivated(): boolean {
    return this._nodes.values().some(({ level }) => level > 0);
  }

  /** Whether there is a talent that the player can pay. */
  refreshReminder(): boolean {
    if (!functionSlot.use.isFuncOpen(Cfg.FuncList.talent)) return false;
    const points = ItemBag.me.getItemNum(ItemBag.TalentPoint);
    if (points <= pointsWorthATip) return false;
    let canPay = false;
    this.traverseAll((node) => {
      if (canPay || node.state === TalentState.cant || !node.isAready) return true;
      canPay = !node.isMaxLevel && node.upgradeCost <= points;
      return false;
    });
    return canPay;
  }

  /** Forgets all levels. The points that they have cost are gone. */
  revert(): void {
    this._levels.clear(false);
    this._refreshStates();
  }

  oneKeyMax(): void {
    for (const node of this._nodes.values()) node.level = node.maxLevel;
    this._refreshStates();
  }

  private _link(node: TalentNode): void {
    if (!node.parentIds.length) {
      this._roots.setValue(node.battleType, [...(this.getRootNodeByType(node.battleType) ?? []), node]);
    }
    for (const id of node.parentIds) {
      const parent = this._nodes.getValue(id);
      if (parent) {
        node.addParent(parent);
        parent.addChild(node);
      } else {
        console.log(format_string('{0}的父节点{1}不存在', node.id, id));
      }
    }
  }

  private _refreshStates(): void {
    for (const node of this._nodes.values()) node.refreshState();
  }

  private _handleItemNum(id: number): void {
    if (id === ItemBag.TalentPoint) NotifyMgr.me.invalidNode(NotifyNodeID.talent);
  }
}

function walkPair(nodes: readonly TalentNode[], visitor: Visitor): void {
  for (const node of nodes) visitor(node);
  const below = nodes[0]?.childNodes[0];
  if (below) walkSingle(below, visitor);
}

function walkSingle(node: TalentNode, visitor: Visitor): void {
  if (visitor(node) !== true) walkPair(node.childNodes, visitor);
}
