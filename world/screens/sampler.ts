import type { ChildDef, ComponentDef, PackageDef } from '../format/screen';
import { explorerPicture, glyphPictures, ui } from '../names';
import {
  bar,
  bubble,
  button,
  chip,
  component,
  costButton,
  countCell,
  framedList,
  heading,
  image,
  itemCell,
  lifeBar,
  line,
  note,
  page,
  picture,
  popup,
  qualityGround,
  redDot,
  rewardCell,
  rowGround,
  rulesPopup,
  signAt,
  speech,
  starRow,
  stretch,
  tabs,
  toggleSwitch,
  typing,
  videoButton,
} from './pieces/index';
import { showcaseComponents } from './showcase';

const cells: ComponentDef[] = [
  itemCell('SampleCell', { icon: 'icon', number: 'num', chosen: 'choose' }, { kind: 'label' }),
  itemCell('SampleLocked', { icon: 'icon', ground: 'cell_locked' }, { kind: 'label' }),
  lifeBar('SampleLife', 'friend'),
  rewardCell('SampleReward', { icon: 'icon', words: 'title' }, { kind: 'label' }),
  { ...countCell('SampleCount', { icon: 'icon', number: 'num' }), kind: 'label' },
  {
    name: 'SampleExplorer',
    kind: 'label',
    width: 160,
    height: 198,
    controllers: [{ name: 'lvlCtrl', pages: ['1', '2', '3', '4'] }],
    children: [
      ...qualityGround('lvlCtrl', { x: 0, y: 0, width: 160, height: 198 }, 4),
      picture('icon', { x: 28, y: 20, width: 104, height: 104 }),
      heading('淘金客', { x: 8, y: 138, width: 144, height: 44 }, { name: 'name', size: 28, align: 'center' }),
    ],
  },
  {
    name: 'SampleRow',
    width: 596,
    height: 116,
    controllers: [{ name: 'state', pages: ['open', 'done', 'taken'] }],
    children: [
      ...rowGround(596, 116, {
        controller: 'state',
        pages: { card: ['open'], card_gold: ['done'], card_grey: ['taken'] },
      }),
      image('cell', { x: 12, y: 6, width: 100, height: 100 }),
      picture('icon', { x: 28, y: 20, width: 68, height: 68 }, { url: ui('goal_dig') }),
      heading('挖掘化石', { x: 124, y: 16, width: 260, height: 40 }, { name: 'title', size: 30 }),
      note('挖掘 3 次', { x: 124, y: 58, width: 260, height: 34 }, { name: 'desc' }),
      picture('rewardIcon', { x: 412, y: 28, width: 56, height: 56 }, { url: ui('item_2') }),
      line('×5', { x: 474, y: 36, width: 80, height: 40 }, { name: 'rewardNum', face: 'number', size: 30 }),
    ],
  },
];

const shown = (
  of: string,
  x: number,
  y: number,
  icon: string,
  more: Partial<Extract<ChildDef, { type: 'component' }>> = {},
): ChildDef => ({
  type: 'component',
  of,
  x,
  y,
  icon: ui(icon),
  ...more,
});

const window: ComponentDef = popup({
  name: 'SampleWindow',
  title: '铜角围栏',
  height: 846,
  tabs: true,
  controllers: [{ name: 'toggle', pages: ['merge', 'upgrade'] }],
  children: [
    ...tabs('toggle', [
      { words: '合成', page: 'merge' },
      { words: '升级', page: 'upgrade' },
    ]),
    redDot('', 442, -58),
    image('well_meadow', { x: 26, y: 30, width: 604, height: 150 }),
    image('rays', { x: 366, y: 36, width: 140, height: 140 }),
    picture('', { x: 110, y: 50, width: 110, height: 110 }, { url: ui('icon_vorn') }),
    image('arrow', { x: 294, y: 70, width: 68, height: 72 }),
    picture('', { x: 376, y: 46, width: 120, height: 120 }, { url: ui('icon_vorn') }),
    image('sparkle', { x: 500, y: 50, width: 36, height: 36 }),
    shown('SampleCell', 20, 186, 'item_11', { show: { choose: 1 } }),
    shown('SampleCell', 142, 186, 'item_5'),
    shown('SampleCell', 264, 186, 'item_402'),
    shown('SampleCell', 386, 186, 'item_15'),
    shown('SampleLocked', 508, 186, 'func_fish'),
    image('lock', { x: 592, y: 272, width: 36, height: 36 }),
    line('图鉴进度', { x: 30, y: 330, width: 110, height: 42 }),
    bar('', 'leaf', { x: 146, y: 330, width: 300, height: 42 }, { value: 64, max: 100 }),
    ...starRow(456, 333, 3),
    bar('', 'amber', { x: 30, y: 384, width: 190, height: 28 }, { thin: true, value: 70, max: 100 }),
    bar('', 'lagoon', { x: 232, y: 384, width: 190, height: 28 }, { thin: true, value: 50, max: 100 }),
    bar('', 'coral', { x: 434, y: 384, width: 192, height: 28 }, { thin: true, value: 30, max: 100 }),
    ...costButton(
      { button: 'a', icon: '', number: '' },
      '升级',
      { x: 26, y: 424, width: 290, height: 104 },
      { cost: '1,250' },
    ),
    videoButton('b', '免费升级', { x: 338, y: 424, width: 290, height: 104 }),
    button('c', '领取', 'leaf', { x: 26, y: 540, width: 144, height: 92 }),
    button('d', '前往', 'lagoon', { x: 180, y: 540, width: 144, height: 92 }),
    button('e', '离开', 'coral', { x: 334, y: 540, width: 144, height: 92 }),
    button('f', '已满级', 'amber', { x: 488, y: 540, width: 140, height: 92 }, { show: { button: 'disabled' } }),
    image('field', { x: 26, y: 646, width: 300, height: 64 }),
    typing('code', '输入礼包码', { x: 48, y: 646, width: 260, height: 64 }),
    { ...toggleSwitch('on', 346, 642), selected: true },
    toggleSwitch('off', 490, 642),
    note('需要园区等级 8', { x: 30, y: 716, width: 300, height: 36 }),
    shown('SampleCount', 348, 718, 'item_2'),
    shown('SampleCount', 478, 718, 'item_13'),
  ],
});

/** Every shared piece on one long screen, to see at once what a change does to all of them. */
const sheet: ComponentDef = {
  name: 'Sampler',
  width: 720,
  height: 2560,
  children: [
    { type: 'component', of: 'SampleWindow', x: 0, y: 0 },
    chip('popular', 'item_13', '8/10', { x: 12, y: 8, width: 150 }),
    chip('diamond', 'item_2', '126', { x: 176, y: 8, width: 170 }, true),
    chip('money', 'item_1', '45.6K', { x: 360, y: 8, width: 180 }, true),
    ...framedList(
      'rows',
      'SampleRow',
      { x: 52, y: 1240, width: 616, height: 390 },
      {
        items: [{}, { show: { state: 'done' } }, { show: { state: 'taken' } }],
      },
    ),
    ...['item_1', 'item_403', 'item_12', 'item_301'].map((icon, i) => shown('SampleReward', 40 + i * 162, 1650, icon)),
    ...[0, 1, 2, 3].map((quality) =>
      shown('SampleExplorer', 40 + quality * 162, 1850, explorerPicture(quality + 1, 'head'), {
        show: { lvlCtrl: quality },
      }),
    ),
    ...speech('', '欢迎来到沃恩乐园！\n先去地下挖几块化石吧。', { x: 40, y: 2060, width: 420, height: 170 }),
    ...bubble(520, 2170, 84, 72),
    picture('', { x: 494, y: 2094, width: 52, height: 52 }, { url: ui('icon_popularity') }),
    ...bubble(626, 2170, 96, 72, 'bubble_reward'),
    picture('', { x: 600, y: 2094, width: 52, height: 52 }, { url: ui('icon_gift') }),
    component('hand', { x: 590, y: 2212 }),
    component('btn_square', { x: 40, y: 2222, title: '目标', icon: ui('icon_mission') }),
    redDot('', 144, 2226),
    signAt('help', '', 180, 2232),
    signAt('back', '', 276, 2232),
    signAt('next', '', 372, 2232),
    component('btn_check', { x: 470, y: 2236, selected: true }),
    {
      type: 'text',
      x: 300,
      y: 2320,
      width: 150,
      height: 56,
      text: 'b -128',
      size: 56,
      colour: '#FFFFFF',
      glyphs: 'crit',
    },
    { type: 'text', x: 170, y: 2323, width: 110, height: 44, text: '+46', size: 44, colour: '#C6F08A', glyphs: 'hurt' },
    component('IncomeBar', { x: 20, y: 2380 }),
    component('IncomeBar', { x: 250, y: 2380, show: { isMax: 'full' } }),
    { type: 'component', of: 'SampleLife', x: 490, y: 2400 },
    component('InputRow', { x: 40, y: 2460 }),
  ],
};

const rules = rulesPopup('SampleRules', '怎样变热闹', 'cub', [
  '人气越高，来的游客越多。',
  '复活新的沃恩、把它们合成更高等级，都会让人气上升。',
  '图鉴里点亮过的沃恩，人气永远算数。',
]);

const fullPage = page({
  name: 'SamplePage',
  title: '沃恩图鉴',
  children: [
    ...framedList('list', 'SampleRow', { x: 52, y: 230, width: 616, height: 840 }, { follow: stretch }),
    button(
      'more',
      '去挖掘',
      'amber',
      { x: 210, y: 1100, width: 300, height: 100 },
      { follow: [{ x: 'center', y: 'bottom' }] },
    ),
  ],
});

/** Only for those who make screens: the game never opens it. */
export const sampler: PackageDef = {
  name: 'Sampler',
  path: 'UI/Sampler/Sampler',
  components: [...cells, window, sheet, rules, fullPage, ...showcaseComponents],
  pictures: glyphPictures,
};
