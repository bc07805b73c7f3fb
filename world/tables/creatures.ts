import { anatomyOf } from '../art/creatures/anatomy';
import { crownHeight } from '../art/creatures/clothes';
import { type Species as AnimalSpecies, speciesOf } from '../art/creatures/species';
import { shadowWidth } from '../art/creatures/vorn';
import {
  darkPicture,
  type Growth,
  growthOf,
  img,
  levelBadge,
  outfitOf,
  topLevel,
  ui,
  visitorRig,
  vornPicture,
  vornRig,
} from '../names';
import { item } from './items';
import { aiCfg } from './moods';
import { list, nice, packed, pair, type Row, sheet, upTo } from './rows';
import { boneless, holy, isHoly, nameOf, type Species, skeleton, species, vornId } from './species';
import type { AnimRow, ConfigSections } from './types';

/** Holy vorns count as grown-ups of a late species: strong from the first day. */
const rank = (one: Species) => (isHoly(one.id) ? one.id - 94 : one.id);
const stage = (one: Species, level: number) => (isHoly(one.id) ? level + 1 : level);

/** Popularity a vorn brings while visitors can see it: one that has grown up, more than three young ones. */
const popularity = (one: Species, level: number) =>
  Math.round([0, 10, 22, 70, 230, 760, 2500][stage(one, level)] * (1 + 0.15 * (rank(one) - 1)));

/** The very first merge costs pocket money. From then on, it costs some minutes of what the park earns by then. */
function mergeCost(one: Species, level: number): number {
  const cubs = 20 + 900 * (rank(one) - 1) ** 2;
  const lastGrowth = 415_000 * (1 + 0.5 * (rank(one) - 1));
  return nice(cubs * (lastGrowth / cubs) ** ((stage(one, level) - 1) / 4));
}

/** Park level from which two vorns of a level may merge. */
const mergeAt = [0, 0, 4, 10, 18, 28];
export const attackOf = (one: Species, level: number) =>
  Math.round(20 * 1.5 ** (stage(one, level) - 1) * (1 + 0.1 * (rank(one) - 1)));

/** Cubs stand a little larger in the park than they are drawn, and levels of one growth still gain some height. */
const figureScale: Record<Growth, number> = { 1: 1.15, 2: 1, 3: 0.95 };
function scaleOf(id: number, level: number): number {
  const growth = growthOf(id, level);
  const inGrowth = upTo(level).filter((lower) => growthOf(id, lower) === growth);
  return Number((figureScale[growth] * (1 + 0.07 * (inGrowth.length - 1))).toFixed(3));
}

/** Legs swing so far to both sides, once in so many seconds, when the figure walks as it is drawn. */
const step = { degrees: 22, seconds: 0.8 };
/** The park counts on this speed when it lets a figure walk faster or slower. */
const steadySpeed = 120;
/** Faster, short legs would only blur; whoever has none rows along. */
const quickest = 2.6;
const rowing = 1.6;

/** How fast the legs must go so that the feet don't slide. */
function walkRate(id: number, level: number): number {
  const { legs, size } = anatomyOf(speciesOf(id), growthOf(id, level));
  if (!legs.length) return rowing;
  const reach = legs[0].height * size * scaleOf(id, level);
  // A foot on the ground moves with the middle of its swing, which is the fastest part.
  const speed = (reach * Math.sin((step.degrees * Math.PI) / 180) * 2 * Math.PI) / step.seconds;
  return Number(Math.min(quickest, steadySpeed / speed).toFixed(2));
}

/** How far horns, feathers and a frill reach above the middle of a head, whose radius is 40. */
function crownOf({ crest = [], frill }: AnimalSpecies, ornament: number): number {
  const tops = crest.map(({ y, angle, length }) => -y - length * ornament * Math.sin((angle * Math.PI) / 180));
  return Math.max(46, frill ? 85 * ornament : 0, ...tops);
}

/** Height, shadow and face of a figure as it is drawn. What grows on its back may stand higher than the head. */
function measure(id: number, level: number) {
  const kind = speciesOf(id);
  const anatomy = anatomyOf(kind, growthOf(id, level));
  const crown = outfitOf(id, level) === 'crown' ? crownHeight : 0;
  const head = anatomy.bodyY + anatomy.neckAt[1] + anatomy.headAt[1];
  const ornament = kind.cover === 'sail' ? 70 : (kind.back?.length ?? 0);
  const back = anatomy.bodyY - anatomy.height / 2 - ornament * anatomy.factors.ornament;
  const heightTo = (crown: number) => -Math.min(head - crown * anatomy.headScale, back) * anatomy.size;
  return {
    tall: heightTo(46),
    crowned: heightTo(Math.max(crown, crownOf(kind, anatomy.factors.ornament))),
    wide: shadowWidth(anatomy),
    // Both eyes and the muzzle of a head whose radius is 40.
    ahead: (anatomy.neckAt[0] + anatomy.headAt[0] + 46 * anatomy.headScale) * anatomy.size,
  };
}

/** In fights everybody is drawn at the same scale. */
export const battleScale = 0.9;

function vornRow(one: Species, level: number): Row<'vorn'> {
  const top = level === topLevel(one.id);
  const { crowned, wide, ahead } = measure(one.id, level);
  return {
    id: vornId(one.id, level),
    name: nameOf(one.id),
    type: one.id,
    level,
    popularity: popularity(one, level),
    battleType: one.battleType,
    atk: attackOf(one, level),
    hp: 10 * attackOf(one, level),
    spe: one.speed,
    critRate: 0.1,
    critHurt: 1.5,
    dodgeRate: 0.05,
    defendRate: 0.1,
    skillId: one.skill,
    skillRate: one.skill ? 0.35 : null,
    skillHurts: list(1, 0.7, 0.5),
    fightFactor: 1,
    parkLevel: top ? 0 : mergeAt[stage(one, level)],
    upgradeCost: pair(item.coin, top ? 0 : mergeCost(one, level)),
    parts: packed(...skeleton(one)),
    icon: ui(vornPicture(one.id, level, 'icon')),
    illustration: img(vornPicture(one.id, level, 'portrait')),
    silhouette: img(darkPicture(one.id, level)),
    headIcon: ui(vornPicture(one.id, level, 'head')),
    // At the feet, before the ring: over the head it would lie on the feet of who stands behind.
    hpHeight: -8,
    shadowWidth: Math.round(wide * scaleOf(one.id, level)),
    faceReach: Math.round(ahead * scaleOf(one.id, level)),
    // Fills the stage of the details dialog, below its ribbon.
    modelScale: Number(Math.min(2.4, 236 / crowned).toFixed(2)),
    sortNumber: species.indexOf(one) + 1,
    lightenPopularity: Math.round(popularity(one, level) / 2),
    model: vornId(one.id, level),
    badge: ui(levelBadge(one.id, level)),
    fierce: img(vornPicture(one.id, level, 'fierce')),
    dizzy: img(vornPicture(one.id, level, 'dizzy')),
    // Only cubs are rewards, and only cubs wait for their bones.
    merry: img(vornPicture(one.id, level, level === 1 ? 'merry' : 'portrait')),
    asleep: ui(vornPicture(one.id, 1, 'asleep')),
  };
}

function vornFigure(one: Species, level: number): AnimRow {
  const scale = scaleOf(one.id, level);
  const { tall, wide } = measure(one.id, level);
  const width = Math.round(1.5 * wide * scale);
  const height = Math.round(tall * scale);
  return {
    id: vornId(one.id, level),
    res: vornRig(one.id, level),
    scale,
    playRate: { walk: walkRate(one.id, level) },
    click: { x: -width / 2, y: -height, w: width, h: height + 10 },
  };
}

/** Steps that cover the ground at the pace of the stroll; short legs take more of them. */
function visitor(id: number, name: string): AnimRow {
  const rate = name.startsWith('child') ? 0.7 : 0.5;
  return { id, res: visitorRig(name), playRate: { walk: rate, walk_b: rate } };
}

/** Figures of people: visitors first. */
const people: AnimRow[] = [
  visitor(201, 'man'),
  visitor(202, 'woman'),
  visitor(203, 'guest'),
  visitor(204, 'onlooker'),
  visitor(205, 'child'),
  visitor(206, 'man2'),
  visitor(207, 'man3'),
  visitor(208, 'woman2'),
  visitor(209, 'woman3'),
  visitor(210, 'onlooker2'),
  visitor(211, 'onlooker3'),
  visitor(212, 'child2'),
  visitor(213, 'child3'),
  visitor(214, 'man4'),
  visitor(215, 'man5'),
  visitor(216, 'woman4'),
  visitor(217, 'child4'),
  { id: 9998, res: 'rig/guide' },
  { id: 9999, res: 'rig/seller' },
];

/** Park levels that open the fishing waters, one for each holy species. */
const watersOpenAt = [10, 14, 19, 25, 31];

const everyVorn = species.flatMap((one) => upTo(topLevel(one.id)).map((level) => ({ one, level })));

export const vornSheet = sheet(
  'vorn',
  everyVorn.map(({ one, level }) => vornRow(one, level)),
);

export const creatures: Pick<ConfigSections, 'AnimCfg' | 'AICfg' | 'SpVornCfg' | 'VornPuzzleCfg'> = {
  AnimCfg: [...everyVorn.map(({ one, level }) => vornFigure(one, level)), ...people],
  AICfg: aiCfg,
  SpVornCfg: {
    spVorn: holy.map((one, i) => ({
      id: vornId(one.id, 1),
      fishLv: i + 1,
      unlock: watersOpenAt[i],
      head: ui(vornPicture(one.id, 1, 'icon')),
      headBg: img(vornPicture(one.id, 1, 'deep')),
    })),
    noBoneVornType: [...boneless],
  },
  VornPuzzleCfg: { autoPuzzle: { flySpe: 2400, flyInterval: 0.1 } },
};
