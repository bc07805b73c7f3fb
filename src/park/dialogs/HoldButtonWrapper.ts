import { Event } from '../../engine/tree/Event';
import { UIWrapperBase } from '../../ui/UIWrapperBase';

const secondsBetween = 0.25;
/** Who holds longer than this many repeats doesn't tap. */
const repeatsOfTap = 2;

/** A button that does its work again and again while it is held, until there is nothing more to do. */
export class HoldButtonWrapper extends UIWrapperBase {
  private _work: () => boolean = () => false;
  private _timer: number | null = null;
  /** Of the press under way; null while there is none. */
  private _repeats: number | null = null;

  /** `work` answers whether it makes sense to go on. */
  override onInit(work: () => boolean): void {
    this._work = work;
    this.addEvent(this.root, Event.MOUSE_DOWN, this._begin);
    this.addEvent(this.root, Event.MOUSE_UP, this._release);
    this.addEvent(this.root, Event.MOUSE_OUT, this._end);
  }

  private _begin(): void {
    this._end();
    this._repeats = 0;
    this._timer = this.addEndlessTimer(secondsBetween, this._repeat);
  }

  private _repeat(): void {
    this._repeats! += 1;
    // The player has been told why it ends: lifting the thumb mustn't say it again.
    if (!this._work()) this._end();
  }

  private _release(): void {
    const isTap = this._repeats !== null && this._repeats < repeatsOfTap;
    this._end();
    if (isTap) this._work();
  }

  private _end(): void {
    this._timer = this.clearTimer(this._timer);
    this._repeats = null;
  }
}
