/*
 * Shows one gear as a cell with its amount and its price in tickets, and passes taps on to the
 * dialog, which decides what is marked.
 */
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import type { RedPacketGetDlg } from './RedPacketGetDlg';
import { type MoneyGear, RedPacketMgr } from './RedPacketMgr';

/** An amount of money that can be withdrawn. One that was used up stays grey. */
export class RedPacketItemWrapper extends UIWrapperBase {
  private _isSelected = false;

  override onInit({ id, rmb, special }: MoneyGear, screen: RedPacketGetDlg): void {
    this.SetText('rmb', ttt('{0}元', rmb));
    // A decimal amount times the rate may miss the whole number by a hair: 0.68 at a rate of 10000
    // must read 6800.
    this.SetText('ticket', ttt('兑换:{0}红包券', Math.round(rmb * Cfg.RedPacketCfg.exchangeRate)));
    this.rootComponent.getController('specialCtrl')!.pageName = special ? 'is' : 'not';
    this.setSelected(false);
    const isLeft = RedPacketMgr.me.getTimesUnderCeiling(id);
    this.root.greyed = !isLeft;
    this.root.touchable = isLeft;
    this.root.onClick(this, () => {
      // The dialog moves the mark, since it knows which other cell must lose it.
      if (!this._isSelected) screen.setSelectedId(id);
    });
  }

  setSelected(selected: boolean): void {
    this._isSelected = selected;
    this.rootComponent.getController('selectCtrl')!.pageName = selected ? '选中' : '未选中';
  }
}
