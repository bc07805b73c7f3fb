import type { Picture } from '../../format/picture';
import { at } from '../draw/svg';
import { far, heights, near, type Reach, sky } from './backdrop';
import { campPicture } from './camp';
import { festivePictures } from './festive';
import { cornerPictures } from './foreground';
import { pageWidth } from './land';
import { ledgeCards } from './ledges';
import { panoramas } from './panorama';
import { propPictures } from './props';

/** The pages' grounds by name: one for each part of the park, and one for each store between two parts. */
export const grounds = {
  meadow: ['meadow', 'meadow'],
  desert: ['desert', 'desert'],
  snow: ['snow', 'snow'],
  gift: ['meadow', 'desert'],
  ice: ['desert', 'snow'],
} as const satisfies Record<string, Reach>;
export type Ground = keyof typeof grounds;

/** Where the two great pictures of a page lie; the far one covers the seam. */
export const farTop = 540;
export const nearTop = 876;

const backdrops = Object.entries(grounds).flatMap(([name, reach]): Picture[] => [
  // Nothing but soft colours: a few pixels do.
  {
    name: `sky_${name}`,
    width: pageWidth,
    height: heights.horizon - heights.sky,
    density: 0.125,
    draw: () => at(sky(reach), 0, -heights.sky),
  },
  {
    name: `far_${name}`,
    width: pageWidth,
    height: nearTop + 4 - farTop,
    // In the haze, and behind a near one that isn't drawn finer.
    density: 1,
    draw: () => at(far(reach), 0, -farTop),
  },
  {
    name: `near_${name}`,
    width: pageWidth,
    height: heights.page - nearTop,
    density: 1,
    large: true,
    draw: () => at(near(reach), 0, -nearTop),
  },
]);

export const scenery: Picture[] = [
  ...backdrops,
  ...propPictures,
  ...festivePictures,
  ...cornerPictures,
  ...ledgeCards,
  campPicture,
  ...panoramas,
];
