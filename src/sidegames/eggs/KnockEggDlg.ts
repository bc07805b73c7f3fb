import { book, type Receipt } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { Cfg } from '../../foundation/Cfg';
import { Handler } from '../../foundation/Handler';
import { TimeUtil } from '../../foundation/TimeUtil';
import { ttt } from '../../foundation/text';
import { GeneralRewardDlg } from '../../park/home/GeneralRewardDlg';
import { FreePromote, FreePromoteResult } from '../../shop/promotions/FreePromote';
import { tellUnearned } from '../../shop/promotions/tellUnearned';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { type BannerSettings, noBanner } from '../../ui/HostedDlg';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { UIDocker } from '../../ui/UIDocker';
import { KnockEggMgr } from './KnockEggMgr';
import { KnockEggRuleDlg } from './KnockEggRuleDlg';

const eggs = { gold: 'egg1', silver: 'egg2' } as const;

/** Two eggs and a hammer: the golden one costs diamonds, the silver one is free now and then. */
export class KnockEggDlg extends DlgBase {
  private _pauseTimer: number | null = null;
  /** What is in the egg that is being broken. */
  private readonly _due = new Set<Receipt>();

  constructor() {
    super('KnockEggDlg');
  }

  override OnWxBanner(): BannerSettings {
    return noBanner;
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this.GetButton('ruleBtn')!.onClick(this, () => DlgMgr.fetchDlg(KnockEggRuleDlg));
    const gold = this.GetButton('DmdBtn')!;
    gold.title = String(Cfg.KnockEggCfg.cost.num);
    gold.onClick(this, this._knockGold);
    this.GetButton('advBtn')!.onClick(this, this._knockSilver);
    if (KnockEggMgr.me.silverInCD) this._startPause();
    this._refresh();
    // The new day brings new eggs.
    this.addDelayTimer(TimeUtil.restOfDay, this._refresh);
  }

  /** What was paid for comes out, even if nobody watches. */
  override OnClose(): void {
    for (const receipt of this._due) this._finish(receipt);
  }

  // Looks.

  private _refresh(): void {
    this._refreshSilver();
    this._refreshGold();
    this._showRests();
  }

  private _refreshGold(): void {
    const button = this.GetButton('DmdBtn')!;
    button.touchable = !this._due.size;
    button.enabled = KnockEggMgr.me.getGoldRestTimes() > 0;
  }

  private _refreshSilver(): void {
    const mgr = KnockEggMgr.me;
    let page = '视频';
    if (mgr.getSilverRestTimes() <= 0) page = 'disable';
    else if (mgr.getFreeSilverRestTimes() > 0) page = '免费';
    else if (mgr.silverInCD) page = 'cd';
    const button = this.GetButton('advBtn')!;
    button.getController('ctrl')!.pageName = page;
    button.touchable = !this._due.size && page !== 'disable' && page !== 'cd';
    this.GetTextField('time')!.visible = page === 'cd';
  }

  private _showRests(): void {
    this.SetText('rest1', ttt('今日剩余{0}次', KnockEggMgr.me.getGoldRestTimes()));
    this.SetText('rest2', ttt('今日剩余{0}次', KnockEggMgr.me.getSilverRestTimes()));
  }

  // Knocks.

  /** One at a time: both buttons rest until the egg is open. */
  private _knock(name: string, receipt: Receipt): void {
    this._due.add(receipt);
    this.GetButton('DmdBtn')!.touchable = false;
    this.GetButton('advBtn')!.touchable = false;
    this.GetUIComp('light', name)!.getTransition('light')!.play();
    const done = Handler.create(this, () => {
      this._finish(receipt);
      if (this.closed) return;
      this._refreshSilver();
      this._refreshGold();
    });
    this.GetTransition('hammer', name)!.play({ done });
  }

  private _finish(receipt: Receipt): void {
    if (this._due.delete(receipt)) GeneralRewardDlg.show(receipt);
  }

  private _knockGold(): void {
    const { itemId: id, num } = Cfg.KnockEggCfg.cost;
    if (!ItemBag.me.checkItem(id, num)) return;
    const mgr = KnockEggMgr.me;
    const mark = () => {
      mgr.goldKnockCount += 1;
    };
    this._knock(eggs.gold, book({ pay: [{ id, num }], gain: [mgr.getGoldRwd()], mark })!);
    this._showRests();
  }

  private _knockSilver(): void {
    if (KnockEggMgr.me.getFreeSilverRestTimes() > 0) {
      this._openSilver();
      return;
    }
    this.GetButton('advBtn')!.touchable = false;
    FreePromote.me.execute(Cfg.FreePromoteCfg.KnockEgg).then((result, way) => {
      if (result === FreePromoteResult.Success) {
        this._openSilver();
        return;
      }
      if (!this.closed) this._refreshSilver();
      // A video that has failed says so by itself.
      if (result === FreePromoteResult.Cancel) tellUnearned(result, way);
    });
  }

  /** Also for a player who has paid and left meanwhile. */
  private _openSilver(): void {
    const mgr = KnockEggMgr.me;
    const mark = () => {
      mgr.silverKnockCount += 1;
      const isPauseDue = mgr.getFreeSilverRestTimes() < 0 && mgr.getSilverRestTimes() > 0;
      if (isPauseDue) mgr.setCDEnd(TimeUtil.nowTime + Cfg.KnockEggCfg.silverCD);
    };
    const receipt = book({ gain: [mgr.getSilverRwd()], mark });
    NotifyMgr.me.invalidNode(NotifyNodeID.knockEgg);
    if (this.closed) {
      GeneralRewardDlg.show(receipt);
      return;
    }
    this._knock(eggs.silver, receipt);
    if (mgr.silverInCD) this._startPause();
    this._showRests();
  }

  // The pause of the silver egg.

  private _startPause(): void {
    this._showPause();
    this.clearTimer(this._pauseTimer);
    this._pauseTimer = this.addEndlessTimer(1, this._tick);
  }

  private _showPause(): void {
    const rest = KnockEggMgr.me.getCDRestTime() ?? 0;
    this.SetText('time', TimeUtil.formatTime(rest, Cfg.MiniCfg.TimeFormat.MS));
  }

  private _tick(): void {
    const rest = KnockEggMgr.me.getCDRestTime();
    if (rest === undefined) return;
    if (rest > 0) {
      this._showPause();
      return;
    }
    this._pauseTimer = this.clearTimer(this._pauseTimer);
    KnockEggMgr.me.setCDEnd(0);
    this._refreshSilver();
  }
}
