import type { Input } from '../engine/text/Input';
import type { Text } from '../engine/text/Text';
import { GObject } from './GObject';

/** A text of a screen. */
export declare class UiText extends GObject {
  readonly field: Text;
  colour: string;
  fontSize: number;
  bold: boolean;
  outline: string;
  align: 'left' | 'center' | 'right';
  valign: 'top' | 'middle' | 'bottom';
  fit: 'none' | 'both' | 'height' | 'shrink';
  readonly textWidth: number;
  readonly textHeight: number;
  /** Variables of a template text; `setVar` only notes the value, `flushVars` shows them all. */
  setVar(name: string, value: string): this;
  flushVars(): void;
}

/** A text with marks: "<br/>", "<b>", "<color=#rrggbb>", "<size=24>", "<img=ui://Package/picture>". It never becomes page markup. */
export declare class UiRichText extends UiText {}

/** A text that the player types. Sends "input" when the player changed it. */
export declare class UiInput extends UiText {
  static readonly INPUT: 'input';
  readonly input: Input;
  prompt: string;
  password: boolean;
  maxLength: number;
  focus(): void;
}
