import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';

export const fishingComponents: ComponentDef[] = [];

export const fishingStates: ScreenStates = {};
