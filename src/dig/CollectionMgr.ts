import { ItemBag } from '../data/items/ItemBag';
import { RpcServer } from '../data/records/RpcServer';
import type { CollectionBase, CollectionBuffType } from '../data/tables/CollectionTable';
import { TableServer } from '../data/tables/TableServer';
import { Cfg } from '../foundation/Cfg';
import { EventDispatcher } from '../foundation/EventDispatcher';
import { functionSlot } from '../park/services';

/** What the player can do with a collectible. */
export const CollectionStatus = {
  Nothing: 0,
  /** At the top. */
  Full: 1,
  Active: 2,
  Upgrade: 3,
} as const;
export type CollectionStatus = (typeof CollectionStatus)[keyof typeof CollectionStatus];

/** The collectibles: what the next level costs, and what all of them together do for the park. */
export class CollectionMgr extends EventDispatcher {
  static readonly Events = {
    /** (kind of buff): one of its collectibles has risen. */
    BuffUp: 'buffUp',
  } as const;

  private static _me: CollectionMgr | null = null;

  static get me(): CollectionMgr {
    CollectionMgr._me ??= new CollectionMgr();
    return CollectionMgr._me;
  }

  /** The collectible as it is now. */
  getCurCollectionBase(id: number | string): CollectionBase {
    return rowAt(TableServer.collectionTable.getCollection(id)!);
  }

  /** How many of its item the next level costs; negative at the top. */
  getLevelUpgradeCost(id: number): number {
    return this.getCurCollectionBase(id).upgradeNum;
  }

  /** Percent. */
  getLevelBuffer(id: number): number {
    return this.getCurCollectionBase(id).addition;
  }

  getQuality(id: number): number {
    return this.getCurCollectionBase(id).quality;
  }

  getCollectionStatus(id: number): CollectionStatus {
    const cost = this.getLevelUpgradeCost(id);
    if (cost < 0) return CollectionStatus.Full;
    if (ItemBag.me.getItemNum(id) < cost) return CollectionStatus.Nothing;
    return RpcServer.vornData.getCollectionLevel(id) === 0 ? CollectionStatus.Active : CollectionStatus.Upgrade;
  }

  /** What all collectibles of that kind add, as a fraction. */
  getBuffByType(kind: CollectionBuffType): number {
    const found = TableServer.collectionTable.collectionDic
      .values()
      .filter(([{ id, type }]) => type === kind && RpcServer.vornData.getCollectionLevel(id) > 0);
    return found.reduce((percent, levels) => percent + rowAt(levels).addition, 0) / 100;
  }

  /** Tells that the collectible has reached its next level. */
  setBuffUp(id: number): void {
    this.event(CollectionMgr.Events.BuffUp, this.getCurCollectionBase(id).type);
  }

  /** Whether a collectible can be activated or raised. */
  refreshReminder(): boolean {
    if (!functionSlot.use.isFuncOpen(Cfg.FuncList.collection)) return false;
    return TableServer.collectionTable.collectionDic.values().some(([{ id }]) => {
      const status = this.getCollectionStatus(id);
      return status === CollectionStatus.Active || status === CollectionStatus.Upgrade;
    });
  }
}

/** Whoever has risen above the last row keeps its values. */
function rowAt(levels: CollectionBase[]): CollectionBase {
  return levels[Math.min(RpcServer.vornData.getCollectionLevel(levels[0].id), levels.length - 1)];
}
