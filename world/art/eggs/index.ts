/*
 * Draws what a game of knocking eggs needs: a gold and a silver egg, whole and in halves, with
 * cushion and chip, as well as cracks, a mallet and a burst of light. The eggs, their halves and
 * the cracks share eggSize, so they can be laid over each other without an offset. Cushion, chip
 * and mallet are drawn around their own 0, 0 and moved into their boxes, while cracks and light
 * use box coordinates directly.
 */
import type { Picture } from '../../format/picture';
import { build } from '../buildings/parts';
import { drawEgg, drawEggBottom, drawEggTop, eggSize, type Shell } from '../creatures/egg';
import { tone } from '../draw/colour';
import { blob, n1, points, rad } from '../draw/shapes';
import { at, dot, lineOf, plain } from '../draw/svg';
import { shadeOn } from '../scenery/land';

/**
 * The cast lets a shell name only some fields of Shell without a complaint from the compiler, so a
 * field that the egg drawing starts to read must be added here by hand. The belly colour also dyes
 * the chip.
 */
const shells: Record<'gold' | 'silver', Shell> = {
  gold: {
    id: 201,
    hide: { base: '#F08C1E', belly: '#FFC92E', accent: '#FFF0B8', mark: '#B96A1E' },
    pattern: { kind: 'diamonds' },
  } as Shell,
  silver: {
    id: 202,
    hide: { base: '#7FA3BC', belly: '#D8E6EE', accent: '#FFFFFF', mark: '#5F7F96' },
    pattern: { kind: 'scales' },
  } as Shell,
};

/**
 * Needs the same keys as shells, since a cushion's colour is looked up by the name of its shell.
 */
const cushions: Record<string, string> = { gold: tone.coral, silver: tone.plum };

/** A mallet that strikes to the left; the end of its handle at 0, 0. */
const mallet = () =>
  build(
    { outline: points('-7 0, 7 0, 6 -92, -6 -92'), corner: 4, colour: '#DFA365', shadow: [-4, 0] },
    {
      outline: points('-50 -136, 44 -136, 44 -86, -50 -86'),
      corner: 13,
      colour: '#B97A4B',
      shadow: [-6, -9],
      light: [5, 6],
    },
    {
      outline: points('-54 -138, -36 -138, -36 -84, -54 -84'),
      corner: 7,
      colour: tone.coral,
      shadow: [-2, -8],
      light: [3, 4],
    },
    {
      outline: points('26 -138, 44 -138, 44 -84, 26 -84'),
      corner: 7,
      colour: tone.coral,
      shadow: [-2, -8],
      light: [3, 4],
    },
  );

/** Precious eggs lie soft. */
const cushion = (colour: string) =>
  shadeOn(226, 0, 40) +
  build({
    outline: blob(0, 6, 100, 34, [[-90, -0.22, 40]], 36, 2.8),
    colour,
    shadow: [-8, -12],
    light: [4, 5],
    over: lineOf('M-84 14Q0 36 84 14', '#FFE08A', 5.5),
  }) +
  [-1, 1].map((side) => build({ outline: blob(side * 101, 8, 10, 10), colour: '#FFC13B', shadow: [-2, -3] })).join('');

/**
 * The second crack repeats the first line and branches off from its corners, so the damage seems
 * to grow when one replaces the other.
 */
const cracks = [
  'M62 20L72 44L58 60L76 78',
  'M62 20L72 44L58 60L76 78L60 96M72 44L100 56L92 74L118 84M58 60L32 72L40 92L22 104M76 78L98 104L86 122',
];

/** Light that breaks out of an egg: its beams run to a point, like those around whoever wakes. */
function glory(size: number): string {
  const middle = size / 2;
  const beam = (i: number) => {
    // A point by angle and distance from the middle; inside beam it hides the imported at.
    const at = (degrees: number, far: number) => {
      return `${n1(middle + Math.cos(rad(degrees)) * far)} ${n1(middle + Math.sin(rad(degrees)) * far)}`;
    };
    // At size 300 the long beams reach 147 and the short ones 120.
    const reach = middle * (i % 2 ? 0.98 : 0.8);
    // Beams stand 30 degrees apart and are 24 wide at their base, which leaves 6 open between
    // them.
    return `M${at(i * 30 - 12, middle * 0.4)}L${at(i * 30, reach)}L${at(i * 30 + 12, middle * 0.4)}Z`;
  };
  // The order hides the seams: at size 300 the beams start 60 from the middle, under a disc of 84.
  return (
    plain(Array.from({ length: 12 }, (_, i) => beam(i)).join(''), '#FFCB4A', 0.9) +
    dot(middle, middle, middle * 0.56, '#FFD766', 0.7) +
    dot(middle, middle, middle * 0.4, '#FFFBE8', 0.85)
  );
}

const bit = (colour: string) =>
  build({ outline: points('-15 -9, 4 -15, 17 -2, 6 13, -10 10'), corner: 3, colour, shadow: [-3, -3] });

export const eggsPictures: Picture[] = [
  ...Object.entries(shells).flatMap(([name, shell]): Picture[] => [
    { name: `knock_${name}`, ...eggSize, draw: () => drawEgg(shell) },
    { name: `knock_${name}_top`, ...eggSize, draw: () => drawEggTop(shell) },
    { name: `knock_${name}_bottom`, ...eggSize, draw: () => drawEggBottom(shell) },
    { name: `knock_${name}_cushion`, width: 240, height: 110, draw: () => at(cushion(cushions[name]), 120, 50) },
    { name: `knock_${name}_bit`, width: 44, height: 40, draw: () => at(bit(shell.hide.belly), 22, 20) },
  ]),
  ...cracks.map((d, i) => ({
    name: `knock_crack_${i + 1}`,
    ...eggSize,
    density: 1,
    // No shift here, as the paths are already written in the egg's box.
    draw: () => lineOf(d, tone.ink, 5),
  })),
  { name: 'knock_mallet', width: 120, height: 156, draw: () => at(mallet(), 62, 148) },
  { name: 'knock_glory', width: 300, height: 300, density: 1, draw: () => glory(300) },
];
