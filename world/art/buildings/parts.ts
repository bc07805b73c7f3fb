import { light, mix, shade, tone } from '../draw/colour';
import { drawGroups, type Part } from '../draw/parts';
import { blob, curl, n1, type Pt, rad, rect, roundRect } from '../draw/shapes';
import { dot, lineOf, plain } from '../draw/svg';
import { inked, inside } from '../interface/surfaces';

/** The ink line of whatever a visitor could enter. */
const buildingLine = 3.8;

export const build = (...parts: Part[]) => drawGroups([parts], buildingLine);

/** Joints between boards, never quite straight. */
export function planks(x: number, y: number, width: number, height: number, colour: string, count: number): string {
  return Array.from({ length: count - 1 }, (_, i) => {
    const bow = i % 2 ? -3 : 4;
    const d = `M${n1(x)} ${n1(y + (height * (i + 1)) / count)}q${n1(width / 2)} ${bow} ${n1(width)} 0`;
    return lineOf(d, shade(colour, 0.5), 3.2);
  }).join('');
}

export const wall = (x: number, y: number, width: number, height: number, colour: string, boards: number): Part => ({
  outline: rect(x, y, width, height),
  corner: 6,
  colour,
  inside: planks(x, y, width, height, colour, boards),
  shadow: [-6, -4],
});

export const beam = (x: number, y: number, width: number, height: number, colour: string): Part => ({
  outline: rect(x, y, width, height),
  corner: 6,
  colour,
  inside: lineOf(`M${n1(x + width * 0.34)} ${y}v${height}`, light(colour, 1), width * 0.18),
  shadow: [-width * 0.22, -3],
});

/** A board to lean on, or a sill. */
export const counter = (x: number, y: number, width: number, colour: string) =>
  build({ outline: rect(x, y, width, 17), corner: 6, colour, shadow: [0, -5], light: [0, 3] });

/** Rows of round tiles, to be clipped to a roof. */
export function tiles(top: number, rows: number, reach: number, colour: string): string {
  let svg = '';
  for (let row = rows - 1; row >= 0; row -= 1) {
    for (let x = -reach - 14 + (row % 2) * 14; x < reach + 14; x += 28) {
      const fill = row % 2 ? colour : light(colour, 0.4);
      svg += `<path d="M${x} ${top + row * 20}v6a14 14 0 0 0 28 0v-6z" fill="${fill}" stroke="${shade(colour, 0.8)}" stroke-width="3"/>`;
    }
  }
  return svg;
}

/** A striped awning with a scalloped hem, and its shade on the wall below. */
export function awning(x: number, y: number, width: number, height: number, stripe: string, count: number): string {
  const step = width / count;
  const scallops = `a${n1(step / 2)} 15 0 0 1 ${n1(-step)} 0`.repeat(count);
  const d = `M${x + 12} ${y}H${x + width - 12}L${x + width} ${y + height - 14}${scallops}Z`;
  const strips = Array.from({ length: Math.ceil(count / 2) }, (_, i) => {
    const top = (k: number) => n1(x + 12 + ((width - 24) * k) / count);
    return `M${top(i * 2)} ${y - 2}H${top(i * 2 + 1)}L${n1(x + step * (i * 2 + 1))} ${y + height + 8}H${n1(x + step * i * 2)}Z`;
  });
  const shadeBelow = `M${x + 10} ${y + height - 8}h${width - 20}v18q${-(width - 20) / 2} 10 ${-(width - 20)} 0z`;
  return (
    plain(shadeBelow, tone.ink, 0.28) +
    inked(d, tone.cream) +
    inside(
      d,
      plain(strips.join(''), stripe) +
        plain(`M${x} ${y + height * 0.62}h${width}v40h${-width}z`, '#7A3550', 0.13) +
        lineOf(`M${x} ${y + 5}h${width}`, '#fff', 6, 0.4),
    )
  );
}

/** The plate for a building's name. Names are texts: they are written over it, and two curls hold the place. */
export function plate(y: number, width: number, height: number, colour: string): string {
  const face = roundRect(-width / 2, y - height / 2, width, height - 7, 18);
  const mark = (side: number) =>
    lineOf(curl(side * (width / 2 - 20), y - 3, 8, 1.5, side > 0 ? 120 : 60), light(colour, 2.2), 3.2);
  return (
    inked(roundRect(-width / 2, y - height / 2, width, height, 18), shade(colour, 1.2)) +
    plain(face, colour) +
    lineOf(roundRect(-width / 2 + 5, y - height / 2 + 5, width - 10, height - 17, 14), light(colour, 1.5), 3) +
    mark(-1) +
    mark(1)
  );
}

/** The park's sign: an old shell, round like a coin. */
export function emblem(x: number, y: number, radius: number, colour: string): string {
  const ribs = Array.from({ length: 16 }, (_, i) => {
    const angle = rad(i * 22.5);
    const on = (k: number, turn: number) =>
      `${n1(x + Math.cos(angle + turn) * radius * k)} ${n1(y + Math.sin(angle + turn) * radius * k)}`;
    return lineOf(`M${on(0.62, 0)}L${on(1.02, 0.2)}`, shade(colour, 0.9), radius * 0.09);
  });
  const heart = dot(x, y, radius * 0.66, light(colour, 1));
  return build({
    outline: blob(x, y, radius, radius, [
      [0, 0.03, 20],
      [120, 0.03, 20],
      [240, 0.03, 20],
    ]),
    colour,
    inside: ribs.join('') + heart,
    over: lineOf(curl(x, y + 1, radius * 0.5, 2, 60), shade(colour, 1.7), radius * 0.13),
    shadow: [-5, -7],
    light: [4, 5],
  });
}

/** A flag, its pole's foot at x, y. All blow the same way, as the wind does. */
export function flag(x: number, y: number, height: number, colour: string): string {
  const pole = `M${x} ${y}V${y - height}`;
  const cloth = `M${x + 3} ${y - height + 2}q22 -8 30 4t26 2l-14 15l12 13q-14 6 -26 -2t-28 -2z`;
  return lineOf(pole, tone.ink, 9) + lineOf(pole, '#D9935A', 4) + inked(cloth, colour, 1.8) + plain(cloth, colour);
}

export const lamp = (x: number, y: number) =>
  lineOf(`M${x} ${y - 26}v12`, tone.ink, 5) +
  build({ outline: blob(x, y, 11, 14), colour: '#FFE9A0', shadow: [-3, -4] });

/** Lights on a string between two points. */
export function lights(x0: number, x1: number, y: number, sag: number, count: number): string {
  const colours = ['#FFD15C', '#F0715A', '#8ED0C6', '#FFFFFF'];
  const at = (t: number): Pt => [x0 + (x1 - x0) * t, y + sag * 4 * t * (1 - t)];
  const string = lineOf(`M${x0} ${y}Q${(x0 + x1) / 2} ${y + sag * 2} ${x1} ${y}`, tone.ink, 2.6);
  const bulbs = Array.from({ length: count }, (_, i) => {
    const [x, top] = at((i + 0.5) / count);
    return `<ellipse cx="${n1(x)}" cy="${n1(top + 7)}" rx="5" ry="6.5" fill="${colours[i % 4]}" stroke="${tone.ink}" stroke-width="2.4"/>`;
  });
  return string + bulbs.join('');
}

/** A dark window that shows what is inside, with its ink. */
export const pane = (x: number, y: number, width: number, height: number, content = '') => {
  const d = roundRect(x, y, width, height, 12);
  return inked(d, '#7A4650') + inside(d, plain(`M${x} ${y}h${width}v${height * 0.36}h${-width}z`, '#5E333F') + content);
};

/** A small round window with light in it. */
export const porthole = (x: number, y: number, radius: number, frame: string) =>
  build({ outline: blob(x, y, radius + 5, radius + 5), colour: frame, shadow: [-3, -4] }) +
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="#FFE39A" stroke="${tone.ink}" stroke-width="3"/>` +
  lineOf(`M${x} ${y - radius}v${radius * 2}M${x - radius} ${y}h${radius * 2}`, mix('#D9935A', tone.ink, 0.3), 3);

/** A box of flowers below a window. */
export function flowerBox(x: number, y: number, width: number): string {
  const colours = ['#FF9C8C', '#FFFFFF', '#FFD15C'];
  const heads = Array.from({ length: Math.round(width / 13) }, (_, i) => {
    const cx = x + 8 + i * 13;
    return `<circle cx="${n1(cx)}" cy="${y - 4 - (i % 2) * 4}" r="6" fill="${colours[i % 3]}" stroke="${tone.ink}" stroke-width="2.4"/><circle cx="${n1(cx)}" cy="${y - 4 - (i % 2) * 4}" r="2" fill="#F2A93B"/>`;
  });
  const green = plain(roundRect(x + 2, y - 8, width - 4, 14, 6), '#6DB063');
  return green + heads.join('') + counter(x, y, width, '#C98A5A');
}
