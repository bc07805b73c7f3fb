import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';
import { hubComponents, hubStates } from './hub';

export const expeditionsComponents: ComponentDef[] = [...hubComponents];

export const expeditionsStates: ScreenStates = { ...hubStates };
