import type { StoreLevel } from '../../world/tables/types';
import { ParkData } from '../data/records/ParkData';
import { RpcServer } from '../data/records/RpcServer';
import { collectionBuffSlot } from '../data/services';
import { CollectionBuffType } from '../data/tables/CollectionTable';
import { Cfg } from '../foundation/Cfg';
import { TimeUtil } from '../foundation/TimeUtil';
import { format_string } from '../foundation/text';
import type { SceneNode } from '../scene/SceneNode';
import { Building } from './Building';
import { CoinFlight, countedUntil } from './income';
import { StoreScene } from './StoreScene';

/** Sells day and night, until it is full. Each store has its own table of levels. */
export class Store extends Building {
  static readonly Event = {
    /** (new level). */
    BuildingLevelup: 'building_levelup',
    IncomeAdd: 'IncomeAdd',
    /** The coins of any store have been collected. */
    IncomeGet: 'IncomeGet',
  } as const;

  readonly coinFlight = new CoinFlight();

  private _storeScene: StoreScene | null = null;

  get level(): number {
    return this.data.level ?? 1;
  }

  /** What is to be seen of the store; null while the camera is far away. */
  get storeScene(): StoreScene | null {
    return this.ifAwake(this._storeScene);
  }

  /** All levels of this store. */
  get upgradeCfg(): StoreLevel[] {
    return Cfg.StoreUpdateCfg[`update${this.typeIndex}`];
  }

  /** How many coins the store holds at that level. */
  getLevelCoinSize(level: number): number {
    const buff = collectionBuffSlot.use.getBuffByType(CollectionBuffType.storeIncome);
    return Math.floor(this.upgradeCfg[level - 1].size * (1 + buff));
  }

  get incomeProgress(): string {
    return format_string('{0}/{1}', this.data.income ?? 0, this.getLevelCoinSize(this.level));
  }

  override checkOfflineIncome(): void {
    this._earn((rate, seconds) => Math.floor(rate * Math.floor(seconds)));
  }

  protected override onInit(): void {
    const { parkData } = RpcServer;
    parkData.on(ParkData.Event.BuildingLevelup, this, this._handleLevelup);
    parkData.on(ParkData.Event.IncomeAdd, this, this._handleIncomeAdd);
    parkData.on(ParkData.Event.IncomeGet, this, this._handleIncomeGet);
    this.checkOfflineIncome();
  }

  protected override onApplyNode(node: SceneNode): void {
    this._storeScene = node.addComponent(StoreScene, this);
  }

  private _handleIncomeAdd(): void {
    if (this._earn((rate, seconds) => Math.ceil(rate * seconds))) this.event(Store.Event.IncomeAdd);
  }

  /** A full store keeps its time, and is paid for it if it should hold more one day. Answers whether it wasn't full. */
  private _earn(count: (rate: number, seconds: number) => number): boolean {
    const store = this.data;
    const size = this.getLevelCoinSize(this.level);
    const { income = 0 } = store;
    if (income >= size) return false;
    const now = TimeUtil.nowTime;
    const seconds = now - countedUntil(store, now);
    store.income = Math.min(income + count(this.upgradeCfg[this.level - 1].income, seconds), size);
    store.lastAddTime = now;
    RpcServer.parkData.setStoreDataByIdx(this.index, store);
    return true;
  }

  private _handleLevelup(index: number, level: number): void {
    if (index === this.index) this.event(Store.Event.BuildingLevelup, level);
  }

  private _handleIncomeGet(index: number): void {
    if (index !== 0) this.event(Store.Event.IncomeGet);
  }
}
