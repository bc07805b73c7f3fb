/*
 * Objects of a screen that show a picture, whatever an address names, a drawn shape or a run of
 * frames. A new size reaches them through `_resized`, where they place or draw their content
 * again. Pictures go through a `PictureView`, which takes the picture and its rectangle
 * separately; shapes are drawn with Pixi objects instead. Files may arrive late, so the loader
 * compares addresses before it shows one. Clips are moved by the motion module through `_move`,
 * and join or leave it whenever playing or being on the stage changes.
 */
import type { ClipDef } from '../../world/format/screen';
import { loader } from '../engine/load/Loader';
import { Graphics, Sprite as PixiSprite, Texture } from '../engine/pixi';
import { Event } from '../engine/tree/Event';
import { Handler } from '../foundation/Handler';
import type { FillMethod } from './fillShape';
import { GObject } from './GObject';
import { type Mover, setMoving, setResting } from './motion';
import { type Picture, PictureView, pictureOfFile, readColour } from './PictureView';
import { UIPackage } from './UIPackage';

/** Pixels of a picture file of ours to one stage unit; pictures from the web are as large as they are. */
const FILE_DENSITY = 1.5;

export class UiImage extends GObject {
  private readonly _drawn: PictureView;

  constructor(picture: Picture | null = null, flip: 'x' | 'y' | 'both' | null = null) {
    super();
    this.displayObject.opaque = true;
    this._drawn = new PictureView(this.displayObject.view, flip);
    this._drawn.picture = picture;
    // Comes after `_drawn` is set, because `_resized` hands the new size on to it.
    if (picture) this.setSize(picture.width, picture.height);
  }

  override get colour(): string {
    return this._drawn.colour;
  }

  override set colour(colour: string) {
    this._drawn.colour = colour;
  }

  /** 0 to 1 of the picture, along `fillMethod`. */
  get fillAmount(): number {
    return this._drawn.fillAmount;
  }

  set fillAmount(amount: number) {
    this._drawn.fillAmount = amount;
  }

  get fillMethod(): FillMethod | null {
    return this._drawn.fillMethod;
  }

  set fillMethod(method: FillMethod | null) {
    this._drawn.fillMethod = method;
  }

  override get asImage(): UiImage {
    return this;
  }

  protected override _resized(): void {
    this._drawn.place(0, 0, this.width, this.height);
  }
}

/** Shows whatever its address names: a package asset (also a component or a clip), a file, a web address. */
export class UiLoader extends GObject {
  static readonly LOADED = 'loaded';

  private readonly _drawn = new PictureView(this.displayObject.view);
  private _url = '';
  private _fit: 'none' | 'size' | 'fit' | 'shrink' | 'stretch' = 'none';
  private _align: 'left' | 'center' | 'right' = 'left';
  private _valign: 'top' | 'middle' | 'bottom' = 'top';
  private _content: GObject | null = null;
  /**
   * Size of what is shown before any fitting. `_show` turns a zero into 1, since `_layOut` divides
   * by both numbers.
   */
  private _ownWidth = 1;
  private _ownHeight = 1;

  constructor() {
    super();
    this.displayObject.opaque = true;
  }

  /** Reads back as written; none clears the picture; the newest address wins. */
  get url(): string {
    return this._url;
  }

  set url(url: string) {
    const wanted = url ?? '';
    if (wanted === this._url) return;
    // Stored before anything is loaded: a file that arrives later is shown only if its address
    // still stands here.
    this._url = wanted;
    // The former content goes at once, so the loader is blank while a file is on its way.
    this._show(null, null);
    if (!wanted) return;
    const asset = UIPackage.findByURL(wanted);
    if (asset) {
      this._show(asset.picture ?? null, asset.picture ? null : UIPackage.createObjectFromURL(wanted));
      // For assets and cached files the event comes while the address is being set, so listeners
      // have to be there before.
      this.event(UiLoader.LOADED);
    } else if (!wanted.startsWith('ui://')) {
      this._load(wanted);
    }
  }

  override get icon(): string {
    return this._url;
  }

  override set icon(address: string) {
    this.url = address;
  }

  override get colour(): string {
    return this._drawn.colour;
  }

  override set colour(colour: string) {
    this._drawn.colour = colour;
    if (this._content) this._content.colour = colour;
  }

  /** "size" takes on the picture's own size, "fit" scales it into the frame, "shrink" only when it is too large, "stretch" fills the frame. */
  get fit(): 'none' | 'size' | 'fit' | 'shrink' | 'stretch' {
    return this._fit;
  }

  set fit(fit: 'none' | 'size' | 'fit' | 'shrink' | 'stretch') {
    this._fit = fit;
    this._layOut();
  }

  get align(): 'left' | 'center' | 'right' {
    return this._align;
  }

  set align(align: 'left' | 'center' | 'right') {
    this._align = align;
    this._layOut();
  }

  get valign(): 'top' | 'middle' | 'bottom' {
    return this._valign;
  }

  set valign(valign: 'top' | 'middle' | 'bottom') {
    this._valign = valign;
    this._layOut();
  }

  get fillAmount(): number {
    return this._drawn.fillAmount;
  }

  set fillAmount(amount: number) {
    this._drawn.fillAmount = amount;
  }

  get fillMethod(): FillMethod | null {
    return this._drawn.fillMethod;
  }

  set fillMethod(method: FillMethod | null) {
    this._drawn.fillMethod = method;
  }

  /** The component or clip shown, when the address names one. */
  get content(): GObject | null {
    return this._content;
  }

  override get asLoader(): UiLoader {
    return this;
  }

  protected override _resized(): void {
    this._layOut();
  }

  protected override _disposing(): void {
    // No file still on its way matches the empty address, so a late one can't draw on a disposed
    // loader.
    this._url = '';
    this._content?.dispose();
  }

  private _load(url: string): void {
    // An address with a scheme, such as `https:`, counts one pixel as one unit. Others are files
    // of the game: 150 pixels become 100 units.
    const density = /^\w+:/.test(url) ? 1 : FILE_DENSITY;
    // Runs at once for a cached file, and otherwise again when the load ends. False means that the
    // address has changed or there is no texture; then nothing is drawn and no event is sent.
    const show = () => {
      const texture = this._url === url ? loader.getTexture(url) : null;
      if (!texture) return false;
      this._show(pictureOfFile(texture, density), null);
      this.event(UiLoader.LOADED);
      return true;
    };
    // What is in the cache shows at once: a cell that is filled anew doesn't flicker.
    if (!show()) loader.load(url, Handler.create(null, show), 'picture');
  }

  /**
   * Callers give a picture or an object, or neither to clear, but not both. The loader owns the
   * object: it disposes of it here when something else is shown, and in `_disposing`.
   */
  private _show(picture: Picture | null, content: GObject | null): void {
    this._content?.dispose();
    this._content = content;
    this._drawn.picture = picture;
    const shown = content ?? picture;
    if (!shown) return;
    this._ownWidth = shown.width || 1;
    this._ownHeight = shown.height || 1;
    if (content) {
      // `_layOut` reckons from the top left corner, so the object must not turn or scale around
      // another point.
      content.setPivot(0, 0);
      this.displayObject.addChild(content.displayObject);
    }
    this._layOut();
  }

  private _layOut(): void {
    const { _content: content, _ownWidth: width, _ownHeight: height } = this;
    // With nothing shown, the own size is left over from earlier content and must not be used.
    if (!content && !this._drawn.picture) return;
    if (this._fit === 'size') this.setSize(width, height);
    let scale = 1;
    // The smaller ratio keeps the proportions and lets both sides fit: 40 x 80 in a frame of 100 x
    // 120 gives min(2.5, 1.5), so it is shown as 60 x 120.
    if (this._fit === 'fit' || this._fit === 'shrink') scale = Math.min(this.width / width, this.height / height);
    // The same box would stay at 40 x 80 here, as 1.5 is cut to 1.
    if (this._fit === 'shrink') scale = Math.min(1, scale);
    const shownWidth = this._fit === 'stretch' ? this.width : width * scale;
    const shownHeight = this._fit === 'stretch' ? this.height : height * scale;
    // The free space is shared out by the factor. It is negative when the content is wider than
    // the frame: 150 in 100, centred, starts at -25 and hangs over equally on both sides.
    const x = (this.width - shownWidth) * { left: 0, center: 0.5, right: 1 }[this._align];
    const y = (this.height - shownHeight) * { top: 0, middle: 0.5, bottom: 1 }[this._valign];
    if (!content) {
      this._drawn.place(x, y, shownWidth, shownHeight);
      return;
    }
    content.setXY(x, y);
    content.setScale(scale, scale);
    // Undoes the scale, so a fitted object keeps its own size and is merely scaled. "stretch" has
    // a scale of 1 and really resizes the object, which lets its children follow.
    content.setSize(shownWidth / scale, shownHeight / scale);
  }
}

/**
 * Keeps the description of its shape, so a new colour or size can draw it again. Until a shape is
 * set there is nothing to draw and `_draw` returns at once.
 */
export class UiGraph extends GObject {
  private _drawing: Graphics | PixiSprite | null = null;
  private _shape: 'rect' | 'ellipse' | null = null;
  private _lineSize = 0;
  private _lineColour = '';
  private _fillColour = '#ffffff';
  private _corner = 0;

  /** The fill's colour. */
  override get colour(): string {
    return this._fillColour;
  }

  override set colour(colour: string) {
    this._fillColour = colour;
    this._draw();
  }

  drawRect(lineSize: number, lineColour: string, fillColour: string, corner = 0): void {
    this._setShape('rect', lineSize, lineColour, fillColour, corner);
  }

  drawEllipse(lineSize: number, lineColour: string, fillColour: string): void {
    this._setShape('ellipse', lineSize, lineColour, fillColour, 0);
  }

  /** Empty again: it takes no presses, either. */
  clear(): void {
    // Without a shape, later changes of colour or size don't bring the drawing back.
    this._shape = null;
    this.displayObject.opaque = false;
    this._drawing?.destroy();
    this._drawing = null;
  }

  override get asGraph(): UiGraph {
    return this;
  }

  protected override _resized(): void {
    this._draw();
  }

  private _setShape(shape: 'rect' | 'ellipse', lineSize: number, line: string, fill: string, corner: number): void {
    this._shape = shape;
    this._lineSize = lineSize;
    this._lineColour = line;
    this._fillColour = fill;
    this._corner = corner;
    this.displayObject.opaque = true;
    this._draw();
  }

  private _draw(): void {
    if (!this._shape) return;
    const isPlain = this._shape === 'rect' && !this._lineSize && !this._corner;
    // `instanceof` binds tighter than `!==`: the Pixi object is replaced only when its kind no
    // longer suits the shape. Giving a plain rectangle a corner, for example, swaps the sprite for
    // a Graphics.
    if (!this._drawing || this._drawing instanceof PixiSprite !== isPlain) {
      this._drawing?.destroy();
      this._drawing = isPlain ? new PixiSprite(Texture.WHITE) : new Graphics();
      // At the very back, so that whatever else the view holds stays in front, also after a swap.
      this.displayObject.view.addChildAt(this._drawing, 0);
    }
    if (this._drawing instanceof Graphics) this._drawShape(this._drawing.clear());
    else this._drawPlain(this._drawing);
  }

  /** A bare rectangle is a stretched white dot: many of them cost one draw call, and no shape has to be cut. */
  private _drawPlain(drawing: PixiSprite): void {
    [drawing.tint, drawing.alpha] = readColour(this._fillColour);
    // Dividing by the texture's size makes the result independent of how large the white dot is.
    drawing.scale.set(this.width / drawing.texture.width, this.height / drawing.texture.height);
  }

  private _drawShape(graphics: Graphics): void {
    const { width, height, _lineSize: line } = this;
    // The graphics have been cleared by now, so a shape without area shows nothing.
    if (!width || !height) return;
    if (this._shape === 'ellipse') graphics.ellipse(width / 2, height / 2, width / 2, height / 2);
    else if (this._corner) graphics.roundRect(0, 0, width, height, this._corner);
    else graphics.rect(0, 0, width, height);
    const [color, alpha] = readColour(this._fillColour);
    graphics.fill({ color, alpha });
    if (!line) return;
    const [lineColor, lineAlpha] = readColour(this._lineColour);
    // An alignment of 1 puts the line inside the outline, so a thick one doesn't make the shape
    // larger than the object.
    graphics.stroke({ width: line, color: lineColor, alpha: lineAlpha, alignment: 1 });
  }
}

/** Pictures shown one after the other, while the clip is on the stage. */
export class UiClip extends GObject implements Mover {
  /**
   * Factor on the time that passes: 2 plays twice as fast, 0 holds the present frame.
   */
  timeScale = 1;

  private readonly _drawn = new PictureView(this.displayObject.view);
  private readonly _frames: (Picture | null)[];
  private readonly _interval: number;
  private readonly _pause: number;
  private _playing = true;
  private _frame = 0;
  /** Seconds that the frame has been shown. */
  private _shownFor = 0;
  private _start = 0;
  private _end: number;
  private _times = 0;
  /**
   * Rounds still to be finished, counted down at the end frame; it means nothing while `_times` is
   * 0.
   */
  private _timesLeft = 0;
  private _endAt = -1;
  private _done: Handler | null = null;

  constructor(def: ClipDef, home: UIPackage) {
    super();
    this._frames = def.frames.map((name) => home.picture(name));
    this._interval = def.interval;
    this._pause = def.pause ?? 0;
    this._end = this.frameCount - 1;
    this.displayObject.opaque = true;
    // A new clip counts as playing but isn't moved yet; coming on the stage starts it through this
    // listener.
    this.displayObject.on(Event.DISPLAY, this, this._refreshMotion);
    this.displayObject.on(Event.UNDISPLAY, this, this._refreshMotion);
    this.setSize(def.width, def.height);
    this._showFrame();
  }

  get playing(): boolean {
    return this._playing;
  }

  /** A clip that has played to its end starts over. */
  set playing(playing: boolean) {
    if (playing === this._playing) return;
    // Zero rounds left means that it has played out. A clip stopped halfway goes on from its
    // present frame instead.
    if (playing && this._times > 0 && !this._timesLeft) this._restart();
    this._playing = playing;
    this._refreshMotion();
  }

  get frame(): number {
    return this._frame;
  }

  set frame(frame: number) {
    // Held within the frames, so callers may pass any whole number; a clip without frames stays at
    // 0 and shows nothing.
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
    // Not limited here: the `frame` setter does that when the clip comes to rest.
    this._endAt = endAt < 0 ? this._end : endAt;
    this._done = done;
    // Counts the rounds anew but leaves `playing` as it is: a stopped clip stands at its start
    // frame until it is played. An earlier handler is dropped without a call.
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
    // Four frames of 0.1 seconds and a pause of 0.3 make a round of 0.7. A step of 60 seconds
    // leaves 0.5, so the loop below turns three times instead of hundreds. Clips with a number of
    // rounds are left out, because they have to count them.
    if (!this._times && round > 0 && this._shownFor > round) this._shownFor %= round;
    // One step may pass several frames. `_next` can stop the clip, hence the test of `_playing` on
    // each turn, and it changes the frame on which `_stay` depends, so the time is taken off
    // before it.
    while (this._playing && this._shownFor >= this._stay) {
      this._shownFor -= this._stay;
      this._next();
    }
  }

  protected override _resized(): void {
    this._drawn.place(0, 0, this.width, this.height);
  }

  protected override _disposing(): void {
    // The handler is dropped uncalled: disposing of a clip is not its end. Clearing `_playing`
    // then makes the refresh take it out of motion.
    this._done = null;
    this._playing = false;
    this._refreshMotion();
  }

  /** Seconds that the present frame stays. */
  private get _stay(): number {
    // The pause belongs to the end frame alone. The lower limit keeps the loop in `_move` from
    // running for ever when the interval is 0.
    return Math.max(0.001, this._interval + (this._frame === this._end ? this._pause : 0));
  }

  private _restart(): void {
    this._timesLeft = this._times;
    this.frame = this._start;
  }

  private _next(): void {
    if (this._frame !== this._end) {
      // The remainder matters for a frame set beyond the end: with four frames and an end of 2,
      // frame 3 leads to 0, 1 and 2 before the round closes.
      this._frame = (this._frame + 1) % this.frameCount;
    } else if (!this._times || --this._timesLeft > 0) {
      // With `times` at 2, the first end leaves one round and starts over; the second leaves none
      // and the clip rests.
      this._frame = this._start;
    } else {
      this._rest();
      // `_rest` has shown its frame already.
      return;
    }
    this._showFrame();
  }

  private _rest(): void {
    this.playing = false;
    this.frame = this._endAt;
    const done = this._done;
    // Let go before the call, so that a handler which sets new play settings keeps the handler it
    // passes, and the old one runs just once.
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

/** A name for several siblings; nothing on the screens needs more of it. */
export class UiGroup extends GObject {
  override get asGroup(): UiGroup {
    return this;
  }
}
