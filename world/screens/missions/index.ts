import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';

export const missionsComponents: ComponentDef[] = [];

export const missionsStates: ScreenStates = {};
