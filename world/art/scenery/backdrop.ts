import type { Area } from '../../names';
import { light, mix, shade } from '../draw/colour';
import { nextId } from '../draw/parts';
import { curl, leaf, type Pt, points, smooth } from '../draw/shapes';
import { at, lineOf, oval, plain } from '../draw/svg';
import { fade, inside } from '../interface/surfaces';
import { type Land, lands } from './areas';
import { across, below, type Keep, pageWidth, ridge, shapes, strew, under } from './land';
import { cactus, fir, flower, goldTree, type Plant, palm, roundTree, tuft } from './plants';
import { mesa, peak } from './rocks';

/** Heights of a page, from its top. The road and the earth below it are the same in all parts of the park. */
export const heights = {
  /** Above the page the sky goes on, for the tallest phones. */
  sky: -280,
  page: 1600,
  horizon: 770,
  backFence: 824,
  meadow: 832,
  frontFence: 1232,
  road: 1228,
  earth: 1412,
};

const { horizon } = heights;
const sway = ridge(0, 13, 4, [2, 5]);
const farHill = (x: number) => horizon - 34 + sway(x);
const nearHill = ridge(horizon + 8, 8, 9, [1, 4]);
const edge = ridge(heights.meadow, 3, 21, [3, 7]);

/**
 * What a page shows at its left and at its right edge. Within a part of the park both are the same; where two parts meet,
 * one page leads over.
 */
export type Reach = readonly [left: Area, right: Area];

/** Where one part of the park ends on such a page. */
const border = pageWidth / 2;

/** Draws things that stand side by side: each part of the park keeps to its own half. */
function stand([left, right]: Reach, draw: (area: Area, keep: Keep) => string): string {
  if (left === right) return draw(left, () => true);
  return draw(left, (x) => x < border) + draw(right, (x) => x >= border);
}

/** The line along which the second part runs over the first one, in tongues, closed at the right. */
function tongues(): string {
  const line: Pt[] = [];
  for (let y = 520; y <= heights.page + 40; y += 26) {
    const wide = 22 + ((y - 520) / 1000) * 60;
    line.push([border + Math.sin(y / 38) * wide + Math.sin(y / 15 + 1) * wide * 0.35, y]);
  }
  return `${smooth(line, false)}H${pageWidth + 60}V520Z`;
}

/** Draws ground, which covers all that lies below it. */
const spread = ([left, right]: Reach, draw: (land: Land) => string): string =>
  left === right ? draw(lands[left]) : draw(lands[left]) + inside(tongues(), draw(lands[right]));

/** Woods on the hills: pale, since they are far. */
function woods(kinds: readonly Plant[], colours: readonly string[], count: number, size: number, keep: Keep): string {
  let svg = '';
  for (let i = 0; i < count; i += 1) {
    const x = (i * pageWidth) / count + ((i * 37) % 19) - 8;
    const grow = size + ((i * 29) % 10) / 80;
    const kind = kinds[(i * 3 + (i >> 2)) % kinds.length];
    const tree = at(kind(colours[i % colours.length], i), 0, farHill(x) + 22 + ((i * 53) % 12), grow);
    svg += across(x, 60, tree, keep);
  }
  return svg;
}

/** Rocks on the horizon and the woods before them. */
const outlooks: Record<Area, { rocks: (rock: string, keep: Keep) => string; woods: (keep: Keep) => string }> = {
  meadow: {
    rocks: (rock, keep) =>
      across(720, 160, at(mesa(240, 92, shade(rock, 0.1), 7), 0, horizon - 8), keep) +
      across(566, 170, at(mesa(262, 152, light(rock, 0.3), 4), 0, horizon - 22), keep) +
      across(200, 210, at(mesa(330, 116, rock, 2), 0, horizon - 10), keep),
    woods: (keep) =>
      woods([roundTree, roundTree, goldTree, roundTree, roundTree], ['#97C988', '#A3CF8C'], 17, 0.4, keep),
  },
  desert: {
    rocks: (rock, keep) =>
      across(20, 180, at(mesa(230, 96, light(rock, 0.8), 5), 0, horizon - 10), keep) +
      across(470, 200, at(mesa(300, 196, light(rock, 0.5), 4), 0, horizon - 16), keep) +
      across(650, 120, at(mesa(130, 128, rock, 8), 0, horizon - 4), keep) +
      across(228, 200, at(mesa(290, 132, rock, 2), 0, horizon - 4), keep),
    woods: (keep) => woods([palm, cactus, palm, palm, cactus], ['#A9C98C', '#9CC48A'], 9, 0.36, keep),
  },
  snow: {
    rocks: (rock, keep) =>
      across(700, 190, at(peak(270, 150, light(rock, 0.6), 3), 0, horizon), keep) +
      across(480, 240, at(peak(360, 214, rock, 2), 0, horizon), keep) +
      across(190, 220, at(peak(330, 164, light(rock, 0.4), 5), 0, horizon), keep),
    woods: (keep) => woods([fir], ['#8DB9B4', '#9BC3BC'], 17, 0.5, keep),
  },
};

/** Rounded posts with a curl on each, and two rails. A gap ends where the next one begins, also over the page's edge. */
export function fence(y: number, gap: number, colour: string, capped = false, keep?: Keep): string {
  const scale = gap / 72;
  const line = '#8B5643';
  const post: Pt[] = points('-8 4, -8.5 -34, -5 -44, 5 -44, 8.5 -34, 8 4');
  const inked = (outline: readonly Pt[], tone: string) =>
    `<path d="${smooth(outline)}" fill="${line}" stroke="${line}" stroke-width="4" stroke-linejoin="round"/>${shapes([{ outline, colour: tone, shadow: [-4, -1] }])}`;
  const rail = (from: number) =>
    `<path d="M-20 ${from}H92V${from + 9}H-20Z" fill="${colour}" stroke="${line}" stroke-width="4" paint-order="stroke"/>` +
    plain(`M-20 ${from + 6}H92V${from + 9}H-20Z`, shade(colour, 0.7));
  const cap = shapes([
    { outline: points('-10 -38, -8 -47, 0 -50, 8 -47, 10 -38, 4 -35, -3 -39'), colour: '#F6FAF7', shadow: [-2, -3] },
  ]);
  const mark = lineOf(curl(0, -32, 4.2, 1.2, 60), shade(colour, 1.4), 2);
  const piece = inked(post, light(colour, 0.5)) + mark + (capped ? cap : '');
  const count = Math.round(pageWidth / gap);
  const places = Array.from({ length: count + 1 }, (_, i) => i * gap);
  const kept = places.filter((x) => !keep || keep(x));
  return (
    kept.map((x) => at(rail(-30) + rail(-13), x, y, scale)).join('') + kept.map((x) => at(piece, x, y, scale)).join('')
  );
}

/** A spark of frost. */
const glitter = (size: number) =>
  plain(
    smooth(
      points('0 -1, 0.18 -0.18, 0.8 0, 0.18 0.18, 0 1, -0.18 0.18, -0.8 0, -0.18 -0.18').map(
        ([x, y]): Pt => [x * size, y * size],
      ),
    ),
    '#FFFFFF',
  );

/** The ground from the back fence to the road: bands as a mower leaves them, sunny patches, tufts, flowers. */
function meadow(land: Land): string {
  const seed = 3;
  const { ground } = land;
  const depth = heights.road - heights.meadow;
  const bands = Array.from({ length: 5 }, (_, i) => {
    const y = heights.meadow + depth * (i / 5) ** 1.35;
    const tone = mix(ground, i % 2 ? shade(ground, 0.3) : light(ground, 0.45), 0.45 + i * 0.07);
    return i === 0
      ? below(edge, heights.page, tone)
      : below(ridge(y, 5 + i * 2.4, seed + i, [1, 3]), heights.page, tone);
  });
  const field: [number, number] = [heights.meadow + 12, heights.road - 10];
  return (
    bands.join('') +
    strew(7, seed, field, (t, random) => oval(0, 0, 50 + random() * 60, 8 + t * 14, land.sunny, 0.28)) +
    strew(52, seed + 1, field, (t, _, i) => tuft(i % 3 ? land.tuft : light(ground, 0.8), 0.55 + t * 0.6)) +
    strew(16, seed + 2, field, (t, _, i) => {
      const colour = land.flowers[i % land.flowers.length];
      return colour ? flower(colour, 0.55 + t * 0.5) : glitter(3 + t * 5);
    })
  );
}

function road(land: Land): string {
  const top = heights.road;
  const high = heights.earth - top;
  const line = ridge(top, 2.4, 5, [2, 6]);
  const pebbles = strew(46, 5, [top + 12, heights.earth - 12], (t, _, i) => {
    const size = 8 + t * 10;
    return oval(0, 0, size, size * 0.42, land.pebbles[i % 3 ? 0 : 1], 0.8);
  });
  return (
    below((x) => line(x) - 8, heights.page, land.roadEdge) +
    below(line, heights.page, land.road) +
    below(ridge(top + high * 0.52, 4, 12, [1, 4]), heights.page, mix(land.road, land.pebbles[0], 0.4)) +
    pebbles
  );
}

const soils = ['#C58355', '#A96649', '#8A4E45', '#6B3C42'];

/** What sleeps in the earth: a shell, a spine, a bone, a footprint. */
export const finds: ((colour: string) => string)[] = [
  (colour) => lineOf(curl(0, 0, 17, 2.1, 60), colour, 6),
  (colour) => lineOf('M-24 0H24M-15 -8V8M-5 -11V11M5 -11V11M15 -8V8', colour, 5) + oval(30, 0, 8, 8, colour),
  (colour) =>
    plain(
      smooth(
        points(
          '-22 7, -15 6, 8 -13, 9 -20, 17 -21, 20 -16, 25 -12, 22 -6, 15 -6, -8 13, -9 20, -17 21, -20 16, -25 13',
        ),
      ),
      colour,
    ),
  (colour) =>
    oval(0, 5, 8, 10, colour) +
    [-30, 0, 30]
      .map((angle) => `<ellipse cy="-13" rx="4.4" ry="7" fill="${colour}" transform="rotate(${angle})"/>`)
      .join(''),
];

const asleep: readonly [find: number, x: number, depth: number, degrees: number][] = [
  [0, 76, 0.46, 10],
  [1, 250, 0.62, -12],
  [2, 470, 0.5, 20],
  [3, 655, 0.58, 12],
  [2, 150, 0.85, 40],
  [0, 560, 0.88, 0],
];

function earth(): string {
  const top = heights.earth;
  const high = heights.page - top;
  const layers = [0, 0.2, 0.48, 0.78].map((share, i) => {
    const line = ridge(top + high * share, i ? 6 : 2, 31 + i, [2, 5]);
    const lit = i ? below((x) => line(x) + 7, heights.page, mix(soils[i], soils[i - 1], 0.28)) : '';
    return below(line, heights.page, soils[i]) + lit + (i ? below((x) => line(x) + 15, heights.page, soils[i]) : '');
  });
  const crumbs = strew(40, 9, [top + 14, heights.page], (_, random, i) =>
    oval(0, 0, 3 + random() * 6, 2 + random() * 3, i % 2 ? '#E0AC78' : '#5B333B', 0.4),
  );
  const marks = asleep.map(([find, x, depth, degrees]) =>
    at(`<g opacity=".5">${finds[find]('#E8BE8C')}</g>`, x, top + high * depth, 1, degrees),
  );
  return layers.join('') + crumbs + marks.join('');
}

/** The turf that hangs over the earth. */
function lip({ lip: [face, hem] }: Land): string {
  const top = heights.earth;
  const blades = (count: number, y: number, reach: number, colours: readonly string[]) =>
    Array.from({ length: count }, (_, i) => {
      const blade = smooth(leaf(0, y, 78 + ((i * 7) % 26), reach + ((i * 13) % 9), 15, 0, 0.7));
      return across((i * pageWidth) / count, 30, plain(blade, colours[i % colours.length]));
    }).join('');
  const line = ridge(top, 3, 17, [3, 8]);
  return (
    below((x) => line(x) + 2, top + 22, '#6D4136', 0.35) +
    blades(42, top - 6, 20, [hem, mix(hem, face, 0.4)]) +
    below((x) => line(x) - 17, top - 1, hem) +
    below((x) => line(x) - 12, top + 2, face) +
    blades(30, top - 10, 15, [face])
  );
}

/** Morning sun over all that is far; it runs out before the road. */
function veil({ sun: [colour, strength] }: Land): string {
  const [run, fill] = fade(colour, colour, [strength, 0]);
  return run + plain(`M0 560H${pageWidth}V1160H0Z`, fill);
}

const sunlit = (land: Land) => meadow(land) + inside(under(edge, heights.page), veil(land));

/** Something that grows stronger or weaker from the page's left edge to its right one. */
function fading(svg: string, from: number, to: number): string {
  const id = nextId('m');
  const stop = (offset: number, share: number) =>
    `<stop offset="${offset}" stop-color="#fff" stop-opacity="${share}"/>`;
  return `<linearGradient id="${id}g">${stop(0, from)}${stop(1, to)}</linearGradient><mask id="${id}" style="mask-type:alpha"><path d="M0 ${heights.sky}H${pageWidth}V${heights.page}H0Z" fill="url(#${id}g)"/></mask><g mask="url(#${id})">${svg}</g>`;
}

/** From the rocks on the horizon to the edge of the ground; above it is clear. */
export function far(reach: Reach): string {
  const outlook =
    stand(reach, (area, keep) => outlooks[area].rocks(lands[area].rock, keep)) +
    spread(reach, ({ hills }) => below(farHill, heights.page, hills[0])) +
    stand(reach, (area, keep) => outlooks[area].woods(keep)) +
    spread(reach, ({ hills }) => below(nearHill, heights.page, hills[1])) +
    stand(reach, (area, keep) => fence(heights.backFence, pageWidth / 14, lands[area].fence, area === 'snow', keep));
  // The sun lies on the outlook, not on the clear sky around it.
  const [left, right] = reach.map((area) => veil(lands[area]));
  const sun = reach[0] === reach[1] ? left : fading(left, 1, 0) + fading(right, 0, 1);
  const [shape, mask] = [nextId('far'), nextId('m')];
  return `<g id="${shape}">${outlook}</g><mask id="${mask}" style="mask-type:alpha"><use href="#${shape}"/></mask><g mask="url(#${mask})">${sun}</g>${spread(reach, sunlit)}`;
}

/** The ground, the road, and the earth below it. */
export const near = (reach: Reach) => spread(reach, sunlit) + spread(reach, road) + earth() + spread(reach, lip);

export function sky(reach: Reach): string {
  const all = `M0 ${heights.sky}H${pageWidth}V${horizon}H0Z`;
  const air = ({ sky: [high, middle, low] }: Land) => {
    const id = nextId('sky');
    return `<linearGradient id="${id}" gradientUnits="userSpaceOnUse" x2="0" y2="${horizon}"><stop stop-color="${shade(high, 0.28)}"/><stop offset=".42" stop-color="${high}"/><stop offset=".75" stop-color="${middle}"/><stop offset="1" stop-color="${low}"/></linearGradient>${plain(all, `url(#${id})`)}`;
  };
  return reach[0] === reach[1] ? air(lands[reach[0]]) : air(lands[reach[0]]) + fading(air(lands[reach[1]]), 0, 1);
}
