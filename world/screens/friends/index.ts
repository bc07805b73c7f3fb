import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';

export const friendsComponents: ComponentDef[] = [];

export const friendsStates: ScreenStates = {};
