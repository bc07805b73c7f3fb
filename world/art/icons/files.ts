import type { Picture } from '../../format/picture';
import { tone } from '../draw/colour';
import { layer, roundRect } from '../draw/shapes';
import { redDot } from '../interface/marks';
import { inside, lineOf, plain } from '../interface/surfaces';
import { dot, icon, put } from './draw';
import { dice, vorn } from './home';
import { film, share } from './money';
import { avatar, hand, notYetOpen, tips, unknownItem } from './signs';

/** Six dice as the game asks for them, larger than an icon. */
const thrown = [1, 2, 3, 4, 5, 6].map((number) =>
  icon(`dice_${number}`, () => dice(number), 160, { file: `hopscotch/${number}.png` }),
);

/** The card that friends see: three young vorns on a morning meadow. */
function shareCard(): string {
  const [width, height] = [500, 400];
  return (
    plain(`M0 0H${width}V${height}H0Z`, '#C3EBD3') +
    `<circle cx="250" cy="150" r="150" fill="#FFF2CB" opacity=".7"/><circle cx="250" cy="150" r="100" fill="#FFE9A8" opacity=".8"/>` +
    plain(layer(-20, 520, 220, 12, 90, 1, height), '#C6E2A4') +
    plain(layer(-20, 520, 268, 9, 120, 2.2, height), '#B4D668') +
    plain(layer(-20, 520, 350, 8, 100, 4, height), '#9FCB58') +
    put(vorn('#F79A50', '#8FC84F'), 116, 262, 2.1) +
    put(vorn('#B48AE0', '#FFC13B'), 384, 262, 2.1) +
    put(vorn(), 250, 222, 3.2)
  );
}

const soft = (size: number, steps: readonly number[]) =>
  steps
    .map((share) => `<circle cx="${size / 2}" cy="${size / 2}" r="${(size / 2) * share}" fill="#fff" opacity=".4"/>`)
    .join('');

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
  { name: 'hand_up', width: 110, height: 120, draw: () => hand(false) },
  { name: 'hand_down', width: 110, height: 120, draw: () => hand(true) },
  { name: 'guide_hand_up', width: 110, height: 120, draw: () => hand(false), file: 'guide/手指1.png' },
  { name: 'guide_hand_down', width: 110, height: 120, draw: () => hand(true), file: 'guide/手指2.png' },
  { name: 'not_yet_open', width: 240, height: 240, draw: notYetOpen, file: 'img/buildingUI/待开放沃恩.png' },
  { name: 'share_card', width: 500, height: 400, density: 1, large: true, draw: shareCard, file: 'shareImg/1.png' },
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
  { name: 'hole_circle', width: 200, height: 200, density: 1, draw: () => hole('M100 14a86 86 0 1 0 .01 0Z') },
  {
    name: 'hole_rect',
    width: 200,
    height: 200,
    density: 1,
    draw: () => hole(roundRect(12, 12, 176, 176, 30)),
    nine: [50, 50, 50, 50],
  },
];

/** The lit frame around a hole in the guide's mask: dark outside, gold at the edge, free inside. */
function hole(d: string): string {
  return (
    `<path d="M0 0H200V200H0Z${d}" fill="${tone.dimmer}" fill-rule="evenodd" opacity=".3"/>` +
    lineOf(d, tone.ink, 9) +
    lineOf(d, tone.gold, 5) +
    inside(d, '')
  );
}
