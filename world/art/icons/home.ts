import { light, tone } from '../draw/colour';
import { blob, curl, leaf, type Pt, tube } from '../draw/shapes';
import { circle, dot, draw, fill, lit, put, softly, square, star, stroke } from './draw';
import { eggOutline } from './items';

export const map = () =>
  draw(
    [
      {
        outline: [
          [-28, -16],
          [-10, -23],
          [10, -16],
          [28, -23],
          [28, 18],
          [10, 25],
          [-10, 18],
          [-28, 25],
        ],
        corner: 3,
        colour: '#FFF0CC',
        inside:
          fill('M-29 -17L-10 -24V18L-29 25zM10 -17L29 -24V18L10 25z', '#9AD07A') +
          fill('M-10 -24L10 -17V25L-10 18z', '#BFE39A') +
          '<path d="M-22 14Q-12 -2 -2 6T12 2" stroke="#F0664F" stroke-width="4" stroke-dasharray="5 5" fill="none"/>',
        shadow: [0, -3],
      },
    ],
    [
      {
        outline: [
          [13, 7],
          [2, -9],
          [3, -22],
          [13, -27],
          [23, -22],
          [24, -9],
        ],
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
  put(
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
          inside: `<ellipse cx="19" cy="19" rx="15" ry="10" fill="${light(colour, 2)}"/>`,
          over:
            eye(5, 5, 5.2, 6.8) +
            eye(18, 5, 4, 6.2) +
            `<ellipse cx="-3" cy="15" rx="4.200" ry="2.800" fill="${tone.coral}" opacity=".8"/>` +
            stroke('M8 19Q16 23 23 17', tone.ink, 2.6),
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
      outline: [
        [-26, 12],
        [-29, -2],
        [-24, -17],
        [-10, -26],
        [8, -28],
        [24, -20],
        [9, -17],
        [-4, -12],
        [-14, -2],
        [-19, 12],
      ],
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
      outline: square(-20, -24, 40, 48),
      corner: 5,
      colour: tone.cream,
      inside: stroke('M-11 -8h5M-2 -8h13M-11 3h5M-2 3h13M-11 14h5M-2 14h9', '#D09A62', 4.4),
      shadow: [-3, 0],
    },
    { outline: square(-25, -28, 50, 11), corner: 5, colour: tone.coral, shadow: [0, -3] },
  ]);

export const mail = () =>
  draw([
    {
      outline: square(-27, -19, 54, 40),
      corner: 7,
      colour: '#68CCEB',
      ...lit,
      inside: fill('M-29 -21H29L3 5Q0 8 -3 5Z', '#C9F0FA') + stroke('M-28 -20L-3 5Q0 8 3 5L28 -20', '#3783BA', 3.4),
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
      outline: [
        [-11, 16],
        [-11, -22],
        [21, -27],
        [21, 12],
        [13, 12],
        [13, -14],
        [-3, -12],
        [-3, 16],
      ],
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
      outline: [
        [-26, -9],
        [-13, -9],
        [4, -23],
        [4, 23],
        [-13, 9],
        [-26, 9],
      ],
      corner: 4,
      colour: '#FFC13B',
      ...lit,
    },
  ]) + ['M13 -9Q19 0 13 9', 'M20 -17Q32 0 20 17'].map((d) => stroke(d, tone.ink, 9) + stroke(d, '#57B9E2', 4)).join('');

export const vibration = () =>
  ['M-24 -11V11', 'M24 -11V11'].map((d) => stroke(d, tone.ink, 9.6) + stroke(d, tone.coral, 4.4)).join('') +
  draw([
    {
      outline: square(-14, -26, 28, 52),
      corner: 6,
      colour: '#7C8FA8',
      ...softly,
      over: `<rect x="-9" y="-19" width="18" height="32" rx="2" fill="#C3EBD3"/>${dot(0, 19, 2.6, tone.cream)}`,
    },
  ]);

/** Help by people: a headset. */
export const headset = () =>
  stroke('M-20 4V-3A20 20 0 0 1 20 -3V4', tone.ink, 13) +
  stroke('M-20 4V-3A20 20 0 0 1 20 -3V4', '#FFC13B', 6.6) +
  stroke('M20 14Q20 25 6 25', tone.ink, 10) +
  stroke('M20 14Q20 25 6 25', '#C98A5A', 4) +
  draw([
    { outline: blob(-20, 8, 8, 12, [], 24, 3), colour: tone.teal, ...softly },
    { outline: blob(20, 8, 8, 12, [], 24, 3), colour: tone.teal, ...softly },
    { outline: circle(4, 25, 4.4), colour: tone.coral },
  ]);

const stripes = (left: number, width: number, top: number, foot: number, colours: readonly string[]) => {
  const each = width / colours.length;
  return colours.map((colour, i) => {
    const x = left + i * each;
    return { outline: square(x, top, each, foot - top), corner: 4, colour, bare: false, ...softly };
  });
};

/** A stall with a striped awning. */
export const shop = () =>
  draw(
    [
      {
        outline: square(-23, -6, 46, 32),
        corner: 4,
        colour: '#FBE3B8',
        shadow: [-3, -3],
        inside:
          fill('M-15 2H15V18H-15Z', '#8A5B52') +
          put(fill('M-4 -4H4V4H-4Z', '#FFC13B'), -5, 12) +
          dot(6, 12, 4.4, tone.teal),
      },
      { outline: square(-26, 14, 52, 8), corner: 3, colour: '#DFA365' },
    ],
    stripes(-28, 56, -26, 1, [tone.coral, tone.cream, tone.coral, tone.cream, tone.coral]),
  );

export const calendar = () =>
  draw([
    {
      outline: square(-25, -20, 50, 45),
      corner: 7,
      colour: tone.cream,
      shadow: [-3, -3],
      inside: fill('M-27 -22H27V-7H-27Z', tone.coral),
      over: `<path d="${'M0 -3L3.800 4.800L12.400 5.900L6.100 11.900L7.700 20.400L0 16.200L-7.700 20.400L-6.100 11.900L-12.400 5.900L-3.800 4.800Z'}" fill="#FFC13B" stroke="#DA7800" stroke-width="2.200" stroke-linejoin="round"/>`,
    },
    { outline: square(-15, -28, 7, 14), corner: 3, colour: '#9FB6C4' },
    { outline: square(8, -28, 7, 14), corner: 3, colour: '#9FB6C4' },
  ]);

/** Daily missions: a board with two ticks. */
export const clipboard = () =>
  draw([
    {
      outline: square(-22, -22, 44, 49),
      corner: 6,
      colour: '#DFA365',
      shadow: [-3, -3],
      over: `<rect x="-16" y="-14" width="32" height="35" rx="3" fill="${tone.cream}"/>${stroke('M-11 -4L-7 0L-1 -7M-11 10L-7 14L-1 7', '#398941', 4)}${stroke('M5 -3H11M5 11H11', '#D09A62', 4)}`,
    },
    { outline: square(-11, -28, 22, 11), corner: 4, colour: '#9FB6C4', ...softly },
  ]);

export const friends = () =>
  draw(
    [
      { outline: blob(-12, 19, 15, 12, [], 24, 2.6), colour: tone.teal, ...softly },
      {
        outline: circle(-12, -6, 11),
        colour: '#F7C59A',
        ...softly,
        inside: fill('M-26 -20H4V-9Q-10 -4 -26 -7Z', '#8B5643'),
      },
    ],
    [
      { outline: blob(12, 21, 15, 12, [], 24, 2.6), colour: tone.coral, ...softly },
      {
        outline: circle(12, -2, 11.5),
        colour: '#FBD6B0',
        ...softly,
        inside: fill('M-2 -17H28V-6Q14 0 -2 -3Z', '#FFC13B'),
      },
    ],
  );

export const gamepad = () =>
  draw([
    {
      outline: [
        [-18, -15],
        [18, -15],
        [28, 4],
        [25, 20],
        [14, 17],
        [8, 9],
        [-8, 9],
        [-14, 17],
        [-25, 20],
        [-28, 4],
      ],
      colour: tone.plum,
      ...lit,
      over: stroke('M-14 -7V5M-20 -1H-8', tone.cream, 5) + dot(11, -5, 3.8, '#FFC13B') + dot(18, 2, 3.8, tone.coral),
    },
  ]);

/** A gift code: a tag on a string. */
export const tag = () =>
  stroke('M-14 -14Q-22 -27 -27 -20', tone.ink, 9) +
  stroke('M-14 -14Q-22 -27 -27 -20', '#F0664F', 3.6) +
  draw([
    {
      outline: [
        [-20, -20],
        [-1, -22],
        [27, 6],
        [7, 27],
        [-22, -1],
      ],
      corner: 5,
      colour: '#FFC13B',
      ...lit,
      over: `<circle cx="-11" cy="-11" r="4.400" fill="${tone.cream}" stroke="${tone.ink}" stroke-width="2.800"/>${stroke('M1 4L9 -4M6 11L16 1', '#B64400', 4)}`,
    },
  ]);

/** A bubble that brings something. */
export const floatingGift = () =>
  draw([
    { outline: circle(0, -2, 26), colour: '#BDE8F2', ...lit, over: stroke('M-17 -12A20 20 0 0 1 -6 -21', '#fff', 4.4) },
  ]) +
  put(
    draw([
      { outline: square(-22, -7, 44, 32), corner: 5, colour: tone.coral, inside: stroke('M0 -10V30', '#FFD15C', 10) },
      { outline: square(-27, -13, 54, 13), corner: 5, colour: '#FB8467', inside: stroke('M0 -16V0', '#FFD15C', 10) },
      { outline: leaf(0, -12, -142, 18, 15, 0, 0.95), colour: '#FFD15C' },
      { outline: leaf(0, -12, -38, 18, 15, 0, 0.95), colour: '#FFD15C' },
    ]),
    0,
    1,
    0.5,
  );

export const hammerOnEgg = () =>
  draw(
    [
      {
        outline: eggOutline(-5, 6, 22),
        colour: '#FFC13B',
        ...lit,
        over: stroke('M-18 2L-11 -3L-5 3L1 -3L8 3', '#B64400', 3),
      },
    ],
    [
      {
        outline: tube(
          [
            [25, 6],
            [12, -14],
          ],
          [3.6, 3.6],
        ),
        colour: '#D0905A',
      },
      {
        outline: [
          [1, -17],
          [17, -28],
          [24, -18],
          [8, -7],
        ],
        corner: 3,
        colour: '#9FB6C4',
        ...softly,
      },
    ],
  );

const egg = (colour: string, spots: string) => () =>
  draw([
    {
      outline: eggOutline(0, 2, 26),
      colour,
      ...lit,
      inside: stroke('M-24 -4Q-12 4 0 -3T24 -4M-24 10Q-12 18 0 11T24 10', spots, 4.6),
      over: stroke('M-11 -9Q-9 -16 -3 -18', '#fff', 4, 0.9),
    },
  ]);
export const goldEgg = egg('#FFC13B', '#E58E1E');
export const silverEgg = egg('#CFDDE6', '#93ABBD');

export const fishOnHook = () => {
  const line = 'M14 -27Q-14 -30 -19 -14V4';
  return (
    stroke(line, tone.ink, 9) +
    stroke(line, '#F3E2C0', 3) +
    draw(
      [
        { outline: leaf(-4, 2, -56, 19, 17, 0.3, 0.5), colour: '#3783BA', ...softly },
        {
          outline: [
            [9, 9],
            [27, -5],
            [23, 9],
            [27, 24],
          ],
          corner: 5,
          colour: '#3783BA',
          ...softly,
        },
        {
          outline: blob(-5, 10, 20, 13.5, [[0, 0.12, 26]]),
          colour: '#68C4E8',
          ...lit,
          inside: fill('M-30 16Q-6 26 24 11V32H-30Z', '#E4F6FA'),
          over: dot(-14, 7, 3.8, tone.ink) + dot(-15.2, 5.8, 1.4, '#fff') + stroke('M-2 4Q2 10 -2 16', '#3783BA', 3),
        },
      ],
      [{ outline: circle(15, -26, 5.6), colour: tone.coral, inside: fill('M5 -26H25V-16H5Z', tone.cream) }],
    )
  );
};

export const compass = () =>
  draw([
    { outline: circle(0, -26, 4.4), colour: '#FFC13B' },
    {
      outline: circle(0, 2, 25),
      colour: '#E3A24A',
      ...lit,
      over: `<circle cy="2" r="18" fill="${tone.cream}" stroke="#B96A35" stroke-width="2.400"/><path d="M11 -9L4.500 6.500L-4.500 -2.500Z" fill="${tone.coral}"/><path d="M-11 13L4.500 6.500L-4.500 -2.500Z" fill="#57B9E2"/>${dot(0, 2, 2.4, tone.ink)}`,
    },
  ]);

/** Fights: two horns crossed before a shield. */
export const crossedHorns = () =>
  draw(
    [
      {
        outline: [
          [0, -27],
          [23, -19],
          [21, 6],
          [0, 27],
          [-21, 6],
          [-23, -19],
        ],
        colour: tone.coral,
        ...lit,
        over: stroke('M-14 -13Q0 -18 14 -13', '#FFD1C0', 3.4, 0.8),
      },
    ],
    [
      {
        outline: [
          [-27, 17],
          [-20, 24],
          [4, 7],
          [21, -17],
          [-1, -2],
        ],
        colour: '#FFF0D0',
        ...softly,
      },
    ],
    [
      {
        outline: [
          [27, 17],
          [20, 24],
          [-4, 7],
          [-21, -17],
          [1, -2],
        ],
        colour: '#FFF0D0',
        ...softly,
      },
    ],
  );

/** What vorns learn: a sprout whose bud is a star. */
export const talent = () =>
  draw([
    {
      outline: tube(
        [
          [0, 26],
          [1, 8],
          [0, -4],
        ],
        [4.4, 3.8, 3.4],
      ),
      colour: '#6DA83C',
    },
    { outline: leaf(0, 18, -160, 24, 15, -0.2, 0.6), colour: '#8FC84F', ...softly },
    { outline: leaf(0, 18, -20, 24, 15, 0.2, 0.6), colour: '#8FC84F', ...softly },
    { outline: star(0, -11, 5, 17.5, 0.52), corner: 4, colour: '#B48AE0', ...softly, over: dot(0, -11, 4, '#FFF0B8') },
  ]);

/** Something happens in the park: a speech bubble with a star. */
export const event = () =>
  draw([
    {
      outline: [
        [-12, 12],
        [2, 12],
        [-12, 27],
      ],
      corner: 3,
      colour: '#FFFDF6',
    },
    { outline: blob(0, -4, 27, 21, [], 30, 2.8), colour: '#FFFDF6', shadow: [-2, -4] },
    { outline: star(0, -4, 5, 14, 0.5), corner: 3, colour: '#FFC13B', bare: true },
  ]);

/** Things from old times on a shelf. */
export const collection = () =>
  draw([
    {
      outline: [
        [-7, -22],
        [7, -22],
        [6, -14],
        [16, -2],
        [11, 15],
        [-11, 15],
        [-16, -2],
        [-6, -14],
      ],
      colour: '#D98B55',
      ...lit,
      inside: stroke('M-18 -2Q0 5 18 -2', '#FFE08A', 4.4) + stroke('M-13 8Q0 13 13 8', '#FFE08A', 3),
    },
    { outline: square(-27, 15, 54, 10), corner: 4, colour: '#B97A4B', shadow: [0, -3] },
  ]);

/** A find: the vase still half in the earth. */
export const buried = () =>
  draw([
    {
      outline: [
        [-7, -24],
        [7, -24],
        [6, -16],
        [16, -4],
        [11, 15],
        [-11, 15],
        [-16, -4],
        [-6, -16],
      ],
      colour: '#D98B55',
      ...lit,
      inside: stroke('M-18 -5Q0 2 18 -5', '#FFE08A', 4.4),
    },
    {
      outline: [
        [-28, 25],
        [-25, 9],
        [-12, 4],
        [2, 8],
        [14, 3],
        [26, 10],
        [28, 25],
      ],
      corner: 6,
      colour: '#A96649',
      ...softly,
      over: dot(-13, 16, 2.4, '#6B3C42') + dot(9, 15, 3, '#6B3C42'),
    },
  ]);

const pips: Record<number, readonly Pt[]> = {
  1: [[0, 0]],
  2: [
    [-1, -1],
    [1, 1],
  ],
  3: [
    [-1, -1],
    [0, 0],
    [1, 1],
  ],
  4: [
    [-1, -1],
    [1, -1],
    [-1, 1],
    [1, 1],
  ],
  5: [
    [-1, -1],
    [1, -1],
    [0, 0],
    [-1, 1],
    [1, 1],
  ],
  6: [
    [-1, -1],
    [1, -1],
    [-1, 0],
    [1, 0],
    [-1, 1],
    [1, 1],
  ],
};

export const dice = (thrown = 5) =>
  draw([
    {
      outline: blob(0, 0, 26, 26, [], 32, 5),
      colour: '#FFFDF6',
      shadow: [-3, -5],
      over: pips[thrown]
        .map(([x, y]) => dot(x * 11.5, y * 11.5, thrown === 1 ? 7.5 : 4.8, thrown === 1 ? tone.coral : tone.ink))
        .join(''),
    },
  ]);

/** The booth at the gate. */
export const booth = () =>
  draw(
    [
      {
        outline: square(-21, -4, 42, 30),
        corner: 4,
        colour: '#FBE3B8',
        shadow: [-3, -3],
        inside: fill('M-13 2H5V15H-13Z', '#8A5B52') + fill('M10 4H17V30H10Z', '#C98A5A'),
      },
    ],
    [
      {
        outline: [
          [-28, -2],
          [-20, -19],
          [20, -19],
          [28, -2],
        ],
        corner: 4,
        colour: tone.teal,
        ...lit,
      },
      {
        outline: circle(0, -19, 9.5),
        colour: '#FFD564',
        ...softly,
        over: stroke(curl(0, -19, 5, 1.5, 50), '#C9701C', 2.8),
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
        over: stroke('M5 4L9 -19', '#398941', 3),
      },
    ],
    [
      { outline: square(-28, 2, 56, 7), corner: 3, colour: '#C98A5A' },
      { outline: square(-28, 15, 56, 7), corner: 3, colour: '#C98A5A' },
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
        stroke('M6 17V12M12 17V12M18 15V11', '#C9A27E', 3),
    },
  ]) + fill('M20 -28Q21.500 -20 28 -19Q21.500 -17.500 20 -10Q18.500 -17.500 12 -19Q18.500 -20 20 -28Z', '#FFC13B');

/** Growing up: the same face with an arrow. */
export const grow = () =>
  put(vorn(), -5, 4, 0.84) +
  draw([
    {
      outline: [
        [19, -28],
        [28, -15],
        [23, -15],
        [23, 0],
        [15, 0],
        [15, -15],
        [10, -15],
      ],
      corner: 2,
      colour: '#FFC13B',
    },
  ]);
