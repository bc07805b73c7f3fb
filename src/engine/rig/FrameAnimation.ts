import type { RigFile } from '../../../world/format/rig';
import { frameClock } from '../../foundation/FrameClock';
import { Sprite as PixiSprite, Rectangle, Texture } from '../pixi';
import { Sprite } from '../tree/Sprite';

/** An atlas whose frames follow each other as its file names them. `loader` answers it for type "rig", too. */
export interface FrameSheet {
  file: Pick<RigFile, 'atlas' | 'density' | 'frames'>;
  texture: Texture | null;
}

/** Shows the frames of an atlas one after the other. Sends "complete" after the last one, unless it loops. */
export class FrameAnimation extends Sprite {
  static readonly COMPLETE = 'complete';

  loop = true;
  /** Milliseconds for which each frame shows. */
  interval = 200;

  private readonly _picture = this.view.addChild(new PixiSprite());
  private _frames: Texture[] = [];
  private _index = 0;
  private _shownFor = 0;

  /** The frame that shows. */
  get index(): number {
    return this._index;
  }

  /** Begins with the first frame. */
  play({ file, texture }: FrameSheet): void {
    this._frames = Object.values(file.frames).map((rect) =>
      texture ? new Texture({ source: texture.source, frame: new Rectangle(...rect) }) : Texture.EMPTY,
    );
    this._picture.scale.set(1 / file.density);
    this._shownFor = 0;
    this._show(0);
    frameClock.loop(this, this._advance);
  }

  private _advance(): void {
    this._shownFor += frameClock.delta;
    const steps = Math.floor(this._shownFor / this.interval);
    if (!steps) return;
    this._shownFor -= steps * this.interval;
    const next = this._index + steps;
    if (this.loop || next < this._frames.length) {
      this._show(next % this._frames.length);
      return;
    }
    frameClock.clear(this, this._advance);
    this._show(this._frames.length - 1);
    this.event(FrameAnimation.COMPLETE);
  }

  private _show(index: number): void {
    this._index = index;
    this._picture.texture = this._frames[index] ?? Texture.EMPTY;
  }
}
