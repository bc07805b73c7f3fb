import type { Picture } from '../../format/picture';
import { fossilPicture, fragmentPicture } from '../../names';
import { anatomyOf } from '../creatures/anatomy';
import { speciesOf } from '../creatures/species';
import { tone } from '../draw/colour';
import { type Box, boxOf } from '../draw/doll';
import { drawColours, drawGroups, drawGrown, type Part } from '../draw/parts';
import { moved } from './bones';
import { fossilPieces, type Place, pieceFit, tinted, wholeFit, wholeFossil } from './pieces';
import {
  boardCell,
  type FossilKind,
  fossilId,
  fossilKinds,
  fossilSpecies,
  fragmentId,
  piecesOf,
  wholeSize,
} from './sizes';
import { placedBones, skeletonPicture, skeletonSize } from './skeleton';
import { eyesRoom, skullBones, wakingEyes } from './skull';

/** A skeleton's imprint in the soil. */
const hollow = '#9C6547';
/** The bones within it, so that ribs and jaws can be told apart. */
const pressed = '#BE885F';
const socket = '#875641';
/** The imprint's far edge catches the sun. */
const sunlit = '#FBE7C1';
const buried = '#A26C52';

const placed = (parts: readonly Part[], { scale, x, y }: Place) => moved(parts, x, y, scale);
const draw = (parts: readonly Part[], line: number) => drawGroups([parts], line);

function drawWhole(species: number, kind: FossilKind): string {
  const bones = wholeFossil(species, kind);
  return draw(placed(bones, wholeFit(bones, kind)), 3);
}

/** A decoy has the shape of the piece, but it's plain grey stone. */
const asStone = (parts: readonly Part[]): Part[] =>
  parts.map((part) => ({ ...part, colour: '#A19EA4', over: undefined, inside: undefined }));

function drawPiece(species: number, kind: FossilKind, piece: number, real: boolean): string {
  const pieces = fossilPieces(species, kind);
  const parts = placed(pieces[piece - 1], pieceFit(pieces, kind, piece));
  return draw(real ? parts : asStone(parts), 3.6);
}

/** Bones filling a frame, in their own colours or as a plain shape. */
function drawFitted(parts: readonly Part[], frame: Box, colour?: string): string {
  const box = boxOf(parts, 3);
  const scale = Math.min(frame.width / box.width, frame.height / box.height);
  const x = frame.x + frame.width / 2 - (box.x + box.width / 2) * scale;
  const y = frame.y + frame.height / 2 - (box.y + box.height / 2) * scale;
  const fitted = moved(parts, x, y, scale);
  return colour ? drawGrown(fitted, 2.4, colour) : draw(fitted, 2.6);
}

const head = { width: 72, height: 72 };

/** A round plate of soil that shows the fossil; buried, both are dark. */
function drawHead(species: number, kind: FossilKind, known: boolean): string {
  const soil = known ? ['#E7B57C', '#D99F66'] : [buried, '#935E48'];
  const plate = `<circle cx="36" cy="36" r="32.5" fill="${soil[0]}" stroke="${tone.ink}" stroke-width="3.4"/><path d="M6.3 44q15 -7 29.7 -2t29.7 2A30.8 30.8 0 0 1 6.3 44Z" fill="${soil[1]}"/>`;
  // Small as it is, it shows only the telling part.
  const own = speciesOf(species);
  const bones = tinted(kind === 1 ? skullBones(anatomyOf(own, 3)) : fossilPieces(species, kind)[1], own);
  const inset = 11;
  const frame = { x: inset, y: inset, width: head.width - 2 * inset, height: head.height - 2 * inset };
  if (known) return plate + drawFitted(bones, frame);
  // An imprint: dark, but with eyes and nose, so that a skull is known as one.
  const shown = kind === 1 ? skullBones(anatomyOf(speciesOf(species), 3), '#4A2A33') : bones;
  const box = boxOf(shown, 3);
  const scale = Math.min(frame.width / box.width, frame.height / box.height) * 1.12;
  const x = frame.x + frame.width / 2 - (box.x + box.width / 2) * scale;
  const y = frame.y + frame.height / 2 - (box.y + box.height / 2) * scale;
  const fitted = moved(shown, x, y, scale);
  const imprint = fitted.map(
    (part): Part => ({ ...part, colour: '#E2BC8F', shadow: undefined, inside: undefined, soft: 0.35 }),
  );
  return plate + drawGrown(fitted, 1.6, '#4F2F34') + drawColours(imprint, 1);
}

const list = { width: 128, height: 112 };
const listFrame = { x: 4, y: 4, width: 120, height: 104 };

function fossilPicturesOf(species: number, kind: FossilKind): Picture[] {
  const id = fossilId(species, kind);
  const pieces = piecesOf[kind].flatMap(({ wide, high }, i) =>
    (['real', 'fake'] as const).map((which) => ({
      name: fragmentPicture(fragmentId(id, i + 1), which),
      width: wide * boardCell,
      height: high * boardCell,
      draw: () => drawPiece(species, kind, i + 1, which === 'real'),
    })),
  );
  return [
    { name: fossilPicture(id, 'whole'), ...wholeSize[kind], draw: () => drawWhole(species, kind) },
    { name: fossilPicture(id, 'head'), ...head, draw: () => drawHead(species, kind, true) },
    { name: fossilPicture(id, 'dark'), ...head, draw: () => drawHead(species, kind, false) },
    {
      name: `fossil_${id}_owned`,
      file: `fossil/${id}p.png`,
      ...list,
      draw: () => drawFitted(wholeFossil(species, kind), listFrame),
    },
    {
      name: `fossil_${id}_missing`,
      file: `fossil/${id}i.png`,
      ...list,
      draw: () => drawFitted(wholeFossil(species, kind), listFrame, '#C9A67E'),
    },
    ...pieces,
  ];
}

function drawImprint(species: number): string {
  const bones = placedBones(species, socket);
  const parts = [...bones[3], ...bones[2], ...bones[1]];
  const imprint = parts.map(
    (part): Part => ({ ...part, colour: pressed, shadow: undefined, inside: undefined, soft: 0 }),
  );
  return drawGrown(moved(parts, 2, 4, 1), 3, sunlit) + drawGrown(parts, 3, hollow) + drawColours(imprint, 0);
}

/** What the skeleton's bones of a kind cover, their line included. */
export const bonesBox = (species: number, kind: FossilKind) => boxOf(placedBones(species)[kind], 8);

function drawBones(species: number, kind: FossilKind): string {
  const { x, y } = bonesBox(species, kind);
  return draw(tinted(moved(placedBones(species)[kind], -x, -y, 1), speciesOf(species)), 3.6);
}

/** Where a bone is missing: a dent in the imprint. */
const missing = () =>
  `<circle cx="11" cy="12.4" r="8" fill="${sunlit}"/><circle cx="11" cy="11" r="8" fill="${hollow}"/>`;

const picturesOf = (species: number): Picture[] => [
  ...fossilKinds.flatMap((kind) => fossilPicturesOf(species, kind)),
  // An imprint has nothing fine in it.
  { name: skeletonPicture(species, 'hollow'), ...skeletonSize, density: 1, draw: () => drawImprint(species) },
  ...fossilKinds.map((kind) => {
    const { width, height } = bonesBox(species, kind);
    return { name: skeletonPicture(species, kind), width, height, draw: () => drawBones(species, kind) };
  }),
];

export const fossilPictures: Picture[] = [
  { name: 'bone_place', width: 22, height: 22, draw: missing },
  { name: 'bone_eyes', width: eyesRoom.width, height: eyesRoom.height, density: 4, draw: wakingEyes },
  ...fossilSpecies.flatMap(picturesOf),
];
