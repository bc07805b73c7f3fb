import { counterSize } from '../../art/buildings/stall';
import type { ComponentDef } from '../../format/screen';
import { functionPicture, img, itemLargePicture, ui } from '../../names';
import {
  brightFigure,
  button,
  company,
  heading,
  image,
  note,
  paragraph,
  picture,
  popup,
  videoButton,
} from '../pieces/index';
import type { ScreenStates } from '../states';

/** He has more of it on his counter. */
const keeper = company('shopkeeper', { x: 126, y: 250 });

/** Something is used up; a video or a share brings more. */
const poor = popup({
  name: 'ItemPoorDlg',
  titleName: 'title',
  height: 520,
  children: [
    image('stage_stall', { x: 26, y: 42, width: 604, height: 268 }),
    keeper.head,
    image('stall_counter', { x: 26, y: 244, ...counterSize }),
    keeper.hands,
    picture('icon', { x: 250, y: 96, width: 156, height: 156 }),
    brightFigure('', { x: 178, y: 244, width: 300, height: 66 }, { name: 'numText', size: 48, fit: 'shrink' }),
    videoButton('button', '免费领取', { x: 158, y: 328, width: 340, height: 100 }),
    note('', { x: 30, y: 432, width: 596, height: 36 }, { name: 'tip', align: 'center', fit: 'shrink' }),
  ],
});

/** A function of the park opens. */
const opened = popup({
  name: 'FuncOpenDlg',
  title: '新玩法开放',
  height: 592,
  close: false,
  children: [
    image('stage_sunny', { x: 26, y: 42, width: 604, height: 280 }),
    image('sparkle', { x: 196, y: 92, width: 44, height: 44 }),
    image('sparkle', { x: 420, y: 200, width: 36, height: 36 }),
    picture('icon', { x: 243, y: 94, width: 170, height: 170 }),
    heading('', { x: 60, y: 330, width: 536, height: 56 }, { name: 'name', size: 42, align: 'center', fit: 'shrink' }),
    paragraph('', { x: 40, y: 388, width: 576, height: 40 }, { name: 'desc', size: 26, align: 'center' }),
    button('ok', '太好了', 'leaf', { x: 178, y: 446, width: 300, height: 96 }),
  ],
});

export const noticeComponents: ComponentDef[] = [poor, opened];

export const noticeStates: ScreenStates = {
  ItemPoorDlg: {
    title: '体力不足',
    icon: img(itemLargePicture(13)),
    numText: '+10',
    tip: '每日0点、18点重置免费次数(剩余5次)',
  },
  FuncOpenDlg: { icon: ui(functionPicture('fish')), name: '钓鱼', desc: '水底沉睡着神圣沃恩的化石。' },
};
