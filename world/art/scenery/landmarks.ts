import { light, mix, shade } from '../draw/colour';
import { blob, curl, type Pt, rad, smooth } from '../draw/shapes';
import { at, dot, lineOf, plain } from '../draw/svg';
import { placedBones, skeletonSize } from '../fossils/skeleton';
import { inside } from '../interface/surfaces';
import { shapes } from './land';

// What people travel far to see, and so far away that it has almost the colour of the sky.

const pale = { wood: '#E9D2A8', shade: '#D3BD94', rim: '#FBEFCF', gold: '#F3CF86' };

/** How high the great wheel's middle lies above its feet. */
export const wheelHub = 168;
const shells = ['#F3B59C', '#F6D592', '#A6D6CB', '#F6D592'];

/** A cabin is a shell whose curl looks right however far the wheel has turned, so all of it is one picture. */
const cabin = (colour: string) =>
  dot(0, 0, 22, pale.shade) + dot(0, 0, 20, colour) + lineOf(curl(0, 0, 13, 1.7, 60), '#FFF8E4', 4);

/** All that turns. */
export function greatWheel(): string {
  const radius = 104;
  const places = Array.from({ length: 8 }, (_, i) => rad(i * 45 + 12));
  const ring = (size: number, width: number, colour: string) =>
    lineOf(`M${size} 0A${size} ${size} 0 1 1 ${size} -.01Z`, colour, width);
  const spokes = places.map((angle) => `M0 0L${Math.cos(angle) * radius} ${Math.sin(angle) * radius}`).join('');
  return (
    lineOf(spokes, pale.wood, 4.5) +
    ring(radius * 0.6, 4.5, pale.rim) +
    ring(radius, 10, pale.shade) +
    ring(radius, 6, pale.rim) +
    places
      .map((angle, i) => at(cabin(shells[i % shells.length]), Math.cos(angle) * radius, Math.sin(angle) * radius))
      .join('') +
    dot(0, 0, 25, pale.rim) +
    lineOf(curl(0, 0, 16, 1.8, 60), pale.gold, 5)
  );
}

/** It carries the wheel's middle. */
export function wheelStand(): string {
  const leg = (side: 1 | -1) =>
    plain(`M${side * 5} ${-wheelHub - 4}H${side * -5}L${side * 62} 0H${side * 78}Z`, pale.wood);
  return (
    lineOf('M-40 -66H40M-58 -22H58', pale.shade, 6) +
    leg(1) +
    leg(-1) +
    shapes([{ outline: blob(0, 2, 92, 9), colour: pale.shade }])
  );
}

/** The bones of a giant where they were found, put up for all to see. */
export function giant(species: number, haze: string): string {
  const bones = Object.values(placedBones(species, mix(haze, '#B99A78', 0.5))).flat();
  const far = bones.map((part) => ({ ...part, colour: mix(part.colour, haze, 0.3), soft: undefined }));
  return at(shapes(far), -skeletonSize.width / 2, 16 - skeletonSize.height);
}

/** A ropeway's lower mast stands so far from its upper one; how far the rope hangs through. */
export const ropeway = { width: 270, drop: 104, slack: 34 };

/** Where the cabin hangs after a part of its way, seen from the upper mast's top. */
export const onRope = (t: number): Pt => [ropeway.width * t, ropeway.drop * t + ropeway.slack * 4 * t * (1 - t)];

/** Two masts and a rope between them; the upper mast's top lies at 0, 0. */
export function ropewayLine(): string {
  const colour = '#B3948B';
  const mast = (x: number, y: number) =>
    plain(`M${x - 4} ${y}H${x + 4}L${x + 9} ${y + 52}H${x - 9}Z`, colour) + dot(x, y, 8, colour);
  const rope = [0, 0.25, 0.5, 0.75, 1].map(onRope);
  return mast(0, 0) + mast(...onRope(1)) + lineOf(smooth(rope, false), colour, 3);
}

/** It hangs from the rope at 0, 0. */
export function ropewayCabin(): string {
  const colour = '#EBA98C';
  const windows = plain('M-30 25H30V37H-30Z', '#8FB4BC') + plain('M-3 20H3V40H-3Z', colour);
  return (
    lineOf('M0 0V16M-9 0H9', '#A98A78', 4) +
    shapes([{ outline: blob(0, 33, 23, 18, [], 30, 3), colour, inside: windows, shadow: [-5, -4] }]) +
    dot(-11, 33, 4.6, '#F7E3C8') +
    dot(11, 34, 4, '#F7E3C8')
  );
}

/** A hotel of ice, built as the creatures build their nests there. Somebody is always up late. */
export function iceHotel(): string {
  const glow = '#FFE6A4';
  const dome = (x: number, wide: number, high: number, colour: string): string => {
    const d = `M${x - wide} 8V${-high * 0.3}C${x - wide} ${-high * 1.02} ${x - wide * 0.42} ${-high} ${x} ${-high}S${x + wide} ${-high * 1.02} ${x + wide} ${-high * 0.3}V8Z`;
    const rows = Array.from(
      { length: Math.ceil(high / 24) },
      (_, i) => `M${x - wide} ${-i * 24}q${wide} 12 ${wide * 2} 0`,
    );
    return (
      plain(d, colour) +
      inside(
        d,
        plain(
          `M${x + wide * 0.45} 8Q${x + wide} ${-high * 0.6} ${x + wide * 0.1} ${-high - 4}H${x + wide * 1.2}V8Z`,
          shade(colour, 0.6),
          0.7,
        ) + lineOf(rows.join(''), light(colour, 1.2), 3),
      )
    );
  };
  const window = (x: number, y: number) => plain(`M${x - 7} ${y}v-11a7 7 0 0 1 14 0v11Z`, glow);
  const flag = (x: number, y: number) =>
    lineOf(`M${x} ${y}v-30`, '#9FB0D2', 3.4) + plain(`M${x + 1} ${y - 30}q13 -5 26 3q-11 4 -26 13Z`, '#F0B7A6');
  const ice = '#D0E2F3';
  return (
    flag(0, -166) +
    dome(-84, 46, 92, shade(ice, 0.3)) +
    dome(84, 46, 106, shade(ice, 0.3)) +
    dome(0, 66, 168, ice) +
    dome(-48, 38, 58, light(ice, 0.6)) +
    dome(54, 34, 50, light(ice, 0.6)) +
    lineOf(curl(0, -128, 15, 1.7, 60), '#F6FAFD', 5) +
    [
      [-24, -82],
      [0, -82],
      [24, -82],
      [-12, -52],
      [-100, -48],
      [-78, -48],
      [84, -58],
      [106, -50],
      [-48, -18],
      [56, -14],
    ]
      .map(([x, y]) => window(x, y))
      .join('') +
    plain('M-15 8V-14a15 15 0 0 1 30 0V8Z', glow) +
    lineOf('M-15 8V-14a15 15 0 0 1 30 0V8', '#F6FAFD', 5)
  );
}
