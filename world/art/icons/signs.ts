import { tone } from '../draw/colour';
import { type Pt, points, rect, tube } from '../draw/shapes';
import { at, dot, lineOf, oval, plain } from '../draw/svg';
import { circle, draw, lit, softly, star } from './draw';

/** The pointing hand, in a picture of 110 x 120; its fingertip lies at 24, 12, pressed a little lower. */
export function hand(pressing: boolean): string {
  const skin = '#FFDDB8';
  const tip: Pt = pressing ? [27, 22] : [24, 15];
  const finger = tube([[58, 66], [40, 42], tip], [12.5, 11, 10]);
  const fold = (x: number, y: number) => ({
    outline: tube(
      [
        [x, y],
        [x - 11, y - 13],
      ],
      [11, 10],
    ),
    colour: skin,
    ...softly,
    soft: 0.9,
  });
  const svg = draw(
    [
      {
        outline: points('62 92, 92 70, 112 96, 84 122'),
        corner: 8,
        colour: tone.teal,
        ...lit,
      },
      {
        outline: points('57 88, 88 64, 95 74, 66 98'),
        corner: 5,
        colour: tone.cream,
        ...softly,
      },
    ],
    [
      {
        outline: points('42 62, 64 40, 88 50, 94 70, 70 92, 50 84'),
        colour: skin,
        ...lit,
      },
      fold(92, 62),
      fold(82, 53),
      fold(71, 46),
      { outline: finger, colour: skin, ...lit },
      {
        outline: tube(
          [
            [58, 82],
            [40, 78],
            [32, 68],
          ],
          [11, 10, 8.5],
        ),
        colour: skin,
        ...softly,
        soft: 0.9,
      },
    ],
  );
  return svg + (pressing ? lineOf('M4 22L10 24M9 3L14 9M27 -1V6', tone.ink, 4) : '');
}

/** Told, done, careful, wrong: colour and shape both say it. */
export const tips = {
  info: () =>
    draw([{ outline: circle(0, 0, 27), colour: tone.lagoon, ...lit }]) +
    dot(0, -12, 5, '#fff') +
    lineOf('M0 -1V14', '#fff', 8),
  success: () =>
    draw([{ outline: circle(0, 0, 27), colour: tone.leaf, ...lit }]) + lineOf('M-12 1L-3 10L13 -9', '#fff', 8),
  warn: () =>
    draw([
      {
        outline: [
          [0, -27],
          [29, 23],
          [-29, 23],
        ],
        corner: 8,
        colour: '#FFB52E',
        ...lit,
      },
    ]) +
    lineOf('M0 -8V5', tone.ink, 7.4) +
    dot(0, 15, 4.4, tone.ink),
  error: () =>
    draw([{ outline: star(0, 0, 4, 31, 0.92, -45), corner: 11, colour: tone.coral, ...lit }]) +
    lineOf('M-10 -10L10 10M10 -10L-10 10', '#fff', 8),
};

/** A face nobody has given a picture to: a visitor from the shoulders up. */
export const avatar = () =>
  `<clipPath id="avatar"><circle r="28"/></clipPath>${draw([{ outline: circle(0, 0, 28), colour: '#BFE7D2' }])}<g clip-path="url(#avatar)">${draw(
    [
      {
        outline: points('-22 34, -17 16, 0 11, 17 16, 22 34'),
        colour: tone.teal,
        ...softly,
      },
      { outline: circle(0, -1, 14.5), colour: '#FBD6B0', ...softly },
      {
        outline: points('-16 -5, -14 -17, 0 -21, 14 -17, 16 -5'),
        colour: tone.coral,
        ...softly,
      },
      { outline: rect(-20, -8, 40, 6), corner: 3, colour: tone.coral },
    ],
  )}${dot(-5, 3, 2, tone.ink)}${dot(5, 3, 2, tone.ink)}${lineOf('M-4 8Q0 11 4 8', tone.ink, 2.2)}</g>`;

/** A parcel of which nobody knows what it holds. */
export const unknownItem = () =>
  draw([
    {
      outline: rect(-24, -22, 48, 46),
      corner: 8,
      colour: '#DFA365',
      ...lit,
      inside: lineOf('M0 -26V30', '#F3C28C', 11),
      over: plain('M-13 2h26v14h-26z', tone.cream) + lineOf('M-7 9H7', tone.clay, 3.4),
    },
  ]);

const arrowUp: Pt[] = points('0 -26, 24 -2, 11 -2, 11 24, -11 24, -11 -2, -24 -2');

/** What the special fields of hopscotch do. */
export const hops = {
  start: () =>
    draw([
      {
        outline: tube(
          [
            [-14, 27],
            [-14, -26],
          ],
          [3.6, 3.6],
        ),
        colour: '#D0905A',
      },
      {
        outline: points('-12 -26, 24 -20, 14 -9, 24 3, -12 4'),
        corner: 3,
        colour: tone.coral,
        ...lit,
      },
    ]),
  forward: () => at(draw([{ outline: arrowUp, corner: 4, colour: tone.leaf, ...lit }]), 0, 0, 1, 90),
  back: () => at(draw([{ outline: arrowUp, corner: 4, colour: tone.coral, ...lit }]), 0, 0, 1, -90),
};

/** A new level that is still being drawn: an egg behind scaffolding. */
export function notYetOpen(): string {
  const post = (x: number) => lineOf(`M${x} 20V226`, '#8B5643', 9) + lineOf(`M${x} 20V226`, '#DFA365', 4);
  const plank = (y: number) => lineOf(`M18 ${y}H222`, '#8B5643', 13) + lineOf(`M18 ${y}H222`, '#E3A868', 7);
  return (
    oval(120, 222, 88, 12, tone.groundShadow, 0.27) +
    at(
      draw([
        {
          outline: points('0 -27, 14 -16, 20 4, 14 21, 0 26, -14 21, -20 4, -14 -16'),
          colour: '#D9C3A0',
          ...lit,
        },
      ]),
      120,
      124,
      3.5,
    ) +
    post(36) +
    post(204) +
    plank(62) +
    plank(142) +
    at(
      draw([
        {
          outline: rect(-30, -20, 60, 40),
          corner: 6,
          colour: '#FFC13B',
          ...softly,
          inside: [-36, -14, 8, 30]
            .map((x) => plain(`M${x} 22L${x + 18} -22H${x + 29}L${x + 11} 22Z`, tone.ink))
            .join(''),
        },
      ]),
      120,
      142,
      1.5,
    )
  );
}
