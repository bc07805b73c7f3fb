import type { ChildDef, ComponentDef, TextChild, TransitionDef } from '../../format/screen';
import { soundFile } from '../../names';
import { anchor, type Box, component, grow, image, lifeBar, title, track } from '../pieces/index';

// --- Bodies

/** Where the feet are within the body. */
const feet = { x: 100, y: 200 };
const bones = 'bonesParent';

/** The figure moves its own limbs; these move it as a whole. It looks to the right, to where its enemies stand. */
const motions: TransitionDef[] = [
  {
    name: 'born',
    tracks: [
      track(bones, 'y', [0, feet.y - 240, 'quadIn'], [0.22, feet.y]),
      track(bones, 'scaleX', [0.22, 1, 'quadOut'], [0.28, 1.14, 'backOut'], [0.5, 1]),
      track(bones, 'scaleY', [0.22, 1, 'quadOut'], [0.28, 0.8, 'backOut'], [0.5, 1]),
    ],
    sounds: [{ at: 0.22, sound: soundFile('blow') }],
  },
  {
    // Plays at double speed: draws back, lands its blow without hiding whom it hits, stays in it for a moment.
    name: 'attack3',
    tracks: [
      track(
        bones,
        'x',
        [0, feet.x, 'quadOut'],
        [0.22, feet.x - 126, 'quadIn'],
        [0.44, feet.x - 88, 'hold'],
        [0.6, feet.x - 88],
        [1, feet.x - 60],
      ),
      track(bones, 'scaleX', [0.22, 0.94, 'quadIn'], [0.44, 1.12, 'hold'], [0.56, 1.12], [0.76, 1]),
    ],
    labels: [
      { name: 'dodge', at: 0.3 },
      { name: 'attack', at: 0.44 },
    ],
  },
  {
    // Rises, gathers its strength, and lets it go with the landing.
    name: 'skill',
    tracks: [
      track(
        bones,
        'y',
        [0, feet.y, 'quadOut'],
        [0.3, feet.y - 46, 'hold'],
        [0.46, feet.y - 46, 'quadIn'],
        [0.58, feet.y],
      ),
      ...grow(bones, [0, 1], [0.3, 1.16, 'hold'], [0.58, 1.16, 'backOut'], [0.95, 1]),
    ],
    labels: [{ name: 'hitpoint', at: 0.58 }],
  },
  {
    name: 'hit',
    tracks: [
      track(
        bones,
        'x',
        [0, feet.x, 'quadOut'],
        [0.07, feet.x - 54, 'linear'],
        [0.12, feet.x - 40, 'linear'],
        [0.17, feet.x - 48],
        [0.4, feet.x],
      ),
    ],
  },
  {
    name: 'dodge',
    tracks: [
      track(bones, 'x', [0, feet.x, 'quadOut'], [0.14, feet.x - 62, 'hold'], [0.26, feet.x - 62], [0.44, feet.x]),
      track(bones, 'y', [0, feet.y, 'quadOut'], [0.07, feet.y - 22, 'quadIn'], [0.14, feet.y]),
    ],
  },
  {
    name: 'dead',
    // Gone behind the puff, whole: a body that fades shows its skull and legs.
    tracks: [track(bones, 'alpha', [0, 1, 'hold'], [0.72, 0, 'hold'], [0.9, 0])],
  },
];

const body: ComponentDef = {
  name: 'BattleBody',
  width: 200,
  height: 200,
  pivot: [0.5, 1],
  anchor: true,
  opaque: false,
  children: [
    image(
      'ground_shadow',
      { ...feet, width: 120, height: 24 },
      { name: 'shadow', pivot: [0.5, 0.5], anchor: true, touchable: false },
    ),
    anchor(bones, feet.x, feet.y),
    anchor('effectNode', feet.x, feet.y - 66),
  ],
  transitions: motions,
};

// --- Places

export type Side = 'friend' | 'enemy';
export const placeOf: Record<Side, string> = { friend: 'BattlePlace', enemy: 'BattleEnemyPlace' };
/** A place is where the feet stand: its x is their middle, its y the ground. */
const placeSize = { width: 190, height: 30 };

/** Shows that somebody may be sent here. */
const arrow: ComponentDef = {
  name: 'BattleArrow',
  width: 120,
  height: 120,
  opaque: false,
  children: [
    {
      type: 'image',
      picture: 'arrow',
      x: 26,
      y: 20,
      width: 68,
      height: 72,
      rotation: 90,
      pivot: [0.5, 0.5],
      name: 'sign',
    },
  ],
  transitions: [
    {
      name: 'nod',
      auto: { times: -1 },
      tracks: [track('sign', 'y', [0, 10, 'sineInOut'], [0.45, 26, 'sineInOut'], [0.9, 10])],
    },
  ],
};

function place(side: Side): ComponentDef {
  const { width, height } = placeSize;
  const isFriend = side === 'friend';
  const onlyFriends: ChildDef[] = [
    component('ground_area', { x: 0, y: -150, width, height: 180 }),
    component('BattleArrow', { name: 'arrow', x: width / 2 - 60, y: -118, width: 120, height: 120, touchable: false }),
  ];
  return {
    name: placeOf[side],
    width,
    height,
    pivot: [0.5, 0],
    anchor: true,
    children: [
      ...(isFriend ? onlyFriends : []),
      component('BattleBody', { name: 'vornAnim', x: width / 2, y: 0, width: 200, height: 200, touchable: false }),
      component(isFriend ? 'LifeFriend' : 'LifeEnemy', {
        name: 'bloodBar',
        x: width / 2 - 70,
        y: -180,
        width: 132,
        height: 34,
        touchable: false,
      }),
    ],
  };
}

// --- Numbers that jump out of a blow

/** They stand about the point where they are popped. */
const about: Box = { x: -180, y: -46, width: 360, height: 92 };
const middle = { pivot: [0.5, 0.5] as [number, number], visible: false, touchable: false };

const number = (name: string, glyphs: 'hurt' | 'crit', size: number, colour = '#FFFFFF'): TextChild => ({
  type: 'text',
  name,
  ...about,
  ...middle,
  glyphs,
  size,
  letterSpacing: -size * 0.2,
  colour,
  align: 'center',
  valign: 'middle',
});

interface Flight {
  seconds?: number;
  rise?: number;
  size?: number;
  sound: string;
}

/** Jumps up, stays long enough to be read, and melts away. */
function flight(name: string, child: string, { seconds = 0.85, rise = 74, size = 1.25, sound }: Flight): TransitionDef {
  return {
    name,
    tracks: [
      track(child, 'y', [0, about.y, 'quadOut'], [0.24, about.y - rise * 0.7, 'linear'], [seconds, about.y - rise]),
      track(child, 'alpha', [0, 1, 'hold'], [seconds - 0.22, 1], [seconds, 0]),
      ...grow(child, [0, 0.5, 'quadOut'], [0.12, size, 'backOut'], [0.3, 1]),
    ],
    sounds: [{ at: 0, sound: soundFile(sound) }],
  };
}

const hurtEffect: ComponentDef = {
  name: 'HurtEffect',
  width: 1,
  height: 1,
  opaque: false,
  children: [
    number('NormalHurt', 'hurt', 50),
    number('CritHurt', 'crit', 64),
    component('BattleMiss', { name: 'miss', ...about, ...middle }),
    number('defend', 'hurt', 44, '#BFE6F5'),
    number('bloodAdd', 'hurt', 48, '#B4EE74'),
  ],
  transitions: [
    flight('t0', 'NormalHurt', { sound: 'blow' }),
    flight('t1', 'CritHurt', { seconds: 1.05, rise: 92, size: 1.35, sound: 'blow_heavy' }),
    flight('t3', 'miss', { sound: 'swish' }),
    flight('t4', 'defend', { sound: 'block' }),
    flight('t5', 'bloodAdd', { sound: 'heal' }),
  ],
};

const miss: ComponentDef = {
  name: 'BattleMiss',
  width: about.width,
  height: about.height,
  opaque: false,
  children: [
    title(
      '闪避',
      { x: 0, y: 0, width: about.width, height: about.height },
      { size: 40, colour: '#CFE7FF', outline: '#3A4C86' },
    ),
  ],
};

export const fighterComponents: ComponentDef[] = [
  lifeBar('LifeFriend', 'friend'),
  lifeBar('LifeEnemy', 'enemy'),
  body,
  arrow,
  place('friend'),
  place('enemy'),
  miss,
  hurtEffect,
];

/** A place on the field, with its ring on the ground; both keep their share of a taller or lower screen. */
export function placeAt(side: Side, name: string, x: number, y: number): ChildDef {
  return component(placeOf[side], { name, x, y, ...placeSize, follow: [{ y: 'scale' }] });
}
