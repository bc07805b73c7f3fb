import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';

export const expeditionsComponents: ComponentDef[] = [];

export const expeditionsStates: ScreenStates = {};
