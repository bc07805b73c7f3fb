import { shoreSize, waterLine } from '../../art/fishing/sea';
import type { ChildDef, FollowDef, PageLook } from '../../format/screen';
import { anchor, fullScreen, image, stretch } from '../pieces/index';

/** Moves with the surface of the water, which lies higher on low screens. */
export const afloat: FollowDef[] = [{ to: 'surface', y: 'top' }];

/** The sea as high as the screen; what stands at its far side keeps its shape. */
export const waters = (pages?: PageLook[]): ChildDef[] => [
  image('fish_sea', fullScreen, { follow: stretch, pages }),
  anchor('surface', 0, waterLine, { follow: [{ y: 'scale' }] }),
  image('fish_shore', { x: 0, y: waterLine + 4 - shoreSize.height, ...shoreSize }, { follow: afloat, pages }),
];
