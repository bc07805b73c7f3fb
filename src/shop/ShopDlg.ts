import { Cfg } from '../foundation/Cfg';
import type { GObject } from '../kit/GObject';
import type { UiList } from '../kit/UiList';
import { ParkDlg } from '../park/dialogs/ParkDlg';
import { SystemCtrl } from '../ui/DlgBase';
import { guideSlot } from '../ui/services';
import { ShopItemWrapper } from './ShopItemWrapper';
import { ShopMgr } from './ShopMgr';

/** All that can be bought, one cell each. */
export class ShopDlg extends ParkDlg {
  private readonly _cells = new Map<GObject, ShopItemWrapper>();

  constructor() {
    super('ShopDlg');
  }

  override OnInit(): void {
    this.adaptBanner();
    super.OnInit();
    this._list.setRenderer(this, this._showOffer);
    this._fill();
    this.addEvent(ShopMgr.me, ShopMgr.Event.ItemChange, this._fill);
    this.bindGuide(Cfg.GuideUIID.shopCloseBtn, this.GetUIChild(SystemCtrl.CloseButton)!);
    // The guide points at the last offer.
    if (guideSlot.use.checkIsGuiding(Cfg.GuideName.UseBoom)) this._list.scrollToCell(this._list.count - 1);
  }

  private get _list(): UiList {
    return this.GetList('list')!;
  }

  private _fill(): void {
    this._list.count = ShopMgr.me.getItems().length;
  }

  private _showOffer(index: number, cell: GObject): void {
    const offer = ShopMgr.me.getItems()[index];
    const known = this._cells.get(cell);
    if (known) known.reset(offer);
    else this._cells.set(cell, this.wrapUI(ShopItemWrapper, cell, offer)!);
  }
}
