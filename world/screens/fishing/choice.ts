import { waterLine } from '../../art/fishing/sea';
import { fossilId } from '../../art/fossils/sizes';
import type { ChildDef, ComponentDef } from '../../format/screen';
import { driftingPicture, fossilPicture, img, itemPicture, ui, vornPicture } from '../../names';
import { item } from '../../tables/items';
import {
  anchor,
  button,
  buttonIcon,
  component,
  figure,
  heading,
  image,
  line,
  litList,
  on,
  pageHead,
  picture,
  popup,
  rewardCell,
  rulesPopup,
  screenHeight,
  screenWidth,
  signAt,
  sway,
  title,
  videoButton,
} from '../pieces/index';
import type { ScreenStates } from '../states';
import { afloat, waters } from './water';

const bubble = 190;

/** A water, as the face of the vorn that sleeps in it. */
const water: ComponentDef = {
  name: 'FishingWater',
  kind: 'button',
  width: bubble,
  height: bubble + 20,
  pivot: [0.5, 0.5],
  controllers: [{ name: 'button', pages: ['up', 'down'] }],
  children: [
    image(
      'fish_bubble',
      { x: 0, y: 0, width: bubble, height: bubble },
      {
        pivot: [0.5, 0.5],
        pages: [
          { controller: 'button', set: { down: { scaleX: 0.94, scaleY: 0.94 }, default: { scaleX: 1, scaleY: 1 } } },
        ],
      },
    ),
    { ...buttonIcon({ x: 30, y: 18, width: 130, height: 130 }), follow: undefined, pages: undefined },
    image('pill_dark', { x: 4, y: 158, width: bubble - 8, height: 46 }),
    title(
      '',
      { x: 12, y: 156, width: bubble - 24, height: 46 },
      { name: 'title', size: 28, outline: undefined, fit: 'shrink' },
    ),
  ],
  transitions: [
    {
      name: 'bob',
      auto: { times: -1 },
      tracks: [sway('icon', 'y', [18, 13, 18, 23, 18], 3.2)],
    },
  ],
};

/** The deeper, the later it opens. */
const places: readonly (readonly [x: number, y: number])[] = [
  [110, 424],
  [424, 500],
  [92, 690],
  [410, 772],
  [232, 980],
];

const choose: ComponentDef = {
  name: 'FishingChooseDlg',
  width: screenWidth,
  height: screenHeight,
  children: [
    ...waters(),
    image('fish_waves', { x: -60, y: waterLine - 16, width: 960, height: 40 }, { follow: afloat }),
    ...places.flatMap(([x, y], i): ChildDef[] => [
      anchor(`depth${i + 1}`, 0, y, { follow: [{ y: 'scale' }] }),
      component(water.name, { name: `btn${i + 1}`, x, y, follow: [{ to: `depth${i + 1}`, y: 'top' }] }),
    ]),
    pageHead,
    title('去哪儿钓鱼', { x: 160, y: 98, width: 400, height: 80 }, { size: 44 }),
    image('chip', { x: 40, y: 226, width: 158, height: 56 }),
    picture('', { x: 28, y: 224, width: 60, height: 60 }, { url: ui(itemPicture(item.fishingTicket)) }),
    figure('2', { x: 90, y: 229, width: 94, height: 48 }, { name: 'ticketTxt', align: 'center' }),
    signAt('help', 'ruleBtn', 616, 214),
    signAt('close', 'sys_closeButton', 616, 112),
  ],
};

/** Five of them stand side by side. */
const promise: ComponentDef = {
  name: 'FishingPromise',
  width: 120,
  height: 156,
  children: [
    image('cell_reward', { x: 3, y: 0, width: 114, height: 114 }),
    picture('icon', { x: 18, y: 13, width: 84, height: 84 }),
    heading('', { x: 0, y: 114, width: 120, height: 40 }, { name: 'title', size: 26, align: 'center', fit: 'shrink' }),
  ],
};

const open = on('ctrl', '解锁');
const closed = on('ctrl', '未解锁');

const entry = popup({
  name: 'FishingEntryDlg',
  title: '神圣水域',
  company: 'angler',
  height: 812,
  controllers: [{ name: 'ctrl', pages: ['解锁', '未解锁'] }],
  children: [
    image('fish_cave', { x: 26, y: 54, width: 604, height: 380 }),
    { type: 'loader', name: 'vorn', x: 328, y: 402, width: 1, height: 1, scale: 1.4 },
    line('在这里能钓到', { x: 26, y: 440, width: 604, height: 40 }, { align: 'center' }),
    {
      type: 'list',
      name: 'list',
      cell: ui('FishingPromise'),
      x: 16,
      y: 482,
      width: 624,
      height: 160,
      flow: 'row',
      align: 'center',
      gap: [2, 0],
    },
    button('fishingBtn', '出发钓鱼', 'amber', { x: 178, y: 672, width: 300, height: 104 }, { pages: open }),
    image('chip', { x: 500, y: 696, width: 126, height: 56 }, { pages: open }),
    picture('', { x: 490, y: 694, width: 60, height: 60 }, { url: ui(itemPicture(item.fishingTicket)), pages: open }),
    figure('2', { x: 548, y: 699, width: 70, height: 48 }, { name: 'ticketNum', align: 'center', pages: open }),
    image('lock', { x: 150, y: 692, width: 60, height: 60 }, { pages: closed }),
    line('', { x: 216, y: 690, width: 380, height: 64 }, { name: 'level', size: 30, pages: closed }),
  ],
});

/** Two rows of them have room below the boat. */
const [, light, catches] = litList(
  'getList',
  ui('FishingGain'),
  { x: 26, y: 148, width: 604, height: 392 },
  { flow: 'wrap-row', gap: [0, 8], align: 'center', valign: 'middle' },
);

const end = popup({
  name: 'FishingEndDlg',
  title: '满载而归',
  height: 684,
  controllers: [{ name: 'canVideo', pages: ['yes', 'no'] }],
  children: [
    image('stage_homewards', { x: 26, y: 66, width: 604, height: 474 }),
    component('FishingBoat', { x: 10, y: 5, scale: 0.5, touchable: false }),
    light,
    catches,
    button(
      'returnBtn',
      '收竿',
      'leaf',
      { x: 34, y: 558, width: 270, height: 96 },
      { pages: [{ controller: 'canVideo', set: { yes: { x: 66 }, no: { x: 225 } } }] },
    ),
    videoButton(
      'getHookBtn',
      '再来2钩',
      { x: 322, y: 558, width: 300, height: 96 },
      {
        pages: on('canVideo', 'yes'),
      },
    ),
  ],
});

export const choiceComponents: ComponentDef[] = [
  water,
  promise,
  rewardCell('FishingGain', { icon: 'loader', words: 'num', width: 146 }),
  choose,
  entry,
  end,
  rulesPopup('FishingRuleDlg', '钓鱼说明', 'angler', [
    '一张钓鱼券可以出海一次，\n每次有三只钩子。',
    '小船来回游，看准了再点“下钩”。\n钩子碰到什么，就钓上来什么。',
    '闪闪发光的是神圣沃恩的化石。\n一片水域里的化石是有数的，\n没钓到的会留到下一次。',
    '集齐化石，就能让神圣沃恩复活！',
  ]),
];

export const choiceStates: ScreenStates = {
  FishingChooseDlg: {
    'btn1/icon': ui(vornPicture(100, 1, 'icon')),
    'btn1/title': '圣焰沃恩',
    'btn2/icon': img(vornPicture(101, 1, 'deep')),
    'btn2/title': '14级解锁',
    'btn3/icon': img(vornPicture(102, 1, 'deep')),
    'btn3/title': '19级解锁',
    'btn4/icon': img(vornPicture(103, 1, 'deep')),
    'btn4/title': '25级解锁',
    'btn5/icon': img(vornPicture(104, 1, 'deep')),
    'btn5/title': '31级解锁',
  },
  FishingEntryDlg: {
    ticketNum: '2',
    list: [
      { icon: ui(fossilPicture(fossilId(100, 1), 'whole')), title: '黄金化石' },
      { icon: ui(driftingPicture('turtle')), title: '老海龟' },
      { icon: ui(driftingPicture('lantern')), title: '灯笼鱼' },
      { icon: ui(driftingPicture('bottle')), title: '漂流瓶' },
      { icon: ui(driftingPicture('fish_1')), title: '小鱼' },
    ],
  },
  FishingEndDlg: {
    getList: [
      { loader: ui(fossilPicture(fossilId(100, 1), 'whole')), num: '1' },
      { loader: ui(itemPicture(item.diamond)), num: '3' },
      { loader: ui(itemPicture(item.coin)), num: '12.5K' },
    ],
  },
};
