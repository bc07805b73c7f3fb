import { Cfg } from '../../foundation/Cfg';
import { TimerServer } from '../../foundation/TimerServer';
import { ttt } from '../../foundation/text';
import { Controller } from '../../kit/Controller';
import { FreePromote, FreePromoteResult } from '../../shop/promotions/FreePromote';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { UIDocker } from '../../ui/UIDocker';
import { ListItemWrapper, ListWrapper } from '../../ui/widgets/ListWrapper';
import { BattlegroundHelper } from '../BattlegroundHelper';
import { BattleMgr } from '../BattleMgr';
import type { BattleVornInfo } from '../fight/BattleVornInfo';

/** The chosen one comes when the dialog has gone. */
const secondsToJoin = 0.4;
const allTypes = 0;

const LifeState = { alive: 0, fallen: 1, fallenAgain: 2 } as const;

/** Who of the player's vorns shall take a place on the field. The fallen can be revived here. */
export class BattleVornChooseDlg extends DlgBase {
  private _list!: ListWrapper<BattleVornInfo>;
  private _toggle!: Controller;
  /** By page: all, then one battle type each. */
  private readonly _pages = new Map<number, BattleVornInfo[]>();

  constructor() {
    super('BattleVornChooseDlg');
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this._toggle = this.rootComponent.getController('toggle')!;
    this.addEvent(this._toggle, Controller.CHANGED, this._showPage);
    this._list = this.wrapUI(ListWrapper<BattleVornInfo>, 'list', BattleVornChooseWrapper)!;
    this.refreshRemainReviveTimes();
  }

  setDataSource(fighters: readonly BattleVornInfo[]): void {
    this._pages.clear();
    this._pages.set(
      allTypes,
      fighters.filter(({ isBattle }) => !isBattle),
    );
    this._showPage();
  }

  refreshRemainReviveTimes(): void {
    this.SetText('desc', ttt('剩余复活次数：{0}', Cfg.BattleCfg.reviveTimes - BattleMgr.me.dayReviveTimes));
  }

  private _showPage(): void {
    const { page } = this._toggle;
    const all = this._pages.get(allTypes) ?? [];
    const shown = this._pages.get(page) ?? all.filter(({ vornBase }) => vornBase.battleType === page);
    this._pages.set(page, shown);
    this._list.SourceData = shown;
  }
}

class BattleVornChooseWrapper extends ListItemWrapper<BattleVornInfo> {
  private _fighter!: BattleVornInfo;

  override onInit(): void {
    this.GetUIChild('n0')?.onClick(this, this._choose);
    this.GetButton('reviveBtn')?.onClick(this, this._revive);
  }

  override onDestroy(): void {
    this.GetUIChild('n0')?.offClick(this, this._choose);
    this.GetButton('reviveBtn')?.offClick(this, this._revive);
  }

  override onRefresh(fighter: BattleVornInfo): void {
    this._fighter = fighter;
    const { vornBase, hp, maxHp, isDead, hasRevive, fight } = fighter;
    const fallen = hasRevive ? LifeState.fallenAgain : LifeState.fallen;
    this._turn('isGod', vornBase.isGodVorn ? 1 : 0);
    this._turn('state', isDead ? fallen : LifeState.alive);
    this.SetIcon('icon', isDead ? vornBase.dizzy : vornBase.fierce);
    this.SetIcon('typeIcon', BattlegroundHelper.getBattleTypeCfg(vornBase.battleType)?.icon ?? '', 'n3');
    for (const name of ['bar', 'topBar']) {
      const bar = this.GetImage(name, 'n3');
      if (bar) bar.fillAmount = hp / maxHp;
    }
    this.SetText('n20', ttt('战{0}', fight));
  }

  private _turn(controller: string, page: number): void {
    const pages = this.rootComponent.getController(controller);
    if (pages) pages.page = page;
  }

  private _choose(): void {
    const fighter = this._fighter;
    if (fighter.isDead) {
      MessageTip.popLittleTip(ttt('阵亡沃恩无法出战'));
      return;
    }
    DlgMgr.closeDlg(BattleVornChooseDlg);
    TimerServer.me.delay(secondsToJoin, null, () => {
      BattleMgr.me.battleground?.addFriendVornByChooseWay(fighter);
    });
  }

  private _revive(): void {
    if (BattleMgr.me.dayReviveTimes >= Cfg.BattleCfg.reviveTimes) {
      MessageTip.popLittleTip(ttt('今日复活次数不足'));
      return;
    }
    const fighter = this._fighter;
    const button = this.GetButton('reviveBtn')!;
    button.enabled = false;
    FreePromote.me.execute(Cfg.FreePromoteCfg.BattleRevive).then((result) => {
      if (this.valid) button.enabled = true;
      if (result !== FreePromoteResult.Success) return;
      BattleMgr.me.revive(fighter);
      if (this.valid) this.internalRefresh();
      DlgMgr.getDlg(BattleVornChooseDlg)?.refreshRemainReviveTimes();
    });
  }
}
