import { ItemBag } from '../../data/items/ItemBag';
import { TableServer } from '../../data/tables/TableServer';
import type { Point } from '../../foundation/geometry';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import { MoneyBarDlg } from '../../park/home/MoneyBarDlg';
import { DlgMgr } from '../../ui/DlgMgr';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { type BoardFragment, type BoardPiece, type BoardPos, blockSize, Orientation, stoneOffsetX } from '../board';
import { DigFragmentMgr } from '../DigFragmentMgr';
import { DigFragCell, type DigSand } from './DigFragCell';
import type { DigGrid } from './grid';

const itemSize = 60;

/** Lays objects out on the board, one at a time, and enters them into the grid. */
export class DigAreaWrapper extends UIWrapperBase {
  protected _digArea!: GComponent;
  protected _moneyDlg: MoneyBarDlg | null = null;
  protected _box!: GObject;

  // biome-ignore lint/suspicious/noExplicitAny: boards that were laid out by hand bring more
  override onInit([box]: any[]): void {
    this._digArea = this.rootComponent;
    this._moneyDlg = DlgMgr.getDlg(MoneyBarDlg);
    this._box = box;
  }

  layoutOneRealFragment(fragment: BoardFragment, grid: DigGrid): void {
    this._layoutFragment(fragment, grid, true);
  }

  /** It looks like the fragment whose id it has. */
  layoutOneFakeFragment(fragment: BoardFragment, grid: DigGrid): void {
    this._layoutFragment(fragment, grid, false);
  }

  layoutOneItem({ id, pos }: BoardPiece, grid: DigGrid): void {
    if (grid[pos.x][pos.y]) {
      console.error('道具位置重复：', pos);
      return;
    }
    const item = ItemBag.me.getItemBase(id);
    if (!item) {
      console.error('道具不存在：', id);
      return;
    }
    const fragCell = new DigFragCell(this._digArea, item.icon, false, 'fit');
    fragCell.setSize(itemSize, itemSize);
    fragCell.root.setXY(...middleOfCells(pos, 1, 1));
    fragCell.bury(DigFragmentMgr.me.curStageIdx!, 'thing');
    grid[pos.x][pos.y] = { id, fragCell, targetPos: () => this._targetOf(id) };
  }

  layoutOneStone({ id, pos }: BoardPiece, grid: DigGrid, needGuide?: boolean): void {
    const stone = this._digArea.addChild(this.loadUI(`stone${id}`)!);
    stone.setXY(pos.y * blockSize + stoneOffsetX, pos.x * blockSize);
    const entry = (grid[pos.x][pos.y] ??= {});
    entry.stone = stone;
    entry.needGuide = needGuide;
  }

  private _layoutFragment({ id, pos, orientation }: BoardFragment, grid: DigGrid, isReal: boolean): void {
    if (grid[pos.x][pos.y]) {
      console.error(isReal ? '真化石位置重复：' : '假化石位置重复：', pos);
      return;
    }
    const row = TableServer.fragmentTable.getFragment(id);
    if (!row) {
      console.error('化石碎片不存在：', id);
      return;
    }
    const isBig = orientation !== undefined;
    const isLying = orientation === Orientation.horizontal;
    const fragCell = new DigFragCell(this._digArea, isReal ? row.realRes : row.fakeRes);
    const [x, y] = middleOfCells(pos, isBig && isLying ? 2 : 1, isBig && !isLying ? 2 : 1);
    fragCell.root.setXY(x, y);
    fragCell.bury(DigFragmentMgr.me.curStageIdx!, sandBefore(pos, orientation));
    const shared = { id: isReal ? id : 0, fragCell, targetPos: () => this._digArea.localToGlobal(x, y) };
    grid[pos.x][pos.y] = shared;
    if (!isBig) return;
    const other = isLying ? { x: pos.x, y: pos.y + 1 } : { x: pos.x + 1, y: pos.y };
    grid[pos.x][pos.y] = { ...shared, connect: [other] };
    grid[other.x][other.y] = { ...shared, connect: [pos] };
  }

  private _targetOf(item: number): Point {
    const { MoneyId, MoneyBagId, DiamondId } = ItemBag;
    if (item === MoneyId || item === MoneyBagId) return this._moneyDlg!.getMoneyPos();
    if (item === DiamondId) return this._moneyDlg!.getDiamondPos();
    return this._box.parent!.localToGlobal(this._box.x, this._box.y);
  }
}

function sandBefore({ x: row, y: column }: BoardPos, orientation?: Orientation): DigSand {
  if (orientation !== undefined) return orientation === Orientation.horizontal ? 'lying' : 'standing';
  // No two neighbours alike.
  return (row + column) % 2 ? 'otherBone' : 'bone';
}

function middleOfCells({ x: row, y: column }: BoardPos, wide: number, high: number): [x: number, y: number] {
  return [(column + wide / 2) * blockSize, (row + high / 2) * blockSize];
}
