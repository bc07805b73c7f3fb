import { ItemBag } from '../../data/items/ItemBag';
import { DlgBase } from '../../ui/DlgBase';

/** Tells what an item is for that was dug up for the first time. */
export class DigNewItemDlg extends DlgBase {
  constructor() {
    super('DigNewItemDlg');
  }

  setShow({ id, desc }: { id: number; desc: string }): void {
    const { icon, name } = ItemBag.me.fetchItemBase(id);
    this.SetIcon('icon', icon);
    this.SetText('name', name);
    this.SetText('desc', desc);
  }
}
