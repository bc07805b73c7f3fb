/*
 * Shows one day of the login calendar in a cell and hands out its reward. The constructor fills in
 * the texts, the kind and the picture from the day's record. The calendar then puts the cell into
 * one of four states, each a page of the same controller, and calls getReward when the day is
 * taken.
 */
import type { SignDay } from '../../../world/tables/types';
import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { Reward } from '../../data/Reward';
import { RewardType, RewardVO } from '../../data/rewards';
import { ttt } from '../../foundation/text';
import type { GComponent } from '../../kit/GComponent';
import { GeneralRewardDlg } from '../../park/home/GeneralRewardDlg';
import { DlgMgr } from '../../ui/DlgMgr';
import { SevenDayLoginDlg } from './SevenDayLoginDlg';
import { SevenDayLoginMgr } from './SevenDayLoginMgr';

/** One day of the calendar. */
export class DayLoginCell {
  constructor(
    private readonly _cell: GComponent,
    private readonly _day: SignDay,
  ) {
    const { id, type, rewardDes } = _day;
    const kinds = _cell.getController('vornCtrl');
    if (kinds) kinds.pageName = type === RewardType.Vorn ? '沃恩' : '其他';
    const { loginDayIndex, showDayCellToday } = SevenDayLoginMgr.me;
    // loginDayIndex counts from 0 and id from 1, so index 2 belongs to the day with id 3.
    const isToday = showDayCellToday && id === loginDayIndex + 1;
    _cell.getChild('dayText')!.text = isToday ? ttt('今天') : ttt('第{0}天', id);
    _cell.getChild('reward')!.text = ttt(rewardDes);
    this._showPicture();
  }

  /** Gives what the day holds, so many times; `mark` says that it was taken. */
  getReward(multiplier = 1, mark?: () => void): void {
    const { type, rewardId, num } = this._day;
    // It would hide the vorn in its habitat.
    if (type === RewardType.Vorn) DlgMgr.closeDlg(SevenDayLoginDlg);
    // A num of 5 with a multiplier of 2 gives 10. The mark travels with the gain in one booking.
    GeneralRewardDlg.show(book({ gain: [new RewardVO(rewardId, num * multiplier, type)], mark }));
  }

  setCannotGet(): void {
    this._show('不可领取');
  }

  setCanGet(): void {
    this._show('可领取');
  }

  /** The one that is taken next. */
  setCurrentGet(): void {
    this._show('当前领取');
  }

  setGot(): void {
    this._show('已领取');
  }

  private _show(page: string): void {
    // The name has to match a page of the controller in the UI package exactly, so the Chinese
    // texts above are keys and not for translation.
    this._cell.getController('ctrl')!.pageName = page;
  }

  private _showPicture(): void {
    const { type, showRewardId: id } = this._day;
    const loader = this._cell.getChild('rewardIcon')!.asLoader!;
    // Vorns stand larger than their frame.
    loader.fit = type === RewardType.Vorn ? 'size' : 'fit';
    // Only items are looked up for a larger picture. Other types, and items without icon2, fall
    // back to the usual reward icon.
    const large = type === RewardType.Item && ItemBag.me.fetchItemBase(id).cfg.icon2;
    loader.url = large || Reward.icon({ id, type });
  }
}
