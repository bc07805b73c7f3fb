import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';

export const promotionsComponents: ComponentDef[] = [];

export const promotionsStates: ScreenStates = {};
