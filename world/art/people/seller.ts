import { bone, type Doll, fixedSlot, type Pose } from '../draw/doll';
import type { Part } from '../draw/parts';
import { blob, tube } from '../draw/shapes';
import { dot, lineOf, oval } from '../draw/svg';
import { type Look, seller } from './looks';
import { headParts, torsoParts } from './person';

const dark = '#3A1F2E';
const lines = (d: string, width: number) => lineOf(d, dark, width);

const face = (over: string): Part => ({ outline: blob(10, 7, 15, 11), colour: 'none', bare: true, over });

const cheeksAndMouth = face(
  `<ellipse cx="-1" cy="9" rx="4.400" ry="2.900" fill="#FF6F61" opacity=".45"/><ellipse cx="21" cy="9" rx="2.600" ry="2.600" fill="#FF6F61" opacity=".45"/>${lines('M8 11q4 4 8 0', 2.4)}`,
);
const openEyes = face(
  oval(5, 2, 2.9, 4.1, dark) + oval(18, 2, 2.5, 4, dark) + dot(4.3, 0.4, 1.1, '#fff') + dot(17.4, 0.4, 1, '#fff'),
);
const closedEyes = face(lines('M1 2q4 4 8 0M15 2q3.400 4 6.500 0', 2.6));

/** Both arms lie folded on the counter. */
function foldedArms({ top, skin }: Look): Part[] {
  const sleeve = (side: 1 | -1): Part => ({
    outline: tube(
      [
        [side * 14, -25],
        [side * 24, -8],
        [side * 4, -4],
      ],
      [7, 7.4, 6.2],
    ),
    colour: top,
    shadow: [-1, -3],
    soft: 0.4,
  });
  return [sleeve(1), { outline: blob(-9, -4, 6.4, 5), colour: skin, soft: 0.4 }, sleeve(-1)];
}

/** Grows and shrinks at the nose of a sleeper. */
const bubble: Part = {
  outline: blob(7, 3, 8, 7.4),
  colour: '#D5F1F7',
  over: oval(4, 0, 2.2, 1.6, '#fff'),
  soft: 0.5,
};

/** From the waist up; 0, 0 is the middle of the counter's edge. */
export const sellerDoll = (): Doll => ({
  bones: [
    bone('torso', undefined, 0, 0),
    bone('head', 'torso', 1, -62),
    bone('bubble', 'head', 14, 8),
    bone('arms', 'torso', 0, -1),
  ],
  slots: [
    fixedSlot(
      'torso',
      'torso',
      'near',
      torsoParts(seller, 'front').map((part) => ({ ...part, matrix: [1, 0, 0, 1, 0, -7] })),
    ),
    fixedSlot('head', 'head', 'near', [...headParts(seller, 'front'), cheeksAndMouth]),
    { name: 'eye', bone: 'head', group: 'near', skin: 'open', skins: { open: [openEyes], close: [closedEyes] } },
    fixedSlot('arms', 'arms', 'near', foldedArms(seller)),
    { name: 'bubble', bone: 'bubble', group: null, skin: null, skins: { on: [bubble] } },
  ],
  line: 3.2,
});

/** As she sleeps when nobody can buy tickets. */
export const sellerAsleep: Pose = {
  bones: { head: { rotation: 17, x: 7, y: 9 } },
  skins: { eye: 'close', bubble: 'on' },
};
