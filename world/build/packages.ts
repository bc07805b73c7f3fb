import { deflateSync } from 'node:zlib';
import type { PackageFile, PictureFrame } from '../format/package';
import type { Picture } from '../format/picture';
import type { PackageDef } from '../format/screen';
import { Contents } from './asked';
import { type AtlasPlace, makeAtlas } from './atlas';
import type { Drawings, Piece } from './drawings';
import type { Output } from './output';
import { smooth } from './pictureFile';

export const usualDensity = 1.5;

/**
 * Packages whose files the game asks for by name, before any table can tell it their number: everything on one sheet, and
 * for the first of them one more for large pictures.
 */
const fixedFiles: Record<string, { large?: string }> = {
  Loader: { large: 'Loader_atlas_ji4i2.jpg' },
  ParkLevel: {},
};

/** A file of pictures, as the game's loader is told of it. */
export interface AtlasEntry {
  url: string;
  type: 'image';
  /** Of one that the game doesn't wait for when it starts. */
  size?: [number, number];
}

/** Pictures of a package that share sheets. */
interface Group {
  holds: (picture: Picture) => boolean;
  /** Large pictures keep their empty edges. */
  large: boolean;
  /** The game starts without them. */
  late?: boolean;
  address: (sheet: number) => string;
}

const sibling = (path: string, name: string) => path.slice(0, path.lastIndexOf('/') + 1) + name;
const isLarge = (picture: Picture) => Boolean(picture.large);
const isSmooth = ({ density = usualDensity, soft = density <= 0.5 }: Picture) => soft;

function groupsOf(pack: PackageDef, contents: Contents): Group[] {
  const { name, path } = pack;
  const fixed = fixedFiles[name];
  const small: Group = {
    holds: (picture) => !isLarge(picture) && (Boolean(fixed) || !isSmooth(picture)),
    large: false,
    address: (sheet) => `${path}_atlas${sheet}.png`,
  };
  if (fixed && !fixed.large) return [{ ...small, holds: () => true }];
  const large: Group = {
    holds: isLarge,
    large: true,
    address: (sheet) => (fixed?.large ? sibling(path, fixed.large) : `${path}_large${sheet}.jpg`),
  };
  const soft: Group = {
    ...small,
    holds: (picture) => !isLarge(picture) && isSmooth(picture),
    address: (sheet) => `${path}_${smooth}${sheet}.png`,
  };
  const groups = fixed ? [small, large] : [small, soft, large];
  if (!pack.first) return groups;
  const first = contents.shownBy(...pack.first);
  return [
    ...groups.map(
      (group): Group => ({
        ...group,
        holds: (picture) => first.has(picture.name) && group.holds(picture),
        address: (sheet) => group.address(sheet).replace(`${path}_`, `${path}_first_`),
      }),
    ),
    ...groups.map(
      (group): Group => ({
        ...group,
        holds: (picture) => !first.has(picture.name) && group.holds(picture),
        late: true,
      }),
    ),
  ];
}

/** So many screens make a picture a common one, such as a frame or a button. */
const many = 5;

/**
 * Pictures of one screen follow each other, and so come to lie on the same sheets: while it is open, few others need to be in
 * memory. First come those that many screens have, last those that none names.
 */
function sortByScreen(pictures: readonly Picture[], contents: Contents): Picture[] {
  const screensOf = new Map<string, number[]>();
  for (const [screen, name] of contents.screens().entries()) {
    for (const shown of contents.shownBy(name)) screensOf.set(shown, [...(screensOf.get(shown) ?? []), screen]);
  }
  const rank = ({ name }: Picture) => {
    const screens = screensOf.get(name) ?? [Number.POSITIVE_INFINITY];
    return screens.length < many ? screens[0] : -1;
  };
  return pictures.toSorted((one, other) => (rank(one) < rank(other) ? -1 : Number(rank(one) > rank(other))));
}

/** Writes a package's description and atlases; answers the atlases. */
export async function makePackage(
  pack: PackageDef,
  pictures: readonly Picture[],
  drawings: Drawings,
  output: Output,
): Promise<AtlasEntry[]> {
  const file: PackageFile = {
    name: pack.name,
    components: pack.components,
    clips: pack.clips ?? [],
    atlases: [],
    pictures: {},
  };
  const single = pack.name in fixedFiles;
  const atlases: AtlasEntry[] = [];
  const contents = new Contents(pack);
  const sorted = sortByScreen(pictures, contents);
  const drawn = await Promise.all(
    groupsOf(pack, contents).map(async (group) => ({
      ...group,
      members: await Promise.all(sorted.filter(group.holds).map((picture) => drawFor(group, picture, drawings))),
    })),
  );
  for (const { members, late, address } of drawn) {
    const pieces = members.map(({ piece }) => piece);
    // The game waits for these files also when nothing lies in them.
    if (single && pieces.length === 0) pieces.push(await drawings.draw(nothing, 1, false));
    const { sheets, places } = await makeAtlas(pieces, drawings, output, { address, single });
    for (const { picture, density, piece } of members) {
      const place = places.get(piece.key) as AtlasPlace;
      file.pictures[picture.name] = frameOf(picture, density, piece, place, atlases.length);
    }
    atlases.push(...sheets.map(({ url, size }): AtlasEntry => ({ url, type: 'image', ...(late && { size }) })));
  }
  file.atlases = atlases.map(({ url }) => url.slice(url.lastIndexOf('/') + 1));
  await output.putBytes(`${pack.path}.obj`, deflateSync(JSON.stringify(file), { level: 9 }));
  return atlases;
}

async function drawFor({ large }: Group, picture: Picture, drawings: Drawings) {
  const density = picture.density ?? usualDensity;
  // A stretched picture keeps its borders only as long as nothing is cut from them.
  const piece = await drawings.draw(picture, density, !picture.nine && !large);
  return { picture, density, piece };
}

const nothing: Picture = { name: 'nothing', width: 4, height: 4, draw: () => '' };

function frameOf(picture: Picture, density: number, piece: Piece, place: AtlasPlace, firstSheet: number): PictureFrame {
  const [sheet, x, y] = place;
  const frame: PictureFrame = {
    atlas: firstSheet + sheet,
    rect: [x, y, piece.width, piece.height],
    width: picture.width,
    height: picture.height,
    density,
  };
  if (piece.left || piece.top) frame.offset = [piece.left / density, piece.top / density];
  if (picture.nine) frame.nine = picture.nine;
  return frame;
}
