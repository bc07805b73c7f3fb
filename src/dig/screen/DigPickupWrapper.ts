/*
 * Books what the player picks off the board and then moves its piece away: currencies go through
 * showGains, other items fade into the crate, fragments fly to their place in a fossil. The
 * booking in dig comes before the animation, and pickUp's branches empty the touched square
 * without waiting for a tween, so a second touch there finds nothing.
 */
import { sandEffect } from '../../../world/names';
import { credit } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import { RewardVO } from '../../data/rewards';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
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
  private _dlg!: DigFragmentDlg;

  override onInit(dlg: DigFragmentDlg): void {
    this._dlg = dlg;
  }

  pickUp(entry: DigEntry, pos: BoardPos): void {
    const { id } = entry;
    if (id === undefined) return;
    // The order matters: items are sorted out first, 0 only shakes its piece, and what remains is
    // treated as a fragment.
    if (isItem(id)) this._pickItem(id, entry, pos);
    else if (id === 0) entry.fragCell!.shakeTrans();
    else this._pickFragment(id, entry, pos);
  }

  /** Takes coins and diamonds that still lie open. Answers whether any item did. */
  takeCurrencies(): boolean {
    let found = false;
    for (const [{ id, fragCell, stone }, pos] of entriesOf(this._dlg.grid)) {
      // Left out are fragments, things still under a stone and pieces already lifted off the dig
      // area.
      if (!isItem(id) || stone || fragCell!.parent !== this._dlg.digArea) continue;
      // Set for other items too, which stay where they are.
      found = true;
      if (isCurrency(id)) this._flyCurrency(id, fragCell!, pos);
    }
    return found;
  }

  private _pickItem(id: number, entry: DigEntry, pos: BoardPos): void {
    const piece = entry.fragCell!;
    const { grid, dig } = this._dlg;
    Stat.track(`${Stat.TrackName.LedgeItem}_${this._dlg.level}_${id}`);
    if (isCurrency(id)) {
      this._flyCurrency(id, piece, pos);
      grid[pos.x][pos.y] = undefined;
      return;
    }
    const receipt = dig.take(pos, RewardVO.item(id));
    dig.remember(receipt);
    credit(receipt);
    this._introduce(id);
    this._dlg.lift(piece);
    grid[pos.x][pos.y] = undefined;
    const { x, y } = this._dlg.toWindow(entry.targetPos!());
    // Half a second to the crate, then half a second of fading; the item is credited already, so
    // only the piece's look hangs on these tweens.
    this.tweenTo(piece.root, { x, y }, boxTime, null, null, () => {
      this.tweenTo(piece.root, { alpha: 0 }, boxTime, null, null, () => {
        piece.visible = false;
      });
    });
  }

  private _flyCurrency(id: number, piece: DigFragCell, pos: BoardPos): void {
    const { diamond } = Cfg.DigCfg.reward;
    const isDiamonds = id === ItemBag.DiamondId;
    // A bag is booked as coins: its amount is drawn here, a single coin counts 1, and only
    // diamonds keep their own id.
    const num = isDiamonds ? _Math.random_closed_int(diamond.min, diamond.max) : coinsIn(id);
    showGains(this._dlg.dig.take(pos, RewardVO.item(isDiamonds ? id : ItemBag.MoneyId, num)), [piece.root]);
    piece.visible = false;
  }

  private _pickFragment(id: number, { fragCell, connect = [] }: DigEntry, pos: BoardPos): void {
    const piece = fragCell!;
    const { grid, fossils, dig } = this._dlg;
    // The other half of one that flies already.
    if (piece.parent !== this._dlg.digArea) return;
    // The index is needed as well, since dig.place is given it; with no match it is -1 and fossil
    // is undefined.
    const card = fossils.findIndex((one) => one.findFragmentPos(id));
    const fossil = fossils[card];
    if (!fossil) return;
    const target = this._dlg.toWindow(fossil.findFragmentPos(id)!);
    // Read before the lift, so that the sand bursts where the piece lay.
    const { x: left, y: top } = piece.root;
    this.playParticle(sandEffect(this._dlg.level), this._dlg.effectArea, { x: left, y: top });
    this._dlg.lift(piece);
    // Occupied before checkIsAllGet is asked, so that the answer can take in this piece;
    // useFragmentPos waits for the landing.
    fossil.occupyFragment(id);
    // All squares of the piece are booked together: for pos (2, 3) with connect (2, 4) both go in
    // now, while the grid loses (2, 3) at once and (2, 4) on landing.
    fossil.receipt = dig.place(card, id, [pos, ...connect], fossil.checkIsAllGet());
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

  /** Tells once what a new thing is for. */
  private _introduce(id: number): void {
    const introduction = DigFragmentMgr.me.getIntroduceItemCfgById(id);
    if (!introduction || RpcServer.digData.checkDigItemDescPoped(id)) return;
    DlgMgr.fetchDlg(DigNewItemDlg, (dlg) => dlg.setShow(introduction));
    // Marked as soon as the dialog is asked for, without waiting for it to open or close.
    RpcServer.digData.synDigItemDescPopde(id);
  }
}

function coinsIn(id: number): number {
  const { min, max } = Cfg.DigCfg.reward.moneyBag;
  return id === ItemBag.MoneyBagId ? ItemBag.me.goldCoinPartToNum(_Math.random_range(min, max)) : 1;
}
