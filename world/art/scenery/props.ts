import type { Picture } from '../../format/picture';
import { at } from '../draw/svg';
import { balloon, cloud, cloudBank, cumulus, flyers, sun } from './air';
import { lands } from './areas';
import { fence } from './backdrop';
import { giant, greatWheel, iceHotel, ropeway, ropewayCabin, ropewayLine, wheelStand } from './landmarks';
import { agave, bush, cactus, cycad, fern, fir, goldTree, palm, reed, roundTree, snowyBush } from './plants';
import { ammonite, boulder, mesa, peak } from './rocks';
import {
  bank,
  bench,
  boulders,
  crystals,
  flowerBed,
  forecourt,
  glint,
  lantern,
  log,
  pond,
  ribs,
  ropes,
  snowCap,
  snowVorn,
  statue,
  trough,
} from './things';

/** What stands below a prop's foot: its shade. */
export const propFoot = 20;

interface Prop {
  width: number;
  height: number;
  /** With the foot at 0, 0; what hangs in the air or lies on the ground has its middle there. */
  draw: () => string;
  middle?: boolean;
  density?: number;
}

const leaves = '#6DB063';
const meadowWater = ['#EBD394', '#69C7D6', '#3FA3BC', '#93DEE2'];
const oasisWater = ['#D9A25C', '#5CC3C4', '#2F9DAA', '#8ADCD2'];
const ice = ['#F6FAFC', '#BFE2F4', '#9CCBE8', '#DDF2FB'];

/** Its height is counted from the foot. */
const standing = (width: number, height: number, draw: () => string): Prop => ({
  width,
  height: height + propFoot,
  draw,
});
const floating = (width: number, height: number, draw: () => string): Prop => ({ width, height, draw, middle: true });

/** In the haze a few pixels do. */
const faraway = (width: number, height: number, draw: () => string): Prop => ({
  ...standing(width, height, draw),
  density: 1,
});

/** Small things by which the pages of one part of the park differ. */
export const props = {
  sun: floating(304, 304, sun),
  cloud: floating(156, 84, () => cloud(false)),
  cloud_long: floating(204, 84, () => cloud(true)),
  cumulus: faraway(360, 180, () => at(cumulus(), 0, -44)),
  /** Rocks that have almost the colour of the sky: they fill it on tall phones. */
  tower: faraway(392, 366, () => at(mesa(190, 246, '#F3E9CB', 8), 72, 0) + at(mesa(250, 344, '#EFE6C8', 4), -30, 0)),
  tower_clay: faraway(
    392,
    366,
    () => at(mesa(180, 240, '#F2D9BC', 8), -76, 0) + at(mesa(250, 344, '#EFD2B4', 4), 30, 0),
  ),
  tower_snow: faraway(
    470,
    366,
    () => at(peak(250, 250, '#C9D3EA', 3), 70, 0) + at(peak(310, 350, '#C1CCE6', 2), -34, 0),
  ),
  wheel: { ...floating(264, 264, greatWheel), density: 1 },
  wheel_stand: faraway(190, 176, wheelStand),
  giant: faraway(148, 218, () => at(giant(4, '#E2E6C8'), 0, 0, 0.52)),
  giant_clay: faraway(222, 178, () => at(giant(2, '#EFDCC0'), 0, 0, 0.43)),
  ropeway: {
    ...floating(ropeway.width + 40, ropeway.drop + 80, () =>
      at(ropewayLine(), -ropeway.width / 2, -ropeway.drop / 2 - 20),
    ),
    density: 1,
  },
  ropeway_cabin: { ...floating(52, 60, () => at(ropewayCabin(), 0, -26)), density: 1 },
  ice_hotel: faraway(270, 206, iceHotel),
  balloon: floating(68, 96, () => at(balloon('#F7A277'), 0, -10)),
  balloon_blue: floating(68, 96, () => at(balloon('#8CC8E0'), 0, -10)),
  flyers: floating(120, 50, flyers),
  tree_round: standing(136, 172, () => roundTree('#6DB361', 2)),
  tree_gold: standing(120, 166, () => goldTree(leaves, 6)),
  cycad: standing(150, 132, () => cycad('#62A85C')),
  palm: standing(200, 216, () => at(palm('#79B95E'), -18, 0)),
  cactus: standing(110, 138, () => cactus('#7FBF7C')),
  cactus_small: standing(110, 138, () => cactus('#93C77A', 2)),
  agave: standing(94, 56, () => agave('#8CBF8C')),
  fir: standing(98, 150, () => fir('#6FA8A0', 1)),
  reed: standing(60, 140, () => reed('#6BAF60')),
  fern: standing(100, 56, () => fern('#6FB45C')),
  bush: standing(108, 56, () => bush('#78BB5F', 3)),
  bush_dry: standing(108, 56, () => bush('#B9C069', 4)),
  bush_snow: standing(108, 62, () => snowyBush('#7FB3A8', 3)),
  boulder: standing(72, 44, () => boulder(54, 30, '#DCC5A2')),
  boulders: standing(164, 76, () => boulders('#DCC5A2')),
  boulders_clay: standing(164, 76, () => boulders('#DE9F74')),
  boulders_snow: standing(
    164,
    84,
    () =>
      boulders('#AEBFDD') +
      snowCap('-54 -30, -40 -54, -12 -66, 14 -56, 36 -34, 20 -36, 6 -44, -10 -38, -26 -46, -40 -32'),
  ),
  ammonite: standing(196, 176, () => ammonite(88, '#F3D3A0')),
  ribs: standing(256, 164, () => ribs('#FBEBCB')),
  log: standing(140, 52, () => log('#97C653')),
  log_snow: standing(140, 52, () => log('#F6FAFC')),
  trough: standing(130, 72, () => trough('#7DB843')),
  trough_flowers: standing(130, 72, () => trough('#F58FA0')),
  snow_vorn: standing(140, 128, snowVorn),
  crystals: standing(104, 104, () => crystals('#A5D5EE')),
  statue: standing(290, 330, statue),
  bank: standing(104, 124, () => bank('#6BAF60')),
  flower_bed: standing(116, 40, () => flowerBed(['#FF9C8C', '#FFFFFF', '#FFD15C'])),
  flower_bed_desert: standing(116, 40, () => flowerBed(['#F58FA0', '#FFFFFF'])),
  ropes: standing(210, 56, () => ropes(180, 3)),
  bench: standing(132, 68, bench),
  lantern: standing(48, 146, lantern),
  pond: floating(280, 104, () => pond(246, 84, meadowWater)),
  pond_wide: floating(364, 108, () => pond(326, 88, meadowWater)),
  oasis: floating(300, 104, () => pond(266, 84, oasisWater)),
  glint: floating(48, 12, glint),
  ice_pond: floating(320, 104, () => pond(286, 84, ice, true)),
} as const satisfies Record<string, Prop>;
export type PropName = keyof typeof props;

const courts = (['meadow', 'desert'] as const).map(
  (area): Picture => ({
    name: `forecourt_${area}`,
    width: 720,
    height: 130,
    density: 1,
    draw: () => forecourt(lands[area].road, lands[area].roadEdge, lands[area].pebbles),
  }),
);

/** The fence between the creatures and the road, 12 above and below its feet. */
export const fenceSize = { width: 720, height: 72 };
const fences = (['meadow', 'desert', 'snow'] as const).map(
  (area): Picture => ({
    name: `fence_${area}`,
    ...fenceSize,
    draw: () => fence(fenceSize.height - 12, 72, lands[area].fence, area === 'snow'),
  }),
);

const banks = (['far', 'near'] as const).map(
  (place, i): Picture => ({
    name: `cloud_bank_${place}`,
    width: 720,
    height: 200,
    density: 1,
    draw: () => cloudBank(i ? ['#FFFDF4', '#F7DDBF'] : ['#DDF1F2', '#A9D8DE'], i + 3),
  }),
);

export const propPictures = [
  ...courts,
  ...fences,
  ...banks,
  ...Object.entries<Prop>(props).map(
    ([name, { width, height, draw, middle, density }]): Picture => ({
      name: `prop_${name}`,
      width,
      height,
      density,
      draw: () => at(draw(), width / 2, middle ? height / 2 : height - propFoot),
    }),
  ),
];
