import { canDraw } from '../pixi';
import { Sprite } from '../tree/Sprite';
import { breakLines } from './breakLines';
import { faceOf } from './fonts';
import { heightFrom, type Metrics, type MetricTable, offsetFrom } from './metrics';
import { LetterPicture, type PlacedLine, paintLater } from './paint';

export type { MetricTable } from './metrics';

const shareOfRoom = { left: 0, center: 0.5, right: 1 };
const passwordDot = '●';

interface Layout {
  lines: string[];
  widths: number[];
  width: number;
  height: number;
}

/** What can be written on a text, and what it is at first. */
const firstStyle = {
  text: '',
  font: '',
  fontSize: 0,
  bold: false,
  colour: '#000000',
  outline: '',
  outlineWidth: 0.21,
  align: 'left',
  valign: 'top',
  leading: 0,
  letterSpacing: 0,
  wordWrap: false,
  overflow: 'visible',
  scrollY: 0,
  padding: [0, 0, 0, 0],
  asPassword: false,
};

/** Plain text. Lines break by the width tables of the fonts, so they break alike everywhere; heights come from the metric tables. */
export class Text extends Sprite {
  static defaultFont = 'Microsoft YaHei';
  static defaultFontSize = 12;
  private static readonly _normal: Metrics = {};
  private static readonly _bold: Metrics = {};

  declare text: string;
  declare font: string;
  declare fontSize: number;
  declare bold: boolean;
  declare colour: string;
  /** A thicker text of this colour below; empty for none. */
  declare outline: string;
  /** Thickness of the outline as a fraction of the font size. */
  declare outlineWidth: number;
  declare align: 'left' | 'center' | 'right';
  declare valign: 'top' | 'middle' | 'bottom';
  declare leading: number;
  declare letterSpacing: number;
  declare wordWrap: boolean;
  declare overflow: 'visible' | 'hidden' | 'scroll';
  declare scrollY: number;
  /** Top, right, bottom, left. */
  declare padding: readonly [number, number, number, number];
  /** Shows a dot for every character. */
  declare asPassword: boolean;

  readonly _style = { ...firstStyle, font: Text.defaultFont, fontSize: Text.defaultFontSize };
  private _layout: Layout | null = null;
  private _picture: LetterPicture | null = null;

  /** Installs the line heights of all texts; a missing table counts as the font size. Texts laid out earlier stay as they are. */
  static setMetrics(
    normalFull?: MetricTable,
    normalMiddle?: MetricTable,
    boldFull?: MetricTable,
    boldMiddle?: MetricTable,
  ): void {
    Object.assign(Text._normal, { full: normalFull, middle: normalMiddle });
    Object.assign(Text._bold, { full: boldFull, middle: boldMiddle });
  }

  /** Installs how far the first line of a text with a set height is moved down. */
  static setOffset(normal?: MetricTable, bold?: MetricTable): void {
    Text._normal.offset = normal;
    Text._bold.offset = bold;
  }

  /** The set width, or that of the text. */
  override get width(): number {
    return this._width > 0 ? this._width : this.textWidth;
  }

  override set width(width: number) {
    if (width === this._width) return;
    this._width = width;
    this._changed();
  }

  override get height(): number {
    return this._height > 0 ? this._height : this.textHeight;
  }

  override set height(height: number) {
    if (height === this._height) return;
    this._height = height;
    this._changed();
  }

  /** Width of the widest line. */
  get textWidth(): number {
    return this._layOut().width;
  }

  /** Height of all lines with the paddings. */
  get textHeight(): number {
    return this._layOut().height;
  }

  get lines(): readonly string[] {
    return this._layOut().lines;
  }

  measureFullHeight(fontSize: number, bold: boolean): number {
    return heightFrom((bold ? Text._bold : Text._normal).full, fontSize);
  }

  measureMiddleHeight(fontSize: number, bold: boolean): number {
    return heightFrom((bold ? Text._bold : Text._normal).middle, fontSize);
  }

  measureOffset(fontSize: number, bold: boolean): number {
    return offsetFrom((bold ? Text._bold : Text._normal).offset, fontSize);
  }

  override destroy(destroyChildren = true): void {
    this._picture?.release();
    this._picture = null;
    super.destroy(destroyChildren);
  }

  /** The lines to be drawn and where, measured to their top left corners. */
  _placeLines(): PlacedLine[] {
    const { lines, widths, width } = this._layOut();
    const [, right, , left] = this.padding;
    const room = this._width > 0 ? this._width - left - right : width;
    const [first, count] = this._visibleLines();
    const pitch = this._pitch;
    const top = this._startY(count) - (this.overflow === 'scroll' ? this.scrollY : 0);
    return lines.slice(first, first + count).map((line, i) => ({
      text: line,
      x: left + (room - widths[first + i]) * shareOfRoom[this.align],
      y: top + (first + i) * pitch,
    }));
  }

  /** Draws the text as it stands; `scale` tells the pixels to one stage unit. */
  _paint(scale: number): void {
    if (this.destroyed) return;
    this._picture ??= new LetterPicture(this.view);
    this._picture.paint(this, this._lettersShown ? this._placeLines() : [], scale);
  }

  get _shownColour(): string {
    return this.colour;
  }

  protected get _lettersShown(): boolean {
    return true;
  }

  /** What is read; an empty input shows its prompt instead. */
  get _shownText(): string {
    return this.asPassword ? passwordDot.repeat([...this.text].length) : this.text;
  }

  /** Something that the picture depends on has changed. */
  _changed(): void {
    this._layout = null;
    if (canDraw()) paintLater(this);
  }

  private get _pitch(): number {
    return this.measureMiddleHeight(this.fontSize, this.bold) + this.leading;
  }

  private _blockHeight(lines: number): number {
    return lines ? this.measureFullHeight(this.fontSize, this.bold) + (lines - 1) * this._pitch : 0;
  }

  private _layOut(): Layout {
    if (this._layout) return this._layout;
    const { fontSize, letterSpacing } = this;
    const [top, right, bottom, left] = this.padding;
    const face = faceOf(this.font, this.bold);
    const widthOf = (character: string) => face.widthOf(character) * fontSize + letterSpacing;
    const wrapped = this.wordWrap && this._width > 0;
    const most = wrapped ? this._width - left - right + letterSpacing : Number.POSITIVE_INFINITY;
    const lines = breakLines(this._shownText, most, widthOf);
    const widths = lines.map((line) => {
      let width = line ? -letterSpacing : 0;
      for (const character of line) width += widthOf(character);
      return width;
    });
    this._layout = {
      lines,
      widths,
      width: Math.max(...widths),
      height: this._blockHeight(lines.length) + top + bottom,
    };
    return this._layout;
  }

  /** Index of the first line to draw, and how many. */
  private _visibleLines(): [number, number] {
    const count = this.lines.length;
    if (this.overflow === 'visible') return [0, count];
    const [top, , bottom] = this.padding;
    const room = (this.height - top - bottom) / this._pitch;
    const fitting = this.overflow === 'hidden' ? Math.floor(room) : Math.ceil(room);
    return [Math.floor(this.scrollY / this._pitch), Math.max(0, Math.min(count, fitting))];
  }

  /** Top of the first line when `count` lines are drawn. */
  private _startY(count: number): number {
    const [top, , bottom] = this.padding;
    if (!(this._height > 0)) return top;
    const offset = this.measureOffset(this.fontSize, this.bold);
    const spare = this._height - this._blockHeight(count);
    if (this.valign === 'middle') return spare / 2 + top - bottom + offset;
    return this.valign === 'bottom' ? spare - bottom + offset : top + offset;
  }
}

// Each entry of the style is a property: an equal write changes nothing, any other lays the text out anew when it is next
// measured or drawn.
for (const name of Object.keys(firstStyle) as (keyof typeof firstStyle)[]) {
  Object.defineProperty(Text.prototype, name, {
    get(this: Text) {
      return this._style[name];
    },
    set(this: Text, value: never) {
      if (this._style[name] === value) return;
      this._style[name] = value;
      this._changed();
    },
  });
}
