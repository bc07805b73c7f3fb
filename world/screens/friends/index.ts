import type { ChildDef, ComponentDef } from '../../format/screen';
import { img, itemLargePicture, itemPicture, ui } from '../../names';
import {
  button,
  component,
  figure,
  framedList,
  heading,
  iconButton,
  image,
  itemCell,
  line,
  on,
  picture,
  popup,
  rowGround,
} from '../pieces/index';
import type { ScreenState, ScreenStates } from '../states';
import { gameBoxComponents, gameBoxStates } from './gameBox';

const row = { width: 584, height: 104 };

/** What so many invitations of today pay. */
const daily: ComponentDef = {
  name: 'InviteRow',
  ...row,
  controllers: [{ name: 'state', pages: ['waiting', 'ready', 'claimed'] }],
  children: [
    ...rowGround(row.width, row.height, {
      controller: 'state',
      pages: { card: [0], card_gold: [1], card_grey: [2] },
    }),
    line(
      '今天成功邀请{num=1}位好友',
      { x: 20, y: 24, width: 268, height: 56 },
      { name: 'desc', template: true, fit: 'shrink' },
    ),
    picture('itemIcon', { x: 296, y: 22, width: 60, height: 60 }),
    figure('X1', { x: 362, y: 26, width: 70, height: 52 }, { name: 'numTxt', fit: 'shrink' }),
    // Where a tick will be: one grey button is enough for a screen.
    image('field', { x: 472, y: 20, width: 64, height: 60 }, { alpha: 0.7, pages: on('state', 0) }),
    button('getBtn', '领取', 'leaf', { x: 436, y: 12, width: 136, height: 80 }, { pages: on('state', 1) }),
    image('check', { x: 470, y: 20, width: 70, height: 60 }, { pages: on('state', 2) }),
  ],
};

const friends = popup({
  name: 'InviteFriendsDlg',
  title: '邀请好友',
  height: 892,
  controllers: [{ name: 'state', pages: ['waiting', 'ready'] }],
  children: [
    image('card_gold', { x: 26, y: 66, width: 604, height: 316 }),
    heading(
      '已邀请好友 {c=0}/{total=1}',
      { x: 46, y: 78, width: 564, height: 52 },
      { name: 'progressText', template: true, align: 'center' },
    ),
    ...Array.from(
      { length: 3 },
      (_, i): ChildDef => component('InviteAward', { name: `award${i}`, x: 122 + i * 142, y: 138 }),
    ),
    button('getBtn', '领取', 'leaf', { x: 198, y: 282, width: 260, height: 84 }),
    ...framedList('inviteList', ui('InviteRow'), { x: 26, y: 394, width: 604, height: 350 }, { gap: [0, 8] }),
    iconButton('inviteBtn', '邀请好友', 'teal', 'icon_share', { x: 168, y: 756, width: 320, height: 92 }),
  ],
});

export const friendsComponents: ComponentDef[] = [
  itemCell('InviteAward', { icon: 'icon', number: 'numTxt', size: 128 }),
  daily,
  friends,
  ...gameBoxComponents,
];

const reward = (num: number, item: number, count: string, state: number): ScreenState => ({
  desc: `今天成功邀请${num}位好友`,
  itemIcon: ui(itemPicture(item)),
  numTxt: count,
  state,
});

export const friendsStates: ScreenStates = {
  ...gameBoxStates,
  InviteFriendsDlg: {
    progressText: '已邀请好友 2/2',
    state: 1,
    'award0/icon': img(itemLargePicture(2)),
    'award0/numTxt': 'x20',
    'award1/icon': img(itemLargePicture(5)),
    'award1/numTxt': 'x2',
    award2: false,
    inviteList: [reward(1, 2, 'X10', 2), reward(3, 5, 'X1', 1), reward(5, 2, 'X30', 0)],
  },
};
