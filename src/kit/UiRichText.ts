import { faceOf } from '../engine/text/fonts';
import { Text } from '../engine/text/Text';
import { Sprite } from '../engine/tree/Sprite';
import { PictureView } from './PictureView';
import { breakRuns, type PlacedRun, type RichRun, readMarks } from './richText';
import { UIPackage } from './UIPackage';
import { UiText } from './UiText';

/** How high a picture in a text may be, in sizes of its letters. */
const imageHeight = 1.3;

/** Where letters stand in their line, from its top. */
const baseline = 0.8;

/**
 * A text with marks: "<br/>", "<b>", "<color=#rrggbb>", "<size=24>", "<img=ui://Package/picture>". It never becomes page
 * markup. "&lt;" and its like stand for the letters.
 */
export class UiRichText extends UiText {
  /** Lines with looks of their own; null while the plain field can show them all. */
  private _runs: RichRun[][] | null = null;
  private _pieces: Sprite[] = [];
  private _runsWidth = 0;
  private _runsHeight = 0;

  override get textWidth(): number {
    return this._runs ? this._runsWidth : super.textWidth;
  }

  override get textHeight(): number {
    return this._runs ? this._runsHeight : super.textHeight;
  }

  override get asRichTextField(): UiRichText {
    return this;
  }

  protected _read(text: string): RichRun[][] {
    return readMarks(text);
  }

  protected override _showText(text: string): void {
    const lines = this._read(text);
    const isPlain = lines.every((line) => line.every((run) => !run.image && !run.bold && !run.colour && !run.size));
    this._runs = isPlain ? null : lines;
    const plain = lines.map((line) => line.map((run) => run.text).join('')).join('\n');
    super._showText(isPlain ? plain : '');
    this._layOut();
  }

  protected override _restyled(): void {
    this._layOut();
    super._restyled();
  }

  protected override _resized(): void {
    this._layOut();
    super._resized();
  }

  private _layOut(): void {
    for (const piece of this._pieces) piece.destroy();
    this._pieces = [];
    if (!this._runs) return;
    const { field } = this;
    const lines = breakRuns(this._runs, field.wordWrap ? this.width : Number.POSITIVE_INFINITY, this._widthOf);
    const heights = lines.map((line, i) => {
      const sizes = line.length ? line.map((run) => this._heightOf(run, i > 0)) : [this._heightOf({ text: '' }, i > 0)];
      return Math.max(...sizes) + (i ? field.leading : 0);
    });
    this._runsWidth = Math.max(0, ...lines.map(widthOfLine));
    this._runsHeight = heights.reduce((sum, height) => sum + height, 0);
    let y = Math.max(0, this.height - this._runsHeight) * { top: 0, middle: 0.5, bottom: 1 }[field.valign];
    lines.forEach((line, i) => {
      const x = Math.max(0, this.width - widthOfLine(line)) * { left: 0, center: 0.5, right: 1 }[field.align];
      for (const run of line) {
        const piece = run.image ? this._makeImage(run) : this._makePiece(run);
        piece.pos(x + run.x, y + (heights[i] - this._heightOf(run, false)) * baseline);
        this._pieces.push(field.addChild(piece));
      }
      y += heights[i];
    });
  }

  private readonly _widthOf = (run: RichRun): number => {
    if (run.image) return this._imageSize(run.image)[0] + this.field.letterSpacing;
    const face = faceOf(this.field.font, run.bold ?? this.bold);
    const size = run.size ?? this.fontSize;
    let width = 0;
    for (const character of run.text) width += face.widthOf(character) * size + this.field.letterSpacing;
    return width;
  };

  private _heightOf(run: RichRun, later: boolean): number {
    if (run.image) return this._imageSize(run.image)[1];
    const size = run.size ?? this.fontSize;
    const bold = run.bold ?? this.bold;
    return later ? this.field.measureMiddleHeight(size, bold) : this.field.measureFullHeight(size, bold);
  }

  protected get _imageColour(): string {
    return '#ffffff';
  }

  protected _imageSize(address: string): [number, number] {
    const picture = UIPackage.findByURL(address)?.picture;
    if (!picture) return [0, 0];
    const scale = Math.min(1, (this.fontSize * imageHeight) / picture.height);
    return [picture.width * scale, picture.height * scale];
  }

  private _makePiece(run: PlacedRun): Sprite {
    const { field } = this;
    const text = new Text();
    text.font = field.font;
    text.fontSize = run.size ?? this.fontSize;
    text.bold = run.bold ?? field.bold;
    text.colour = run.colour ?? field.colour;
    text.outline = field.outline;
    text.outlineWidth = field.outlineWidth;
    text.letterSpacing = field.letterSpacing;
    text.text = run.text;
    return text;
  }

  private _makeImage(run: PlacedRun): Sprite {
    const drawn = new PictureView();
    drawn.picture = UIPackage.findByURL(run.image!)?.picture ?? null;
    drawn.colour = this._imageColour;
    drawn.place(0, 0, ...this._imageSize(run.image!));
    return new Sprite(drawn.drawing);
  }
}

const widthOfLine = (line: PlacedRun[]) => line.reduce((end, run) => Math.max(end, run.x + run.width), 0);

/** How wide a letter without a picture is, in sizes of the text. */
const glyphGap = 0.35;

/**
 * A text whose letters are pictures, as high as its size and tinted with its colour. Not a file of its own: packages make these
 * texts and are asked by them for pictures, so one file could come before the other.
 */
export class UiGlyphText extends UiRichText {
  /** The pictures' addresses are `glyphs` followed by the letter. */
  constructor(private readonly _glyphs: string) {
    super();
  }

  protected override _read(text: string): RichRun[][] {
    return text.split('\n').map((line) => [...line].map((letter) => ({ text: '', image: this._glyphs + letter })));
  }

  protected override get _imageColour(): string {
    return this.colour;
  }

  protected override _imageSize(address: string): [number, number] {
    const size = this.fontSize;
    const picture = UIPackage.findByURL(address)?.picture;
    return [picture ? (picture.width * size) / picture.height : size * glyphGap, size];
  }
}
