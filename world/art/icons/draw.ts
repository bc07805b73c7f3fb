import type { Picture } from '../../format/picture';
import { tone } from '../draw/colour';
import { drawGroups, nextId, type Part } from '../draw/parts';
import { blob, type Pt, rad } from '../draw/shapes';
import { at } from '../draw/svg';

/** A drawing on the icons' grid: 64 wide and high, 0, 0 in its middle, ink line included. */
export type Drawing = () => string;

export const circle = (x: number, y: number, radius: number): Pt[] => blob(x, y, radius, radius, [], 24);
export function star(x: number, y: number, points: number, radius: number, share = 0.5, from = -90): Pt[] {
  return Array.from({ length: points * 2 }, (_, i) => {
    const r = i % 2 ? radius * share : radius;
    const angle = rad(from + (i * 180) / points);
    return [x + Math.cos(angle) * r, y + Math.sin(angle) * r];
  });
}

/** Both crescents at the size that suits most parts of an icon. */
export const lit: Pick<Part, 'shadow' | 'light'> = { shadow: [-3, -4], light: [3, 3] };
/** The same for small parts. */
export const softly: Pick<Part, 'shadow' | 'light'> = { shadow: [-2, -2.5], light: [2, 2] };

/** Parts that share one ink line, or several groups, each with a line of its own over the last. */
export const draw = (...groups: Part[][]): string => drawGroups(groups, pen);

const usualPen = 3.2;
/** Width of the ink line that drawings get at the moment. */
let pen = usualPen;

/** A drawing that shows larger than the grid: its line is no thicker there than that of a button. */
export function enlarged(drawing: Drawing, scale: number): string {
  pen = Math.min(usualPen, 4.4 / scale);
  try {
    return drawing();
  } finally {
    pen = usualPen;
  }
}

/** The same drawing in the tones of dry clay: locked, or not yet to be had. */
export function greyed(svg: string): string {
  const id = nextId('grey');
  const row = (gain: number, lift: number) => `${0.3 * gain} ${0.55 * gain} ${0.15 * gain} 0 ${lift}`;
  return `<filter id="${id}" color-interpolation-filters="sRGB" x="-20%" y="-20%" width="140%" height="140%"><feColorMatrix values="${row(0.66, 0.27)} ${row(0.64, 0.22)} ${row(0.6, 0.19)} 0 0 0 1 0"/></filter><g filter="url(#${id})">${svg}</g>`;
}

/** A drawing as a picture of the world. */
export const icon = (name: string, drawing: Drawing, size = 64, more: Partial<Picture> = {}): Picture => ({
  name,
  width: size,
  height: size,
  density: size <= 64 ? 2 : 1.5,
  // Some ink lines reach over the grid by a hair, which shows in large pictures.
  draw: () => at(enlarged(drawing, size / 64), size / 2, size / 2, (size / 64) * (size > 64 ? 0.93 : 1)),
  ...more,
});

export const paper = tone.cream;
