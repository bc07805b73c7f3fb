/*
 * Joins an engine Input to the text object of the kit: the same Input serves as the node of the
 * base class and as the source of what is typed. Prompt, password and length limit live in the
 * Input alone.
 */
import { Input } from '../engine/text/Input';
import { UiText } from './UiText';

/** A text that the player types. Sends "input" when the player changed it. */
export class UiInput extends UiText {
  static readonly INPUT = 'input';

  constructor(readonly input = new Input()) {
    super(input);
    input.on(UiInput.INPUT, this, this._changed);
  }

  get prompt(): string {
    return this.input.prompt;
  }

  set prompt(prompt: string) {
    this.input.prompt = prompt;
  }

  get password(): boolean {
    return this.input.asPassword;
  }

  set password(password: boolean) {
    this.input.asPassword = password;
  }

  get maxLength(): number {
    return this.input.maxLength;
  }

  set maxLength(length: number) {
    this.input.maxLength = length;
  }

  override get asTextInput(): UiInput {
    return this;
  }

  private _changed(): void {
    // Before the event, so the base class has the new text when listeners run.
    this._typed(this.input.text);
    this.event(UiInput.INPUT);
  }
}
