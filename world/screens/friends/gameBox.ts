import type { ComponentDef } from '../../format/screen';
import { ui } from '../../names';
import { framedList, line, popup } from '../pieces/index';
import type { ScreenStates } from '../states';

/** Badges and pictures go into the root. */
const cell: ComponentDef[] = [
  { name: 'GameBoxIcon', width: 140, height: 140, children: [] },
  {
    name: 'GameBoxCell',
    width: 180,
    height: 190,
    children: [
      { type: 'component', of: ui('GameBoxIcon'), name: 'iconRoot', x: 20, y: 0 },
      line('', { x: 0, y: 146, width: 180, height: 40 }, { name: 'name', align: 'center', fit: 'shrink' }),
    ],
  },
];

const games: ComponentDef = {
  name: 'GameBoxList',
  width: 604,
  height: 700,
  children: framedList(
    'list',
    ui('GameBoxCell'),
    { x: 0, y: 0, width: 604, height: 700 },
    { flow: 'wrap-row', align: 'left' },
  ),
};

const box = (name: string): ComponentDef =>
  popup({
    name,
    title: '更多游戏',
    height: 810,
    children: [{ type: 'component', of: ui('GameBoxList'), name: 'gamelist', x: 26, y: 66 }],
  });

export const gameBoxComponents: ComponentDef[] = [...cell, games, box('GameBoxDlg'), box('GameBoxDlg2')];

const shown = [{ name: '沃恩乐园' }];
export const gameBoxStates: ScreenStates = {
  GameBoxDlg: { 'gamelist/list': shown },
  GameBoxDlg2: { 'gamelist/list': shown },
};
