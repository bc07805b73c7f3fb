/*
 * Moves one catchable thing through its life on the board, with `FishingDlg` giving the cues.
 * `reset` comes first, as everything else reads the row it sets. Then the thing floats until `bit`
 * ties it to the hook, and `harvest` cuts it loose and ends the cast through its callback. What it
 * is worth is asked for at the bite, not at the landing.
 */
import type { FishingReward } from '../../../world/tables/types';
import type { Gain, Receipt } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { Reward } from '../../data/Reward';
import { RewardType, RewardVO } from '../../data/rewards';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { Promise5 } from '../../foundation/Promise5';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import type { Transition } from '../../kit/Transition';
import { flies, showGains } from '../../park/home/showGain';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { FishingMgr } from './FishingMgr';
import type { Quality } from './FishingPools';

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
    // Drawn anew for each lap as distance per second; `min` must be above 0, since the speed
    // divides the way.
    const { min, max } = this._row.moveSpe!;
    const half = this.width / 2;
    // Turns half its width before the edge. With a parent 750 wide and a width of 80, it goes
    // between 40 and 710; from 110 to 710 at speed 100 takes 6 seconds.
    const end = toRight ? this.root.parent!.width - half : half;
    this._icon.scaleX = toRight ? -1 : 1;
    const seconds = Math.abs(end - this.x) / _Math.random_closed_int(min, max);
    // Calls itself with the other side at each end, so it swims on until `bit` clears its tweens.
    this.tweenTo(this.root, { x: end }, seconds, null, null, this._swim, !toRight);
  }

  /** Snaps at the hook and hangs on it from then on. */
  bit(hook: GObject): Promise5 {
    this.clearAllTweens();
    return new Promise5((resolve) => {
      // Reading the place once is enough: the line has been stopped before this call.
      const { x, y } = hook;
      // Its mouth comes up.
      const rotation = 90 * this._icon.scaleX;
      // A picture looking left has `scaleX` 1 and turns to 90, a mirrored one to -90.
      this.tweenTo(this.root, { x, y, rotation }, Cfg.FishingCfg.adsorbDur, null, null, () => {
        // Follows before the promise resolves, because the line is reeled in right after that.
        this._followTimer = this.addFrameTimer(-1, () => this.setXY(hook.x, hook.y));
        resolve();
      });
    });
  }

  /** Flies into the box; there it counts. */
  harvest(box: GComponent, boxOpen: Transition, receipt: Receipt, callback: () => void, caller?: unknown): void {
    // Otherwise each frame would put it back on the hook while it flies to the box.
    this._followTimer = this.clearTimer(this._followTimer);
    boxOpen.play();
    this.tweenTo(this.root, { x: box.x, y: box.y }, Cfg.FishingCfg.boxInTime, null, null, () => {
      this.visible = false;
      showGains(receipt, [this.root]);
      for (const gain of receipt.filter(flies)) this._showIncome(gain, box);
      callback.call(caller);
    });
  }

  /**
   * An id the bag knows as an item pays the drawn amount; any other is taken for a fossil and
   * counts as one.
   */
  get reward(): RewardVO {
    const { itemId } = this._row;
    return ItemBag.me.getItemBase(itemId)
      ? RewardVO.item(itemId, this._num)
      : new RewardVO(itemId, 1, RewardType.Fossil);
  }

  /** A rare find comes only once. */
  leaveDeck(): void {
    // Runs at the catch, so a rare find that was drawn but missed stays in its deck. The id is the
    // row's, not the item's: a fossil without a row carries the id for any fossil, and that entry
    // goes down.
    if (this._isLimit) FishingMgr.me.deductItemFromPool(this._lv, this._quality, this._row.id, this._num);
  }

  private _showIncome(gain: Gain, box: GComponent): void {
    const income = this.GetUIComp('incomeAnim', box)!;
    this.SetText('text', `+${gain.number}`, income);
    this.SetIcon('icon', Reward.icon(gain), income);
    income.getTransition('moneyFly')!.play();
  }
}
