import { sandColours } from '../art/digging/pit';
import { light, shade } from '../art/draw/colour';
import { sandEffect } from '../names';
import { cloud, dust, effect } from './parts';

/** A find leaves the ground, in the colours of its layer. */
export const digging = sandColours.map((sand, i) =>
  effect(
    sandEffect(i + 1),
    dust(6, [light(sand, 1), sand]),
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
