import { light, shade, tone } from '../draw/colour';
import type { Part } from '../draw/parts';
import { blob, points, roundRect, tube } from '../draw/shapes';
import { at, dot, lineOf, oval, plain } from '../draw/svg';
import { inked, inside } from '../interface/surfaces';
import { shadeOn } from '../scenery/land';
import { beam, build } from './parts';

const wood = '#E3A868';

/** A sign's wooden face, its top left corner at 0, 0. */
function woodenFace(width: number, height: number): string {
  const grain = [0.34, 0.68].map((t, i) =>
    lineOf(`M8 ${height * t}q${width * 0.44} ${i ? 9 : -9} ${width - 16} 2`, shade(wood, 0.6), 4),
  );
  return (
    inked(roundRect(0, 0, width, height, 24), shade(wood, 1)) +
    plain(roundRect(0, 0, width, height - 8, 24), wood) +
    inside(roundRect(0, 0, width, height - 8, 24), grain.join('')) +
    lineOf(roundRect(5, 5, width - 10, height - 18, 20), light(wood, 1.4), 4)
  );
}

export const boardSize = { width: 240, height: 236 };
/** The sign's face within the board. */
export const boardFace = { x: 5, y: 5, width: 230, height: 152 };

/** The sign of a habitat: two posts, a face, and a round place for the portrait of who lives there. */
export function habitatBoard(): string {
  const { x, y, width, height } = boardFace;
  const posts = [44, 196].map((middle) => beam(middle - 9, 140, 18, 90, '#B97A4B'));
  return (
    oval(44, 229, 18, 5, '#23404A', 0.24) +
    oval(196, 229, 18, 5, '#23404A', 0.24) +
    build(...posts) +
    at(woodenFace(width, height), x, y) +
    `<circle cx="48" cy="48" r="35" fill="${tone.cream}" stroke="${tone.ink}" stroke-width="4"/>` +
    plain('M14.5 53a34 34 0 0 0 67 0q-33 10 -67 0', '#BFE0C0')
  );
}

export const siteSize = { width: 300, height: 210 };

/** A barrier across the way, in warning stripes, with a face for words. */
export function siteBoard(): string {
  const stripes = Array.from({ length: 9 }, (_, i) => plain(`M${i * 40 - 20} 130l18 -34h20l-18 34z`, tone.coral)).join(
    '',
  );
  const bar = roundRect(8, 100, 284, 28, 9);
  return (
    shadeOn(44, 49, 201) +
    shadeOn(44, 251, 201) +
    build(beam(40, 20, 18, 182, '#B97A4B'), beam(242, 20, 18, 182, '#B97A4B')) +
    at(woodenFace(250, 80), 25, 8) +
    inked(bar, tone.cream) +
    inside(bar, stripes + plain('M0 121H300V130H0Z', tone.ink, 0.16)) +
    [48, 252]
      .map((x) => build({ outline: blob(x, 96, 12, 13), colour: '#FFC13B', shadow: [-3, -4], light: [2, 3] }))
      .join('')
  );
}

/** Something large under a cloth: whoever moves in next. Foot at 0, 0. */
export function covered(colour: string): string {
  const cloth: Part = {
    outline: points(
      '-176 2, -168 -44, -140 -82, -96 -104, -50 -124, 0 -128, 30 -150, 44 -206, 70 -236, 108 -232, 130 -204, 124 -172, 108 -150, 116 -104, 140 -64, 152 2, 120 8, 92 0, 60 8, 24 0, -16 8, -56 0, -98 8, -138 0',
    ),
    colour,
    inside: [
      'M-120 4Q-104 -50 -84 -96',
      'M-50 6Q-42 -70 -30 -118',
      'M14 4Q10 -60 26 -130',
      'M64 8Q72 -80 62 -160',
      'M112 4Q108 -60 104 -128',
    ]
      .map((d, i) => lineOf(d, shade(colour, i % 2 ? 0.5 : 0.8), 7, 0.8))
      .join(''),
    shadow: [-14, -8],
    light: [7, 8],
  };
  const rope = (d: string) => lineOf(d, tone.ink, 9) + lineOf(d, '#E9C27A', 4.4);
  const patch: Part = {
    outline: points('-92 -72, -56 -80, -50 -46, -86 -40'),
    corner: 5,
    colour: '#F7A277',
    shadow: [-3, -3],
  };
  return (
    shadeOn(350) +
    build(cloth) +
    rope('M-160 -52Q-40 -10 134 -66') +
    rope('M34 -158Q74 -132 116 -160') +
    build(patch) +
    lineOf('M-88 -64l6 2M-76 -74l2 8M-58 -70l-6 4M-56 -50l-7 -2M-70 -42l-1 -7', tone.ink, 2.4)
  );
}

/** Boards, a bucket and a spade: the workers are having lunch. */
export function tools(): string {
  const board = (y: number, x: number): Part => ({
    outline: points(`${x - 60} ${y}, ${x + 60} ${y}, ${x + 60} ${y + 11}, ${x - 60} ${y + 11}`),
    corner: 3,
    colour: '#DFA365',
    shadow: [-4, -4],
  });
  return (
    shadeOn(180) +
    build(board(-11, -10), board(-23, -4), board(-35, -14)) +
    build(
      { outline: tube(points('60 -4, 84 -96'), [4.4, 4.4]), colour: '#C98A5A', shadow: [-2, 0] },
      { outline: points('46 -26, 68 -20, 64 4, 54 8, 42 -2'), corner: 6, colour: '#A9C3CF', shadow: [-4, -3] },
    ) +
    build({
      outline: points('-46 -66, -10 -66, -15 -36, -41 -36'),
      corner: 4,
      colour: tone.lagoon,
      shadow: [-5, -3],
      light: [3, 2],
    }) +
    lineOf('M-45 -66Q-28 -88 -11 -66', tone.ink, 3)
  );
}

/** A barrow with earth, out of which somebody's bone looks. */
export function barrow(): string {
  const wood = '#C98A5A';
  return (
    shadeOn(180) +
    build(
      { outline: tube(points('-84 -52, -40 -44, 8 -30'), [4.6, 4.6, 4.6]), colour: shade(wood, 0.7), shadow: [0, -3] },
      { outline: tube(points('-30 -34, -36 -4'), [4.6, 4.6]), colour: shade(wood, 0.7), shadow: [-2, 0] },
    ) +
    build(
      { outline: tube(points('10 -64, 26 -98'), [5, 5]), colour: '#FFF0D2', shadow: [-3, -2] },
      { outline: blob(20, -102, 8, 7), colour: '#FFF0D2', shadow: [-2, -2] },
      { outline: blob(33, -97, 8, 7), colour: '#FFF0D2', shadow: [-2, -2] },
    ) +
    build({
      outline: points('-46 -56, -30 -72, -4 -80, 26 -76, 48 -66, 58 -54'),
      colour: '#A96649',
      shadow: [-6, -6],
      light: [4, 5],
    }) +
    build({
      outline: points('-56 -60, 66 -60, 44 -20, -30 -20'),
      corner: 7,
      colour: tone.lagoon,
      inside: lineOf('M-60 -42H70', shade(tone.lagoon, 0.7), 4),
      shadow: [-8, -6],
      light: [4, 4],
    }) +
    build({ outline: blob(56, -15, 19, 19), colour: '#6B4552', shadow: [-3, -4] }) +
    dot(56, -15, 7, '#CDBBA6')
  );
}

/** A striped cone that says: not here. */
export const roadCone = () =>
  shadeOn(48) +
  build(
    {
      outline: points('-12 -4, -4 -46, 4 -46, 12 -4'),
      corner: 4,
      colour: '#F5824A',
      inside: plain('M-20 -30H20V-18H-20Z', tone.cream),
      shadow: [-4, 0],
      light: [3, 2],
    },
    { outline: points('-20 -7, 20 -7, 20 1, -20 1'), corner: 4, colour: '#E0662F', shadow: [0, -3] },
  );
