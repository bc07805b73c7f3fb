import { light, shade } from '../draw/colour';
import type { Part } from '../draw/parts';
import { blob, curl, leaf, type Pt } from '../draw/shapes';
import type { Look } from './looks';

const band = (d: string, colour: string, width: number) =>
  `<path d="${d}" stroke="${colour}" stroke-width="${width}" fill="none"/>`;

function cap(colour: string, back: boolean): Part[] {
  const crown: Pt[] = [
    [-26, -9],
    [-21, -27],
    [0, -34],
    [20, -27],
    [26, -10],
    [10, -14],
    [-10, -13],
  ];
  const peak: Pt[] = [
    [6, -14],
    [26, -14],
    [39, -8],
    [38, -4],
    [22, -7],
    [6, -9],
  ];
  const top: Part = {
    outline: crown,
    colour,
    inside: band('M0 -36v24', light(colour, 1.6), 11),
    shadow: [-4, -3],
    light: [3, 3],
    soft: 0.5,
  };
  return back ? [top] : [top, { outline: peak, colour: shade(colour, 0.8), soft: 0.5 }];
}

/** A hat with a brim; rangers wear it smaller and with the park's curl. */
function brimmed(colour: string, ribbon: string, ranger: boolean, back: boolean): Part[] {
  const brim: Part = {
    outline: blob(0, -13, ranger ? 33.5 : 39, 10),
    colour,
    shadow: [0, -4],
    light: [0, 2],
    soft: 0.5,
  };
  const crown: Part = {
    outline: [
      [-20, -15],
      [-19, -30],
      [-8, -37],
      [8, -37],
      [19, -30],
      [20, -15],
      [0, -11],
    ],
    colour,
    inside: band('M-24 -18q24 8 48 0', ribbon, 7.5),
    shadow: [-4, -2],
    light: [3, 3],
    soft: 0.3,
  };
  if (!ranger || back) return [brim, crown];
  const curlMark = `<path d="${curl(9, -25, 4, 1.3, 60)}" stroke="#B86A2C" stroke-width="2" fill="none"/>`;
  return [brim, crown, { outline: blob(9, -25, 6.4, 6.4), colour: '#FFD978', over: curlMark, soft: 0.6 }];
}

function topHat(colour: string): Part[] {
  const crown: Pt[] = [
    [-19, -18],
    [-21, -46],
    [-15, -51],
    [15, -51],
    [21, -46],
    [19, -18],
    [0, -14],
  ];
  return [
    { outline: blob(0, -17, 31, 7), colour, shadow: [0, -3], soft: 0.5 },
    {
      outline: crown,
      colour,
      inside: band('M-26 -23q26 7 52 0', '#FFC145', 8),
      shadow: [-6, -2],
      light: [4, 3],
      soft: 0.3,
    },
  ];
}

/** Hats sit on a head of radius 23.5. */
export function hatParts({ hat, hatColour = '#FFC145', scarf = '#E0524D' }: Look, back: boolean): Part[] {
  switch (hat) {
    case 'cap':
      return cap(hatColour, back);
    case 'sun':
    case 'ranger':
      return brimmed(hatColour, scarf, hat === 'ranger', back);
    case 'top':
      return topHat(hatColour);
    case 'bow':
      return [-150, -30].map((angle) => ({
        outline: leaf(back ? 8 : -8, -28, angle, 18, 17, 0, 0.95),
        colour: hatColour,
        shadow: [-2, -3],
        soft: 0.4,
      }));
    default:
      return [];
  }
}
