import { stonePicture } from '../../art/digging/stones';
import type { ComponentDef } from '../../format/screen';
import { fossilPicture, itemPicture, ui } from '../../names';
import {
  type Box,
  button,
  heading,
  image,
  itemCell,
  line,
  litList,
  note,
  on,
  paragraph,
  picture,
  popup,
  rulesPopup,
  screenWidth,
  title,
  videoButton,
} from '../pieces/index';
import type { ScreenStates } from '../states';

const width = 656;
const left = (screenWidth - width) / 2;

const finds: Box = { x: 26, y: 72, width: 604, height: 326 };

/** What the dig has brought. */
const result = popup({
  name: 'DigEndDlg',
  title: '挖掘收获',
  height: 600,
  close: false,
  controllers: [{ name: 'canContinue', pages: ['yes', 'no'] }],
  children: [
    ...litList('getList', ui('DigEndCell'), finds, {
      flow: 'wrap-row',
      gap: [12, 12],
      align: 'center',
      valign: 'middle',
      ground: 'stage_opened',
    }),
    image('pill_dark', { x: 218, y: 412, width: 220, height: 48 }),
    image(
      itemPicture(13),
      { x: 232, y: 411, width: 48, height: 48 },
      { follow: [{ y: 'middle' }, { to: 'title', x: 'letters' }] },
    ),
    title(
      '0/0',
      { x: 284, y: 412, width: 144, height: 46 },
      { name: 'title', face: 'number', size: 28, outline: undefined },
    ),
    button(
      'returnBtn',
      '回公园',
      'leaf',
      { x: 40, y: 474, width: 270, height: 96 },
      { pages: [{ controller: 'canContinue', set: { no: { x: left + 193 }, default: { x: left + 40 } } }] },
    ),
    button(
      'continueBtn',
      '再挖一次',
      'amber',
      { x: 346, y: 474, width: 270, height: 96 },
      { pages: on('canContinue', 'yes') },
    ),
  ],
});

const payment = { x: 178, y: 372, width: 300, height: 96 };

const chisels = popup({
  name: 'GetChiselDlg',
  title: '补充凿子',
  height: 506,
  children: [
    image('well_soil', { x: 26, y: 62, width: 604, height: 196 }),
    ...[0, 1, 2].flatMap((i) => [
      image(stonePicture(i + 1, 'cracked'), { x: 88 + i * 164, y: 86, width: 158, height: 145 }),
      image('chisel', { x: 106 + i * 164, y: 96, width: 120, height: 120 }),
    ]),
    line('每次补满3把凿子', { x: 40, y: 272, width: 576, height: 44 }, { size: 30, align: 'center' }),
    note('', { x: 40, y: 316, width: 576, height: 40 }, { name: 'des', align: 'center', fit: 'shrink' }),
    videoButton('videoBtn', '获得凿子', payment),
    button('freeBtn', '免费领取', 'leaf', payment),
  ],
});

const newItem = popup({
  name: 'DigNewItemDlg',
  title: '新发现',
  height: 440,
  children: [
    image('rays', { x: 198, y: 40, width: 260, height: 260 }),
    picture('icon', { x: 258, y: 100, width: 140, height: 140 }),
    heading('', { x: 60, y: 268, width: 536, height: 50 }, { name: 'name', size: 36, align: 'center', fit: 'shrink' }),
    paragraph('', { x: 50, y: 328, width: 556, height: 76 }, { name: 'desc', size: 26, align: 'center' }),
  ],
});

const bombRules = rulesPopup('BoomRuleDlg', '炸药说明', 'guide', [
  '把炸药拖到没有石头的格子上，\n松手就会爆炸。',
  '它会炸碎上下左右的石头，\n不会伤到下面的化石。',
  '每次挖掘只能用一个炸药。\n用完了，可以去商店买。',
]);

export const digPopupComponents: ComponentDef[] = [
  itemCell('DigEndCell', { icon: 'loader', ground: 'cell_reward', size: 152, edge: 12 }),
  result,
  chisels,
  newItem,
  bombRules,
];

export const digPopupStates: ScreenStates = {
  DigEndDlg: {
    getList: [ui(fossilPicture(20011, 'whole')), ui(fossilPicture(20012, 'whole')), ui(itemPicture(12))].map(
      (loader) => ({
        loader,
      }),
    ),
    title: '4/30',
  },
  GetChiselDlg: { des: '购买1次可领取2次工具', freeBtn: false },
  DigNewItemDlg: { icon: ui(itemPicture(12)), name: '邀请函', desc: '用它可以邀请一位探索者，带回更多宝贝。' },
};
