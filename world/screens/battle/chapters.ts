import { tone } from '../../art/draw/colour';
import type { ChildDef, ComponentDef, FollowDef } from '../../format/screen';
import { battleTypePicture, itemPicture, ui } from '../../names';
import {
  brightFigure,
  component,
  figure,
  framedList,
  heading,
  image,
  line,
  on,
  picture,
  popup,
  rulesPopup,
  signAt,
  tabs,
  title,
  touchArea,
  videoButton,
} from '../pieces/index';

// --- The leagues

const [passed, current, locked, coming] = [0, 1, 2, 3];

const reward = (suffix: string, x: number): ChildDef[] => [
  picture(
    `rewardIcon${suffix}`,
    { x, y: 386, width: 46, height: 46 },
    { url: ui(itemPicture(14)), pages: on('state', current) },
  ),
  figure(
    '+30',
    { x: x + 50, y: 386, width: 60, height: 46 },
    { name: `rewardNum${suffix}`, size: 26, fit: 'shrink', pages: on('state', current) },
  ),
];

/** 266 wide: with the gap between them, cards are 271 apart. */
const leagueCard: ComponentDef = {
  name: 'ChapterCard',
  width: 266,
  height: 470,
  controllers: [{ name: 'state', pages: ['passed', 'current', 'locked', 'placeholder'] }],
  children: [
    image('card', { x: 6, y: 6, width: 254, height: 458 }, { pages: on('state', passed) }),
    image('card_gold', { x: 2, y: 2, width: 262, height: 466 }, { pages: on('state', current) }),
    image('card_grey', { x: 6, y: 6, width: 254, height: 458 }, { pages: on('state', locked, coming) }),
    image('pennant_won', { x: 38, y: 18, width: 190, height: 210 }, { pages: on('state', passed) }),
    image('pennant_now', { x: 38, y: 18, width: 190, height: 210 }, { pages: on('state', current) }),
    image('pennant_locked', { x: 38, y: 18, width: 190, height: 210 }, { pages: on('state', locked, coming) }),
    image('cup_won_large', { x: 73, y: 32, width: 120, height: 120 }, { pages: on('state', passed, current) }),
    brightFigure(
      '0/5',
      { x: 78, y: 150, width: 110, height: 46 },
      { name: 'n3', size: 36, pages: on('state', passed, current) },
    ),
    image('cup_ahead_large', { x: 69, y: 48, width: 128, height: 128 }, { pages: on('state', locked) }),
    title('?', { x: 69, y: 46, width: 128, height: 120 }, { face: 'number', size: 100, pages: on('state', coming) }),
    // The number and "级联赛" stand as one.
    figure(
      '1',
      { x: 44, y: 232, width: 50, height: 48 },
      { name: 'chapterId', size: 36, align: 'right', pages: on('state', passed, current, locked) },
    ),
    heading(
      '级联赛',
      { x: 96, y: 232, width: 120, height: 48 },
      { size: 34, pages: on('state', passed, current, locked) },
    ),
    heading(
      '新联赛',
      { x: 33, y: 232, width: 200, height: 48 },
      { size: 34, align: 'center', pages: on('state', coming) },
    ),
    line(
      '出场战力  0',
      { x: 20, y: 282, width: 226, height: 34 },
      { name: 'n20', align: 'center', fit: 'shrink', pages: on('state', current) },
    ),
    image('well', { x: 16, y: 328, width: 234, height: 120 }, { pages: on('state', current) }),
    line('夺冠奖励', { x: 20, y: 342, width: 226, height: 34 }, { align: 'center', pages: on('state', current) }),
    ...reward('', 24),
    ...reward('2', 136),
    image('check', { x: 96, y: 322, width: 74, height: 62 }, { pages: on('state', passed) }),
    line(
      '已夺冠',
      { x: 33, y: 392, width: 200, height: 34 },
      { align: 'center', colour: '#398941', pages: on('state', passed) },
    ),
    image('lock', { x: 101, y: 310, width: 64, height: 64 }, { pages: on('state', locked) }),
    line(
      '赢得上一级后开启',
      { x: 18, y: 392, width: 230, height: 34 },
      { size: 22, align: 'center', fit: 'shrink', colour: tone.inkSoft, pages: on('state', locked) },
    ),
    line(
      '敬请期待',
      { x: 33, y: 340, width: 200, height: 34 },
      { align: 'center', colour: tone.inkSoft, pages: on('state', coming) },
    ),
  ],
};

const leagues = popup({
  name: 'ChapterChooseDlg',
  title: '沃恩联赛',
  company: 'fighter',
  height: 670,
  children: [
    ...framedList(
      'list',
      ui('ChapterCard'),
      { x: 20, y: 66, width: 616, height: 496 },
      {
        flow: 'row',
        gap: [5, 0],
        align: 'left',
        scroll: { direction: 'horizontal', snap: 'item' },
      },
    ),
    line('点金色的卡片，向冠军出发！', { x: 40, y: 580, width: 470, height: 46 }, { align: 'center' }),
    signAt('help', 'ruleBtn', 548, 564),
  ],
});

// --- The team

const atFoot: FollowDef[] = [{ y: 'bottom' }];

const fighterCard: ComponentDef = {
  name: 'BattleVornCard',
  width: 186,
  height: 272,
  controllers: [
    { name: 'isGod', pages: ['ordinary', 'holy'] },
    { name: 'state', pages: ['alive', 'fallen', 'fallenAgain'] },
  ],
  children: [
    image('card', { x: 0, y: 0, width: 186, height: 272 }, { pages: on('isGod', 0) }),
    image('card_gold', { x: 0, y: 0, width: 186, height: 272 }, { pages: on('isGod', 1) }),
    touchArea('n0', { x: 0, y: 0, width: 186, height: 272 }),
    picture(
      'icon',
      { x: 13, y: 12, width: 160, height: 144 },
      {
        pages: [
          { controller: 'state', set: { 0: { greyed: false, alpha: 1 }, default: { greyed: true, alpha: 0.65 } } },
        ],
      },
    ),
    component('LifeFriend', { name: 'n3', x: 27, y: 158, width: 132, height: 34, touchable: false }),
    // Letters of the picture font: crossed horns stand before the figure.
    title(
      '战8420',
      { x: 8, y: 200, width: 170, height: 48 },
      {
        name: 'n20',
        size: 36,
        glyphs: 'worth',
        letterSpacing: -7,
        outline: undefined,
        touchable: false,
        pages: on('state', 0),
      },
    ),
    title(
      '累倒了',
      { x: 23, y: 104, width: 140, height: 50 },
      { size: 38, colour: '#FFE1D8', outline: '#8E1F2C', rotation: -10, touchable: false, pages: on('state', 1, 2) },
    ),
    videoButton('reviveBtn', '复活', { x: 7, y: 194, width: 172, height: 72 }, { pages: on('state', 1, 2) }),
  ],
};

const team = popup({
  name: 'BattleVornChooseDlg',
  title: '选择出战',
  height: 800,
  tabs: true,
  fits: 'list',
  controllers: [{ name: 'toggle', pages: ['all', 'shell', 'claw', 'wing'] }],
  children: [
    ...tabs(
      'toggle',
      [
        { words: '全部', page: 0 },
        { words: '坚盾', page: 1 },
        { words: '利爪', page: 2 },
        { words: '飞羽', page: 3 },
      ],
      { x: 24, width: 134, gap: 4 },
    ),
    ...framedList(
      'list',
      ui('BattleVornCard'),
      { x: 26, y: 34, width: 604, height: 670 },
      { flow: 'wrap-row', gap: [12, 12], align: 'left', follow: [{ y: 'stretch' }] },
    ),
    line('剩余复活次数：5', { x: 40, y: 716, width: 350, height: 46 }, { name: 'desc', follow: atFoot }),
    ...[1, 2, 3, 1].flatMap((type, i): ChildDef[] => [
      image(battleTypePicture(type, 'icon'), { x: 400 + i * 58, y: 720, width: 38, height: 38 }, { follow: atFoot }),
      ...(i < 3
        ? [image('chevron_right', { x: 440 + i * 58, y: 728, width: 17, height: 22 }, { follow: atFoot })]
        : []),
    ]),
  ],
});

const rules = rulesPopup('BattleRuleDlg', '联赛规则', 'fighter', [
  '住在围栏里的沃恩都可以参加联赛，只要战力高过联赛的出场战力。',
  '每场最多派出三只沃恩。它们按速度轮流出手，打倒所有对手就赢了。',
  '坚盾克制利爪，利爪克制飞羽，飞羽克制坚盾。克制对方时伤害更高。',
  '沃恩受的伤会留到当天结束。倒下的沃恩可以看视频或分享复活，第二天全部恢复。',
  '赢下联赛的所有关卡就能夺冠，拿到大奖，并开启下一个联赛。',
]);

export const chapterComponents: ComponentDef[] = [leagueCard, leagues, fighterCard, team, rules];
