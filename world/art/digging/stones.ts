import type { Picture } from '../../format/picture';
import { light, shade, tone } from '../draw/colour';
import { nextId } from '../draw/parts';
import { dice, move, n1, type Pt, points, rounded } from '../draw/shapes';
import { at, dot, lineOf, plain } from '../draw/svg';
import { inside } from '../interface/surfaces';

/** A stone's picture is wider than its cell on both sides. */
export const stoneSize = { width: 144, height: 132 };
const beside = (stoneSize.width - 120) / 2;

const clays = ['#C9A27E', '#BF9A86', '#CDAE82', '#B79A8E'];

const channelsOf = (colour: string) => [1, 3, 5].map((at) => Number.parseInt(colour.slice(at, at + 2), 16));

/** The splinters of the clips have one colour for all stones. This dyes them, and leaves white nearly white. */
export const splinterTone = '#C09C88';
export function splinterDye(stone: number): string {
  const common = channelsOf(splinterTone);
  const ratios = channelsOf(clays[stone % clays.length]).map((channel, i) => channel / common[i]);
  const bytes = ratios.map((ratio) => Math.round((ratio * 255) / Math.max(...ratios)));
  return `#${bytes.map((byte) => byte.toString(16).padStart(2, '0')).join('')}`;
}

/** Whole, cracked by the first blow, split by the second. */
const stoneStages = ['whole', 'cracked', 'split'] as const;
type Stage = (typeof stoneStages)[number];

export const stonePicture = (stone: number, stage: Stage) => `stone_${stone}_${stage}`;

function outline(roll: () => number, stage: Stage): Pt[] {
  const jitter = (size = 9) => (roll() - 0.5) * size;
  const edge: Pt[] = [
    [8 + jitter(), 14 + jitter()],
    [44 + jitter(), 5 + jitter(5)],
    [92 + jitter(), 7 + jitter()],
    [117 + jitter(4), 34 + jitter()],
    [116 + jitter(4), 82 + jitter()],
    [96 + jitter(), 109 + jitter(5)],
    [40 + jitter(), 111 + jitter(5)],
    [6 + jitter(5), 94 + jitter()],
    [3 + jitter(5), 50 + jitter()],
  ];
  // The corner under the chisel has come off.
  if (stage === 'split') edge.splice(2, 2, [80, 18], [88, 34], [104, 44]);
  return edge;
}

const crack = (d: string, colour: string, width: number) =>
  at(lineOf(d, light(colour, 2), width * 0.8), 1.6, 2) + lineOf(d, tone.ink, width);

function cracks(stage: Stage, colour: string): string {
  const first = crack('M96 12L82 32L88 46L66 60', colour, 4.6) + crack('M84 34L66 28', colour, 3.4);
  if (stage === 'whole') return '';
  if (stage === 'cracked') return first;
  return (
    first + crack('M66 60L72 80L58 108M66 60L42 56L30 70L8 68', colour, 5.4) + crack('M42 56L34 34L20 24', colour, 3.6)
  );
}

const gapEdge = points('26 38, 50 25, 84 31, 98 58, 85 89, 50 94, 24 74');
const gap = rounded(gapEdge, 12);
/** How thick the stone is: its inner side shows at the upper left, and whatever lies below keeps its own colours. */
const gapWall = `M-20-20H160V160H-20Z${rounded(move(gapEdge, 5, 9), 12)}`;

/** Old layers, grains and the light along the upper edge. */
function surface(roll: () => number, edge: readonly Pt[], colour: string): string {
  const top = 30 + roll() * 14;
  const bend = roll() * 6;
  const layers = [0, 1, 2].map((i) =>
    lineOf(
      `M-10 ${n1(top + i * 27)}q34 ${n1(-9 + bend)} 70 0t70 ${n1(-4 + i * 3)}`,
      i % 2 ? light(colour, 0.9) : shade(colour, 0.55),
      8 - i,
      0.8,
    ),
  );
  const grains = Array.from({ length: 6 }, () =>
    dot(12 + roll() * 96, 14 + roll() * 90, 1.6 + roll() * 2.6, shade(colour, 0.9)),
  );
  const rim = `<path d="M-200-200H300V300H-200Z${rounded(move(edge, 4, 6), 16)}" fill="${light(colour, 1.8)}" fill-rule="evenodd" opacity=".85"/>`;
  return layers.join('') + grains.join('') + rim;
}

/** With a gap, whatever lies below is to be seen through it. */
function drawStone(seed: number, stage: Stage, hasGap: boolean): string {
  const roll = dice(seed * 97 + 5);
  const colour = clays[seed % clays.length];
  const edge = outline(roll, stage);
  const face = rounded(edge, 16);
  const lip = rounded(move(edge, 0, 9), 16);
  const ink = (d: string) =>
    `<path d="${d}" fill="${tone.ink}" stroke="${tone.ink}" stroke-width="7" stroke-linejoin="round"/>`;
  const [clip, mask] = [nextId('stone'), nextId('gap')];
  const body =
    plain(rounded(move(edge, 5, 14), 16), tone.ink, 0.25) +
    ink(lip) +
    ink(face) +
    plain(lip, shade(colour, 1.7)) +
    plain(face, colour) +
    `<clipPath id="${clip}"><path d="${face}"/></clipPath><g clip-path="url(#${clip})">${surface(roll, edge, colour)}</g>`;
  const open = hasGap
    ? `<mask id="${mask}"><path d="M-20-20H160V160H-20Z" fill="#fff"/><path d="${gap}" fill="#000"/></mask><g mask="url(#${mask})">${body}</g>` +
      inside(gap, `<path d="${gapWall}" fill="${shade(colour, 2.6)}" fill-rule="evenodd"/>`) +
      lineOf(gap, tone.ink, 5)
    : body;
  return at(open + cracks(stage, colour), beside, 4);
}

export const stonePictures = (stones: readonly number[], gapStones: readonly number[]): Picture[] =>
  [...stones, ...gapStones].flatMap((stone) =>
    stoneStages.map((stage) => ({
      name: stonePicture(stone, stage),
      ...stoneSize,
      // A broken one shows for a moment only.
      density: stage === 'whole' ? 1.5 : 1,
      draw: () => drawStone(stone, stage, gapStones.includes(stone)),
    })),
  );
