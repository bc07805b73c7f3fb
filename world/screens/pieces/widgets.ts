import type { ChildDef, ComponentDef, TrackDef, TransitionDef } from '../../format/screen';
import { itemPicture, ui } from '../../names';
import { buttonIcon, makeButton } from './buttons';
import { picture } from './cells';
import { component } from './component';
import { image } from './frames';
import { on } from './looks';
import { track } from './motion';
import { brightFigure, line, type More, title, typing } from './texts';

/** An empty place to which code adds effects, figures or other children; only x and y count. */
export const anchor = (name: string, x: number, y: number, more: More = {}): ChildDef =>
  component('anchor', { name, x, y, width: 1, height: 1, ...more });

/** Hit points over a fighter, 132 x 34. Code fills "topBar" at once and "bar" slowly, by fraction. */
export function lifeBar(name: string, side: 'friend' | 'enemy'): ComponentDef {
  const inner = { x: 15, y: 10, width: 110, height: 14 };
  return {
    name,
    kind: 'progress',
    width: 132,
    height: 34,
    opaque: false,
    children: [
      image('life_trough', { x: 8, y: 5, width: 124, height: 24 }),
      image('life_slow', inner, { name: 'bar', fill: { method: 'right', amount: 1 } }),
      image(`life_${side}`, inner, { name: 'topBar', fill: { method: 'right', amount: 1 } }),
      picture('typeIcon', { x: 0, y: 0, width: 34, height: 34 }),
    ],
  };
}

/** How full a building's till is; pressing it takes the coins. */
export function incomeBar(name: string, behind: ChildDef[] = []): ComponentDef {
  return {
    name,
    kind: 'button',
    width: 214,
    height: 72,
    controllers: [{ name: 'isMax', pages: ['normal', 'full'] }],
    children: [
      ...behind,
      image('income_trough', { x: 20, y: 15, width: 194, height: 42 }),
      // It begins where the coin ends: the first coins are seen.
      image(
        'income_fill',
        { x: 54, y: 21, width: 152, height: 30 },
        { name: 'bar', fill: { method: 'right', amount: 0.6 } },
      ),
      image('income_full', { x: 30, y: 21, width: 176, height: 30 }, { pages: on('isMax', 'full') }),
      title('收取', { x: 56, y: 12, width: 140, height: 44 }, { size: 26, pages: on('isMax', 'full') }),
      {
        ...buttonIcon({ x: 0, y: 8, width: 56, height: 56 }),
        url: ui(itemPicture(1)),
        follow: undefined,
        pages: undefined,
      } as ChildDef,
    ],
  };
}

/** What rises from a building when its coins are taken: shows, climbs and is gone again. */
function incomeFlyer(): ComponentDef {
  const climb = (child: string, from: number): TrackDef[] => [
    track(child, 'y', [0, from, 'quadOut'], [0.8, from - 70]),
    track(child, 'alpha', [0, 1, 'hold'], [0.55, 1, 'linear'], [0.8, 0]),
  ];
  return {
    name: 'IncomeFlyer',
    width: 200,
    height: 60,
    opaque: false,
    children: [
      picture('icon', { x: 0, y: 4, width: 52, height: 52 }, { url: ui(itemPicture(1)), alpha: 0 }),
      brightFigure(
        '+120',
        { x: 56, y: 0, width: 144, height: 60 },
        { name: 'text', size: 36, align: 'left', colour: '#FFE08A', alpha: 0, touchable: false },
      ),
    ],
    transitions: [{ name: 'moneyFly', tracks: [...climb('icon', 4), ...climb('text', 0)] }],
  };
}

/** Whatever has given up its coins ducks, and springs back; its pivot lies at its foot. */
export const emptied: TransitionDef = {
  name: 'emptied',
  tracks: [
    track(undefined, 'scaleX', [0, 1, 'sineInOut'], [0.07, 1.035, 'sineInOut'], [0.2, 0.979, 'sineInOut'], [0.34, 1]),
    track(undefined, 'scaleY', [0, 1, 'sineInOut'], [0.07, 0.93, 'sineInOut'], [0.2, 1.042, 'sineInOut'], [0.34, 1]),
  ],
};

export const widgetComponents: ComponentDef[] = [
  { name: 'anchor', width: 1, height: 1, opaque: false, children: [] },
  incomeBar('IncomeBar'),
  incomeFlyer(),
  makeButton('CommonButton', 'lagoon', { width: 200, height: 80 }),
  {
    name: 'InputRow',
    width: 600,
    height: 80,
    children: [
      line('名称', { x: 0, y: 0, width: 150, height: 80 }, { name: 'itemName' }),
      image('field', { x: 156, y: 6, width: 270, height: 68 }),
      typing('inputText', '', { x: 174, y: 6, width: 236, height: 68 }),
      component('CommonButton', { name: 'button', title: '确定', x: 440, y: 0, width: 160, height: 80 }),
    ],
  },
];
