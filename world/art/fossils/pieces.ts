import { anatomyOf } from '../creatures/anatomy';
import { tailTips } from '../creatures/body';
import { drawOrnament } from '../creatures/ornaments';
import { type Species, speciesOf } from '../creatures/species';
import { mix } from '../draw/colour';
import { type Box, boxOf } from '../draw/doll';
import type { Part } from '../draw/parts';
import type { Pt } from '../draw/shapes';
import { ammonite, asBone, ribcage, rod, vertebrae } from './bones';
import { boardCell, type FossilKind, piecesOf, wholeSize } from './sizes';
import { broken, skullPieces, wholeSkull } from './skull';

/** What a species has on its back, over a straight spine: plates, rods or a shell. */
function crestOfTrunk(species: Species): Part[] {
  const places = [0, 1, 2, 3, 4, 5].map((i): Pt => [(i / 5 - 0.5) * 164, -26]);
  if (species.cover === 'sail') {
    return places.map(([x, y], i) => rod(x, y, 22 + 18 * Math.sin((Math.PI * (i + 0.5)) / 6)));
  }
  const { back } = species;
  if (!back) return [];
  return places.flatMap((at) => asBone([drawOrnament({ ...back, length: 38, angle: -96 }, species.hide, at, 1)]));
}

function trunkBones(species: Species): Part[] {
  const crest = crestOfTrunk(species);
  return [...crest, ...ribcage(204, crest.length > 0 ? 78 : 94, 6)];
}
const trunkShell = (species: Species) => (species.cover === 'shell' ? [ammonite(0, 2, 46)] : []);

function trunkPieces(species: Species): Part[][] {
  const bones = trunkBones(species);
  return [true, false].map((left) => {
    const shell = trunkShell(species).map((part) => ({ ...part, outline: broken(part.outline, 0, left), corner: 2 }));
    return [...bones.filter((part) => middleX(part) < 0 === left), ...shell];
  });
}

/** The tail lies stretched out, its tip to the left. */
function tailPieces(species: Species): Part[][] {
  const line: Pt[] = [
    [168, 2],
    [70, 16],
    [-50, -8],
    [-140, -6],
  ];
  const girth = 22 + species.tail.width * 0.7;
  const bones = vertebrae(line, [girth, girth * 0.9, girth * 0.72, girth * 0.54], 11, 0.5);
  const tip = asBone(tailTips(species, [-132, -6], 180, 1));
  return [[...tip, ...bones.slice(3)], bones.slice(0, 3)];
}

const middleX = (part: Part) => {
  const box = boxOf([part], 0);
  return box.x + box.width / 2;
};

/** Once they lie in a list, bones have a breath of their creature's colour: ribs and tails look alike otherwise. */
export const tinted = (parts: readonly Part[], { hide }: Species): Part[] =>
  parts.map((part) => ({ ...part, colour: mix(part.colour, hide.base, 0.2) }));

/** The bones of a fossil by piece, all in one space. In the ground all are light and warm, unlike decoys. */
export function fossilPieces(id: number, kind: FossilKind): Part[][] {
  const species = speciesOf(id);
  const pieces = {
    1: () => skullPieces(anatomyOf(species, 3)),
    2: () => trunkPieces(species),
    3: () => tailPieces(species),
  };
  return pieces[kind]();
}

/** The same bones, found complete. */
export function wholeFossil(id: number, kind: FossilKind): Part[] {
  const species = speciesOf(id);
  const bones = {
    1: () => wholeSkull(anatomyOf(species, 3)),
    2: () => [...trunkBones(species), ...trunkShell(species)],
    3: () => tailPieces(species).flat(),
  };
  return tinted(bones[kind](), species);
}

/** Free space around a piece in its cells. */
const edge = 8;

/** All pieces of a fossil are drawn alike large: as large as the one that fills its cells most. */
function pieceScale(pieces: readonly Part[][], kind: FossilKind): number {
  const room = pieces.map((parts, i) => {
    const box = boxOf(parts, 3);
    const { wide, high } = piecesOf[kind][i];
    return Math.min((wide * boardCell - 2 * edge) / box.width, (high * boardCell - 2 * edge) / box.height);
  });
  return Math.min(...room);
}

export interface Place {
  scale: number;
  x: number;
  y: number;
}

/** So far above the lower edge of its cells a piece stands: loose sand lies before its foot. */
const foot = 26;

/** How a piece is scaled, and where it stands in its cells. */
export function pieceFit(pieces: readonly Part[][], kind: FossilKind, piece: number): Place {
  const scale = pieceScale(pieces, kind);
  const box = boxOf(pieces[piece - 1], 3);
  const { wide, high } = piecesOf[kind][piece - 1];
  return {
    scale,
    x: (wide * boardCell) / 2 - (box.x + box.width / 2) * scale,
    y: Math.max(edge, high * boardCell - foot - box.height * scale) - box.y * scale,
  };
}

/** How the whole fossil fits its picture. */
export function wholeFit(bones: readonly Part[], kind: FossilKind): Place {
  const box = boxOf(bones, 4);
  const { width, height } = wholeSize[kind];
  const scale = Math.min((width - 6) / box.width, (height - 6) / box.height);
  return { scale, x: width / 2 - (box.x + box.width / 2) * scale, y: height / 2 - (box.y + box.height / 2) * scale };
}

/** Where a piece's picture lies in the picture of its whole fossil, so that all of them together show it. */
export function pieceRect(species: number, kind: FossilKind, piece: number): Box {
  const pieces = fossilPieces(species, kind);
  const whole = wholeFit(wholeFossil(species, kind), kind);
  const own = pieceFit(pieces, kind, piece);
  const { wide, high } = piecesOf[kind][piece - 1];
  const ratio = whole.scale / own.scale;
  return {
    x: whole.x - own.x * ratio,
    y: whole.y - own.y * ratio,
    width: wide * boardCell * ratio,
    height: high * boardCell * ratio,
  };
}
