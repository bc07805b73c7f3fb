import { expect, it } from 'vitest';
import { boxOf } from '../draw/doll';
import { moved } from './bones';
import { fossilPieces, pieceFit, pieceRect } from './pieces';
import { boardCell, fossilKinds, fossilSpecies, piecesOf, wholeSize } from './sizes';
import { skeletonSize, skeletonSlots } from './skeleton';

const everyFossil = fossilSpecies.flatMap((species) => fossilKinds.map((kind) => [species, kind] as const));

it.each(everyFossil)(
  'species %i, kind %i breaks into pieces that fill their cells and lie in the whole',
  (species, kind) => {
    const pieces = fossilPieces(species, kind);
    expect(pieces.length).toBe(piecesOf[kind].length);
    const whole = wholeSize[kind];
    pieces.forEach((parts, i) => {
      const { wide, high } = piecesOf[kind][i];
      const { scale, x, y } = pieceFit(pieces, kind, i + 1);
      const box = boxOf(moved(parts, x, y, scale), 3);
      expect(Math.min(box.x, box.y)).toBeGreaterThanOrEqual(0);
      expect(box.x + box.width).toBeLessThanOrEqual(wide * boardCell);
      expect(box.y + box.height).toBeLessThanOrEqual(high * boardCell);
      // A piece that nobody sees can't be found.
      expect(Math.max(box.width, box.height)).toBeGreaterThan(50);
      const place = pieceRect(species, kind, i + 1);
      expect(place.x + place.width / 2).toBeGreaterThan(0);
      expect(place.x + place.width / 2).toBeLessThan(whole.width);
      expect(place.y + place.height / 2).toBeGreaterThan(0);
      expect(place.y + place.height / 2).toBeLessThan(whole.height);
    });
  },
);

it.each(fossilSpecies)('species %i has room for a dozen slots that can be told apart', (species) => {
  const slots = skeletonSlots(species, { 1: 5, 2: 5, 3: 2 }, 72);
  const gaps = slots.flatMap((a, i) => slots.slice(i + 1).map((b) => Math.hypot(a.x - b.x, a.y - b.y)));
  expect(Math.min(...gaps)).toBeGreaterThan(64);
  for (const { x, y } of slots) {
    expect(x).toBeGreaterThanOrEqual(36);
    expect(x).toBeLessThanOrEqual(skeletonSize.width - 36);
    expect(y).toBeGreaterThanOrEqual(36);
    expect(y).toBeLessThanOrEqual(skeletonSize.height - 36);
  }
});
