import type { PresetDig } from '../../world/tables/types';
import { Slot } from '../foundation/Slot';

/** The screen on which the player digs. */
export interface DigScreen {
  /** Without a preset, the board is drawn. */
  show(level: number, preset?: PresetDig): void;
}

/** While it is empty, a dig that was left stays saved. */
export const digScreenSlot = new Slot<DigScreen>('dig screen', { show: () => {} });
