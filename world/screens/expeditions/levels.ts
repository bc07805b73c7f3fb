import type { ChildDef, ComponentDef, FollowDef, PageLook } from '../../format/screen';
import { digLevelPicture, explorerPicture, img, itemPicture, ui, vornPicture } from '../../names';
import {
  type Box,
  button,
  component,
  framedList,
  grow,
  heading,
  iconButton,
  image,
  line,
  note,
  on,
  picture,
  popup,
  rowGround,
  tabs,
  title,
  videoButton,
} from '../pieces/index';
import type { ScreenState, ScreenStates } from '../states';
import { headCell } from './people';

const row = { width: 592, height: 212 };
const memberSize = 57;
const out = on('ctrl', '探索中');
const back = on('ctrl', '已完成');

/** Kinds of things that an expedition may bring home. */
export const finds = [itemPicture(11), itemPicture(2), 'goal_revive', itemPicture(16)] as const;

/** The ground to which a card leads; what there is to say and do begins beside it. */
const ground: Box = { x: 14, y: 13, width: 262, height: 178 };
const aside = ground.x + ground.width + 10;
const room = row.width - aside - 16;

const species = (k: number): ChildDef[] => {
  const width = ground.width / 2;
  const x = ground.x + (k - 1) * width;
  return [
    picture(`vornIcon${k}`, { x: x + 17, y: 44, width: 96, height: 96 }),
    title('', { x, y: 136, width, height: 46 }, { name: `vornName${k}`, size: 30, fit: 'shrink' }),
  ];
};

const clock = (box: Box, pages?: PageLook[]): ChildDef => image('icon_time', box, { pages });

/** A dig level to which an expedition can go: what lives there, and how far the team is. */
const ledge: ComponentDef = {
  name: 'ExpeditionCell',
  ...row,
  controllers: [{ name: 'ctrl', pages: ['未解锁', '可探索', '探索中', '已完成'] }],
  children: [
    ...rowGround(row.width, row.height, {
      controller: 'ctrl',
      pages: { card: ['可探索', '探索中'], card_gold: ['已完成'], card_grey: ['未解锁'] },
    }),
    picture('ledgePic', ground, { fit: 'stretch' }),
    ...species(1),
    ...species(2),
    // Nobody is there yet.
    note('可能带回', { x: aside + 2, y: 14, width: room, height: 34 }, { pages: on('ctrl', '可探索') }),
    ...finds.map((found, i) =>
      image(found, { x: aside + i * 74, y: 48, width: 62, height: 62 }, { pages: on('ctrl', '可探索') }),
    ),
    button(
      'exploreBtn',
      '派探索队',
      'amber',
      { x: aside, y: 112, width: room, height: 86 },
      { pages: on('ctrl', '可探索') },
    ),
    // Somebody is on the way, or back.
    {
      type: 'list',
      name: 'list',
      cell: ui('ExpeditionMember'),
      x: aside,
      y: 12,
      width: room,
      height: memberSize,
      flow: 'row',
      gap: [1, 0],
      touchable: false,
      pages: on('ctrl', '探索中', '已完成'),
    },
    clock({ x: aside, y: 71, width: 40, height: 40 }, out),
    heading(
      '',
      { x: aside + 44, y: 70, width: room - 44, height: 42 },
      { name: 'time', size: 28, fit: 'shrink', pages: out },
    ),
    iconButton('previewBtn', '', 'lagoon', 'icon_gift', { x: aside, y: 112, width: 92, height: 86 }, { pages: out }),
    videoButton('speedUpBtn', '加速', { x: aside + 96, y: 112, width: room - 96, height: 86 }, { pages: out }),
    heading('满载而归！', { x: aside, y: 70, width: room, height: 42 }, { size: 30, colour: '#B64400', pages: back }),
    button('overBtn', '收下宝物', 'leaf', { x: aside, y: 112, width: room, height: 86 }, { pages: back }),
    ...[0, 1, 2].map((i) =>
      image(
        'sparkle',
        { x: [262, 548, 440][i], y: [8, 64, 80][i], width: 40, height: 40 },
        { name: `spark${i}`, pivot: [0.5, 0.5], pages: back, touchable: false },
      ),
    ),
    image('lock', { x: aside + room / 2 - 36, y: 38, width: 72, height: 72 }, { pages: on('ctrl', '未解锁') }),
    line(
      '',
      { x: aside, y: 118, width: room, height: 44 },
      { name: 'lvlTxt', align: 'center', pages: on('ctrl', '未解锁') },
    ),
  ],
  transitions: [
    {
      name: 'shine',
      auto: { times: -1 },
      tracks: [0, 1, 2].flatMap((i) =>
        grow(
          `spark${i}`,
          [0, 0.4, 'linear'],
          [i * 0.4, 0.4, 'sineInOut'],
          [i * 0.4 + 0.5, 1.1, 'sineInOut'],
          [i * 0.4 + 1, 0.4, 'linear'],
          [2, 0.4],
        ),
      ),
    },
  ],
};

const inside = { x: 22, y: 34, width: 612, height: 832 };
const tall: FollowDef[] = [{ y: 'stretch' }];

const levels: ComponentDef = {
  name: 'ExpeditionLevels',
  width: inside.width,
  height: inside.height,
  opaque: false,
  children: [
    heading('', { x: 14, y: 0, width: 300, height: 52 }, { name: 'teamTxt', size: 28 }),
    note('探索要花几个小时，不用等着', { x: 250, y: 0, width: 348, height: 52 }, { align: 'right' }),
    ...framedList(
      'ledgeList',
      ui('ExpeditionCell'),
      { x: 0, y: 56, width: inside.width, height: inside.height - 56 },
      { gap: [0, 8], follow: tall },
    ),
  ],
};

const dialog = popup({
  name: 'ExploreDlg',
  title: '探索队',
  height: 910,
  fits: 'list',
  tabs: true,
  controllers: [{ name: 'toggle', pages: ['left', 'right'] }],
  children: [
    ...tabs('toggle', [
      { name: 'leftToggle', words: '探索', page: 'left' },
      { name: 'rightToggle', words: '探索者', page: 'right' },
    ]),
    ...[
      ['ExpeditionLevels', 'LedgeListCom', 'left'],
      ['ExplorerRoster', 'ExplorerListCom', 'right'],
    ].map(([of, name, page]): ChildDef => component(of, { name, ...inside, follow: tall, pages: on('toggle', page) })),
  ],
});

/** What a team on its way will bring. */
const preview = popup({
  name: 'RewardPreviewDlg',
  title: '探索收获',
  height: 664,
  children: [
    ...framedList(
      'list',
      ui('MuchRewardCell'),
      { x: 26, y: 66, width: 604, height: 404 },
      { flow: 'wrap-row', gap: [0, 8], align: 'center', valign: 'middle' },
    ),
    clock({ x: 148, y: 480, width: 46, height: 46 }),
    heading(
      '还要{time=0秒}回家',
      { x: 202, y: 478, width: 390, height: 50 },
      { name: 'timeTxt', size: 28, template: true, fit: 'shrink' },
    ),
    videoButton('button', '加速', { x: 178, y: 534, width: 300, height: 96 }),
  ],
});

export const levelComponents: ComponentDef[] = [
  headCell('ExpeditionMember', memberSize),
  ledge,
  levels,
  dialog,
  preview,
];

const member = (kind: number, quality: number): ScreenState => ({
  icon: ui(explorerPicture(kind, 'head')),
  lvlCtrl: quality - 1,
});
const place = (level: number, first: string, second: string): ScreenState => ({
  ledgePic: img(digLevelPicture(level)),
  vornIcon1: ui(vornPicture(level * 2 - 1, 1, 'icon')),
  vornIcon2: ui(vornPicture(level * 2, 1, 'icon')),
  vornName1: first,
  vornName2: second,
});

export const levelStates: ScreenStates = {
  ExploreDlg: {
    'LedgeListCom/teamTxt': '队列：2/3',
    'LedgeListCom/ledgeList': [
      { ...place(1, '芽芽沃恩', '石角沃恩'), ctrl: '已完成', list: [member(1, 1), member(2, 2), member(4, 3)] },
      {
        ...place(2, '长颈沃恩', '剑背沃恩'),
        ctrl: '探索中',
        time: '2时15分30秒',
        speedUpBtn: '加速1小时',
        list: [member(3, 4), member(5, 2), member(4, 3), member(1, 2), member(2, 1)],
      },
      { ...place(3, '甲甲沃恩', '疾风沃恩'), ctrl: '可探索' },
      { ...place(4, '翼手沃恩', '巨爪沃恩'), ctrl: '未解锁', lvlTxt: '公园等级达到26级' },
    ],
  },
  RewardPreviewDlg: {
    timeTxt: '还要2时15分30秒回家',
    button: '加速1小时',
    list: [
      { icon: ui(itemPicture(2)), title: '5' },
      { icon: ui(itemPicture(11)), title: '12500' },
      { icon: ui(itemPicture(12)), title: '1' },
    ],
  },
};
