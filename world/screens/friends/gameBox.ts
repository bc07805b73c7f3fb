import type { ComponentDef } from '../../format/screen';
import { ui } from '../../names';
import { component, framedList, image, line, popup } from '../pieces/index';
import type { ScreenStates } from '../states';

/** Badges and pictures go into the root. */
const cell: ComponentDef[] = [
  { name: 'GameBoxIcon', width: 140, height: 140, children: [] },
  {
    name: 'GameBoxCell',
    width: 180,
    height: 190,
    children: [
      component('GameBoxIcon', { name: 'iconRoot', x: 20, y: 0 }),
      line('', { x: 0, y: 146, width: 180, height: 40 }, { name: 'name', align: 'center', fit: 'shrink' }),
    ],
  },
];

const games: ComponentDef = {
  name: 'GameBoxList',
  width: 604,
  height: 700,
  children: [
    ...framedList(
      'list',
      ui('GameBoxCell'),
      { x: 0, y: 0, width: 604, height: 700 },
      { deep: true, flow: 'wrap-row', align: 'left' },
    ),
    // Until somebody has other games to show.
    image('func_myMiniGame', { x: 222, y: 200, width: 160, height: 160 }, { name: 'noGame', alpha: 0.7 }),
    line(
      '这里还空空的，过两天再来看看吧。',
      { x: 40, y: 380, width: 524, height: 48 },
      { name: 'noGameText', align: 'center', size: 26 },
    ),
  ],
};

const box = (name: string): ComponentDef =>
  popup({
    name,
    title: '更多游戏',
    height: 810,
    children: [component('GameBoxList', { name: 'gamelist', x: 26, y: 66 })],
  });

export const gameBoxComponents: ComponentDef[] = [...cell, games, box('GameBoxDlg'), box('GameBoxDlg2')];

const shown = [{ name: '沃恩乐园' }];
export const gameBoxStates: ScreenStates = {
  GameBoxDlg: { 'gamelist/list': shown, 'gamelist/noGame': false, 'gamelist/noGameText': false },
  GameBoxDlg2: {},
};
