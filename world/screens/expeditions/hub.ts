import type { ComponentDef, PageLook } from '../../format/screen';
import { img, lockedPlayPicture, playPicture, ui } from '../../names';
import { framedList, hand, image, line, on, picture, popup, title } from '../pieces/index';
import type { ScreenStates } from '../states';

const card = { width: 592, height: 164 };
const open: PageLook[] = on('isLock', 'no');
const locked: PageLook[] = on('isLock', 'yes');

/** Leads to one side game, and tells how much of it is left today. */
const entry: ComponentDef = {
  name: 'DailyPlayCell',
  kind: 'button',
  ...card,
  pivot: [0.5, 0.5],
  controllers: [{ name: 'isLock', pages: ['no', 'yes'] }],
  children: [
    // Until the picture has come.
    image('card', { x: 0, y: 0, ...card }),
    picture('icon', { x: 0, y: 0, ...card }, { fit: 'stretch' }),
    title('', { x: 28, y: 24, width: 236, height: 60 }, { name: 'title', size: 44, align: 'left', fit: 'shrink' }),
    image('pill_ink', { x: 20, y: 92, width: 268, height: 42 }),
    line(
      '',
      { x: 32, y: 92, width: 246, height: 42 },
      { name: 'restTxt', colour: '#FFF4DC', fit: 'shrink', pages: open },
    ),
    image('lock', { x: 28, y: 89, width: 46, height: 46 }, { pages: locked }),
    line(
      '',
      { x: 80, y: 92, width: 200, height: 42 },
      { name: 'unlockLv', colour: '#FFF4DC', fit: 'shrink', pages: locked },
    ),
    image('mark_new', { x: 210, y: 12, width: 76, height: 76 }, { name: 'new', visible: false }),
    hand('hand', 470, 96),
  ],
};

const hub = popup({
  name: 'DailyPlayDlg',
  title: '公园玩法',
  height: 1000,
  children: framedList(
    'funcList',
    ui('DailyPlayCell'),
    { x: 22, y: 66, width: 612, height: 894 },
    { gap: [0, 10], valign: 'middle' },
  ),
});

export const hubComponents: ComponentDef[] = [entry, hub];

const playable = (func: string, name: string, restTxt: string) => ({
  icon: img(playPicture(func)),
  title: name,
  restTxt,
});

export const hubStates: ScreenStates = {
  DailyPlayDlg: {
    funcList: [
      playable('knockEgg', '砸金蛋', '今日次数：7'),
      { ...playable('fish', '钓鱼', '钓鱼券：3'), new: true },
      { ...playable('explore', '探索队', '空闲队伍：2'), new: true },
      playable('battle', '沃恩联赛', '距刷新：8时12分45秒'),
      { icon: img(lockedPlayPicture('hopscotch')), title: '跳格子', isLock: 'yes', unlockLv: '19级解锁' },
    ],
  },
};
