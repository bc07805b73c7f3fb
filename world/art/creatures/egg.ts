import { light, mix, shade } from '../draw/colour';
import { drawGroups, type Part } from '../draw/parts';
import { curl, dice, leaf, type Pt, rad, smooth, straight } from '../draw/shapes';
import { dot, lineOf, oval, plain } from '../draw/svg';
import type { Species } from './species';

export const eggSize = { width: 150, height: 180 };

/** What shows on a shell. */
export type Shell = Pick<Species, 'id' | 'hide' | 'pattern'>;

const inkLine = 4;
const centre: Pt = [75, 92];
/** The break runs between these two directions of the shell. */
const breakAt = { right: -9, left: 189 };

/** The shell's edge between two directions, clockwise; it is narrower at the top. */
function edge(from: number, to: number): Pt[] {
  const steps = Math.round((to - from) / 6);
  return Array.from({ length: steps }, (_, i): Pt => {
    const angle = rad(from + ((to - from) * i) / steps);
    const rise = Math.max(0, -Math.sin(angle));
    const x = Math.cos(angle) * 56 * (1 - 0.14 * rise * rise);
    return [centre[0] + x, centre[1] + Math.sin(angle) * (70 + 4 * rise)];
  });
}

/** The teeth of a break, from left to right. */
const teeth = Array.from({ length: 9 }, (_, i): Pt => [27 + i * 12, 84 + (i % 2 ? 8 : -9)]);

/** The species' marks on its shell, to be clipped to it. */
function shellMarks({ hide, pattern, id }: Shell): string {
  const roll = dice(id * 17 + 3);
  const spot = (x: number, y: number, r: number, colour: string) => oval(x, y, r * 1.1, r, colour);
  const ring = [
    [38, 60],
    [98, 38],
    [122, 84],
    [26, 104],
    [114, 132],
    [46, 146],
    [66, 26],
    [74, 74],
  ] as const;
  switch (pattern?.kind) {
    case 'stripes': {
      const teeth = [20, 62, 104, 146].flatMap((x) => [
        plain(smooth(leaf(x - 8, 18, 90, 46, 26, 0, 0.3)), hide.base),
        plain(smooth(leaf(x - 30, 176, -90, 44, 26, 0, 0.3)), hide.base),
      ]);
      return teeth.join('');
    }
    case 'scales': {
      const arcs = [0, 1, 2, 3, 4, 5, 6].flatMap((row) =>
        Array.from({ length: 6 }, (_, i) => `M${i * 30 - 15 + (row % 2) * 15} ${14 + row * 24}a15 15 0 0 0 30 0`),
      );
      return lineOf(arcs.join(''), hide.base, 5);
    }
    case 'diamonds':
      return ring
        .map(([x, y], i) => {
          const r = i % 2 ? 11 : 15;
          return plain(
            straight([
              [x, y - r],
              [x + r * 0.7, y],
              [x, y + r],
              [x - r * 0.7, y],
            ]),
            i % 3 ? hide.base : hide.accent,
          );
        })
        .join('');
    default:
      return ring.map(([x, y], i) => spot(x, y, 10 + roll() * 9, i % 3 === 1 ? hide.accent : hide.base)).join('');
  }
}

function shell(species: Shell, outline: readonly Pt[], corner?: number): Part {
  const { hide } = species;
  const colour = mix(light(hide.belly, 0.4), hide.base, 0.14);
  const mark =
    dot(75, 112, 25, colour) + lineOf(curl(75, 112, 18, 1.9, 60), hide.glow ? '#F2B63D' : shade(hide.base, 0.4), 6);
  const shine = `<ellipse cx="46" cy="56" rx="9" ry="15" fill="#fff" opacity=".7" transform="rotate(28 46 56)"/>`;
  return {
    outline,
    corner,
    colour,
    inside: shellMarks(species) + mark + shine,
    shadow: [-9, -9],
    light: [5, 6],
    glow: hide.glow,
  };
}

const draw = (...groups: Part[][]) => drawGroups(groups, inkLine);

export const drawEgg = (species: Shell) => draw([shell(species, edge(0, 360))]);

/** The two halves lie where they lay in the whole egg. */
export const drawEggTop = (species: Shell) =>
  draw([shell(species, [...edge(breakAt.left, breakAt.right + 360), ...teeth.toReversed()], 2)]);

export function drawEggBottom(species: Shell): string {
  const [left, right] = [teeth[0], teeth[teeth.length - 1]];
  /** The far wall, seen from inside. */
  const wall: Part = {
    outline: [
      [left[0] - 6, left[1] + 8],
      ...teeth.map(([x, y], i): Pt => [x, y - 4 - 10 * Math.sin(rad((i * 180) / 8))]),
      [right[0] + 6, right[1] + 8],
      [right[0], 110],
      [left[0], 110],
    ],
    corner: 2,
    colour: shade(mix(species.hide.belly, species.hide.base, 0.4), 1.6),
  };
  const bowl = shell(species, [...edge(breakAt.right, breakAt.left), ...teeth], 2);
  return draw([bowl, wall], [{ ...bowl, glow: undefined }]);
}
