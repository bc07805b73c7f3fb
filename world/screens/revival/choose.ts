import type { ChildDef, ComponentDef } from '../../format/screen';
import { img, ui, vornPicture } from '../../names';
import {
  brightFigure,
  component,
  framedList,
  heading,
  image,
  note,
  on,
  picture,
  popup,
  redDot,
  stretch,
  tabs,
  title,
  touchArea,
} from '../pieces/index';
import type { ScreenStates } from '../states';

const cellSize = { width: 186, height: 232 };
const barSize = { width: 150, height: 30 };
const whole = { x: 0, y: 0, ...cellSize };

const fill = (colour: string): ChildDef =>
  image(
    `bar_${colour}_thin`,
    { x: 6, y: 6, width: barSize.width - 12, height: barSize.height - 12 },
    { name: 'fill', follow: stretch },
  );

/** What is set in and what is in the bag, ahead of what is set in. */
const collectionBar: ComponentDef = {
  name: 'RevivalCollected',
  kind: 'progress',
  ...barSize,
  children: [fill('leaf')],
};
const insetBar: ComponentDef = {
  name: 'RevivalInset',
  kind: 'progress',
  ...barSize,
  children: [
    image('bar_trough_thin', { x: 0, y: 0, ...barSize }),
    component('RevivalCollected', { name: 'collection', x: 0, y: 0, ...barSize }),
    fill('amber'),
  ],
};

const content: ComponentDef = {
  name: 'RevivalContent',
  ...cellSize,
  opaque: false,
  children: [
    picture('icon', { x: 28, y: 10, width: 130, height: 130 }),
    heading('', { x: 8, y: 140, width: 170, height: 38 }, { name: 'name', size: 28, align: 'center', fit: 'shrink' }),
    component('RevivalInset', { name: 'inset', x: 18, y: 182, ...barSize }),
    brightFigure('', { x: 18, y: 180, ...barSize }, { name: 'count', size: 24, fit: 'shrink', touchable: false }),
    redDot('Reminder', cellSize.width - 14, 16, { visible: false }),
  ],
};

const cell: ComponentDef = {
  name: 'RevivalCell',
  ...cellSize,
  controllers: [
    { name: 'ctrl', pages: ['解锁', '沃恩未解锁', '矿层未解锁'], page: 2 },
    { name: 'spVorn', pages: ['no', 'yes'] },
  ],
  children: [
    image('cell', whole, { pages: on('spVorn', 'no') }),
    image('cell_quality_4', whole, { pages: on('spVorn', 'yes') }),
    image('cell_locked', whole, { pages: on('ctrl', '矿层未解锁') }),
    // Whose bones they may be: only the outline is known.
    picture('shadow', { x: 23, y: 10, width: 140, height: 140 }, { pages: on('ctrl', '沃恩未解锁', '矿层未解锁') }),
    title('？', { x: 23, y: 24, width: 140, height: 110 }, { size: 72, pages: on('ctrl', '沃恩未解锁') }),
    image('lock', { x: 128, y: 6, width: 52, height: 52 }, { pages: on('ctrl', '矿层未解锁') }),
    note('尚未开放', { x: 8, y: 164, width: 170, height: 40 }, { align: 'center', pages: on('ctrl', '矿层未解锁') }),
    component('RevivalContent', { name: 'content', ...whole }),
    touchArea('clickBtn', whole),
  ],
};

const inside = { x: 26, y: 34, width: 604, height: 832 };

const dialog = popup({
  name: 'VornChooseDlg',
  title: '复活沃恩',
  height: 910,
  fits: 'list',
  tabs: true,
  controllers: [{ name: 'toggle', pages: ['left', 'right'] }],
  children: [
    ...tabs('toggle', [
      { name: 'leftToggle', words: '复活', page: 'left' },
      { name: 'rightToggle', words: '图鉴', page: 'right' },
    ]),
    ...framedList('list', ui('RevivalCell'), inside, {
      flow: 'wrap-row',
      align: 'left',
      gap: [12, 12],
      follow: [{ y: 'stretch' }],
      pages: on('toggle', 'left'),
    }),
    component('IllustrationBook', {
      name: 'illuCom',
      ...inside,
      follow: [{ y: 'stretch' }],
      pages: on('toggle', 'right'),
    }),
  ],
});

export const chooseComponents: ComponentDef[] = [collectionBar, insetBar, content, cell, dialog];

export const chooseStates: ScreenStates = {
  VornChooseDlg: {
    list: [
      {
        ctrl: '解锁',
        'content/icon': ui(vornPicture(1, 1, 'icon')),
        'content/name': '嫩叶沃恩',
        'content/count': '3/3',
        'content/inset': [30, 100],
        'content/inset/collection': [100, 100],
        'content/Reminder': true,
      },
      {
        ctrl: '沃恩未解锁',
        shadow: img(vornPicture(2, 1, 'dark')),
        'content/name': '？？？',
        'content/count': '2/4',
        'content/inset': [20, 100],
        'content/inset/collection': [60, 100],
      },
      { shadow: img(vornPicture(3, 1, 'dark')), 'content/inset': false },
    ],
  },
};
