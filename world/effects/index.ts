import type { EffectDef } from '../format/effect';
import { battle } from './battle';
import { digging } from './digging';
import { cloud, dust, effect } from './parts';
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

/** A catch leaves the water, to the side on which its box stands; the effect follows the hook. */
const splash = effect(
  'splash',
  cloud('puff', {
    at: [-48, 44],
    burst: 6,
    life: [0.25, 0.4],
    speed: [60, 130],
    size: [30, 52],
    shape: { kind: 'circle', radius: 30 },
    sizeOverLife: [0.4, 1, 0.4],
    colours: ['#FFFFFF', '#DDF3FB'],
  }),
  cloud('drop', {
    at: [-48, 48],
    burst: 14,
    life: [0.45, 0.7],
    speed: [260, 520],
    gravity: 1200,
    size: [20, 36],
    shape: { kind: 'cone', angle: 110, direction: 100 },
    colours: ['#FFFFFF', '#BFE9FA', '#8ED8F0'],
  }),
);

/** A vorn whom the player has lifted stands on its feet again, and liked it. */
const landing = effect(
  'landing',
  dust(7, ['#F6DFAE', '#D9AE72']),
  cloud('dot', {
    burst: 8,
    life: [0.35, 0.55],
    speed: [130, 280],
    gravity: 900,
    size: [8, 14],
    shape: { kind: 'cone', angle: 110, direction: 90 },
    colours: ['#B97F4E', '#E3BC83'],
  }),
  cloud('heart', {
    at: [0, 90],
    burst: 3,
    life: [0.9, 1.3],
    speed: [130, 210],
    drag: 1.4,
    size: [26, 42],
    angle: [-14, 14],
    shape: { kind: 'cone', angle: 70, direction: 90 },
    sizeOverLife: [0.3, 1, 1, 0.8],
  }),
);

export const effects: EffectDef[] = [...praise, ...battle, bubbles, splash, landing, ...digging];
