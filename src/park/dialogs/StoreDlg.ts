import type { PageTheme, StoreLevel } from '../../../world/tables/types';
import { ttt } from '../../foundation/text';
import { DlgMgr } from '../../ui/DlgMgr';
import { BigIntegerVorn } from '../../ui/widgets/BigIntegerVorn';
import { Store } from '../Store';
import { StoreScene } from '../StoreScene';
import { VornPark } from '../VornPark';
import { BuildingDlg } from './BuildingDlg';

/** A store: how fast it earns, and how much it holds. */
export class StoreDlg extends BuildingDlg<StoreLevel> {
  private _store!: Store;
  private _storeScene!: StoreScene;

  constructor() {
    super('StoreDlg');
  }

  static show(index: number, storeScene: StoreScene): void {
    DlgMgr.fetchDlg(StoreDlg, (dlg) => dlg._setStore(index, storeScene));
  }

  protected override get _building(): Store {
    return this._store;
  }

  protected override get _rows(): readonly StoreLevel[] {
    return this._store.upgradeCfg;
  }

  protected override get _picture(): string | undefined {
    return this._storeScene.getResByNameLv(StoreScene.ComponentName.build, this._store.level);
  }

  protected override _showRow({ income }: StoreLevel, next: StoreLevel | undefined): void {
    const { level } = this._store;
    const size = this._store.getLevelCoinSize(level);
    this.SetText('name', this._name);
    this.SetText('sign', this._name);
    this.SetText('ticketPrice', String(income));
    this.SetText('size', BigIntegerVorn.formatCoin(size));
    this._showGain('addPrice', next && String(next.income - income));
    this._showGain('addSize', next && BigIntegerVorn.formatCoin(this._store.getLevelCoinSize(level + 1) - size));
  }

  protected override _mayUpgrade(row: StoreLevel): boolean {
    return this._canPay(row) && this._hasParkLevel(row);
  }

  protected override _askToSpend(diamonds: number): string {
    return ttt('升级{0}需要消耗{1}钻石', this._name, diamonds);
  }

  private get _name(): string {
    const theme = VornPark.me.buildingRootCfg[this._store.cfg.theme] as PageTheme | undefined;
    return ttt(theme?.name ?? '商店');
  }

  private _setStore(index: number, storeScene: StoreScene): void {
    if (this._store) this.removeEvent(this._store);
    this._store = VornPark.me.getBuilding(index) as Store;
    this._storeScene = storeScene;
    this.addEvent(this._store, Store.Event.BuildingLevelup, this._refresh);
    this._refresh();
  }
}
