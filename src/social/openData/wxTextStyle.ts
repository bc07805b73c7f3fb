export const FontStyle = { normal: 'normal', italic: 'italic', oblique: 'oblique' } as const;
export const FontWeight = { normal: 'normal', bold: 'bold', bolder: 'bolder', lighter: 'lighter' } as const;
export const FontSize = { mini: 16, small: 20, normal: 26, big: 40, bigger: 60, large: 80 } as const;
export const FontFamily = { system: 'sans-serif' } as const;
export const HAlign = { left: 'left', right: 'right', center: 'center' } as const;
export const VAlign = { top: 'top', bottom: 'bottom', middle: 'middle' } as const;
export const TextColor = {
  white: '#ffffff',
  black: '#000000',
  red: '#ff0000',
  green: '#00ff00',
  blue: '#0000ff',
} as const;

/** How the host's script writes a text. */
export class wxTextStyle {
  static readonly defaultFont = 'normal normal normal 26px/26px sans-serif';

  hAlign: string;
  vAlign: string;
  fontStyle: string;
  fontSize: number;
  private _color!: string;
  private _fontWeight!: string;
  private _fontFamily!: string;

  constructor(
    size?: number | null,
    color?: string | null,
    hAlign?: string | null,
    vAlign?: string | null,
    fontStyle?: string | null,
    fontWeight?: string | null,
    family?: string | null,
  ) {
    this.fontSize = size || FontSize.normal;
    this.color = color;
    this.hAlign = hAlign || HAlign.left;
    this.vAlign = vAlign || VAlign.top;
    this.fontStyle = fontStyle || FontStyle.normal;
    this.fontWeight = fontWeight;
    this.fontFamily = family;
  }

  get color(): string {
    return this._color;
  }

  set color(color: string | null | undefined) {
    this._color = color || TextColor.black;
  }

  get fontWeight(): string {
    return this._fontWeight;
  }

  set fontWeight(weight: string | null | undefined) {
    this._fontWeight = weight || FontWeight.normal;
  }

  get fontFamily(): string {
    return this._fontFamily;
  }

  set fontFamily(family: string | null | undefined) {
    this._fontFamily = family || FontFamily.system;
  }

  /** As a canvas takes it. */
  get font(): string {
    const { fontStyle, fontWeight, fontSize, fontFamily } = this;
    return `${fontStyle} normal ${fontWeight} ${fontSize}px/${fontSize}px ${fontFamily}`;
  }

  toJson(json: Record<string, unknown> = {}): Record<string, unknown> {
    const { font, hAlign: halign, vAlign: valign, color, fontSize } = this;
    return Object.assign(json, { font, halign, valign, color, fontSize });
  }
}
