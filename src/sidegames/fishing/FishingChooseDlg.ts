/*
 * Lays out the choice of fishing waters, one button per row of `spVorn`, with the ticket count
 * beside them. The player's level decides whether a button leads on to `FishingEntryDlg` or merely
 * pops up the reason why it can't. The buttons are filled in `OnInit`; after that, events of the
 * bag keep just the ticket count up to date.
 */
import type { SpVornCfg } from '../../../world/tables/types';
import { ItemBag } from '../../data/items/ItemBag';
import { TableServer } from '../../data/tables/TableServer';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import type { UiButton } from '../../kit/UiButton';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { UIDocker } from '../../ui/UIDocker';
import { FishingEntryDlg } from './FishingEntryDlg';
import { FishingMgr } from './FishingMgr';
import { FishingRuleDlg } from './FishingRuleDlg';

/** Above it, a water isn't there yet, however large the park. */
const highestLevel = 100;

/** The waters: one for each holy vorn. */
export class FishingChooseDlg extends DlgBase {
  constructor() {
    super('FishingChooseDlg');
  }

  override OnInit(): void {
    this.adaptFringe();
    this.dock(UIDocker.Dock.Left);
    this._showTickets();
    this.addEvent(ItemBag.me, ItemBag.Event_Num, this._showTickets);
    this.GetButton('ruleBtn')!.onClick(this, () => DlgMgr.fetchDlg(FishingRuleDlg));
    // Needs `fishLv` to run from 1 without gaps and a button for each: with three rows, `btn1` to
    // `btn3` take the rows whose `fishLv` is 1, 2 and 3.
    for (let lv = 1; lv <= Cfg.SpVornCfg.spVorn.length; lv += 1) {
      this._fillWater(this.GetButton(`btn${lv}`)!, FishingMgr.me.getSpVornCfgByLv(lv)!);
    }
    this.bindGuide(Cfg.GuideUIID.fishChoose, this.GetButton('btn1')!);
  }

  private _showTickets(): void {
    this.SetText('ticketTxt', String(ItemBag.me.getItemNum(ItemBag.FishingTicket)));
  }

  private _fillWater(button: UiButton, { id, fishLv, unlock, head, headBg }: SpVornCfg['spVorn'][number]): void {
    if (FishingMgr.me.isSpVornUnlocked(id)) {
      button.icon = head;
      button.title = TableServer.vornTable.getVorn(id)!.name;
      button.onClick(this, () => FishingEntryDlg.show(fishLv));
      return;
    }
    // An `unlock` of 100 still names the level, 101 gets the text without one.
    const refusal = unlock > highestLevel ? ttt('敬请期待') : ttt('{0}级解锁', unlock);
    button.icon = headBg;
    button.title = refusal;
    button.onClick(this, () => MessageTip.popLittleTip(refusal));
  }
}
