import type { ItemCount } from '../../../world/tables/types';
import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import { RewardVO } from '../../data/rewards';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { FastDict } from '../../foundation/ferrun/FastDict';
import { Stat } from '../../link/Stat';
import { showGains } from '../../park/home/showGain';
import { DlgMgr } from '../../ui/DlgMgr';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import type { BoardPos } from '../board';
import { DigFragmentMgr } from '../DigFragmentMgr';
import type { DigFragCell } from './DigFragCell';
import type { DigFragmentDlg } from './DigFragmentDlg';
import { DigNewItemDlg } from './DigNewItemDlg';
import { type DigEntry, entriesOf, isItem } from './grid';

/** Seconds into the crate, and then until it has faded. */
const boxTime = 0.5;

/** What is credited by its flight to the money bar; the end of a dig takes it along by itself. */
export const isCurrency = (id: number) =>
  id === ItemBag.MoneyId || id === ItemBag.DiamondId || id === ItemBag.MoneyBagId;

/** Picks up what lies open on the board. */
export class DigPickupWrapper extends UIWrapperBase {
  /** What the dig has brought, without coins and diamonds: how many of each id. */
  readonly items = new FastDict<number>();
  private _dlg!: DigFragmentDlg;

  override onInit(dlg: DigFragmentDlg): void {
    this._dlg = dlg;
  }

  pickUp(entry: DigEntry, pos: BoardPos): void {
    const { id } = entry;
    if (id === undefined) return;
    if (isItem(id)) this._pickItem(id, entry, pos);
    else if (id === 0) entry.fragCell!.shakeTrans();
    else this._pickFragment(id, entry, pos);
  }

  /** Takes coins and diamonds that still lie open. Answers whether any item did. */
  takeCurrencies(): boolean {
    let found = false;
    for (const [{ id, fragCell, stone }] of entriesOf(this._dlg.grid)) {
      if (!isItem(id) || stone || fragCell!.parent !== this._dlg.digArea) continue;
      found = true;
      if (isCurrency(id)) this._flyCurrency(id, fragCell!);
    }
    return found;
  }

  private _pickItem(id: number, entry: DigEntry, { x, y }: BoardPos): void {
    const piece = entry.fragCell!;
    const { grid } = this._dlg;
    Stat.track(`${Stat.TrackName.LedgeItem}_${this._dlg.level}_${id}`);
    if (isCurrency(id)) {
      this._flyCurrency(id, piece);
      grid[x][y] = undefined;
      return;
    }
    this._tryGetItem(id);
    this._dlg.lift(piece);
    grid[x][y] = undefined;
    this.tweenTo(piece.root, { x: entry.targetPos!.x, y: entry.targetPos!.y }, boxTime, null, null, () => {
      this.tweenTo(piece.root, { alpha: 0 }, boxTime, null, null, () => {
        piece.visible = false;
      });
    });
  }

  private _flyCurrency(id: number, piece: DigFragCell): void {
    const { diamond } = Cfg.DigCfg.reward;
    const gain =
      id === ItemBag.DiamondId
        ? RewardVO.item(id, _Math.random_closed_int(diamond.min, diamond.max))
        : RewardVO.item(ItemBag.MoneyId, coinsIn(id));
    showGains(book({ gain: [gain] }), [piece.root]);
    piece.visible = false;
  }

  private _pickFragment(id: number, { fragCell, connect = [] }: DigEntry, pos: BoardPos): void {
    const piece = fragCell!;
    const { grid, fossils } = this._dlg;
    // The other half of one that flies already.
    if (piece.parent !== this._dlg.digArea) return;
    const fossil = fossils.find((one) => one.findFragmentPos(id));
    if (!fossil) return;
    const target = fossil.findFragmentPos(id)!;
    this._dlg.lift(piece);
    fossil.occupyFragment(id);
    this._dlg.releaseGuide(pos);
    grid[pos.x][pos.y] = undefined;
    const scale = fossil.scaleOf(id, piece.width);
    const place = { x: target.x, y: target.y, scaleX: scale, scaleY: scale };
    this.tweenTo(piece.root, place, Cfg.DigCfg.absorb.time, null, null, () => {
      piece.visible = false;
      for (const { x, y } of connect) grid[x][y] = undefined;
      fossil.useFragmentPos(id);
      this._dlg.fragmentLanded();
    });
  }

  private _tryGetItem(id: number): void {
    const base = ItemBag.me.getItemBase(id)!;
    if (base.useFunc) {
      base.use(1, null, this._recordGetItem, this);
    } else {
      ItemBag.me.addItem(id, 1);
      this._recordGetItem([{ id, num: 1 }]);
    }
  }

  private _recordGetItem(items: ItemCount[]): void {
    for (const { id, num } of items) {
      const had = this.items.getValue(id);
      if (had === undefined) this._introduce(id);
      this.items.setValue(id, (had ?? 0) + num);
    }
  }

  /** Tells once what a new thing is for. */
  private _introduce(id: number): void {
    const introduction = DigFragmentMgr.me.getIntroduceItemCfgById(id);
    if (!introduction || RpcServer.digData.checkDigItemDescPoped(id)) return;
    DlgMgr.fetchDlg(DigNewItemDlg, (dlg) => dlg.setShow(introduction));
    RpcServer.digData.synDigItemDescPopde(id);
  }
}

function coinsIn(id: number): number {
  const { min, max } = Cfg.DigCfg.reward.moneyBag;
  return id === ItemBag.MoneyBagId ? ItemBag.me.goldCoinPartToNum(_Math.random_range(min, max)) : 1;
}
