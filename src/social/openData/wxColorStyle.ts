import { deepClone } from '../../foundation/values';

interface ColorStop {
  stop: number;
  color: string;
}

interface Line {
  startX: number;
  startY: number;
  endX: number;
  endY: number;
}

/** How the host's script fills an area: with an image, with colours along a line, or with one colour. */
export class wxColorStyle {
  private _color: string;
  private _image: string | undefined;
  private _stops: ColorStop[] | null = null;
  private _line: Line | null = null;
  private _changed = true;

  constructor(color?: string | null) {
    this._color = color || '#ffffff';
  }

  /** Since it was last written into a record. */
  get changed(): boolean {
    return this._changed;
  }

  get image(): string | undefined {
    return this._image;
  }

  set image(image: string | undefined) {
    this._changed ||= image !== this._image;
    this._image = image;
  }

  get color(): string {
    return this._color;
  }

  set color(color: string) {
    this._changed ||= color !== this._color;
    this._color = color;
  }

  addColorStop(stop: number, color: string): void {
    this._stops ??= [];
    this._stops.push({ stop, color });
    this._changed = true;
  }

  clearAllColorStops(): void {
    this._changed ||= this._stops !== null;
    this._stops = null;
  }

  clearGradient(): void {
    this._changed ||= this._line !== null;
    this._line = null;
    this.clearAllColorStops();
  }

  setLinearGradient(startX: number, startY: number, endX: number, endY: number): void {
    const old = this._line;
    const isSame = old?.startX === startX && old.startY === startY && old.endX === endX && old.endY === endY;
    this._changed ||= !isSame;
    this._line = { startX, startY, endX, endY };
  }

  /** The same colours, without the image. */
  clone(): wxColorStyle {
    const copy = new wxColorStyle(this._color);
    copy._line = deepClone(this._line);
    copy._stops = deepClone(this._stops);
    return copy;
  }

  toJson(json: Record<string, unknown> = {}): Record<string, unknown> {
    this._changed = false;
    const { _image: image, _stops: stops, _line: line } = this;
    if (image) return Object.assign(json, { image });
    if (stops && line) return Object.assign(json, { colorStops: deepClone(stops), linearGradient: { ...line } });
    return Object.assign(json, { color: stops ? stops[0].color : this._color });
  }
}
