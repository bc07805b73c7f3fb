import { Player } from '../../data/player/Player';
import { PowerData } from '../../data/records/PowerData';
import { RpcServer } from '../../data/records/RpcServer';
import { VornData } from '../../data/records/VornData';
import { parkTargetSlot } from '../../data/services';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import type { Point } from '../../foundation/geometry';
import { Handler } from '../../foundation/Handler';
import { TimeUtil } from '../../foundation/TimeUtil';
import { ttt } from '../../foundation/text';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import { DlgBase } from '../../ui/DlgBase';
import { DlgLayer } from '../../ui/DlgLayer';
import { DlgMgr } from '../../ui/DlgMgr';
import { BigIntegerVorn } from '../../ui/widgets/BigIntegerVorn';
import { AnimMgr } from '../../walkers/AnimMgr';
import { VornPark } from '../VornPark';
import { DiamondItemWrapper, MoneyItemWrapper } from './ItemCounter';
import { FlyItemType, ItemFly } from './ItemFly';
import { LevelRuleDlg } from './LevelRuleDlg';
import { middleOf } from './middleOf';
import { PopularRuleDlg } from './PopularRuleDlg';
import { homeDoorSlot, illustrationSlot } from './services';
import { swell } from './swell';

/** The vorn first, then what it is worth. */
const secondsUntilPopularityFlies = 0.5;

/** The bar can be pressed over any screen: what it opens may be open already, further down. */
const toFront = (dlg: DlgBase) => dlg.moveToFront();

/**
 * The strip at the top of the screen: popularity, diamonds, coins, and the park level below. It stays open for the whole run;
 * screens that want its place hide it. What is earned flies into its icons.
 */
export class MoneyBarDlg extends DlgBase {
  /** Ahead of the truth while icons land, and behind it until they do. */
  private _curPopular = 0;
  /** At the last check. */
  private _lastPopular = 0;
  /** Popularity on its way, or about to start. */
  private _flights = 0;
  private _popularTimer: number | null = null;
  /** Runs while stamina comes back. */
  private _powerTimer: number | null = null;

  constructor() {
    super('MoneyTopDlg', DlgLayer.Top);
  }

  override OnGetBGAlpha(): number {
    return 0;
  }

  override OnInit(): void {
    this.adaptFringe();
    this.adaptMenu(this.GetUIChild('money')!);
    this.GetButton('popularBtn')?.onClick(this, () => DlgMgr.fetchDlg(PopularRuleDlg, toFront));
    this.GetButton('power')?.onClick(this, () => homeDoorSlot.use.shop());
    this.GetButton('showLevel')?.onClick(this, () => DlgMgr.fetchDlg(LevelRuleDlg, toFront));
    // First of all, so that the numbers include it.
    ItemFly.getMissingItem();
    this._showPower();
    this.wrapUI(DiamondItemWrapper, 'diamond');
    this.wrapUI(MoneyItemWrapper, 'money');
    this._lastPopular = Player.popular;
    this._showPopular(this._lastPopular);
    this.popularVis = true;
    this.lvVisiable();
    this.addEvent(VornPark.me, VornPark.Event.NewVornInHabitat, this._checkPopular);
    illustrationSlot.use.onLighten(this, this._checkPopular);
    this.addEvent(RpcServer.vornData, VornData.Event.VornNum, this._catchUpSoon);
    this.addEvent(RpcServer.powerData, PowerData.Event.NumChange, this._showPower);
    this.addEvent(AnimMgr.me, AnimMgr.Event.ItemFlyOnce, this._handleLanded);
    this.addEvent(AnimMgr.me, AnimMgr.Event.ItemFlyEnd, this._handleLanded);
    parkTargetSlot.use.onLevelUp(this, this.refreshLevel);
    this.powerBarVis = false;
    this.refreshLevel();
  }

  // Where things fly to, on the stage.

  getMoneyPos(): Point {
    return middleOf(this._iconOf('money'));
  }

  getDiamondPos(): Point {
    return middleOf(this._iconOf('diamond'));
  }

  getPopularPos(): Point {
    return middleOf(this._iconOf('popularBtn'));
  }

  getLevelPos(): Point {
    return middleOf(this.GetUIChild('showLevel')!);
  }

  /** Where thrown coins land. */
  getThrowArea(): GObject {
    return this.GetUIChild('throwArea')!;
  }

  /** The parent of what flies. */
  getRootCom(): GComponent {
    return this.rootComponent;
  }

  // What is shown.

  set popularVis(visible: boolean) {
    const pages = this.rootComponent.getController('popShowCtrl');
    if (pages) pages.page = visible ? 1 : 0;
  }

  /** Stamina, and the time to the next point. */
  set powerBarVis(visible: boolean) {
    for (const name of ['power', 'n21', 'powerTime']) {
      const part = this.GetUIChild(name);
      if (part) part.visible = visible;
    }
  }

  setLvBtnVis(visible: boolean): void {
    const level = this.GetUIChild('showLevel');
    if (level) level.visible = visible;
  }

  lvVisiable(): void {
    this._turnLevel('等级可见');
  }

  lvInvisiable(): void {
    this._turnLevel('等级不可见');
  }

  refreshLevel(): void {
    const button = this.GetButton('showLevel');
    if (!button) return;
    button.title = String(Player.level);
    button.titleSize = this.getFontSizeForCashValue(Player.level);
  }

  /** Long numbers are written a little smaller. */
  getFontSizeForCashValue(value: number | string): number {
    const { length } = String(value);
    return Math.floor(_Math.lerp(38, 36, Math.min(1, length / 3)));
  }

  /** Shows where it hangs when the park level is too low for something. */
  playLevelWarnAnim(): void {
    const dot = this.GetUIComp('showLevel')?.findChild('__sys_Notify_Elm_0$%')?.asCom?.getTransition('t0');
    const done = dot ? Handler.create(dot, () => dot.play()) : null;
    this.GetTransition('t1')?.play({ times: 2, done });
    dot?.stop();
  }

  private _turnLevel(page: string): void {
    const pages = this.rootComponent.getController('lvCtrl');
    if (pages) pages.pageName = page;
  }

  private _iconOf(button: string): GObject {
    return this.GetUIChild('icon', button)!;
  }

  // Popularity.

  /** A vorn has appeared at that point of the stage, or was lit in the illustration book. */
  private _checkPopular(point: { x: number; y: number }): void {
    const popular = Player.popular;
    const rise = popular - this._lastPopular;
    this._lastPopular = popular;
    if (rise <= 0) return;
    const from = ItemFly.globalToLocal(point);
    this._flights += 1;
    this.addDelayTimer(secondsUntilPopularityFlies, () => {
      ItemFly.flyPopularIcon(rise, from, null, () => {
        this._flights -= 1;
        this._showPopular(this._flights ? popular : this._lastPopular);
      });
    });
  }

  /** A page tells where its newcomers stand. Who comes or goes where nobody looks changes the number all the same. */
  private _catchUpSoon(): void {
    this._popularTimer ??= this.addDelayTimer(secondsUntilPopularityFlies, () => {
      this._popularTimer = null;
      this._lastPopular = Player.popular;
      if (!this._flights) this._showPopular(this._lastPopular);
    });
  }

  /** The last ones of a flight land without an amount. */
  private _handleLanded(type: FlyItemType, _id: undefined, num = 0): void {
    if (type !== FlyItemType.popularIcon) return;
    this._showPopular(this._curPopular + num);
    swell(this._iconOf('popularBtn'));
  }

  private _showPopular(popular: number): void {
    this._curPopular = popular;
    this.SetText('popularBtn', BigIntegerVorn.formatPropular(popular));
  }

  // Stamina.

  private _showPower(): void {
    const { curPower, maxPower, isMax } = RpcServer.powerData;
    this.SetText('power', `${curPower}/${maxPower}`);
    for (const name of ['n21', 'powerTime']) {
      const part = this.GetUIChild(name);
      if (part) part.alpha = isMax ? 0 : 1;
    }
    if (isMax) this._powerTimer = this.clearTimer(this._powerTimer);
    else this._powerTimer ??= this.addEndlessTimer(1, this._showPowerTime);
  }

  private _showPowerTime(): void {
    const seconds = RpcServer.powerData.recoverRemainTime;
    const text = seconds > 0 ? TimeUtil.formatTime(seconds, Cfg.MiniCfg.TimeFormat.MS, false) : ttt('已满');
    this.SetText('powerTime', text);
  }
}
