import { Slot } from './Slot';

/** Switches of the developer tools. */
export interface DeveloperFlags {
  /** Until the game ends; the default where nobody has set it. */
  getTempFlag<T>(name: string, unset: T): T | boolean;
  /** Kept on the device. */
  getLocalFlag<T>(name: string, unset: T): T | boolean;
  /** Calls with each flag that somebody sets. */
  onChange(caller: unknown, listener: (name: string, value: unknown) => void): void;
}

export const developerFlagSlot = new Slot<DeveloperFlags>('developer flags', {
  getTempFlag: (_, unset) => unset,
  getLocalFlag: (_, unset) => unset,
  onChange: () => {},
});
