import type { ComponentDef, PageLook } from '../../format/screen';
import { functionBanner, img, ui } from '../../names';
import { framedList, image, on, picture, title } from '../pieces/index';
import type { ScreenState } from '../states';
import { shownRow } from './row';

const rowsHeight = 628;
const next = { x: 0, y: rowsHeight + 12, width: 604, height: 160 };

const coming: PageLook[] = on('ctrl', '有未解锁');
const allThere: PageLook[] = on('ctrl', '全部解锁');
const follow = [{ y: 'bottom' as const }];

/** The targets that raise the park level, and what a higher level brings. */
export const parkTargets: ComponentDef = {
  name: 'ParkTargets',
  width: next.width,
  height: next.y + next.height,
  opaque: false,
  controllers: [{ name: 'ctrl', pages: ['全部解锁', '有未解锁'], page: 1 }],
  children: [
    ...framedList(
      'list',
      ui('MissionRow'),
      { x: 0, y: 0, width: next.width, height: rowsHeight },
      {
        gap: [0, 8],
        follow: [{ y: 'stretch' }],
      },
    ),
    picture('banner', next, { follow, pages: coming }),
    title(
      '新玩法',
      { x: 40, y: next.y + 18, width: 250, height: 42 },
      { size: 30, align: 'left', follow, pages: coming },
    ),
    title(
      '',
      { x: 40, y: next.y + 60, width: 250, height: 60 },
      { name: 'funcTxt', size: 44, align: 'left', fit: 'shrink', follow, pages: coming },
    ),
    image('banner_all', next, { follow, pages: allThere }),
    title('所有玩法\n都开放啦！', { ...next, x: 40, width: 300 }, { size: 40, align: 'left', follow, pages: allThere }),
  ],
};

export const parkTargetsState: ScreenState = {
  'ParkMissionCom/banner': img(functionBanner('knockEgg')),
  'ParkMissionCom/funcTxt': '7级解锁',
  'ParkMissionCom/list': [
    shownRow({
      title: '挖掘次数',
      goal: 'dig',
      done: [5, 5],
      desc: '一共挖掘5次。',
      reward: [2, '12'],
      state: '未领取',
    }),
    shownRow({
      title: '售票厅等级',
      goal: 'lobby',
      done: [1, 2],
      desc: '把售票厅升到2级。',
      reward: [11, '4'],
      state: '未完成',
    }),
    shownRow({
      title: '围栏等级',
      goal: 'habitat',
      done: [3, 5],
      desc: '把露珠沃恩的围栏升到5级。',
      reward: [2, '14'],
      state: '未完成',
    }),
    shownRow({
      title: '沃恩种类',
      goal: 'species',
      done: [2, 2],
      desc: '让2种沃恩住进公园。',
      reward: [11, '4'],
      state: '已完成',
    }),
  ],
};
