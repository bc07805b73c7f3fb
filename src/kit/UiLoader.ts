import { fileDensity } from '../../world/format/picture';
import { loader } from '../engine/load/Loader';
import { Sprite } from '../engine/tree/Sprite';
import type { FillMethod } from './fillShape';
import { GObject } from './GObject';
import { type Picture, PictureView, pictureOfFile } from './PictureView';
import { UIPackage } from './UIPackage';

/** Shows whatever its address names: a package asset (also a component or a clip), a file, a web address. */
export class UiLoader extends GObject {
  static readonly LOADED = 'loaded';

  private readonly _drawn: PictureView;
  /**
   * Also tells a late load whether its picture is still wanted.
   */
  private _url = '';
  private _fit: 'none' | 'size' | 'fit' | 'shrink' | 'stretch' = 'none';
  private _align: 'left' | 'center' | 'right' = 'left';
  private _valign: 'top' | 'middle' | 'bottom' = 'top';
  private _content: GObject | null = null;
  /**
   * Width before scaling, never 0, because the layout divides by it.
   */
  private _ownWidth = 1;
  private _ownHeight = 1;

  constructor() {
    const drawn = new PictureView();
    super(new Sprite(drawn.drawing));
    this.displayObject.opaque = true;
    this._drawn = drawn;
  }

  /** Reads back as written; none clears the picture; the newest address wins. */
  get url(): string {
    return this._url;
  }

  set url(url: string) {
    const wanted = url ?? '';
    if (wanted === this._url) return;
    this._url = wanted;
    // The old picture goes first, so an address that leads nowhere leaves an empty frame.
    this._show(null, null);
    if (!wanted) return;
    const asset = UIPackage.findByURL(wanted);
    if (asset) {
      this._show(asset.picture ?? null, asset.picture ? null : UIPackage.createObjectFromURL(wanted));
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

  /**
   * "size" takes on the picture's own size, "fit" scales it into the frame, "shrink" does so only when it is too large, and
   * "stretch" fills the frame.
   */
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
    // Without an address a load under way is no longer wanted, so it can't fill a disposed loader.
    this._url = '';
    this._content?.dispose();
  }

  private _load(url: string): void {
    // Pictures from the web are as large as they are.
    const density = /^\w+:/.test(url) ? 1 : fileDensity;
    const isWanted = () => this._url === url;
    // Answers whether the texture was there, so one function serves both the first try and the
    // later ones.
    const show = () => {
      const texture = loader.getTexture(url);
      if (!texture) return false;
      this._show(pictureOfFile(texture, density), null);
      this.event(UiLoader.LOADED);
      return true;
    };
    // What is in the cache shows at once: a cell that is filled anew doesn't flicker.
    if (!show()) loader.keepAsking(url, 'picture', isWanted, show);
  }

  /**
   * Takes over the content and disposes the one before. Callers pass a picture or a content, not
   * both.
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
      content.setPivot(0, 0);
      this.displayObject.addChild(content.displayObject);
    }
    this._layOut();
  }

  private _layOut(): void {
    const { _content: content, _ownWidth: width, _ownHeight: height } = this;
    if (!content && !this._drawn.picture) return;
    if (this._fit === 'size') this.setSize(width, height);
    let scale = 1;
    // In a frame of 100 by 50 a picture of 200 by 200 gets the smaller of 0.5 and 0.25, so it
    // shows as 50 by 50.
    if (this._fit === 'fit' || this._fit === 'shrink') scale = Math.min(this.width / width, this.height / height);
    // A picture of 20 by 10 in that frame would get 5; here it stays at 1.
    if (this._fit === 'shrink') scale = Math.min(1, scale);
    const shownWidth = this._fit === 'stretch' ? this.width : width * scale;
    const shownHeight = this._fit === 'stretch' ? this.height : height * scale;
    // Free space is negative when the picture is wider than the frame: 200 in 100, centred, gives
    // -50, so both sides stick out equally.
    const x = (this.width - shownWidth) * { left: 0, center: 0.5, right: 1 }[this._align];
    const y = (this.height - shownHeight) * { top: 0, middle: 0.5, bottom: 1 }[this._valign];
    if (!content) {
      this._drawn.place(x, y, shownWidth, shownHeight);
      return;
    }
    content.setXY(x, y);
    content.setScale(scale, scale);
    // The scale already makes the content smaller, so it is divided out again: 50 / 0.25 is its
    // own 200. With "stretch" the scale is 1 and the content itself is resized to the frame.
    content.setSize(shownWidth / scale, shownHeight / scale);
  }
}
