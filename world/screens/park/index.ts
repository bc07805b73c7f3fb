import type { ComponentDef } from '../../format/screen';
import { adriftComponents } from './adrift';
import { entranceComponents } from './entrances';
import { figureComponents } from './figures';
import { habitatComponents } from './habitats';
import { leavesComponents, parkPage } from './land';
import { landmarkComponents } from './landmarks';
import { siteComponents } from './sites';
import { cloudBanks } from './sky';
import { waterComponents } from './water';

/** Stands in for a page whose pictures are on their way. */
const openLand = parkPage({ name: 'OpenLand', ground: 'meadow', sky: [], behind: [], among: [], front: [] });

/** The pages of the park, and what stands and walks on them. */
export const parkComponents: ComponentDef[] = [
  ...entranceComponents,
  ...habitatComponents,
  ...siteComponents,
  ...figureComponents,
  ...waterComponents,
  ...adriftComponents,
  ...landmarkComponents,
  ...leavesComponents,
  cloudBanks,
  openLand,
];
