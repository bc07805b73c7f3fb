import type { EffectDef, EffectFile, EffectNodeDef } from '../format/effect';
import type { Picture } from '../format/picture';
import type { RigFile, RigSource } from '../format/rig';
import { makeAtlas } from './atlas';
import type { Drawings, Piece } from './drawings';
import type { Output } from './output';
import { usualDensity } from './packages';

type Rect = [number, number, number, number];

/** Writes rigs that share an atlas: one description each and the sheet beside them. */
export async function makeRigs(atlas: string, rigs: readonly RigSource[], drawings: Drawings, output: Output) {
  const densities = rigs.flatMap((rig) => rig.pictures.map((picture) => picture.density ?? usualDensity));
  const density = Math.max(...densities);
  const drawn = await Promise.all(
    rigs.map(async (rig) => {
      const pieces = rig.pictures.map(async (picture) => [picture.name, await drawings.draw(picture, density, true)]);
      return { rig, pieces: new Map((await Promise.all(pieces)) as [string, Piece][]) };
    }),
  );
  const all = drawn.flatMap(({ pieces }) => [...pieces.values()]);
  const address = `rig/${atlas}.png`;
  const { places } = await makeAtlas(all, drawings, output, { address: () => address, single: true });
  for (const { rig, pieces } of drawn) {
    const { pictures: _, ...def } = rig;
    const slots = cutSkins(rig, pieces, density, drawings.faults);
    const file: RigFile = { ...def, atlas: `${atlas}.png`, density, frames: {}, slots };
    for (const [name, piece] of pieces) file.frames[name] = rectOf(piece, places);
    await output.putBytes(`rig/${rig.name}.json`, JSON.stringify(file));
  }
}

/** Skins place the whole picture; the atlas holds it without its empty edges. */
function cutSkins(rig: RigSource, pieces: Map<string, Piece>, density: number, faults: string[]): RigSource['slots'] {
  return rig.slots.map((slot) => ({
    ...slot,
    skins: Object.fromEntries(
      Object.entries(slot.skins).map(([name, skin]) => {
        const piece = pieces.get(skin.frame);
        if (!piece) {
          faults.push(`rig "${rig.name}": slot "${slot.name}" shows "${skin.frame}", which it doesn't draw`);
          return [name, skin];
        }
        const unit = (skin.scale ?? 1) / density;
        return [name, { ...skin, x: skin.x + piece.left * unit, y: skin.y + piece.top * unit }];
      }),
    ),
  }));
}

const rectOf = (piece: Piece, places: Map<string, [number, number, number]>): Rect => {
  const [, x, y] = places.get(piece.key) as [number, number, number];
  return [x, y, piece.width, piece.height];
};

function picturesOf(node: EffectNodeDef): string[] {
  const own = [node.particles?.picture, node.trail?.picture].filter((name) => name !== undefined);
  return [...own, ...(node.children ?? []).flatMap(picturesOf)];
}

/** Writes all effects; they share one sheet. `find` answers a picture by name, or a placeholder. */
export async function makeEffects(
  effects: readonly EffectDef[],
  find: (picture: string, where: string) => Picture,
  drawings: Drawings,
  output: Output,
) {
  const drawn = await Promise.all(
    effects.map(async (effect) => {
      const names = [...new Set(picturesOf(effect.root))];
      const pieces = names.map(
        async (name) => [name, await drawings.draw(find(name, `effect ${effect.name}`), usualDensity, false)] as const,
      );
      return { effect, pieces: await Promise.all(pieces) };
    }),
  );
  const all = drawn.flatMap(({ pieces }) => pieces.map(([, piece]) => piece));
  const options = { address: () => 'effect/effects.png', single: true };
  const { places } = await makeAtlas(all, drawings, output, options);
  for (const { effect, pieces } of drawn) {
    const frames = Object.fromEntries(pieces.map(([name, piece]) => [name, rectOf(piece, places)]));
    const atlas = pieces.length > 0 ? { atlas: 'effects.png' } : {};
    const file: EffectFile = { ...effect, ...atlas, density: usualDensity, frames };
    await output.putBytes(`effect/${effect.name}.json`, JSON.stringify(file));
  }
}
