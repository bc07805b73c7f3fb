import { RpcServer } from '../data/records/RpcServer';
import { Cfg } from '../foundation/Cfg';
import type { GComponent } from '../kit/GComponent';
import { PointingHand } from '../ui/widgets/PointingHand';
import { BuildingScene } from './BuildingScene';
import { StoreDlg } from './dialogs/StoreDlg';
import { Store } from './Store';

/** The page of a store: the shop, and the bar that fills with its coins. */
export class StoreScene extends BuildingScene {
  /** The picture that grows with the level. */
  static readonly ComponentName = { build: 'store.build.icon' } as const;

  private _shop!: GComponent;
  private _bar!: GComponent;
  private _hand!: PointingHand;

  get store(): Store {
    return this.building as Store;
  }

  override onInit(store: Store): void {
    super.onInit(store);
    this._shop = this.GetUIComp('store')!;
    this._hand = this.wrapUI(PointingHand, this.GetUIChild('hand', this._shop))!;
    this._bar = this.GetUIComp('incomeProgress', this._shop)!;
    this._bar.onClick(this, this._collect);
    this.GetUIChild('build', this._shop)!.onClick(this, this._enterStore);
    this._refreshIncome();
    this.addEvent(store, Store.Event.IncomeAdd, this._refreshIncome);
    this.addEvent(store, Store.Event.IncomeGet, this._refreshIncome);
    this.addEvent(store, Store.Event.BuildingLevelup, this._updateElementsByLevel);
    this._updateElementsByLevel(store.level);
    if (store.typeIndex === 0) this.bindGuide(Cfg.GuideUIID.store, this._shop);
  }

  /** Points at the store for a while. */
  showGuidHand(): void {
    this._hand.show();
  }

  hideGuidHand(): void {
    this._hand.hide();
  }

  private _refreshIncome(): void {
    const coins = RpcServer.parkData.getStoreMoneyNum(this.store.index);
    const size = this.store.getLevelCoinSize(this.store.level);
    this._bar.visible = coins > 0 && !this.store.coinFlight.isUnderWay;
    this.GetImage('bar', this._bar)!.fillAmount = size > 0 ? coins / size : 0;
    this._bar.getController('isMax')!.page = coins >= size ? 1 : 0;
  }

  private _collect(): void {
    const { coinFlight, index } = this.store;
    if (coinFlight.isUnderWay) return;
    const coins = RpcServer.parkData.getStoreMoneyNum(index);
    this._bar.visible = false;
    coinFlight.start(coins, this._bar, () => {
      RpcServer.parkData.getStoreMoney(index);
    });
    this._shop.getTransition('emptied')?.play();
    const rising = this.GetUIComp('incomeAnim', this._shop)!;
    this.SetText('text', `+${coins}`, rising);
    rising.getTransition('moneyFly')?.play();
  }

  private _enterStore(): void {
    this.hideGuidHand();
    StoreDlg.show(this.store.index, this);
  }
}
