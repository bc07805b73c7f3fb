import { sandColours } from '../art/digging/pit';
import { light, shade } from '../art/draw/colour';
import { sandEffect } from '../names';
import { cloud, effect } from './parts';

/** A find leaves the ground, in the colours of its layer. */
export const digging = sandColours.map((sand, i) =>
  effect(
    sandEffect(i + 1),
    cloud('puff', {
      burst: 6,
      life: [0.3, 0.5],
      speed: [70, 170],
      drag: 3,
      size: [34, 58],
      shape: { kind: 'circle', radius: 34 },
      sizeOverLife: [0.5, 1, 0.3],
      colours: [light(sand, 1), sand],
    }),
    cloud('dot', {
      at: [0, -20],
      burst: 16,
      life: [0.4, 0.65],
      speed: [190, 430],
      gravity: 1300,
      size: [9, 24],
      shape: { kind: 'cone', angle: 120, direction: 90 },
      colours: [sand, shade(sand, 0.8), light(sand, 1.4)],
      alphaOverLife: [1, 1, 1, 0.2],
    }),
  ),
);
