import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';

export const calendarComponents: ComponentDef[] = [];

export const calendarStates: ScreenStates = {};
