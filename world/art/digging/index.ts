import type { Picture } from '../../format/picture';
import { digging } from '../../tables/digging';
import { light, mix, tone } from '../draw/colour';
import { nextId } from '../draw/parts';
import { curl, layer, roundRect } from '../draw/shapes';
import { at, lineOf, plain } from '../draw/svg';
import { chisel } from '../icons/items';
import { inked, inside } from '../interface/surfaces';
import { dwellerPictures } from './dwellers';
import { openedPicture } from './opened';
import { pitPictures } from './pit';
import { stonePictures } from './stones';

/** Around the board's 600 x 720. */
export const boardFrame = 26;

/** The hall is drawn nearly white: the screen dyes it for each layer of the ground, from the top. */
export const hallColours: readonly string[] = ['#DC835D', '#F2B97C', '#D9604F', '#94789A', '#9AD6F5'];

/** The layered earth in which the dig goes on, with shells in it, and light in the middle. */
function hall(width: number, height: number): string {
  const earth = ['#CCCCCC', '#AEAAC2', '#918CB2', '#7571A0', '#5E5B89'];
  const ground = earth
    .map((colour, i) => {
      const top = i ? i * 290 - 110 : -30;
      const wave = (down: number, fill: string) =>
        plain(layer(-20, width + 20, top + down, 13, 92 + i * 10, i * 1.7, height), fill);
      return wave(0, i ? mix(colour, earth[i - 1], 0.35) : colour) + wave(18, colour);
    })
    .join('');
  const curls = [
    [22, 470, 17],
    [698, 640, 15],
    [24, 900, 13],
    [697, 420, 12],
    [700, 985, 16],
    [20, 700, 11],
  ]
    .map(([x, y, radius], i) => lineOf(curl(x, y, radius, 1.8, i * 70), '#FFFFFF', 4.5, 0.3))
    .join('');
  const glow = nextId('glow');
  return `${ground}${curls}<radialGradient id="${glow}"><stop stop-color="#FFF3D0" stop-opacity=".45"/><stop offset="1" stop-color="#FFE9C0" stop-opacity="0"/></radialGradient><ellipse cx="${width / 2}" cy="560" rx="560" ry="620" fill="url(#${glow})"/>`;
}

/** Wood around the bed. Its middle may grow. */
const frame = (size: number) =>
  inked(roundRect(4, 4, size - 8, size - 8, 34), '#B97A4B') +
  lineOf(roundRect(9, 9, size - 18, size - 18, 30), '#E3A868', 6);

/** On which a skeleton's part is put together. */
function card(width: number, height: number, edge = '#C58355'): string {
  const face = roundRect(11, 11, width - 22, height - 22, 20);
  return (
    inked(roundRect(4, 4, width - 8, height - 8, 26), edge) +
    plain(face, '#A96C52') +
    inside(face, plain(layer(0, width, height * 0.56, 5, 70, 1, height), '#9A5D4B'))
  );
}

function softLight(size: number): string {
  const id = nextId('light');
  const r = size / 2;
  return `<radialGradient id="${id}"><stop stop-color="#FFF7C4" stop-opacity=".95"/><stop offset="1" stop-color="#FFE58A" stop-opacity="0"/></radialGradient><circle cx="${r}" cy="${r}" r="${r}" fill="url(#${id})"/>`;
}

/** An open crate for whatever isn't a fossil. */
function crate(): string {
  const front = roundRect(8, 44, 84, 48, 9);
  return (
    inked('M14 22H86L94 46H6Z', '#7A4C42') +
    plain('M20 26H80L86 44H14Z', '#5A3038') +
    inked(front, '#DFA365') +
    inside(
      front,
      plain('M8 80H92V94H8Z', '#BF7F49') +
        lineOf('M8 66H92', '#BF7F49', 4) +
        lineOf('M12 49H88', light('#DFA365', 1.5), 4),
    ) +
    lineOf('M24 50V88M76 50V88', '#9C5B34', 4)
  );
}

/** The cells around a bomb that it would blast. */
const danger = () =>
  plain(roundRect(6, 6, 108, 108, 18), '#F0664F', 0.42) +
  `<path d="${roundRect(7, 7, 106, 106, 18)}" fill="none" stroke="#FFE1D8" stroke-width="5" stroke-dasharray="16 11"/>`;

const aim = (width: number, height: number) =>
  lineOf(roundRect(5, 5, width - 10, height - 10, 20), tone.amber, 8) +
  lineOf(roundRect(11, 11, width - 22, height - 22, 15), '#fff', 3, 0.8);

export const diggingPictures: Picture[] = [
  ...pitPictures,
  ...dwellerPictures,
  openedPicture,
  ...stonePictures(digging.DigCfg.normalStone, digging.DigCfg.gapStone),
  { name: 'dig_hall', width: 720, height: 1280, density: 0.75, large: true, draw: () => hall(720, 1280) },
  { name: 'dig_frame', width: 120, height: 120, nine: [48, 48, 48, 48], draw: () => frame(120) },
  { name: 'dig_card', width: 226, height: 190, draw: () => card(226, 190) },
  { name: 'dig_card_done', width: 226, height: 190, draw: () => card(226, 190, tone.amber) },
  { name: 'dig_light', width: 160, height: 160, density: 0.5, draw: () => softLight(160) },
  { name: 'dig_crate', width: 100, height: 100, draw: crate },
  { name: 'dig_danger', width: 120, height: 120, density: 1, draw: danger },
  { name: 'dig_aim', width: 80, height: 80, nine: [26, 26, 26, 26], draw: () => aim(80, 80) },
  { name: 'dig_chisel', width: 96, height: 96, draw: () => at(chisel(), 48, 48, 1.4, 2) },
];
