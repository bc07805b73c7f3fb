/*
 * Links the buttons under the field to the battle: filling the team and starting go to the
 * battleground given to onInit, leaving goes to BattleMgr. A start passes two checks and is
 * tracked, then waits for the opening animation of BattleDlg, whose callback begins the fight.
 */
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import { Stat } from '../../link/Stat';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { BattleMgr } from '../BattleMgr';
import type { Battleground } from '../fight/Battleground';
import { BattleDlg } from './BattleDlg';

/** The buttons under the field: fill the team, fight, leave. */
export class BattleBottomWrapper extends UIWrapperBase {
  private _battleground!: Battleground;

  override onInit(battleground: Battleground): void {
    this._battleground = battleground;
    const choose = this.GetButton('chooseBtn')!;
    const start = this.GetButton('startBtn')!;
    choose.onClick(this, () => battleground.addFriendVornByOneKey());
    start.onClick(this, this._start);
    this.GetButton('backBtn')?.onClick(this, () => BattleMgr.me.endBattle());
    this.bindGuide(Cfg.GuideUIID.battleOneKey, choose);
    this.bindGuide(Cfg.GuideUIID.battleStart, start);
  }

  /** Of the buttons that lead to a fight; one may always leave. */
  set btnTouchable(touchable: boolean) {
    for (const name of ['startBtn', 'chooseBtn']) {
      const button = this.GetButton(name);
      if (button) button.touchable = touchable;
    }
  }

  private _start(): void {
    // A press during a fight is dropped without a word, while an empty team gets a tip.
    if (this._battleground.isFighting) return;
    if (this._battleground.isSelfEmpty) {
      MessageTip.popLittleTip(ttt('请先出战沃恩'));
      return;
    }
    Stat.track(`${Stat.TrackName.BattleStartBtn}_${this._battleground.levelId}`);
    // The fight begins only in the callback; further presses during the animation are dropped by
    // playStartAnim. Without an open BattleDlg nothing starts.
    DlgMgr.getDlg(BattleDlg)?.playStartAnim(() => this._battleground.startBattle());
  }
}
