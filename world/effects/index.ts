import type { EffectDef } from '../format/effect';
import { battle } from './battle';
import { cloud, effect } from './parts';
import { praise } from './praise';

/** Air that rises through the fishing water, without end. */
const bubbles = effect(
  'paopao',
  cloud('bubble', {
    at: [0, -300],
    rate: 3.2,
    looping: true,
    duration: 1,
    max: 26,
    life: [5, 8],
    speed: [60, 110],
    size: [10, 34],
    shape: { kind: 'box', width: 680, height: 320 },
    sizeOverLife: [0.4, 1, 1.1],
    alphaOverLife: [0, 0.8, 0.8, 0],
    colours: ['#FFFFFF', '#DDF3FB'],
  }),
);

export const effects: EffectDef[] = [...praise, ...battle, bubbles];
