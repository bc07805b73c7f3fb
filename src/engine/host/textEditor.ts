import type { Input } from '../text/Input';
import { Event } from '../tree/Event';
import { stage } from '../tree/Stage';

/** What the player types into while a field has the focus. */
export interface TextEditor {
  open(field: Input): void;
  close(): void;
}

/** The host's editor; without one only code writes into fields. */
export const textEditor: { current: TextEditor | null } = { current: null };

/** Lays an input element of the page over the field, in the field's own looks. */
export class PageTextEditor implements TextEditor {
  private _element: HTMLInputElement | HTMLTextAreaElement | null = null;

  constructor(private readonly _box: HTMLElement) {}

  open(field: Input): void {
    this.close();
    const element = document.createElement(field.multiline ? 'textarea' : 'input');
    if (element instanceof HTMLInputElement) element.type = field.asPassword ? 'password' : 'text';
    this._element = element;
    element.value = field.text;
    this._place(element, field);
    const takeOver = () => {
      field.type(element.value);
      if (element.value !== field.text) element.value = field.text;
    };
    // While a Chinese word is being composed its letters are no text yet.
    element.addEventListener('input', (event) => (event as InputEvent).isComposing || takeOver());
    element.addEventListener('compositionend', takeOver);
    element.addEventListener('blur', () => (field.focus = false));
    element.addEventListener('keydown', (event) => {
      const key = event as KeyboardEvent;
      if (key.key === 'Enter' && !field.multiline && !key.isComposing) element.blur();
    });
    this._box.append(element);
    stage.on(Event.RESIZE, this, this._follow, [field]);
    element.focus();
  }

  close(): void {
    const element = this._element;
    this._element = null;
    stage.off(Event.RESIZE, this, this._follow);
    element?.remove();
    // Safari moves the page up for its keyboard, and may leave it there.
    if (element) window.scrollTo(0, 0);
  }

  private _follow(field: Input): void {
    if (this._element) this._place(this._element, field);
  }

  private _place(element: HTMLElement, field: Input): void {
    const { screenScale, screenArea } = stage;
    const line = field._placeLines()[0];
    const start = field.localToGlobal(0, 0);
    const end = field.localToGlobal(field.width, 0);
    const scale = ((end.x - start.x) / (field.width || 1)) * screenScale;
    const lineHeight = field.measureFullHeight(field.fontSize, field.bold);
    const px = (units: number) => `${units * scale}px`;
    Object.assign(element.style, {
      position: 'absolute',
      left: `${screenArea.x + start.x * screenScale}px`,
      top: `${screenArea.y + start.y * screenScale}px`,
      width: px(field.width),
      height: px(field.height),
      boxSizing: 'border-box',
      margin: '0',
      padding: field.multiline
        ? '0'
        : `${px(line?.y ?? 0)} 0 ${px(Math.max(0, field.height - lineHeight - (line?.y ?? 0)))}`,
      border: 'none',
      outline: 'none',
      resize: 'none',
      background: 'transparent',
      color: field.colour,
      font: field.cssFont(field.fontSize * scale),
      lineHeight: px(
        field.multiline ? field.measureMiddleHeight(field.fontSize, field.bold) + field.leading : lineHeight,
      ),
      textAlign: field.align,
      userSelect: 'text',
      webkitUserSelect: 'text',
    });
  }
}
