import type { FishingLevelCustomCfg } from '../../../world/tables/types';
import { credit, type Receipt } from '../../data/booking';
import { pileUp } from '../../data/rewards';
import type { Tween } from '../../engine/time/Tween';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { Handler } from '../../foundation/Handler';
import { ttt } from '../../foundation/text';
import { FollowRule } from '../../kit/follow';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import { Stat } from '../../link/Stat';
import { MoneyBarDlg } from '../../park/home/MoneyBarDlg';
import { flies } from '../../park/home/showGain';
import { ParkVisibleLevel } from '../../park/ParkVisibleLevel';
import { SoundMgr } from '../../platform/SoundMgr';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageBox } from '../../ui/dialogs/MessageBox';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { type BannerSettings, noBanner } from '../../ui/HostedDlg';
import { layer3DSlot } from '../../ui/services';
import { FishingEndDlg } from './FishingEndDlg';
import { FishingItemWrapper } from './FishingItemWrapper';
import { type FishingItemArgs, FishingMgr } from './FishingMgr';
import { type Quality, qualities } from './FishingPools';
import { FishingRun } from './FishingRun';

/** Half the way from one row of markers to the next: what swims passes there, and hides nothing that drifts. */
const betweenRows = 62;

/** A run: the boat goes to and fro, and the player lets the hook down where something good passes below. */
export class FishingDlg extends DlgBase {
  private _run!: FishingRun;
  /** Those that are still in the boat. */
  private _hooks = 0;
  /** From the press until the line is up and its catch in the box. */
  private _isCasting = false;
  private _wantsToLeave = false;
  /** Films for more hooks that run: they may end when the player fishes on already. */
  films = 0;
  /** What can be caught, by the marker from which it comes. */
  private readonly _floating: (FishingItemWrapper | undefined)[] = [];
  private _caught: FishingItemWrapper | null = null;
  private _receipt: Receipt = [];
  private _line!: GObject;
  private _hook!: GComponent;
  private _lineMotion: Tween | null = null;
  private _biteTimer: number | null = null;
  /** How deep the hook was when somebody could last bite. */
  private _depth = 0;

  constructor() {
    super('FishingDlg');
  }

  override OnWxBanner(): BannerSettings {
    return noBanner;
  }

  override onSceneState(): number {
    return ParkVisibleLevel.allHide;
  }

  override OnBgClickClose(): boolean {
    return false;
  }

  override OnInit(): void {
    for (const name of ['board', 'retBtn']) this.adaptFringe(this.GetUIChild(name));
    this._line = this.GetGraph('line')!;
    this._hook = this.GetUIComp('hook')!;
    this.GetButton('fishBtn')!.onClick(this, this._cast);
    this.GetButton('retBtn')!.onClick(this, this._leave);
    this._showPopularity(false);
    this.playParticle(Cfg.FishingCfg.paopao.effectName, 'paopao');
    layer3DSlot.use.preloadEffect('splash');
    SoundMgr.pushMusic(Cfg.SoundCfg.fishBg);
  }

  /** The run stays as it is: only `endRun` ends it. */
  override OnClose(): void {
    credit(this._receipt);
    this._showPopularity(true);
    SoundMgr.popMusic();
  }

  private _showPopularity(visible: boolean): void {
    const bar = DlgMgr.getDlg(MoneyBarDlg);
    if (bar) bar.popularVis = visible;
  }

  private _showHooks(): void {
    this.GetList('hookList')!.count = this._hooks;
  }

  // What floats in the water.

  /** Fills the water of that level: as the layout says, or by chance. */
  putFishes(lv: number, layout?: FishingLevelCustomCfg[keyof FishingLevelCustomCfg]): void {
    const floating = qualities.flatMap((quality) => {
      const items = layout?.[`quality${quality}`] ?? FishingMgr.me.randomQuality(lv, quality);
      return items.map((item) => ({ ...item, quality }));
    });
    this._sail(FishingRun.begin(lv, Cfg.FishingCfg.fishTime, floating));
  }

  /** Takes up a run that was left. */
  static resume(run: FishingRun): void {
    if (DlgMgr.getDlg(FishingDlg)) return;
    DlgMgr.fetchDlg(FishingDlg, (dlg) => dlg._sail(run));
    if (run.hooks) MessageTip.popInfoTip(ttt('还有鱼钩没用完，接着钓吧'));
  }

  private _sail(run: FishingRun): void {
    this._run = run;
    this._hooks = run.hooks;
    this.window.getController('water')!.pageName = String(run.lv);
    this._showHooks();
    for (const item of run.floating) this._put(item);
    if (!run.hooks) this._showResult();
  }

  private _put({ id, num, pos, quality, isLimit }: FishingItemArgs): void {
    const place = this.GetUIChild(`pos${pos}`);
    const row = FishingMgr.me.getRewardCfg(id);
    if (pos === undefined || !place || !row) return;
    const object = this.loadUIComp('FishingItem')!;
    this.GetUIComp(row.moveSpe ? 'createMoveHook' : 'createStaticHook')!.addChild(object);
    object.setXY(place.x, row.moveSpe ? place.y + betweenRows : place.y);
    // A window that gets lower has its ground higher up.
    new FollowRule(object, place, { y: 'top' });
    const item = this.wrapUI(FishingItemWrapper, object)!;
    item.reset(row, num, quality as Quality, this._run.lv, isLimit);
    this._floating[pos] = item;
  }

  // A cast.

  private _cast(): void {
    if (this._hooks <= 0) return;
    Stat.track(`${Stat.TrackName.FishingClickScreen}_${this._run.lv}`);
    this._isCasting = true;
    this.GetButton('fishBtn')!.enabled = false;
    this._hooks -= 1;
    this._showHooks();
    this.tweenTo(this._boatMove, { timeScale: 0 }, Cfg.FishingCfg.boatStopTime, null, null, this._lowerLine);
  }

  private get _boatMove() {
    return this.GetTransition('boatMove')!;
  }

  private _lowerLine(): void {
    this._depth = this._hook.y;
    this._biteTimer = this.addFrameTimer(-1, this._lookForBite);
    const longest = this.window.height - this._line.y - this._hook.height;
    const seconds = Cfg.FishingCfg.downMaxTime;
    this._lineMotion = this.tweenTo(this._line, { height: longest }, seconds, null, null, this._handleNothing);
  }

  private _lookForBite(): void {
    const { x, y } = this._hook;
    const reach = Cfg.FishingCfg.adsorbDis;
    // In a late frame the hook has come a long way: it lets nothing out on it.
    const from = this._depth;
    this._depth = y;
    const pos = this._floating.findIndex(
      (item) => item && _Math.distance(item.x, item.y, x, _Math.clamp(from, y, item.y)) <= reach,
    );
    if (pos < 0) return;
    const item = this._floating[pos]!;
    this._floating[pos] = undefined;
    this._caught = item;
    this._receipt = this._run.catch(pos, item.reward, () => item.leaveDeck());
    this._stopLine();
    this._hook.getTransition('catch')!.play();
    item.bit(this._hook).then(() => this._reel(Cfg.FishingCfg.hookUpSpe));
  }

  /** The line has run out. Whatever comes near the hook while it snaps at nothing is still caught. */
  private _handleNothing(): void {
    const loosen = Handler.create(this, () => {
      if (!this._caught) this._reel(Cfg.FishingCfg.hookUpSpeEmpty);
    });
    const snap = Handler.create(this, () => {
      if (!this._caught) this._hook.getTransition('loosen')!.play({ done: loosen });
    });
    this._hook.getTransition('catch')!.play({ done: snap });
  }

  private _stopLine(): void {
    this._biteTimer = this.clearTimer(this._biteTimer);
    this._lineMotion = this.clearTween(this._lineMotion);
  }

  private _reel(speed: number): void {
    this._stopLine();
    this._lineMotion = this.tweenTo(this._line, { height: 0 }, this._line.height / speed, null, null, this._land);
  }

  private _land(): void {
    const item = this._caught;
    this._caught = null;
    if (!item) {
      this._run.miss();
      this._endCast();
      return;
    }
    const box = this.GetUIComp('box')!;
    this.playParticle('splash', this._hook);
    this.GetTransition('cheer', 'boat')?.play();
    this._hook.getTransition('loosen')!.play();
    item.harvest(box, box.getTransition('boxOpen')!, this._receipt, this._endCast, this);
  }

  private _endCast(): void {
    this._isCasting = false;
    const wantsToLeave = this._wantsToLeave;
    this._wantsToLeave = false;
    if (this._hooks > 0) this._sailOn();
    if (this._hooks <= 0 || wantsToLeave) this._leave();
  }

  private _sailOn(): void {
    this._boatMove.timeScale = 1;
    this.GetButton('fishBtn')!.enabled = true;
  }

  // The end of a run.

  /** What hangs on the hook is landed first. */
  private _leave(): void {
    if (this._isCasting) {
      this._wantsToLeave = true;
    } else if (this._hooks > 0) {
      const question = ttt('还有钩子没用完，<br/>确认要离开吗？');
      MessageBox.popYesNo(question, ttt('提示'), null, null, this, this._showResult);
    } else {
      this._showResult();
    }
  }

  private _showResult(): void {
    // Coins and diamonds are one gain each, however often they were caught.
    const { caught, hasMoreHooks } = this._run;
    const gains = [...pileUp(caught.filter(flies)), ...caught.filter((gain) => !flies(gain))];
    FishingEndDlg.show(gains, !hasMoreHooks, this._addHooks, this);
  }

  /** The player has seen what it has brought. */
  endRun(): void {
    this._run.end();
    this.Close();
  }

  /** Whether there is a hook to let down, or may soon be one. */
  get canGoOn(): boolean {
    return this._hooks > 0 || this.films > 0;
  }

  /** Once a run, however many films end. */
  private _addHooks(num: number): void {
    if (this.closed || num <= 0 || this._run.hasMoreHooks) return;
    this._run.addHooks(num);
    this._hooks += num;
    this._showHooks();
    // They may come late, when the last hook of before is already in the water.
    if (!this._isCasting) this._sailOn();
  }
}
