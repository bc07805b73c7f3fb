import { Util } from './Util';

/** The same draws in the same order for the same seed. */
export class SeedRandom {
  constructor(private _seed: number) {}

  rand(lower = 0, upper = 1): number {
    const drawn = Util.randomWithSeed(lower, upper, this._seed);
    // From seeds below 1 the draws would dwindle to nothing.
    this._seed = Util.randomWithSeed(1, 10_000, this._seed);
    return drawn;
  }

  randInt(lower = 0, upper = 1): number {
    return Math.floor(this.rand(lower, upper));
  }
}
