import { Slot } from '../foundation/Slot';

/** Hears which names code asks a screen for in vain: one of the two misspells them. The game goes on. */
export const missSlot = new Slot<{ tell(miss: string): void }>('misses', { tell: () => {} });
