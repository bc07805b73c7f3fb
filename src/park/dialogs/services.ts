import { Slot } from '../../foundation/Slot';
import { tellClosed } from '../services';

/** Where the player gets more vorns of a species. `opened` runs once the screen is there. */
export interface VornSources {
  showDigLevel(level: number, opened: () => void): void;
  /** Holy species are fished. */
  showFishing(level: number, opened: () => void): void;
}

export const vornSourceSlot = new Slot<VornSources>('vorn sources', {
  showDigLevel: tellClosed,
  showFishing: tellClosed,
});
