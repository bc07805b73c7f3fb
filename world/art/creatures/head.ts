import { light, mix, tone } from '../draw/colour';
import type { Part } from '../draw/parts';
import { blob, n1, type Pt, rad, smooth } from '../draw/shapes';
import { oval, plain } from '../draw/svg';
import type { Anatomy } from './anatomy';
import { drawOrnament } from './ornaments';
import { headMarks } from './pattern';

/** Muzzle or beak, in the colour of belly or horn. */
function snout({ species, muzzle }: Anatomy): string {
  const [x, y] = muzzle;
  const { hide, head } = species;
  const outline = head.beak ? blob(x * 1.02, y, Math.hypot(x, y) * 0.27, 24) : blob(x * 0.74, y * 0.95 + 13, 33, 19);
  return plain(smooth(outline), head.beak ? (hide.horn ?? '#FFE9C4') : hide.belly);
}

/** The bare head with cheek and nostrils; eyes and mouth are put on top. */
export function headPart(anatomy: Anatomy): Part {
  const { species, muzzle } = anatomy;
  const [x, y] = muzzle;
  const cheek = oval(-5, 18, 8, 5.2, mix(species.hide.base, '#FF6A5E', 0.55));
  const nostrils =
    oval(x * 0.83, y * 0.78 - 6, 2.2, 3, tone.ink, 0.75) + oval(x * 0.97, y * 0.8 - 7, 1.8, 2.6, tone.ink, 0.75);
  return {
    outline: anatomy.head,
    colour: species.hide.base,
    inside: snout(anatomy) + headMarks(anatomy),
    over: cheek + nostrils,
    shadow: [-3, -7],
    light: [3, 5],
    soft: 0.42,
  };
}

/** A scalloped frill with light dots along its rim. */
function frill({ species, factors }: Anatomy): Part {
  const { accent, belly } = species.hide;
  const lobes = 9;
  const radius = 40 + 27 * (factors.ornament * 1.2 - 0.2);
  const outline = Array.from({ length: lobes * 4 }, (_, i): Pt => {
    const angle = (i / (lobes * 4)) * 360;
    const wave = 1 + 0.07 * Math.cos(rad(angle * lobes));
    const low = 1 - 0.3 * Math.max(0, Math.sin(rad(angle - 20)));
    return [-15 + Math.cos(rad(angle)) * radius * wave * 0.92 * low, -13 + Math.sin(rad(angle)) * radius * wave * low];
  });
  const dots = Array.from({ length: lobes }, (_, i) => (i / lobes) * 360)
    .filter((angle) => angle <= 30 || angle >= 140)
    .map((angle) => {
      const r = n1(5 * factors.ornament + 0.6);
      return oval(-15 + Math.cos(rad(angle)) * radius * 0.77, -13 + Math.sin(rad(angle)) * radius * 0.83, r, r, belly);
    });
  return { outline, colour: accent, inside: dots.join(''), shadow: [-4, -8], light: [4, 5] };
}

/** The ornaments behind the head, or those that grow on its near side. */
export function crestParts(anatomy: Anatomy, front: boolean): Part[] {
  const { species, factors } = anatomy;
  const crest = (species.crest ?? []).filter((one) => Boolean(one.front) === front);
  const parts = crest.map((one) => ({
    ...drawOrnament(one, species.hide, [one.x, one.y], factors.ornament),
    ...(front && { soft: 0.4 }),
  }));
  return species.frill && !front ? [frill(anatomy), ...parts] : parts;
}

/** Holy species carry a gem between the eyes. */
export function gemPart({ species }: Anatomy): Part[] {
  if (!species.hide.glow) return [];
  const gem = drawOrnament(
    { shape: 'gem', length: 17, angle: -84 },
    { ...species.hide, glow: undefined, accent: light(species.hide.accent, 0.6) },
    [20, -17],
    1,
  );
  return [{ ...gem, soft: 0.85 }];
}
