import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';
import { panelComponents, panelStates } from './panels';
import { trialComponents, trialStates } from './trials';

/** What only developers see: plain, but of the same pieces as the game. */
export const developerComponents: ComponentDef[] = [...panelComponents, ...trialComponents];

export const developerStates: ScreenStates = { ...panelStates, ...trialStates };
