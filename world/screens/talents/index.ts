import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';

export const talentsComponents: ComponentDef[] = [];

export const talentsStates: ScreenStates = {};
