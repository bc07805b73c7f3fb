import type { Picture } from '../../format/picture';
import { type ButtonTone, buttonTones, light, shade, tone } from '../draw/colour';
import { roundRect } from '../draw/shapes';
import { lineOf, plain } from '../draw/svg';
import { inkLine, inside, type PebbleTones, pebble } from './surfaces';

const creamTones: PebbleTones = { face: '#FFF4DC', top: '#FFFBF0', lip: '#CFAE8C' };
const plumTones: PebbleTones = { face: tone.plum, top: light(tone.plum, 0.9), lip: shade(tone.plum, 1.4) };

/** A tab: the chosen one is cream and joins the panel below, a resting one is clay. */
function tab(width: number, height: number, chosen: boolean): string {
  const [l, r, t] = [inkLine, width - inkLine, inkLine];
  const outline = (d: number) =>
    `M${l + d} ${height}V${t + 26}Q${l + d} ${t + d} ${l + 26} ${t + d}H${r - 26}Q${r - d} ${t + d} ${r - d} ${t + 26}V${height}`;
  const face = chosen ? tone.cream : tone.clay;
  return (
    `<path d="${outline(0)}" fill="${tone.ink}" stroke="${tone.ink}" stroke-width="${inkLine * 2}"/>` +
    plain(`${outline(0)}Z`, face) +
    `<path d="${outline(2.5)}" fill="none" stroke="${chosen ? '#fff' : light(tone.clay)}" stroke-width="5"/>`
  );
}

/** A pill that lies inside other things. */
const pill = (width: number, height: number, colour: string, opacity = 1) =>
  plain(roundRect(0, 0, width, height, height / 2), colour, opacity);

/** The money bar's cream pill. */
function chip(width: number, height: number): string {
  const d = roundRect(3.4, 3.4, width - 6.8, height - 9.8, height / 2);
  return (
    plain(roundRect(0, 3, width, height - 3, height / 2), tone.ink, 0.25) +
    `<path d="${d}" fill="${tone.cream}" stroke="${tone.ink}" stroke-width="6.8" paint-order="stroke"/>` +
    inside(d, lineOf(d, '#fff', 5.4))
  );
}

function field(width: number, height: number): string {
  const d = roundRect(3.4, 3.4, width - 6.8, height - 6.8, 18);
  return (
    `<path d="${d}" fill="#FFFCF3" stroke="${tone.ink}" stroke-width="6.8" paint-order="stroke"/>` +
    inside(d, plain(`M0 0H${width}V12Q${width / 2} 7 0 12Z`, tone.sand, 0.7))
  );
}

/** A switch: its trough in both states; the knob is a picture of its own, so that it can slide. */
function switchTrough(on: boolean): string {
  const d = roundRect(4, 4, 116, 48, 24);
  const colour = on ? tone.leaf : tone.stone;
  return (
    `<path d="${d}" fill="${colour}" stroke="${tone.ink}" stroke-width="8" paint-order="stroke"/>` +
    inside(d, plain('M0 0H124V16Q62 10 0 16Z', shade(colour, 1.2), 0.8))
  );
}

const names = Object.keys(buttonTones) as ButtonTone[];

const faces: Picture[] = names.flatMap((name): Picture[] =>
  [false, true].map((down) => ({
    name: `button_${name}${down ? '_down' : ''}`,
    width: 200,
    height: 96,
    nine: [34, 34, 34, 40],
    draw: () => pebble(200, 96, buttonTones[name], { down }),
  })),
);

/** Round ones and square ones that hold an icon, at the sizes in which they stand on the screens. */
const stones: Picture[] = [
  ...(['coral', 'lagoon', 'amber', 'leaf'] as const).flatMap((name): Picture[] =>
    [false, true].map((down) => ({
      name: `round_${name}${down ? '_down' : ''}`,
      width: 80,
      height: 80,
      draw: () => pebble(80, 80, buttonTones[name], { corner: 36, lip: 7, down }),
    })),
  ),
  ...[false, true].flatMap((down): Picture[] => {
    const end = down ? '_down' : '';
    const nine: Picture['nine'] = [40, 40, 40, 46];
    return [
      {
        name: `stone_cream${end}`,
        width: 108,
        height: 108,
        nine,
        draw: () => pebble(108, 108, creamTones, { corner: 34, lip: 9, down }),
      },
      {
        name: `stone_plum${end}`,
        width: 108,
        height: 108,
        nine,
        draw: () => pebble(108, 108, plumTones, { corner: 34, lip: 9, down }),
      },
      {
        name: `stone_amber${end}`,
        width: 140,
        height: 140,
        draw: () => pebble(140, 140, buttonTones.amber, { corner: 50, lip: 11, down }),
      },
    ];
  }),
];

export const buttons: Picture[] = [
  ...faces,
  ...stones,
  { name: 'tab_on', width: 150, height: 80, nine: [34, 34, 34, 4], draw: () => tab(150, 80, true) },
  { name: 'tab_off', width: 150, height: 76, nine: [34, 34, 34, 4], draw: () => tab(150, 76, false) },
  { name: 'pill_ink', width: 64, height: 32, nine: [16, 15, 16, 15], draw: () => pill(64, 32, tone.ink, 0.55) },
  { name: 'pill_red', width: 64, height: 32, nine: [16, 15, 16, 15], draw: () => pill(64, 32, '#8E1F2C') },
  { name: 'pill_dark', width: 80, height: 40, nine: [20, 19, 20, 19], draw: () => pill(80, 40, tone.ink) },
  { name: 'chip', width: 120, height: 56, nine: [28, 0, 28, 0], draw: () => chip(120, 56) },
  { name: 'field', width: 120, height: 64, nine: [24, 24, 24, 24], draw: () => field(120, 64) },
  { name: 'switch_on', width: 124, height: 56, draw: () => switchTrough(true) },
  { name: 'switch_off', width: 124, height: 56, draw: () => switchTrough(false) },
  { name: 'switch_knob', width: 64, height: 64, draw: () => pebble(64, 64, creamTones, { corner: 28, lip: 6 }) },
];
