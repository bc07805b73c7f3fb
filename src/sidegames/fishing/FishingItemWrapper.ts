import type { FishingReward } from '../../../world/tables/types';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import { VornData } from '../../data/records/VornData';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { Promise5 } from '../../foundation/Promise5';
import { GameDataKey } from '../../foundation/storageKeys';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import type { Transition } from '../../kit/Transition';
import { FlyItemType, ItemFly } from '../../park/home/ItemFly';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { FishingMgr } from './FishingMgr';
import type { Quality } from './FishingPools';

/** Hears what the player has got, and how many of it. */
type Harvested = (id: number, num: number) => void;

/** Bones of the holy vorns shine. */
const shining = '黄金化石';

/** Something in the water: it drifts or swims, hangs on the hook, and pays when it lands in the box. */
export class FishingItemWrapper extends UIWrapperBase {
  private _row!: FishingReward;
  private _num = 0;
  private _quality!: Quality;
  private _lv = 0;
  private _isLimit = false;
  private _icon!: GObject;
  private _followTimer: number | null = null;

  override onInit(): void {
    this._icon = this.GetLoader('icon')!;
  }

  /** Makes it that thing. */
  reset(row: FishingReward, num: number, quality: Quality, lv: number, isLimit = false): void {
    this._row = row;
    this._num = num;
    this._quality = quality;
    this._lv = lv;
    this._isLimit = isLimit;
    this._icon.icon = row.icon[_Math.random_range_int(0, row.icon.length)];
    this.GetImage('light')!.visible = row.name === shining;
    if (row.transName) this.GetTransition(row.transName)?.play({ times: -1 });
    if (this.canMove) this._swim(_Math.expect(0.5));
  }

  get canMove(): boolean {
    return this._row.moveSpe !== undefined;
  }

  /** To one side, and then to the other; its picture looks to the left. */
  private _swim(toRight: boolean): void {
    const { min, max } = this._row.moveSpe!;
    const half = this.width / 2;
    const end = toRight ? this.root.parent!.width - half : half;
    this._icon.scaleX = toRight ? -1 : 1;
    const seconds = Math.abs(end - this.x) / _Math.random_closed_int(min, max);
    this.tweenTo(this.root, { x: end }, seconds, null, null, this._swim, !toRight);
  }

  /** Snaps at the hook and hangs on it from then on. */
  bit(hook: GObject): Promise5 {
    this.clearAllTweens();
    return new Promise5((resolve) => {
      const { x, y } = hook;
      // Its mouth comes up.
      const rotation = 90 * this._icon.scaleX;
      this.tweenTo(this.root, { x, y, rotation }, Cfg.FishingCfg.adsorbDur, null, null, () => {
        this._followTimer = this.addFrameTimer(-1, () => this.setXY(hook.x, hook.y));
        resolve();
      });
    });
  }

  /** Flies into the box and pays there. */
  harvest(box: GComponent, boxOpen: Transition, callback: Harvested, caller?: unknown): void {
    this._followTimer = this.clearTimer(this._followTimer);
    boxOpen.play();
    this.tweenTo(this.root, { x: box.x, y: box.y }, Cfg.FishingCfg.boxInTime, null, null, () => {
      this.visible = false;
      // Not before it is the player's: a rare find comes only once.
      if (this._isLimit) FishingMgr.me.deductItemFromPool(this._lv, this._quality, this._row.id, this._num);
      const [id, num] = this._pay(box);
      callback.call(caller, id, num);
    });
  }

  private _pay(box: GComponent): [id: number, num: number] {
    const { itemId } = this._row;
    const item = ItemBag.me.getItemBase(itemId);
    if (!item) {
      RpcServer.me!.syncMsg(GameDataKey.Bag_Data, VornData.bagMsg.addFossilNum, { id: itemId, num: 1 });
      return [itemId, 1];
    }
    const isMoney = item.type === ItemBag.MoneyType;
    if (!isMoney && item.type !== ItemBag.DiamondType) {
      ItemBag.me.addItem(itemId, this._num);
      return [itemId, this._num];
    }
    const shown = itemId === ItemBag.MoneyBagId ? ItemBag.me.goldCoinPartToNum(this._num) : this._num;
    const from = ItemFly.globalToLocal(this.root.localToGlobal(0, 0));
    ItemFly.createFly(FlyItemType.item, null, itemId, this._num, from);
    const income = this.GetUIComp('incomeAnim', box)!;
    this.SetText('text', `+${shown}`, income);
    this.SetIcon('icon', item.icon, income);
    income.getTransition('moneyFly')!.play();
    return [isMoney ? ItemBag.MoneyId : ItemBag.DiamondId, shown];
  }
}
