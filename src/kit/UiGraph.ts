/*
 * Draws one rectangle or ellipse as large as the object. The drawing calls store shape, line, fill
 * and corner, and _draw builds the picture from them again after each change of size or colour.
 * Depending on the shape, the picture is either a stretched sprite or a Graphics, and _draw swaps
 * one for the other when the need changes.
 */
import { Graphics, Sprite as PixiSprite, Texture } from '../engine/pixi';
import { readColour } from '../engine/readColour';
import { GObject } from './GObject';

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
    // Before a shape is chosen this only stores the colour, and drawRect or drawEllipse then
    // replaces it with its own.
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
    // Without a shape _draw returns early, so later changes of size or colour don't bring the
    // picture back.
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
    // True when the present picture is of the wrong kind. A plain rectangle that gets a corner of
    // 5 loses its sprite and gets a Graphics; a mere change of colour keeps what is there.
    if (!this._drawing || this._drawing instanceof PixiSprite !== isPlain) {
      this._drawing?.destroy();
      this._drawing = isPlain ? new PixiSprite(Texture.WHITE) : new Graphics();
      // At index 0 it lies behind whatever else the view holds, also when it is swapped later.
      this.displayObject.view.addChildAt(this._drawing, 0);
    }
    if (this._drawing instanceof Graphics) this._drawShape(this._drawing.clear());
    else this._drawPlain(this._drawing);
  }

  /** A bare rectangle is a stretched white dot: many of them cost one draw call, and no shape has to be cut. */
  private _drawPlain(drawing: PixiSprite): void {
    [drawing.tint, drawing.alpha] = readColour(this._fillColour);
    // Divided by the texture's own size, so the result is width by height whatever the texture
    // measures.
    drawing.scale.set(this.width / drawing.texture.width, this.height / drawing.texture.height);
  }

  private _drawShape(graphics: Graphics): void {
    const { width, height, _lineSize: line } = this;
    // The old shape has been cleared by the caller, so an object without width or height shows
    // nothing.
    if (!width || !height) return;
    if (this._shape === 'ellipse') graphics.ellipse(width / 2, height / 2, width / 2, height / 2);
    else if (this._corner) graphics.roundRect(0, 0, width, height, this._corner);
    else graphics.rect(0, 0, width, height);
    const [color, alpha] = readColour(this._fillColour);
    graphics.fill({ color, alpha });
    if (!line) return;
    const [lineColor, lineAlpha] = readColour(this._lineColour);
    // Stroked after the fill, so the line lies on top of it. Alignment 1 keeps the line inside the
    // outline, and a thick one doesn't make the shape larger than the object.
    graphics.stroke({ width: line, color: lineColor, alpha: lineAlpha, alignment: 1 });
  }
}
