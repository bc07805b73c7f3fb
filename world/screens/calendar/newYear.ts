import type { ComponentDef } from '../../format/screen';
import { itemPicture, ui, vornPicture } from '../../names';
import {
  button,
  component,
  countCell,
  framedList,
  image,
  itemCell,
  line,
  note,
  popup,
  rowGround,
} from '../pieces/index';
import type { ScreenState } from '../states';

const row = { width: 584, height: 136 };

/** A prize, and what it takes. */
const exchange: ComponentDef = {
  name: 'NewYearPrize',
  ...row,
  children: [
    ...rowGround(row.width, row.height),
    component('NewYearCell', { name: 'rewardCell', x: 10, y: 10 }),
    {
      type: 'list',
      name: 'costList',
      cell: ui('NewYearCost'),
      x: 142,
      y: 20,
      width: 270,
      height: 52,
      flow: 'row',
      gap: [10, 0],
    },
    note('', { x: 142, y: 82, width: 260, height: 36 }, { name: 'restTime' }),
    button('getBtn', '兑换', 'leaf', { x: 420, y: 26, width: 152, height: 84 }),
  ],
};

const lantern = (x: number) => image('item_301', { x, y: 62, width: 76, height: 76 });
const words = { x: 110, width: 436, height: 40 };

const newYear = popup({
  name: 'NewYearDlg',
  title: '新年兑换',
  height: 880,
  children: [
    lantern(32),
    lantern(548),
    line('', { ...words, y: 64 }, { name: 'restTime', align: 'center', fit: 'shrink' }),
    note('派探索队出门，就能带回灯笼和福字。', { ...words, y: 102 }, { name: 'tip', align: 'center', fit: 'shrink' }),
    line('', { ...words, y: 82 }, { name: 'entryRestTime', align: 'center', fit: 'shrink', visible: false }),
    ...framedList('rewardList', ui('NewYearPrize'), { x: 26, y: 152, width: 604, height: 688 }, { gap: [0, 8] }),
  ],
});

export const newYearComponents: ComponentDef[] = [
  itemCell('NewYearCell', { icon: 'icon', number: 'num', size: 116 }),
  countCell('NewYearCost', { icon: 'icon', number: 'num' }),
  exchange,
  newYear,
];

const prize = (icon: string, num: string, costs: [item: number, words: string][], rest: number): ScreenState => ({
  'rewardCell/icon': ui(icon),
  'rewardCell/num': num,
  costList: costs.map(([item, words]) => ({ icon: ui(itemPicture(item)), num: words })),
  restTime: `剩余次数：${rest}次`,
});

export const newYearState: ScreenState = {
  restTime: '活动剩余时间：70天14时29分',
  rewardList: [
    prize(itemPicture(11), '12K', [[301, '3/2']], 20),
    prize(
      itemPicture(2),
      '20',
      [
        [301, '3/2'],
        [302, '1/2'],
      ],
      10,
    ),
    prize(itemPicture(5), '2', [[302, '1/3']], 10),
    prize(
      itemPicture(16),
      '1',
      [
        [301, '3/4'],
        [302, '1/4'],
      ],
      5,
    ),
    prize(
      vornPicture(104, 1, 'head'),
      '1',
      [
        [301, '3/20'],
        [302, '1/20'],
      ],
      1,
    ),
  ],
};
