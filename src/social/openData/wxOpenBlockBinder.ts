import { ImageSource, Sprite as PixiSprite, Rectangle, Texture } from '../../engine/pixi';
import type { Sprite } from '../../engine/tree/Sprite';
import type { SharedCanvas } from '../../platform/minigame/MiniGameHost';
import type { RectBin } from './RectBin';
import type { RectBlockAllocator } from './RectBlockAllocator';

/** Shows one block of the shared canvas on a sprite. */
export class wxOpenBlockBinder {
  private _sheet: RectBlockAllocator | null;
  private _block: RectBin | null = null;
  private _sprite: Sprite | null;
  private _texture: Texture | null = null;
  private _drawing: PixiSprite | null = null;

  constructor(
    sheet: RectBlockAllocator,
    private _canvas: SharedCanvas | null,
    private _width: number,
    private _height: number,
    sprite?: Sprite | null,
  ) {
    this._sheet = sheet;
    this._sprite = sprite ?? null;
  }

  get width(): number {
    return this._width;
  }

  get height(): number {
    return this._height;
  }

  get x(): number {
    return this._block?.x ?? 0;
  }

  get y(): number {
    return this._block?.y ?? 0;
  }

  get allocated(): boolean {
    return Boolean(this._block);
  }

  set allocated(allocated: boolean) {
    if (allocated === this.allocated || !this._sheet) return;
    this._block = allocated ? this._sheet.alloc(this._width, this._height) : this._free();
  }

  get sprite(): Sprite | null {
    return this._sprite;
  }

  set sprite(sprite: Sprite | null | undefined) {
    if ((sprite ?? null) === this._sprite) return;
    this._clearDrawing();
    this._sprite = sprite ?? null;
  }

  get spriteVisible(): boolean {
    return this._sprite?.visible ?? false;
  }

  set spriteVisible(visible: boolean) {
    if (this._sprite) this._sprite.visible = visible;
  }

  /** The next block has that size. */
  resize(width: number, height: number): void {
    if (width === this._width && height === this._height) return;
    this._width = width;
    this._height = height;
    this.allocated = false;
  }

  /** Draws the block on the sprite, as the canvas is now. */
  bind(): void {
    if (!this._sprite || !this._canvas) return;
    this.allocated = true;
    this._clearDrawing();
    const { width, height, uv } = this._block!;
    // Without room there is nothing of the canvas to show.
    if (!uv.length) return;
    this._drawing = new PixiSprite(this._sample(this._canvas, uv));
    this._drawing.setSize(width, height);
    this._sprite.view.addChildAt(this._drawing, 0);
  }

  destroy(): void {
    this.sprite = null;
    this._texture?.destroy(true);
    this._texture = null;
    this.allocated = false;
    this._canvas = null;
    this._sheet = null;
  }

  private _sample(canvas: SharedCanvas, [left, top, , , right, bottom]: number[]): Texture {
    this._texture ??= new Texture({
      source: new ImageSource({ resource: canvas as HTMLCanvasElement }),
      frame: new Rectangle(),
      dynamic: true,
    });
    const { source, frame } = this._texture;
    source.update();
    frame.x = left * source.width;
    frame.y = top * source.height;
    frame.width = (right - left) * source.width;
    frame.height = (bottom - top) * source.height;
    this._texture.update();
    return this._texture;
  }

  private _free(): null {
    return this._sheet!.free(this._block);
  }

  private _clearDrawing(): void {
    // A sprite that has ended has taken its drawing along.
    if (this._drawing && !this._drawing.destroyed) this._drawing.destroy();
    this._drawing = null;
  }
}
