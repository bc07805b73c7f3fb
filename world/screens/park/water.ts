import type { ChildDef, ComponentDef } from '../../format/screen';
import { component, track } from '../pieces/index';
import { prop } from './land';

const size = { width: 200, height: 60 };
const seconds = 6;

/** Where light comes and goes on the water, how wide, and when it is brightest. */
const glints = [
  { x: 108, y: 32, scale: 1, at: 1.2 },
  { x: 44, y: 18, scale: 0.7, at: 3.1 },
  { x: 158, y: 22, scale: 0.8, at: 4.8 },
];

const shine: ComponentDef = {
  name: 'WaterShine',
  ...size,
  opaque: false,
  children: glints.map(({ x, y, scale }, i) => ({ ...prop('glint', x, y, { scale, name: `glint${i}` }), alpha: 0 })),
  transitions: [
    {
      name: 'shine',
      auto: { times: -1 },
      tracks: glints.flatMap(({ x, scale, at }, i) => {
        const left = x - 24 * scale;
        return [
          track(`glint${i}`, 'alpha', [0, 0, 'hold'], [at - 1.2, 0], [at, 0.9], [at + 1.2, 0, 'hold'], [seconds, 0]),
          track(`glint${i}`, 'x', [0, left - 9, 'hold'], [at - 1.2, left - 9, 'linear'], [at + 1.2, left + 9]),
        ];
      }),
    },
  ],
};

/** A pond on which light moves; its middle lies at x, y. */
export const water = (kind: 'pond' | 'pond_wide' | 'oasis', x: number, y: number): ChildDef[] => [
  prop(kind, x, y),
  component('WaterShine', { x: x - size.width / 2, y: y - size.height / 2, ...size, touchable: false }),
];

export const waterComponents: ComponentDef[] = [shine];
