import { tone } from '../draw/colour';
import { nextId } from '../draw/parts';
import { layer, n1, roundRect } from '../draw/shapes';
import { lineOf, plain } from '../draw/svg';

/** Thickness of the ink line around whatever can be tapped. */
export const inkLine = 4;

/** A filled path with its ink line outside. */
export const inked = (d: string, fill: string, line = inkLine) =>
  `<path d="${d}" fill="${fill}" stroke="${tone.ink}" stroke-width="${line * 2}" stroke-linejoin="round" paint-order="stroke"/>`;

/** SVG that shows only inside the path. */
export function inside(d: string, svg: string): string {
  const id = nextId('in');
  return `<clipPath id="${id}"><path d="${d}"/></clipPath><g clip-path="url(#${id})">${svg}</g>`;
}

/** A colour that runs from one tone down to another; returns its definition and how to fill with it. */
export function fade(
  from: string,
  to: string,
  opacity: readonly [number, number] = [1, 1],
): [svg: string, fill: string] {
  const id = nextId('g');
  const stops = `<stop stop-color="${from}" stop-opacity="${opacity[0]}"/><stop offset="1" stop-color="${to}" stop-opacity="${opacity[1]}"/>`;
  return [`<linearGradient id="${id}" x2="0" y2="1">${stops}</linearGradient>`, `url(#${id})`];
}

/** Old layers at the foot of an area, the lowest last. */
export function layersAtFoot(width: number, height: number, depth: number, colours: readonly string[]): string {
  const shares = [1, 0.62, 0.28];
  return colours
    .map((colour, i) =>
      plain(
        layer(-20, width + 20, height - depth * shares[i], 7 - i * 1.3, [62, 48, 55][i], 0.6 + i * 1.7, height),
        colour,
      ),
    )
    .join('');
}

export interface PebbleTones {
  face: string;
  top: string;
  lip: string;
}

/** The face of every button: thick lower lip, lit upper half, ink line. The size is that of the ink. */
export function pebble(
  width: number,
  height: number,
  tones: PebbleTones,
  { corner = 26, lip = 8, down = false } = {},
): string {
  const [w, h] = [width - inkLine * 2, height - inkLine * 2];
  const drop = down ? 5 : 0;
  const edge = down ? 3 : lip;
  const [l, t] = [inkLine, inkLine + drop];
  const faceHeight = h - drop - edge;
  const face = roundRect(l, t, w, faceHeight, corner);
  const [run, fill] = fade(tones.top, tones.face);
  const gloss = `M${l} ${t}H${l + w}V${n1(t + faceHeight * 0.36)}Q${n1(l + w * 0.6)} ${n1(t + faceHeight * 0.53)} ${l} ${n1(t + faceHeight * 0.56)}Z`;
  return (
    inked(roundRect(l, t, w, h - drop, corner), tones.lip) +
    run +
    plain(face, fill) +
    inside(
      face,
      plain(gloss, '#fff', 0.24) + lineOf(roundRect(l + 2, t + 2, w - 4, faceHeight - 4, corner - 2), '#fff', 3, 0.45),
    )
  );
}
