/*
 * Plays the cheering animation and shows the happy emotion until that emotion turns into
 * HappyAfter or, for an avatar without a scene npc, until a timer runs out. Both ways meet in
 * `onComplete`, which clears the timer and the listener and stops the animation.
 */
import { TimerServer } from '../../../foundation/TimerServer';
import { AnimMgr } from '../../../walkers/AnimMgr';
import { Customer } from '../Customer';
import { CustomerLogic } from '../CustomerLogic';
import { CustomerEmotion } from '../kinds';

/** Cheers, until the bubble over the head is through; where nobody sees one, for a given time. It leaves coins. */
export class CustomerHappyLogic extends CustomerLogic {
  private _duration = 0;
  private _timer: number | null = null;

  override onReset(duration: number): void {
    this._duration = duration;
  }

  protected override onExecute(): void {
    const { customer } = this;
    customer.avatar.playAct(AnimMgr.cheer_b, -1);
    customer.event(CustomerLogic.LogicEvents.HappyEvent, this._duration);
    customer.setEmotion(CustomerEmotion.Happy);
    customer.on(Customer.Events.EmotionChange, this, this._handleEmotion);
    if (!customer.avatar.sceneNpc) this._timer = TimerServer.me.delay(this._duration, this, () => this.complete(true));
  }

  protected override onComplete(): void {
    const { customer } = this;
    this._timer = TimerServer.me.destroy(this._timer);
    // The listener has to go before the emotion is set: the change to HappyAfter would otherwise
    // reach `_handleEmotion` and complete the logic once more.
    customer.off(Customer.Events.EmotionChange, this, this._handleEmotion);
    customer.setEmotion(CustomerEmotion.HappyAfter);
    customer.avatar.stopAct();
  }

  private _handleEmotion(): void {
    if (this.customer.emotion === CustomerEmotion.HappyAfter) this.complete(true);
  }
}
