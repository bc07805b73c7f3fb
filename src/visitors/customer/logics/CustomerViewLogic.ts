/*
 * Plays the idle animation for a given time, after which the customer may cheer and then watch a
 * little longer. The timer leads to `_handleSeen`, from there to a CustomerHappyLogic, and over
 * `_stay` to a second CustomerViewLogic. That one gets a cheering chance of 0, so the chain isn't
 * meant to start over. `watch` makes such a logic from tour parameters, for the tour and the fork
 * road alike.
 */
import { _Math } from '../../../foundation/_Math';
import type { SMPar } from '../../../foundation/SMPar';
import { TimerServer } from '../../../foundation/TimerServer';
import { AnimMgr } from '../../../walkers/AnimMgr';
import type { Customer } from '../Customer';
import { CustomerHolder } from '../CustomerHolder';
import { CustomerLogic } from '../CustomerLogic';
import { CustomerEmotion } from '../kinds';
import { CustomerHappyLogic } from './CustomerHappyLogic';

/** Watches what is behind the fence; who has no other mood may end it cheering. */
export class CustomerViewLogic extends CustomerLogic {
  private _duration = 0;
  private _happyProb = 0;
  private _happyDuration = 0;
  private _timer: number | null = null;
  private _inner: CustomerLogic | null = null;

  override onReset(duration: number, happyProb: number, happyDuration = 0): void {
    this._duration = duration;
    this._happyProb = happyProb;
    this._happyDuration = happyDuration;
  }

  protected override onExecute(): void {
    // Carries the duration so that a child following this customer can watch for the same time.
    this.customer.event(CustomerLogic.LogicEvents.ViewEvent, this._duration);
    this.customer.avatar.playAct(AnimMgr.idle_b, -1);
    this._timer = TimerServer.me.delay(this._duration, this, this._handleSeen);
  }

  protected override onComplete(): void {
    this._timer = TimerServer.me.destroy(this._timer);
    this._inner = CustomerLogic.gabage(this._inner);
    this.customer.avatar.stopAct();
  }

  private _handleSeen(): void {
    const { customer } = this;
    // The timer has fired, so its id is dropped and `onComplete` has none left to destroy.
    this._timer = null;
    // The chance is drawn only for a Faceless customer. One still in HappyAfter from an earlier
    // cheer therefore just ends its watch.
    if (customer.emotion !== CustomerEmotion.Faceless || !_Math.rand_prob(this._happyProb)) {
      this.complete(true);
      return;
    }
    this._inner = CustomerLogic.create(CustomerHappyLogic, customer, this._happyDuration);
    this._inner.execute(this._stay, this);
  }

  private _stay(): void {
    this._inner = CustomerLogic.gabage(this._inner);
    const seconds = CustomerHolder.me.customerPar.rangePar('happyStayDur', 1);
    this._inner = CustomerLogic.create(CustomerViewLogic, this.customer, seconds, 0);
    this._inner.execute(() => this.complete(true));
  }
}

/** A stop on a tour, as long and as happy as the tour's parameters say. */
export function watch(customer: Customer, pars: SMPar): CustomerViewLogic {
  // The logic is only made here, not started: the caller has to keep it, execute it and give it
  // back.
  const seconds = pars.rangePar('viewDur', 3);
  const happyProb = pars.singlePar('happyProb', 0.1);
  return CustomerLogic.create(CustomerViewLogic, customer, seconds, happyProb, pars.rangePar('happyDur', 2));
}
