import { Slot } from '../foundation/Slot';

/** The park targets that ask for vorns. */
export interface VornTargets {
  /** The shown ones that aren't reached yet: a species, and which vorn of it is wanted. */
  getCurVornLvTypes(): readonly { type: number; target: number }[];
}

export const vornTargetSlot = new Slot<VornTargets>('vorn targets', { getCurVornLvTypes: () => [] });
