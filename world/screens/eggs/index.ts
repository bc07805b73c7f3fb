import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';

export const eggsComponents: ComponentDef[] = [];

export const eggsStates: ScreenStates = {};
