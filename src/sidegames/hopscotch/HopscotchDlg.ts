/*
 * Takes one throw at a time from click to landing: `_roll` asks the power panel for a number, the
 * dice clip fills the wait, `_showThrown` shows the face and starts the hops, and `_handleWalked`
 * makes the board ready again. `_isThrown` keeps the button off over that whole way. The hops
 * still to go lie in `HopscotchMgr`, so a dialog opened later can finish a walk that was broken
 * off.
 */
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import type { GObject } from '../../kit/GObject';
import type { UiClip } from '../../kit/UiClip';
import { guideProgressSlot } from '../../park/services';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { UILoader, type UIPackInfo } from '../../ui/UILoader';
import { HopscotchMgr } from './HopscotchMgr';
import { HopscotchRuleDlg } from './HopscotchRuleDlg';
import { JumpAreaWrapper } from './JumpAreaWrapper';
import { PowerRollWrapper } from './PowerRollWrapper';

/** Before the chess goes on by itself. */
const secondsToLook = 1;

/** The dice board: the player stops the pointer, and the chess hops as far as the die says. */
export class HopscotchDlg extends DlgBase {
  private _panel!: PowerRollWrapper;
  private _board!: JumpAreaWrapper;
  /** Rolls while the player waits. The throw doesn't need it: it may come late. */
  private _dice: UiClip | null = null;
  /** From the throw to the end of its walk. */
  private _isThrown = false;

  /** Each board has a component of its own. */
  constructor() {
    // The first read of the day draws the level and stores it, so `OnInit` gets the same one for
    // the jump area.
    super(`HopscotchDlg${HopscotchMgr.me.hopscotchLv}`);
  }

  override OnInit(): void {
    this.adaptFringe();
    this._panel = this.wrapUI(PowerRollWrapper, 'powerPanel')!;
    this._board = this.wrapUI(JumpAreaWrapper, 'jumpArea', HopscotchMgr.me.hopscotchLv)!;
    const roll = this.GetButton('rollButton')!;
    roll.onClick(this, this._roll);
    this.GetButton('helpBtn')!.onClick(this, () => DlgMgr.fetchDlg(HopscotchRuleDlg));
    this.GetButton('closeBtn')!.onClick(this, this._handleClose);
    this.bindGuide(Cfg.GuideUIID.diceBtn, roll);
    const { hopsLeft } = HopscotchMgr.me;
    if (hopsLeft && this._board.hasBlocks) this._walkOn(hopsLeft);
    UILoader.me.loadUI('dice', Cfg.PackageLoadCfg.frameEffect as UIPackInfo, this._handleDice, this, true);
  }

  override OnBgClickClose(): boolean {
    return false;
  }

  override OnClose(): void {
    // The reminder depends on the dice that are left, which may have changed while the board was
    // open.
    NotifyMgr.me.invalidNode(NotifyNodeID.hopscotch);
  }

  private get _thrown(): GObject {
    return this.GetLoader('effectLoader')!;
  }

  private _handleDice(object: GObject | null): void {
    const clip = object?.asMovieClip;
    if (!clip) return;
    // A clip that arrives after closing has no window to be shown in, so it is disposed of here.
    if (this.closed) {
      clip.dispose();
      return;
    }
    clip.playing = false;
    clip.visible = false;
    clip.touchable = false;
    clip.setXY(this._thrown.x, this._thrown.y);
    this._dice = this.window.addChild(clip);
  }

  private _roll(): void {
    if (!this._board.hasBlocks) return;
    // After midnight no level is stored for today, so nothing is thrown on the old board; the
    // dialog made anew draws the new one.
    if (!HopscotchMgr.me.isBoardOfToday) {
      this.Close();
      DlgMgr.fetchDlg(HopscotchDlg);
      return;
    }
    // The button goes off before the panel is asked, and on again at once if the number isn't
    // above 0.
    this._isThrown = true;
    this._refreshButton();
    const number = this._panel.rollOnce(this._refreshButton, this);
    if (number <= 0) {
      this._isThrown = false;
      this._refreshButton();
      return;
    }
    guideProgressSlot.use.triggerNextGuide(Cfg.GuideName.Hopscotch, Cfg.SelfTriggerGuideStep.Hopscotch.diceClick);
    HopscotchMgr.me.diceTimesToday += 1;
    // Stored before the dice have rolled: whoever leaves during the delay has the throw counted
    // already and gets its hops at the next opening.
    HopscotchMgr.me.hopsLeft = number;
    this._showRolling(true);
    this.addDelayTimer(Cfg.HopscotchCfg.effect.diceTime, this._showThrown, number);
  }

  private _showRolling(rolling: boolean): void {
    if (!this._dice) return;
    this._dice.visible = rolling;
    this._dice.playing = rolling;
  }

  private _refreshButton(): void {
    // The panel holds this as a callback too, so it may be called when the dialog is closed.
    if (!this.closed) this.GetButton('rollButton')!.enabled = !this._isThrown;
  }

  private _showThrown(number: number): void {
    this._showRolling(false);
    this._thrown.icon = `hopscotch/${number}.png`;
    this._thrown.visible = true;
    this._board.jump(number, this._handleWalked, this);
  }

  /** A throw that was left on its way. */
  private _walkOn(hops: number): void {
    this._isThrown = true;
    this._refreshButton();
    this.addDelayTimer(secondsToLook, () => this._board.jump(hops, this._handleWalked, this));
  }

  private _handleWalked(): void {
    this._panel.continueRoll();
    this._isThrown = false;
    this._refreshButton();
    this._thrown.visible = false;
  }

  private _handleClose(): void {
    if (this._isThrown || this._board.isJumping) MessageTip.popLittleTip(ttt('现在退出将无法获得奖励喔！'));
    else this.Close();
  }
}
