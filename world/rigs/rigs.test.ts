import { describe, expect, it } from 'vitest';
import { type Action, Skeleton } from '../../src/engine/rig/Skeleton';
import type { RigSource } from '../format/rig';
import { rigs } from './index';

const loops = /^(idle|walk|cheer|talk|sleep|catch)(_b)?$/;

const load = (source: RigSource) =>
  new Skeleton({
    ...source,
    density: 1,
    frames: Object.fromEntries(source.pictures.map(({ name, width, height }) => [name, [0, 0, width, height]])),
  });

function poseAt(skeleton: Skeleton, action: Action, time: number): number[] {
  skeleton.pose(action, time);
  return [...skeleton.matrices].map((value) => Math.round(value * 10) / 10);
}

/** How far below the ground line the lowest foot stands. */
function lowestFoot(skeleton: Skeleton, source: RigSource): number {
  const feet = skeleton.slots.flatMap(({ name, matrix }, i) => {
    const skin = skeleton.skins[i];
    const frame = source.pictures.find((picture) => picture.name === skin?.frame);
    if (!/^leg/.test(name) || !skin || !frame) return [];
    const [, b, , d, , y] = skeleton.matrices.subarray(matrix, matrix + 6);
    // The middle of the sole; a frame's corners are empty.
    return [b * (skin.x + frame.width / 2) + d * (skin.y + frame.height) + y];
  });
  return Math.max(...feet);
}

describe.each(rigs.map((rig) => [rig.name, rig.make] as const))('%s', (_, make) => {
  const source = make();
  const skeleton = load(source);

  it('moves only bones and slots that it has, and shows only skins and frames that are drawn', () => {
    const bones = new Set(source.bones.map((bone) => bone.name));
    const slots = new Map(source.slots.map((slot) => [slot.name, slot]));
    const frames = new Set(source.pictures.map((picture) => picture.name));
    const wrong = source.actions.flatMap(({ name, seconds, tracks }) =>
      tracks
        .filter(({ bone, slot, prop, keys }) => {
          const late = keys.some(([at], i) => at > seconds + 0.001 || at < (keys[i - 1]?.[0] ?? 0));
          const skins = prop === 'skin' ? keys.map(([, value]) => value as string | null) : [];
          const unknown = skins.some((skin) => skin !== null && !slots.get(slot ?? '')?.skins[skin]);
          return late || unknown || (bone && !bones.has(bone)) || (slot && !slots.has(slot));
        })
        .map((track) => `${name}: ${track.bone ?? track.slot} ${track.prop}`),
    );
    const undrawn = source.slots.flatMap((slot) => Object.values(slot.skins)).filter((skin) => !frames.has(skin.frame));
    expect([wrong, undrawn]).toEqual([[], []]);
    expect(frames.size).toBe(source.pictures.length);
  });

  it('ends every loop where it began', () => {
    for (const action of skeleton.actions.filter((one) => loops.test(one.name))) {
      expect([action.name, poseAt(skeleton, action, action.seconds)]).toEqual([
        action.name,
        poseAt(skeleton, action, 0),
      ]);
    }
  });

  it('stands and walks on the ground', () => {
    if (!source.slots.some((slot) => /^leg/.test(slot.name))) return;
    for (const action of skeleton.actions.filter((one) => /^(idle|walk)/.test(one.name))) {
      for (let i = 0; i < 8; i += 1) {
        skeleton.pose(action, (action.seconds * i) / 8);
        const foot = lowestFoot(skeleton, source);
        expect(foot, `${action.name} at ${i}/8`).toBeGreaterThan(-4);
        expect(foot, `${action.name} at ${i}/8`).toBeLessThan(12);
      }
    }
  });
});
