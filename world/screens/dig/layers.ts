import type { ControllerDef, Look, PageLook } from '../../format/screen';
import { digLevels } from '../../tables/digging';

/** Which layer of the ground the dig is in. */
export const layers: ControllerDef = { name: 'layer', pages: digLevels.map(({ id }) => String(id)) };

/** What something looks like in each layer, from the top. */
export const inLayers = (looks: readonly Look[]): PageLook[] => [
  { controller: layers.name, set: Object.fromEntries(looks.map((look, i) => [layers.pages[i], look])) },
];
