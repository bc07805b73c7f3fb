import type { BoneDef } from '../../format/rig';
import { shade, tone } from '../draw/colour';
import { type Doll, type DollSlot, shadowSlot } from '../draw/doll';
import { identity, type Matrix, type Part, within } from '../draw/parts';
import { blob, curl, leaf, type Pt, tube } from '../draw/shapes';
import { dot, lineOf, oval } from '../draw/svg';
import { backOfHead, fringe, hairBehind } from './hair';
import { hatParts } from './hats';
import type { Look } from './looks';

/** People are seen from the front or, at the fences, from behind: every slot has these two skins. */
export type View = 'front' | 'back';

const eyeColour = '#3A1F2E';
const blush = '#FF6F61';

interface Measures {
  legs: number;
  /** The hips' height above the ground. */
  hip: number;
  scale: number;
  headScale: number;
}

const measuresOf = ({ child, dress }: Look): Measures => {
  const legs = child ? 24 : 28;
  return { legs, hip: legs + (dress ? 0 : 1), scale: child ? 0.74 : 1, headScale: child ? 1.16 : 1 };
};

function legParts({ bottom, dress, skin }: Look, length: number, far: boolean, view: View): Part[] {
  const toe = view === 'back' ? 7 : 13;
  const trousers = far ? shade(bottom, 0.8) : bottom;
  const shoe: Pt[] = [
    [-7, length - 5],
    [5, length - 6],
    [toe, length - 2],
    [toe, length + 4],
    [-7.5, length + 4],
  ];
  return [
    {
      outline: tube(
        [
          [0, 0],
          [0, length * 0.55],
          [0, length - 2],
        ],
        [8.4, 7.6, 7],
      ),
      colour: dress ? (far ? shade(skin, 0.5) : skin) : trousers,
      shadow: [-3, 0],
    },
    { outline: shoe, colour: far ? '#5B3B4A' : '#6E4656', shadow: [0, -3] },
  ];
}

/** Coat or dress around the hips at 0, 0. */
export function torsoParts(look: Look, view: View): Part[] {
  const { top, dress, stripe, apron, badge, scarf } = look;
  const hem = dress ? 25 : 19;
  const outline: Pt[] = [
    [-13, -34],
    [0, -38],
    [13, -34],
    [17, -16],
    [hem, 2],
    [hem - 4, 6],
    [0, 7],
    [-hem + 4, 6],
    [-hem, 2],
    [-17, -16],
  ];
  const stripes = stripe
    ? [0, 1, 2, 3].map(
        (i) => `<path d="M-30 ${i * 10 - 27}q30 5 60 0" stroke="${stripe}" stroke-width="4.4" fill="none"/>`,
      )
    : [];
  const cloth =
    apron && view === 'front'
      ? `<path d="M-13 -22h26l5 40h-36z" fill="${apron}"/><path d="M-13 -22L-9 -42M13 -22L9 -42" stroke="${apron}" stroke-width="5"/>`
      : '';
  const mark = badge && view === 'front' ? lineOf(curl(4, -10, 6.6, 1.5, 60), badge, 2.8) : '';
  const coat: Part = { outline, colour: top, inside: stripes.join('') + cloth + mark, shadow: [-5, -4], light: [2, 3] };
  if (!scarf) return [coat];
  const loop: Part = { outline: blob(0, -35, 16, 6.5), colour: scarf, shadow: [0, -3], soft: 0.4 };
  const end: Part = { outline: leaf(-8, -34, 104, 25, 11, 0, 0.9), colour: scarf, shadow: [-3, 0], soft: 0.4 };
  return view === 'front' ? [coat, loop, end] : [coat, loop];
}

function armParts({ top, skin }: Look, far: boolean): Part[] {
  const sleeve = tube(
    [
      [0, 0],
      [0, 13],
      [0, 23],
    ],
    [7.2, 6.8, 6.4],
  );
  return [
    { outline: blob(0, 29, 5.6, 5.8), colour: far ? shade(skin, 0.4) : skin },
    { outline: sleeve, colour: far ? shade(top, 0.7) : top, shadow: [-2, -1], soft: far ? 0 : 0.4 },
  ];
}

export type Face = 'smile' | 'blink' | 'happy';

const stroke = (d: string, width: number) => lineOf(d, eyeColour, width);

function drawFace(face: Face): string {
  const cheeks = oval(-1, 9, 4.4, 2.9, blush, 0.45) + oval(21, 9, 2.6, 2.6, blush, 0.45);
  const dots =
    oval(5, 2, 2.9, 4.1, eyeColour) +
    oval(18, 2, 2.5, 4, eyeColour) +
    dot(4.3, 0.4, 1.1, '#fff') +
    dot(17.4, 0.4, 1, '#fff');
  const smile = stroke('M8 11q4 4 8 0', 2.4);
  if (face === 'smile') return cheeks + dots + smile;
  if (face === 'blink') return cheeks + stroke('M1.500 2.500h7M15 2.500h6', 2.6) + smile;
  return `${cheeks}${stroke('M1 3q4 -6 8 0M15 3q3.400 -6 7 0', 3)}<path d="M7 9.500q5 1.600 10 0q-1 7.400 -5 7.400t-5 -7.400z" fill="#7A2438"/>`;
}

/** Face features, on a head of radius 23.5. */
const facePart = (face: Face): Part => ({
  outline: blob(10, 7, 15, 11),
  colour: 'none',
  bare: true,
  over: drawFace(face),
});

export function headParts(look: Look, view: View): Part[] {
  if (view === 'back') return [...backOfHead(look), ...hatParts(look, true)];
  const skull: Part = {
    outline: blob(0, 0, 24.4, 23.5, [[70, 0.04, 50]]),
    colour: look.skin,
    shadow: [-4, -5],
    light: [2, 3],
    soft: 0.4,
  };
  const ear: Part = {
    outline: blob(-17, 6, 4.6, 5.6),
    colour: look.skin,
    over: lineOf('M-19 4.500q4.500 -1.500 3.600 4', shade(look.skin, 1.2), 2),
  };
  return [...hairBehind(look), skull, fringe(look), ear, ...hatParts(look, false)];
}

function packParts({ propColour = tone.amber }: Look, view: View): Part[] {
  const flap = `<path d="M-9 -6h18" stroke="${shade(propColour)}" stroke-width="10" stroke-linecap="round"/>`;
  const outline = view === 'back' ? blob(0, -16, 17, 18, [[-90, 0.06, 40]], 30, 3) : blob(-18, -16, 12, 17, [], 30, 3);
  return [
    { outline, colour: propColour, inside: view === 'back' ? flap : '', shadow: [-3, -5], light: [3, 4], soft: 0.5 },
  ];
}

function giftParts({ propColour = tone.teal }: Look): Part[] {
  const ribbon = '#FFD15C';
  const box: Part = {
    outline: [
      [-17, -24],
      [17, -24],
      [18, -10],
      [17, 6],
      [0, 8],
      [-17, 6],
      [-18, -10],
    ],
    colour: propColour,
    inside: `<path d="M0 -30v44M-20 -11q20 5 40 0" stroke="${ribbon}" stroke-width="7" fill="none"/>`,
    shadow: [-5, -5],
    light: [3, 3],
    soft: 0.6,
  };
  const bow = [-140, -40].map(
    (angle): Part => ({ outline: leaf(0, -24, angle, 18, 15, 0, 0.95), colour: ribbon, shadow: [-2, -3], soft: 0.5 }),
  );
  return [box, ...bow];
}

const cameraPart: Part = {
  outline: blob(5, -12, 11, 7.6, [], 30, 4),
  colour: '#5B5368',
  over: '<circle cx="6" cy="-12" r="4.600" fill="#9EDCEB" stroke="#34283C" stroke-width="2"/>',
  soft: 0.6,
};

/** A balloon on its string, from the hand: high enough to leave the face of whoever walks beside the child. */
const balloonParts = ({ propColour = tone.coral }: Look): Part[] => [
  {
    outline: [
      [-0.6, 0],
      [5.6, -56],
      [2.4, -110],
      [4, -110],
      [7, -56],
      [0.8, 0],
    ],
    colour: tone.ink,
    bare: true,
  },
  {
    outline: blob(3, -132, 18, 22, [[90, 0.08, 16]]),
    colour: propColour,
    inside: '<ellipse cx="-3" cy="-141" rx="4" ry="6.400" fill="#fff" opacity=".6" transform="rotate(24 -3 -141)"/>',
    shadow: [-5, -6],
  },
];

/** How the arms hang: both at the gift, one up with the balloon, or loosely at the sides. */
function armRest({ prop }: Look): { far: number; near: number } {
  if (prop === 'gift') return { far: -30, near: -46 };
  return { far: prop === 'balloon' ? -64 : -16, near: 13 };
}

/** A whole person, 124 high when grown up. */
export function personDoll(look: Look): Doll {
  const { legs, hip, scale, headScale } = measuresOf(look);
  const bone = (name: string, parent: string | undefined, x: number, y: number, rotation = 0): BoneDef => ({
    name,
    parent,
    x: x * scale,
    y: y * scale,
    rotation,
  });
  const arms = armRest(look);
  const sized = (parts: readonly Part[], k = scale): Part[] => {
    const matrix: Matrix = [k, 0, 0, k, 0, 0];
    return parts.map((part) => ({ ...part, matrix: within(matrix, part.matrix ?? identity) }));
  };
  const slot = (name: string, on: string, group: string | null, draw: (view: View) => Part[], k = scale): DollSlot => ({
    name,
    bone: on,
    group,
    skin: 'front',
    skins: { front: sized(draw('front'), k), back: sized(draw('back'), k) },
  });
  const head = scale * headScale;
  const faces = (['smile', 'blink', 'happy'] as const).map((face) => [face, sized([facePart(face)], head)]);
  const held = (name: Look['prop'], draw: (view: View) => Part[]) => (look.prop === name ? draw : () => []);
  const slots: DollSlot[] = [
    shadowSlot(50 * scale),
    slot('legFar', 'legFar', null, (view) => legParts(look, legs, true, view)),
    slot('armFar', 'armFar', null, () => armParts(look, true)),
    slot(
      'balloon',
      'hand',
      null,
      held('balloon', () => balloonParts(look)),
    ),
    slot(
      'packFar',
      'torso',
      null,
      held('pack', (view) => (view === 'front' ? packParts(look, view) : [])),
    ),
    slot('legNear', 'legNear', 'near', (view) => legParts(look, legs, false, view)),
    slot('torso', 'torso', 'near', (view) => torsoParts(look, view)),
    slot(
      'pack',
      'torso',
      'near',
      held('pack', (view) => (view === 'back' ? packParts(look, view) : [])),
    ),
    slot(
      'camera',
      'torso',
      'near',
      held('camera', (view) => (view === 'front' ? [cameraPart] : [])),
    ),
    slot('armNear', 'armNear', 'near', () => armParts(look, false)),
    slot('head', 'head', 'near', (view) => headParts(look, view), head),
    { name: 'face', bone: 'head', group: 'near', skin: 'smile', skins: { ...Object.fromEntries(faces), back: [] } },
    slot(
      'gift',
      'gift',
      null,
      held('gift', (view) => (view === 'front' ? giftParts(look) : [])),
    ),
  ];
  return {
    bones: [
      bone('ground', undefined, 0, 0),
      bone('root', undefined, 0, 0),
      bone('legFar', 'root', 6, -legs - 4),
      bone('legNear', 'root', -6, -legs - 4),
      bone('torso', 'root', 0, -hip),
      bone('armFar', 'torso', 11, -29, arms.far),
      bone('hand', 'armFar', 0, 29, -arms.far),
      bone('armNear', 'torso', -12, -29, arms.near),
      bone('head', 'torso', 0, -55 - (headScale - 1) * 22),
      bone('gift', 'torso', 9, 3),
    ],
    slots: slots.filter((one) => Object.values(one.skins).some((parts) => parts.length > 0)),
    line: look.child ? 3 : 3.2,
  };
}
