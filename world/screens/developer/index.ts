import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';

export const developerComponents: ComponentDef[] = [];

export const developerStates: ScreenStates = {};
