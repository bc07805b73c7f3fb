import { Text } from './Text';

/** A field that the player types into. Sends "input" when the player, not code, changed the text. */
export declare class Input extends Text {
  prompt: string;
  promptColour: string;
  maxLength: number;
  multiline: boolean;
  focus: boolean;
}
