import type { Picture } from '../../format/picture';
import type { Area } from '../../names';
import { light, shade } from '../draw/colour';
import { blob, curl, leaf, points, smooth } from '../draw/shapes';
import { at, dot, lineOf, plain } from '../draw/svg';

// What grows nearer than everybody on the road: dark, without lines, and only in the corners.

/** A page's left corner; the page's edge lies at x `over`, the earth's upper edge at y `ground`. */
export const cornerSize = { width: 214, height: 168, over: 34, ground: 146 };

const blade = (x: number, degrees: number, length: number, width: number, colour: string, bend = 0.2, blunt = 0.1) =>
  plain(smooth(leaf(x, 6, degrees, length, width, bend, blunt)), colour);

/** Blades side by side: [x, degrees, length, width]. */
const blades = (all: readonly (readonly [number, number, number, number])[], colour: string, bend = 0.2, blunt = 0.1) =>
  all.map(([x, degrees, length, width]) => blade(x, degrees, length, width, colour, bend, blunt)).join('');

/** Leaflets on both sides of a bent stalk. */
function frond(x: number, degrees: number, length: number, bend: number, colour: string, slim = 0.38): string {
  const leaflets = Array.from({ length: 9 }, (_, i) => {
    const t = 0.2 + i * 0.085;
    const size = length * (0.36 - t * 0.285);
    const lean = Math.atan(2 * bend * t) * 57.3;
    return [-58, 58]
      .map((side) => smooth(leaf(length * t, bend * t * t * length, lean + side, size, size * slim, 0, 0.5)))
      .join('');
  });
  return at(plain(smooth(leaf(0, 0, 0, length, 7, bend, 0)) + leaflets.join(''), colour), x, 6, 1, degrees);
}

/** A broad leaf with its midrib, folded to the light. */
function broad(x: number, degrees: number, length: number, colour: string): string {
  const bend = 0.3;
  return at(
    plain(smooth(leaf(0, 0, 0, length, length * 0.42, bend, 0.3)), colour) +
      lineOf(`M0 0Q${length * 0.5} 0 ${length * 0.9} ${bend * length * 0.8}`, light(colour, 1.3), 4),
    x,
    6,
    1,
    degrees,
  );
}

/** A hump from which all of it grows; it hangs a little over the earth. */
const hump = (wide: number, high: number, colour: string) =>
  plain(
    smooth(
      points(
        `-50 4, -40 ${-high}, ${wide * 0.3} ${-high * 0.9}, ${wide * 0.66} ${-high * 0.42}, ${wide} 4, ${wide * 0.7} 12, ${wide * 0.4} 9, ${wide * 0.1} 15, -20 11`,
      ),
    ),
    colour,
  );

/** A flower that somebody nearly steps on. */
const flower = (x: number, y: number, size: number, colour: string) =>
  [0, 72, 144, 216, 288]
    .map((turn) => at(plain(smooth(blob(size * 0.6, 0, size * 0.55, size * 0.42)), colour), x, y, 1, turn - 18))
    .join('') + dot(x, y, size * 0.32, '#FFD15C');

const greens = ['#5F9F58', '#458452', '#2F6A4C'] as const;
const [clayBack, clayMiddle, clayFront] = ['#C08A4E', '#8F8A50', '#6E7049'];
const [iceBack, iceMiddle, iceFront] = ['#7FA9B6', '#5A8C9A', '#44727F'];
const snow = hump(156, 24, '#C3DAEE') + hump(140, 14, '#E3F0FA');

/** Two for each part of the park, so that neighbours differ. */
const drawings: Record<Area, readonly [() => string, () => string]> = {
  meadow: [
    () =>
      frond(2, -72, 128, 0.34, greens[0]) +
      frond(40, -50, 104, 0.4, greens[0]) +
      blades(
        [
          [20, -96, 96, 15],
          [42, -84, 84, 15],
          [64, -66, 72, 15],
        ],
        greens[1],
        0.24,
      ) +
      hump(150, 26, greens[1]) +
      frond(-8, -58, 104, 0.42, greens[2]) +
      frond(-16, -98, 96, 0.2, greens[2]) +
      blades(
        [
          [58, -104, 58, 12],
          [78, -80, 50, 12],
          [98, -62, 42, 12],
          [118, -46, 34, 12],
        ],
        greens[2],
        0.26,
      ) +
      hump(134, 15, greens[2]),
    () =>
      blades(
        [
          [10, -88, 124, 12],
          [34, -74, 116, 12],
          [62, -62, 92, 11],
        ],
        greens[0],
        0.22,
      ) +
      broad(-6, -78, 118, greens[1]) +
      broad(26, -48, 106, greens[1]) +
      hump(146, 20, greens[1]) +
      flower(92, -40, 15, '#FFF4DC') +
      flower(124, -20, 12, '#FF9C8C') +
      broad(-20, -52, 92, greens[2]) +
      broad(16, -22, 88, greens[2]) +
      blades(
        [
          [70, -100, 44, 11],
          [92, -76, 38, 11],
          [112, -58, 32, 11],
        ],
        greens[2],
        0.26,
      ) +
      hump(132, 12, greens[2]),
  ],
  desert: [
    () =>
      blades(
        [
          [10, -104, 112, 9],
          [34, -88, 98, 9],
          [58, -74, 84, 9],
          [82, -60, 70, 9],
        ],
        clayBack,
        0.16,
        0,
      ) +
      hump(150, 18, shade(clayBack, 0.6)) +
      blades(
        [
          [14, -112, 108, 30],
          [14, -74, 100, 30],
          [14, -38, 92, 30],
        ],
        clayMiddle,
        0.08,
        0.3,
      ) +
      blades(
        [
          [14, -92, 104, 30],
          [14, -56, 96, 30],
          [14, -22, 88, 30],
        ],
        light(clayMiddle, 0.5),
        0.08,
        0.3,
      ) +
      blades(
        [
          [6, -98, 78, 27],
          [6, -70, 76, 27],
          [6, -44, 74, 27],
          [6, -20, 72, 27],
        ],
        clayFront,
        0.1,
        0.3,
      ) +
      hump(112, 12, clayFront),
    () => {
      const pad = (x: number, y: number, wide: number, high: number, turn: number, colour: string) =>
        at(
          plain(smooth(blob(0, -high, wide, high)), colour) +
            [-0.4, 0.1, 0.5]
              .flatMap((u) => [0.6, 1.2].map((v) => dot(u * wide, -high * v, 2.6, light(colour, 1.8))))
              .join(''),
          x,
          y,
          1,
          turn,
        );
      return (
        blades(
          [
            [70, -96, 92, 8],
            [86, -80, 84, 8],
            [102, -64, 72, 8],
            [54, -108, 80, 8],
          ],
          clayBack,
          0.2,
          0,
        ) +
        pad(-6, -44, 25, 34, -14, clayMiddle) +
        pad(34, -38, 21, 28, 24, clayMiddle) +
        hump(148, 18, shade(clayBack, 0.6)) +
        flower(-20, -112, 12, '#F58FA0') +
        pad(16, 8, 33, 37, 4, clayFront) +
        pad(58, 6, 21, 25, 30, clayFront) +
        blades(
          [
            [92, -100, 44, 9],
            [106, -78, 40, 9],
            [120, -60, 32, 9],
          ],
          clayFront,
          0.2,
          0,
        ) +
        hump(126, 12, clayFront)
      );
    },
  ],
  snow: [
    () =>
      frond(4, -76, 126, 0.26, iceBack) +
      frond(34, -46, 108, 0.3, iceBack) +
      frond(-10, -58, 110, 0.3, iceMiddle) +
      frond(-14, -100, 92, 0.12, iceFront) +
      frond(34, -36, 92, 0.06, iceFront) +
      snow +
      lineOf(curl(20, 0, 9, 1.4, 60), '#B7D3EA', 3.4),
    () => {
      const twig = (d: string, colour: string, width: number) =>
        lineOf(d, colour, width) + at(lineOf(d, '#F0F7FC', width * 0.4), -1, -width * 0.4);
      const berries = [
        [36, -106],
        [-10, -98],
        [62, -88],
        [100, -50],
        [78, -62],
      ];
      return (
        frond(50, -62, 96, 0.24, iceBack, 0.3) +
        twig('M-10 8Q0 -50 36 -104M4 -40Q-8 -60 -10 -96M14 -60Q40 -74 60 -86', '#8A7488', 8) +
        twig('M20 8Q40 -34 98 -48M50 -26Q62 -44 76 -60', '#6F5C74', 8) +
        berries.map(([x, y]) => dot(x, y, 8, '#C8505A') + dot(x - 2.4, y - 2.6, 2.4, '#F2A49C')).join('') +
        frond(-14, -44, 84, 0.2, iceFront) +
        snow
      );
    },
  ],
};

/** Grows to the right from 0, 0 on the earth's upper edge. */
export const cornerLeaves = (area: Area, kind: 1 | 2) => drawings[area][kind - 1]();

export const cornerPictures = (Object.keys(drawings) as Area[]).flatMap((area) =>
  drawings[area].map(
    (draw, i): Picture => ({
      name: `corner_${area}_${i + 1}`,
      width: cornerSize.width,
      height: cornerSize.height,
      density: 1,
      goesOn: true,
      draw: () => at(draw(), cornerSize.over, cornerSize.ground),
    }),
  ),
);
