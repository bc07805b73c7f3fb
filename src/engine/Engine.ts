import { frameClock } from '../foundation/FrameClock';
import { TimeUtil } from '../foundation/TimeUtil';
import { frames, type RequestFrame } from './host/frames';
import { pictures } from './host/pictures';
import { type Display, display } from './host/screen';
import { bitmapUploader } from './load/bitmapUploader';
import { sheets } from './load/sheets';
import { Uploads } from './load/Uploads';
import { extensions, FilterPipe, FilterSystem, GlBatchAdaptor, Ticker, WebGLRenderer } from './pixi';
import { pointer } from './pointer/Pointer';
import { SheetPlaces } from './SheetPlaces';
import { letterUploader } from './text/LetterSheet';
import { paintRest, paintTexts } from './text/paint';
import { spareTime } from './time/spareTime';
import { DrawingPipe } from './tree/DrawingPipe';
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

/** Milliseconds by which the device's clock may be ahead of the time stamps of the pictures. */
const tolerance = 1000;

/** Where pictures have no time stamps: how many milliseconds between two of them are believed. */
const longestFrame = 5000;

/** Milliseconds after which a frame takes on nothing more that can wait for the next one. */
const busyFrame = 10;
/** The same while a loading screen or a picture that stands still waits for pictures: nobody sees that a frame is late. */
const longFrame = 50;
/** Milliseconds up to which a frame is filled with what nobody waits for at all. */
const shortFrame = 7;

/** Milliseconds without a touch after which a calm picture is drawn less often, and how long each then stays at least. */
const rest = { after: 5000, picture: 30 };

/** Draws the stage and keeps time: in each frame first the frame loops, then tweens, then the picture. */
export class Engine {
  /** What is to be seen is calm: 30 pictures a second will do while nobody touches it, and spare the battery. */
  isCalm = false;
  /** A loading screen hides what there is. */
  isHidden = false;
  private _renderer: WebGLRenderer | null = null;
  private _uploads: Uploads | null = null;
  private _screen: Display | null = null;
  private _running = false;
  private _lastTime: number | null = null;
  private _lastDate = 0;
  private _requestFrame: RequestFrame | null = null;
  /** The graphics card has given the game a new place, without anything in it. */
  private _hasLostAll = false;
  /** The canvas has yet to take the size of the stage. */
  private _isOutgrown = false;

  /** What draws; none before the start has ended, nor without a canvas. */
  get renderer(): WebGLRenderer | null {
    return this._renderer;
  }

  /** Fits the stage at once and lets frames run; the promise tells when drawing can begin. */
  async start({ canvas = null, background = '#000000', running = true }: EngineOptions = {}): Promise<void> {
    this._running = running;
    this._requestFrame = frames.find();
    if (running) this._requestFrame(this._onFrame);
    if (canvas) await this._openScreen(canvas, background);
  }

  stop(): void {
    this._running = false;
    this._lastTime = null;
  }

  /** One frame of that length. Frames come by themselves while the engine runs; tests make their own. */
  step(elapsed: number): void {
    const began = performance.now();
    frameClock.step(elapsed);
    const isSeen = this.render() && !this.isHidden;
    this._uploads?.work(began + (isSeen ? busyFrame : longFrame));
    this._spendRest(began);
  }

  /**
   * Draws the stage as it stands, and answers whether it did: the last picture stays for the moment that it takes to read what the
   * next one shows.
   */
  render(): boolean {
    if (!this._renderer || !sheets.areReady(stage.view)) return false;
    if (this._hasLostAll) stage.event(Event.REDRAW);
    this._hasLostAll = false;
    // A canvas that changes its size is empty until it is drawn again.
    if (this._isOutgrown) this._renderer.resize(stage.width, stage.height, this._screen?.resolution);
    this._isOutgrown = false;
    paintTexts(stage, this._renderer.resolution);
    // pixi does its own housekeeping here instead of in a frame loop beside ours.
    Ticker.system.update();
    this._renderer.render(stage.view);
    return true;
  }

  private readonly _onFrame = (stamp?: number): void => {
    if (!this._running) return;
    this._requestFrame?.(this._onFrame);
    const date = Date.now();
    const time = stamp ?? date;
    if (this._canSkip(time)) {
      this._spendRest(performance.now());
      return;
    }
    // The first frame catches up with the device, whatever the start has taken.
    const elapsed =
      this._lastTime === null ? date - frameClock.now : this._measure(time - this._lastTime, date, !stamp);
    this._lastTime = time;
    this._lastDate = date;
    this.step(Math.max(0, elapsed));
  };

  /** Does what nobody waits for at all. Slow phones have the time for it only in frames that draw nothing. */
  private _spendRest(began: number): void {
    if (this._renderer) paintRest(began + shortFrame);
    spareTime._spend(began + shortFrame);
  }

  private _canSkip(time: number): boolean {
    const shownFor = time - (this._lastTime ?? Number.NEGATIVE_INFINITY);
    return this.isCalm && pointer.idle > rest.after && shownFor >= 0 && shownFor < rest.picture;
  }

  /**
   * Milliseconds since the last frame, as far as they are sure. Time stamps may stand still while the device sleeps, and its
   * clock goes as the player sets it: how long it was then, only the server can tell.
   */
  private _measure(shown: number, date: number, isByDate: boolean): number {
    const sure = isByDate ? Math.min(shown, longestFrame) : shown;
    if (date - this._lastDate > sure + tolerance) TimeUtil.syncServerTime();
    return sure;
  }

  private async _openScreen(canvas: HTMLCanvasElement, background: string): Promise<void> {
    this._screen = display.open(canvas, stage, pointer);
    Ticker.system.autoStart = false;
    Ticker.system.stop();
    // Of pixi's extensions for pages only the filters are of use: pointers and the like are ours.
    extensions.add(FilterSystem, FilterPipe, letterUploader, bitmapUploader, DrawingPipe);
    extensions.remove(GlBatchAdaptor).add(SheetPlaces);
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
    const uploads = new Uploads(renderer);
    this._uploads = uploads;
    pictures.bringUp = (source, done) => {
      uploads.add(source, done);
      // No frames come by themselves, to do it little by little.
      if (!this._running) uploads.work(Number.POSITIVE_INFINITY);
    };
    pictures.prepare = (source) => renderer.texture.initSource(source);
    canvas.addEventListener('webglcontextrestored', () => {
      sheets.forgetCard();
      this._hasLostAll = true;
    });
    // The stage may have changed meanwhile. What lies on it takes its new places before the next picture.
    this._isOutgrown = true;
    stage.on(Event.RESIZE, this, () => {
      this._isOutgrown = true;
    });
  }
}

export const engine = new Engine();
