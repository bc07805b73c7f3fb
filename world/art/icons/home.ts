import { light, tone } from '../draw/colour';
import { blob, curl, leaf, type Pt, points, rect, tube } from '../draw/shapes';
import { at, dot, lineOf, oval, plain } from '../draw/svg';
import { circle, draw, lit, softly } from './draw';

export const map = () =>
  draw(
    [
      {
        outline: points('-28 -16, -10 -23, 10 -16, 28 -23, 28 18, 10 25, -10 18, -28 25'),
        corner: 3,
        colour: '#FFF0CC',
        inside:
          plain('M-29 -17L-10 -24V18L-29 25zM10 -17L29 -24V18L10 25z', '#9AD07A') +
          plain('M-10 -24L10 -17V25L-10 18z', '#BFE39A') +
          '<path d="M-22 14Q-12 -2 -2 6T12 2" stroke="#F0664F" stroke-width="4" stroke-dasharray="5 5" fill="none"/>',
        shadow: [0, -3],
      },
    ],
    [
      {
        outline: points('13 7, 2 -9, 3 -22, 13 -27, 23 -22, 24 -9'),
        colour: tone.coral,
        ...softly,
        over: dot(13, -14, 5, tone.cream),
      },
    ],
  );

const eye = (x: number, y: number, rx: number, ry: number) =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${tone.ink}"/><path d="M${x - rx * 0.72} ${y + ry * 0.3}A${rx * 0.8} ${ry * 0.8} 0 0 0 ${x + rx * 0.72} ${y + ry * 0.3}Q${x} ${y + ry * 0.62} ${x - rx * 0.72} ${y + ry * 0.3}Z" fill="#F2A93B"/>${dot(x - rx * 0.3, y - ry * 0.4, rx * 0.36, '#fff')}`;

/** Any vorn: a young face with frill and horns, which no other icon has. */

export const vorn = (colour = '#45B8AE', frill: string = tone.coral) =>
  at(
    draw(
      [
        {
          outline: blob(-7, -5, 21, 21.5, [
            [200, 0.1, 14],
            [245, 0.1, 14],
            [290, 0.1, 14],
            [155, 0.1, 14],
          ]),
          colour: frill,
          ...lit,
          over: dot(-20, -2, 2.8, tone.cream) + dot(-14, -17, 2.8, tone.cream) + dot(-18, 11, 2.4, tone.cream),
        },
      ],
      [
        { outline: leaf(1, -8, -82, 19, 8, 0.12, 0.2), colour: '#FFE9C0', ...softly },
        { outline: leaf(15, -6, -66, 18, 7.5, 0.12, 0.2), colour: '#FFE9C0', ...softly },
        {
          outline: blob(4, 8, 18, 17, [[24, 0.34, 34]]),
          colour,
          ...lit,
          inside: oval(19, 19, 15, 10, light(colour, 2)),
          over:
            eye(5, 5, 5.2, 6.8) +
            eye(18, 5, 4, 6.2) +
            oval(-3, 15, 4.2, 2.8, tone.coral, 0.8) +
            lineOf('M8 19Q16 23 23 17', tone.ink, 2.6),
        },
      ],
    ),
    1.5,
    1.5,
    0.92,
  );

export const pick = () =>
  draw([
    {
      outline: tube(
        [
          [16, 25],
          [-8, -12],
        ],
        [5.4, 5.4],
      ),
      colour: '#D0905A',
      ...softly,
    },
    {
      outline: points('-26 12, -29 -2, -24 -17, -10 -26, 8 -28, 24 -20, 9 -17, -4 -12, -14 -2, -19 12'),
      colour: '#9FC4CE',
      ...lit,
      soft: 0.9,
    },
  ]);

export const wheel = () =>
  draw([
    ...[tone.coral, '#FFC13B', '#45B8AE', tone.plum].map((colour, i) => ({
      outline: leaf(0, 0, i * 90 - 38, 28, 24, 0.35, 0.95),
      colour,
      ...softly,
      soft: 0.9,
    })),
    { outline: circle(0, 0, 6.4), colour: tone.cream, soft: 0.9 },
  ]);

export const more = () =>
  draw(
    (
      [
        [-14, -14, tone.coral],
        [14, -14, '#FFC13B'],
        [-14, 14, '#45B8AE'],
        [14, 14, '#8FC84F'],
      ] as const
    ).map(([x, y, colour]) => ({ outline: blob(x, y, 11.4, 11.4, [], 28, 3.4), colour, ...softly })),
  );

/** The park's targets. */

export const scroll = () =>
  draw([
    {
      outline: rect(-20, -24, 40, 48),
      corner: 5,
      colour: tone.cream,
      inside: lineOf('M-11 -8h5M-2 -8h13M-11 3h5M-2 3h13M-11 14h5M-2 14h9', '#D09A62', 4.4),
      shadow: [-3, 0],
    },
    { outline: rect(-25, -28, 50, 11), corner: 5, colour: tone.coral, shadow: [0, -3] },
  ]);

export const mail = () =>
  draw([
    {
      outline: rect(-27, -19, 54, 40),
      corner: 7,
      colour: '#68CCEB',
      ...lit,
      inside: plain('M-29 -21H29L3 5Q0 8 -3 5Z', '#C9F0FA') + lineOf('M-28 -20L-3 5Q0 8 3 5L28 -20', '#3783BA', 3.4),
    },
  ]);

export const gear = () => {
  const teeth = Array.from({ length: 32 }, (_, i): Pt => {
    const r = i % 4 < 2 ? 27 : 20.5;
    const angle = ((i - 0.5) / 32) * Math.PI * 2;
    return [Math.cos(angle) * r, Math.sin(angle) * r];
  });
  return draw([
    {
      outline: teeth,
      corner: 3,
      colour: '#9FB6C4',
      ...lit,
      over: `<circle r="9" fill="${tone.cream}" stroke="${tone.ink}" stroke-width="3.200"/>`,
    },
  ]);
};

export const music = () =>
  draw([
    {
      outline: points('-11 16, -11 -22, 21 -27, 21 12, 13 12, 13 -14, -3 -12, -3 16'),
      corner: 3,
      colour: tone.plum,
      ...softly,
    },
    { outline: blob(-14, 17, 11, 8.5), colour: tone.plum, ...softly },
    { outline: blob(11, 13, 11, 8.5), colour: tone.plum, ...softly },
  ]);

export const loudspeaker = () =>
  draw([
    {
      outline: points('-26 -9, -13 -9, 4 -23, 4 23, -13 9, -26 9'),
      corner: 4,
      colour: '#FFC13B',
      ...lit,
    },
  ]) + ['M13 -9Q19 0 13 9', 'M20 -17Q32 0 20 17'].map((d) => lineOf(d, tone.ink, 9) + lineOf(d, '#57B9E2', 4)).join('');

export const vibration = () =>
  ['M-24 -11V11', 'M24 -11V11'].map((d) => lineOf(d, tone.ink, 9.6) + lineOf(d, tone.coral, 4.4)).join('') +
  draw([
    {
      outline: rect(-14, -26, 28, 52),
      corner: 6,
      colour: '#7C8FA8',
      ...softly,
      over: `<rect x="-9" y="-19" width="18" height="32" rx="2" fill="#C3EBD3"/>${dot(0, 19, 2.6, tone.cream)}`,
    },
  ]);

/** Help by people: a headset. */

export const headset = () =>
  lineOf('M-20 4V-3A20 20 0 0 1 20 -3V4', tone.ink, 13) +
  lineOf('M-20 4V-3A20 20 0 0 1 20 -3V4', '#FFC13B', 6.6) +
  lineOf('M20 14Q20 25 6 25', tone.ink, 10) +
  lineOf('M20 14Q20 25 6 25', '#C98A5A', 4) +
  draw([
    { outline: blob(-20, 8, 8, 12, [], 24, 3), colour: tone.teal, ...softly },
    { outline: blob(20, 8, 8, 12, [], 24, 3), colour: tone.teal, ...softly },
    { outline: circle(4, 25, 4.4), colour: tone.coral },
  ]);

const stripes = (left: number, width: number, top: number, foot: number, colours: readonly string[]) => {
  const each = width / colours.length;
  return colours.map((colour, i) => {
    const x = left + i * each;
    return { outline: rect(x, top, each, foot - top), corner: 4, colour, bare: false, ...softly };
  });
};

/** A stall with a striped awning. */

export const shop = () =>
  draw(
    [
      {
        outline: rect(-23, -6, 46, 32),
        corner: 4,
        colour: '#FBE3B8',
        shadow: [-3, -3],
        inside:
          plain('M-15 2H15V18H-15Z', '#8A5B52') +
          at(plain('M-4 -4H4V4H-4Z', '#FFC13B'), -5, 12) +
          dot(6, 12, 4.4, tone.teal),
      },
      { outline: rect(-26, 14, 52, 8), corner: 3, colour: '#DFA365' },
    ],
    stripes(-28, 56, -26, 1, [tone.coral, tone.cream, tone.coral, tone.cream, tone.coral]),
  );

/** Daily missions: a board with two ticks. */

/** A gift code: a tag on a string. */

/** A bubble that brings something. */

/** Fights: two horns crossed before a shield. */

/** What vorns learn: a sprout whose bud is a star. */

/** Something happens in the park: a speech bubble with a star. */

/** Things from old times on a shelf. */

/** A find: the vase still half in the earth. */

/** The booth at the gate. */

export const booth = () =>
  draw(
    [
      {
        outline: rect(-21, -4, 42, 30),
        corner: 4,
        colour: '#FBE3B8',
        shadow: [-3, -3],
        inside: plain('M-13 2H5V15H-13Z', '#8A5B52') + plain('M10 4H17V30H10Z', '#C98A5A'),
      },
    ],
    [
      {
        outline: points('-28 -2, -20 -19, 20 -19, 28 -2'),
        corner: 4,
        colour: tone.teal,
        ...lit,
      },
      {
        outline: circle(0, -19, 9.5),
        colour: '#FFD564',
        ...softly,
        over: lineOf(curl(0, -19, 5, 1.5, 50), '#C9701C', 2.8),
      },
    ],
  );

/** A habitat: a piece of fence with a leaf. */

export const fence = () =>
  draw(
    [
      {
        outline: leaf(4, 8, -78, 34, 21, 0.1, 0.55),
        colour: '#8FC84F',
        ...lit,
        over: lineOf('M5 4L9 -19', '#398941', 3),
      },
    ],
    [
      { outline: rect(-28, 2, 56, 7), corner: 3, colour: '#C98A5A' },
      { outline: rect(-28, 15, 56, 7), corner: 3, colour: '#C98A5A' },
      ...[-23, -4, 15].map((x) => ({
        outline: [
          [x, 27],
          [x, -2],
          [x + 4.5, -8],
          [x + 9, -2],
          [x + 9, 27],
        ] as Pt[],
        corner: 2.5,
        colour: '#E3A868',
        ...softly,
      })),
    ],
  );

/** A skull that wakes up. */

export const skull = () =>
  draw([
    {
      outline: blob(-2, 0, 23, 20, [
        [24, 0.36, 30],
        [100, -0.1, 30],
      ]),
      colour: '#FFF0D0',
      ...lit,
      over:
        dot(-3, -2, 6.4, tone.ink) +
        dot(13, -2, 4.8, tone.ink) +
        dot(-5, -4, 2, '#FFE08A') +
        lineOf('M6 17V12M12 17V12M18 15V11', '#C9A27E', 3),
    },
  ]) + plain('M20 -28Q21.500 -20 28 -19Q21.500 -17.500 20 -10Q18.500 -17.500 12 -19Q18.500 -20 20 -28Z', '#FFC13B');

/** Growing up: the same face with an arrow. */

export const grow = () =>
  at(vorn(), -5, 4, 0.84) +
  draw([
    {
      outline: points('19 -28, 28 -15, 23 -15, 23 0, 15 0, 15 -15, 10 -15'),
      corner: 2,
      colour: '#FFC13B',
    },
  ]);
