/*
 * Shows a single picture, optionally flipped or only partly filled. The drawing itself is left to
 * a PictureView, to which colour and fill are passed on; this class adds the size, and _resized
 * stretches the picture over it.
 */
import { Sprite } from '../engine/tree/Sprite';
import type { FillMethod } from './fillShape';
import { GObject } from './GObject';
import { type Picture, PictureView } from './PictureView';

export class UiImage extends GObject {
  private readonly _drawn: PictureView;

  constructor(picture: Picture | null = null, flip: 'x' | 'y' | 'both' | null = null) {
    const drawn = new PictureView(flip);
    super(new Sprite(drawn.drawing));
    this.displayObject.opaque = true;
    this._drawn = drawn;
    this._drawn.picture = picture;
    // Takes the picture's own size at first. It has to follow the assignment of _drawn, which
    // _resized uses; without a picture the size is left alone.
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
