import type { ChildDef, ComponentDef, PageLook } from '../../format/screen';
import { ui } from '../../names';
import {
  brightFigure,
  button,
  figure,
  heading,
  image,
  line,
  note,
  on,
  picture,
  popup,
  title,
  videoButton,
} from '../pieces/index';
import type { ScreenStates } from '../states';

/** The envelope that a vorn has brought. */
const packet = popup({
  name: 'RedPacketRewardDlg',
  title: '沃恩的红包',
  height: 636,
  close: false,
  children: [
    image('stage_sunny', { x: 26, y: 42, width: 604, height: 300 }),
    image('rays', { x: 178, y: 42, width: 300, height: 300 }, { alpha: 0.8 }),
    picture('', { x: 240, y: 62, width: 176, height: 176 }, { url: ui('red_packet_large') }),
    image('sparkle', { x: 196, y: 92, width: 44, height: 44 }),
    image('sparkle', { x: 420, y: 170, width: 36, height: 36 }),
    brightFigure('0', { x: 178, y: 238, width: 300, height: 62 }, { name: 'liquan', size: 50, fit: 'shrink' }),
    title('红包券', { x: 228, y: 296, width: 200, height: 38 }, { size: 28 }),
    line('我的红包券', { x: 56, y: 360, width: 170, height: 48 }),
    line(
      '',
      { x: 226, y: 360, width: 374, height: 48 },
      { name: 'liquanAll', size: 27, align: 'right', fit: 'shrink' },
    ),
    videoButton('advGetBtn', '收下红包', { x: 148, y: 420, width: 360, height: 100 }),
    button('abandonBtn', '不要了', 'coral', { x: 238, y: 532, width: 180, height: 72 }),
  ],
});

const gear = { width: 190, height: 168 };
const ifChosen = (page: '选中' | '未选中') => ({ pages: on('selectCtrl', page) });
const ifSpecial = { pages: on('specialCtrl', 'is') };

const gearCell: ComponentDef = {
  name: 'RedPacketGear',
  ...gear,
  controllers: [
    { name: 'specialCtrl', pages: ['is', 'not'], page: 1 },
    { name: 'selectCtrl', pages: ['选中', '未选中'], page: 1 },
  ],
  children: [
    image('cell', { x: 0, y: 0, ...gear }, ifChosen('未选中')),
    image('cell_on', { x: 0, y: 0, ...gear }, ifChosen('选中')),
    picture('', { x: 14, y: 44, width: 50, height: 50 }, { url: ui('red_packet') }),
    line('', { x: 62, y: 42, width: 112, height: 56 }, { name: 'rmb', size: 34, align: 'center', fit: 'shrink' }),
    note('', { x: 16, y: 102, width: 158, height: 40 }, { name: 'ticket', align: 'center', fit: 'shrink' }),
    image('pill_red', { x: 98, y: -6, width: 92, height: 38 }, ifSpecial),
    title('福利', { x: 98, y: -8, width: 92, height: 40 }, { size: 24, outline: undefined, ...ifSpecial }),
  ],
};

/** A single row of amounts leaves out the height of the second. */
const secondRow = gear.height + 12;
const withoutSecondRow = ({ name, y, height = 0 }: ChildDef): PageLook[] | undefined => {
  if (name === 'panel')
    return [{ controller: 'ctrl', set: { '1行': { height: height - secondRow }, '2行': { height } } }];
  return name === 'getBtn' ? [{ controller: 'ctrl', set: { '1行': { y: y - secondRow }, '2行': { y } } }] : undefined;
};

const withdraw = popup({
  name: 'RedPacketGetDlg',
  title: '红包提现',
  height: 604 + secondRow,
  controllers: [{ name: 'ctrl', pages: ['1行', '2行'] }],
  children: [
    image('card', { x: 26, y: 56, width: 604, height: 150 }),
    picture('', { x: 48, y: 74, width: 108, height: 108 }, { url: ui('red_packet_large') }),
    line('红包券', { x: 176, y: 74, width: 130, height: 52 }),
    figure('0', { x: 306, y: 74, width: 300, height: 52 }, { name: 'ticket', size: 36, align: 'right', fit: 'shrink' }),
    line('折合现金（元）', { x: 176, y: 132, width: 200, height: 52 }),
    figure('0', { x: 376, y: 132, width: 230, height: 52 }, { name: 'rmb', size: 36, align: 'right', fit: 'shrink' }),
    heading('选一个金额', { x: 36, y: 216, width: 300, height: 44 }, { size: 30 }),
    {
      type: 'list',
      name: 'list',
      cell: ui('RedPacketGear'),
      x: 31,
      y: 270,
      width: 594,
      height: gear.height + secondRow,
      flow: 'wrap-row',
      align: 'left',
      gap: [12, 12],
    },
    button('getBtn', '提现', 'amber', { x: 158, y: 456 + secondRow, width: 340, height: 100 }),
  ],
});
withdraw.children = withdraw.children.map((child) => ({ ...child, pages: withoutSecondRow(child) ?? child.pages }));

export const redPacketsComponents: ComponentDef[] = [packet, gearCell, withdraw];

export const redPacketsStates: ScreenStates = {
  RedPacketRewardDlg: { liquan: '500', liquanAll: '2500 ≈ 0.25元' },
  RedPacketGetDlg: {
    ticket: '12500',
    rmb: '1.25',
    list: [
      { rmb: '0.3元', ticket: '兑换:3000红包券', specialCtrl: 'is', selectCtrl: '选中' },
      { rmb: '1元', ticket: '兑换:10000红包券' },
      { rmb: '3元', ticket: '兑换:30000红包券' },
    ],
  },
};
