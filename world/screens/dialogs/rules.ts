import type { ComponentDef } from '../../format/screen';
import { img, vornPicture } from '../../names';
import { button, image, paragraph, picture, popup, rulesPopup, title } from '../pieces/index';

/** Shown after the very first merge; it goes only when it was read. */
const firstMerge = popup({
  name: 'MergeMessageDlg',
  title: '合成成功',
  height: 540,
  close: false,
  children: [
    image('stage_merge', { x: 26, y: 42, width: 604, height: 240 }),
    picture(
      '',
      { x: 24, y: 116, width: 146, height: 146 },
      { url: img(vornPicture(1, 1, 'portrait')), valign: 'bottom' },
    ),
    picture(
      '',
      { x: 168, y: 116, width: 146, height: 146 },
      { url: img(vornPicture(1, 1, 'portrait')), valign: 'bottom' },
    ),
    image('arrow', { x: 322, y: 148, width: 68, height: 72 }),
    picture(
      '',
      { x: 392, y: 66, width: 210, height: 200 },
      { url: img(vornPicture(1, 2, 'portrait')), valign: 'bottom' },
    ),
    image('sparkle', { x: 566, y: 82, width: 40, height: 40 }),
    title('+', { x: 137, y: 171, width: 60, height: 60 }, { face: 'number', size: 44 }),
    paragraph(
      '两只一样的沃恩会合成一只更大的。\n它长得越大，公园的人气就越高！',
      { x: 40, y: 300, width: 576, height: 84 },
      { size: 26, bold: true, align: 'center' },
    ),
    button('sys_closeButton', '知道了', 'leaf', { x: 178, y: 404, width: 300, height: 96 }),
  ],
});

/** Popups that only explain. */
export const ruleComponents: ComponentDef[] = [
  firstMerge,
  rulesPopup('PopularRuleDlg', '公园人气', 'guide', [
    '人气越高，来的游客越多，\n售票厅收到的门票也越多。',
    '复活新的沃恩，或者合成更大的沃恩，\n人气都会上涨。',
    '在图鉴里点亮沃恩，还能多一份人气，\n而且永远算数。',
  ]),
  rulesPopup('LevelRuleDlg', '公园等级', 'guide', [
    '完成一个公园目标，领取奖励，\n公园就会升一级。',
    '等级高了，新的玩法和更深的地层\n会一个个开放。',
    '想合成更大的沃恩，\n也要先达到它要求的公园等级。',
  ]),
  rulesPopup('illustrationRuleDlg', '图鉴说明', 'guide', [
    '沃恩住进围栏以后，图鉴里会出现红点，\n点一下就能点亮它。',
    '每点亮一只，公园就多一份人气。\n沃恩长大了，这份人气也还在。',
    '没见过的沃恩只有影子，\n快去挖化石、合成新的等级吧！',
  ]),
];
