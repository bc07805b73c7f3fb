import type { ComponentChild } from '../../format/screen';
import { ui } from '../../names';

/** A component of the main package. */
export const component = (name: string, rest: Omit<ComponentChild, 'type' | 'of'>): ComponentChild => ({
  type: 'component',
  of: ui(name),
  ...rest,
});
