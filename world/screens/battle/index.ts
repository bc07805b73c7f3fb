import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';

export const battleComponents: ComponentDef[] = [];

export const battleStates: ScreenStates = {};
