import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';

export const redPacketsComponents: ComponentDef[] = [];

export const redPacketsStates: ScreenStates = {};
