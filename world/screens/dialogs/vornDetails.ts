import type { ChildDef, ComponentDef, FollowDef } from '../../format/screen';
import { battleTypePicture, levelBadge, skillPicture, ui, vornRig } from '../../names';
import {
  buttonFace,
  buttonIcon,
  component,
  figure,
  grow,
  heading,
  image,
  levelMark,
  line,
  note,
  paragraph,
  picture,
  popup,
  title,
} from '../pieces/index';
import type { ScreenStates } from '../states';
import { tag } from './parts';

const skillButton: ComponentDef = {
  name: 'SkillButton',
  kind: 'button',
  width: 92,
  height: 92,
  pivot: [0.5, 0.5],
  controllers: [{ name: 'button', pages: ['up', 'down'] }],
  children: [
    ...buttonFace('stone_plum', 92, 92).slice(0, 2),
    { ...buttonIcon({ x: 14, y: 10, width: 64, height: 64 }), follow: undefined },
  ],
};

/** What a skill does; code puts it beside the pressed button. */
const skillTip: ComponentDef = {
  name: 'SkillTip',
  width: 420,
  height: 190,
  pivot: [0.1, 1],
  children: [
    image('bubble', { x: 0, y: 0, width: 420, height: 170 }),
    image('bubble_tail', { x: 30, y: 165, width: 34, height: 24 }),
    heading('', { x: 24, y: 14, width: 372, height: 44 }, { name: 'title', size: 30, fit: 'shrink' }),
    paragraph('', { x: 24, y: 62, width: 372, height: 96 }, { name: 'desc' }),
  ],
  transitions: [
    {
      name: 't0',
      tracks: grow(undefined, [0, 0.4, 'backOut'], [0.24, 1]),
    },
  ],
};

const stats: [name: string, label: string][] = [
  ['atk', '攻击'],
  ['crit', '暴击'],
  ['hp', '生命'],
  ['dodge', '闪避'],
  ['spd', '速度'],
  ['defend', '格挡'],
];

const statRow = ([name, label]: [string, string], i: number): ChildDef[] => {
  const x = 26 + (i % 2) * 308;
  const y = 332 + Math.floor(i / 2) * 72;
  return [
    image('card', { x, y, width: 296, height: 68 }),
    note(label, { x: x + 22, y, width: 90, height: 62 }, { size: 24 }),
    figure('0', { x: x + 112, y, width: 164, height: 62 }, { name, size: 29, align: 'right', fit: 'shrink' }),
  ];
};

/**
 * The live creature walks in a rectangle that is told by the stage's own x and y, so both must stay 0: the stage hangs from
 * an anchor far above itself, and all of the popup stands in proportion to the screen.
 */
const stage = (x: number, y: number, width: number, height: number): ChildDef =>
  component('anchor', {
    name: 'vorn',
    x: 0,
    y: 0,
    width,
    height,
    pivot: [-x / width, -y / height],
    anchor: true,
    touchable: false,
    follow: [{ x: 'scale', y: 'scale' }],
  });

/** What keeps its shape where all else stretches: it stays in the middle of the last card. */
const onLastCard: FollowDef = { to: 'lastCard', y: 'middle' };
const atFoot: FollowDef[] = [{ x: 'center' }, onLastCard];
/** Words, heart and figure end where the cards end, however long the figure is. */
const besidePopularity: FollowDef = { to: 'popularity', x: 'left' };
const skillAt = (x: number) => ({ x, y: 560, width: 92, height: 92, follow: atFoot });
const onPage = (controller: string, ...show: number[]) => ({ controller, show });

const popupPart = popup({
  name: 'VornParticularDlg',
  titleName: 'typeName',
  height: 690,
  fits: 'scale',
  controllers: [
    { name: 'skill', pages: ['none', 'hitBack', 'extraHurt', 'critHurt'] },
    { name: 'isGod', pages: ['ordinary', 'holy'] },
  ],
  children: [
    image('stage_sunny', { x: 26, y: 42, width: 604, height: 280 }),
    ...tag('level', '', { x: 40, y: 262, width: 122, height: 44 }, { align: 'left', letterSpacing: 4 }),
    // On the figure with which the words end.
    levelMark(112, 257),
    picture('battleTypeBg', { x: 536, y: 60, width: 80, height: 80 }),
    picture('battleType', { x: 551, y: 75, width: 50, height: 50 }),
    title(
      '',
      { x: 390, y: 262, width: 226, height: 44 },
      { name: 'fight', size: 42, glyphs: 'hurt', letterSpacing: -8, outline: undefined, align: 'right' },
    ),
    ...stats.flatMap(statRow),
    image(
      'card',
      { x: 26, y: 548, width: 604, height: 116 },
      { name: 'lastCard', follow: [{ x: 'center', y: 'scale' }] },
    ),
    note(
      '天赋点亮后，\n这里会有技能',
      { x: 48, y: 568, width: 240, height: 76 },
      { follow: atFoot, pages: [onPage('skill', 0), onPage('isGod', 0)] },
    ),
    component('SkillButton', {
      name: 'n60',
      ...skillAt(44),
      icon: ui(skillPicture('100')),
      pages: [onPage('isGod', 1)],
    }),
    component('SkillButton', {
      name: 'n58',
      ...skillAt(148),
      pages: [
        onPage('skill', 1, 2, 3),
        { controller: 'isGod', set: { ordinary: { x: 76 }, holy: { x: 180 } } },
        {
          controller: 'skill',
          set: {
            hitBack: { icon: ui(skillPicture('7')) },
            extraHurt: { icon: ui(skillPicture('9')) },
            critHurt: { icon: ui(skillPicture('5')) },
          },
        },
      ],
    }),
    line('点亮后人气', { x: 364, y: 580, width: 130, height: 52 }, { follow: [onLastCard, besidePopularity] }),
    picture(
      '',
      { x: 500, y: 583, width: 46, height: 46 },
      { url: ui('icon_popularity'), follow: [onLastCard, besidePopularity] },
    ),
    figure(
      '000',
      { x: 610, y: 606, width: 56, height: 52 },
      { name: 'popularity', size: 32, fit: 'both', pivot: [1, 0.5], anchor: true, follow: atFoot },
    ),
  ],
});

const details: ComponentDef = {
  ...popupPart,
  // On a lower screen there is less room for the vorn, which stays as large: it would stand before its name.
  leastHeight: 1200,
  children: [
    ...popupPart.children,
    stage(110, 610, 500, 50),
    component('SkillTip', {
      name: 'skillDesc',
      x: 68,
      y: 718,
      visible: false,
      follow: [{ to: 'n60', x: 'left', y: 'top' }],
    }),
  ],
};

export const vornDetailComponents: ComponentDef[] = [skillButton, skillTip, details];

export const vornDetailStates: ScreenStates = {
  VornParticularDlg: {
    typeName: '石角沃恩',
    level: '等级3',
    badge: ui(levelBadge(2, 3)),
    popularity: '60',
    atk: '1280',
    hp: '15600',
    spd: '98',
    crit: '12.5%',
    dodge: '4.5%',
    defend: '20%',
    fight: '战2460',
    battleType: ui(battleTypePicture(2, 'icon')),
    battleTypeBg: ui(battleTypePicture(2, 'badge')),
    skill: 1,
    vorn: { rig: vornRig(2, 3), at: [250, 40], scale: [-1.1, 1.1] },
  },
};
