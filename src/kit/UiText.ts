import { Text } from '../engine/text/Text';
import { GObject } from './GObject';
import { missSlot } from './missSlot';

/** Smaller than this part of its size no text is squeezed. */
const leastShrink = 0.4;

/** A text of a screen. */
export class UiText extends GObject {
  private _text = '';
  private _fontSize: number;
  private _fit: 'none' | 'both' | 'height' | 'shrink' = 'none';
  private _vars: Map<string, string> | null = null;
  private _fitting = false;

  constructor(readonly field = new Text()) {
    super(field);
    field.opaque = true;
    this._fontSize = field.fontSize;
  }

  /** As written; a template keeps its variables. */
  override get text(): string {
    return this._text;
  }

  override set text(text: string) {
    this._text = String(text ?? '');
    this._write();
  }

  override get colour(): string {
    return this.field.colour;
  }

  override set colour(colour: string) {
    this.field.colour = colour;
    this._restyled();
  }

  get fontSize(): number {
    return this._fontSize;
  }

  set fontSize(size: number) {
    this._fontSize = size;
    this.field.fontSize = size;
    this._restyled();
  }

  get bold(): boolean {
    return this.field.bold;
  }

  set bold(bold: boolean) {
    this.field.bold = bold;
    this._restyled();
  }

  get outline(): string {
    return this.field.outline;
  }

  set outline(colour: string) {
    this.field.outline = colour;
    this._restyled();
  }

  get align(): 'left' | 'center' | 'right' {
    return this.field.align;
  }

  set align(align: 'left' | 'center' | 'right') {
    this.field.align = align;
    this._restyled();
  }

  get valign(): 'top' | 'middle' | 'bottom' {
    return this.field.valign;
  }

  set valign(valign: 'top' | 'middle' | 'bottom') {
    this.field.valign = valign;
    this._restyled();
  }

  /** "none" keeps the size; "both" fits it to the text; "height" wraps and grows; "shrink" makes the letters smaller. */
  get fit(): 'none' | 'both' | 'height' | 'shrink' {
    return this._fit;
  }

  set fit(fit: 'none' | 'both' | 'height' | 'shrink') {
    this._fit = fit;
    if (fit === 'both') this.field.wordWrap = false;
    if (fit === 'height') this.field.wordWrap = true;
    this._refit();
  }

  get textWidth(): number {
    return this.field.textWidth;
  }

  override get lettersLeft(): number {
    return this.left + (this.width - this.textWidth) / 2;
  }

  get textHeight(): number {
    return this.field.textHeight;
  }

  /** Variables of a template text, "{name=default}"; `setVar` only notes the value, `flushVars` shows them all. */
  setVar(name: string, value: string): this {
    this._vars ??= new Map();
    this._vars.set(name, String(value));
    return this;
  }

  flushVars(): void {
    this._vars ??= new Map();
    for (const name of this._vars.keys()) {
      if (!this._text.includes(`{${name}`)) missSlot.use.tell(`The text "${this._text}" has no variable "${name}"`);
    }
    this._write();
  }

  override get asTextField(): UiText {
    return this;
  }

  /** The look changed, and with it perhaps the room that the text needs. */
  protected _restyled(): void {
    this._refit();
  }

  /** The player has written something else. */
  protected _typed(text: string): void {
    this._text = text;
    this._refit();
  }

  /** Hands the field what is to be read. */
  protected _showText(text: string): void {
    this.field.text = text;
  }

  protected override _resized(): void {
    if (!this._fitting) this._refit();
  }

  protected _refit(): void {
    if (this._fit === 'none' || this._fitting) return;
    this._fitting = true;
    // A field without a size of its own is as large as its text, and places it without regard to a box.
    if (this._fit === 'both') {
      this.field.size(0, 0);
      this.setSize(this.textWidth, this.textHeight);
      this.field.size(0, 0);
    } else if (this._fit === 'height') {
      this.setSize(this.width, this.textHeight);
      this.field.height = 0;
    } else this._shrink();
    this._fitting = false;
  }

  private _write(): void {
    this._showText(this._vars ? fillTemplate(this._text, this._vars) : this._text);
    this._refit();
    this._tellFollowers(this.left, this.top, this.width, this.height);
  }

  private _shrink(): void {
    const least = this._fontSize * leastShrink;
    const fits = () => this.textWidth <= this.width && this.textHeight <= this.height;
    let size = this._fontSize;
    this.field.fontSize = size;
    if (fits()) return;
    // A guess that is one too large: the loop begins by taking one off.
    if (!this.field.wordWrap) size = Math.min(size, Math.floor((size * this.width) / this.textWidth) + 1);
    while (size > least && !fits()) {
      size = Math.max(least, size - 1);
      this.field.fontSize = size;
    }
  }
}

/** Each "{name=default}" becomes its value, or the default. */
function fillTemplate(text: string, values: ReadonlyMap<string, string>): string {
  return text.replace(/\{(\w+)(?:=([^{}]*))?\}/g, (_, name, standard = '') => values.get(name) ?? standard);
}
