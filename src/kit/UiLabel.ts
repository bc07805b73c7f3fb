/*
 * Forwards title, icon, colour and font size to the children that show them. The children are
 * looked up at each access and nothing is kept here, so a value written while the child is missing
 * is lost, and reading gives an empty string or 0. The names text, colour and fontSize lead to the
 * same title, which lets callers treat a label like a text.
 */
import { GComponent } from './GComponent';
import type { UiText } from './UiText';

/** A component with a title and an icon: children named "title" and "icon". */
export class UiLabel extends GComponent {
  get title(): string {
    return this.findChild('title')?.text ?? '';
  }

  set title(title: string) {
    const child = this.findChild('title');
    if (child) child.text = title;
  }

  override get text(): string {
    return this.title;
  }

  override set text(text: string) {
    this.title = text;
  }

  override get icon(): string {
    return this.findChild('icon')?.icon ?? '';
  }

  override set icon(address: string) {
    const child = this.findChild('icon');
    if (child) child.icon = address;
  }

  get titleColour(): string {
    return this.titleField?.colour ?? '';
  }

  set titleColour(colour: string) {
    if (this.titleField) this.titleField.colour = colour;
  }

  get titleSize(): number {
    return this.titleField?.fontSize ?? 0;
  }

  set titleSize(size: number) {
    if (this.titleField) this.titleField.fontSize = size;
  }

  get titleField(): UiText | null {
    // Colour and size need a real text field, while the title string goes through the text of any
    // child with that name.
    return this.findChild('title')?.asTextField ?? null;
  }

  // Pages set colour and size of a label as they do for a text.
  override get colour(): string {
    return this.titleColour;
  }

  override set colour(colour: string) {
    this.titleColour = colour;
  }

  get fontSize(): number {
    return this.titleSize;
  }

  set fontSize(size: number) {
    this.titleSize = size;
  }

  override get asLabel(): UiLabel {
    return this;
  }
}
