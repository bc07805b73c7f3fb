import type { ChildDef, ComponentDef, TransitionDef } from '../../format/screen';
import { image } from './frames';
import { grow, track } from './motion';
import { type Box, line, paragraph, stretch } from './texts';

/** A bubble over a head; its tail points at x, y. `aside` moves the rest to the right. */
export function bubble(
  x: number,
  y: number,
  width: number,
  height: number,
  kind: 'bubble' | 'bubble_reward' = 'bubble',
  aside = 0,
): ChildDef[] {
  return [
    image(kind, { x: x + aside - width / 2, y: y - height - 16, width, height }),
    image(`${kind}_tail`, { x: x - 17, y: y - 21, width: 34, height: 24 }),
  ];
}

/** What the guide says; the tail points to the lower left, where she stands. */
export const speech = (name: string, words: string, box: Box): ChildDef[] => [
  image('talk', box),
  paragraph(
    words,
    { x: box.x + 36, y: box.y + 28, width: box.width - 72, height: box.height - 82 },
    { name, size: 26 },
  ),
];

/** Pops in once. Several show at a time, and if all of them went on nodding, none would call any more. */
const popIn: TransitionDef = {
  name: 't0',
  auto: { times: 1 },
  tracks: grow('dot', [0, 0.4, 'sineInOut'], [0.12, 1.3, 'backOut'], [0.37, 1]),
};

/** Code puts a marker inside its owner's corner; `lift` moves it out onto the corner. */
const dot = (name: string, picture: string, size: number, lift = 0): ComponentDef => ({
  name,
  width: size,
  height: size,
  opaque: false,
  children: [
    image(
      picture,
      { x: lift, y: -lift, width: size, height: size },
      { name: 'dot', pivot: [0.5, 0.5], follow: stretch },
    ),
  ],
  transitions: [popIn],
});

const press = 0.35;

export const signComponents: ComponentDef[] = [
  dot('red_point', 'dot', 27, 9),
  dot('red_packet_point', 'red_packet', 44, 14),
  { ...dot('dot_fixed', 'dot', 32), transitions: [] },
  {
    name: 'hand',
    width: 110,
    height: 120,
    opaque: false,
    children: [
      image('ring_tap', { x: -14, y: -26, width: 76, height: 76 }, { name: 'tap', pivot: [0.5, 0.5] }),
      image('hand_up', { x: 0, y: 0, width: 110, height: 120 }, { name: 'up' }),
      image('hand_down', { x: 0, y: 0, width: 110, height: 120 }, { name: 'down', visible: false }),
    ],
    transitions: [
      {
        name: 't0',
        auto: { times: -1 },
        tracks: [
          track('up', 'visible', [0, true], [press, false], [press * 2, true]),
          track('down', 'visible', [0, false], [press, true], [press * 2, false]),
          track('tap', 'alpha', [0, 0, 'hold'], [press, 1, 'quadIn'], [0.9, 0, 'hold'], [1.1, 0]),
          ...grow('tap', [0, 0.4, 'hold'], [press, 0.4, 'quadOut'], [0.9, 1.2]),
        ],
      },
    ],
  },
  /** The little tip: a dark pill that grows with its text, which is empty at first. */
  {
    name: 'LittleTips',
    width: 400,
    height: 72,
    opaque: false,
    children: [
      image(
        'tip_pill',
        { x: 165, y: 2, width: 70, height: 68 },
        { touchable: false, follow: [{ to: 'text', x: 'stretch', y: 'stretch' }] },
      ),
      line(
        '',
        { x: 200, y: 36, width: 0, height: 34 },
        {
          ...{ name: 'text', size: 26, colour: '#FFF4DC', align: 'center' },
          ...{ pivot: [0.5, 0.5], anchor: true, fit: 'both', touchable: false },
        },
      ),
    ],
  },
  { name: 'LittleTipsDlg', width: 720, height: 1280, opaque: false, children: [] },
];
