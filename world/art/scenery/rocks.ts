import { light, shade } from '../draw/colour';
import { blob, curl, dice, n1, type Pt, points, rad } from '../draw/shapes';
import { dot, lineOf } from '../draw/svg';
import { shadeOn, shapes } from './land';

/** A table rock whose layers show; its foot at 0, 0. */
export function mesa(width: number, height: number, colour: string, seed = 1): string {
  const random = dice(seed);
  const top = 1.02 + random() * 0.03;
  const outline = points(
    `-0.62 0, -0.45 -0.55, -0.36 -0.62, -0.3 -1, -0.02 ${-top}, 0.24 -0.97, 0.3 -0.7, 0.4 -0.64, 0.46 -0.3, 0.62 0`,
  ).map(([u, v]): Pt => [u * width, v * height]);
  const bands: readonly [high: number, thick: number, dark: number][] = [
    [0.86, 0.07, 0.5],
    [0.66, 0.1, 0.8],
    [0.42, 0.08, 0.45],
    [0.2, 0.11, 0.7],
  ];
  const strata = bands.map(([high, thick, dark], i) => {
    const bow = n1((i % 2 ? 0.05 : -0.04) * height);
    const d = `M${n1(-width * 0.7)} ${n1(-height * high)}q${n1(width * 0.35)} ${bow} ${n1(width * 0.7)} 0t${n1(width * 0.7)} 0`;
    return lineOf(d, shade(colour, dark), height * thick);
  });
  return shapes([
    { outline, corner: 12, colour, inside: strata.join(''), shadow: [-width * 0.09, 0], light: [width * 0.02, 4] },
  ]);
}

/** A mountain with snow on its shoulders. */
export function peak(width: number, height: number, colour: string, seed = 1): string {
  const lean = (dice(seed)() - 0.5) * 0.16;
  const scaled = (text: string) => points(text).map(([u, v]): Pt => [u * width + lean * width * -v, v * height]);
  const layers = [0.3, 0.5].map((u, i) =>
    lineOf(
      `M${-width} ${n1(-height * u)}q${n1(width * 0.5)} ${i ? 12 : -10} ${width} 0t${width} 0`,
      shade(colour, 0.4),
      height * 0.07,
    ),
  );
  return shapes([
    {
      outline: scaled(
        '-0.62 0, -0.4 -0.36, -0.27 -0.5, -0.08 -0.94, 0.02 -1, 0.12 -0.9, 0.25 -0.56, 0.42 -0.33, 0.62 0',
      ),
      corner: 14,
      colour,
      inside: layers.join(''),
      shadow: [-width * 0.12, 0],
    },
    {
      outline: scaled(
        '-0.08 -0.94, 0.02 -1, 0.12 -0.9, 0.22 -0.63, 0.15 -0.55, 0.1 -0.64, 0.02 -0.5, -0.06 -0.62, -0.14 -0.52, -0.2 -0.64',
      ),
      corner: 8,
      colour: '#F6FAF7',
      shadow: [-width * 0.05, -2],
    },
  ]);
}

/** A stone with layers, and now and then a curl that someone left in it. */
export function boulder(width: number, height: number, colour: string, marked = false): string {
  const outline = points('-0.5 0.02, -0.47 -0.5, -0.25 -0.92, 0.06 -1, 0.34 -0.74, 0.5 -0.3, 0.5 0.02, 0 0.08').map(
    ([u, v]): Pt => [u * width, v * height],
  );
  const layers = [0.3, 0.55].map((u, i) =>
    lineOf(
      `M${-width} ${n1(-height * u)}q${n1(width * 0.5)} ${i ? 7 : -7} ${width} 0t${width} 0`,
      shade(colour, 0.6),
      height * 0.11,
    ),
  );
  const mark = marked
    ? lineOf(curl(-width * 0.06, -height * 0.52, height * 0.26, 1.7, 60), light(colour, 2.4), height * 0.08)
    : '';
  return (
    shadeOn(width * 1.16) +
    shapes([{ outline, colour, inside: layers.join(''), shadow: [-width * 0.1, -height * 0.1], light: [3, 4] }]) +
    mark
  );
}

/** A fossil shell as high as a house, half out of the ground; it carries no ink, since nobody lives in it. */
export function ammonite(size: number, colour: string): string {
  const ribs = Array.from({ length: 20 }, (_, i) => {
    const angle = rad(i * 18 + 4);
    const on = (k: number, turn: number) =>
      `${n1(Math.cos(angle + turn) * size * k)} ${n1(-size * 0.72 + Math.sin(angle + turn) * size * k)}`;
    return lineOf(`M${on(0.52, 0)}Q${on(0.76, 0.1)} ${on(1.02, 0.04)}`, shade(colour, 0.7), size * 0.05);
  });
  const shell = blob(0, -size * 0.72, size, size * 0.97, [
    [200, 0.05, 26],
    [300, 0.04, 30],
  ]);
  const heart = dot(0, -size * 0.72, size * 0.56, light(colour, 0.8));
  return (
    shadeOn(size * 2.1) +
    shapes([
      {
        outline: shell.map(([x, y]): Pt => [x, Math.min(y, 4)]),
        colour,
        inside: ribs.join('') + heart,
        shadow: [-size * 0.12, -size * 0.08],
        light: [6, 7],
      },
    ]) +
    lineOf(curl(0, -size * 0.72, size * 0.45, 2, 70), shade(colour, 1), size * 0.075)
  );
}
