/*
 * Ties four buttons of a dialog to flights of `ItemFly`, looked up by button name in one table.
 * Each click reads the number typed in `num` at that moment and hands it to its flight. Coins,
 * diamonds and popularity icons start from one draggable graph, while thrown coins need the area
 * of the money bar.
 */
import { ItemBag } from '../../data/items/ItemBag';
import { Cfg } from '../../foundation/Cfg';
import { toNumber } from '../../foundation/values';
import { ItemFly } from '../../park/home/ItemFly';
import { letDrag } from '../../park/home/letDrag';
import { MoneyBarDlg } from '../../park/home/MoneyBarDlg';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';

/** Lets things fly that the player doesn't get. */
export class ItemFlyTestDlg extends DlgBase {
  constructor() {
    super('ItemFlyTestDlg');
  }

  override OnGetBGAlpha(): number {
    return 0.2;
  }

  override OnInit(): void {
    const from = this.GetGraph('from')!;
    letDrag(from);
    const { effect1 } = Cfg.ItemFlyCfg.Fly;
    const flights: Record<string, (num: number) => void> = {
      coinBtn: (num) => ItemFly.flyCoin(num, from, null, showTruth(ItemBag.MoneyId), effect1),
      diamondBtn: (num) => ItemFly.flyDiamond(num, from, null, showTruth(ItemBag.DiamondId), effect1),
      throwBtn: (num) => {
        // The bar is looked up on each click; without it or its throw area, nothing is thrown.
        const area = DlgMgr.getDlg(MoneyBarDlg)?.getThrowArea();
        if (area) ItemFly.createThrowCoin(num, area);
      },
      popularBtn: (num) => ItemFly.flyPopularIcon(num, from),
    };
    for (const [name, fly] of Object.entries(flights)) {
      this.GetButton(name)?.onClick(this, () => fly(toNumber(this.GetTextInput('num')?.text)));
    }
  }
}

/** What has landed counts in the money bar, until that hears of the bag. */
const showTruth = (item: number) => () => void ItemBag.me.event(ItemBag.Event_Num, item);
