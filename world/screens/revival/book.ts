import type { ComponentDef } from '../../format/screen';
import { darkPicture, img, levelBadge, soundFile, ui, vornPicture } from '../../names';
import {
  brightFigure,
  framedList,
  grow,
  hand,
  heading,
  image,
  levelMark,
  line,
  on,
  picture,
  redDot,
  signAt,
  track,
} from '../pieces/index';
import type { ScreenStates } from '../states';

const size = { width: 184, height: 176 };
const kinds = { name: 'typeCtr', pages: ['normal', 'sp'] };

/** One level of a species; the shadow goes, and the creature comes. */
const pictureCell: ComponentDef = {
  name: 'BookPicture',
  kind: 'button',
  ...size,
  controllers: [kinds],
  children: [
    image('cell', { x: 0, y: 0, ...size }, { pages: on('typeCtr', 'normal') }),
    image('cell_quality_4', { x: 0, y: 0, ...size }, { pages: on('typeCtr', 'sp') }),
    picture('icon', { x: 12, y: 8, width: 160, height: 152 }, { pivot: [0.5, 0.5] }),
    levelMark(4, 3),
    redDot('redPoint', size.width - 18, 18, { visible: false }),
    image('red_packet', { x: size.width - 60, y: 4, width: 52, height: 52 }, { name: 'redPacket', visible: false }),
    hand('hand', 92, 90),
  ],
  transitions: [
    {
      name: 'disappear',
      tracks: [track('icon', 'alpha', [0, 1, 'linear'], [0.35, 0])],
    },
    {
      name: 'lighten',
      tracks: [track('icon', 'alpha', [0, 0, 'linear'], [0.15, 1]), ...grow('icon', [0, 0.5, 'backOut'], [0.5, 1])],
      sounds: [{ at: 0, sound: soundFile('egg_open') }],
    },
  ],
};

const row: ComponentDef = {
  name: 'BookRow',
  width: 584,
  height: 434,
  controllers: [kinds],
  children: [
    image('card', { x: 0, y: 0, width: 584, height: 434 }, { pages: on('typeCtr', 'normal') }),
    image('card_gold', { x: 0, y: 0, width: 584, height: 434 }, { pages: on('typeCtr', 'sp') }),
    heading('', { x: 22, y: 8, width: 430, height: 50 }, { name: 'typeName', size: 34, fit: 'shrink' }),
    image('pill_dark', { x: 476, y: 13, width: 92, height: 40 }),
    brightFigure('', { x: 482, y: 12, width: 80, height: 40 }, { name: 'lit', size: 26, outline: undefined }),
    {
      type: 'list',
      name: 'pictureList',
      cell: ui('BookPicture'),
      x: 8,
      y: 58,
      width: 568,
      height: 360,
      flow: 'wrap-row',
      perLine: 3,
      align: 'left',
      gap: [8, 8],
      select: 'none',
    },
  ],
};

const book: ComponentDef = {
  name: 'IllustrationBook',
  width: 604,
  height: 832,
  children: [
    ...framedList(
      'vornTypeList',
      ui('BookRow'),
      { x: 0, y: 0, width: 604, height: 744 },
      { follow: [{ y: 'stretch' }] },
    ),
    image('icon_popularity', { x: 6, y: 758, width: 60, height: 60 }, { follow: [{ y: 'bottom' }] }),
    line('', { x: 74, y: 760, width: 430, height: 56 }, { name: 'popularity', size: 28, follow: [{ y: 'bottom' }] }),
    signAt('help', 'ruleBtn', 518, 750, { follow: [{ y: 'bottom' }] }),
  ],
};

export const bookComponents: ComponentDef[] = [pictureCell, row, book];

const levels = (species: number, lit: number) =>
  [1, 2, 3, 4, 5, 6].map((level, i) => ({
    icon: img(i < lit ? vornPicture(species, level, 'portrait') : darkPicture(species, level)),
    badge: ui(levelBadge(species, level)),
    redPoint: i === lit,
  }));

export const bookStates: ScreenStates = {
  IllustrationBook: {
    popularity: '图鉴提供人气值：120',
    vornTypeList: [
      { typeName: '嫩叶沃恩', lit: '2/6', pictureList: levels(1, 2) },
      { typeName: '？ ？ ？', lit: '0/6', pictureList: levels(2, 0) },
    ],
  },
};
