import type { ComponentDef, FollowDef, TrackDef } from '../../format/screen';
import { battleTypePicture, levelBadge, soundFile, takeNames, ui, vornRig } from '../../names';
import {
  anchor,
  button,
  component,
  ground,
  grow,
  heading,
  image,
  middle,
  picture,
  ribbonLine,
  screenHeight,
  screenWidth,
  shift,
  stretch,
  title,
  track,
} from '../pieces/index';
import type { ScreenStates } from '../states';

/** Feet of the two, and of what becomes of them. */
const feet = 700;
/** When the two have met. */
const meeting = 1.5;

/** They draw back, run at each other, and are gone in the light. */
const meets = (child: string, from: number, back: number): TrackDef[] => [
  track(child, 'x', [0, from, 'quadOut'], [0.55, from + back, 'hold'], [0.85, from + back, 'cubicIn'], [meeting, 360]),
  track(child, 'visible', [0, true], [meeting, false]),
];

/** The new one gets what its level wears, round the neck and then on the head, and jumps for joy: as its rig moves. */
const landings = [meeting + 0.84, meeting + 1.26];
const joy = meeting + 1.5;

/** Stars that fly up around it, from its left over its head to its right. */
const stars = [-78, -52, -26, 0, 26, 52, 78].map((degrees, i) => {
  const angle = (degrees * Math.PI) / 180;
  return { name: `star_${i}`, size: i % 2 ? 44 : 64, dx: Math.sin(angle) * 290, dy: Math.cos(angle) * -290 };
});

const shines = stars.flatMap(({ name, dx, dy }, i): TrackDef[] => {
  const at = joy + (i % 2) * 0.08;
  return [
    shift(name, 'x', [0, 0, 'hold'], [at, 0, 'quadOut'], [at + 0.5, dx]),
    shift(name, 'y', [0, 0, 'hold'], [at, 0, 'quadOut'], [at + 0.5, dy]),
    ...grow(name, [0, 0, 'hold'], [at, 0.4, 'backOut'], [at + 0.5, 1, 'quadIn'], [at + 1, 0]),
  ];
});

const grows = grow('target_icon', [0, 0, 'hold'], [meeting, 0.3, 'backOut'], [meeting + 0.45, 1.5]);

const besideName: FollowDef[] = [{ to: 'name', x: 'left' }];

/** What is new about the vorn, on a card that waits below the screen. */
const card: ComponentDef = {
  name: 'NewVornCard',
  width: 600,
  height: 408,
  children: [
    ground('panel', { x: 0, y: 62, width: 600, height: 346 }),
    image('ribbon', { x: 90, y: 0, width: 420, height: 116 }),
    title('新沃恩', { x: 170, y: 6, width: 260, height: 96 }, { size: 44, outline: ribbonLine }),
    // Badge and name are one group in the middle.
    picture('typeBg', { x: 256, y: 128, width: 76, height: 76 }, { follow: besideName }),
    picture('typeIcon', { x: 270, y: 142, width: 48, height: 48 }, { follow: besideName }),
    heading(
      '',
      { x: 344, y: 166, width: 0, height: 60 },
      { name: 'name', size: 44, fit: 'both', pivot: [0.5, 0.5], anchor: true },
    ),
    // Letters of the picture font: a heart and the horns stand before the figures.
    title(
      '',
      { x: 60, y: 212, width: 230, height: 52 },
      { name: 'n35', size: 46, glyphs: 'worth', letterSpacing: -9, outline: undefined },
    ),
    title(
      '',
      { x: 310, y: 212, width: 230, height: 52 },
      { name: 'n36', size: 46, glyphs: 'worth', letterSpacing: -9, outline: undefined },
    ),
    picture('badge', { x: 26, y: 82, width: 70, height: 80 }),
    button('btn', '太棒了', 'leaf', { x: 160, y: 278, width: 280, height: 92 }, { visible: false }),
  ],
};

const merging: ComponentDef = {
  name: 'NewVornMergeDlg',
  width: screenWidth,
  height: screenHeight,
  opaque: false,
  children: [
    // The habitat's screen is still open below, and its words would show through the light.
    {
      type: 'graph',
      shape: 'rect',
      fill: '#2A1426A6',
      x: 0,
      y: 0,
      width: screenWidth,
      height: screenHeight,
      touchable: false,
      follow: stretch,
    },
    image(
      'rays',
      { x: 0, y: 200, width: 720, height: 720 },
      { name: 'light', pivot: [0.5, 0.5], alpha: 0, touchable: false, follow: middle },
    ),
    image('ground_shadow', { x: 210, y: feet - 22, width: 300, height: 50 }, { touchable: false, follow: middle }),
    ...stars.map(({ name, size }) =>
      image(
        'sparkle',
        { x: 360, y: feet - 130, width: size, height: size },
        { name, pivot: [0.5, 0.5], anchor: true, scale: 0, touchable: false, follow: middle },
      ),
    ),
    anchor('left_icon', 170, feet, { scale: 1.4, follow: middle }),
    anchor('right_icon', 550, feet, { scale: [-1.4, 1.4], follow: middle }),
    anchor('target_icon', 360, feet, { scale: 0, follow: middle }),
    anchor('effectNode', 360, feet - 100, { follow: middle }),
    anchor('effectNode_2', 360, feet - 100, { follow: middle }),
    component('NewVornCard', {
      name: 'newVornUI',
      // Far below also the tallest screen.
      x: 60,
      y: 1740,
      follow: middle,
    }),
  ],
  transitions: [
    {
      name: 'merge',
      tracks: [
        ...meets('left_icon', 170, -46),
        ...meets('right_icon', 550, 46),
        ...grows,
        track('light', 'alpha', [0, 0, 'hold'], [meeting, 0, 'quadOut'], [meeting + 0.4, 1]),
        ...shines,
        track('light', 'rotation', [meeting, 0, 'linear'], [12, 120]),
      ],
      sounds: [
        { at: meeting, sound: soundFile('levelup') },
        ...landings.map((at, i) => ({ at, sound: soundFile(takeNames('hop')[i]) })),
        { at: joy, sound: soundFile(takeNames('reward')[2]) },
      ],
    },
    {
      // It leaves time for the new one's joy.
      name: 't1',
      tracks: [shift('newVornUI', 'y', [0, 0, 'hold'], [1, 0, 'quadOut'], [1.4, -1030, 'quadInOut'], [1.55, -1010])],
    },
  ],
};

/** Nothing opens it. */
const empty: ComponentDef = { name: 'VornMergeDlg', width: screenWidth, height: screenHeight, children: [] };

export const mergeComponents: ComponentDef[] = [card, merging, empty];

const figure = (level: number, scale = 1) => ({ rig: vornRig(2, level), scale });

export const mergeStates: ScreenStates = {
  NewVornMergeDlg: {
    left_icon: figure(5, 0.9),
    right_icon: figure(5, 0.9),
    target_icon: figure(6),
    'newVornUI/badge': ui(levelBadge(2, 6)),
    'newVornUI/name': '石角沃恩',
    'newVornUI/typeBg': ui(battleTypePicture(2, 'badge')),
    'newVornUI/typeIcon': ui(battleTypePicture(2, 'icon')),
    'newVornUI/n35': '人128',
    'newVornUI/n36': '战2460',
    'newVornUI/btn': true,
  },
};
