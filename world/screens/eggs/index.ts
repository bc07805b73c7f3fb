import { eggSize } from '../../art/creatures/egg';
import type { ButtonTone } from '../../art/draw/colour';
import type { ChildDef, ComponentDef, PageLook, TrackDef } from '../../format/screen';
import { itemPicture, soundFile, ui } from '../../names';
import { item } from '../../tables/items';
import {
  type Beat,
  type Box,
  brightFigure,
  buttonIcon,
  buttonTitle,
  component,
  grow,
  heading,
  image,
  line,
  makeButton,
  picture,
  popup,
  rulesPopup,
  signAt,
  sinks,
  title,
  track,
} from '../pieces/index';
import type { ScreenStates } from '../states';

type Metal = 'gold' | 'silver';

/** The mallet strikes three times; at the last blow the egg breaks. */
const blows = [0.3, 0.62, 1];
const broken = blows[2];
/** The light has had its moment: time for what was inside. */
const shown = 1.45;
/** A new egg, behind the reward. */
const renewed = 2.4;

const shell = { width: 280, height: 300 };
const egg: Box = { x: 50, y: 60, width: eggSize.width * 1.2, height: eggSize.height * 1.2 };

/** Comes and goes at once, if no curve is named. */
const alpha = (child: string, ...beats: Beat[]) =>
  track(child, 'alpha', ...beats.map(([at, value, ease = 'hold']): Beat => [at, value, ease]));

/** Where the bits fly: angles in degrees, 0 to the right. */
const bits = [-160, -128, -98, -66, -32, -8].map((degrees, i) => ({
  name: `bit${i}`,
  x: Math.cos((degrees * Math.PI) / 180) * (130 + (i % 3) * 24),
  y: Math.sin((degrees * Math.PI) / 180) * (120 + (i % 2) * 40),
}));
const middle = { x: egg.x + egg.width / 2, y: egg.y + egg.height / 2 };

const flight = ({ name, x, y }: (typeof bits)[number]): TrackDef[] => [
  alpha(name, [0, 0], [broken, 1], [broken + 0.45, 1, 'linear'], [broken + 0.7, 0]),
  track(name, 'x', [broken, middle.x - 22, 'quadOut'], [broken + 0.7, middle.x - 22 + x]),
  track(
    name,
    'y',
    [broken, middle.y - 20, 'quadOut'],
    [broken + 0.3, middle.y - 20 + y, 'quadIn'],
    [broken + 0.7, middle.y + 70],
  ),
  track(name, 'rotation', [broken, 0, 'linear'], [broken + 0.7, x * 3]),
];

/** The egg itself: it cracks, bursts, and after a while there is another one. */
const hatching = (metal: Metal): ComponentDef => {
  const part = (name: string, child: string, more = {}) =>
    image(name, egg, { name: child, pivot: [0.5, 0.9], ...more });
  return {
    name: `KnockShell_${metal}`,
    ...shell,
    opaque: false,
    children: [
      part(`knock_${metal}_bottom`, 'bottom', { alpha: 0 }),
      part(`knock_${metal}_top`, 'top', { alpha: 0 }),
      part(`knock_${metal}`, 'whole'),
      part('knock_crack_1', 'crack1', { alpha: 0 }),
      part('knock_crack_2', 'crack2', { alpha: 0 }),
      ...bits.map(({ name }) =>
        image(
          `knock_${metal}_bit`,
          { x: middle.x - 22, y: middle.y - 20, width: 44, height: 40 },
          { name, alpha: 0, pivot: [0.5, 0.5] },
        ),
      ),
    ],
    transitions: [
      {
        name: 'hatch',
        sounds: [
          ...blows.slice(0, 2).map((at) => ({ at, sound: soundFile('egg_crack') })),
          { at: broken, sound: soundFile('egg_open') },
        ],
        tracks: [
          alpha('whole', [0, 1], [broken, 0], [renewed, 0, 'linear'], [renewed + 0.2, 1]),
          alpha('crack1', [0, 0], [blows[0], 1], [blows[1], 0]),
          alpha('crack2', [0, 0], [blows[1], 1], [broken, 0]),
          alpha('bottom', [0, 0], [broken, 1], [renewed - 0.2, 1, 'linear'], [renewed, 0]),
          alpha('top', [0, 0], [broken, 1], [broken + 0.3, 1, 'linear'], [broken + 0.6, 0]),
          track('top', 'y', [broken, egg.y, 'quadOut'], [broken + 0.6, egg.y - 130]),
          track('top', 'rotation', [broken, 0, 'linear'], [broken + 0.6, -80]),
          ...['whole', 'crack1', 'crack2'].flatMap((child): TrackDef[] => [
            track(
              child,
              'rotation',
              ...blows.slice(0, 2).flatMap((at): Beat[] => [
                [at, 0, 'sineOut'],
                [at + 0.05, -9, 'sineInOut'],
                [at + 0.13, 6, 'sineInOut'],
                [at + 0.22, 0, 'hold'],
              ]),
            ),
            track(
              child,
              'scaleY',
              ...blows.slice(0, 2).flatMap((at): Beat[] => [
                [at, 1, 'sineOut'],
                [at + 0.05, 0.9, 'backOut'],
                [at + 0.22, 1, 'hold'],
              ]),
              [renewed, 0.5, 'backOut'],
              [renewed + 0.35, 1],
            ),
          ]),
          ...bits.flatMap(flight),
        ],
      },
    ],
  };
};

const glory: ComponentDef = {
  name: 'KnockLight',
  width: 300,
  height: 300,
  opaque: false,
  children: [
    image('knock_glory', { x: 0, y: 0, width: 300, height: 300 }, { name: 'rays', pivot: [0.5, 0.5], alpha: 0 }),
  ],
  transitions: [
    {
      name: 'light',
      tracks: [
        alpha('rays', [0, 0], [broken - 0.02, 1], [renewed - 0.5, 1, 'linear'], [renewed, 0]),
        track('rays', 'rotation', [broken, 0, 'linear'], [renewed, 80]),
        ...grow('rays', [broken - 0.02, 0.3, 'backOut'], [broken + 0.35, 1.15]),
      ],
    },
  ],
};

/** The mallet swings about the end of its handle. */
const rest = 52;
const strike = -34;
const swing: Beat[] = [
  [0, rest + 20, 'sineOut'],
  ...blows.flatMap((at, i): Beat[] => [
    [at - 0.1, rest + (i === 2 ? 16 : 0), 'quadIn'],
    [at, strike, 'quadOut'],
    [at + 0.12, rest * 0.5, 'sineOut'],
  ]),
];

const knocked = (metal: Metal): ComponentDef => ({
  name: `KnockEgg_${metal}`,
  kind: 'button',
  ...shell,
  opaque: false,
  children: [
    component(glory.name, { name: 'light', x: middle.x - 150, y: middle.y - 160 }),
    image(`knock_${metal}_cushion`, { x: middle.x - 120, y: 218, width: 240, height: 110 }),
    component(`KnockShell_${metal}`, { name: 'shell', x: 0, y: 0 }),
    image(
      'knock_mallet',
      { x: 180, y: 34, width: 120, height: 156 },
      { name: 'mallet', pivot: [0.52, 0.95], alpha: 0 },
    ),
  ],
  transitions: [
    {
      name: 'hammer',
      tracks: [
        alpha('mallet', [0, 0, 'linear'], [0.08, 1], [broken + 0.1, 1, 'linear'], [broken + 0.25, 0], [shown, 0]),
        track('mallet', 'rotation', ...swing),
      ],
      plays: [{ at: 0, child: 'shell', transition: 'hatch' }],
    },
  ],
});

const silverLooks: [page: string, face: ButtonTone, words: string, icon?: string][] = [
  ['免费', 'leaf', '免费砸'],
  ['视频', 'teal', '再砸一次', 'icon_video'],
  ['cd', 'stone', '休息一下'],
  ['disable', 'stone', '明天再来'],
];

/** What the silver egg asks for now. */
const silverButton: ComponentDef = {
  name: 'KnockSilverButton',
  kind: 'button',
  width: 260,
  height: 96,
  pivot: [0.5, 0.5],
  controllers: [
    { name: 'button', pages: ['up', 'down'] },
    { name: 'ctrl', pages: ['disable', '视频', 'cd', '免费'], page: 3 },
  ],
  children: silverLooks.flatMap(([page, face, words, sign]): ChildDef[] => {
    const on: PageLook = { controller: 'ctrl', show: [page] };
    const left = sign ? 76 : 16;
    const box = { x: left, y: 4, width: 244 - left, height: 80 };
    return [
      ...(['up', 'down'] as const).map((state) =>
        image(
          `button_${face}${state === 'down' ? '_down' : ''}`,
          { x: 0, y: 0, width: 260, height: 96 },
          { pages: [on, { controller: 'button', show: [state] }] },
        ),
      ),
      ...(sign
        ? [buttonIcon({ x: 24, y: 18, width: 52, height: 52 }, { name: '', pages: [on], ...{ url: ui(sign) } })]
        : []),
      buttonTitle(face, box, { name: '', pages: [on], ...{ text: words } }),
    ];
  }),
};

/** The golden egg always costs the same: the title is its price. */
const goldButton = makeButton('KnockGoldButton', 'amber', {
  width: 260,
  title: null,
  children: [
    buttonTitle('amber', { x: 16, y: 4, width: 228, height: 44 }, { name: '', ...{ text: '砸金蛋', size: 32 } }),
    image('pill_ink', { x: 70, y: 46, width: 120, height: 34 }, { pages: [sinks(46)] }),
    picture('icon', { x: 78, y: 43, width: 40, height: 40 }, { pages: [sinks(43)] }),
    brightFigure(
      '',
      { x: 118, y: 46, width: 58, height: 34 },
      { name: 'title', size: 25, outline: undefined, pages: [sinks(46)] },
    ),
  ],
});

const columns = { gold: 30, silver: 334 };

const card = (metal: Metal, words: string, index: number): ChildDef[] => {
  const x = columns[metal];
  return [
    image('card', { x, y: 62, width: 292, height: 500 }),
    heading(words, { x: x + 20, y: 74, width: 252, height: 52 }, { size: 38, align: 'center' }),
    line('', { x: x + 10, y: 412, width: 272, height: 34 }, { name: `rest${index}`, align: 'center' }),
  ];
};

const eggOn = (metal: Metal, index: number): ChildDef =>
  component(`KnockEgg_${metal}`, { name: `egg${index}`, x: columns[metal] + 6, y: 84, touchable: false });

const screen = popup({
  name: 'KnockEggDlg',
  title: '砸金蛋',
  height: 610,
  children: [
    ...card('gold', '金蛋', 1),
    ...card('silver', '银蛋', 2),
    component(goldButton.name, { name: 'DmdBtn', title: '20', icon: ui(itemPicture(item.diamond)), x: 46, y: 446 }),
    component(silverButton.name, { name: 'advBtn', x: 350, y: 446 }),
    // On the button, which says nothing of its own while it rests.
    title(
      '',
      { x: 366, y: 450, width: 228, height: 78 },
      { name: 'time', face: 'body', bold: true, size: 30, outline: '#6E5A4C', touchable: false },
    ),
    eggOn('silver', 2),
    // Its mallet swings over the neighbour.
    eggOn('gold', 1),
    signAt('help', 'ruleBtn', 12, -30),
  ],
});

export const eggsComponents: ComponentDef[] = [
  ...(['gold', 'silver'] as const).flatMap((metal) => [hatching(metal), knocked(metal)]),
  glory,
  goldButton,
  silverButton,
  screen,
  rulesPopup('KnockEggRuleDlg', '砸蛋说明', 'cub', [
    '银蛋每天有一次免费的，\n之后看视频还能接着砸。',
    '每看一次视频，要等一会儿才能再砸。',
    '金蛋要花钻石，里面的宝贝也更多。\n运气好的话，会蹦出一只圣岚沃恩！',
    '次数每天零点重新开始。',
  ]),
];

export const eggsStates: ScreenStates = {
  KnockEggDlg: { rest1: '今日剩余5次', rest2: '今日剩余5次' },
};
