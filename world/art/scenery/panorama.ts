import type { Picture } from '../../format/picture';
import type { Area } from '../../names';
import { lobby, lobbyPlate, ticketAwning, ticketWindow } from '../buildings/lobby';
import { giftShop, storePlate } from '../buildings/stores';
import { speciesOf } from '../creatures/species';
import { vornDoll } from '../creatures/vorn';
import { drawDoll, type Pose } from '../draw/doll';
import { paw } from '../icons/money';
import { inside } from '../interface/surfaces';
import { visitors } from '../people/looks';
import { personDoll } from '../people/person';
import { sellerDoll } from '../people/seller';
import { lands } from './areas';
import { far, fence, heights, near, type Reach, sky } from './backdrop';
import { cornerLeaves } from './foreground';
import { pageWidth } from './land';
import { type PropName, props } from './props';
import { forecourt } from './things';

/** What wide windows show beside the game: two pages of the park, as high as the game's own. */
const size = { width: 2 * pageWidth, height: 1280 };

const put = (svg: string, x: number, y: number, scale = 1, flip = false) =>
  `<g transform="translate(${x} ${y}) scale(${flip ? -scale : scale} ${scale})">${svg}</g>`;
const prop = (kind: PropName, x: number, y: number, scale = 1, flip = false) =>
  put(props[kind].draw(), x, y, scale, flip);

const standing: Pose = { skins: { shadow: 'on' } };
const walking: Pose = {
  bones: { legFar: { rotation: 20 }, legNear: { rotation: -20 }, armFar: { rotation: -24 }, armNear: { rotation: 24 } },
  skins: { shadow: 'on' },
};
const vorn = (species: number, x: number, y: number, scale: number, flip = false) =>
  put(drawDoll(vornDoll(speciesOf(species), 3), standing), x, y, scale, flip);
const visitor = (look: string, x: number, y: number, flip = false) =>
  put(drawDoll(personDoll(visitors[look]), walking), x, y, 1, flip);

/** A building of the highest stage. The game writes its name on the plate; here a vorn's foot stands for it. */
const building = (draw: typeof lobby, plate: typeof lobbyPlate, x: number, y: number) =>
  put(draw(4) + put(paw('#FFE9CC'), 0, plate.y, 1.7), x, y);

/** Who sells the tickets, behind her counter. */
const seller = (x: number, y: number) =>
  put(drawDoll(sellerDoll()), x + ticketWindow.x + ticketWindow.width / 2, y + ticketWindow.y + ticketWindow.height) +
  put(ticketAwning(), x, y);

const leaves = (area: Area, kind: 1 | 2, x: number, flip = false) =>
  put(cornerLeaves(area, kind), x, heights.earth, 1, flip);

/** One after the other, the farther first. */
interface View {
  pages: readonly [Reach, Reach];
  /** Which of them has the fence between meadow and road; on the other one a building stands there. */
  fenced: 0 | 1;
  sky: () => string;
  /** Up to the front fence. */
  meadow: () => string;
  road: () => string;
}

/**
 * What lies farthest from the game shows only in the widest windows. Beside it, tablets show a strip of 110 units: what stands
 * there stands in its middle, and whole.
 */
const views: Record<'left' | 'right', View> = {
  left: {
    pages: [
      ['meadow', 'meadow'],
      ['meadow', 'meadow'],
    ],
    fenced: 0,
    sky: () =>
      prop('cloud_long', 180, 500, 1.4) +
      prop('flyers', 420, 540) +
      prop('cloud', 700, 610) +
      prop('balloon', 1060, 560, 1.1) +
      prop('cloud_long', 930, 440, 1.5) +
      prop('giant', 1246, 606, 1, true),
    meadow: () =>
      prop('ammonite', 150, 920, 1.05) +
      prop('tree_gold', 320, 884) +
      prop('cycad', 470, 880, 0.9) +
      prop('tree_round', 600, 890, 1.2) +
      prop('pond_wide', 330, 1070) +
      prop('tree_round', 850, 892, 1.15) +
      prop('tree_gold', 950, 876, 0.9) +
      prop('tree_round', 1372, 886, 0.76) +
      prop('glint', 350, 1076) +
      prop('glint', 270, 1056, 0.7) +
      prop('bank', 220, 1062) +
      vorn(5, 560, 1060, 0.9) +
      prop('statue', 776, 1110) +
      put(forecourt(lands.meadow.road, lands.meadow.roadEdge, lands.meadow.pebbles), 716, 1128) +
      prop('bush', 926, 1146, 0.9) +
      building(lobby, lobbyPlate, 1096, 1172) +
      seller(1096, 1172) +
      prop('flower_bed', 1372, 1130, 0.8),
    road: () =>
      visitor('woman', 330, 1330) +
      prop('lantern', 876, 1196) +
      prop('lantern', 1372, 1196, 1, true) +
      visitor('man', 960, 1290) +
      visitor('child', 1030, 1320) +
      visitor('guest', 1270, 1300) +
      leaves('meadow', 1, 1440, true) +
      leaves('meadow', 2, 720) +
      leaves('meadow', 1, 720, true),
  },
  right: {
    pages: [
      ['meadow', 'desert'],
      ['desert', 'desert'],
    ],
    fenced: 1,
    sky: () =>
      prop('cloud_long', 470, 420, 1.2) +
      prop('tower_clay', 270, 786, 1, true) +
      prop('ropeway', 375, 476) +
      prop('ropeway_cabin', 330, 520) +
      prop('balloon_blue', 640, 500, 1.1) +
      prop('cloud', 90, 620, 1.1) +
      prop('flyers', 900, 520) +
      prop('cloud_long', 1280, 500, 1.3),
    meadow: () =>
      prop('tree_round', 68, 886, 0.76) +
      prop('cycad', 176, 876, 0.8) +
      prop('palm', 570, 888, 1.15) +
      prop('cactus', 670, 900) +
      prop('palm', 820, 890, 1.05) +
      prop('palm', 920, 872, 0.8, true) +
      prop('ribs', 1210, 930, 1.1) +
      prop('cactus', 1390, 892, 1.1) +
      prop('oasis', 980, 1010) +
      prop('glint', 990, 1014) +
      vorn(7, 1160, 1120, 0.9, true) +
      put(forecourt(lands.meadow.road, lands.meadow.roadEdge, lands.meadow.pebbles), 0, 1128) +
      building(giftShop, storePlate, 330, 1168) +
      prop('agave', 600, 1130) +
      prop('boulders_clay', 800, 1120),
    road: () =>
      prop('lantern', 68, 1196) +
      prop('lantern', 570, 1196, 1, true) +
      visitor('onlooker', 190, 1300, true) +
      visitor('man3', 480, 1320, true) +
      visitor('woman2', 900, 1310, true) +
      leaves('meadow', 2, 0) +
      leaves('desert', 2, 720, true) +
      leaves('desert', 1, 720),
  },
};

function panorama({ pages, fenced, ...view }: View): string {
  const side = (draw: (reach: Reach) => string) =>
    pages
      .map((reach, i) => {
        const x = i * pageWidth;
        return inside(`M${x} 0H${x + pageWidth}V${heights.page}H${x}Z`, put(draw(reach), x, 0));
      })
      .join('');
  const { fence: wood } = lands[pages[fenced][0]];
  const rails = inside(
    `M-9 0H${pageWidth + 9}V${heights.page}H-9Z`,
    fence(heights.frontFence + 2, pageWidth / 10, wood),
  );
  return (
    side(sky) + view.sky() + side(far) + side(near) + view.meadow() + put(rails, fenced * pageWidth, 0) + view.road()
  );
}

/** They lie beside the game, in its light and shade: the page shows them once the game runs. */
export const panoramas = (['left', 'right'] as const).map(
  (side): Picture => ({
    name: `panorama_${side}`,
    ...size,
    file: `page/${side}.webp`,
    draw: () => put(panorama(views[side]), 0, size.height - heights.page),
  }),
);
