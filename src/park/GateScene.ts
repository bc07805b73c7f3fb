import { RpcServer } from '../data/records/RpcServer';
import { Cfg } from '../foundation/Cfg';
import type { GComponent } from '../kit/GComponent';
import type { GObject } from '../kit/GObject';
import { Stat } from '../link/Stat';
import type { SceneScion } from '../scene/SceneScion';
import { SceneStock } from '../scene/SceneStock';
import { DlgMgr } from '../ui/DlgMgr';
import { guideSlot } from '../ui/services';
import { BigIntegerVorn } from '../ui/widgets/BigIntegerVorn';
import { PointingHand } from '../ui/widgets/PointingHand';
import { BuildingScene } from './BuildingScene';
import { TicketLobbyDlg } from './dialogs/TicketLobbyDlg';
import { TicketOpenDlg } from './dialogs/TicketOpenDlg';
import { Gate } from './Gate';
import { guideProgressSlot } from './services';
import { TicketManScene } from './TicketManScene';
import { VornPark } from './VornPark';

/** How far beyond the page's right and lower edge visitors are still sorted among what stands on it. */
const graftMargin = 50;

/** The gate's page: the lobby with its seller, and the bubble with the coins that wait. */
export class GateScene extends BuildingScene {
  /** The picture that grows with the level. */
  static readonly ComponentName = { build: 'ticketLobby.build.icon' } as const;

  private _lobby!: GComponent;
  private _bubble!: GObject;
  private _seller!: TicketManScene;
  private _hand!: PointingHand;

  get gate(): Gate {
    return this.building as Gate;
  }

  override onInit(gate: Gate): void {
    super.onInit(gate);
    this._lobby = this.GetUIComp('ticketLobby')!;
    this._hand = this.wrapUI(PointingHand, this.GetUIChild('hand', this._lobby))!;
    this._bubble = this.GetUIChild('incomeProgress', this._lobby)!;
    this._bubble.onClick(this, this._collect);
    const build = this.GetUIChild('build', this._lobby)!;
    build.onClick(this, this._enterLobby);
    const counter = this._findNode('ticketManRoot')!;
    this._seller = counter.addComponent(TicketManScene, counter.container!, gate);
    this.bindGuide(Cfg.GuideUIID.ticket, build);
    this._refreshIncome();
    this.addEvent(gate, Gate.Event.IncomeAdd, this._refreshIncome);
    this.addEvent(gate, Gate.Event.IncomeGet, this._refreshIncome);
    this.addEvent(gate, Gate.Event.BuildingLevelup, this._updateElementsByLevel);
    this._updateElementsByLevel(gate.level);
    this.addComponent(SceneStock, VornPark.me.customerNode, this._isNear, this);
  }

  /** Points at the lobby for a while. */
  showGuidHand(): void {
    this._hand.show();
  }

  hideGuidHand(): void {
    this._hand.hide();
  }

  private _isNear({ node: { x, y } }: SceneScion): boolean {
    const { x: left, y: top, width, height } = this.gate;
    return x > left && x < left + width + graftMargin && y > top && y < top + height + graftMargin;
  }

  private _refreshIncome(): void {
    const coins = RpcServer.parkData.getTicketLobbyMoneyNum();
    this._bubble.visible = coins > 0 && !this.gate.coinFlight.isUnderWay;
    this.SetText('numText', BigIntegerVorn.formatCoin(coins), this._bubble);
  }

  private _collect(): void {
    const { coinFlight } = this.gate;
    if (guideSlot.use.checkIsGuiding(Cfg.GuideName.GateHabitat) || coinFlight.isUnderWay) return;
    this._bubble.visible = false;
    this._seller.thank();
    coinFlight.start(RpcServer.parkData.getTicketLobbyMoneyNum(), this._bubble, () => {
      RpcServer.parkData.getTicketLobbyMoney();
    });
  }

  private _enterLobby(): void {
    Stat.track(Stat.TrackName.TicketLobby);
    this.hideGuidHand();
    const { Active, Park, GateHabitat } = Cfg.GuideName;
    const { checkGuideDone } = guideProgressSlot.use;
    if (!checkGuideDone(Active) || guideSlot.use.checkIsGuiding(GateHabitat)) return;
    if (checkGuideDone(Park)) DlgMgr.fetchDlg(TicketLobbyDlg, (dlg) => dlg.show(this));
    else DlgMgr.fetchDlg(TicketOpenDlg);
  }
}
