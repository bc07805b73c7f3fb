import { blob, curl, rad } from '../draw/shapes';
import { at, dot, lineOf, plain } from '../draw/svg';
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
