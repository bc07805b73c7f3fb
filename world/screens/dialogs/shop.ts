import { buttonTones } from '../../art/draw/colour';
import type { ComponentDef } from '../../format/screen';
import { img, itemLargePicture, itemPicture, ui } from '../../names';
import {
  brightFigure,
  buttonFace,
  component,
  framedList,
  heading,
  image,
  makeButton,
  on,
  picture,
  popup,
  sinks,
} from '../pieces/index';
import type { ScreenState, ScreenStates } from '../states';

const buy = on('c1', 'buy');
const [width, height] = [172, 80];
const { amber, teal, stone } = buttonTones;

/** Amber for what costs something, teal for what a video or a share pays. */
const buyButton = makeButton('ShopBuyButton', 'amber', {
  width,
  height,
  title: null,
  controllers: [
    { name: 'c1', pages: ['buy', 'cd'] },
    { name: 'way', pages: ['item', 'video'] },
  ],
  children: [
    ...buttonFace('button_teal', width, height).map((face) => ({
      ...face,
      pages: [...face.pages!, { controller: 'way', show: ['video'] }],
    })),
    // Icon and price are one group in the middle.
    picture(
      'costIcon',
      { x: 6, y: 13, width: 48, height: 48 },
      { follow: [{ to: 'costNum', x: 'letters' }], pages: [sinks(13), ...buy] },
    ),
    brightFigure(
      '',
      { x: 58, y: 12, width: 106, height: 48 },
      {
        name: 'costNum',
        size: 32,
        outline: amber.text,
        fit: 'shrink',
        pages: [sinks(12), ...buy, { controller: 'way', set: { video: { outline: teal.text } } }],
      },
    ),
    brightFigure(
      '',
      { x: 12, y: 12, width: 148, height: 48 },
      {
        name: 'cd',
        size: 27,
        outline: amber.text,
        fit: 'shrink',
        pages: [
          sinks(12),
          { controller: 'c1', show: ['cd'] },
          // It tells the time only while nothing can be bought, and "free" while something can.
          { controller: 'button', set: { disabled: { outline: stone.text } } },
        ],
      },
    ),
  ],
});

const offer: ComponentDef = {
  name: 'ShopCell',
  width: 190,
  height: 268,
  children: [
    image('card', { x: 0, y: 0, width: 190, height: 268 }),
    heading('', { x: 8, y: 10, width: 174, height: 40 }, { name: 'title', size: 28, align: 'center', fit: 'shrink' }),
    image('cell_reward', { x: 32, y: 50, width: 126, height: 126 }),
    picture('icon', { x: 49, y: 58, width: 92, height: 92 }),
    brightFigure('', { x: 24, y: 132, width: 142, height: 40 }, { name: 'num', size: 30, fit: 'shrink' }),
    component('ShopBuyButton', { name: 'buyBtn', x: 9, y: 178 }),
  ],
};

const shop = popup({
  name: 'ShopDlg',
  title: '公园商店',
  company: 'shopkeeper',
  height: 1040,
  fits: 'list',
  children: framedList(
    'list',
    ui('ShopCell'),
    { x: 22, y: 66, width: 612, height: 930 },
    { deep: true, follow: [{ y: 'stretch' }], flow: 'wrap-row', align: 'left', gap: [10, 12] },
  ),
});

export const shopComponents: ComponentDef[] = [buyButton, offer, shop];

const sold = (title: string, item: number, num: string, cost: string): ScreenState => ({
  title,
  icon: img(itemLargePicture(item)),
  num,
  'buyBtn/costIcon': ui(cost === '免费' ? 'icon_video' : itemPicture(2)),
  'buyBtn/costNum': cost,
  'buyBtn/way': cost === '免费' ? 'video' : 'item',
});

export const shopStates: ScreenStates = {
  ShopDlg: {
    list: [
      sold('钱袋', 11, '12K', '免费'),
      sold('一小堆金币', 1, '5000', '20'),
      sold('一大堆金币', 1, '50000', '100'),
      sold('钻石', 2, '10', '免费'),
      { ...sold('体力', 13, '10', '免费'), 'buyBtn/c1': 'cd', 'buyBtn/cd': '4分32秒', 'buyBtn/button': 'disabled' },
      sold('满满的体力', 13, '20', '20'),
      sold('钓鱼券', 5, '1', '30'),
      sold('钓鱼券套票', 5, '5', '120'),
      sold('邀请函', 12, '1', '30'),
      sold('藏品礼包', 16, '1', '50'),
      sold('沃恩礼包', 15, '1', '80'),
      sold('炸药', 4, '1', '10'),
    ],
  },
};
