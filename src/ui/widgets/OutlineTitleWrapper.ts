import type { UiText } from '../../kit/UiText';
import { UIWrapperBase } from '../UIWrapperBase';

/** A title whose outline is made of copies behind it: "text", and "n1", "n2" and so on. */
export class OutlineTitleWrapper extends UIWrapperBase {
  private _texts: UiText[] = [];

  override onInit(): void {
    const copies: (UiText | null)[] = [];
    for (let i = 1; this.GetUIChild(`n${i}`); i += 1) copies.push(this.GetTextField(`n${i}`));
    this._texts = [this.GetTextField('text'), ...copies].filter((text) => text !== null);
  }

  get text(): string {
    return this.GetTextField('text')?.text ?? '';
  }

  set text(text: string) {
    for (const one of this._texts) one.text = text;
  }

  setFontSize(size: number): void {
    for (const one of this._texts) one.fontSize = size;
  }
}
