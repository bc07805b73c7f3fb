import { Point, Rectangle } from '../../foundation/geometry';
import { Event } from './Event';
import { Sprite } from './Sprite';

/** "width": always 720 wide, as high as the screen allows. "all": the whole design, centred. */
export type ScaleMode = 'width' | 'all';

/** The root of all that is drawn. */
export class Stage extends Sprite {
  static readonly DESIGN_WIDTH = 720;
  static readonly DESIGN_HEIGHT = 1280;

  /** Where the pointer was last; set before any listener of an event runs. */
  readonly mouse: Readonly<Point> = new Point();
  /** The part of the screen that the stage fills, in device-independent pixels. */
  readonly screenArea: Readonly<Rectangle> = new Rectangle(0, 0, Stage.DESIGN_WIDTH, Stage.DESIGN_HEIGHT);

  private _scaleMode: ScaleMode = 'width';
  private readonly _screen = new Point(Stage.DESIGN_WIDTH, Stage.DESIGN_HEIGHT);

  constructor() {
    super();
    this.name = 'stage';
    this.size(Stage.DESIGN_WIDTH, Stage.DESIGN_HEIGHT);
  }

  get scaleMode(): ScaleMode {
    return this._scaleMode;
  }

  set scaleMode(mode: ScaleMode) {
    if (mode === this._scaleMode) return;
    this._scaleMode = mode;
    this.fit(this._screen.x, this._screen.y);
  }

  /** Pixels of the screen, device-independent, to one stage unit. */
  get screenScale(): number {
    return this.screenArea.width / this.width;
  }

  /** Fits the stage to a screen of that size (device-independent pixels) and sends "resize". */
  fit(screenWidth: number, screenHeight: number): void {
    if (!(screenWidth > 0 && screenHeight > 0)) return;
    this._screen.setTo(screenWidth, screenHeight);
    const byWidth = screenWidth / Stage.DESIGN_WIDTH;
    const whole = this._scaleMode === 'all';
    const scale = whole ? Math.min(byWidth, screenHeight / Stage.DESIGN_HEIGHT) : byWidth;
    this.size(Stage.DESIGN_WIDTH, whole ? Stage.DESIGN_HEIGHT : screenHeight / scale);
    const width = this.width * scale;
    const height = this.height * scale;
    (this.screenArea as Rectangle).setTo((screenWidth - width) / 2, (screenHeight - height) / 2, width, height);
    this.event(Event.RESIZE);
  }

  protected override _isStage(): boolean {
    return true;
  }
}

/** The one stage; it exists from the first import on, also without a screen. */
export const stage = new Stage();
