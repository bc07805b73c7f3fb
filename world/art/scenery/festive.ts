import type { Picture } from '../../format/picture';
import type { Area } from '../../names';
import { emblem } from '../buildings/parts';
import { light, shade, tone } from '../draw/colour';
import type { Part } from '../draw/parts';
import { blob, leaf, n1, type Pt, points, tube } from '../draw/shapes';
import { at, dot, lineOf } from '../draw/svg';
import { shapes } from './land';
import { flower } from './plants';
import { lantern } from './things';

// What a habitat gets as it grows. It hangs on what stands there from the beginning.

/** Posts of the fence stand so far apart. */
const gap = 72;
const pageWidth = 720;

/** A line that hangs between two points, as points on the way. */
const hanging = (from: Pt, to: Pt, sag: number, count: number): Pt[] =>
  Array.from({ length: count + 1 }, (_, i): Pt => {
    const t = i / count;
    return [from[0] + (to[0] - from[0]) * t, from[1] + (to[1] - from[1]) * t + 4 * sag * t * (1 - t)];
  });

const string = (places: readonly Pt[], colour: string, width: number) =>
  lineOf(`M${places.map(([x, y]) => `${n1(x)} ${n1(y)}`).join('L')}`, colour, width);

interface Garland {
  leaves: string;
  blossoms: readonly string[];
}

const garlands: Record<Area, Garland> = {
  meadow: { leaves: '#6DB351', blossoms: ['#FFFFFF', '#FF9C8C', '#FFD15C'] },
  desert: { leaves: '#8CB86A', blossoms: ['#F58FA0', '#FFFFFF', '#FFB25C'] },
  snow: { leaves: '#5F9F92', blossoms: ['#F0664F', '#FFE08A', '#F0664F'] },
};

export const garlandSize = { width: pageWidth, height: 64 };

/** Leaves and blossoms from post to post; the posts' heads lie at y 16. */
function garland({ leaves, blossoms }: Garland): string {
  const swag = (x: number) => {
    const places = hanging([x, 20], [x + gap, 20], 20, 9);
    const foliage = places.flatMap(([u, v], i): Part[] =>
      [-50, 130].map((angle) => ({
        outline: leaf(u, v, angle + (i % 3) * 24, 15, 9.5, 0, 0.7),
        colour: i % 2 ? leaves : light(leaves, 0.6),
      })),
    );
    return string(places, shade(leaves, 1.2), 9) + shapes(foliage);
  };
  const bloom = (x: number, i: number) =>
    dot(x, 20, 10.5, shade(leaves, 1.2)) + at(flower(blossoms[i % blossoms.length], 1.35), x, 37.6);
  const posts = Array.from({ length: pageWidth / gap + 1 }, (_, i) => i * gap);
  return posts.slice(0, -1).map(swag).join('') + posts.map(bloom).join('');
}

export const lampsSize = { width: pageWidth, height: 124 };

/** One behind every second post. */
const lamps = () =>
  Array.from({ length: pageWidth / gap / 2 }, (_, i) =>
    at(lantern(), gap + i * 2 * gap, lampsSize.height - 8, 0.8),
  ).join('');

export const flagsSize = { width: pageWidth, height: 250 };

/** Two striped poles and a line of pennants over the creatures' heads. */
function flags(): string {
  const foot = flagsSize.height - 8;
  const [left, right, top] = [46, pageWidth - 46, 40];
  const pole = (x: number) =>
    shapes([
      {
        outline: tube(
          [
            [x, foot],
            [x, top],
          ] as Pt[],
          [6, 5],
        ),
        colour: tone.cream,
        shadow: [-3, 0],
      },
      { outline: blob(x, top - 8, 10, 10), colour: '#FFC83F', shadow: [-3, -4] },
    ]) + Array.from({ length: 7 }, (_, i) => lineOf(`M${x - 4} ${top + 32 + i * 26}l8 -8`, tone.coral, 7)).join('');
  const places = hanging([left, top + 6], [right, top + 6], 62, 22);
  const colours = [tone.coral, tone.gold, tone.teal, tone.cream, tone.rose];
  const pennants = places.slice(1, -1).map(([x, y], i): Part => {
    const lean = (x - pageWidth / 2) * -0.012;
    return {
      outline: [
        [x - 11, y],
        [x + 11, y],
        [x + lean, y + 30],
      ],
      corner: 2,
      colour: colours[i % colours.length],
      shadow: [-3, 0],
    };
  });
  return pole(left) + pole(right) + shapes(pennants) + string(places, tone.inkSoft, 3);
}

export const crownSize = { width: 126, height: 62 };

/** A golden shell between two leaves, for the top of the sign. */
const crown = () =>
  shapes(
    [-1, 1].flatMap((side) =>
      [0, 1, 2].map(
        (i): Part => ({
          outline: leaf(63 + side * 18, 50, side < 0 ? 180 + i * 24 : -i * 24, 38 - i * 3, 13, 0, 0.8),
          colour: i % 2 ? '#7DB843' : '#9CCB5A',
          shadow: [-1, -3],
        }),
      ),
    ),
  ) + emblem(63, 32, 26, '#FFC83F');

export const balloonsSize = { width: pageWidth, height: 190 };

/** A bunch on either side. */
function balloons(): string {
  const bunch = (x: number, colours: readonly string[]) => {
    const places: Pt[] = [
      [x - 22, 62],
      [x + 24, 54],
      [x, 34],
    ];
    return (
      places
        .map(([u, v]) => lineOf(`M${u} ${v + 26}Q${n1((u + x) / 2)} ${v + 70} ${x} 184`, tone.inkSoft, 2))
        .join('') +
      shapes(
        places.flatMap(([u, v], i): Part[] => [
          { outline: points(`${u - 5} ${v + 32}, ${u + 5} ${v + 32}, ${u} ${v + 24}`), colour: shade(colours[i], 0.6) },
          { outline: blob(u, v, 22, 26), colour: colours[i], shadow: [-5, -5], light: [6, 7] },
        ]),
      )
    );
  };
  return bunch(52, [tone.teal, tone.gold, tone.coral]) + bunch(pageWidth - 52, [tone.rose, tone.lagoon, tone.gold]);
}

export const festivePictures: Picture[] = [
  ...Object.entries(garlands).map(
    ([area, look]): Picture => ({
      name: `garland_${area}`,
      ...garlandSize,
      draw: () => garland(look),
      // It runs on to the next page.
      goesOn: true,
    }),
  ),
  { name: 'habitat_lamps', ...lampsSize, draw: lamps },
  { name: 'habitat_flags', ...flagsSize, draw: flags },
  { name: 'habitat_crown', ...crownSize, draw: crown },
  { name: 'habitat_balloons', ...balloonsSize, draw: balloons },
];
