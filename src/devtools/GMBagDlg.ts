import { ItemBag } from '../data/items/ItemBag';
import { DlgBase } from '../ui/DlgBase';

const id = ItemBag.DiamondId;

/** Adds and removes diamonds, and writes to the console what the bag tells of it. */
export class GMBagDlg extends DlgBase {
  constructor() {
    super('GMBagDlg');
  }

  override OnInit(): void {
    this.GetButton('addBtn')?.onClick(this, () => {
      for (let i = 0; i < 2; i += 1) {
        ItemBag.me.addItem(id, 1);
        console.log('add', id, '->', ItemBag.me.getItemNum(id));
      }
    });
    this.GetButton('rvmBtn')?.onClick(this, () => {
      ItemBag.me.removeItem(id, 1);
      console.log('remove', id, '->', ItemBag.me.getItemNum(id));
    });
    const tell = (event: string) => (item: number) => console.log(event, item, ItemBag.me.getItemNum(item));
    this.addEvent(ItemBag.me, ItemBag.Event_Add, tell('evt add'));
    this.addEvent(ItemBag.me, ItemBag.Event_Del, tell('evt del'));
    this.addEvent(ItemBag.me, ItemBag.Event_Num, tell('evt num'));
    this.addEvent(ItemBag.me, ItemBag.Event_Refresh, () => console.log('evt refresh'));
  }
}
