import type { ChildDef, ComponentDef } from '../../format/screen';
import { areaPicture, habitatsOfArea, img, ui, vornPicture } from '../../names';
import {
  button,
  component,
  framedList,
  heading,
  image,
  line,
  on,
  picture,
  popup,
  redDot,
  title,
} from '../pieces/index';
import type { ScreenState, ScreenStates } from '../states';

/** A species of an area: its head, its name, and an arrow when two can be merged. The whole cell leads there. */
const species: ComponentDef = {
  name: 'NavigatorVorn',
  kind: 'button',
  width: 112,
  height: 132,
  children: [
    image('medallion', { x: 10, y: 4, width: 92, height: 92 }),
    picture('n0', { x: 14, y: 6, width: 84, height: 84 }),
    line('', { x: 0, y: 96, width: 112, height: 34 }, { name: 'n2', size: 23, align: 'center', fit: 'shrink' }),
    image('arrow_up', { x: 78, y: 2, width: 34, height: 38 }, { name: 'arrow', visible: false }),
  ],
};

const locked = on('isUnlock', 0);
const open = on('isUnlock', 1);

const area: ComponentDef = {
  name: 'NavigatorArea',
  width: 584,
  height: 414,
  controllers: [{ name: 'isUnlock', pages: ['locked', 'open'], page: 1 }],
  children: [
    image('card', { x: 0, y: 200, width: 584, height: 214 }),
    { type: 'loader', name: 'bg', fit: 'stretch', x: 0, y: 0, width: 584, height: 270 },
    {
      type: 'graph',
      shape: 'rect',
      fill: '#4A2A3899',
      corner: 26,
      x: 0,
      y: 0,
      width: 584,
      height: 270,
      pages: locked,
    },
    image('pill_dark', { x: 14, y: 14, width: 166, height: 50 }),
    title('', { x: 24, y: 12, width: 146, height: 50 }, { name: 'name', size: 32, outline: undefined, fit: 'shrink' }),
    button('n12', '前往', 'lagoon', { x: 412, y: 12, width: 160, height: 84 }, { pages: open }),
    image('lock', { x: 246, y: 84, width: 92, height: 92 }, { pages: locked }),
    heading(
      '',
      { x: 20, y: 304, width: 544, height: 60 },
      { name: 'condition', size: 30, align: 'center', fit: 'shrink', pages: locked },
    ),
    ...Array.from(
      { length: habitatsOfArea },
      (_, i): ChildDef => component('NavigatorVorn', { name: `vorn${i + 1}`, x: 6 + i * 115, y: 274, pages: open }),
    ),
    redDot('reminder', 568, 18),
  ],
};

const navigator = popup({
  name: 'ParkNavigateDlg',
  title: '公园导航',
  height: 1040,
  fits: 'list',
  children: framedList(
    'list',
    ui('NavigatorArea'),
    { x: 26, y: 66, width: 604, height: 930 },
    { follow: [{ y: 'stretch' }], gap: [0, 14] },
  ),
});

export const navigatorComponents: ComponentDef[] = [species, area, navigator];

const lives = (n: number, id: number, name: string, canMerge = false): ScreenState => ({
  [`vorn${n}/n0`]: ui(vornPicture(id, 3, 'head')),
  [`vorn${n}/n2`]: name,
  [`vorn${n}/arrow`]: canMerge,
});

export const navigatorStates: ScreenStates = {
  ParkNavigateDlg: {
    list: [
      {
        name: '大门广场',
        bg: img(areaPicture('meadow')),
        reminder: true,
        ...lives(1, 1, '嫩叶沃恩', true),
        ...lives(2, 2, '石角沃恩'),
        ...lives(3, 3, '短尾沃恩', true),
        ...lives(4, 4, '长颈沃恩'),
        ...lives(5, 5, '甲背沃恩'),
      },
      {
        name: '沙漠区',
        bg: img(areaPicture('desert')),
        reminder: false,
        ...lives(1, 6, '快爪沃恩'),
        ...lives(2, 7, '？'),
        vorn3: false,
        vorn4: false,
        vorn5: false,
      },
      {
        name: '雪原区',
        bg: img(areaPicture('snow')),
        reminder: false,
        isUnlock: 0,
        condition: '解锁条件：拥有10种沃恩',
      },
    ],
  },
};
