import { join } from 'node:path';
import type { EffectDef } from '../format/effect';
import { fileDensity, type Picture } from '../format/picture';
import type { RigSource } from '../format/rig';
import type { PackageDef } from '../format/screen';
import type { SoundDef } from '../format/sound';
import { askedByScreens, askedByTables, type Wish } from './asked';
import { Drawings, placeholder } from './drawings';
import { makeEffects, makeRigs } from './figures';
import { writeSettings, writeTables, writeVersions } from './lists';
import type { Output } from './output';
import { makePackage } from './packages';
import { putPicture } from './pictureFile';
import { makeSounds } from './sounds';

/** All that the world consists of. */
export interface World {
  pictures: readonly Picture[];
  packages: readonly PackageDef[];
  rigs: readonly { name: string; make: () => RigSource }[];
  effects: readonly EffectDef[];
  sounds: readonly SoundDef[];
  /** Changes when a sound may sound different. */
  soundState: string;
  config: Record<string, unknown>;
  /** Writes the font files. */
  makeFonts: (output: Output) => Promise<void>;
}

/** Makes the files that the game loads; answers what is asked for and missing, one line each. */
export async function makeWorld(world: World, folder: string, output: Output, byCode: Wish[] = []): Promise<string[]> {
  const drawings = new Drawings(join(folder, 'drawings'));
  const stopTelling = tellProgress(drawings, output);
  try {
    return await makeFiles(world, drawings, output, byCode);
  } finally {
    stopTelling();
  }
}

async function makeFiles(world: World, drawings: Drawings, output: Output, byCode: Wish[]): Promise<string[]> {
  const missing = new Missing();
  const byName = new Map<string, Picture>();
  for (const picture of world.pictures) {
    if (byName.has(picture.name)) drawings.faults.push(`two pictures are called "${picture.name}"`);
    byName.set(picture.name, picture);
  }
  const wishes = [...askedByScreens(world.packages), ...askedByTables(world.config), ...byCode];

  const find = (name: string, where: string): Picture => {
    const picture = byName.get(name);
    if (!picture) missing.add(`picture "${name}"`, where);
    return picture ?? placeholder(name);
  };

  // Other threads make these, while this one writes the SVG of every picture.
  const beside = [makeSounds(world.sounds, world.soundState, output), world.makeFonts(output)];
  const shown = sortIntoPackages(world.packages, wishes, byName, find, missing);
  const packing = world.packages.map(async (pack) => {
    const own = [...(shown.get(pack.name)?.values() ?? [])];
    return { path: pack.path, atlases: await makePackage(pack, own, drawings, output) };
  });
  const byAtlas = new Map<string, RigSource[]>();
  for (const rig of world.rigs) {
    const source = rig.make();
    byAtlas.set(source.atlas, [...(byAtlas.get(source.atlas) ?? []), source]);
    const outfits = new Set(source.slots.flatMap(({ skins }) => Object.keys(skins)));
    for (const { name, outfit, where } of wishes) {
      if (outfit && name === `rig/${rig.name}` && !outfits.has(outfit)) missing.add(`${name}#${outfit}`, where);
    }
  }
  const [written] = await Promise.all([
    Promise.all(packing),
    ...[...byAtlas].map(([atlas, group]) => makeRigs(atlas, group, drawings, output)),
    makeEffects(world.effects, find, drawings, output),
    ...Array.from(filePictures(wishes, byName), ([address, picture]) => makeFile(address, picture, drawings, output)),
    ...beside,
  ]);
  await writeTables(world.config, written, output);
  await writeSettings(output);
  await standInForFiles(wishes, drawings, output, missing);
  await writeVersions(output);
  await drawings.save();
  return [...drawings.faults, ...missing.lines()];
}

/** The first build takes long: whoever waits at a terminal sees how far it is. */
function tellProgress(drawings: Drawings, output: Output): () => void {
  const { stdout } = process;
  if (!stdout.isTTY) return () => {};
  const timer = setInterval(() => {
    stdout.write(`\r  ${drawings.drawn} of ${drawings.wanted} pictures drawn, ${output.written.length} files made`);
  }, 500);
  return () => {
    clearInterval(timer);
    stdout.write('\r\x1b[K');
  };
}

/** Gathers what is missing, with the places that ask for it. */
class Missing {
  private readonly _places = new Map<string, string[]>();

  add(what: string, where: string): void {
    this._places.set(what, [...(this._places.get(what) ?? []), where]);
  }

  lines(): string[] {
    return Array.from(this._places, ([what, [first, ...others]]) => {
      const more = others.length > 0 ? ` and ${others.length} more` : '';
      return `${what} is missing, asked for by ${first}${more}`;
    });
  }
}

/** Which pictures lie in the atlas of which package. */
function sortIntoPackages(
  packages: readonly PackageDef[],
  wishes: Wish[],
  byName: Map<string, Picture>,
  find: (name: string, where: string) => Picture,
  missing: Missing,
): Map<string, Map<string, Picture>> {
  const made = new Map(
    packages.map((pack) => [pack.name, new Set([...pack.components, ...(pack.clips ?? [])].map(({ name }) => name))]),
  );
  const shown = new Map<string, Map<string, Picture>>(packages.map((pack) => [pack.name, new Map()]));
  for (const { kind, package: pack, name, where } of wishes) {
    if (kind === 'file') continue;
    const own = made.get(pack);
    if (!own) missing.add(`package "${pack}"`, where);
    else if (kind !== 'picture' && own.has(name)) continue;
    else if (kind === 'picture' || byName.has(name)) shown.get(pack)?.set(name, find(name, where));
    else {
      missing.add(`ui://${pack}/${name}`, where);
      shown.get(pack)?.set(name, placeholder(name));
    }
  }
  return shown;
}

/** The pictures that the game loads as files of their own, by address. */
function filePictures(wishes: Wish[], byName: Map<string, Picture>): Map<string, Picture> {
  const files = new Map<string, Picture>();
  for (const picture of byName.values()) if (picture.file) files.set(picture.file, picture);
  for (const { kind, name: address } of wishes) {
    const picture = kind === 'file' ? byName.get(/^img\/(.+)\.png$/.exec(address)?.[1] ?? '') : undefined;
    if (picture && !files.has(address)) files.set(address, picture);
  }
  return files;
}

async function makeFile(address: string, picture: Picture, drawings: Drawings, output: Output): Promise<void> {
  const piece = await drawings.draw(picture, address.endsWith('.webp') ? 1 : fileDensity, false);
  await putPicture(address, piece, piece.key, () => drawings.pixels(piece), output);
}

/** Names the files that somebody asks for and nothing has made, and puts placeholders in the places of pictures. */
async function standInForFiles(wishes: Wish[], drawings: Drawings, output: Output, missing: Missing): Promise<void> {
  const absent = wishes.filter(
    ({ kind, name }) => kind === 'file' && !['', '.json', '.wav'].some((ending) => output.has(name + ending)),
  );
  for (const { name, where } of absent) missing.add(name, where);
  const pictures = new Set(absent.map(({ name }) => name).filter((name) => /\.(png|jpg)$/.test(name)));
  await Promise.all(Array.from(pictures, (name) => makeFile(name, placeholder(name), drawings, output)));
}
