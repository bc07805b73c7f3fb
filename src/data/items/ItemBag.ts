import type { ItemCount } from '../../../world/tables/types';
import { Cfg } from '../../foundation/Cfg';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { FastDict } from '../../foundation/ferrun/FastDict';
import { Promise5 } from '../../foundation/Promise5';
import { GameDataKey, SysDataKey } from '../../foundation/storageKeys';
import { TimerServer } from '../../foundation/TimerServer';
import { ttt } from '../../foundation/text';
import { toNumber, toRound } from '../../foundation/values';
import { PersistentFields } from '../../link/store/PersistentFields';
import { StorageEntry } from '../../link/store/StorageEntry';
import { TTReport } from '../../platform/native/TTReport';
import { SoundMgr } from '../../platform/SoundMgr';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { Player } from '../player/Player';
import { listForm, numberForm, recordForm, salvage, wholeForm } from '../records/salvage';
import { shopSlot } from '../services';
import { Item } from './Item';
import { ItemBase } from './ItemBase';

/** Where the group of fields keeps what it holds. */
const Field = { version: 'version', items: 'items' } as const;

/**
 * All that the player holds as a number: coins, diamonds, tickets, collectibles. Changes are stored together on the next
 * frame, and in any case before the player's data leave the game.
 */
export class ItemBag extends EventDispatcher {
  static readonly MoneyId = 1;
  static readonly DiamondId = 2;
  static readonly FishingTicket = 5;
  /** Counts parts; what a part is worth in coins grows with the park level. Never in the bag itself. */
  static readonly MoneyBagId = 11;
  static readonly InviteLetter = 12;
  static readonly PowerId = 13;
  static readonly TalentPoint = 14;
  static readonly VornPackage = 15;
  static readonly CollectionPackage = 16;

  static readonly MoneyType = 'money';
  static readonly DiamondType = 'diamond';
  static readonly PackageType = 'package';

  /** All but `Event_Refresh` and `Event_Item_Bay` come with the item's id. `Event_Num` follows each of the others. */
  static readonly Event_Refresh = 'Refresh';
  static readonly Event_Add = 'Add';
  static readonly Event_Del = 'Del';
  static readonly Event_Num = 'Num';
  /** The number of purchases of today has been set. */
  static readonly Event_Item_Bay = 'Item_Bay';

  private static _instance: ItemBag | null = null;

  private readonly _field = PersistentFields.create('itembag')!;
  private readonly _itemBaseDic = new FastDict<ItemBase>();
  /** A stack that was overdrawn stays until something replaces it, but nobody sees it. */
  private readonly _items = new FastDict<Item>();
  private _syncTimer: number | null = null;

  private constructor() {
    super();
    for (const row of Cfg.ItemTable) this._itemBaseDic.setValue(row.id, new ItemBase(row));
    this._migrate();
    // From here on: the stacks look for their bases in the one bag.
    ItemBag._instance = this;
    this._load();
  }

  /** There as soon as the records have the player's data. */
  static get me(): ItemBag {
    return ItemBag._instance ?? new ItemBag();
  }

  /** Stores at once what waits for the next frame. */
  static flush(): void {
    if (ItemBag._instance?._syncTimer) ItemBag._instance._save();
  }

  static IsCollection(id: number): boolean {
    return id >= 401 && id <= 500;
  }

  // What items are.

  getItemBase(id: number): ItemBase | undefined {
    return this._itemBaseDic.getValue(id);
  }

  /** For an unknown id, something that can be shown in its place. */
  fetchItemBase(id: number): ItemBase {
    return this.getItemBase(id) ?? this.getItemBase(0) ?? this._makeUnknown();
  }

  /** Walks the item table, in its order. */
  traverseItemBase<Args extends unknown[]>(
    callback: (base: ItemBase, ...args: Args) => unknown,
    caller?: unknown,
    ...args: Args
  ): void {
    for (const { id } of Cfg.ItemTable) callback.call(caller, this.fetchItemBase(id), ...args);
  }

  // What the player has.

  /** Nothing where the player has none. */
  getItem(id: number): Item | undefined {
    const item = this._items.getValue(id);
    return item && item.num > 0 ? item : undefined;
  }

  getItemNum(id: number): number {
    return this.getItem(id)?.num ?? 0;
  }

  hasItem(id: number): boolean {
    return this.getItemNum(id) > 0;
  }

  /** Whether the player can pay that much. If not, the shop offers more, unless `pop` is off. */
  checkItem(id: number, num: number, pop = true): boolean {
    const price = this._inCoins(id, num);
    if (this.getItemNum(price.id) >= price.num) return true;
    if (pop) shopSlot.use.needItem(price.id);
    return false;
  }

  /** Walks what the player has, by ascending id. The callback leaves the bag as it is. */
  traverse<Args extends unknown[]>(
    callback: (item: Item, ...args: Args) => unknown,
    caller?: unknown,
    ...args: Args
  ): void {
    for (const item of this._items.values()) if (item.num > 0) callback.call(caller, item, ...args);
  }

  // Changes.

  /** Adds items, or takes some away. What has an effect is used at once instead; then, and for unknown ids, no answer. */
  addItem(id: number, num?: number): Promise5 | undefined {
    const gain = this._inCoins(id, toNumber(num, 1));
    const base = this.getItemBase(gain.id);
    if (!base) return undefined;
    if (base.useFunc) {
      base.use(gain.num);
      return undefined;
    }
    const held = this.getItem(gain.id);
    if (held) held.num += gain.num;
    else this._items.setValue(gain.id, Item.deserialize(gain));
    this._changed(ItemBag.Event_Add, gain.id);
    if (gain.num > 0) SoundMgr.playSound(Cfg.SoundCfg.rewardSound);
    if (ItemBag.IsCollection(gain.id)) NotifyMgr.me.invalidNode(NotifyNodeID.collection);
    if (gain.num > 0) TTReport.me.getItem(base.type, base.name, undefined, gain.num);
    else TTReport.me.costItem(base.type, base.name, undefined, gain.num);
    return done();
  }

  /** Takes items away, at most as many as there are. */
  removeItem(id: number, num?: number): Promise5 {
    const cost = this._inCoins(id, toNumber(num, 1));
    const held = this.getItem(cost.id);
    if (held) {
      held.num -= cost.num;
      if (held.num <= 0) this._items.remove(cost.id);
      this._changed(ItemBag.Event_Del, cost.id);
      TTReport.me.costItem(held.type, held.name, undefined, cost.num);
    }
    return done();
  }

  clearItem(id: number): Promise5 {
    if (this._items.remove(id)) this._changed(ItemBag.Event_Del, id);
    return done();
  }

  /** Applies the item's effect; the number of items stays. */
  useItem(id: number, num?: number): void {
    const held = this.getItem(id);
    if (held) held.use(num);
    else this.getItemBase(id)?.use(num);
  }

  // Coins and parts of a money bag.

  /** At least one coin, however small the part. */
  goldCoinPartToNum(parts: number): number {
    return Math.max(1, Math.floor(parts * partWorth()));
  }

  coinNumToPart(coins: number): number {
    return toRound(coins / partWorth(), 2);
  }

  /** The floor, in parts, that an amount of coins reaches: how many icons fly depends on it. */
  getFlyCoinPart(coins: number): number {
    const floors = Cfg.ItemFlyCfg.CoinFlyNum.map(({ floor }) => ({ floor, coins: this.goldCoinPartToNum(floor) }));
    const reached = floors.find((row) => coins >= row.coins);
    // Low floors may all be worth one coin: then the last of them counts.
    return floors.findLast((row) => row.coins === reached?.coins)?.floor ?? 0;
  }

  // Purchases of today.

  get cionBuyTimesToday(): number {
    return toNumber(StorageEntry.today.getValue(GameDataKey.CoinBayTimes, 0));
  }

  set cionBuyTimesToday(times: number) {
    StorageEntry.today.setValue(GameDataKey.CoinBayTimes, times);
    this.event(ItemBag.Event_Item_Bay);
  }

  get diamondBuyTimesToday(): number {
    return toNumber(StorageEntry.today.getValue(GameDataKey.DiamondBayTimes, 0));
  }

  set diamondBuyTimesToday(times: number) {
    StorageEntry.today.setValue(GameDataKey.DiamondBayTimes, times);
    this.event(ItemBag.Event_Item_Bay);
  }

  // Storing.

  /** Players of old have their items in a record of the server's. */
  private _migrate(): void {
    if (this._field.getValue(Field.version) || this._field.getValue(Field.items)) return;
    const old: Record<string, unknown> = StorageEntry.remote.getValue(SysDataKey.Package)?.Items ?? {};
    const items = Object.entries(old).map(([id, num]) => ({ id: Number(id), num: toNumber(num, 1) }));
    for (const { id, num } of items) console.log('迁移旧背包数据 id : ', id, ' num : ', num);
    this._field.setValue(Field.items, items);
    this._field.setValue(Field.version, 1);
  }

  private _load(): void {
    const form = listForm(recordForm({ id: wholeForm(), num: numberForm() }));
    const stacks = salvage<ItemCount[]>(this._field.getValue(Field.items), form, `${this._field.path}.${Field.items}`);
    for (const stack of stacks ?? []) this._items.setValue(stack.id, Item.deserialize(stack));
    this.event(ItemBag.Event_Refresh);
  }

  private _changed(event: string, id: number): void {
    this._syncTimer ??= TimerServer.me.nextFrame(this, this._save);
    this.event(event, id);
    this.event(ItemBag.Event_Num, id);
  }

  private _save(): void {
    this._syncTimer = TimerServer.me.destroy(this._syncTimer);
    const stacks = this._items.values().map((item) => item.serialize());
    this._field.setValue(Field.items, stacks);
  }

  private _inCoins(id: number, num: number): ItemCount {
    if (id !== ItemBag.MoneyBagId) return { id, num };
    const coins = this.goldCoinPartToNum(Math.abs(num));
    return { id: ItemBag.MoneyId, num: num < 0 ? -coins : coins };
  }

  private _makeUnknown(): ItemBase {
    const base = new ItemBase({ id: 0, type: 'unknow', name: ttt('未知'), icon: 'UI/headtemp.png' });
    this._itemBaseDic.setValue(0, base);
    return base;
  }
}

/** Coins for one part of a money bag. */
function partWorth(): number {
  const { a, b } = Cfg.MoneyStorageCfg.moneyBag;
  return a * Player.level ** 2 + b;
}

function done(): Promise5 {
  return new Promise5((resolve) => resolve());
}
