import type { Picture } from '../../format/picture';
import { type Area, areaPicture } from '../../names';
import { speciesOf } from '../creatures/species';
import { vornDoll } from '../creatures/vorn';
import { drawDoll } from '../draw/doll';
import { roundRect } from '../draw/shapes';
import { at } from '../draw/svg';
import { paw } from '../icons/money';
import { inside } from '../interface/surfaces';
import { far, near, sky } from '../scenery/backdrop';
import { bow, cone } from './goods';
import { lobby, lobbyPlate } from './lobby';
import { giftShop, iceParlour, storePlate } from './stores';

const size = { width: 620, height: 300 };

/** What stands on the card of each part of the park, with a sign instead of its name, and who lives there. */
const scenes: Record<Area, { building: () => string; species: readonly [number, number] }> = {
  meadow: { building: () => lobby(3) + at(paw('#FFE9CC'), 0, lobbyPlate.y - 4, 1.7), species: [4, 1] },
  desert: { building: () => giftShop(3) + at(bow(25, '#FFC13B'), 0, storePlate.y - 4), species: [10, 7] },
  snow: { building: () => iceParlour(3) + at(cone(26, ['#F799A8']), 0, storePlate.y + 22), species: [103, 104] },
};

const vorn = (species: number, growth: 2 | 3, x: number, y: number, scale: number, flip = 1) =>
  `<g transform="translate(${x} ${y}) scale(${scale * flip} ${scale})">${drawDoll(vornDoll(speciesOf(species), growth), { skins: { shadow: 'on' } })}</g>`;

/** A look into a part of the park, for the signpost. */
function card(area: Area): string {
  const { building, species } = scenes[area];
  const land = at(sky([area, area]) + far([area, area]) + near([area, area]), 0, -508, 0.861);
  return inside(
    roundRect(0, 0, size.width, size.height, 28),
    land +
      at(building(), 216, 268, 0.62) +
      vorn(species[0], 3, 458, 262, 0.84, -1) +
      vorn(species[1], 2, 566, 286, 0.74, -1),
  );
}

export const areaCards = (['meadow', 'desert', 'snow'] as const).map(
  (area): Picture => ({ name: areaPicture(area), ...size, draw: () => card(area) }),
);
