/*
 * Draws the surfaces that popups, lists and pages lie on, as strings of SVG. A typical one is
 * stacked from the back: shadow or edge first, then the face, then layers and light lines clipped
 * to the outline of the face. The numbers under nine are the margins that stay whole when a
 * picture is stretched, so corners, curls and foot layers have to fit within them. The sleeping
 * skeleton and the buried finds are shared with the loading scene, so a change to either shows
 * here too.
 */
import type { Picture } from '../../format/picture';
import { light, mix, shade, tone } from '../draw/colour';
import { curl, layer, n1, type Pt, roundRect, straight } from '../draw/shapes';
import { at, lineOf, plain } from '../draw/svg';
import { finds } from '../scenery/backdrop';
import { sleeper } from './loading';
import { fade, inked, inkLine, inside, layersAtFoot } from './surfaces';

/** The tablet that every popup stands on: clay lip, old layers at its foot, its shadow below. */
function panel(width: number, height: number, foot: number): string {
  const w = width - inkLine * 2;
  // The extra 10 are kept free below the tablet, where its shadow shows.
  const h = height - inkLine * 2 - 10;
  const outer = roundRect(inkLine, inkLine, w, h, 36);
  const layers = [
    mix(tone.cream, tone.cream2, 0.75),
    mix(tone.cream2, tone.sand, 0.35),
    mix(tone.cream2, tone.sand, 0.75),
  ];
  // The cream face ends 12 above the clay one, and that strip is the lip. The white line is 5 wide
  // and its path lies 2.5 inside the face, so it runs along the edge without being cut.
  return (
    plain(roundRect(0, 10, width, height - 10, 40), tone.ink, 0.35) +
    inked(outer, tone.clay) +
    inside(
      roundRect(inkLine, inkLine, w, h - 12, 36),
      plain(`M0 0H${width}V${height}H0Z`, tone.cream) +
        layersAtFoot(width, inkLine + h - 12, foot, layers) +
        lineOf(roundRect(inkLine + 2.5, inkLine + 2.5, w - 5, h - 17, 33.5), '#fff', 5),
    )
  );
}

/** The title's band: waved lower edge, tails folded back, a gold curl at each end. */
function ribbon(width: number, colour: string): string {
  const [left, right] = [48, width - 48];
  const [top, bottom] = [16, 92];
  const folded = shade(colour, 1.15);
  const deep = shade(colour, 2.4);
  // Listed from right to left, since the path of the band has just run along the top from left to
  // right. The cosine is 0 at both ends and adds 6 in the middle: at width 400 the edge goes from
  // y 90 at the right end to about 96 at x 200, with the ripple of the sine on top.
  const wave: Pt[] = Array.from({ length: 25 }, (_, i) => [
    right - ((right - left) * i) / 24,
    bottom + Math.sin(i * 1.05) * 3.4 + Math.cos((i / 24 - 0.5) * Math.PI) * 6 - 2,
  ]);
  const band = `M${left} ${top}Q${width / 2} ${top - 12} ${right} ${top}L${wave.map((p) => p.map(n1).join(' ')).join('L')}Z`;
  // Side mirrors the x offsets, so both ends share one shape. The cloth starts 26 inside the band,
  // which is painted over it later, and the dark fold joins the lower corner of the band to the
  // tail hanging 18 further down.
  const tail = (side: 1 | -1) => {
    const x = side > 0 ? right : left;
    const cloth: Pt[] = [
      [x - side * 26, top + 18],
      [x + side * 44, top + 18],
      [x + side * 27, top + 56],
      [x + side * 44, bottom + 18],
      [x - side * 26, bottom + 18],
    ];
    const fold: Pt[] = [
      [x, bottom],
      [x - side * 26, bottom + 18],
      [x - side * 26, bottom - 3],
    ];
    return inked(straight(cloth), folded) + plain(straight(fold), deep);
  };
  const sheen = `M${left} ${top}Q${width / 2} ${top - 12} ${right} ${top}V${top + 32}Q${width / 2} ${top + 20} ${left} ${top + 35}Z`;
  const curlAt = (x: number, flip: number) =>
    `<g transform="translate(${x} 54) scale(${flip} 1)">${lineOf(curl(0, 0, 15, 1.6, 60), shade(colour, 1.6), 8.5)}${lineOf(curl(0, 0, 15, 1.6, 60), tone.gold, 4.6)}</g>`;
  // The outline of the band, moved up by 6, leaves a seam above the wavy edge, while its upper run
  // falls outside the band and is clipped away.
  return (
    tail(-1) +
    tail(1) +
    inked(band, colour) +
    inside(
      band,
      plain(sheen, '#fff', 0.2) + `<g transform="translate(0 -6)">${lineOf(band, shade(colour, 0.9), 4)}</g>`,
    ) +
    curlAt(left + 34, 1) +
    curlAt(right - 34, -1)
  );
}

/** A row of a list: a flat cream card with a thin clay edge. */
function card(width: number, height: number, face: string, edge: string, foot = true): string {
  // The face ends 6 above the foot of the card and 2 from its sides, so the edge colour shows as a
  // lip: at height 100 the face runs from 2 to 94.
  const d = roundRect(2, 2, width - 4, height - 8, 22);
  const layers = [mix(face, edge, 0.16), mix(face, edge, 0.34)];
  return (
    plain(roundRect(0, 4, width, height - 4, 24), edge) +
    plain(roundRect(0, 0, width, height - 4, 24), edge) +
    plain(d, face) +
    inside(
      d,
      (foot ? layersAtFoot(width, height - 6, 30, layers) : '') +
        lineOf(roundRect(4, 4, width - 8, height - 12, 20), '#fff', 4, 0.8),
    )
  );
}

const wellSize = { width: 120, height: 100 };

/** A sunken area in which lists and stages lie. */
function well(ground: string): string {
  const { width, height } = wellSize;
  const d = roundRect(3, 3, width - 6, height - 6, 24);
  return (
    plain(roundRect(0, 0, width, height, 27), mix(tone.sand, tone.clay, 0.4)) +
    plain(d, ground) +
    inside(d, plain(`M0 0H${width}V11Q${width / 2} 5 0 11Z`, shade(ground, 0.9), 0.7))
  );
}

/** Old layers at the foot of a tall well, and who sleeps in them. */
function wellFoot(width: number, height: number): string {
  const tones = ['#F5D39F', '#EFC78E', '#E6B67C'];
  const layers = tones.map((colour, i) =>
    plain(layer(-20, width + 20, 20 + height * [0, 0.34, 0.7][i], 9, [110, 88, 124][i], i * 2.1, height, 40), colour),
  );
  const small = [
    at(finds[0]('#E0AF75'), 110, 172, 1.9, 12),
    at(finds[2]('#E0AF75'), 486, 164, 1.7, 30),
    at(finds[3]('#D9A56D'), 128, 296, 1.7, 14),
    at(finds[1]('#D9A56D'), 484, 292, 1.8, -14),
  ];
  // Square at the top and rounded by 24 below, as the lower corners of a well are, so that it fits
  // into the bottom of one.
  const floor = `M0 0H${width}V${height - 24}Q${width} ${height} ${width - 24} ${height}H24Q0 ${height} 0 ${height - 24}Z`;
  // The opacity is set on the group, so the overlapping bones fade as one and do not show through
  // each other.
  return inside(floor, `${layers.join('')}${small.join('')}<g opacity=".6">${sleeper(width / 2, 176, 76)}</g>`);
}

/** A wooden board with grain, for signs in the park and in menus. */
function board(width: number, height: number): string {
  const wood = '#E3A868';
  const w = width - inkLine * 2;
  const h = height - inkLine * 2;
  const face = roundRect(inkLine, inkLine, w, h - 8, 24);
  const grain = (y: number, bend: number) =>
    lineOf(`M8 ${n1(y)}q${n1(w / 2)} ${bend} ${n1(w)} ${n1(bend * -0.3)}`, '#CC8C52', 4);
  return (
    inked(roundRect(inkLine, inkLine, w, h, 24), '#B97A4B') +
    plain(face, wood) +
    inside(
      face,
      grain(height * 0.34, 9) +
        grain(height * 0.68, -8) +
        lineOf(roundRect(inkLine + 4, inkLine + 4, w - 8, h - 16, 20), light(wood, 1.4), 4),
    )
  );
}

/** A page's head: one wavy edge, no ink line, since nobody taps it. */
function pageHead(width: number, height: number): string {
  const [run, fill] = fade(mix(tone.trough, tone.ink, 0.1), tone.trough);
  // T mirrors the first control point, so the second half swings the other way with no kink in the
  // middle. At 720 by 130 the edge goes from (720, 114) through (360, 122) to (0, 114). It is left
  // open, since the white line above it uses the same run.
  const edge = `Q${width * 0.75} ${height - 2} ${width / 2} ${height - 8}T0 ${height - 16}`;
  const start = `M${width} ${height - 16}`;
  return (
    run +
    plain(`${start}${edge}V0H${width}Z`, fill) +
    `<g transform="translate(0 -7)">${lineOf(start + edge, '#fff', 4, 0.14)}</g>`
  );
}

/** What sleeps in a page's deepest layers; it shows where a list ends early. */
const asleep: readonly [find: number, x: number, y: number, size: number, degrees: number][] = [
  [0, 120, 1118, 2.2, 10],
  [2, 330, 1090, 2, 28],
  [3, 560, 1130, 1.9, 16],
  [1, 250, 1222, 1.9, -8],
  [0, 468, 1226, 1.5, 130],
  [2, 650, 1226, 1.7, -20],
];

/** A page's ground: layers from light to deep, down to where the player digs. */
function pageGround(width: number, height: number): string {
  const tones = ['#FBE9C4', '#F6DBA9', '#EFC88F', '#E2B07A'];
  // At height 1280 the layers start at about 435, 794, 1050 and 1203. The finds are set by plain
  // numbers made for that height and lie in the two deepest layers.
  return (
    plain(`M0 0H${width}V${height}H0Z`, tone.cream) +
    tones
      .map((colour, i) =>
        plain(
          layer(-20, width + 20, height * [0.34, 0.62, 0.82, 0.94][i], 10, [120, 95, 130, 90][i], i * 1.9, height, 40),
          colour,
        ),
      )
      .join('') +
    asleep.map(([find, x, y, size, degrees]) => at(finds[find]('#D29A62'), x, y, size, degrees)).join('')
  );
}

const frame = (edge: number): [number, number, number, number] => [edge, edge, edge, edge];

export const wellFootSize = { width: 600, height: 340 };

/**
 * The last margin is larger where layers lie at the foot: 140 for a foot of 96, and 46 for the 30
 * of a card, so that stretching leaves the layers as they are.
 */
export const panels: Picture[] = [
  { name: 'panel', width: 640, height: 240, draw: () => panel(640, 240, 96), nine: [44, 44, 44, 140] },
  { name: 'panel_low', width: 480, height: 150, draw: () => panel(480, 150, 46), nine: [44, 44, 44, 86] },
  { name: 'ribbon', width: 400, height: 116, draw: () => ribbon(400, tone.coral), nine: [124, 0, 124, 0] },
  { name: 'ribbon_teal', width: 400, height: 116, draw: () => ribbon(400, tone.teal), nine: [124, 0, 124, 0] },
  { name: 'card', width: 300, height: 100, draw: () => card(300, 100, '#FFF9EC', '#E7C08A'), nine: [28, 28, 28, 46] },
  {
    name: 'card_gold',
    width: 300,
    height: 100,
    draw: () => card(300, 100, '#FFEDB4', tone.amber),
    nine: [28, 28, 28, 46],
  },
  {
    name: 'card_grey',
    width: 300,
    height: 100,
    draw: () => card(300, 100, '#EBDDC8', '#CDBBA6'),
    nine: [28, 28, 28, 46],
  },
  { name: 'well', ...wellSize, draw: () => well('#F8DDAE'), nine: frame(30) },
  { name: 'well_foot', ...wellFootSize, density: 1, draw: () => wellFoot(wellFootSize.width, wellFootSize.height) },
  { name: 'well_meadow', ...wellSize, draw: () => well('#C8E4A2'), nine: frame(30) },
  { name: 'well_dark', ...wellSize, draw: () => well('#9A6A63'), nine: frame(30) },
  { name: 'well_soil', ...wellSize, draw: () => well('#C48A63'), nine: frame(30) },
  { name: 'board', width: 226, height: 138, draw: () => board(226, 138), nine: frame(34) },
  {
    name: 'page_ground',
    width: 720,
    height: 1280,
    density: 0.75,
    large: true,
    draw: () => pageGround(720, 1280),
  },
  { name: 'page_head', width: 720, height: 130, draw: () => pageHead(720, 130), nine: [0, 10, 0, 30] },
];
