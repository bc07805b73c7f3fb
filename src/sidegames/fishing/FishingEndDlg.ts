/*
 * Shows the gains of a run over the fishing board, offers a film for more hooks, and decides
 * whether the board below stays. Closing this window doesn't end the run by itself: the board
 * survives as long as it has hooks or a film is running. Leaving through the return button ends
 * the run in any case.
 */
import { ItemBag } from '../../data/items/ItemBag';
import { Reward } from '../../data/Reward';
import type { RewardVO } from '../../data/rewards';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import { Stat } from '../../link/Stat';
import { FreePromote, FreePromoteResult } from '../../shop/promotions/FreePromote';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageBox } from '../../ui/dialogs/MessageBox';
import type { BannerSettings } from '../../ui/HostedDlg';
import { UIDocker } from '../../ui/UIDocker';
import { FishingChooseDlg } from './FishingChooseDlg';
import { FishingDlg } from './FishingDlg';

type AddHooks = (num: number) => void;

/** What a run has brought; all of it is the player's already. Once a run there are more hooks to be had. */
export class FishingEndDlg extends DlgBase {
  private _addHooks!: AddHooks;

  constructor() {
    super('FishingEndDlg');
  }

  static show(gains: readonly RewardVO[], canAdv: boolean, addCB: AddHooks, addCaller?: unknown): void {
    DlgMgr.fetchDlg(FishingEndDlg, (dlg) => {
      // Called later as a member of this window, so the caller's `this` has to be fixed now.
      dlg._addHooks = addCB.bind(addCaller);
      dlg.rootComponent.getController('canVideo')!.pageName = canAdv ? 'yes' : 'no';
      dlg._fillList(gains);
    });
  }

  override OnWxBanner(): BannerSettings {
    return Cfg.AdvCfg.Banner.default;
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this.SetIcon('getHookBtn', FreePromote.me.getNextPromoteIcon(Cfg.FreePromoteCfg.Fishing));
    this.GetButton('returnBtn')!.onClick(this, this._handleReturn);
    this.GetButton('getHookBtn')!.onClick(this, this._handleGetHook);
  }

  override OnClose(): void {
    leaveEmptyBoard();
  }

  private _fillList(gains: readonly RewardVO[]): void {
    const list = this.GetList('getList')!;
    list.returnAll();
    // Highest id first. The copy is needed because `sort` works in place and the list belongs to
    // the caller.
    for (const gain of [...gains].sort((a, b) => b.id - a.id)) {
      const cell = list.takeCell();
      this.SetIcon('loader', Reward.icon(gain), cell);
      this.SetText('num', Reward.amount(gain), cell);
    }
  }

  private _handleReturn(): void {
    if (DlgMgr.getDlg(FishingDlg)?.films) {
      const question = ttt('新的鱼钩还在路上，<br/>确认要离开吗？');
      MessageBox.popYesNo(question, ttt('提示'), null, null, this, this._leave);
    } else {
      this._leave();
    }
  }

  private _leave(): void {
    // They have come while the player was asked.
    if (this.closed) return;
    // The board goes first, because closing this window runs `OnClose`, which looks for a board
    // without hooks.
    endRun();
    this.Close();
  }

  private _handleGetHook(): void {
    // Kept for the callback, since this window may be gone when the film ends.
    const board = DlgMgr.getDlg(FishingDlg)!;
    const button = this.GetButton('getHookBtn')!;
    button.enabled = false;
    // While this is above 0, `canGoOn` holds, so closing the window during a film leaves even a
    // board without hooks open.
    board.films += 1;
    FreePromote.me.execute(Cfg.FreePromoteCfg.Fishing).then((result) => {
      // Must come before `leaveEmptyBoard` below, which would otherwise still count this film as
      // hope for a hook.
      board.films -= 1;
      if (!button.disposed) button.enabled = true;
      if (result === FreePromoteResult.Success) {
        Stat.track(Stat.TrackName.FishingEndBuyBtn);
        // Before the closing: `OnClose` would find a board without hooks and end the run.
        this._addHooks(Cfg.FishingCfg.advFishTime);
        DlgMgr.closeDlg(FishingEndDlg);
      } else if (!DlgMgr.getDlg(FishingEndDlg)) {
        leaveEmptyBoard();
      }
    });
  }
}

/** Without a hook there is nothing to go back to. */
function leaveEmptyBoard(): void {
  // Without a board the result is undefined, not false, and nothing happens.
  if (DlgMgr.getDlg(FishingDlg)?.canGoOn === false) endRun();
}

function endRun(): void {
  DlgMgr.getDlg(FishingDlg)?.endRun();
  if (ItemBag.me.hasItem(ItemBag.FishingTicket)) DlgMgr.fetchDlg(FishingChooseDlg);
}
