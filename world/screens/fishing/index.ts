import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';
import { choiceComponents, choiceStates } from './choice';
import { runComponents, runStates } from './run';

export const fishingComponents: ComponentDef[] = [...choiceComponents, ...runComponents];

export const fishingStates: ScreenStates = { ...choiceStates, ...runStates };
