import { frameClock } from '../foundation/FrameClock';
import { findRequestFrame } from './host/frames';
import { pictures } from './host/pictures';
import { Screen } from './host/screen';
import { extensions, FilterPipe, FilterSystem, Ticker, WebGLRenderer } from './pixi';
import { pointer } from './pointer/Pointer';
import { paintTexts } from './text/paint';
import { Event } from './tree/Event';
import { stage } from './tree/Stage';

export interface EngineOptions {
  /** Where to draw; without one the frames run and nothing is drawn. */
  canvas?: HTMLCanvasElement | null;
  /** Colour where nothing is drawn. */
  background?: string;
  /** Off: nothing moves but by `step`. */
  running?: boolean;
}

/** Draws the stage and keeps time: in each frame first the frame loops, then tweens, then the picture. */
export class Engine {
  private _renderer: WebGLRenderer | null = null;
  private _screen: Screen | null = null;
  private _running = false;
  private _lastTime: number | null = null;
  private readonly _requestFrame = findRequestFrame();

  /** What draws; none before the start has ended, nor without a canvas. */
  get renderer(): WebGLRenderer | null {
    return this._renderer;
  }

  /** Fits the stage at once and lets frames run; the promise tells when drawing can begin. */
  async start({ canvas = null, background = '#000000', running = true }: EngineOptions = {}): Promise<void> {
    this._running = running;
    if (running) this._requestFrame(this._onFrame);
    if (canvas) await this._openScreen(canvas, background);
  }

  stop(): void {
    this._running = false;
    this._lastTime = null;
  }

  /** One frame of that length. Frames come by themselves while the engine runs; tests make their own. */
  step(elapsed: number): void {
    frameClock.step(elapsed);
    this.render();
  }

  /** Draws the stage as it stands. */
  render(): void {
    if (!this._renderer) return;
    paintTexts(stage, this._renderer.resolution);
    // pixi does its own housekeeping here instead of in a frame loop beside ours.
    Ticker.system.update();
    this._renderer.render(stage.view);
  }

  private readonly _onFrame = (time = Date.now()): void => {
    if (!this._running) return;
    this._requestFrame(this._onFrame);
    // The first frame catches up with the device, whatever the start has taken.
    const elapsed = this._lastTime === null ? Date.now() - frameClock.now : time - this._lastTime;
    this._lastTime = time;
    this.step(Math.max(0, elapsed));
  };

  private async _openScreen(canvas: HTMLCanvasElement, background: string): Promise<void> {
    this._screen = new Screen(canvas, stage, pointer);
    Ticker.system.autoStart = false;
    Ticker.system.stop();
    // Of pixi's extensions for pages only the filters are of use: pointers and the like are ours.
    extensions.add(FilterSystem, FilterPipe);
    const renderer = new WebGLRenderer();
    await renderer.init({
      canvas,
      background,
      width: stage.width,
      height: stage.height,
      resolution: this._screen.resolution,
      skipExtensionImports: true,
    });
    this._renderer = renderer;
    pictures.prepare = (source) => renderer.texture.initSource(source);
    this._fitRenderer();
    stage.on(Event.RESIZE, this, this._fitRenderer);
  }

  private _fitRenderer(): void {
    if (!this._screen) return;
    this._renderer?.resize(stage.width, stage.height, this._screen.resolution);
    // A canvas that changed its size is empty until it is drawn again.
    this.render();
  }
}

export const engine = new Engine();
