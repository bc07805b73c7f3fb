/*
 * Fills one cell of the New Year's list with a prize, its costs and the exchanges left, and
 * carries out the exchange. The dialog passes the prize in when it wraps the cell. A successful
 * exchange raises an event that makes every open cell redraw its costs, while the remaining count
 * is updated only in the cell that was clicked.
 */
import { ItemBag } from '../../data/items/ItemBag';
import { Reward } from '../../data/Reward';
import { RewardVO } from '../../data/rewards';
import { TableServer } from '../../data/tables/TableServer';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { ActivityMgr, type ActivityReward } from './ActivityMgr';

/** Below it lie the items. */
const firstVorn = 10_000;

/** A prize, and what it costs. */
export class NewYearRewardWrapper extends UIWrapperBase {
  private _prize!: ActivityReward;

  override onInit(prize: ActivityReward): void {
    this._prize = prize;
    this._showPrize();
    this._showCosts();
    this._showRestTimes();
    this.GetUIChild('getBtn')!.onClick(this, this._exchange);
    // Prizes share what they cost.
    this.addEvent(ActivityMgr.me, ActivityMgr.Event.Exchange, this._showCosts);
  }

  private _showPrize(): void {
    const { rewardId, rewardNum } = this._prize;
    // Ids from 10,000 up are looked up in the vorn table, lower ones in the item bag: 9,999 is an
    // item, 10,000 a vorn. A vorn missing from the table leaves the icon empty.
    const isVorn = rewardId >= firstVorn;
    const icon = isVorn ? TableServer.vornTable.getVorn(rewardId)?.headIcon : ItemBag.me.fetchItemBase(rewardId).icon;
    this.SetIcon('icon', icon ?? '', 'rewardCell');
    this.SetText('num', isVorn ? String(rewardNum) : describe(rewardId, rewardNum), 'rewardCell');
  }

  private _showCosts(): void {
    const list = this.GetList('costList')!;
    // This runs again after each exchange, so the old cells go back first; otherwise the costs
    // would pile up.
    list.returnAll();
    const { costList } = this._prize;
    // One cost that isn't covered is enough to grey the button.
    this.GetButton('getBtn')!.greyed = costList.some(({ id, num }) => ItemBag.me.getItemNum(id) < num);
    for (const { id, num } of costList) {
      const cell = list.takeCell();
      this.SetIcon('icon', ItemBag.me.fetchItemBase(id).icon, cell);
      this.SetText('num', ttt('{0}/{1}', ItemBag.me.getItemNum(id), describe(id, num)), cell);
    }
  }

  private _showRestTimes(): void {
    const { id, limit } = this._prize;
    // With a limit of 5 and 2 taken, 3 are left.
    const rest = limit - ActivityMgr.me.getRewardGetTime(id, Cfg.ActivityCfg.newYear.name);
    this.SetText('restTime', ttt('剩余次数：{0}次', Math.max(0, rest)));
  }

  private _exchange(): void {
    // The new count is already stored when this answers true, so the number can be read again at
    // once.
    if (ActivityMgr.me.tryGetReward(this._prize.id, Cfg.ActivityCfg.newYear)) this._showRestTimes();
  }
}

const describe = (id: number, num: number) => Reward.amount(RewardVO.item(id, num));
