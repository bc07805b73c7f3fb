/*
 * Turns a number into the width of a bar or of its mask. `onInit` finds the parts, measures the
 * full width, puts in the skin and only then sets the first progress, since that changes the
 * width. Parts that are absent are passed over.
 */
import { _Math } from '../../foundation/_Math';
import { toNumber } from '../../foundation/values';
import type { GObject } from '../../kit/GObject';
import type { UiLoader } from '../../kit/UiLoader';
import { UIWrapperBase } from '../UIWrapperBase';

/** Pictures in place of the package's own. */
interface ProgressSkin {
  bg?: string;
  bar?: string;
}

const widthWithoutBar = 10;
const leastChange = 0.0001;

/** A bar from 0 to 1: its child "bar" grows, or a "mask" inside that shows more of it. */
export class ProgressBarWrapper extends UIWrapperBase {
  private _bg: GObject | null = null;
  private _bar: GObject | null = null;
  private _mask: GObject | null = null;
  private _barWidth = widthWithoutBar;
  /**
   * Outside the range of 0 to 1, so that the first value is written even if it is 0.
   */
  private _progress = -1;

  override onInit(progress = 1, skin?: ProgressSkin): void {
    this._bg = this.GetUIChild('bg');
    // The component is tried first, as a mask can only be the child of one.
    this._bar = this.GetUIComp('bar') ?? this.GetLoader('bar');
    this._mask = this._bar?.asCom?.getChild('mask') ?? null;
    this._barWidth = this.GetUIChild('bar')?.width ?? widthWithoutBar;
    if (skin?.bg) this.bgUrl = skin.bg;
    if (skin?.bar) this.barUrl = skin.bar;
    this.progress = progress;
  }

  get progress(): number {
    return this._progress;
  }

  set progress(value: number) {
    const progress = _Math.clamp01(toNumber(value));
    // Smaller steps are dropped without being remembered, so slow changes add up until they count.
    if (Math.abs(progress - this._progress) < leastChange) return;
    this._progress = progress;
    // With a mask the bar keeps its width. Without one the width comes from the one first
    // measured: a bar of 200 goes to 100 at 0.5 and to 50 at 0.25, instead of shrinking from its
    // present width.
    if (this._mask) this._mask.width = this._bar!.width * progress;
    else if (this._bar) this._bar.width = this._barWidth * progress;
  }

  get barUrl(): string | undefined {
    return this._bar?.asLoader?.url;
  }

  set barUrl(url: string) {
    setPicture(this._bar?.asLoader, url);
  }

  get bgUrl(): string | undefined {
    return this._bg?.asLoader?.url;
  }

  set bgUrl(url: string) {
    setPicture(this._bg?.asLoader, url);
  }

  get grayed(): boolean {
    return this._bar?.greyed ?? false;
  }

  set grayed(grey: boolean) {
    if (this._bar) this._bar.greyed = grey;
  }
}

function setPicture(part: UiLoader | null | undefined, url: string): void {
  if (part) part.url = url;
}
