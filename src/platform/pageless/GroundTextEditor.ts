import type { TextEditor } from '../../engine/host/textEditor';
import { pointer } from '../../engine/pointer/Pointer';
import type { Input } from '../../engine/text/Input';
import { Event } from '../../engine/tree/Event';
import { stage } from '../../engine/tree/Stage';
import type { Ground } from './Ground';

/** The host's keyboard. Unlike a page's it knows nothing of fields: it stays until somebody closes it, or goes without a word. */
export class GroundTextEditor implements TextEditor {
  private _hide: (() => void) | null = null;

  constructor(private readonly _edit: NonNullable<Ground['edit']>) {}

  open(field: Input): void {
    const { text, maxLength, multiline, asPassword: isPassword } = field;
    const done = () => {
      this._hide = null;
      field.focus = false;
    };
    stage.on(Event.ANY_PRESS, this, this._followPress, [field]);
    this._hide = this._edit({ text, maxLength, multiline, isPassword }, (typed) => field.type(typed), done);
  }

  close(): void {
    stage.off(Event.ANY_PRESS, this, this._followPress);
    this._hide?.();
    this._hide = null;
  }

  private _followPress(field: Input): void {
    if (pointer.nodeAt(stage.mouse.x, stage.mouse.y) === field) this.open(field);
    else field.focus = false;
  }
}
