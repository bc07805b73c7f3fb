import type { Controller } from './Controller';
import { GComponent } from './GComponent';
import type { UiText } from './texts';

/** A component with a title and an icon: children named "title" and "icon". */
export declare class UiLabel extends GComponent {
  title: string;
  titleColour: string;
  titleSize: number;
  readonly titleField: UiText | null;
}

/**
 * A label that takes presses. A controller named "button" in its component, with the pages "up", "down", "selected", "disabled"
 * (any of them may lack), follows what the button does.
 */
export declare class UiButton extends UiLabel {
  /** Address and volume of the click of all buttons. */
  static clickSound: string;
  static clickVolume: number;
  /** Sent when a press, not code, changed `selected`. */
  static readonly CHANGED: 'changed';
  mode: 'push' | 'check' | 'radio';
  selected: boolean;
  /** Sound of this button in place of the common one; empty for none. */
  sound: string | null;
  /** The controller that a press turns, and the page it turns to. */
  drives: { controller: Controller; page: number } | null;
  /** Presses the button as a thumb would. */
  fireClick(): void;
}

/** A bar: the child "fill" grows with value / max (a "fill" image by its fill method, anything else by width), "title" shows the numbers. */
export declare class UiProgress extends GComponent {
  value: number;
  max: number;
  /** What the title shows; text that code wrote itself is left alone. */
  titleMode: 'none' | 'percent' | 'value' | 'valueOfMax';
  /** Moves to the value in that many seconds. */
  glide(value: number, seconds: number): void;
}

/** A bar with a child "grip" that the player drags. */
export declare class UiSlider extends UiProgress {
  static readonly CHANGED: 'changed';
}

/** A button that opens a list of choices. */
export declare class UiComboBox extends UiLabel {
  static readonly CHANGED: 'changed';
  items: string[];
  selectedIndex: number;
}
