import type { ChildDef, ComponentDef, TransitionDef } from '../../format/screen';
import { soundFile, ui } from '../../names';
import { bubble, grow, image, picture, shift, stretch, track } from '../pieces/index';

/** Holds one creature, whose feet stand at its corner: it grows and shrinks about them. */
const holder: ComponentDef = {
  name: 'VornScene',
  width: 1,
  height: 1,
  opaque: false,
  children: [],
  transitions: [
    {
      name: 'grow',
      tracks: [
        track(undefined, 'scaleX', [0, 0.1, 'quadOut'], [0.22, 1.16, 'quadOut'], [0.36, 0.94, 'quadOut'], [0.5, 1]),
        track(undefined, 'scaleY', [0, 0.1, 'quadOut'], [0.22, 0.98, 'quadOut'], [0.36, 1.1, 'quadOut'], [0.5, 1]),
      ],
    },
    {
      name: 'shrink',
      tracks: grow(undefined, [0, 1, 'quadIn'], [0.32, 0.1]),
    },
    {
      name: 'downAni',
      tracks: [
        track(undefined, 'scaleX', [0, 1, 'quadOut'], [0.07, 1.1, 'quadOut'], [0.18, 0.97, 'quadOut'], [0.28, 1]),
        track(undefined, 'scaleY', [0, 1, 'quadOut'], [0.07, 0.86, 'quadOut'], [0.18, 1.04, 'quadOut'], [0.28, 1]),
      ],
      sounds: [{ at: 0, sound: soundFile('hop') }],
    },
  ],
};

const lift = (name: string, from: number, to: number, seconds: number): TransitionDef => ({
  name,
  tracks: [
    ...grow('shade', [0, from, 'quadOut'], [seconds, to]),
    track('shade', 'alpha', [0, from, 'linear'], [seconds, to]),
  ],
});

/** The flat shade under whoever walks. Code gives it any width; only what lies in it moves. */
const shadow: ComponentDef = {
  name: 'shadowScene',
  width: 100,
  height: 17,
  opaque: false,
  children: [
    image(
      'ground_shadow',
      { x: 0, y: 0, width: 100, height: 17 },
      { name: 'shade', pivot: [0.5, 0.5], follow: stretch },
    ),
  ],
  transitions: [lift('up', 1, 0.62, 0.12), lift('down', 0.62, 1, 0.1)],
};

/** How high above the feet a grown visitor's bubble points. */
const overHead = 134;
const bubbleHigh = 84;

interface Feeling {
  kind?: 'bubble' | 'bubble_reward';
  /** What it shows, in a box of 50. */
  content: ChildDef;
  /** The place that code gives the component is that of the feet, or half its height above them. */
  byFeet?: boolean;
  above?: number;
  transition: TransitionDef;
}

/** Hops now and then, so that the eye finds it. */
const hop: TransitionDef = {
  name: 'hop',
  auto: { times: -1 },
  tracks: [shift('content', 'y', [0, 0, 'quadOut'], [0.14, -7, 'quadIn'], [0.28, 0, 'hold'], [2.5, 0])],
};

/**
 * What a visitor feels, in a bubble over the head. The whole figure takes the press. Code makes it lower over small visitors:
 * everything hangs on the upper edge.
 */
function feeling(
  name: string,
  { kind = 'bubble', content, byFeet, above = overHead, transition }: Feeling,
): ComponentDef {
  return {
    name,
    kind: 'button',
    width: 84,
    height: bubbleHigh + above,
    pivot: [0.5, byFeet ? 1 : 0.5],
    anchor: true,
    children: [...bubble(42, bubbleHigh, 78, 66, kind), content],
    transitions: [transition],
  };
}

const box = { x: 17, y: 9, width: 50, height: 50 };
const sign = (name: string) => image(name, box, { name: 'content', touchable: false });

const beat: TransitionDef = {
  name: 't0',
  tracks: grow(
    'content',
    [0, 1, 'quadOut'],
    [0.12, 1.26, 'quadIn'],
    [0.3, 1, 'quadOut'],
    [0.42, 1.16, 'quadIn'],
    [0.6, 1, 'hold'],
    [0.7, 1],
  ),
};

const loaded = (item: string) => picture('eventLoader', box, { url: ui(item) });
const hopLoaded: TransitionDef = { ...hop, tracks: hop.tracks.map((track) => ({ ...track, child: 'eventLoader' })) };

export const figureComponents: ComponentDef[] = [
  holder,
  shadow,
  feeling('CustomerHappyEmotion', {
    content: image('icon_popularity', box, { name: 'content', pivot: [0.5, 0.5], touchable: false }),
    byFeet: true,
    transition: beat,
  }),
  feeling('CustomerHappyAfterEmotion', { kind: 'bubble_reward', content: loaded('item_1'), transition: hopLoaded }),
  feeling('CustomerAdvEmotion', { kind: 'bubble_reward', content: sign('item_2'), transition: hop }),
  feeling('CustomerItemEmotion', { kind: 'bubble_reward', content: loaded('item_5'), transition: hopLoaded }),
  feeling('CustomerCry', { content: sign('tear'), byFeet: true, above: 104, transition: hop }),
];
