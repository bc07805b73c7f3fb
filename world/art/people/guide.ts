import { shade } from '../draw/colour';
import { bone, type Doll, fixedSlot } from '../draw/doll';
import type { Part } from '../draw/parts';
import { blob, curl, leaf, n1, type Pt, tube } from '../draw/shapes';
import { lineOf, oval, plain } from '../draw/svg';

/** The girl who explains the park: large, beside her speech bubble. Some 420 high, feet at 0, 0. */

const skin = '#FFD3AC';
const hair = '#C97B3D';
const green = '#7FB455';
const cream = '#FFF0CF';
const red = '#E8574A';
const leather = '#A5683F';
const dark = '#3A1F2E';

// ---- head, around its own centre

/** Bound at the back of the head; it swings from there. */
const ponytail: Part[] = [
  {
    outline: tube(
      [
        [0, 0],
        [-34, 18],
        [-48, 66],
        [-34, 112],
      ],
      [15, 27, 25, 4],
    ),
    colour: hair,
    inside: lineOf('M-8 4Q-42 22 -42 92M-22 4Q-56 34 -52 74', shade(hair, 0.8), 4),
    shadow: [-6, -7],
    light: [4, 4],
  },
  { outline: blob(-2, 2, 12, 14), colour: red, shadow: [-2, -4], soft: 0.5 },
];

const headParts: Part[] = [
  { outline: blob(-10, 0, 86, 78, [[150, 0.05, 40]]), colour: shade(hair, 0.5), shadow: [-6, -6] },
  {
    outline: blob(4, 4, 76, 70, [
      [60, 0.05, 40],
      [110, 0.04, 40],
    ]),
    colour: skin,
    shadow: [-8, -9],
    soft: 0.4,
    over:
      oval(-10, 40, 13, 8, '#FF7F6B', 0.5) +
      oval(70, 38, 8, 7, '#FF7F6B', 0.5) +
      lineOf('M40 24q5 3 1 7', shade(skin, 1.3), 4),
  },
  {
    outline: [
      [-78, 30],
      [-90, -18],
      [-66, -68],
      [0, -88],
      [62, -70],
      [84, -20],
      [78, -2],
      [64, -30],
      [36, -44],
      [20, -24],
      [4, -40],
      [-26, -28],
      [-48, 4],
      [-54, 40],
      [-66, 52],
    ],
    colour: hair,
    inside: lineOf('M4 -84Q-38 -64 -50 -8M12 -84Q30 -66 34 -42', shade(hair, 0.8), 4),
    shadow: [-6, -7],
    light: [5, 8],
    soft: 0.35,
  },
  { outline: blob(-58, 26, 14, 17), colour: skin, over: lineOf('M-64 22q12 -6 11 10', shade(skin, 1.3), 4), soft: 0.3 },
];

/** A ranger's hat with the park's badge. */
const hat: Part[] = [
  { outline: blob(-2, -46, 112, 27, [[10, 0.05, 40]]), colour: green, shadow: [0, -10], light: [0, 5], soft: 0.5 },
  {
    outline: [
      [-62, -50],
      [-60, -98],
      [-34, -122],
      [-4, -114],
      [26, -122],
      [54, -98],
      [58, -50],
      [-2, -38],
    ],
    colour: green,
    inside: lineOf('M-78 -62Q-2 -36 74 -62', red, 20),
    shadow: [-9, -7],
    light: [7, 8],
    soft: 0.3,
  },
  {
    outline: blob(24, -74, 18, 18),
    colour: '#FFD978',
    over: lineOf(curl(24, -74, 11.5, 1.7, 60), '#B86A2C', 4.4),
    shadow: [-3, -4],
    soft: 0.6,
  },
];

function openEye(x: number, rx: number): string {
  const y = 12;
  const lashes = `M${n1(x - rx - 5)} ${y - 7}Q${n1(x - rx * 0.7)} ${y - 24} ${n1(x + 1)} ${y - 23}T${n1(x + rx + 2)} ${y - 9}`;
  return (
    oval(x, y, rx, 20, dark) +
    plain(
      `M${n1(x - rx * 0.78)} ${y + 5}a${n1(rx * 0.8)} 13 0 0 0 ${n1(rx * 1.56)} 0q${n1(-rx * 0.78)} 5 ${n1(-rx * 1.56)} 0`,
      '#6FA85A',
    ) +
    oval(x - 3, y - 8, rx * 0.42, 6.4, '#fff') +
    oval(x + 4, y + 7, 2.4, 2.6, '#fff', 0.9) +
    lineOf(lashes, dark, 4.6)
  );
}

const brows = lineOf('M4 -22q12 -8 23 -3M55 -25q9 -5 17 0', shade(hair, 1.6), 4.4);
const face = (x: number, y: number, rx: number, ry: number, over: string): Part => ({
  outline: blob(x, y, rx, ry, [], 16),
  colour: 'none',
  bare: true,
  over,
});

const eyes: Record<string, Part[]> = {
  open: [face(38, -2, 44, 34, openEye(16, 14) + openEye(61, 11.5) + brows)],
  closed: [face(38, -2, 44, 34, lineOf('M3 14q13 11 27 1M51 14q10 10 21 0', dark, 5) + brows)],
  happy: [face(38, -2, 44, 34, lineOf('M3 18q13 -18 27 0M51 17q10 -16 20 0', dark, 5.4) + brows)],
};

const gape = (height: number) =>
  `<path d="M28 43q14 5 28 0q-1 ${height} -14 ${height}t-14 ${-height}z" fill="#7A2438" stroke="${dark}" stroke-width="3.6" stroke-linejoin="round"/>` +
  oval(42, 43 + height * 0.76, 7, height * 0.2, '#FF8C7A');

const mouths: Record<string, Part[]> = {
  smile: [face(42, 48, 22, 14, lineOf('M28 44q14 13 28 0', dark, 4.4))],
  open: [face(42, 48, 22, 20, gape(21))],
  small: [face(42, 48, 22, 14, gape(11))],
};

// ---- body, around the hips

const torso: Part[] = [
  {
    outline: [
      [-40, -86],
      [0, -94],
      [38, -86],
      [46, -50],
      [44, 4],
      [0, 10],
      [-44, 4],
      [-48, -50],
    ],
    colour: cream,
    shadow: [-10, -6],
    light: [5, 5],
  },
  {
    outline: [
      [-42, -84],
      [-20, -88],
      [-12, -40],
      [-10, 10],
      [-48, 6],
      [-52, -46],
    ],
    colour: green,
    inside: lineOf('M-42 -22h20v18h-20z', shade(green, 0.9), 4),
    shadow: [-6, -5],
    light: [4, 4],
    soft: 0.45,
  },
  {
    outline: [
      [24, -88],
      [40, -84],
      [50, -46],
      [48, 6],
      [24, 10],
      [22, -40],
    ],
    colour: green,
    shadow: [-8, -5],
    soft: 0.45,
  },
  { outline: blob(2, -88, 40, 15), colour: red, shadow: [0, -7], light: [0, 3], soft: 0.45 },
  { outline: leaf(14, -84, 72, 46, 24, 0, 0.9), colour: red, shadow: [-5, -2], soft: 0.45 },
];

const shorts: Part[] = [
  {
    outline: [
      [-46, -4],
      [0, 2],
      [46, -4],
      [52, 34],
      [8, 40],
      [2, 26],
      [-4, 40],
      [-52, 34],
    ],
    colour: leather,
    inside:
      lineOf('M-56 2q56 12 112 0', shade(leather, 1.4), 13) +
      `<rect x="-2" y="-1" width="17" height="15" rx="4" fill="#FFD978"/>`,
    shadow: [-8, -5],
    light: [4, 0],
  },
];

function legParts(far: boolean): Part[] {
  const boot: Pt[] = [
    [-19, 48],
    [18, 48],
    [20, 66],
    [42, 74],
    [44, 88],
    [12, 89],
    [-20, 88],
    [-21, 68],
  ];
  const tone = (colour: string) => (far ? shade(colour, 0.7) : colour);
  return [
    {
      outline: tube(
        [
          [0, 0],
          [0, 34],
          [0, 64],
        ],
        [20, 18, 16],
      ),
      colour: tone(skin),
      shadow: [-7, 0],
    },
    { outline: blob(0, 50, 20, 10), colour: tone(cream), shadow: [-3, -3], soft: 0.4 },
    {
      outline: boot,
      colour: tone('#7E4A4A'),
      inside: lineOf('M-24 84h72', tone('#5B3340'), 9) + lineOf('M8 56l12 3M8 65l14 2', tone('#F2C46B'), 4),
      shadow: [-5, -5],
      light: [4, 4],
    },
  ];
}

/** Upper arm in its sleeve, lower arm and hand; bent by `bend` at the elbow. */
function armParts(elbow: Pt, wrist: Pt, hand: Part[]): Part[] {
  const forearm: Part = {
    outline: tube([[elbow[0] * 0.7, elbow[1] * 0.7], elbow, wrist], [13, 13, 10.5]),
    colour: skin,
    shadow: [-4, -4],
  };
  const sleeve: Part = {
    outline: tube([[0, 0], [elbow[0] * 0.5, elbow[1] * 0.5], elbow], [17, 18, 19]),
    colour: cream,
    inside: '',
    shadow: [-5, -5],
    light: [3, 3],
    soft: 0.45,
  };
  return [forearm, ...hand, sleeve];
}

/** An open hand that points upwards, with four fingers and a thumb in one mitten shape. */
function openHand([x, y]: Pt): Part[] {
  const finger = (dx: number, dy: number, degrees: number, length: number): Part => ({
    outline: leaf(x + dx, y + dy, degrees, length, 12, 0, 1),
    colour: skin,
    soft: 0.3,
  });
  return [
    finger(-7, -6, -112, 24),
    finger(0, -8, -92, 27),
    finger(7, -6, -72, 25),
    finger(8, 2, -28, 21),
    { outline: blob(x, y, 14, 14), colour: skin, shadow: [-3, -4] },
  ];
}

export function guideDoll(): Doll {
  const near = 'near';
  return {
    bones: [
      bone('root', undefined, 0, 0),
      bone('torso', 'root', 0, -118),
      bone('head', 'torso', 2, -164),
      bone('ponytail', 'head', -70, -22),
      bone('armFar', 'torso', 36, -68),
      bone('armNear', 'torso', -40, -68),
      bone('legs', 'root', 0, -88),
    ],
    slots: [
      fixedSlot('ponytail', 'ponytail', null, ponytail),
      fixedSlot(
        'legFar',
        'legs',
        null,
        legParts(true).map((part) => ({ ...part, matrix: [1, 0, 0, 1, 22, -3] })),
      ),
      fixedSlot('armFar', 'armFar', near, armParts([40, 22], [64, -26], openHand([67, -38]))),
      fixedSlot(
        'legNear',
        'legs',
        near,
        legParts(false).map((part) => ({ ...part, matrix: [1, 0, 0, 1, -22, 0] })),
      ),
      fixedSlot('torso', 'torso', near, [...shorts, ...torso]),
      fixedSlot(
        'armNear',
        'armNear',
        near,
        armParts([-30, 40], [-2, 66], [{ outline: blob(4, 68, 14, 13), colour: skin, shadow: [-3, -3] }]),
      ),
      fixedSlot('head', 'head', near, [
        ...headParts,
        ...hat.map((part): Part => ({ ...part, matrix: [1, 0, 0, 1, 0, -13] })),
      ]),
      { name: 'eyes', bone: 'head', group: near, skin: 'open', skins: eyes },
      { name: 'mouth', bone: 'head', group: near, skin: 'smile', skins: mouths },
    ],
    line: 4,
  };
}
