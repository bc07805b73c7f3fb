import { branchSize } from '../../art/battle/branches';
import { tone } from '../../art/draw/colour';
import type { ChildDef, ComponentDef } from '../../format/screen';
import { itemPicture, talentFrame, talentPicture, ui } from '../../names';
import {
  anchor,
  button,
  component,
  figure,
  grow,
  heading,
  iconButton,
  image,
  line,
  note,
  on,
  picture,
  popup,
  rulesPopup,
  signAt,
  tabs,
  track,
} from '../pieces/index';
import type { ScreenStates } from '../states';

/** A talent stands about the middle of its picture; its name hangs below. */
const grid: ComponentDef = {
  name: 'TalentGrid',
  kind: 'button',
  width: 170,
  height: 140,
  pivot: [0.5, 52 / 140],
  anchor: true,
  children: [
    image('ring', { x: 13, y: -20, width: 144, height: 144 }, { name: 'n5', pivot: [0.5, 0.5] }),
    picture('n0', { x: 27, y: -6, width: 116, height: 116 }),
    picture('icon', { x: 49, y: 14, width: 72, height: 72 }),
    heading(
      '',
      { x: -10, y: 104, width: 190, height: 40 },
      { name: 'name', size: 30, align: 'center', outline: tone.cream, fit: 'shrink' },
    ),
    image('chip', { x: 106, y: 60, width: 68, height: 40 }),
    figure('0/3', { x: 106, y: 60, width: 68, height: 38 }, { name: 'progress', align: 'center' }),
    anchor('effectNode', 85, 52),
  ],
  transitions: [
    {
      name: 'lure',
      auto: { times: -1 },
      tracks: grow('n5', [0, 0.94, 'sineInOut'], [0.6, 1.06, 'sineInOut'], [1.2, 0.94]),
    },
  ],
};

/** The way from one row down to the next; `t0` lights it up. */
function branch(name: string, shape: 'join' | 'fork'): ComponentDef {
  const { width, height } = branchSize;
  const box = { x: 0, y: 0, width, height };
  return {
    name,
    width,
    height,
    pivot: [0.5, 8 / height],
    anchor: true,
    opaque: false,
    controllers: [{ name: 'show', pages: ['dark', 'lit'] }],
    children: [
      image(`talent_branch_${shape}`, box),
      image(`talent_branch_${shape}_lit`, box, {
        name: 'lit',
        pivot: [0.5, 0],
        pages: on('show', 'lit'),
      }),
    ],
    transitions: [
      {
        name: 't0',
        tracks: [track('lit', 'scaleY', [0, 0, 'quadOut'], [0.4, 1]), track('lit', 'alpha', [0, 0.3], [0.4, 1])],
      },
    ],
  };
}

const tree: ComponentDef = {
  name: 'TalentPage',
  width: 512,
  height: 656,
  overflow: 'scroll',
  scroll: { direction: 'vertical' },
  children: [],
};

const types = [
  { name: 'page1', words: '坚盾', page: 'shell' },
  { name: 'page2', words: '利爪', page: 'claw' },
  { name: 'page3', words: '飞羽', page: 'wing' },
];

const talents = popup({
  name: 'TalentDlg',
  title: '天赋',
  height: 892,
  tabs: true,
  controllers: [{ name: 'page', pages: types.map(({ page }) => page) }],
  children: [
    ...tabs('page', types, { x: 32, width: 182, gap: 10 }).map((tab) => ({ ...tab, name: undefined })),
    image('well', { x: 26, y: 34, width: 604, height: 676 }),
    ...types.map(
      ({ name, page }): ChildDef =>
        component('TalentPage', { name, x: 72, y: 44, width: 512, height: 656, pages: on('page', page) }),
    ),
    image(itemPicture(14), { x: 40, y: 714, width: 48, height: 48 }),
    line('技能点：{count=0}', { x: 96, y: 714, width: 420, height: 48 }, { name: 'n16', size: 28, template: true }),
    iconButton('revertBtn', '重置', 'teal', 'icon_video', { x: 30, y: 768, width: 200, height: 88 }),
    button('goBtn', '获取技能点', 'amber', { x: 244, y: 768, width: 290, height: 88 }),
    signAt('help', 'ruleBtn', 546, 770),
  ],
});
const [top, can, has, cant] = [0, 1, 2, 3];

const upgrade = popup({
  name: 'TalentUpgradeDlg',
  title: '天赋升级',
  width: 600,
  height: 560,
  controllers: [
    { name: 'state', pages: ['top', 'can', 'has', 'cant'] },
    { name: 'price', pages: ['enough', 'short'] },
  ],
  children: [
    image('card', { x: 40, y: 76, width: 190, height: 204 }),
    component('TalentGrid', { name: 'talentNodeGrid', x: 135, y: 154, width: 170, height: 140, touchable: false }),
    image('card', { x: 246, y: 76, width: 314, height: 204 }),
    line('攻击力:', { x: 272, y: 94, width: 272, height: 48 }, { name: 'desc', size: 30, fit: 'shrink' }),
    heading('5%', { x: 270, y: 150, width: 130, height: 84 }, { name: 'curFactor', face: 'number', size: 56 }),
    line('下一级:', { x: 416, y: 142, width: 130, height: 40 }, { name: 'next', size: 26, colour: '#398941' }),
    heading(
      '10%',
      { x: 414, y: 176, width: 130, height: 62 },
      { name: 'nextFactor', face: 'number', size: 44, colour: '#398941' },
    ),
    image('card', { x: 40, y: 300, width: 520, height: 76 }, { pages: on('state', can, has, cant) }),
    image(itemPicture(14), { x: 66, y: 312, width: 48, height: 48 }, { pages: on('state', can, has, cant) }),
    line('需要', { x: 124, y: 314, width: 60, height: 44 }, { pages: on('state', can, has, cant) }),
    heading(
      '30',
      { x: 186, y: 314, width: 90, height: 44 },
      {
        name: 'costNum',
        face: 'number',
        size: 32,
        pages: [
          ...on('state', can, has, cant),
          { controller: 'price', set: { enough: { colour: tone.ink }, short: { colour: '#B4202A' } } },
        ],
      },
    ),
    line('拥有', { x: 330, y: 314, width: 60, height: 44 }, { pages: on('state', can, has, cant) }),
    heading(
      '120',
      { x: 392, y: 314, width: 150, height: 44 },
      { name: 'remainNum', face: 'number', size: 32, pages: on('state', can, has, cant) },
    ),
    button(
      'upgradeBtn',
      '升级',
      'amber',
      { x: 160, y: 406, width: 280, height: 100 },
      {
        pages: [
          ...on('state', can, has),
          { controller: 'state', set: { [can]: { text: '激活' }, default: { text: '升级' } } },
        ],
      },
    ),
    heading(
      '已升到最高级！',
      { x: 60, y: 320, width: 480, height: 60 },
      { size: 38, align: 'center', colour: '#398941', pages: on('state', top) },
    ),
    note(
      '先升级上方的天赋，才能激活它。',
      { x: 60, y: 410, width: 480, height: 60 },
      { size: 25, align: 'center', pages: on('state', cant) },
    ),
  ],
});

const rules = rulesPopup('TalentRuleDlg', '天赋规则', 'fighter', [
  '赢得沃恩联赛的关卡，可以得到技能点。',
  '每个天赋会让一种沃恩，或一整类沃恩在联赛里变强。',
  '天赋从上往下激活：上方的天赋达到等级后，下方的才会亮起。',
  '重置会退还全部用掉的技能点，可以重新分配。',
]);

export const talentsComponents: ComponentDef[] = [
  grid,
  branch('talentLine_1', 'join'),
  branch('talentLine_2', 'fork'),
  tree,
  talents,
  upgrade,
  rules,
];

export const talentsStates: ScreenStates = {
  TalentGrid: { n0: ui(talentFrame(1, 'has')), icon: ui(talentPicture(2, 'open')), name: '嫩叶沃恩', progress: '1/3' },
  TalentDlg: { n16: '技能点：126' },
  TalentUpgradeDlg: {
    state: 2,
    'talentNodeGrid/n0': ui(talentFrame(1, 'has')),
    'talentNodeGrid/icon': ui(talentPicture(2, 'open')),
    'talentNodeGrid/name': '嫩叶沃恩',
    'talentNodeGrid/progress': '1/3',
  },
};
