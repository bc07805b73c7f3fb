import type { Area } from '../../names';
import { light, shade, tone } from '../draw/colour';
import type { Part } from '../draw/parts';
import { blob, curl, leaf, n1, type Pt, points, rad } from '../draw/shapes';
import { dot, lineOf, oval, plain } from '../draw/svg';
import { inked, inside } from '../interface/surfaces';
import { build } from './parts';

const shells: Record<Area, { shell: string; straw: string }> = {
  meadow: { shell: '#F3D3A0', straw: '#EFC65F' },
  desert: { shell: '#EBAA80', straw: '#F2D27C' },
  snow: { shell: '#CFE2F6', straw: '#EBC98A' },
};

/** Straw that lies in heaps before the door. */
function straw(x: number, width: number, high: number, colour: string): Part[] {
  const count = Math.round(width / 9);
  return Array.from({ length: count }, (_, i): Part => {
    const t = i / (count - 1);
    const angle = -168 + t * 156 + ((i * 37) % 20) - 10;
    return {
      outline: leaf(x + (t - 0.5) * width * 0.7, -7, angle, high * (0.7 + ((i * 29) % 10) / 22), 12, 0, 0.3),
      colour: i % 2 ? colour : shade(colour, 0.4),
      shadow: [-1, -2],
    };
  });
}

/** The nest: an old shell with a door, and straw to wait on. Foot at 0, 0. */
export function nest(area: Area): string {
  const { shell, straw: hay } = shells[area];
  const ribs = Array.from({ length: 18 }, (_, i) => {
    const angle = rad(i * 20);
    const on = (rx: number, ry: number, turn: number) =>
      `${n1(Math.cos(angle + turn) * rx)} ${n1(-66 + Math.sin(angle + turn) * ry)}`;
    return lineOf(`M${on(46, 42, 0)}Q${on(66, 60, 0.21)} ${on(94, 86, 0.1)}`, shade(shell, 0.75), 5);
  });
  const body: Part = {
    outline: points('-84 4, -92 -60, -62 -124, 0 -146, 62 -122, 90 -62, 86 4, 0 7'),
    colour: shell,
    inside:
      ribs.join('') + oval(0, -68, 50, 46, light(shell, 0.9)) + lineOf(curl(0, -72, 42, 1.5, 70), shade(shell, 0.9), 7),
    shadow: [-14, -8],
    light: [6, 7],
  };
  const door = 'M-36 4V-22Q-36 -58 0 -58Q36 -58 36 -22V4Z';
  const snow: Part[] =
    area === 'snow'
      ? [
          {
            outline: points(
              '-70 -112, -40 -142, 0 -153, 42 -142, 72 -108, 54 -106, 40 -120, 18 -106, -4 -126, -26 -110, -46 -122',
            ),
            colour: '#F6FAFC',
            shadow: [-4, -6],
          },
        ]
      : [];
  return (
    oval(4, 2, 112, 10, '#23404A', 0.24) +
    build(body, ...snow) +
    inked(door, '#6B3F45', 3.4) +
    inside(door, plain('M-40 -60h80v26h-80z', tone.ink, 0.5) + plain('M-40 -12Q0 -26 40 -12V4H-40Z', hay)) +
    build(...straw(-64, 62, 30, hay), ...straw(66, 54, 28, hay))
  );
}

/** What each of those sits on who wait in the nest's dialog. */
export const litter = () => build(...straw(-34, 76, 34, '#F2D27C'), ...straw(36, 76, 30, '#EFC65F'));

/** Who waits there looks out of the dark. */
export const eyes = () => {
  const eye = (x: number): Pt[] => blob(x, 0, 9, 11);
  const glint = (x: number) => dot(x - 3, -4, 3, '#fff') + lineOf(`M${x - 5} 6q5 4 10 0`, '#F2A93B', 3);
  return (
    build({ outline: eye(-13), colour: '#3A1F2E' }, { outline: eye(13), colour: '#3A1F2E' }) + glint(-13) + glint(13)
  );
};
