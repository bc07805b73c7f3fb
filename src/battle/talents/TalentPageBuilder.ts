import type { TalentPageStyle } from '../../../world/tables/types';
import type { GComponent } from '../../kit/GComponent';
import type { _UIBase } from '../../ui/_UIBase';
import { TalentState } from './kinds';
import type { TalentNode } from './TalentNode';
import { TalentNodeWrapper } from './TalentNodeWrapper';

const top = 87;
const rowGap = 121;
const column = { left: 79, middle: 256, right: 432 };
const sideScale = 0.8;
const deceleration = 0.95;

/** A single talent below a pair. */
const isLarge = ({ parentNodes }: TalentNode) => parentNodes.length > 1;

/** Lays a tree of talents out on its page: pairs at the sides, single ones in the middle, and the ways between them. */
export class TalentPageBuilder {
  private _page!: GComponent;
  private _style!: TalentPageStyle;

  /** The dialog owns what is built. */
  constructor(private readonly _dlg: _UIBase) {}

  generateNodeTree([left, right]: readonly TalentNode[], page: GComponent, style: TalentPageStyle): void {
    this._page = page;
    this._style = style;
    if (page.scroll) page.scroll.deceleration = deceleration;
    this._placeNode(left, column.left, top);
    if (right) this._placeRight(right, top, left);
  }

  /** With everything below it. */
  private _placeNode(node: TalentNode, x: number, y: number): void {
    const [first, second] = node.childNodes;
    const line = first ? this._addLine(node, first, y) : null;
    this._addGrid(node, x, y, isLarge(node) ? 1 : sideScale, line);
    const below = y + rowGap;
    if (first) this._placeNode(first, isLarge(node) ? column.left : column.middle, below);
    if (second) this._placeRight(second, below, first);
  }

  /** What lies below a pair hangs on its left one. */
  private _placeRight(node: TalentNode, y: number, sibling: TalentNode): void {
    this._addGrid(node, column.right, y, sideScale, sibling.nodeUI?.line ?? null);
  }

  /** Below the talents of its row. */
  private _addLine(node: TalentNode, child: TalentNode, y: number): GComponent | null {
    const line = this._dlg.loadUIComp(isLarge(node) ? 'talentLine_2' : 'talentLine_1');
    if (!line) return null;
    this._page.addChild(line).setXY(column.middle, y);
    line.getController('show')!.page = child.state === TalentState.cant ? 0 : 1;
    return line;
  }

  private _addGrid(node: TalentNode, x: number, y: number, scale: number, line: GComponent | null): void {
    const grid = this._dlg.loadUIComp('TalentGrid');
    if (!grid) return;
    this._page.addChild(grid).setXY(x, y);
    grid.setScale(scale, scale);
    const view = this._dlg.wrapUI(TalentNodeWrapper, grid, this._style, line)!;
    node.nodeUI = view;
    view.setNode(node);
  }
}
