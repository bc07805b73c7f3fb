import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';
import { bookComponents, bookStates } from './book';
import { chooseComponents, chooseStates } from './choose';
import { puzzleComponents, puzzleStates } from './puzzle';

/** From fossils to a living vorn. */
export const revivalComponents: ComponentDef[] = [...puzzleComponents, ...chooseComponents, ...bookComponents];

export const revivalStates: ScreenStates = { ...puzzleStates, ...chooseStates, ...bookStates };
