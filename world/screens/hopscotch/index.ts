import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';

export const hopscotchComponents: ComponentDef[] = [];

export const hopscotchStates: ScreenStates = {};
