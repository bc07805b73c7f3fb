/*
 * Shows the login calendar and gives out the days that are due, one for each press. A day is due
 * while the taken count, read anew each time, is below the login days noted when the calendar was
 * created. _take lets the day's cell give the reward together with a mark that raises the taken
 * count, then redraws or closes. _takeMore ends in the same method with a multiplier, once its
 * promotion has succeeded.
 */
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import type { UiButton } from '../../kit/UiButton';
import { ParkVisibleLevel } from '../../park/ParkVisibleLevel';
import { FreePromote, FreePromoteResult } from '../../shop/promotions/FreePromote';
import { tellUnearned } from '../../shop/promotions/tellUnearned';
import { DlgBase } from '../../ui/DlgBase';
import { type BannerSettings, noBanner } from '../../ui/HostedDlg';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { UIDocker } from '../../ui/UIDocker';
import { DayLoginCell } from './DayLoginCell';
import { SevenDayLoginMgr } from './SevenDayLoginMgr';

/** The calendar: each press takes the reward of one day. */
export class SevenDayLoginDlg extends DlgBase {
  private _cells: DayLoginCell[] = [];
  /** A day that begins while the calendar is open shows when it opens again. */
  private readonly _loginDays = SevenDayLoginMgr.me.loginDays;

  constructor() {
    super('SevenDayLoginDlg');
  }

  override OnWxBanner(): BannerSettings {
    return noBanner;
  }

  override onSceneState(): number {
    return ParkVisibleLevel.parkScene;
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this._watchBtn.title = ttt('{0}倍领取', Cfg.SevenDayLoginCfg.multiGet);
    this._watchBtn.onClick(this, this._takeMore);
    // The wrapper keeps any arguments of the click from being taken for the multiplier.
    this.GetUIChild('rewardBtn')!.onClick(this, () => this._take());
    this._refresh();
  }

  private get _watchBtn(): UiButton {
    return this.GetButton('watchBtn')!;
  }

  /** Not kept: another calendar may have been open while this one waited for its video. */
  private get _gotDays(): number {
    return SevenDayLoginMgr.me.gotRewardDays;
  }

  private get _isDue(): boolean {
    // With 3 days taken and 4 login days one is due; with equal counts both buttons disappear.
    return this._gotDays < this._loginDays;
  }

  private _refresh(): void {
    this._showButtons();
    this._showCells();
  }

  private _showButtons(): void {
    for (const name of ['rewardBtn', 'watchBtn']) this.GetUIChild(name)!.visible = this._isDue;
    if (!this._isDue) return;
    this._watchBtn.icon = FreePromote.me.getNextPromoteIcon(Cfg.FreePromoteCfg.SevenDay);
    const { rewardCfg } = SevenDayLoginMgr.me;
    // The taken count may run past the end of the calendar, so the remainder finds the next day:
    // with 7 entries and 9 days taken it is index 2.
    this.rootComponent.getController('needMul')!.page = rewardCfg[this._gotDays % rewardCfg.length].canMul ? 1 : 0;
  }

  private _showCells(): void {
    // The last day stands outside the list and is appended. The order has to follow rewardCfg,
    // since cells and records are matched by index.
    const days = [...this.GetList('rewardList')!.children, this.GetUIChild('lastLoginCell')!];
    const { rewardCfg, isSameWeek, loginDayIndex, gotDayIndex } = SevenDayLoginMgr.me;
    this._cells = days.map((cell, i) => new DayLoginCell(cell.asCom!, rewardCfg[i]));
    // All days were taken and another week has begun. Setting last to -1 then makes the first cell
    // the current one and leaves none marked as taken.
    const isNewWeek = !isSameWeek && gotDayIndex === days.length - 1;
    const last = isNewWeek ? -1 : gotDayIndex;
    this._cells.forEach((cell, i) => {
      // Days still ahead in this week are locked before the other cases are tried. With
      // loginDayIndex 4 and gotDayIndex 1, cells 0 and 1 are taken, 2 is current, 3 and 4 can be
      // had, and those from 5 on are locked.
      if (isSameWeek && i > loginDayIndex) cell.setCannotGet();
      else if (i <= last) cell.setGot();
      else if (i === last + 1) cell.setCurrentGet();
      else cell.setCanGet();
    });
  }

  private _take(multiplier?: number): void {
    // Asked again here, because another calendar may have taken the day while a promotion was
    // running.
    if (!this._isDue) return;
    const mark = () => {
      SevenDayLoginMgr.me.gotRewardDays += 1;
    };
    this._cells[this._gotDays % this._cells.length].getReward(multiplier, mark);
    NotifyMgr.me.invalidNode(NotifyNodeID.sevenDay);
    // The dialog may be gone by now: a vorn reward closes it in getReward, and the player may have
    // closed it during a video. Its views are then left alone.
    if (this.closed) return;
    this._refresh();
    if (!this._isDue) this.Close();
  }

  /** For a video or a share. Whoever closes the calendar meanwhile gets it all the same. */
  private _takeMore(): void {
    this._lock(true);
    FreePromote.me.execute(Cfg.FreePromoteCfg.SevenDay).then((result, way) => {
      this._lock(false);
      if (result === FreePromoteResult.Success) this._take(Cfg.SevenDayLoginCfg.multiGet);
      else if (result === FreePromoteResult.Cancel) tellUnearned(result, way);
    });
  }

  /** The day of the video can't be taken without it meanwhile. */
  private _lock(isLocked: boolean): void {
    // A promotion can end after the calendar was closed, when there are no buttons left to set.
    if (this.closed) return;
    for (const name of ['rewardBtn', 'watchBtn']) this.GetButton(name)!.enabled = !isLocked;
  }
}
