import { smartCall } from '../../foundation/values';
import { UiInput } from '../../kit/UiInput';
import { UIWrapperBase } from '../../ui/UIWrapperBase';

type Heard = ((text: string) => void) | null;

/** A field with its name before it, and perhaps a button behind it. */
export class InputComponentWrapper extends UIWrapperBase {
  private _field: UiInput | null = null;

  /** `confirmed` hears of the button, `changed` of every letter that is typed. */
  override onInit(
    label?: string | null,
    prompt?: string | null,
    owner?: unknown,
    confirmed?: Heard,
    showButton = true,
    changed?: Heard,
  ): void {
    this.SetText('itemName', `${label || '名称'}:`);
    this._field = this.GetTextInput('inputText');
    if (!this._field) return;
    const field = this._field;
    field.prompt = prompt ?? '';
    const button = this.GetButton('button');
    if (button) button.visible = showButton;
    if (showButton) button?.onClick(this, () => smartCall(confirmed, owner, field.text));
    if (changed) this.addEvent(field, UiInput.INPUT, () => changed.call(owner, field.text));
  }

  setTitleColor(color: string): void {
    const label = this.GetTextField('itemName');
    if (label) label.colour = color;
  }

  setTextValue(text: string): void {
    if (this._field) this._field.text = text;
  }
}
