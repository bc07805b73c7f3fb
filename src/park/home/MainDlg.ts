/*
 * Wires the home screen's buttons to what they open and keeps their visibility in step with the
 * game's state. OnInit does the whole setup: it binds clicks, red dots and guides, wraps the
 * pointing hands, subscribes to changes and hides the reward bubble. Later changes come back
 * through _refreshRandomBtn and _refreshRightList, which work out visibility afresh from the slots
 * instead of storing it. Taps mostly end in a door of homeDoorSlot, often after a check whether a
 * guide is running. Parts absent from the layout are skipped by null checks, except the bottom
 * panel, which has to exist.
 */
import { parkTargetSlot } from '../../data/services';
import { AppSetting } from '../../foundation/AppSetting';
import { Cfg } from '../../foundation/Cfg';
import { TimeUtil } from '../../foundation/TimeUtil';
import { format_string, ttt } from '../../foundation/text';
import type { GObject } from '../../kit/GObject';
import { Stat } from '../../link/Stat';
import { PlatformType } from '../../platform/host';
import { Platform } from '../../platform/Platform';
import { DlgBase } from '../../ui/DlgBase';
import { DlgLayer } from '../../ui/DlgLayer';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { type BannerSettings, noBanner } from '../../ui/HostedDlg';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { guideSlot } from '../../ui/services';
import { PointingHand } from '../../ui/widgets/PointingHand';
import { areaHeadOf } from '../areas';
import { functionSlot, guideProgressSlot, randomEventSlot } from '../services';
import { VornPark } from '../VornPark';
import { bindEntry } from './entry';
import { HomeBottomWrapper } from './HomeBottomWrapper';
import { letDrag } from './letDrag';
import { giftSlot, homeDoorSlot, type RandomRwdBubble, redPacketSlot } from './services';
import { TopDlg } from './TopDlg';

/** The event that is solved by sharing, before its time is over. */
const urgentShareEvent = 3;
const secondsOfOpening = 5;

/** Lies over the park for the whole run and leads to all other screens. */
export class MainDlg extends DlgBase {
  /**
   * Set in OnInit, so bottomComp mustn't be read before the dialog has been initialised.
   */
  private _bottomComp!: HomeBottomWrapper;
  private _gmBtn: GObject | null = null;
  private _randomRwdBubble: RandomRwdBubble | null = null;
  /** Runs while an event waits to be shared. */
  private _shareEventTimer: number | null = null;
  /** Points at the button of what happens in the park. */
  private _hand: PointingHand | null = null;
  /** Points at the targets. */
  private _missionHand: PointingHand | null = null;

  constructor() {
    super('MainDlg');
  }

  override OnGetBGAlpha(): number {
    return 0;
  }

  override OnWxBanner(): BannerSettings {
    return noBanner;
  }

  override OnInit(): void {
    this.adaptIPhoneXBar();
    this._bottomComp = this.wrapUI(HomeBottomWrapper, 'bottomPanel')!;
    const host = this.rootComponent.getController('platform');
    if (host) host.pageName = Platform.type === PlatformType.WX ? 'wx' : 'other';
    // Has to come before _initGmBtn, which moves gmBtn out of this dialog to another layer; here
    // it can still be found by name among the children.
    this._makeRoomForBar();
    this._initGmBtn();
    bindEntry(this, this.GetUIChild('missionBtn'), {
      open: this._openMissions,
      dot: NotifyNodeID.mission,
      guide: 'level',
      track: Stat.TrackName.MissionBtn,
    });
    this._missionHand = this.wrapUI(PointingHand, this.GetUIChild('hand', 'missionBtn'));
    this.GetUIChild('randomBtn')?.onClick(this, this._openRandomEvent);
    this._hand = this.wrapUI(PointingHand, this.GetUIChild('hand', 'randomBtn'));
    randomEventSlot.use.onChange(this, this._refreshRandomBtn);
    this._refreshRandomBtn();
    guideProgressSlot.use.startGuide(Cfg.GuideName.Dig);
    this._offerSevenDays();
    this._initRightList();
    this._initRandomRwd();
    this.addDelayTimer(Cfg.AdvCfg.Banner.preloadDelay, this.preloadBannerAds);
    DlgMgr.fetchDlg(TopDlg);
    NotifyMgr.me.triggerSomeInvalid();
  }

  override OnClose(): void {
    // It stands on another layer.
    this._gmBtn?.dispose();
  }

  get bottomComp(): HomeBottomWrapper {
    return this._bottomComp;
  }

  /** The ticket lobby opens for the first time. */
  playOpenPartical(): void {
    this.playParticle('12', 'effectNode', null, secondsOfOpening);
  }

  /** Where a notch pushes the money bar down, what stands below it goes along. */
  private _makeRoomForBar(): void {
    for (const name of ['missionBtn', 'randomBtn', 'gmBtn', 'rightList', 'RandomRwdBtn']) {
      const part = this.GetUIChild(name);
      if (part) this.adaptFringe(part);
    }
  }

  // The developers' button.

  refreshGmBtnVis(): void {
    this.setGMBtnVis(AppSetting.hasGm);
  }

  setGMBtnVis(visible: boolean): void {
    if (this._gmBtn) this._gmBtn.visible = visible;
  }

  /**
   * Also false when the layout has no such button.
   */
  getGMBtnVis(): boolean {
    return this._gmBtn?.visible ?? false;
  }

  private _initGmBtn(): void {
    this._gmBtn = this.GetUIChild('gmBtn');
    if (!this._gmBtn) return;
    // From here on the button is no child of this dialog, so it stays above other screens and
    // OnClose has to dispose of it separately.
    DlgMgr.getLayerRoot(DlgLayer.Topest).addChild(this._gmBtn);
    letDrag(this._gmBtn);
    this._gmBtn.onClick(this, () => homeDoorSlot.use.developerPanel());
    this.refreshGmBtnVis();
  }

  /** Points at the button of the targets for a while. */
  showMissionGuidHand(): void {
    this._missionHand?.show();
  }

  hideMissionGuidHand(): void {
    this._missionHand?.hide();
  }

  /**
   * The hand goes even if one of the two guides then keeps the missions shut. bindEntry has
   * counted the tap by that time.
   */
  private _openMissions(): void {
    this.hideMissionGuidHand();
    const { Active, GateHabitat } = Cfg.GuideName;
    if (!guideSlot.use.checkIsGuiding(Active) && !guideSlot.use.checkIsGuiding(GateHabitat))
      homeDoorSlot.use.missions();
  }

  /**
   * Needs both a day to claim and a finished Login guide. The delay of 0 leaves the opening to a
   * timer, so the screen isn't opened from the middle of OnInit.
   */
  private _offerSevenDays(): void {
    if (!giftSlot.use.hasDayToClaim() || !guideProgressSlot.use.checkGuideDone(Cfg.GuideName.Login)) return;
    this.addDelayTimer(0, () => homeDoorSlot.use.sevenDays());
  }

  // What happens in the park.

  /** Points at the button for a while. */
  showRandomBtnGuidHand(): void {
    this._hand?.show();
  }

  hideRandomBtnGuidHand(): void {
    this._hand?.hide();
  }

  private _refreshRandomBtn(): void {
    // Stopped before anything else, so that no early return below leaves an old countdown running
    // and a second refresh can't start another beside it.
    this._shareEventTimer = this.clearTimer(this._shareEventTimer);
    const button = this.GetUIComp('randomBtn');
    if (!button) return;
    // With no events this is undefined, and the button is hidden. Otherwise the first event alone
    // decides how the button looks.
    const first = randomEventSlot.use.randomEvents().at(0);
    button.visible = Boolean(first);
    if (!first) return;
    const isUrgent = first.id === urgentShareEvent;
    const pages = button.getController('isTime');
    if (pages) pages.page = isUrgent ? 1 : 0;
    if (!isUrgent) return;
    this._shareEventTimer = this.addEndlessTimer(1, this._showShareTime);
    // The timer first ticks after a second; this call fills in the time at once.
    this._showShareTime();
  }

  private _showShareTime(): void {
    // Never below zero: a dead time of 1000 gives 60 at second 940 and 0 at second 1010. A missing
    // dead time counts as 0 and so shows zero as well.
    const seconds = Math.max(0, (randomEventSlot.use.shareDeadTime() ?? 0) - TimeUtil.seconds);
    this.SetText('time', TimeUtil.formatTime(seconds, Cfg.MiniCfg.TimeFormat.MS, false), 'randomBtn');
  }

  private _openRandomEvent(): void {
    this.hideRandomBtnGuidHand();
    const { use: events } = randomEventSlot;
    const first = events.randomEvents().at(0);
    if (!first) return;
    // A share deadline, not the event's id, decides between offering the event for sharing and
    // explaining it. The event is completed only if the callback reports that sharing took place.
    if (events.shareDeadTime() !== null) {
      events.offerForShare(first, (shared) => {
        if (shared) events.completeShareEvent();
      });
    } else {
      // A crying child's habitat takes precedence over a stray's. With neither there is no place
      // to name in the text, and the tap ends here without being tracked.
      const habitat = events.cryingChild()?.habitatID ?? events.strayHabitat();
      if (habitat === null) return;
      const area = VornPark.me.getBuildingCfg(areaHeadOf(habitat));
      events.explain(first, format_string(first.content, area?.name));
    }
    Stat.track(Stat.TrackName.RandomEventBtn);
  }

  // What there is now and then.

  showRandomRwdBtn(): void {
    this._randomRwdBubble?.show();
  }

  hideRandomRwdBtn(isInit = false): void {
    this._randomRwdBubble?.hide(isInit);
  }

  private _initRandomRwd(): void {
    const bubble = this.GetUIChild('RandomRwdBtn');
    if (bubble) this._randomRwdBubble = giftSlot.use.wrapRandomRwd(this, bubble);
    // Passes true to mark this as the initial hiding; later callers leave it at false.
    this.hideRandomRwdBtn(true);
  }

  private _initRightList(): void {
    const redPacket = this.GetUIChild('redPacketBtn', 'rightList');
    redPacket?.onClick(this, this._openRedPacket);
    const { newYearActivity: dot } = NotifyNodeID;
    bindEntry(this, this.GetUIChild('newYearBtn', 'rightList'), { open: this._openNewYear, dot });
    NotifyMgr.me.invalidNode(dot);
    this._refreshRightList();
    // A new level may open functions, so the visibility of both buttons is worked out again.
    parkTargetSlot.use.onLevelUp(this, this._refreshRightList);
  }

  private _openRedPacket(): void {
    if (guideSlot.use.isGuiding()) return;
    const open = () => homeDoorSlot.use.redPacket();
    // Undefined means that the number hasn't been fetched yet, and the door then waits for the
    // server's callback. A known number, 0 included, opens it directly.
    if (redPacketSlot.use.ticketNum === undefined) redPacketSlot.use.getTicketNumFromServer(open);
    else open();
  }

  private get _isNewYear(): boolean {
    return giftSlot.use.checkEntryInTime(Cfg.ActivityCfg.newYear);
  }

  private _refreshRightList(): void {
    const redPacket = this.GetUIChild('redPacketBtn', 'rightList');
    // Some shells say late which shop they are from.
    if (redPacket) redPacket.visible = redPacketSlot.use.open;
    const button = this.GetUIChild('newYearBtn', 'rightList');
    // Needs the activity's time and the opened function together; either one missing hides the
    // button.
    if (button) button.visible = this._isNewYear && functionSlot.use.isFuncOpen(Cfg.FuncList.newYearActivity);
  }

  private _openNewYear(): void {
    // Asked again on the tap, because the button is refreshed only at the start and on a level-up
    // and may outlast the activity.
    if (this._isNewYear) homeDoorSlot.use.newYear();
    else MessageTip.popInfoTip(ttt('活动未开启'));
  }
}
