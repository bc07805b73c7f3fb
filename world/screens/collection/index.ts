import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';

export const collectionComponents: ComponentDef[] = [];

export const collectionStates: ScreenStates = {};
