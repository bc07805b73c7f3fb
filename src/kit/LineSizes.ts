/**
 * How large the lines of a long list are, and where each begins. Lines never measured count with the usual size. Every
 * question costs the same for a hundred lines as for ten thousand.
 */
export class LineSizes {
  private _count = 0;
  /** What measured lines have more than the usual size. */
  private readonly _extra = new Map<number, number>();
  /** Sums of `_extra` over growing stretches (a binary indexed tree). */
  private _sums = new Float64Array(1);

  constructor(
    readonly usual: number,
    readonly gap: number,
  ) {}

  get count(): number {
    return this._count;
  }

  /** What is known of the lines that remain stays known. */
  set count(count: number) {
    if (count === this._count) return;
    this._count = count;
    this._sums = new Float64Array(count + 1);
    for (const [line, extra] of this._extra) {
      if (line < count) this._add(line, extra);
      else this._extra.delete(line);
    }
  }

  sizeOf(line: number): number {
    return this.usual + (this._extra.get(line) ?? 0);
  }

  setSize(line: number, size: number): void {
    const change = size - this.sizeOf(line);
    if (!change) return;
    this._extra.set(line, size - this.usual);
    this._add(line, change);
  }

  /** Where a line begins. Behind the last one lies the end of the list, plus a gap. */
  startOf(line: number): number {
    let sum = line * (this.usual + this.gap);
    for (let i = line; i > 0; i -= i & -i) sum += this._sums[i];
    return sum;
  }

  /** The last line that begins at or before that place. */
  lineAt(place: number): number {
    let low = 0;
    let high = Math.max(0, this._count - 1);
    while (low < high) {
      const middle = (low + high + 1) >> 1;
      if (this.startOf(middle) <= place) low = middle;
      else high = middle - 1;
    }
    return low;
  }

  get total(): number {
    return this._count ? this.startOf(this._count) - this.gap : 0;
  }

  private _add(line: number, change: number): void {
    for (let i = line + 1; i <= this._count; i += i & -i) this._sums[i] += change;
  }
}
