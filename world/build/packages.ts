import { deflateSync } from 'node:zlib';
import type { PackageFile, PictureFrame } from '../format/package';
import type { Picture } from '../format/picture';
import type { PackageDef } from '../format/screen';
import { type AtlasPlace, makeAtlas } from './atlas';
import type { Drawings, Piece } from './drawings';
import type { Output } from './output';

export const usualDensity = 1.5;

/**
 * Packages whose files the game asks for by name, before any table can tell it their number: everything on one sheet, and
 * for the first of them one more for large pictures.
 */
const fixedFiles: Record<string, { large?: string }> = {
  Loader: { large: 'Loader_atlas_ji4i2.jpg' },
  ParkLevel: {},
};

/** Writes a package's description and atlases; answers the addresses of the atlases. */
export async function makePackage(
  pack: PackageDef,
  pictures: readonly Picture[],
  drawings: Drawings,
  output: Output,
): Promise<string[]> {
  const folder = pack.path.slice(0, pack.path.lastIndexOf('/') + 1);
  const fixed = fixedFiles[pack.name];
  const apart = (picture: Picture) => Boolean(picture.large) && (!fixed || Boolean(fixed.large));
  const drawn = await Promise.all(
    pictures.map(async (picture) => {
      const density = picture.density ?? usualDensity;
      // A stretched picture keeps its borders only as long as nothing is cut from them.
      const piece = await drawings.draw(picture, density, !picture.nine && !apart(picture));
      return { picture, density, piece };
    }),
  );
  const ground = drawn.filter(({ picture }) => !apart(picture)).map(({ piece }) => piece);
  const large = drawn.filter(({ picture }) => apart(picture)).map(({ piece }) => piece);
  // The game waits for these files also when nothing lies in them.
  if (fixed && ground.length === 0) ground.push(await drawings.draw(nothing, 1, false));
  if (fixed?.large && large.length === 0) large.push(await drawings.draw(nothing, 1, false));

  const small = await makeAtlas(ground, drawings, output, {
    address: (sheet) => `${pack.path}_atlas${sheet}.png`,
    single: Boolean(fixed),
  });
  const big = await makeAtlas(large, drawings, output, {
    address: (sheet) => (fixed?.large ? folder + fixed.large : `${pack.path}_large${sheet}.jpg`),
    single: Boolean(fixed),
  });

  const file: PackageFile = {
    name: pack.name,
    components: pack.components,
    clips: pack.clips ?? [],
    atlases: [...small.sheets, ...big.sheets].map((address) => address.slice(folder.length)),
    pictures: {},
  };
  for (const { picture, density, piece } of drawn) {
    const atlas = apart(picture) ? big : small;
    const place = atlas.places.get(piece.key) as AtlasPlace;
    file.pictures[picture.name] = frameOf(picture, density, piece, place, atlas === big ? small.sheets.length : 0);
  }
  await output.putBytes(`${pack.path}.obj`, deflateSync(JSON.stringify(file), { level: 9 }));
  return [...small.sheets, ...big.sheets];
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
