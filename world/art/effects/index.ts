/*
 * Gathers the effects into one list: the tear drawn here, then the clip frames, then the
 * particles.
 */
import type { Picture } from '../../format/picture';
import { drawGroups } from '../draw/parts';
import { points } from '../draw/shapes';
import { clipPictures } from './clips';
import { particles } from './particles';

/** What a lost child feels. */
const tear: Picture = {
  name: 'tear',
  width: 50,
  height: 50,
  density: 2,
  // The gleam follows the body so that it lies on top, and it tilts around its own centre, 20 31.
  draw: () =>
    drawGroups(
      [
        [
          {
            outline: points('25 5, 32 17, 39 29, 35 42, 25 46, 15 42, 11 29, 18 17'),
            colour: '#7CD0F0',
            shadow: [-3, -4],
            light: [2, 3],
          },
        ],
      ],
      3,
    ) + '<ellipse cx="20" cy="31" rx="3" ry="5" fill="#fff" opacity=".8" transform="rotate(16 20 31)"/>',
};

export const effectPictures: Picture[] = [tear, ...clipPictures, ...particles];
