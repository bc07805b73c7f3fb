import type { Picture } from '../../format/picture';
import { light, mix, shade } from '../draw/colour';
import { curl, layer, roundRect } from '../draw/shapes';
import { at, dot, lineOf, plain } from '../draw/svg';
import { inside } from '../interface/surfaces';
import type { Drawing } from './draw';

/** A wide card that promises something: old layers in its own colour, the sign of it at the right, room for words at the left. */
export function banner(name: string, colour: string, sign: Drawing): Picture {
  const [width, height] = [560, 150];
  return {
    name,
    width,
    height,
    density: 1.2,
    draw: () => {
      const d = roundRect(3, 3, width - 6, height - 6, 28);
      const sky = light(colour, 1.6);
      return (
        plain(roundRect(0, 0, width, height, 31), shade(colour, 1.6)) +
        plain(d, mix(sky, '#FFF4DC', 0.35)) +
        inside(
          d,
          dot(455, 70, 92, '#FFF8DD', 0.55) +
            dot(455, 70, 66, '#FFF8DD', 0.7) +
            plain(layer(-20, width + 20, 92, 7, 80, 1, height), light(colour, 0.8), 0.9) +
            plain(layer(-20, width + 20, 113, 6, 62, 2.4, height), colour, 0.9) +
            plain(layer(-20, width + 20, 133, 4, 70, 4, height), shade(colour, 0.8)) +
            lineOf(curl(338, 128, 15, 1.7, 60), light(colour, 1), 4.5, 0.8) +
            lineOf(roundRect(5.5, 5.5, width - 11, height - 11, 26), '#fff', 5, 0.85),
        ) +
        at(sign(), 455, 72, 1.72)
      );
    },
  };
}
