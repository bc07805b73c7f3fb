/*
 * Steps through pictures by elapsed time. While there is something to play, the clip registers
 * itself with setMoving; _move then adds the passed seconds to _shownFor and spends them frame by
 * frame through _next. At the end frame _next either begins another round or hands over to _rest,
 * which stops the clip and reports to the handler. Whatever changes playing, the handler or the
 * presence on the stage goes through _refreshMotion, so that the registration follows the state.
 */
import type { ClipDef } from '../../world/format/screen';
import { type Mover, setMoving, setResting } from '../engine/time/motion';
import { Event } from '../engine/tree/Event';
import { Sprite } from '../engine/tree/Sprite';
import type { Handler } from '../foundation/Handler';
import { GObject } from './GObject';
import { type Picture, PictureView } from './PictureView';
import type { UIPackage } from './UIPackage';

/** Pictures shown one after the other, while the clip is on the stage. */
export class UiClip extends GObject implements Mover {
  timeScale = 1;

  private readonly _drawn: PictureView;
  private readonly _frames: (Picture | null)[];
  private readonly _interval: number;
  /**
   * Extra seconds for the end frame, on top of the interval, before the next round or the rest.
   */
  private readonly _pause: number;
  private _playing = true;
  private _frame = 0;
  /** Seconds that the frame has been shown. */
  private _shownFor = 0;
  private _start = 0;
  private _end: number;
  private _times = 0;
  private _timesLeft = 0;
  private _endAt = -1;
  private _done: Handler | null = null;

  constructor(def: ClipDef, home: UIPackage) {
    const drawn = new PictureView();
    super(new Sprite(drawn.drawing));
    this._drawn = drawn;
    this._frames = def.frames.map((name) => home.picture(name));
    this._interval = def.interval;
    this._pause = def.pause ?? 0;
    this._end = this.frameCount - 1;
    this.displayObject.opaque = true;
    this.displayObject.on(Event.DISPLAY, this, this._refreshMotion);
    this.displayObject.on(Event.UNDISPLAY, this, this._refreshMotion);
    // _resized places the picture through _drawn, so the size comes after that field is set.
    this.setSize(def.width, def.height);
    this._showFrame();
  }

  get playing(): boolean {
    return this._playing;
  }

  /** A clip that has played to its end starts over. */
  set playing(playing: boolean) {
    if (playing === this._playing) return;
    // No rounds left means that a limited run is over. Without new ones, the next arrival at the
    // end frame would stop the clip again at once.
    if (playing && this._times > 0 && !this._timesLeft) this._restart();
    this._playing = playing;
    this._refreshMotion();
  }

  get frame(): number {
    return this._frame;
  }

  set frame(frame: number) {
    // With no frames the upper bound is -1, and the outer maximum still gives 0; _showFrame then
    // shows no picture.
    this._frame = Math.max(0, Math.min(frame, this.frameCount - 1));
    this._shownFor = 0;
    this._showFrame();
  }

  get frameCount(): number {
    return this._frames.length;
  }

  override get colour(): string {
    return this._drawn.colour;
  }

  override set colour(colour: string) {
    this._drawn.colour = colour;
  }

  rewind(): void {
    this._restart();
  }

  /** Plays frames start to end, `times` over (0 endless), then rests at `endAt` (-1: the last one) and calls the handler. */
  setPlaySettings(start = 0, end = -1, times = 0, endAt = -1, done: Handler | null = null): void {
    const last = this.frameCount - 1;
    this._start = Math.max(0, Math.min(start, last));
    this._end = end < 0 ? last : Math.min(end, last);
    this._times = times;
    this._endAt = endAt < 0 ? this._end : endAt;
    this._done = done;
    // Leaves playing as it was: after a finished run the caller has to set it to true as well.
    this._restart();
    this._refreshMotion();
  }

  override get asMovieClip(): UiClip {
    return this;
  }

  _move(seconds: number): void {
    this._shownFor += seconds * this.timeScale;
    // After a long pause an endless clip goes on in the middle of its round.
    const round = (this._end - this._start + 1) * this._interval + this._pause;
    // Dropping whole rounds lands on the same frame without stepping through them. With 4 frames
    // of 0.1 s and a pause of 0.5 s a round takes 0.9 s, so 2 s become 0.2 s.
    if (!this._times && round > 0 && this._shownFor > round) this._shownFor %= round;
    while (this._playing && this._shownFor >= this._stay) {
      this._shownFor -= this._stay;
      this._next();
    }
  }

  protected override _resized(): void {
    this._drawn.place(0, 0, this.width, this.height);
  }

  protected override _disposing(): void {
    this._done = null;
    this._playing = false;
    this._refreshMotion();
  }

  /** Seconds that the present frame stays. */
  private get _stay(): number {
    // The lower bound makes each pass of the loop in _move use up some time, so it ends even with
    // an interval of 0.
    return Math.max(0.001, this._interval + (this._frame === this._end ? this._pause : 0));
  }

  private _restart(): void {
    this._timesLeft = this._times;
    this.frame = this._start;
  }

  private _next(): void {
    if (this._frame !== this._end) {
      // Wraps past the last picture, so a start behind the end works: with 5 frames, start 3 and
      // end 1 it shows 3, 4, 0, 1.
      this._frame = (this._frame + 1) % this.frameCount;
    } else if (!this._times || --this._timesLeft > 0) {
      this._frame = this._start;
    } else {
      this._rest();
      return;
    }
    this._showFrame();
  }

  private _rest(): void {
    this.playing = false;
    this.frame = this._endAt;
    const done = this._done;
    // Forgotten before it runs, so the handler may call setPlaySettings with a new one and that
    // one stays.
    this._done = null;
    done?.run();
  }

  private _showFrame(): void {
    this._drawn.picture = this._frames[this._frame] ?? null;
  }

  /** A clip that nobody sees rests, unless somebody waits for its end. */
  private _refreshMotion(): void {
    const wanted = this._playing && this.frameCount > 0 && (this.displayObject.displayedInStage || this._done !== null);
    if (wanted) setMoving(this);
    else setResting(this);
  }
}
