import { Slot } from '../../foundation/Slot';

/** Services that store their changes a little later than they happen. */
export interface PendingSaves {
  /** Stores at once what is still to be stored. */
  flush(): void;
}

/** Asked before the role data is saved, so that no copy holds a cost without the goods that it paid for. */
export const pendingSavesSlot = new Slot<PendingSaves>('pending saves', { flush: () => {} });
