import type { ShopItem } from '../../world/tables/types';
import { ItemBag } from '../data/items/ItemBag';
import { Cfg } from '../foundation/Cfg';
import { ttt } from '../foundation/text';
import { DlgBase } from '../ui/DlgBase';
import { DlgMgr } from '../ui/DlgMgr';
import { MessageTip } from '../ui/dialogs/MessageTip';
import type { BannerSettings } from '../ui/HostedDlg';
import { UIDocker } from '../ui/UIDocker';
import { amountOf, deliver, promoteOf, shownAmount, tellSuccess } from './offers';
import { FreePromote, FreePromoteResult } from './promotions/FreePromote';
import { ShopDlg } from './ShopDlg';
import { ShopMgr } from './ShopMgr';

/** The player lacks something: here is more of it, for a video or a share. */
export class ItemPoorDlg extends DlgBase {
  private _offer!: ShopItem;

  constructor() {
    super('ItemPoorDlg');
  }

  /** Offers more of the item. When that is used up for now, the shop opens instead; many items can't be had at all. */
  static needItem(itemID: number): void {
    const row = Cfg.ShopPoorItems.find((entry) => entry.itemID === itemID);
    const offer = row && ShopMgr.me.getShopItemByGlobalID(row.shopGlobalID);
    if (!offer) return;
    if (ShopMgr.me.checkLimit(offer) && ShopMgr.me.getItemBuyCDRest(offer.globalID) <= 0) {
      DlgMgr.fetchDlg(ItemPoorDlg, (dlg) => dlg.setData(offer, row.name));
      return;
    }
    MessageTip.popLittleTip(ttt('{0}数量不足', ItemBag.me.fetchItemBase(itemID).name));
    DlgMgr.fetchDlg(ShopDlg);
  }

  override OnWxBanner(): BannerSettings {
    return Cfg.AdvCfg.Banner.default;
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this.GetButton('button')!.onClick(this, this._claim);
  }

  setData(offer: ShopItem, name: string): void {
    this._offer = offer;
    const { id, icon } = offer;
    const base = ItemBag.me.fetchItemBase(id);
    this.SetText('title', ttt('{0}不足', name));
    this.SetIcon('icon', icon || base.cfg.icon2 || base.icon);
    this.SetText('numText', `+${shownAmount(offer, amountOf(offer))}`);
    const button = this.GetButton('button')!;
    button.icon = FreePromote.me.getNextPromoteIcon(promoteOf(offer));
    button.enabled = true;
    this.GetUIChild('tip')!.visible = id === ItemBag.PowerId;
    if (id === ItemBag.PowerId) this.SetText('tip', describeRest());
  }

  private _claim(): void {
    const offer = this._offer;
    const button = this.GetButton('button')!;
    button.enabled = false;
    FreePromote.me.execute(promoteOf(offer)).then((result) => {
      if (result === FreePromoteResult.Success) this._give(offer);
      else if (result === FreePromoteResult.Limit) MessageTip.popTip(ttt('今日获取次数已达上限'));
      else if (this.valid) button.enabled = true;
    });
  }

  private _give(offer: ShopItem): void {
    const amount = amountOf(offer);
    deliver(offer, amount, this.valid ? this.GetUIChild('icon') : null, () => ShopMgr.me.startCD(offer));
    tellSuccess(offer, amount);
    this.Close();
  }
}

function describeRest(): string {
  const rest = FreePromote.me.getPromoteRestLoop(Cfg.FreePromoteCfg.FreePower);
  const resets = ttt('每日0点、18点重置免费次数');
  return rest < 0 ? resets : ttt('每日0点、18点重置免费次数(剩余{0}次)', rest);
}
