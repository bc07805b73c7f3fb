const fields = ['sx', 'rx', 'sy', 'ry', 'sw', 'rw', 'sh', 'rh'] as const;

/** What a `URect` is to other programs. */
export type URectRecord = Record<(typeof fields)[number], number>;

/** A rectangle that follows its parent: each length is a fraction (s…) of the parent's size and an offset (r…). */
export class URect implements URectRecord {
  sx = 0;
  rx = 0;
  sy = 0;
  ry = 0;
  sw = 0;
  rw = 0;
  sh = 0;
  rh = 0;

  constructor(sx = 0, rx = 0, sy = 0, ry = 0, sw = 0, rw = 0, sh = 0, rh = 0) {
    this.setTo(sx, rx, sy, ry, sw, rw, sh, rh);
  }

  setTo(sx = 0, rx = 0, sy = 0, ry = 0, sw = 0, rw = 0, sh = 0, rh = 0): void {
    Object.assign(this, { sx, rx, sy, ry, sw, rw, sh, rh });
  }

  /** Writes the eight numbers into the record. */
  toJson<R extends object>(record: R = {} as R): R & URectRecord {
    const out = record as R & URectRecord;
    for (const field of fields) (out as URectRecord)[field] = this[field];
    return out;
  }
}
