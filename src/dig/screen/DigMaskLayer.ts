import { AddEquation, OneFactor, ReverseSubtractEquation, SrcAlphaFactor } from 'three';
import { Event } from '../../engine/tree/Event';
import type { Sprite } from '../../engine/tree/Sprite';
import { stage } from '../../engine/tree/Stage';
import { _Math } from '../../foundation/_Math';
import { TimerServer } from '../../foundation/TimerServer';
import { Image3D } from '../../scene/three/Image3D';
import { UIRtt } from '../../scene/three/UIRtt';

type Ready = ((image: Image3D) => void) | null;

/** Stamps wipe what was drawn before them. */
const queue = { background: 1, stamp: 2 };
const usualDensity = 15;
const mostFrames = 20;

/**
 * A picture that can be wiped away. Everything is drawn only once, into a texture that is never cleared: what was wiped stays so.
 * Places are pixels of the texture, from its top left corner.
 */
export class DigMaskLayer {
  readonly rtt: UIRtt;
  private _density = usualDensity;
  private _iteration = 1;
  private readonly _drawnCells = new Set<number>();
  private readonly _images = new Set<Image3D>();
  private readonly _timers = new Set<number>();
  /** All that was drawn so far, for a graphics card that has lost it. */
  private readonly _drawn: (() => void)[] = [];

  constructor(node: Sprite, width: number, height: number) {
    this.rtt = new UIRtt(node, width, height);
    stage.on(Event.REDRAW, this, this._redraw);
  }

  /** Side of the squares that take one stamp each. */
  get density(): number {
    return this._density;
  }

  set density(density: number | null | undefined) {
    this._density = density && density > 0 ? density : usualDensity;
  }

  /** For how many frames a stamp is drawn, after the first: each makes it stronger. */
  get iteration(): number {
    return this._iteration;
  }

  set iteration(iteration: number) {
    this._iteration = _Math.clamp(1, mostFrames, iteration);
  }

  dispose(): void {
    stage.off(Event.REDRAW, this, this._redraw);
    for (const timer of this._timers) TimerServer.me.destroy(timer);
    for (const image of this._images) image.destroy();
    this._timers.clear();
    this._images.clear();
    this.rtt.dispose();
  }

  /** Wipes with that picture; null where this was done before. */
  renderMask(url: string, x: number, y: number, iteration = this._iteration, ready: Ready = null): Image3D | null {
    const columns = Math.floor((this.rtt.width + this._density - 1) / this._density);
    const cell = Math.round(x / this._density) + Math.round(y / this._density) * columns;
    if (this._drawnCells.has(cell)) return null;
    this._drawnCells.add(cell);
    return this.renderImage(url, queue.stamp, iteration, x, y, (image) => {
      const { material } = image;
      material.blendEquation = AddEquation;
      material.blendSrc = SrcAlphaFactor;
      material.blendDst = OneFactor;
      material.blendEquationAlpha = ReverseSubtractEquation;
      material.blendSrcAlpha = material.blendDstAlpha = OneFactor;
      ready?.(image);
    });
  }

  /** Draws what can be wiped away. */
  renderBg(url: string, left: number, top: number, width: number, height: number, ready: Ready = null): Image3D {
    return this.renderImage(url, queue.background, 1, 0, 0, (image) => {
      this.setImageRect(image, left, top, width, height);
      ready?.(image);
    });
  }

  /** Draws a picture as soon as it is loaded, for a few frames. */
  renderImage(url: string, renderQueue: number, iteration: number, x = 0, y = 0, ready: Ready = null): Image3D {
    const draw = () => {
      const image = Image3D.create(url);
      image.material.renderQueue = renderQueue;
      image.putInScene(this.rtt.scene);
      this._images.add(image);
      image.onImageReady(() => {
        this._removeAfter(image, iteration + 1);
        image.setSize(image.textureWidth, image.textureHeight);
        this.setImageCenter(image, x, y);
        ready?.(image);
      });
      return image;
    };
    this._drawn.push(draw);
    return draw();
  }

  setImageCenter(image: Image3D, x: number, y: number): void {
    image.setPosition(this.rtt.x_UI2Scene(x), this.rtt.y_UI2Scene(y));
  }

  setImageLeftTop(image: Image3D, left: number, top: number): void {
    this.setImageCenter(image, left + image.width / 2, top + image.height / 2);
  }

  setImageRect(image: Image3D, left: number, top: number, width: number, height: number): void {
    image.setSize(width, height);
    this.setImageLeftTop(image, left, top);
  }

  private _redraw(): void {
    for (const draw of this._drawn) draw();
  }

  private _removeAfter(image: Image3D, frames: number): void {
    let left = frames;
    const timer = TimerServer.me.frame(frames, this, () => {
      left -= 1;
      if (left > 0) return;
      this._timers.delete(timer);
      this._images.delete(image);
      image.destroy();
    });
    this._timers.add(timer);
  }
}
