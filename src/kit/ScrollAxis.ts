import { ease } from '../engine/time/ease';

/** Slower than this, in units per second, free motion has ended. */
const restSpeed = 12;
/** What remains of the speed after 1/60 s beyond the ends. */
const endBrake = 0.75;
const backSeconds = 0.3;

interface Glide {
  from: number;
  to: number;
  elapsed: number;
  seconds: number;
}

/** One direction of a scrolling view: how far it stands from the start, and how it gets elsewhere. */
export class ScrollAxis {
  view = 0;
  content = 0;
  /** Below 0 or above `limit` while it is pulled beyond an end. */
  place = 0;
  /** Units per second. */
  speed = 0;
  private _glide: Glide | null = null;

  get limit(): number {
    return Math.max(0, this.content - this.view);
  }

  get moving(): boolean {
    return this._glide !== null || this.speed !== 0;
  }

  clamp(place: number): number {
    return Math.max(0, Math.min(place, this.limit));
  }

  /** Goes there, within the content, at once or gliding. */
  goTo(place: number, seconds = 0): void {
    this.speed = 0;
    const to = this.clamp(place);
    this._glide = seconds > 0 && to !== this.place ? { from: this.place, to, elapsed: 0, seconds } : null;
    if (!this._glide) this.place = to;
  }

  halt(): void {
    this.speed = 0;
    this._glide = null;
  }

  /** Follows the thumb; beyond the ends less and less, up to `pull`. */
  drag(place: number, pull: number): void {
    const inside = this.clamp(place);
    const beyond = place - inside;
    this.place = inside + (beyond && pull ? (beyond * pull) / (Math.abs(beyond) + pull) : 0);
  }

  /** Where free motion would end. */
  target(deceleration: number): number {
    return this.place - this.speed / (60 * Math.log(deceleration));
  }

  /** One frame; answers whether it moved. */
  step(seconds: number, deceleration: number, pull: number): boolean {
    if (this._glide) this._stepGlide(this._glide, seconds);
    else if (this.speed) this._stepFree(seconds, deceleration, pull);
    else if (this.place !== this.clamp(this.place)) this.goTo(this.place, backSeconds);
    else return false;
    return true;
  }

  /** The content grew or shrank before the view: what is in view stays where it is. */
  shift(by: number): void {
    this.place += by;
    if (this._glide) {
      this._glide.from += by;
      this._glide.to += by;
    }
  }

  private _stepGlide(glide: Glide, seconds: number): void {
    glide.elapsed += seconds;
    if (glide.elapsed < glide.seconds) {
      this.place = ease.cubicOut(glide.elapsed, glide.from, glide.to - glide.from, glide.seconds);
      return;
    }
    this.place = glide.to;
    this._glide = null;
  }

  private _stepFree(seconds: number, deceleration: number, pull: number): void {
    const outside = this.place !== this.clamp(this.place);
    const kept = outside ? endBrake : deceleration;
    const part = kept ** (60 * seconds);
    this.place += (this.speed * (part - 1)) / (60 * Math.log(kept));
    this.speed *= part;
    const nearest = this.clamp(this.place);
    if (Math.abs(this.place - nearest) > pull) {
      this.place = nearest + Math.sign(this.place - nearest) * pull;
      this.speed = 0;
    }
    if (Math.abs(this.speed) < restSpeed) this.speed = 0;
  }
}
