import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';

export const mailComponents: ComponentDef[] = [];

export const mailStates: ScreenStates = {};
