import { TimerServer } from '../../foundation/TimerServer';
import { Npc } from '../../walkers/Npc';
import type { Customer } from '../customer/Customer';

/** Makes a guest come: so many seconds from now, if somebody can come then. */
export interface GuestPlan {
  seconds: number;
  create: () => Customer | null;
}

/** Guests with something to give come one after another: the next one is planned when the last one has left the park. */
export class GuestLine {
  private _timer: number | null = null;
  private _isGuestHere = false;

  /** `plan` answers null while nobody is to come. */
  constructor(private readonly _plan: () => GuestPlan | null) {}

  /** Plans the next guest, unless one is planned or still here. */
  start(): void {
    if (this._timer !== null || this._isGuestHere) return;
    const plan = this._plan();
    if (plan) this._timer = TimerServer.me.delay(plan.seconds, this, () => this._welcome(plan));
  }

  /** Who is here may stay. */
  stop(): void {
    this._timer = TimerServer.me.destroy(this._timer);
  }

  private _welcome({ create }: GuestPlan): void {
    this._timer = null;
    const guest = create();
    if (!guest) return;
    this._isGuestHere = true;
    guest.npc.on(Npc.Event.Destroy, this, () => {
      this._isGuestHere = false;
      this.start();
    });
  }
}
