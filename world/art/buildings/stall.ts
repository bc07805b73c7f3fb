import type { Picture } from '../../format/picture';
import { light, shade } from '../draw/colour';
import { roundRect } from '../draw/shapes';
import { at, lineOf, plain } from '../draw/svg';
import { rays } from '../interface/marks';
import { stage } from '../interface/stages';
import { inside } from '../interface/surfaces';
import { awning, counter, planks } from './parts';

const wood = '#E3A868';
const wall = '#FBE0AE';

/** The shop from before its counter, which is a picture of its own: somebody stands between. */
const behindCounter = (width: number, height: number) =>
  planks(0, 0, width, height, light(wall, 0.2), 5) +
  at(rays(280, '#FFD25E', '#FFE9A8'), width / 2 - 140, -6) +
  awning(-12, -8, width + 24, 60, '#45B8AE', 13);

export const counterSize = { width: 604, height: 66 };

function drawCounter(): string {
  const { width, height } = counterSize;
  const front = `M0 8H${width}V${height - 27}a27 27 0 0 1 -27 27H27a27 27 0 0 1 -27 -27Z`;
  return (
    plain(front, wood) +
    inside(
      front,
      planks(0, 8, width, height, wood, 3) +
        plain(`M0 20H${width}V32H0Z`, shade(wood, 0.7), 0.5) +
        lineOf(roundRect(3, -40, width - 6, height + 37, 24), '#D9A56B', 6),
    ) +
    counter(5, 4, width - 10, '#F0BE82')
  );
}

export const stallPictures: Picture[] = [
  { ...stage('stage_stall', 268, behindCounter, wall), density: 1 },
  { name: 'stall_counter', ...counterSize, draw: drawCounter },
];
