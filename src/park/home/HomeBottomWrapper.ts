/*
 * Wires the buttons of the home screen's lower bar to what they open, and keeps the dig button's
 * label in step with the player's stamina. `onInit` binds a table of entries, subscribes to
 * stamina and building changes, and draws the label once. From then on `_showPower` switches
 * between the amount and a countdown, which a one-second timer redraws while `_powerTimer` holds
 * its handle.
 */
import { ItemBag } from '../../data/items/ItemBag';
import { Player } from '../../data/player/Player';
import { ParkData } from '../../data/records/ParkData';
import { PowerData } from '../../data/records/PowerData';
import { RpcServer } from '../../data/records/RpcServer';
import { shopSlot } from '../../data/services';
import { Cfg } from '../../foundation/Cfg';
import { TimeUtil } from '../../foundation/TimeUtil';
import { Stat } from '../../link/Stat';
import { DlgMgr } from '../../ui/DlgMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { guideSlot } from '../../ui/services';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { areaHeadOf } from '../areas';
import { ParkNavigateDlg } from '../dialogs/ParkNavigateDlg';
import { bindEntry, type Entry } from './entry';
import { MoreListDlg } from './MoreListDlg';
import { homeDoorSlot } from './services';

/** The bar at the bottom of the home screen. */
export class HomeBottomWrapper extends UIWrapperBase {
  /** Runs while there is no stamina. */
  private _powerTimer: number | null = null;

  override onInit(): void {
    const entries: Record<string, Entry> = {
      parkNavigateBtn: { open: () => DlgMgr.fetchDlg(ParkNavigateDlg), dot: NotifyNodeID.navigate },
      digBtn: { open: this._dig, dot: NotifyNodeID.digEnter, guide: 'start' },
      vornChooseBtn: {
        open: () => homeDoorSlot.use.revive(),
        dot: NotifyNodeID.vornChoose,
        guide: 'puzzleBtn',
        track: Stat.TrackName.VornChooseBtn,
      },
      dailyPlayBtn: {
        open: () => homeDoorSlot.use.dailyPlay(),
        dot: NotifyNodeID.dailyPlay,
        guide: 'dailyPlayBtn',
        track: Stat.TrackName.DailyPlayBtn,
      },
      moreListBtn: {
        open: () => DlgMgr.fetchDlg(MoreListDlg),
        dot: NotifyNodeID.moreBtn,
        guide: 'moreBtn',
        track: Stat.TrackName.MoreListBtn,
      },
    };
    // The keys are the names of the child objects, so a button renamed in the layout needs its key
    // renamed here.
    for (const [name, entry] of Object.entries(entries)) bindEntry(this, this.GetUIChild(name), entry);
    this.addEvent(RpcServer.powerData, PowerData.Event.NumChange, this._showPower);
    this.addEvent(RpcServer.parkData, ParkData.Event.BuildingUnlocked, this._handleUnlocked);
    // The events tell only of changes, so the first label has to be drawn by hand.
    this._showPower();
  }

  /** Whether the navigator's button tells of a new part of the park. */
  set parkTipsVis(visible: boolean) {
    const tips = this.GetUIChild('parkTips');
    if (tips) tips.visible = visible;
  }

  /** Says that a vorn can be revived; a guide says so itself. */
  playVornRevive(): void {
    if (!guideSlot.use.isGuiding()) this.GetTransition('scale', 'vornTips')?.play();
  }

  get isTellingRevival(): boolean {
    return this.GetTransition('scale', 'vornTips')?.playing ?? false;
  }

  /**
   * Uses no `this`, so the table in `onInit` can hold it as a bare method.
   */
  private _dig(): void {
    if (Player.power > 0) homeDoorSlot.use.digLevels();
    else shopSlot.use.needItem(ItemBag.PowerId);
  }

  private _handleUnlocked(index: number): void {
    // Building 12 heads its own area and shows the tip; building 7 does not. This handler only
    // turns the tip on.
    if (index === areaHeadOf(index)) this.parkTipsVis = true;
  }

  private _showPower(): void {
    const { curPower, maxPower } = RpcServer.powerData;
    if (curPower > 0) {
      // Without this the next tick would write the countdown over the amount.
      this._powerTimer = this.clearTimer(this._powerTimer);
      this.SetText('digBtn', `${curPower}/${maxPower}`);
    } else {
      // `??=` keeps a timer that already runs when another change leaves the stamina at zero; a
      // second one would overwrite the handle that `clearTimer` needs.
      this._powerTimer ??= this.addEndlessTimer(1, this._showTimeToPower);
      this._showTimeToPower();
    }
  }

  private _showTimeToPower(): void {
    const seconds = RpcServer.powerData.recoverRemainTime;
    this.SetText('digBtn', TimeUtil.formatTime(seconds, Cfg.MiniCfg.TimeFormat.MS, false));
  }
}
