/*
 * Draws a bomb, a struck stone, a breaking stone and a tumbling die as lists of still pictures.
 * Light, dust and splinters are functions of a moment t from 0 to 1 and paint around 0, 0; frames
 * turns an index into t and moves the result to the middle of a square. No state passes between
 * frames, so movement hangs together only while the same count gives dice the same run of numbers.
 */
import type { Picture } from '../../format/picture';
import { splinterTone } from '../digging/stones';
import { light, mix, shade, tone } from '../draw/colour';
import { drawColours, drawGroups } from '../draw/parts';
import { blob, dice, lerp, type Pt, rad, straight, turn } from '../draw/shapes';
import { at, oval, plain } from '../draw/svg';
import { star } from '../icons/draw';
import { die } from '../icons/play';

const quickly = (t: number) => 1 - (1 - t) ** 3;

const ray = (radius: number, colour: string, points: number, from: number) =>
  plain(straight(star(0, 0, points, radius, 0.62, from)), colour);

/** A flash: two bursts of light, one in the other, gone after a third of the time. */
function flash(t: number, radius: number): string {
  if (t > 0.34) return '';
  const size = radius * (0.55 + quickly(t / 0.34) * 0.45);
  // Late in the flash both inner stars drop to 70% while the outer one still grows, which leaves a
  // broader golden rim.
  const thin = t > 0.22 ? 0.7 : 1;
  return (
    ray(size, '#FFC13B', 11, t * 60) +
    ray(size * 0.74 * thin, '#FFE98F', 11, t * 60 + 8) +
    ray(size * 0.46 * thin, '#FFFDF0', 9, 0)
  );
}

/** Clouds of dust that swell, drift outward and shrink to nothing. */
function puffs(t: number, radius: number, count: number, colours: readonly string[]): string {
  const random = dice(count * 7);
  return Array.from({ length: count }, (_, i) => {
    const angle = rad((i * 360) / count + random() * 24);
    const far = radius * (0.1 + quickly(t) * (0.34 + random() * 0.32));
    // About half size at t 0, full near 0.37, gone near 0.85. Without the cap at 1 the sine would
    // turn negative, and a negative number to the power 0.7 is NaN.
    const grown = Math.sin(Math.min(1, t * 1.04 + 0.12) * Math.PI) ** 0.7;
    const size = radius * (0.2 + random() * 0.1) * grown;
    // The three random numbers are taken before this return, so a vanished puff does not shift
    // those of the next.
    if (size < 2) return '';
    const [x, y] = [Math.cos(angle) * far, Math.sin(angle) * far - t * radius * 0.1];
    const colour = mix(colours[i % colours.length], '#F3DFC3', t * 0.8);
    return drawColours([{ outline: blob(x, y, size, size * 0.92), colour, shadow: [-size * 0.16, -size * 0.24] }], 0);
  }).join('');
}

/** Splinters of stone on their way out and down. */
function shards(t: number, radius: number, count: number, colours: readonly string[]): string {
  const random = dice(count * 13);
  const parts = Array.from({ length: count }, (_, i) => {
    const angle = rad((i * 360) / count + random() * 20);
    const far = radius * quickly(t) * (0.66 + random() * 0.3);
    // Shrinks from t 0.6 on, yet 13% is left at t 1; the check on t at the end removes that rest.
    const size = radius * (0.1 + random() * 0.1) * (t < 0.6 ? 1 : 1 - (t - 0.6) / 0.46);
    const raw: Pt[] = [
      [-1, -0.5],
      [0.1, -0.9],
      [1, -0.1],
      [0.4, 0.8],
      [-0.7, 0.7],
    ].map(([x, y]) => [x * size, y * size]);
    const outline = turn(raw, random() * 360 + t * 260).map(
      ([x, y]): Pt => [x + Math.cos(angle) * far, y + Math.sin(angle) * far + t * t * radius * 0.3],
    );
    return { outline, corner: 3, colour: colours[i % colours.length], shadow: [-2, -3] as Pt };
  });
  return t < 0.98 ? drawGroups([parts], 3) : '';
}

const fire = ['#FFC13B', '#F7924A', '#F0715A', '#FFD978'];
/** The game dyes them for the stone that breaks. */
const splinters = [splinterTone, shade(splinterTone, 1.1), light(splinterTone, 1.8), shade(splinterTone, 2)];

/** The frames of a clip, from the first moment to the last. */
const frames = (name: string, count: number, size: number, draw: (t: number, i: number) => string): Picture[] =>
  Array.from({ length: count }, (_, i) => ({
    name: `${name}_${i}`,
    width: size,
    height: size,
    density: 1,
    // Dividing by count - 1 lets the last frame reach t 1, so a clip needs at least two frames:
    // one alone would divide 0 by 0.
    draw: () => at(draw(i / (count - 1), i), size / 2, size / 2),
  }));

export const clipFrames = {
  /** The bomb itself. */
  explosion1: frames(
    'explosion1',
    11,
    360,
    (t) =>
      shards(t, 160, 9, ['#C98A5A', '#B4714D', '#DFA878', '#A15F48']) +
      puffs(t, 170, 11, fire) +
      puffs(Math.min(1, t + 0.1), 96, 6, fire) +
      flash(t, 170),
  ),
  /** What it does to a neighbouring stone. */
  explosion2: frames('explosion2', 9, 220, (t) => shards(t, 100, 8, splinters) + puffs(t, 98, 8, fire) + flash(t, 96)),
  /** A stone gives way to the chisel. */
  stoneBreak: frames(
    'stoneBreak',
    8,
    220,
    (t) =>
      puffs(Math.min(1, t + 0.15), 82, 7, ['#E8C9A0', '#DDB487', light('#E8C9A0', 0.6)]) +
      shards(t, 96, 11, splinters) +
      (t < 0.3 ? ray(lerp(46, 66, t / 0.3), '#FFF0B8', 8, 12) + ray(lerp(26, 30, t / 0.3), tone.white, 8, 12) : ''),
  ),
  /** The die tumbles until it is stopped. */
  dice: frames('tumble', 8, 160, (_, i) => {
    // Over 8, not 7: a ninth frame would be back on the ground after a full turn of 360 degrees,
    // so a repeated clip does not pause. At i 4 the die is highest and its shadow narrowest, 28
    // instead of 44.
    const hop = Math.sin((i / 8) * Math.PI);
    const thrown = [3, 6, 1, 5, 2, 4, 6, 1][i];
    return (
      oval(0, 66, Math.round(44 - hop * 16), 7, '#23404A', 0.27) + at(die(thrown), 0, 26 - hop * 54, 1.5, i * 45 + 8)
    );
  }),
} as const;

export const clipPictures: Picture[] = Object.values(clipFrames).flat();
