/** Does a part of some work until that time, by the clock of `performance`. */
type Work = (end: number) => void;

/** Work that nobody waits for yet: it fills up short frames, after their picture, and those that draw nothing. */
class SpareTime {
  private readonly _works: Work[] = [];

  /** Calls once; what is left to do then asks again. */
  use(work: Work): void {
    this._works.push(work);
  }

  _spend(end: number): void {
    while (this._works.length && performance.now() < end) this._works.shift()!(end);
  }
}

export const spareTime = new SpareTime();
