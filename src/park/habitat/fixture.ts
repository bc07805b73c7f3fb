import { BuildingType } from '../../data/kinds';
import type { BuildingData } from '../../data/records/buildings';
import type { VornUnit } from '../../data/records/VornSpeci';
import { openPark } from '../fixture';
import { VornPark } from '../VornPark';
import type { Habitat } from './Habitat';
import type { HabitatScene } from './HabitatScene';
import { VornScene } from './VornScene';

/** For tests: the first habitat of a park, with these vorns of the first species. */
export function openHabitat(
  vorns: VornUnit[],
  { unlock = true, ...building }: Partial<BuildingData> & { unlock?: boolean } = {},
): Habitat {
  const habitat: BuildingData = { type: BuildingType.habitat, level: 1, ...building, vorn: { type: 1, vorns } };
  const park = openPark({
    _SSDScene: { Building: [{ type: BuildingType.gate, level: 1 }, habitat] },
    _SSDBag: { VornTypeUnlock: [{ tp: 1, unlock }] },
  });
  return park.getBuilding(1) as Habitat;
}

/** Takes the camera there; answers the page. */
export function visit({ index }: Habitat): HabitatScene {
  VornPark.me.locateBuilding(index);
  VornPark.me.scene.projector.invalidatePlaceholder(null, 0);
  return (VornPark.me.getBuilding(index) as Habitat).habitatScene!;
}

/** The vorns that can be seen there, in the order in which they came. */
export function vornsOn(habitat: Habitat): VornScene[] {
  const vorns: VornScene[] = [];
  habitat.habitatScene?.node.traverseComponents(VornScene, (vorn) => void vorns.push(vorn), null, true);
  return vorns.sort((a, b) => a.globalID - b.globalID);
}
