import { Player } from '../data/player/Player';
import { ParkData } from '../data/records/ParkData';
import { RpcServer } from '../data/records/RpcServer';
import { collectionBuffSlot } from '../data/services';
import { CollectionBuffType } from '../data/tables/CollectionTable';
import { Cfg } from '../foundation/Cfg';
import { developerFlagSlot } from '../foundation/developerFlags';
import { TimeUtil } from '../foundation/TimeUtil';
import { format_string } from '../foundation/text';
import type { SceneNode } from '../scene/SceneNode';
import { Building } from './Building';
import { GateScene } from './GateScene';
import { CoinFlight, countedUntil } from './income';

/**
 * The first page, with the ticket lobby. It earns while it is open; collecting its coins opens it again for as long as its
 * level allows.
 */
export class Gate extends Building {
  static readonly Event = {
    /** (new level). */
    BuildingLevelup: 'building_levelup',
    IncomeAdd: 'IncomeAdd',
    IncomeGet: 'IncomeGet',
    /** After each level and each collection, also when it was open before. */
    GateOpen: 'GateOpen',
    GateClose: 'GateClose',
  } as const;

  /** Outlives the page: coins that fly are still on their way when the player comes back to it. */
  readonly coinFlight = new CoinFlight();

  private _wasOpen = false;
  private _gateScene: GateScene | null = null;

  get level(): number {
    return this.data.level ?? 1;
  }

  /** What is to be seen of the gate; null while the camera is far away. */
  get gateScene(): GateScene | null {
    return this.ifAwake(this._gateScene);
  }

  get isOpen(): boolean {
    return developerFlagSlot.use.getTempFlag('gate.open', null) ?? this.checkTicketLobbyTime();
  }

  /** Whether the closing time is yet to come; tells everybody once when it has passed. */
  checkTicketLobbyTime(): boolean {
    const isOpen = TimeUtil.nowTime < (this.data.endTime ?? 0);
    const hasClosed = this._wasOpen && !isOpen;
    this._wasOpen = isOpen;
    if (hasClosed) this.event(Gate.Event.GateClose);
    return isOpen;
  }

  /** How many coins the lobby holds. */
  getMaxIncome(): number {
    const { m, a, b, c } = Cfg.MoneyStorageCfg.gateIncome;
    const buff = collectionBuffSlot.use.getBuffByType(CollectionBuffType.ticketLobbyIncome);
    return Math.ceil((Player.popular + m) * a * (b + c * this.level) * (1 + buff));
  }

  get incomeProgress(): string {
    return format_string('{0}/{1}', this.data.income ?? 0, this.getMaxIncome());
  }

  override checkOfflineIncome(): void {
    const now = TimeUtil.nowTime;
    const from = countedUntil(this.data, now);
    const until = Math.min(now, this.data.endTime ?? 0);
    if (until > from) this._earn(Math.floor(until - from), now);
  }

  protected override onInit(): void {
    const { parkData } = RpcServer;
    parkData.on(ParkData.Event.BuildingLevelup, this, this._handleLevelup);
    parkData.on(ParkData.Event.IncomeAdd, this, this._handleIncomeAdd);
    parkData.on(ParkData.Event.IncomeGet, this, this._handleIncomeGet);
    this.checkOfflineIncome();
  }

  protected override onApplyNode(node: SceneNode): void {
    this._gateScene = node.addComponent(GateScene, this);
  }

  /** The first tick after the closing time still counts up to it. */
  private _handleIncomeAdd(): void {
    this.checkTicketLobbyTime();
    const now = TimeUtil.nowTime;
    const from = countedUntil(this.data, now);
    const until = Math.min(now, this.data.endTime ?? 0);
    if (until <= from) return;
    this._earn(until - from, until);
    this.event(Gate.Event.IncomeAdd);
  }

  /** An open lobby fills within the time for which its level opens it. */
  private _earn(seconds: number, until: number): void {
    const gate = this.data;
    const max = this.getMaxIncome();
    const { time } = Cfg.TicketLobbyUpdateCfg.update[this.level - 1];
    gate.income = Math.min((gate.income ?? 0) + Math.ceil((max * seconds) / time), max);
    gate.lastAddTime = until;
    RpcServer.parkData.ticketLobby = gate;
  }

  private _handleLevelup(index: number, level: number): void {
    if (index !== this.index) return;
    this.event(Gate.Event.BuildingLevelup, level);
    this.event(Gate.Event.GateOpen);
  }

  private _handleIncomeGet(index: number): void {
    if (index !== this.index) return;
    this.event(Gate.Event.IncomeGet);
    this.event(Gate.Event.GateOpen);
  }
}
