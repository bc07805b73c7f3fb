import type { Picture } from '../../format/picture';
import { eggPicture, growthOf, outfitOf, topLevel, vornPicture } from '../../names';
import { shade } from '../draw/colour';
import {
  type Box,
  type Doll,
  type DollSlot,
  dollBox,
  drawDoll,
  drawShape,
  outlinePoints,
  type Pose,
} from '../draw/doll';
import { drawGroups, type Part } from '../draw/parts';
import { circleAround, move, n1, type Pt, points } from '../draw/shapes';
import { at, lineOf } from '../draw/svg';
import { drawEgg, drawEggBottom, drawEggTop, eggSize } from './egg';
import { allSpecies, type Species } from './species';
import { dressed, vornBust, vornDoll } from './vorn';

/** Head up, tail up, one foot forward. */
const proud: Pose = {
  bones: {
    body: { rotation: -4 },
    neck: { rotation: -5 },
    head: { rotation: -3 },
    tail: { rotation: 6 },
    legFront: { rotation: -12 },
    legFarHind: { rotation: 8 },
  },
  skins: { shadow: 'on' },
};

const fierce: Pose = { ...proud, skins: { ...proud.skins, eyes: 'angry' } };
const dizzy: Pose = { bones: { neck: { rotation: 8 }, head: { rotation: 6 } }, skins: { shadow: 'on', eyes: 'dizzy' } };
const merry: Pose = { ...proud, skins: { ...proud.skins, eyes: 'happy', mouth: 'open' } };
const asleep: Pose = { bones: { neck: { rotation: 7 }, head: { rotation: 7 } }, skins: { eyes: 'closed' } };

/** What is still unknown. */
const unknown = { body: '#B98D60', eyes: '#FBEBCB' };
const underWater = { body: '#2F7FA0', eyes: '#D3F3F2' };

/** Draws a figure scaled to a frame; its ink line keeps its width. */
function fitted(box: Box, frame: Box, line: number, draw: (lineWidth: number) => string): string {
  const scale = Math.min(frame.width / box.width, frame.height / box.height);
  const x = frame.x + (frame.width - box.width * scale) / 2 - box.x * scale;
  const y = frame.y + frame.height - (box.y + box.height) * scale;
  return `<g transform="translate(${n1(x)} ${n1(y)}) scale(${Math.round(scale * 1000) / 1000})">${draw(line / scale)}</g>`;
}

const margin = (width: number, height: number, edge: number): Box => ({
  x: edge,
  y: edge,
  width: width - edge * 2,
  height: height - edge * 2,
});

/** Without what is bound to such slots. */
const without = (doll: Doll, ...names: string[]): Doll => ({
  ...doll,
  slots: doll.slots.filter(({ name }) => !names.includes(name)),
});

function drawIcon(whole: Doll, glows: boolean, pose: Pose = {}): string {
  // So small, a glint would be nothing but unrest.
  const doll = without(whole, 'glint');
  return fitted(dollBox(doll, pose), margin(96, 96, glows ? 10 : 4), 2.6, (line) => drawDoll({ ...doll, line }, pose));
}

const portraitSize = { width: 256, height: 240 };
const smallPortraitSize = { width: 128, height: 120 };
/** Each level fills a little more of the same frame. */
const shareOf = (species: number, level: number) => 1 - 0.03 * (topLevel(species) - level);

function portraitFrame(k: number): Box {
  const { width, height } = margin(portraitSize.width, portraitSize.height, 9);
  return { x: 128 - (width * k) / 2, y: 231 - height * k, width: width * k, height: height * k };
}

const drawPortrait = (doll: Doll, share: number, pose = proud) =>
  fitted(dollBox(doll, pose), portraitFrame(share), 3, (line) => drawDoll({ ...doll, line }, pose));

/** Of the eyes only the lower rims: closed lids. */
function lidsOnly(doll: Doll): Doll {
  const closed = (part: Part): Part => {
    const [x, y] = circleAround(part.outline);
    const rim = move(part.outline, -x, -y).map(([u, v]): Pt => [u * 0.9, v < 0 ? -v * 0.56 : v * 0.9]);
    return { ...part, bare: false, outline: move(rim, x, y) };
  };
  const slots = doll.slots
    .filter(({ name }) => name === 'eyes')
    .map((slot) => ({ ...slot, skins: { open: slot.skins.open.map(closed) } }));
  return { ...doll, slots, line: 0 };
}

/** A dark outline that sleeps. What it wears round the neck would only hide what it is. */
function drawDark(whole: Doll, share: number, { body, eyes }: typeof unknown): string {
  const doll = without(whole, 'cape', 'worn', 'glint');
  const lids = drawShape(lidsOnly(doll), eyes, proud);
  return fitted(dollBox(doll, proud), portraitFrame(share), 3, (line) => {
    return drawShape({ ...doll, line }, body, proud) + lids;
  });
}

/** A light around a head would only make it smaller. */
const unlit = (slot: DollSlot): DollSlot => ({
  ...slot,
  skins: Object.fromEntries(
    Object.entries(slot.skins).map(([name, parts]) => [name, parts.map((part) => ({ ...part, glow: undefined }))]),
  ),
});

/** The tip of a sail rises behind the head: without it some heads are pebbles. Measured in radii of the head. */
const sail = points('-0.9 0.3, -1.15 -0.3, -0.95 -0.95, -0.45 -1.4, 0.1 -1.35, 0.45 -0.9, 0.3 0');

function sailBehind({ cover, hide }: Species, [x, y, radius]: readonly [number, number, number]): Part[] {
  if (cover !== 'sail') return [];
  const outline = sail.map(([sx, sy]): Pt => [x + sx * radius, y + sy * radius]);
  const rods = [-0.8, -0.35, 0.05].map((tip) => `M${n1(x)} ${n1(y)}L${n1(x + tip * radius)} ${n1(y - 1.25 * radius)}`);
  return [{ outline, colour: hide.accent, inside: lineOf(rods.join(''), shade(hide.accent, 0.7), radius * 0.09) }];
}

/** Made to fit a circle. */
function drawHead(doll: Doll, species: Species): string {
  const slots = doll.slots.map(unlit);
  const outline = outlinePoints({ ...doll, slots });
  const behind = sailBehind(species, circleAround(outline));
  const [x, y, radius] = circleAround([...outline, ...behind.flatMap((part) => part.outline)]);
  const scale = 33 / radius;
  const head = drawGroups([behind], 2.4 / scale) + drawDoll({ ...doll, slots, line: 2.4 / scale });
  return `<g transform="translate(${n1(36 - x * scale)} ${n1(36 - y * scale)}) scale(${Math.round(scale * 1000) / 1000})">${head}</g>`;
}

function picturesOf(species: Species, level: number): Picture[] {
  const growth = growthOf(species.id, level);
  const outfit = outfitOf(species.id, level);
  const share = shareOf(species.id, level);
  const doll = () => dressed(vornDoll(species, growth), outfit);
  const name = (kind: Parameters<typeof vornPicture>[2]) => vornPicture(species.id, level, kind);
  return [
    { name: name('icon'), width: 96, height: 96, draw: () => drawIcon(doll(), Boolean(species.hide.glow)) },
    { name: name('head'), width: 72, height: 72, draw: () => drawHead(vornBust(species, growth, outfit), species) },
    { name: name('portrait'), ...portraitSize, draw: () => drawPortrait(doll(), share) },
    { name: name('fierce'), ...smallPortraitSize, draw: () => at(drawPortrait(doll(), share, fierce), 0, 0, 0.5) },
    { name: name('dizzy'), ...smallPortraitSize, draw: () => at(drawPortrait(doll(), share, dizzy), 0, 0, 0.5) },
    { name: name('merry'), ...portraitSize, draw: () => drawPortrait(doll(), share, merry) },
    { name: name('asleep'), width: 96, height: 96, draw: () => drawIcon(doll(), Boolean(species.hide.glow), asleep) },
    { name: name('dark'), ...portraitSize, draw: () => drawDark(doll(), share, unknown), density: 1 },
    { name: name('deep'), ...portraitSize, draw: () => drawDark(doll(), share, underWater), density: 1 },
  ];
}

function eggsOf(species: Species): Picture[] {
  const name = eggPicture(species.id);
  return [
    { name, ...eggSize, draw: () => drawEgg(species) },
    { name: `${name}_top`, ...eggSize, draw: () => drawEggTop(species) },
    { name: `${name}_bottom`, ...eggSize, draw: () => drawEggBottom(species) },
  ];
}

export const creaturePictures: Picture[] = allSpecies.flatMap((species) => [
  ...Array.from({ length: topLevel(species.id) }, (_, i) => picturesOf(species, i + 1)).flat(),
  ...eggsOf(species),
]);
