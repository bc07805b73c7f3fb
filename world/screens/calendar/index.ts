import { buttonTones } from '../../art/draw/colour';
import type { ChildDef, ComponentDef } from '../../format/screen';
import { img, itemLargePicture, ui, vornPicture } from '../../names';
import {
  type Box,
  button,
  component,
  heading,
  image,
  line,
  on,
  picture,
  popup,
  title,
  videoButton,
} from '../pieces/index';
import type { ScreenState, ScreenStates } from '../states';
import { newYearComponents, newYearState } from './newYear';

/** Wide enough for all that it holds, with a picture at its place; what was taken is ticked off. */
function dayCell(name: string, { width, height }: Pick<Box, 'width' | 'height'>, inside: DayParts): ComponentDef {
  const whole: Box = { x: 0, y: 0, width, height };
  const { middle, room, vorn } = inside;
  return {
    name,
    width,
    height,
    controllers: [
      { name: 'ctrl', pages: ['不可领取', '可领取', '当前领取', '已领取'] },
      { name: 'vornCtrl', pages: ['其他', '沃恩'] },
    ],
    children: [
      image('card', whole, { pages: on('ctrl', '不可领取') }),
      image('card_gold', whole, { pages: on('ctrl', '可领取', '当前领取') }),
      image('card_grey', whole, { pages: on('ctrl', '已领取') }),
      {
        type: 'graph',
        shape: 'rect',
        fill: '#FFFFFF00',
        line: buttonTones.amber.lip,
        lineSize: 6,
        corner: 24,
        ...whole,
        height: height - 3,
        pages: on('ctrl', '当前领取'),
      },
      ...inside.behind,
      // Vorns keep the size of their picture, and are made smaller as a whole.
      picture(
        'rewardIcon',
        { ...middle, width: room, height: room },
        {
          pivot: [0.5, 0.5],
          anchor: true,
          pages: [
            {
              controller: 'vornCtrl',
              set: { 沃恩: { scaleX: vorn, scaleY: vorn }, 其他: { scaleX: 1, scaleY: 1 } },
            },
          ],
        },
      ),
      ...inside.words,
      image('check', { x: middle.x - 42, y: middle.y - 36, width: 84, height: 71 }, { pages: on('ctrl', '已领取') }),
    ],
  };
}

interface DayParts {
  /** Of the picture, and how large items are there. */
  middle: { x: number; y: number };
  room: number;
  /** How much smaller a vorn is than its picture. */
  vorn: number;
  behind: ChildDef[];
  words: ChildDef[];
}

const small = { width: 192, height: 200 };
const dayComponents = [
  dayCell('DayCell', small, {
    middle: { x: 96, y: 102 },
    room: 92,
    vorn: 0.36,
    behind: [],
    words: [
      heading('', { x: 8, y: 12, width: 176, height: 40 }, { name: 'dayText', size: 28, align: 'center' }),
      line('', { x: 8, y: 150, width: 176, height: 36 }, { name: 'reward', align: 'center', fit: 'shrink' }),
    ],
  }),
  dayCell(
    'LastDayCell',
    { width: 600, height: 216 },
    {
      middle: { x: 436, y: 106 },
      room: 150,
      vorn: 0.66,
      behind: [image('rays', { x: 320, y: -10, width: 232, height: 232 }, { alpha: 0.8 })],
      words: [
        heading('', { x: 36, y: 46, width: 250, height: 56 }, { name: 'dayText', size: 40 }),
        line('', { x: 36, y: 106, width: 250, height: 44 }, { name: 'reward', size: 30, fit: 'shrink' }),
      ],
    },
  ),
];

const list = { x: 28, y: 66, width: 600, height: small.height * 2 + 12 };
const below = list.y + list.height + 12;
const buttons = below + 216 + 16;

const calendar = popup({
  name: 'SevenDayLoginDlg',
  title: '七日签到',
  height: buttons + 96 + 44,
  controllers: [{ name: 'needMul', pages: ['once', 'more'] }],
  children: [
    {
      type: 'list',
      name: 'rewardList',
      cell: ui('DayCell'),
      ...list,
      flow: 'wrap-row',
      perLine: 3,
      gap: [12, 12],
      items: Array.from({ length: 6 }, () => ({})),
    },
    component('LastDayCell', { name: 'lastLoginCell', x: 28, y: below }),
    // Seen when there is nothing to take: the button lies over it.
    title(
      '明天再来哦！',
      { x: 208, y: buttons, width: 240, height: 88 },
      { size: 32, colour: '#4A2A38', outline: undefined, pages: on('needMul', 0) },
    ),
    button(
      'rewardBtn',
      '领取',
      'leaf',
      { x: 188, y: buttons, width: 280, height: 96 },
      {
        pages: [{ controller: 'needMul', set: { 0: { x: 220, width: 280 }, 1: { x: 370, width: 290 } } }],
      },
    ),
    videoButton('watchBtn', '2倍领取', { x: 28, y: buttons, width: 290, height: 96 }, { pages: on('needMul', 1) }),
  ],
});

export const calendarComponents: ComponentDef[] = [...dayComponents, calendar, ...newYearComponents];

const day = (text: string, item: number, reward: string, ctrl: string): ScreenState => ({
  dayText: text,
  rewardIcon: img(itemLargePicture(item)),
  reward,
  ctrl,
});

export const calendarStates: ScreenStates = {
  NewYearDlg: newYearState,
  SevenDayLoginDlg: {
    needMul: 1,
    rewardList: [
      day('第1天', 11, '钱袋×5', '已领取'),
      day('第2天', 2, '钻石×10', '已领取'),
      day('第3天', 5, '钓鱼券×1', '当前领取'),
      day('今天', 12, '邀请函×1', '可领取'),
      day('第5天', 2, '钻石×20', '不可领取'),
      day('第6天', 16, '藏品礼包×1', '不可领取'),
    ],
    'lastLoginCell/dayText': '第7天',
    'lastLoginCell/reward': '圣岚沃恩',
    'lastLoginCell/rewardIcon': img(vornPicture(104, 1, 'portrait')),
  },
};
