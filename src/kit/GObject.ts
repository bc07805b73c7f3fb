import type { Sprite } from '../engine/tree/Sprite';
import { EventDispatcher, type Listener } from '../foundation/EventDispatcher';
import type { Point } from '../foundation/geometry';
import type { UiButton, UiComboBox, UiLabel, UiProgress, UiSlider } from './controls';
import type { GComponent } from './GComponent';
import type { UiClip, UiGraph, UiGroup, UiImage, UiLoader } from './pictures';
import type { UiInput, UiRichText, UiText } from './texts';
import type { UiList } from './UiList';

/**
 * Anything that stands on a screen. x and y place the top left corner, or the pivot when it serves as anchor; scale and
 * rotation turn about the pivot. An object's own space begins at that same point. All changes take effect at once.
 */
export declare class GObject extends EventDispatcher {
  /** Unique for the run. */
  readonly id: string;
  name: string;
  readonly displayObject: Sprite;
  readonly parent: GComponent | null;
  /** "ui://Package/asset" it was made from; null for objects made in code. */
  readonly address: string | null;
  /** Free text stored in the package. */
  customData: string;
  /** Free for the game's own use. */
  data: unknown;

  x: number;
  y: number;
  setXY(x: number, y: number): void;
  width: number;
  height: number;
  setSize(width: number, height: number, ignorePivot?: boolean): void;
  /** Fractions of the size; outside 0 to 1, too. */
  readonly pivotX: number;
  readonly pivotY: number;
  readonly pivotAsAnchor: boolean;
  setPivot(x: number, y: number, asAnchor?: boolean): void;
  scaleX: number;
  scaleY: number;
  setScale(x: number, y: number): void;
  rotation: number;
  alpha: number;
  visible: boolean;
  touchable: boolean;
  greyed: boolean;
  /** Off: takes no presses and looks grey. */
  enabled: boolean;

  /** Text and picture address of whatever shows one; harmless on the rest. */
  text: string;
  icon: string;

  /** Takes on the target's size from now on. */
  followSize(target: GObject): void;
  unfollow(): void;

  localToGlobal(x: number, y: number, out?: Point): Point;
  globalToLocal(x: number, y: number, out?: Point): Point;

  onClick(caller: unknown, listener: Listener, args?: unknown[]): this;
  offClick(caller: unknown, listener: Listener): this;
  /** Takes off all click listeners. */
  clearClick(): this;

  removeFromParent(): void;
  readonly disposed: boolean;
  dispose(): void;

  /** Typed views; null for another kind. */
  readonly asCom: GComponent | null;
  readonly asButton: UiButton | null;
  readonly asLabel: UiLabel | null;
  readonly asProgress: UiProgress | null;
  readonly asSlider: UiSlider | null;
  readonly asComboBox: UiComboBox | null;
  readonly asTextField: UiText | null;
  readonly asRichTextField: UiRichText | null;
  readonly asTextInput: UiInput | null;
  readonly asLoader: UiLoader | null;
  readonly asImage: UiImage | null;
  readonly asGraph: UiGraph | null;
  readonly asMovieClip: UiClip | null;
  readonly asList: UiList | null;
  readonly asGroup: UiGroup | null;
}
