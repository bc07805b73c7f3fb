import type { ComponentDef, TrackDef } from '../../format/screen';
import { ui } from '../../names';
import { component, grow, image, screenHeight, screenWidth, stretch, track } from '../pieces/index';
import type { ScreenStates } from '../states';

const entries: [name: string, title: string, icon: string][] = [
  ['sevenDayBtn', '签到', 'func_sign'],
  ['collectionBtn', '藏品', 'func_collection'],
  ['talentBtn', '天赋', 'func_talent'],
  ['inviteBtn', '邀请', 'func_inviteFriend'],
  ['miniGameBtn', '收藏有礼', 'func_myMiniGame'],
  ['serviceBtn', '客服', 'icon_service'],
  ['shopBtn', '商店', 'icon_shop'],
  ['mailBtn', '邮件', 'icon_mail'],
  ['settingBtn', '设置', 'icon_settings'],
];

/** As high as its entries, and low, near the thumb that opened it. */
const list: ComponentDef = {
  name: 'MoreList',
  width: 420,
  height: 500,
  opaque: false,
  pivot: [0.84, 1],
  children: [
    image('board', { x: 0, y: 0, width: 412, height: 500 }, { follow: [{ to: 'moreList', y: 'stretch' }] }),
    {
      type: 'list',
      name: 'moreList',
      cell: ui('btn_square'),
      x: 0,
      y: 470,
      width: 412,
      height: 440,
      pivot: [0, 1],
      anchor: true,
      flow: 'wrap-row',
      perLine: 3,
      // A red dot stands out of its button's corner.
      align: 'center',
      gap: [22, 14],
      fold: true,
      items: entries.map(([name, title, icon]) => ({ name, title, icon: ui(icon) })),
    },
  ],
};

const comes: TrackDef[] = [
  track('backGround', 'alpha', [0, 0, 'linear'], [0.2, 1]),
  track('moreListCom', 'alpha', [0, 0, 'linear'], [0.12, 1]),
  ...grow('moreListCom', [0, 0.5, 'backOut'], [0.28, 1]),
];

const more: ComponentDef = {
  name: 'MoreListDlg',
  width: screenWidth,
  height: screenHeight,
  opaque: false,
  children: [
    {
      type: 'graph',
      name: 'backGround',
      shape: 'rect',
      fill: '#2A1426B3',
      x: 0,
      y: 0,
      width: screenWidth,
      height: screenHeight,
      follow: stretch,
    },
    component('MoreList', { name: 'moreListCom', x: 300, y: screenHeight - 690, follow: [{ y: 'bottom' }] }),
  ],
  transitions: [{ name: 'pop', tracks: comes }],
};

export const moreListComponents: ComponentDef[] = [list, more];

export const moreListStates: ScreenStates = { MoreListDlg: { 'moreListCom/moreList/miniGameBtn': false } };
