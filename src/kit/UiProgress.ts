import { Tween } from '../engine/time/Tween';
import { GComponent } from './GComponent';

/**
 * A bar: the child "fill" grows with value / max, an image by its fill method and anything else by its width. "title" shows the
 * numbers.
 */
export class UiProgress extends GComponent {
  private _value = 0;
  private _max = 100;
  private _titleMode: 'none' | 'percent' | 'value' | 'valueOfMax' = 'none';
  /** What the bar itself wrote last: any other text comes from code. */
  private _written: string | null = null;
  /** How much narrower than the bar the full fill is. */
  private _inset = 0;
  private _glide: Tween | null = null;

  get value(): number {
    return this._value;
  }

  set value(value: number) {
    this._value = value;
    this._show();
  }

  get max(): number {
    return this._max;
  }

  set max(max: number) {
    this._max = max;
    this._show();
  }

  /** What the title shows; text that code wrote itself is left alone. */
  get titleMode(): 'none' | 'percent' | 'value' | 'valueOfMax' {
    return this._titleMode;
  }

  set titleMode(mode: 'none' | 'percent' | 'value' | 'valueOfMax') {
    this._titleMode = mode;
    this._written = this.findChild('title')?.text ?? null;
    this._show();
  }

  /** The title's text, as of a label. */
  override get text(): string {
    return this.findChild('title')?.text ?? '';
  }

  override set text(text: string) {
    const title = this.findChild('title');
    if (title) title.text = text;
  }

  override setSize(width: number, height: number): void {
    super.setSize(width, height);
    // Only now the fill has followed the bar.
    this._show();
  }

  /** Moves to the value in that many seconds. */
  glide(value: number, seconds: number): void {
    this._glide?.clear();
    this._glide = Tween.to(this, { value }, seconds * 1000);
  }

  override get asProgress(): UiProgress {
    return this;
  }

  override _built(): void {
    this._inset = this.width - (this.findChild('fill')?.width ?? 0);
    this._show();
  }

  /** 0 to 1. */
  protected get _part(): number {
    return this._max > 0 ? Math.max(0, Math.min(this._value / this._max, 1)) : 0;
  }

  protected _show(): void {
    const fill = this.findChild('fill');
    const picture = fill?.asImage ?? fill?.asLoader;
    if (picture?.fillMethod) picture.fillAmount = this._part;
    else if (fill) fill.width = this._fullWidth * this._part;
    this._writeTitle();
  }

  protected get _fullWidth(): number {
    return Math.max(0, this.width - this._inset);
  }

  private _writeTitle(): void {
    const title = this.findChild('title');
    if (!title || this._titleMode === 'none' || title.text !== this._written) return;
    const texts = {
      percent: `${Math.floor(this._part * 100)}%`,
      value: String(this._value),
      valueOfMax: `${this._value}/${this._max}`,
    };
    title.text = texts[this._titleMode];
    this._written = title.text;
  }
}
