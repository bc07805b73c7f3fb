import { Handler } from '../../../foundation/Handler';
import type { Transition } from '../../../kit/Transition';
import { CustomerEmotion } from '../kinds';
import { CustomerBubble } from './CustomerBubble';

/** Heartbeats of a visitor that cheers. After them there are coins, also when the visitor has left the screen before. */
export class CustomerHappyScene extends CustomerBubble {
  private _translation: Transition | null = null;

  protected get asset(): string {
    return 'CustomerHappyEmotion';
  }

  protected override onShow(): void {
    this._fitFigure();
    this._root.touchable = false;
    this._translation = this.GetTransition('t0', this._root);
    this._translation?.play({ times: 3, done: Handler.create(this, this._end) });
  }

  protected override onDispose(): void {
    this._translation?.stop();
    this._end();
    super.onDispose();
  }

  private _end(): void {
    if (this._customer.emotion === CustomerEmotion.Happy) this._customer.setEmotion(CustomerEmotion.HappyAfter);
  }
}
