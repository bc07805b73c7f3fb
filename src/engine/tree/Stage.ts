import type { Point } from '../../foundation/geometry';
import { Sprite } from './Sprite';

/** "width": always 720 wide, as high as the screen allows. "all": the whole design, centred. */
export type ScaleMode = 'width' | 'all';

/** The root of all that is drawn. */
export declare class Stage extends Sprite {
  static readonly DESIGN_WIDTH: 720;
  static readonly DESIGN_HEIGHT: 1280;
  scaleMode: ScaleMode;
  /** Where the pointer was last; set before any listener of an event runs. */
  readonly mouse: Readonly<Point>;
  /** Fits the stage to a screen of that size (device-independent pixels) and sends "resize". */
  fit(screenWidth: number, screenHeight: number): void;
}

/** The one stage; it exists from the first import on, also without a screen. */
export declare const stage: Stage;
