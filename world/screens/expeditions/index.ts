import type { ComponentDef } from '../../format/screen';
import type { ScreenStates } from '../states';
import { dispatchComponents, dispatchStates } from './dispatch';
import { hubComponents, hubStates } from './hub';
import { levelComponents, levelStates } from './levels';
import { peopleComponents, peopleStates } from './people';
import { rosterComponents, rosterStates } from './roster';

export const expeditionsComponents: ComponentDef[] = [
  ...hubComponents,
  ...levelComponents,
  ...peopleComponents,
  ...dispatchComponents,
  ...rosterComponents,
];

export const expeditionsStates: ScreenStates = {
  ...hubStates,
  ...levelStates,
  ...peopleStates,
  ...dispatchStates,
  ...rosterStates,
};
