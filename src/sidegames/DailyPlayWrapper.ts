import { Cfg } from '../foundation/Cfg';
import { ttt } from '../foundation/text';
import { DlgMgr } from '../ui/DlgMgr';
import { MessageTip } from '../ui/dialogs/MessageTip';
import { UIWrapperBase } from '../ui/UIWrapperBase';
import { UVec2 } from '../ui/UVec2';
import { PointingHand } from '../ui/widgets/PointingHand';
import { DailyPlayDlg } from './DailyPlayDlg';
import { DailyPlayMgr, type PlayEntry } from './DailyPlayMgr';

/** Above it nobody gets yet. */
const lastParkLevel = 100;

/** One side game in the hub, open or locked. */
export class DailyPlayWrapper extends UIWrapperBase {
  private _entry!: PlayEntry;
  private _hand!: PointingHand;

  override onInit(entry: PlayEntry): void {
    this._entry = entry;
    const { type } = entry;
    const { dot, guide } = DailyPlayMgr.me.getSideGame(type);
    this.SetText('title', ttt(DailyPlayMgr.me.getFuncCfg(type).title ?? ''));
    this._hand = this.wrapUI(PointingHand, 'hand')!;
    this._hand.hide();
    if (DailyPlayMgr.me.isFuncUnlocked(type)) this._showOpen();
    else this._showLocked();
    this.bindGuide(Cfg.GuideUIID[guide], this.root);
    this.bindNode(dot, this.root, new UVec2(1, -10, 0, 8));
  }

  override onDestroy(): void {
    this.root.clearClick();
  }

  /** Points at it for a while. */
  showGuidHand(): void {
    this._hand.show();
  }

  hideGuidHand(): void {
    this._hand.hide();
  }

  private _showOpen(): void {
    const { type, icon, newTimes } = this._entry;
    this._turn('no');
    this.SetIcon('icon', icon);
    this.GetUIChild('new')!.visible = DailyPlayMgr.me.getFuncEntryTimes(type) < newTimes;
    this._showRest();
    // One counts down, and tickets are sold in the shop, which can lie over the hub.
    this.addEndlessTimer(1, this._showRest);
    this.root.clearClick().onClick(this, this._open);
  }

  private _showLocked(): void {
    const level = DailyPlayMgr.me.getFuncUnlockLvl(this._entry.type) ?? Number.POSITIVE_INFINITY;
    this._turn('yes');
    this.SetIcon('icon', this._entry.lockIcon);
    this.GetUIChild('new')!.visible = false;
    this.SetText('unlockLv', level > lastParkLevel ? ttt('敬请期待') : ttt('{0}级解锁', level));
    this.root.clearClick().onClick(this, () => MessageTip.popLittleTip(ttt('尚未解锁')));
  }

  private _turn(page: string): void {
    this.rootComponent.getController('isLock')!.pageName = page;
  }

  private _showRest(): void {
    this.SetText('restTxt', DailyPlayMgr.me.getRestTxt(this._entry.type));
  }

  private _open(): void {
    this.hideGuidHand();
    DailyPlayMgr.me.getSideGame(this._entry.type).open();
    DlgMgr.closeDlg(DailyPlayDlg);
  }
}
