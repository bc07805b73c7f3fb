import { Cfg } from '../../foundation/Cfg';
import { random } from '../../foundation/random';
import { ttt } from '../../foundation/text';
import type { GObject } from '../../kit/GObject';
import { GeneralRewardDlg } from '../../park/home/GeneralRewardDlg';
import { FreePromote, FreePromoteResult } from '../../shop/promotions/FreePromote';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { HopscotchMgr } from './HopscotchMgr';

type Bought = (isBought: boolean) => void;

/** The pointer that swings over small, middling and great numbers, and the dice that are left. */
export class PowerRollWrapper extends UIWrapperBase {
  private _pointer!: GObject;

  override onInit(): void {
    this._pointer = this.GetUIComp('pointer')!;
    this.SetText('buyText', ttt('购买{0}个', Cfg.HopscotchCfg.advGetDiceNum));
    this._refresh();
  }

  get restDice(): number {
    return HopscotchMgr.me.diceNum;
  }

  /** Also counts what comes after the screen has closed. */
  set restDice(num: number) {
    HopscotchMgr.me.diceNum = num;
    if (this.valid) this._refresh();
  }

  /**
   * Throws a die: the pointer decides between one or two, three or four, five or six. Without dice it answers -1 and offers
   * some; `callback` hears whether the player has got them.
   */
  rollOnce(callback: Bought, caller?: unknown): number {
    if (this.restDice <= 0) {
      this._buy(callback, caller);
      return -1;
    }
    this.restDice -= 1;
    this._swing(false);
    const { minRot, maxRot } = Cfg.HopscotchCfg.pointer;
    const third = (maxRot - minRot) / 3;
    const { rotation } = this._pointer;
    let lowest = 5;
    if (rotation <= minRot + third) lowest = 1;
    else if (rotation <= minRot + 2 * third) lowest = 3;
    return random() < 0.5 ? lowest : lowest + 1;
  }

  /** Counts the dice, and lets the pointer swing while there are any. */
  continueRoll(): void {
    this._refresh();
  }

  private _swing(isSwinging: boolean): void {
    this.GetTransition('roll')!.timeScale = isSwinging ? 1 : 0;
  }

  private _refresh(): void {
    const num = this.restDice;
    this.rootComponent.getController('hasRestDice')!.pageName = num > 0 ? 'yes' : 'no';
    if (num > 0) this.SetText('diceNum', ttt('x{0}', num));
    this._swing(num > 0);
  }

  private _buy(callback: Bought, caller: unknown): void {
    const { advGetDiceNum } = Cfg.HopscotchCfg;
    FreePromote.me.execute(Cfg.FreePromoteCfg.GetDice).then((result) => {
      if (result === FreePromoteResult.Success) {
        const { icon } = HopscotchMgr.me.getRewardCfg(HopscotchMgr.diceRewardId)!;
        HopscotchMgr.me.diceNum += advGetDiceNum;
        GeneralRewardDlg.showRewardNotItem([{ id: 0, num: advGetDiceNum, icon }], null, () => {
          if (this.valid) this._refresh();
        });
      } else if (result === FreePromoteResult.Limit) {
        MessageTip.popLittleTip(ttt('今日购买次数已达上限'));
      }
      callback.call(caller, result === FreePromoteResult.Success);
    });
  }
}
