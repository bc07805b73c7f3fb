import type { PresetDig } from '../../world/tables/types';
import type { VornBase } from '../data/tables/VornBase';
import { Slot } from '../foundation/Slot';
import { tellClosed } from '../park/services';

/** The screen on which the player digs. */
export interface DigScreen {
  /** Without a preset, the board is drawn. */
  show(level: number, preset?: PresetDig): void;
  isOpen(): boolean;
}

/** While it is empty, a dig that was left stays saved. */
export const digScreenSlot = new Slot<DigScreen>('dig screen', { show: () => {}, isOpen: () => false });

/** The park targets that ask for vorns. */
export interface VornTargets {
  /** The shown ones that aren't reached yet: a species, and which vorn of it is wanted. */
  getCurVornLvTypes(): readonly { type: number; target: number }[];
}

export const vornTargetSlot = new Slot<VornTargets>('vorn targets', { getCurVornLvTypes: () => [] });

/** The screen that tells all about one vorn, and lights it in the illustration book. */
export interface VornDetails {
  isOpen(): boolean;
  show(vorn: VornBase): void;
}

export const vornDetailsSlot = new Slot<VornDetails>('vorn details', { isOpen: () => false, show: tellClosed });
