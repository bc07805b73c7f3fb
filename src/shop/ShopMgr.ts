import type { ShopItem } from '../../world/tables/types';
import { ItemBag } from '../data/items/ItemBag';
import { FuncData } from '../data/records/FuncData';
import { RpcServer } from '../data/records/RpcServer';
import { Cfg } from '../foundation/Cfg';
import { EventDispatcher } from '../foundation/EventDispatcher';
import { GameDataKey } from '../foundation/storageKeys';
import { TimeUtil } from '../foundation/TimeUtil';
import { StorageEntry } from '../link/store/StorageEntry';
import { FreePromote } from './promotions/FreePromote';

/** How an offer is paid: with another item, with a video or a share, or with money, which nobody takes here. */
export const ShopCostType = { Item: 1, Video: 2, Recharge: 3 } as const;

/** Knows what the shop has on sale, and how often and how soon each of it can be bought. */
export class ShopMgr extends EventDispatcher {
  static readonly Event = {
    /** There is something new on sale. */
    ItemChange: 'ItemChange',
  } as const;

  private static _me: ShopMgr | null = null;

  private _items = listItems();

  private constructor() {
    super();
    RpcServer.funcData.on(FuncData.Event.Unlock, this, this._listAnew);
  }

  static get me(): ShopMgr {
    ShopMgr._me ??= new ShopMgr();
    return ShopMgr._me;
  }

  getItems(): readonly ShopItem[] {
    return this._items;
  }

  getShopItemByGlobalID(globalID: number): ShopItem | undefined {
    return this._items.find((item) => item.globalID === globalID);
  }

  /** Whether it can still be bought today. Stamina for a video has the rounds of its videos for a limit. */
  checkLimit({ id, globalID, limit, costTp }: ShopItem): boolean {
    if (id === ItemBag.PowerId && costTp === ShopCostType.Video) {
      return FreePromote.me.getPromoteRestLoop(Cfg.FreePromoteCfg.FreePower) !== 0;
    }
    return !limit || RpcServer.parkData.getShopBuyCount(globalID) < limit;
  }

  /** Seconds until it can be bought again; 0 or less when it can. */
  getItemBuyCDRest(globalID: number): number {
    const end = this.shopCD[globalID];
    return end ? end - TimeUtil.nowTime : 0;
  }

  /** When each offer can be bought again, in seconds of the game clock. */
  get shopCD(): Record<number, number> {
    return StorageEntry.remote.getValue(GameDataKey.ShopCD, {});
  }

  set shopCD(ends: Record<number, number>) {
    StorageEntry.remote.setValue(GameDataKey.ShopCD, ends);
  }

  /** It has been bought: now it has to wait, if it ever does. */
  startCD({ globalID, cd }: ShopItem): void {
    if (cd) this.shopCD = { ...this.shopCD, [globalID]: TimeUtil.nowTime + cd };
  }

  private _listAnew(): void {
    this._items = listItems();
    this.event(ShopMgr.Event.ItemChange);
  }
}

function listItems(): ShopItem[] {
  const isOpen = ({ lockFunc }: ShopItem) => !lockFunc || RpcServer.funcData.isFuncOpen(lockFunc);
  return Cfg.ShopCfg.flatMap(({ items, lockItems }) => [...items, ...lockItems.filter(isOpen)]).sort(
    (a, b) => a.idx - b.idx,
  );
}
