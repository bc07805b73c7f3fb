import { type Anatomy, anatomyOf, edgeAt } from '../creatures/anatomy';
import { backRow, tailParts } from '../creatures/body';
import { speciesOf } from '../creatures/species';
import { type Box, boxOf, pointsOf } from '../draw/doll';
import type { Part } from '../draw/parts';
import { lerp, type Pt, pointAlong } from '../draw/shapes';
import { ammonite, asBone, fin, legBone, moved, ribcage, rod, vertebrae } from './bones';
import { type FossilKind, fossilKinds } from './sizes';
import { eyesRoom, skullBones } from './skull';

/** The standing skeleton of a grown creature, in its own measures. The neck belongs to the skull. */
function skeletonBones(species: number, hole?: string): Record<FossilKind, Part[]> {
  const anatomy = anatomyOf(speciesOf(species), 3);
  const { bodyY, neckAt, neck, tailAt, tail, headAt, headScale, legs, length, height } = anatomy;
  const neckLength = Math.hypot(...neck.points[2]);
  const joint: Pt = [neckAt[0], neckAt[1] + bodyY];
  const tip = asBone(tailParts(anatomy)).filter((part) => part.outline !== tail.outline);
  // Also the far ones, or two-legged skeletons stand on one.
  const standing = [...legs.filter((leg) => leg.far), ...legs.filter((leg) => !leg.far)].map((leg) => {
    const made = legBone(leg.x + (leg.far ? 4 : 0), leg.height + height * (leg.far ? 0.1 : 0.16), leg.width);
    return leg.far ? { ...made, colour: '#E3C9A0' } : made;
  });
  return {
    1: [
      ...moved(vertebrae(neck.points, neck.radii, Math.max(1, Math.round(neckLength / 15)), 0.38), ...joint, 1),
      ...moved(skullBones(anatomy, hole), joint[0] + headAt[0], joint[1] + headAt[1], headScale),
    ],
    2: [
      ...moved(asBone(backRow(anatomy)), 0, bodyY, 1),
      ...sailRods(anatomy),
      ...moved(ribcage(length * 0.94, height), 0, bodyY, 1),
      ...(anatomy.species.cover === 'shell' ? [ammonite(-length * 0.1, bodyY - height * 0.3, height * 0.64)] : []),
      ...(standing.length > 0 ? standing : fin(length * 0.14, bodyY + height * 0.16)),
    ],
    3: moved([...tip, ...vertebrae(tail.points, tail.radii, 7)], tailAt[0], tailAt[1] + bodyY, 1),
  };
}

/** What held up a sail. */
function sailRods({ species, body, bodyY }: Anatomy): Part[] {
  if (species.cover !== 'sail') return [];
  return Array.from({ length: 7 }, (_, i) => {
    const t = (i + 0.5) / 7;
    const [x, y] = edgeAt(body, lerp(-160, -44, t));
    return rod(x * 0.9, y * 0.8 + bodyY, 66 * Math.sin(Math.PI * (t * 0.86 + 0.09)) ** 0.8);
  });
}

/** Logical size of the pictures of whole skeletons, on which the puzzle lays its slots. */
export const skeletonSize = { width: 560, height: 420 };
const edge = 16;

/** "hollow" is the imprint in the ground, the others the bones of a kind. */
export const skeletonPicture = (species: number, which: 'hollow' | FossilKind) => `skeleton_${species}_${which}`;

/** How a skeleton is scaled and moved into its picture. */
function skeletonFit(species: number): { scale: number; x: number; y: number } {
  const box = boxOf(Object.values(skeletonBones(species)).flat(), 4);
  const scale = Math.min((skeletonSize.width - 2 * edge) / box.width, (skeletonSize.height - 2 * edge) / box.height);
  return {
    scale,
    x: skeletonSize.width / 2 - (box.x + box.width / 2) * scale,
    y: skeletonSize.height - edge - (box.y + box.height) * scale,
  };
}

/** The bones of each kind, where they lie in the picture. */
export function placedBones(species: number, hole?: string): Record<FossilKind, Part[]> {
  const { scale, x, y } = skeletonFit(species);
  const bones = skeletonBones(species, hole);
  const placed = (kind: FossilKind) => moved(bones[kind], x, y, scale);
  return { 1: placed(1), 2: placed(2), 3: placed(3) };
}

/** Where the eyes of a skeleton lie in its picture. */
export function eyesBox(species: number): Box {
  const { neckAt, headAt, headScale, bodyY } = anatomyOf(speciesOf(species), 3);
  const { scale, x, y } = skeletonFit(species);
  const grown = headScale * scale;
  return {
    x: (neckAt[0] + headAt[0]) * scale + x + eyesRoom.x * grown,
    y: (neckAt[1] + bodyY + headAt[1]) * scale + y + eyesRoom.y * grown,
    width: eyesRoom.width * grown,
    height: eyesRoom.height * grown,
  };
}

/** A place on a skeleton for one found fossil. */
export interface SkeletonSlot {
  kind: FossilKind;
  x: number;
  y: number;
}

/** Tells whether there is a bone at a place: slots that had to make room for others lie beside them. */
export function bonesOf(species: number): (place: { x: number; y: number }) => boolean {
  const outlines = Object.values(placedBones(species)).flatMap((bones) => bones.map((bone) => pointsOf([bone])));
  return ({ x, y }) =>
    outlines.some((outline) => {
      const edgesAtTheRight = outline.filter(([ax, ay], i) => {
        const [bx, by] = outline.at(i - 1)!;
        return ay > y !== by > y && x < ax + ((y - ay) / (by - ay)) * (bx - ax);
      });
      return edgesAtTheRight.length % 2 === 1;
    });
}

/** Lines along which the slots of each kind lie, from the first slot on: from the head down, along the ribs, down the tail. */
function slotLines(species: number): Record<FossilKind, Pt[]> {
  const { neckAt, neck, headAt, headScale, tailAt, tail, bodyY, length, height } = anatomyOf(speciesOf(species), 3);
  // Behind the eyes.
  const skull: Pt = [headAt[0] - 27 * headScale, headAt[1] + 3];
  const { scale, x, y } = skeletonFit(species);
  const place = (points: readonly Pt[], [ax, ay]: Pt) =>
    points.map(([px, py]): Pt => [(px + ax) * scale + x, (py + ay + bodyY) * scale + y]);
  const ribs: Pt[] = [
    [length * 0.2, height * 0.04],
    [0, 0],
    [-length * 0.26, height * 0.04],
  ];
  return {
    1: place([skull, neck.points[1], [0, 0]], neckAt),
    2: place(ribs, [0, 0]),
    3: place(tail.points.slice(1), tailAt),
  };
}

/** Where a kind's only slot lies on its line: on the head, amid the ribs, near the tail's root. */
const onlySlot: Record<FossilKind, number> = { 1: 0, 2: 0.5, 3: 0.3 };

/** Pushes places apart until none overlap, and keeps them inside the picture. */
function spread(slots: SkeletonSlot[], size: number): void {
  const inside = (value: number, most: number) => Math.min(most - size / 2, Math.max(size / 2, value));
  for (let round = 0; round < 300; round += 1) {
    slots.forEach((a, i) => {
      for (const b of slots.slice(i + 1)) {
        // Never exactly on top of each other, or there is no way apart.
        const [dx, dy] = [b.x - a.x + 0.1, b.y - a.y + 0.07];
        const distance = Math.hypot(dx, dy);
        const push = Math.max(0, size - distance) / 2 / distance;
        a.x -= dx * push;
        a.y -= dy * push;
        b.x += dx * push;
        b.y += dy * push;
      }
    });
    for (const slot of slots) {
      slot.x = inside(slot.x, skeletonSize.width);
      slot.y = inside(slot.y, skeletonSize.height);
    }
  }
}

/** Middles of the slots of a skeleton, `counts` of each kind, so that round slots of a size don't overlap. */
export function skeletonSlots(species: number, counts: Record<FossilKind, number>, size = 72): SkeletonSlot[] {
  const lines = slotLines(species);
  const slots = fossilKinds.flatMap((kind) =>
    Array.from({ length: counts[kind] }, (_, i): SkeletonSlot => {
      const [x, y] = pointAlong(lines[kind], counts[kind] > 1 ? i / (counts[kind] - 1) : onlySlot[kind]);
      return { kind, x, y };
    }),
  );
  spread(slots, size);
  return slots.map(({ kind, x, y }) => ({ kind, x: Math.round(x), y: Math.round(y) }));
}
