import type { ChildDef, ComponentDef } from '../../format/screen';
import { itemPicture, ui } from '../../names';
import {
  button,
  component,
  framedList,
  heading,
  image,
  itemCell,
  line,
  note,
  on,
  paragraph,
  popup,
  rowGround,
} from '../pieces/index';
import type { ScreenStates } from '../states';

const row = { width: 584, height: 112 };

/** Pressed anywhere, it opens its mail. */
const mailRow: ComponentDef = {
  name: 'MailRow',
  kind: 'button',
  ...row,
  pivot: [0.5, 0.5],
  controllers: [{ name: 'gain', pages: ['new', 'gained'] }],
  children: [
    ...rowGround(row.width, row.height, { controller: 'gain', pages: { card: ['new'], card_grey: ['gained'] } }),
    image('icon_mail', { x: 22, y: 22, width: 68, height: 68 }, { pages: on('gain', 0) }),
    image('icon_mail_open', { x: 22, y: 20, width: 68, height: 68 }, { pages: on('gain', 1) }),
    heading('', { x: 112, y: 12, width: 400, height: 46 }, { name: 'title', size: 30, fit: 'shrink' }),
    note('', { x: 112, y: 62, width: 400, height: 34 }, { name: 'time' }),
    image('chevron_right', { x: 536, y: 38, width: 26, height: 34 }),
  ],
};

const mailbox = popup({
  name: 'MailDlg',
  title: '邮箱',
  company: 'sleeper',
  height: 800,
  children: [
    ...framedList('list', ui('MailRow'), { x: 26, y: 66, width: 604, height: 600 }, { deep: true, gap: [0, 8] }),
    image('icon_mail_open', { x: 248, y: 130, width: 160, height: 160 }, { name: 'noMail', alpha: 0.7 }),
    line(
      '信箱空空的，过两天再来看看吧。',
      { x: 66, y: 306, width: 524, height: 48 },
      { name: 'noMailText', align: 'center', size: 26 },
    ),
    button('deleteBtn', '删除已领', 'coral', { x: 28, y: 680, width: 290, height: 88 }),
    button('getBtn', '全部领取', 'leaf', { x: 338, y: 680, width: 290, height: 88 }),
  ],
});

/** A long letter scrolls. */
const letterText: ComponentDef = {
  name: 'LetterText',
  kind: 'label',
  width: 556,
  height: 428,
  overflow: 'scroll',
  scroll: { direction: 'vertical' },
  children: [
    paragraph(
      '',
      { x: 0, y: 0, width: 556, height: 40 },
      { name: 'title', size: 26, leading: 10, fit: 'height', touchable: false },
    ),
  ],
};

const slots = 4;
const slot = 132;

/** A letter on paper, with what lies in it below. */
const letter = popup({
  name: 'MailDetailDlg',
  titleName: 'title',
  height: 820,
  children: [
    image('field', { x: 26, y: 66, width: 604, height: 460 }),
    component('LetterText', { name: 'content', x: 50, y: 82 }),
    ...Array.from(
      { length: slots },
      (_, i): ChildDef => component('MailReward', { name: `Reward${i + 1}`, x: 46 + i * (slot + 12), y: 542 }),
    ),
    button('Button_Gain', '领取', 'leaf', { x: 188, y: 690, width: 280, height: 96 }),
    button('Button_Delete', '删除', 'coral', { x: 188, y: 690, width: 280, height: 96 }, { visible: false }),
  ],
});

export const mailComponents: ComponentDef[] = [
  mailRow,
  mailbox,
  itemCell('MailReward', { icon: 'icon', number: 'numTxt', size: slot }),
  letterText,
  letter,
];

export const mailStates: ScreenStates = {
  MailDlg: {
    noMail: false,
    noMailText: false,
    list: [
      { gain: 'new', title: '欢迎来到沃恩乐园', time: '2026.12.25 09:30:00' },
      { gain: 'new', title: '礼包码奖励', time: '2026.12.24 20:15:42' },
      { gain: 'gained', title: '给园长的第一封信', time: '2026.12.20 08:00:00' },
    ],
  },
  MailDetailDlg: {
    title: '欢迎来到沃恩乐园',
    content: '园长你好！\n\n地下还睡着许多小家伙，这点钻石给你买第一把好凿子。',
    'Reward1/icon': ui(itemPicture(2)),
    'Reward1/numTxt': '50',
    'Reward2/icon': ui(itemPicture(1)),
    'Reward2/numTxt': '12K',
    'Reward3/icon': ui(itemPicture(5)),
    'Reward3/numTxt': '1',
    Reward4: false,
  },
};
