import { afterEach, expect, it } from 'vitest';
import { Rect } from '../../foundation/Rect';
import { setRandomSource } from '../../foundation/random';
import { SeedRandom } from '../../foundation/SeedRandom';
import { Beat } from './Beat';
import { Meadow } from './Meadow';

afterEach(() => setRandomSource());

const faceHeight = 100;
type Figure = readonly [reach: number, tall: number, cover: number];
const family: readonly Figure[] = [
  [71, 128, 128],
  [71, 128, 128],
  [85, 163, 163],
  [85, 163, 163],
  [91, 174, 174],
  [91, 174, 174],
  [105, 209, 209],
  [112, 223, 224],
];
/** Hardly taller than others' backs, and broad. */
const lowFamily: readonly Figure[] = [
  [80, 117, 117],
  [80, 117, 117],
  [92, 137, 137],
  [92, 137, 137],
  [99, 146, 146],
  [99, 146, 146],
  [110, 164, 164],
  [118, 174, 236],
];

const field = new Rect(250, 890, 464, 260);

function arrange(seed: number, figures: readonly Figure[], ...strays: Beat[]): Beat[] {
  const dice = new SeedRandom(seed);
  setRandomSource(() => dice.rand());
  const beats = [...figures.map(([reach, tall, cover]) => new Beat(reach, tall, cover)), ...strays];
  new Meadow(field, new Rect(10, 890, 240, 74), { x: 580, y: 912 }).arrange(beats);
  return beats;
}

/** Whose faces are mostly behind somebody, each told by how tall it is. */
function hiddenOn(seed: number, figures: readonly Figure[], ...strays: Beat[]): number[] {
  const beats = arrange(seed, figures, ...strays);
  const hides = (one: Beat, front: Beat) => {
    const [at, before] = [one.place!, front.place!];
    const isBehind = one.isSought === front.isSought ? at.y < before.y : front.isSought;
    const eyes = at.y - one.tall + faceHeight / 2;
    return isBehind && Math.abs(at.x - before.x) < front.reach / 2 && eyes > before.y - front.cover && eyes < before.y;
  };
  return beats.filter((one) => beats.some((front) => front !== one && hides(one, front))).map(({ tall }) => tall);
}

const seeds = Array.from({ length: 20 }, (_, i) => i + 1);

it.each([
  ['tall', family],
  ['low', lowFamily],
])('shows every face of a full habitat of %s ones', (_, figures) => {
  expect(seeds.flatMap((seed) => hiddenOn(seed, figures))).toEqual([]);
});

it('gives a lone vorn the middle of the field, not the ledge behind the sign', () => {
  for (const seed of seeds) {
    const [beat] = arrange(seed, family.slice(0, 1));
    expect(beat.place!.x).toBeGreaterThan(field.x);
    expect(beat.vornZone.width).toBeGreaterThan(150);
  }
});

it('lets a stray, which nobody may hide, stand before no grown one', () => {
  const stray = () => new Beat(119, 134, 238, true);
  expect(Math.max(0, ...seeds.flatMap((seed) => hiddenOn(seed, family, stray())))).toBeLessThan(174);
});
