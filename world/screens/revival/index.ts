import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';
import { bookComponents, bookStates } from './book';
import { chooseComponents, chooseStates } from './choose';
import { ledgeComponents, ledgeStates } from './ledges';
import { puzzleComponents, puzzleStates } from './puzzle';

/** The way to a dig, and from fossils to a living vorn. */
export const revivalComponents: ComponentDef[] = [
  ...ledgeComponents,
  ...puzzleComponents,
  ...chooseComponents,
  ...bookComponents,
];

export const revivalStates: ScreenStates = { ...ledgeStates, ...puzzleStates, ...chooseStates, ...bookStates };
