import type { ComponentDef } from '../../format/screen';
import { entranceComponents } from './entrances';
import { figureComponents } from './figures';
import { habitatComponents } from './habitats';
import { siteComponents } from './sites';
import { cloudBanks } from './sky';

/** The pages of the park, and what stands and walks on them. */
export const parkComponents: ComponentDef[] = [
  ...entranceComponents,
  ...habitatComponents,
  ...siteComponents,
  ...figureComponents,
  cloudBanks,
];
