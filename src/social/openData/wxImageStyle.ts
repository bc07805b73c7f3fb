export const ScaleType = {
  Stretch: 'stretch',
  /** As large as it fits in whole. */
  Fit: 'fit',
  /** Its own size, or that of the style. */
  Keep: 'keep',
} as const;

interface Grids {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** Fields by which a record can say that it has changed; a missing one counts as its default. */
const fields = [
  'scaleType',
  'width',
  'height',
  'subX',
  'subY',
  'subW',
  'subH',
  'subRX',
  'subRY',
  'subRW',
  'subRH',
] as const;

type Values = { [field in (typeof fields)[number]]?: unknown };

/** How the host's script draws an image. */
export class wxImageStyle {
  private readonly _values: Values = {};
  private _grids: Grids | null = null;

  constructor(scaleType?: string | null, width?: number, height?: number) {
    this.setScaleType(scaleType, width, height);
  }

  setScaleType(scaleType?: string | null, width?: number, height?: number): void {
    Object.assign(this._values, { scaleType: scaleType || ScaleType.Stretch, width, height });
  }

  /** Draws only a part of the image. */
  setSubRect(x: number, y: number, width: number, height: number): void {
    Object.assign(this._values, { subX: x, subY: y, subW: width, subH: height });
  }

  setRespectSubRect(x: number, y: number, width: number, height: number): void {
    Object.assign(this._values, { subRX: x, subRY: y, subRW: width, subRH: height });
  }

  /** Borders that keep their size. */
  setGrids(left: number, right: number, top: number, bottom: number): void {
    this._grids = { left, right, top, bottom };
  }

  /** Merges the style into a record; `changed` there tells that it isn't what it was. */
  toJson(json: Record<string, unknown> = {}): Record<string, unknown> {
    for (const field of fields) {
      const value = withoutDefault(field, this._values[field]);
      if (withoutDefault(field, json[field]) === value) continue;
      json.changed = true;
      if (value === undefined) delete json[field];
      else json[field] = value;
    }
    if (this._grids) json.grids = { ...this._grids };
    else delete json.grids;
    return json;
  }
}

function withoutDefault(field: string, value: unknown): unknown {
  return field === 'scaleType' && value === ScaleType.Stretch ? undefined : (value ?? undefined);
}
