/*
 * Describes the relic shelf: a card for one relic, a page whose scrolling list repeats that card,
 * and values to fill the list with. The list finds its cell by the card's name, so both components
 * are exported together. Each entry's keys are names of the card's children or controllers, and
 * renaming one there means renaming it in the entries too.
 */
import type { ChildDef, ComponentDef } from '../../format/screen';
import { img, itemLargePicture, ui } from '../../names';
import {
  bar,
  brightFigure,
  button,
  heading,
  image,
  note,
  on,
  page,
  pageTop,
  picture,
  screenHeight,
  screenWidth,
} from '../pieces/index';
import type { ScreenState, ScreenStates } from '../states';

const width = 330;
/**
 * Leaves 14 free on both sides of the card: 14 + 302 + 14 = 330.
 */
const showcase = { x: 14, y: 12, width: width - 28, height: 158 };
const onPage = (page: string) => ({ pages: on('c1', page) });

/** The better the relic, the finer the cloth on which it lies. */
const cloths: ChildDef[] = ['cell', 'cell_quality_2', 'cell_quality_3', 'cell_quality_4', 'cell_quality_5'].map(
  (name, quality) => image(name, showcase, { pages: on('qltyCtrl', quality) }),
);

/**
 * The upgrade button and the progress bar lie over the same stretch of the card, so `c1` shows one
 * of them at a time. It starts at page 1, the bar, which is why entries without `c1` need not ask
 * for it. The five pages of `qltyCtrl` stand in the same order as the five cloths, which are tied
 * to them by index.
 */
const card: ComponentDef = {
  name: 'CollectionCard',
  width,
  height: 338,
  controllers: [
    { name: 'c1', pages: ['showUpgradeBtn', 'showProgress'], page: 1 },
    { name: 'qltyCtrl', pages: ['plain', 'fine', 'rare', 'precious', 'royal'] },
  ],
  children: [
    image('card', { x: 0, y: 0, width, height: 338 }),
    ...cloths,
    picture('icon', { x: width / 2 - 64, y: 24, width: 128, height: 128 }),
    brightFigure('', { x: 28, y: 22, width: 92, height: 40 }, { name: 'lvTxt', align: 'left', size: 30 }),
    image('sparkle', { x: width - 74, y: 22, width: 48, height: 48 }, { name: 'new' }),
    heading(
      '',
      { x: 16, y: 171, width: width - 32, height: 40 },
      { name: 'title', size: 30, align: 'center', fit: 'shrink' },
    ),
    note('', { x: 12, y: 207, width: width - 24, height: 34 }, { name: 'desc', align: 'center', fit: 'shrink' }),
    button('upgradeBtn', '', 'amber', { x: 50, y: 243, width: width - 100, height: 78 }, onPage('showUpgradeBtn')),
    bar('progress', 'teal', { x: 40, y: 266, width: width - 80, height: 42 }, onPage('showProgress')),
  ],
};

/**
 * The list begins 10 above `pageTop` and is 10 higher in return, so it ends exactly at the bottom
 * of the screen; change both together.
 */
const collection = page({
  name: 'CollectionDlg',
  title: '藏品架',
  children: [
    {
      type: 'list',
      name: 'list',
      cell: ui('CollectionCard'),
      x: 20,
      y: pageTop - 10,
      width: screenWidth - 40,
      height: screenHeight - pageTop + 10,
      flow: 'wrap-row',
      align: 'left',
      gap: [20, 16],
      scroll: { direction: 'vertical' },
      follow: [{ y: 'stretch' }],
    },
  ],
});

export const collectionComponents: ComponentDef[] = [card, collection];

/**
 * `more` is spread last, so an entry can override `new`, as the bell with 404 does.
 */
const shown = (id: number, title: string, desc: string, more: ScreenState): ScreenState => ({
  icon: img(itemLargePicture(id)),
  title,
  desc,
  new: false,
  ...more,
});

/**
 * Pages count from 0: `qltyCtrl: 3` is 'precious' and lays the relic on 'cell_quality_4'.
 */
export const collectionStates: ScreenStates = {
  CollectionDlg: {
    list: [
      shown(401, '旧合成炉', '合成沃恩的花费 -7%', { lvTxt: 'LV.3', qltyCtrl: 1, progress: [3, 7] }),
      shown(402, '考古铲', '挖到藏品的机会 +2%', { lvTxt: 'LV.1', c1: 'showUpgradeBtn', upgradeBtn: '升  级' }),
      shown(403, '大钱柜', '围栏能存的金币 +16%', {
        lvTxt: 'LV.5',
        qltyCtrl: 3,
        c1: 'showUpgradeBtn',
        upgradeBtn: '已满级',
      }),
      shown(404, '铜铃铛', '售票厅收入上限 +2%', { c1: 'showUpgradeBtn', upgradeBtn: '激  活', new: true }),
      shown(405, '许愿币', '开心游客的金币 +2%', { progress: [0, 1] }),
      shown(406, '老招牌', '商店能存的金币 +2%', { progress: [0, 1] }),
    ],
  },
};
