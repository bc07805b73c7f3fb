import { Slot } from '../foundation/Slot';

/** Everybody who walks in the park, seen as a whole. */
export interface Crowd {
  /** Whether the open screens leave vorns and visitors to be seen. */
  isShown(): boolean;
}

export const crowdSlot = new Slot<Crowd>('crowd', { isShown: () => true });
