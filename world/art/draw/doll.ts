import type { BoneDef } from '../../format/rig';
import { tone } from './colour';
import { drawColours, drawGlow, drawGrown, drawInk, identity, type Matrix, type Part, place, within } from './parts';
import { blob, type Pt } from './shapes';

/** A figure in loose parts: pictures pose it, rigs move it. Feet at 0, 0, faces right. */
export interface Doll {
  /** Parents come before their children. */
  bones: readonly BoneDef[];
  /** Back to front. */
  slots: readonly DollSlot[];
  /** Width of the ink line. */
  line: number;
}

export const bone = (name: string, parent: string | undefined, x: number, y: number): BoneDef => ({
  name,
  parent,
  x,
  y,
});

export interface DollSlot {
  name: string;
  bone: string;
  /** The ink of all slots of a group lies below the colours of them all, so that joints vanish. Null: its own ink. */
  group: string | null;
  /** The skin shown at first; null shows nothing. */
  skin: string | null;
  /** Parts in the bone's space. */
  skins: Record<string, readonly Part[]>;
}

/** A slot that always shows the same. */
export const fixedSlot = (name: string, bone: string, group: string | null, parts: readonly Part[]): DollSlot => ({
  name,
  bone,
  group,
  skin: 'on',
  skins: { on: parts },
});

/**
 * The flat ellipse under a figure, on a bone "ground" that no motion moves. Hidden at first: the park and the battle lay their
 * own shadow under their figures.
 */
export const shadowSlot = (width: number): DollSlot => ({
  name: 'shadow',
  bone: 'ground',
  group: null,
  skin: null,
  skins: { on: [{ outline: blob(0, 1, width / 2, width * 0.085), colour: `${tone.groundShadow}45`, bare: true }] },
});

/** Changes of the rest pose: added to a bone's place and rotation, multiplied with its scale. */
export type BoneMove = Partial<Pick<BoneDef, 'x' | 'y' | 'rotation' | 'scaleX' | 'scaleY'>>;

export interface Pose {
  bones?: Record<string, BoneMove>;
  /** Other skins than the first ones. */
  skins?: Record<string, string | null>;
}

/** Where every bone stands in a pose. */
function boneMatrices(bones: readonly BoneDef[], moves: Record<string, BoneMove> = {}): Map<string, Matrix> {
  const matrices = new Map<string, Matrix>();
  for (const bone of bones) {
    const move = moves[bone.name] ?? {};
    const parent = bone.parent ? matrices.get(bone.parent)! : identity;
    matrices.set(
      bone.name,
      place(
        parent,
        bone.x + (move.x ?? 0),
        bone.y + (move.y ?? 0),
        (bone.rotation ?? 0) + (move.rotation ?? 0),
        (bone.scaleX ?? 1) * (move.scaleX ?? 1),
        (bone.scaleY ?? 1) * (move.scaleY ?? 1),
      ),
    );
  }
  return matrices;
}

interface PosedSlot {
  group: string | null;
  parts: Part[];
}

/** What the figure shows in a pose, back to front. */
function posedSlots(doll: Doll, pose: Pose): PosedSlot[] {
  const matrices = boneMatrices(doll.bones, pose.bones);
  return doll.slots.map((slot) => {
    const skin = pose.skins?.[slot.name] === undefined ? slot.skin : pose.skins[slot.name];
    const parts = skin === null ? [] : slot.skins[skin];
    const bone = matrices.get(slot.bone)!;
    return {
      group: slot.group,
      parts: parts.map((part) => ({ ...part, matrix: within(bone, part.matrix ?? identity) })),
    };
  });
}

const posedParts = (doll: Doll, pose: Pose) => posedSlots(doll, pose).flatMap(({ parts }) => parts);

/** Layered as rigs are: all light first, and the ink of a whole group below the first slot of it. */
export function drawDoll(doll: Doll, pose: Pose = {}): string {
  const slots = posedSlots(doll, pose);
  const inked = new Set<string>();
  const drawn = slots.map(({ group, parts }) => {
    if (group === null) return drawInk(parts, doll.line) + drawColours(parts, doll.line);
    const members = inked.has(group) ? [] : slots.filter((one) => one.group === group);
    inked.add(group);
    const ink = members.flatMap((one) => one.parts);
    return drawInk(ink, doll.line) + drawColours(parts, doll.line);
  });
  return drawGlow(posedParts(doll, pose), doll.line) + drawn.join('');
}

/** The figure as one dark shape. */
export const drawShape = (doll: Doll, colour: string, pose: Pose = {}) =>
  drawGrown(
    posedParts(doll, pose).filter((part) => !part.bare),
    doll.line,
    colour,
  );

export interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

export const pointsOf = (parts: readonly Part[]) =>
  parts.flatMap((part) => {
    const [a, b, c, d, e, f] = part.matrix ?? identity;
    return part.outline.map(([x, y]): Pt => [a * x + c * y + e, b * x + d * y + f]);
  });

/** All points on the outlines of a figure. */
export const outlinePoints = (doll: Doll, pose: Pose = {}) => pointsOf(posedParts(doll, pose));

/** What the outlines of parts cover, grown by a margin. */
export function boxOf(parts: readonly Part[], margin: number): Box {
  const points = pointsOf(parts);
  const xs = points.map(([x]) => x);
  const ys = points.map(([, y]) => y);
  const x = Math.min(...xs) - margin;
  const y = Math.min(...ys) - margin;
  return { x, y, width: Math.max(...xs) + margin - x, height: Math.max(...ys) + margin - y };
}

/** What the whole figure covers in a pose, ink line included. */
export const dollBox = (doll: Doll, pose: Pose = {}) => boxOf(posedParts(doll, pose), doll.line);
