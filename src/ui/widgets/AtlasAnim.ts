import { loader } from '../../engine/load/Loader';
import { FrameAnimation, type FrameSheet } from '../../engine/rig/FrameAnimation';
import type { Node } from '../../engine/tree/Node';
import { stage } from '../../engine/tree/Stage';
import { _Math } from '../../foundation/_Math';
import { Handler } from '../../foundation/Handler';
import { isNumber, toNumber } from '../../foundation/values';

const usualSeconds = 0.2;

/** Plays the frames of an atlas file as soon as that has come. */
export class AtlasAnim {
  readonly url: string;

  private _root: FrameAnimation | null = new FrameAnimation();
  private _ready = false;

  private constructor(
    url: string,
    private _autoDestroy: boolean,
  ) {
    this.url = toAtlas(url);
    this._root!.on(FrameAnimation.COMPLETE, this, this._ended);
  }

  /** Each frame shows for so many seconds. With `autoDestroy` it ends itself once it has played, if it doesn't loop. */
  static create(url: string, seconds = usualSeconds, loop = true, autoDestroy = false): AtlasAnim {
    const anim = new AtlasAnim(url, autoDestroy);
    anim.frequency = seconds;
    anim.loop = loop;
    loader.load(anim.url, Handler.create(anim, anim._loaded), 'rig');
    return anim;
  }

  /** Puts one into a node, by default the stage: at that place among the children, or on top. */
  static playOn(url: string, loop: boolean, parent: Node = stage, x = 0, y = 0, index?: number | null): AtlasAnim {
    const anim = AtlasAnim.create(url, usualSeconds, loop, true);
    parent.addChildAt(anim._root!.pos(x, y), isNumber(index) ? index : parent.numChildren);
    return anim;
  }

  static playLoop(url: string, parent?: Node, x?: number, y?: number, index?: number | null): AtlasAnim {
    return AtlasAnim.playOn(url, true, parent, x, y, index);
  }

  static playOnce(url: string, parent?: Node, x?: number, y?: number, index?: number | null): AtlasAnim {
    return AtlasAnim.playOn(url, false, parent, x, y, index);
  }

  /** Answers null, so that its owner clears the field in the same statement. */
  static destroy(anim: AtlasAnim | null | undefined): null {
    if (anim) {
      anim._root?.destroy();
      anim._root = null;
    }
    return null;
  }

  /** What is shown; null once it has ended. */
  get root(): FrameAnimation | null {
    return this._root;
  }

  /** Whether the atlas has come. */
  get ready(): boolean {
    return this._ready;
  }

  isUrl(url: string): boolean {
    return toAtlas(url) === this.url;
  }

  /** Seconds for which each frame shows: 0.01 to 10. */
  get frequency(): number {
    return this._root ? this._root.interval / 1000 : usualSeconds;
  }

  set frequency(seconds: number) {
    if (this._root) this._root.interval = _Math.clamp(0.01, 10, toNumber(seconds, usualSeconds)) * 1000;
  }

  get loop(): boolean {
    return this._root?.loop ?? true;
  }

  set loop(loop: boolean) {
    if (this._root) this._root.loop = loop;
  }

  set autoDestroy(autoDestroy: boolean) {
    this._autoDestroy = autoDestroy;
  }

  get autoDesotry(): boolean {
    return this._autoDestroy;
  }

  private _loaded(sheet: FrameSheet | null): void {
    this._ready = sheet !== null;
    if (sheet) this._root?.play(sheet);
    else this._ended();
  }

  private _ended(): void {
    if (this._autoDestroy && !this.loop) AtlasAnim.destroy(this);
  }
}

/** The same path with the extension of atlas files. */
function toAtlas(url: string): string {
  return !url || url.endsWith('/') ? url : `${url.replace(/\.[^./]*$/, '')}.atlas`;
}
