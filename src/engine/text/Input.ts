import { textEditor } from '../host/textEditor';
import { Event } from '../tree/Event';
import { cssFont } from './fonts';
import { Text } from './Text';

const promptColour = '#a9a9a9';

/** A field that the player types into. Sends "input" when the player, not code, changed the text. */
export class Input extends Text {
  static readonly INPUT = 'input';
  /** Characters that fit; 0 for any number. */
  maxLength = 0;
  multiline = false;

  private _prompt = '';
  private _focus = false;

  constructor() {
    super();
    this.opaque = true;
    this.on(Event.CLICK, this, this._open);
  }

  /** Shown while the field is empty. */
  get prompt(): string {
    return this._prompt;
  }

  set prompt(prompt: string) {
    this._prompt = prompt;
    this._changed();
  }

  /** Whether the player is typing here. */
  get focus(): boolean {
    return this._focus;
  }

  set focus(focus: boolean) {
    if (focus === this._focus) return;
    this._focus = focus;
    if (focus) {
      this.once(Event.UNDISPLAY, this, this._close);
      textEditor.current?.open(this);
    } else {
      this.off(Event.UNDISPLAY, this, this._close);
      textEditor.current?.close();
    }
    this._changed();
  }

  /** What the player's typing has made of the text. A listener may put another text in its place at once. */
  type(text: string): void {
    const allowed = this.multiline ? text : text.replace(/[\r\n]/g, '');
    const fitting = this.maxLength > 0 ? [...allowed].slice(0, this.maxLength).join('') : allowed;
    if (fitting === this.text) return;
    this.text = fitting;
    this.event(Input.INPUT);
  }

  cssFont(pixels: number): string {
    return cssFont(this.font, this.bold, pixels);
  }

  override destroy(destroyChildren = true): void {
    this.focus = false;
    super.destroy(destroyChildren);
  }

  override get _shownText(): string {
    return this.text ? super._shownText : this._prompt;
  }

  override get _shownColour(): string {
    return this.text ? this.colour : promptColour;
  }

  /** While the player types, the host's own field shows the text. */
  protected override get _lettersShown(): boolean {
    return !(this._focus && textEditor.current);
  }

  private _open(): void {
    this.focus = true;
  }

  private _close(): void {
    this.focus = false;
  }
}
