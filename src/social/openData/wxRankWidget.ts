import { RankListEntry } from '../../platform/ranks/RankListEntry';
import { RankType } from '../../platform/ranks/rank';
import { URect } from '../../ui/URect';
import { wxColorStyle } from './wxColorStyle';
import { wxImageStyle } from './wxImageStyle';
import type { wxOpenBlockBinder } from './wxOpenBlockBinder';
import type { wxOpenGUI } from './wxOpenGUI';
import { wxTextStyle } from './wxTextStyle';
import { wxWidget } from './wxWidget';

const DefaultCellWidth = 100;
const DefaultRowHeight = 50;
const DefaultVertPadding = 0;
const NoPage = -1;

/** What a cell of a row shows. */
export const FieldType = {
  Shape: 'shape',
  Image: 'image',
  Text: 'text',
  /** The row's place in the list. */
  Rank: 'rank',
  Custom: 'custom',
} as const;
export type FieldType = (typeof FieldType)[keyof typeof FieldType];

/** A cell of every row. `name` is the key of its value in a friend's data; "const" shows the field's own `const`. */
export interface RankField extends Record<string, unknown> {
  type: FieldType;
  name: string;
  /** Without it the cell follows the one before. */
  x?: number;
  width?: number;
  style?: unknown;
}

interface RowBg {
  image: string;
  style: wxImageStyle | null | undefined;
  rect: URect;
}

/** A page of a rank list. */
export class wxRankWidget extends wxWidget {
  private _cellWidth = DefaultCellWidth;
  private _rowHeight = DefaultRowHeight;
  private _vertPadding = DefaultVertPadding;
  private _rankType = RankListEntry.rankType2String(RankType.Friends);
  private _shareTicket: string | undefined;
  private _pageMove = 0;
  private _pageSet = NoPage;
  private _rowBg: RowBg | null = null;
  private _fields: RankField[] = [];

  constructor(blockBinder: wxOpenBlockBinder, gui: wxOpenGUI) {
    super('rank', blockBinder, gui);
  }

  /** Of cells without a width of their own. */
  get defaultCellWidth(): number {
    return this._cellWidth;
  }

  set defaultCellWidth(width: number | null | undefined) {
    this._cellWidth = typeof width === 'number' ? Math.max(0, width) : DefaultCellWidth;
  }

  get rowHeight(): number {
    return this._rowHeight;
  }

  set rowHeight(height: number) {
    if (height === this._rowHeight) return;
    this._rowHeight = height;
    this.invalidate();
  }

  get vertPadding(): number {
    return this._vertPadding;
  }

  set vertPadding(padding: number) {
    if (padding === this._vertPadding) return;
    this._vertPadding = padding;
    this.invalidate();
  }

  get rankType(): string {
    return this._rankType;
  }

  /** `rankType` as `RankListEntry` writes it. The list of a group chat needs the host's ticket. */
  setRankList(rankType: string, shareTicket?: string): void {
    if (rankType === this._rankType && shareTicket === this._shareTicket) return;
    this._rankType = rankType;
    this._shareTicket = shareTicket;
    this._pageSet = 0;
    this._pageMove = 0;
    this.invalidate();
  }

  /** Without a rectangle it fills the row. */
  setRowBg(image: string, style?: wxImageStyle | null, rect = new URect(0, 0, 0, 0, 1, 0, 1, 0)): void {
    this._rowBg = image ? { image, style, rect } : null;
    this.invalidate();
  }

  movePage(offset: number): void {
    if (!offset) return;
    this._pageMove += offset;
    this.invalidate();
  }

  setPage(pageIndex: number): void {
    if (pageIndex === this._pageSet) return;
    this._pageSet = pageIndex;
    this.invalidate();
  }

  clearFields(): void {
    this._fields = [];
  }

  /** Where the next field begins, after those that have a place and a width. */
  nextFieldX(offset = 0): number {
    const last = this._fields.at(-1);
    return offset + (last?.x ?? 0) + (last?.width ?? 0);
  }

  /** Answers the field, so that more can be written into it. */
  addField(type: FieldType, name: string, width?: number, x?: number, style?: unknown, more?: object): RankField {
    const field: RankField = { type, name, x, width };
    if (style) field.style = isStyle(style) ? style.toJson() : style;
    Object.assign(field, more);
    this._fields.push(field);
    this.invalidate();
    return field;
  }

  addDetailField(type: FieldType, name: string, properties?: object): RankField {
    return this.addField(type, name, undefined, undefined, undefined, properties);
  }

  override onRender(json: Record<string, unknown>): void {
    Object.assign(json, {
      rank: this._rankType,
      shareTicket: this._shareTicket,
      cellWidth: this._cellWidth,
      vertPadding: this._vertPadding,
      rowHeight: this._rowHeight,
      pageMove: this._pageMove,
      pageSet: this._pageSet,
      fields: this._fields,
    });
    if (this._rowBg) {
      const { image, style, rect } = this._rowBg;
      json.rowBg = { image, rect: rect.toJson(), ...(style && { style: style.toJson() }) };
    }
    this._pageMove = 0;
    this._pageSet = NoPage;
  }
}

function isStyle(style: unknown): style is wxTextStyle | wxImageStyle | wxColorStyle {
  return style instanceof wxTextStyle || style instanceof wxImageStyle || style instanceof wxColorStyle;
}
