import type { Picture } from '../../format/picture';
import { tone } from '../draw/colour';
import { layer, points, roundRect } from '../draw/shapes';
import { at, dot, lineOf, plain } from '../draw/svg';
import { redDot } from '../interface/marks';
import { draw, icon } from './draw';
import { vorn } from './home';
import { film, share } from './money';
import { die } from './play';
import { avatar, hand, notYetOpen, tips, unknownItem } from './signs';

/** Six dice as the game asks for them, larger than an icon. */
const thrown = [1, 2, 3, 4, 5, 6].map((number) =>
  icon(`dice_${number}`, () => die(number), 160, { file: `hopscotch/${number}.png` }),
);

/** The card that friends see: three young vorns on a morning meadow. */
function shareCard(): string {
  const [width, height] = [500, 400];
  return (
    plain(`M0 0H${width}V${height}H0Z`, '#C3EBD3') +
    dot(250, 150, 150, '#FFF2CB', 0.7) +
    dot(250, 150, 100, '#FFE9A8', 0.8) +
    plain(layer(-20, 520, 220, 12, 90, 1, height), '#C6E2A4') +
    plain(layer(-20, 520, 268, 9, 120, 2.2, height), '#B4D668') +
    plain(layer(-20, 520, 350, 8, 100, 4, height), '#9FCB58') +
    at(vorn('#F79A50', '#8FC84F'), 116, 262, 2.1) +
    at(vorn('#B48AE0', '#FFC13B'), 384, 262, 2.1) +
    at(vorn(), 250, 222, 3.2)
  );
}

/** The other card: something stirs below a stone. */
function buriedCard(): string {
  const [width, height] = [500, 400];
  const eyes = [210, 290].map(
    (x) =>
      `<ellipse cx="${x}" cy="262" rx="17" ry="22" fill="#FFF4DC"/>${dot(x + 3, 266, 10, tone.ink)}${dot(x, 260, 4, '#fff')}`,
  );
  return (
    plain(`M0 0H${width}V${height}H0Z`, '#F6C48A') +
    ['#C58355', '#A96649', '#8A4E45']
      .map((colour, i) => plain(layer(-20, 520, 96 + i * 96, 10, 90 - i * 12, i * 2.1, height), colour))
      .join('') +
    plain('M118 300Q110 190 250 184Q390 190 382 300Q250 330 118 300Z', '#4A2A38') +
    eyes.join('') +
    at(boulder(), 250, 150, 1) +
    lineOf('M96 214L70 204M104 180L84 160M404 214L430 204M396 180L416 160', '#FFE9A8', 9)
  );
}

const boulder = () =>
  draw([
    {
      outline: points('-150 40, -140 -30, -80 -84, 10 -96, 96 -74, 146 -18, 150 42, 60 62, -70 60'),
      colour: '#CDAE82',
      shadow: [-12, -20],
      light: [10, 12],
      inside: lineOf('M-170 -20Q-60 -50 40 -24T180 -30M-170 22Q-40 2 60 22T180 12', '#B9956C', 15),
      over: lineOf('M52 -92L40 -52L66 -34L52 2', tone.ink, 8),
    },
  ]);

const soft = (size: number, steps: readonly number[]) =>
  steps.map((share) => dot(size / 2, size / 2, (size / 2) * share, '#fff', 0.4)).join('');

/** Loose earth that a finger wipes away. */
function looseEarth(): string {
  const [width, height] = [600, 720];
  const grains = Array.from({ length: 90 }, (_, i) =>
    dot((i * 137) % width, (i * 251) % height, 2 + (i % 4), i % 3 ? '#A96649' : '#DDA56F'),
  );
  return (
    plain(`M0 0H${width}V${height}H0Z`, '#C58355') +
    [90, 230, 390, 560]
      .map((y, i) => plain(layer(-20, 640, y, 12, 90, i * 1.7, height), i % 2 ? '#C58355' : '#B97650', 0.8))
      .join('') +
    grains.join('')
  );
}

const titleTip = (name: keyof typeof tips): Picture =>
  icon(`tip_${name}`, () => tips[name](), 64, { file: `UI/OutLoad/tip_${name}.png` });

/** Pictures that the game asks for as files of their own, by names that it has always had. */
export const files: Picture[] = [
  titleTip('info'),
  titleTip('success'),
  titleTip('warn'),
  titleTip('error'),
  icon('warn', () => tips.warn()),
  icon('default_avatar', () => avatar(), 96),
  icon('rank_avatar', () => avatar(), 96, { file: 'local/Open/headtemp.png' }),
  icon('unknown_item', () => unknownItem(), 96, { file: 'UI/headtemp.png' }),
  {
    name: 'reddot',
    width: 32,
    height: 32,
    draw: () => redDot(15.5, true),
  },
  icon('mark_video', () => film(), 64, { file: 'randomRwd/视屏提示.png' }),
  icon('mark_share', () => share(), 64, { file: 'randomRwd/分享.png' }),
  ...thrown,
  { name: 'hand_up', width: 110, height: 120, draw: () => at(hand(false), 2, 3, 0.95) },
  { name: 'hand_down', width: 110, height: 120, draw: () => at(hand(true), 2, 3, 0.95) },
  { name: 'guide_hand_up', width: 110, height: 120, draw: () => at(hand(false), 2, 3, 0.95), file: 'guide/手指1.png' },
  {
    name: 'guide_hand_down',
    width: 110,
    height: 120,
    draw: () => at(hand(true), 2, 3, 0.95),
    file: 'guide/手指2.png',
  },
  { name: 'not_yet_open', width: 240, height: 240, draw: notYetOpen, file: 'img/buildingUI/待开放沃恩.png' },
  { name: 'share_card', width: 500, height: 400, density: 1, large: true, draw: shareCard, file: 'shareImg/1.png' },
  { name: 'share_card_2', width: 500, height: 400, density: 1, large: true, draw: buriedCard, file: 'shareImg/2.png' },
  { name: 'loose_earth', width: 600, height: 720, density: 1, large: true, draw: looseEarth, file: 'dig/浮土.png' },
  {
    name: 'pen_head',
    width: 60,
    height: 60,
    density: 1,
    draw: () => soft(60, [1, 0.85, 0.7, 0.5]),
    file: 'dig/penHead.png',
  },
  {
    name: 'pen_trace',
    width: 60,
    height: 60,
    density: 1,
    draw: () => soft(60, [0.9, 0.75, 0.6]),
    file: 'dig/penTrace.png',
  },
  { name: 'guide_hole_circle', width: 200, height: 200, density: 1, draw: () => hole('M100 20a80 80 0 1 0 .01 0Z') },
  {
    name: 'guide_hole_rect',
    width: 200,
    height: 200,
    density: 1,
    draw: () => hole(roundRect(20, 20, 160, 160, 30)),
    nine: [56, 56, 56, 56],
  },
];

/**
 * What lies around a hole in the guide's mask: dark as the mask itself; the game makes it as clear as it wants. It reaches 20
 * beyond the hole on each side, where the mask's own pieces begin.
 */
const hole = (d: string) => `<path d="M0 0H200V200H0Z${d}" fill="${tone.dimmer}" fill-rule="evenodd"/>`;
