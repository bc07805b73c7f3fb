import { n1 } from './shapes';

const seen = (opacity: number) => (opacity < 1 ? ` opacity="${n1(opacity * 100) / 100}"` : '');

/** A filled path without a line. */
export const plain = (d: string, colour: string, opacity = 1) => `<path d="${d}" fill="${colour}"${seen(opacity)}/>`;

/** A path that is nothing but a line. */
export const lineOf = (d: string, colour: string, width: number, opacity = 1) =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${n1(width)}" stroke-linecap="round" stroke-linejoin="round"${seen(opacity)}/>`;

export const oval = (x: number, y: number, rx: number, ry: number, colour: string, opacity = 1) =>
  `<ellipse cx="${n1(x)}" cy="${n1(y)}" rx="${n1(rx)}" ry="${n1(ry)}" fill="${colour}"${seen(opacity)}/>`;

export const dot = (x: number, y: number, radius: number, colour: string, opacity = 1) =>
  `<circle cx="${n1(x)}" cy="${n1(y)}" r="${n1(radius)}" fill="${colour}"${seen(opacity)}/>`;

/** A drawing somewhere else, larger or smaller, and turned. */
export const at = (svg: string, x: number, y: number, scale = 1, degrees = 0) =>
  `<g transform="translate(${n1(x)} ${n1(y)})${degrees ? ` rotate(${degrees})` : ''}${scale === 1 ? '' : ` scale(${scale})`}">${svg}</g>`;
