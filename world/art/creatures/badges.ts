import type { Picture } from '../../format/picture';
import { levelBadge, type Outfit, outfitOf, speciesIds, topLevel } from '../../names';
import { light, tone } from '../draw/colour';
import { roundRect } from '../draw/shapes';
import { at, plain } from '../draw/svg';
import { digit } from '../icons/digits';
import { inked, inside } from '../interface/surfaces';
import { outfitTone } from './clothes';

const pebble = roundRect(3, 9, 36, 36, 15);
const tips = 'M8 14L6 3L14 8L21 1L28 8L36 3L34 14Z';

/** A level's number on the colour of what is worn then; who wears a crown has one here, too. */
const drawBadge = (level: number, outfit: Outfit | null) =>
  (outfit === 'crown' ? inked(tips, '#FFD34D', 2.6) : '') +
  inked(pebble, outfit ? outfitTone[outfit] : '#B98A5E', 3) +
  inside(pebble, plain('M0 0H42V24Q21 30 0 24Z', light(outfit ? outfitTone[outfit] : '#B98A5E', 1.1), 0.8)) +
  at(digit(String(level), '#fff', tone.ink), level === 1 ? 10 : 8.4, 10.6, 0.6);

/** By their names, since most species share them. */
const badges = new Map(
  speciesIds.flatMap((species) =>
    Array.from({ length: topLevel(species) }, (_, i): [string, () => string] => [
      levelBadge(species, i + 1),
      () => drawBadge(i + 1, outfitOf(species, i + 1)),
    ]),
  ),
);

export const badgePictures: Picture[] = [...badges].map(([name, draw]) => ({ name, width: 42, height: 48, draw }));
