import type { Picture } from '../../format/picture';
import { tone } from '../draw/colour';
import { at } from '../draw/svg';
import { dial, foot, gauge, lawn, lawnSize, needle, path, pathFoot, stone } from './board';
import { hopAreaSize, pathPicture, rings } from './rings';

const stones: Record<string, () => string> = {
  blue: () => stone(tone.lagoon),
  gray: () => stone('#DDB98E'),
  green: () => stone(tone.leaf),
  red: () => stone(tone.coral),
};

export const hopscotchPictures: Picture[] = [
  { name: 'hop_lawn', ...lawnSize, density: 1, large: true, draw: lawn },
  ...rings.map((stones, i) => ({
    name: pathPicture(i + 1),
    width: hopAreaSize.width,
    height: hopAreaSize.height + pathFoot,
    density: 0.5,
    goesOn: true,
    draw: () => path(stones),
  })),
  ...Object.entries(stones).map(([name, draw]) => ({
    name: `hop_${name}`,
    width: 112,
    height: 96,
    draw: () => at(draw(), 56, 48),
  })),
  { name: 'hop_foot', width: 100, height: 40, draw: () => at(foot(), 50, 18) },
  { name: 'hop_dial', width: gauge.width, height: gauge.height, density: 1, draw: dial },
  { name: 'hop_needle', width: 60, height: 160, draw: () => at(needle(), 30, 130) },
];
