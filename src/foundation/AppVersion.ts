import { toNumber } from './values';

/** A version "base.release.fix", compared number by number. */
export class AppVersion {
  constructor(
    public base = 0,
    public release = 0,
    public fix = 0,
  ) {}

  static create(base: number, release: number, fix: number): AppVersion {
    return new AppVersion(base, release, fix);
  }

  /** What is missing or unreadable counts as 0, what follows a third point not at all. */
  static parse(text: string | null | undefined): AppVersion {
    const [base, release, fix] = (text ?? '').split('.').map((part) => toNumber(part));
    return new AppVersion(base, release, fix);
  }

  /** -1 when the left version is the lower one, 1 when it is the higher one, else 0. */
  static check(left: string | AppVersion | null | undefined, right: string | AppVersion | null | undefined): number {
    return AppVersion.parse(left?.toString()).compare(AppVersion.parse(right?.toString()));
  }

  get valid(): boolean {
    return !this.equal(new AppVersion());
  }

  clone(): AppVersion {
    return new AppVersion(this.base, this.release, this.fix);
  }

  compare(other: AppVersion): number {
    return Math.sign(this.base - other.base || this.release - other.release || this.fix - other.fix);
  }

  equal(other: AppVersion): boolean {
    return this.compare(other) === 0;
  }

  greaterThan(other: AppVersion): boolean {
    return this.compare(other) > 0;
  }

  lessThan(other: AppVersion): boolean {
    return this.compare(other) < 0;
  }

  greaterEqualThan(other: AppVersion): boolean {
    return !this.lessThan(other);
  }

  lessEqualThan(other: AppVersion): boolean {
    return !this.greaterThan(other);
  }

  toString(): string {
    return `${this.base}.${this.release}.${this.fix}`;
  }
}
