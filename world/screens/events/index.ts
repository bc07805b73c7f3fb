import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';

export const eventsComponents: ComponentDef[] = [];

export const eventsStates: ScreenStates = {};
