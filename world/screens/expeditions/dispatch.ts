import type { ChildDef, ComponentDef } from '../../format/screen';
import { digLevelPicture, explorerPicture, img, ui } from '../../names';
import {
  type Box,
  button,
  figure,
  framedList,
  heading,
  image,
  line,
  on,
  picture,
  popup,
  rowGround,
  touchArea,
} from '../pieces/index';
import type { ScreenStates } from '../states';
import { finds } from './levels';
import { headCell, qualityGrounds, qualityPages } from './people';

const card = { width: 290, height: 108 };
const whole: Box = { x: 0, y: 0, ...card };

/** Somebody who may go along. The whole card takes the press. */
const candidate: ComponentDef = {
  name: 'DispatchCard',
  ...card,
  controllers: [qualityPages, { name: 'ctrl', pages: ['探索中', '未选中', '选中'] }],
  children: [
    ...rowGround(card.width, card.height, {
      controller: 'ctrl',
      pages: { card_grey: ['探索中'], card: ['未选中'], card_gold: ['选中'] },
    }),
    ...qualityGrounds('lvlCtrl', { x: 6, y: 8, width: 88, height: 88 }),
    picture('icon', { x: 17, y: 16, width: 66, height: 66 }),
    heading('', { x: 100, y: 14, width: 152, height: 38 }, { name: 'name', size: 27, fit: 'shrink' }),
    line('', { x: 100, y: 52, width: 178, height: 38 }, { name: 'bufTxt', size: 22, fit: 'shrink' }),
    image('check', { x: 246, y: 12, width: 38, height: 32 }, { pages: on('ctrl', '选中') }),
    image('icon_time', { x: 248, y: 12, width: 34, height: 34 }, { pages: on('ctrl', '探索中') }),
    touchArea('selectBtn', whole),
  ],
};

/** How much more of each kind the chosen ones will find. */
const gain = (name: string, i: number): ChildDef[] => [
  image(finds[i], { x: 34 + i * 150, y: 796, width: 50, height: 50 }, { follow: [{ y: 'bottom' }] }),
  figure('+0%', { x: 88 + i * 150, y: 796, width: 90, height: 50 }, { name, size: 27, follow: [{ y: 'bottom' }] }),
];

const dialog = popup({
  name: 'DispatchDlg',
  title: '派出探索队',
  height: 1010,
  fits: 'list',
  children: [
    image('well', { x: 22, y: 64, width: 612, height: 138 }),
    picture('ledgePic', { x: 34, y: 74, width: 196, height: 118 }, { fit: 'stretch' }),
    {
      type: 'list',
      name: 'team',
      cell: ui('DispatchMember'),
      x: 242,
      y: 78,
      width: 384,
      height: 74,
      flow: 'row',
      gap: [2, 0],
    },
    line('队员', { x: 246, y: 156, width: 60, height: 36 }),
    figure('0/0', { x: 306, y: 156, width: 90, height: 36 }, { name: 'numTxt' }),
    image('icon_time', { x: 398, y: 154, width: 38, height: 38 }),
    figure('', { x: 440, y: 156, width: 186, height: 36 }, { name: 'timeTxt', face: 'title', fit: 'shrink' }),
    ...framedList(
      'list',
      ui('DispatchCard'),
      { x: 22, y: 212, width: 612, height: 572 },
      { deep: true, flow: 'wrap-row', gap: [10, 8], align: 'left', follow: [{ y: 'stretch' }] },
    ),
    ...['coinTxt', 'diamondTxt', 'fossilTxt', 'collectionTxt'].flatMap(gain),
    button('oneKeyBtn', '一键选人', 'lagoon', { x: 34, y: 860, width: 270, height: 96 }, { follow: [{ y: 'bottom' }] }),
    button('dispatchBtn', '出发！', 'amber', { x: 322, y: 860, width: 300, height: 96 }, { follow: [{ y: 'bottom' }] }),
  ],
});

export const dispatchComponents: ComponentDef[] = [headCell('DispatchMember', 74), candidate, dialog];

const somebody = (kind: number, name: string, bufTxt: string, quality: number, ctrl: string) => ({
  icon: ui(explorerPicture(kind, 'head')),
  name,
  bufTxt,
  lvlCtrl: quality - 1,
  ctrl,
});

export const dispatchStates: ScreenStates = {
  DispatchDlg: {
    ledgePic: img(digLevelPicture(2)),
    numTxt: '2/7',
    timeTxt: '3时33分36秒',
    coinTxt: '+32%',
    team: [4, 1].map((kind) => ({ icon: ui(explorerPicture(kind, 'head')), lvlCtrl: 2 })),
    list: [
      somebody(4, '化石迷', '化石机会+11%', 3, '选中'),
      somebody(1, '赶路好手', '探索时间-11%', 3, '选中'),
      somebody(2, '淘金客', '带回金币+14%', 2, '未选中'),
      somebody(5, '收藏家', '藏品机会+9%', 4, '未选中'),
      somebody(3, '宝石匠', '钻石机会+4%', 1, '探索中'),
    ],
  },
};
