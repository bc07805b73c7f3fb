import type { TicketLobbyUpdateCfg } from '../../../world/tables/types';
import { Player } from '../../data/player/Player';
import { RpcServer } from '../../data/records/RpcServer';
import { Cfg } from '../../foundation/Cfg';
import { TimeUtil } from '../../foundation/TimeUtil';
import { ttt } from '../../foundation/text';
import { BigIntegerVorn } from '../../ui/widgets/BigIntegerVorn';
import { Gate } from '../Gate';
import { GateScene } from '../GateScene';
import { BuildingDlg } from './BuildingDlg';

type LobbyLevel = TicketLobbyUpdateCfg['update'][number];

/** What each point of popularity promises for the next level. */
const incomePerPopularity = 5;

/** The ticket lobby: how long the gate stays open, and what waits in the till. */
export class TicketLobbyDlg extends BuildingDlg<LobbyLevel> {
  private _gateScene: GateScene | null = null;
  private _timer: number | null = null;

  constructor() {
    super('TicketLobbyDlg');
  }

  show(gateScene: GateScene): void {
    // Two quick taps on the lobby show it twice.
    if (this._gateScene) this.removeEvent(this._gateScene.gate);
    this.clearTimer(this._timer);
    this._gateScene = gateScene;
    this._refresh();
    this._timer = this.addEndlessTimer(1, this._showTime);
    this.addEvent(gateScene.gate, Gate.Event.BuildingLevelup, this._refresh);
    this.addEvent(gateScene.gate, Gate.Event.IncomeAdd, this._showIncome);
    this.addEvent(gateScene.gate, Gate.Event.IncomeGet, this._showIncome);
  }

  protected override get _building(): Gate {
    return this._gateScene!.gate;
  }

  protected override get _rows(): readonly LobbyLevel[] {
    return Cfg.TicketLobbyUpdateCfg.update;
  }

  protected override get _picture(): string | undefined {
    return this._gateScene!.getResByNameLv(GateScene.ComponentName.build, this._building.level);
  }

  protected override _showRow({ time }: LobbyLevel, next: LobbyLevel | undefined): void {
    const bar = this.GetProgress('timeProBar')!;
    bar.max = time;
    bar.value = this._secondsLeft;
    this._showTime();
    this._showIncome();
    this._showGain('addTime', next && TimeUtil.formatTime(next.time - time));
    this._showGain('addIncome', next && String(incomePerPopularity * Player.popular));
  }

  protected override _mayUpgrade(row: LobbyLevel): boolean {
    return this._hasParkLevel(row) && this._canPay(row);
  }

  protected override _askToSpend(diamonds: number): string {
    return ttt('升级售票厅需要消耗{0}钻石', diamonds);
  }

  private get _secondsLeft(): number {
    return Math.max(0, RpcServer.parkData.getTicketLobbyEndTime() - TimeUtil.nowTime);
  }

  private _showTime(): void {
    const seconds = this._secondsLeft;
    this.SetText('title', TimeUtil.formatTime(seconds), 'timeProBar');
    // The till may be half empty then: it holds more since the park has become more popular.
    this.window.getController('sells')!.pageName = seconds > 0 ? 'yes' : 'no';
  }

  private _showIncome(): void {
    const amounts = [RpcServer.parkData.getTicketLobbyMoneyNum(), this._building.getMaxIncome()];
    this.SetText('title', amounts.map(BigIntegerVorn.formatCoin).join(' / '), 'incomeProBar');
  }
}
