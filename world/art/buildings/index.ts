import type { Picture } from '../../format/picture';
import { type Area, type BuildingKind, type BuildingStage, buildingPicture } from '../../names';
import { drawDoll, type Pose } from '../draw/doll';
import { at } from '../draw/svg';
import { sellerAsleep, sellerDoll } from '../people/seller';
import { areaCards } from './cards';
import { boxedEgg, burst, crate, eggshell, splinter } from './eggBox';
import { lobby, ticketAwning } from './lobby';
import { eyes, litter, nest } from './nest';
import { barrow, boardSize, covered, habitatBoard, roadCone, siteBoard, siteSize, tools } from './signs';
import { stallPictures } from './stall';
import { giftShop, iceParlour } from './stores';

/** All stages of all buildings have this size, so that a page never moves them; the middle of their foot. */
export const buildingSize = { width: 440, height: 400 };
export const buildingFoot = { x: 220, y: 392 };

/** The nest, and the middle of its foot; its straw lies a little before that. */
export const nestSize = { width: 232, height: 184 };
export const nestFoot = { x: 116, y: 168 };

const stages: readonly BuildingStage[] = [1, 2, 3, 4];

const stagesOf = (kind: BuildingKind, draw: (stage: BuildingStage) => string) =>
  stages.map(
    (stage): Picture => ({
      name: buildingPicture(kind, stage),
      ...buildingSize,
      draw: () => at(draw(stage), buildingFoot.x, buildingFoot.y),
    }),
  );

/** A picture whose drawing has its foot at 0, 0; its shade reaches a little below. */
const standing = (name: string, width: number, height: number, draw: () => string): Picture => ({
  name,
  width,
  height,
  draw: () => at(draw(), width / 2, height - 9),
});

const floating = (name: string, width: number, height: number, draw: () => string): Picture => ({
  name,
  width,
  height,
  draw: () => at(draw(), width / 2, height / 2),
});

const ticketSeller = (name: string, pose?: Pose): Picture => ({
  name,
  width: 130,
  height: 132,
  draw: () => at(drawDoll(sellerDoll(), pose), 65, 127),
});

const areas: readonly Area[] = ['meadow', 'desert', 'snow'];

export const buildings: Picture[] = [
  ...areaCards,
  ...stallPictures,
  ...stagesOf('lobby', lobby),
  ...stagesOf('gift', giftShop),
  ...stagesOf('ice', iceParlour),
  ticketSeller('ticket_seller'),
  ticketSeller('ticket_seller_asleep', sellerAsleep),
  { name: 'ticket_awning', ...buildingSize, draw: () => at(ticketAwning(), buildingFoot.x, buildingFoot.y) },
  ...areas.map(
    (area): Picture => ({ name: `nest_${area}`, ...nestSize, draw: () => at(nest(area), nestFoot.x, nestFoot.y) }),
  ),
  floating('nest_eyes', 56, 34, eyes),
  { name: 'nest_litter', width: 184, height: 54, draw: () => at(litter(), 90, 47) },
  { name: 'habitat_board', ...boardSize, draw: habitatBoard },
  { name: 'site_board', ...siteSize, draw: siteBoard },
  standing('site_cloth', 376, 262, () => at(covered('#BFD3C4'), 0, -4)),
  standing('site_tools', 190, 118, () => at(tools(), 0, -3)),
  standing('site_barrow', 190, 128, () => at(barrow(), 0, -3)),
  standing('site_cone', 52, 62, roadCone),
  standing('egg_crate', 214, 132, crate),
  floating('egg_boxed', 130, 150, () => at(boxedEgg(), 0, 67)),
  floating('egg_splinter', 82, 30, () => splinter(true)),
  floating('egg_chip', 50, 42, () => splinter(false)),
  floating('egg_shard', 62, 46, eggshell),
  floating('egg_burst', 300, 300, () => burst(148, '#FFD978')),
];
