import type { ComponentDef, TransitionDef } from '../../format/screen';
import { img, itemLargePicture, itemPicture, ui, vornPicture } from '../../names';
import {
  anchor,
  type Box,
  button,
  framedList,
  grow,
  image,
  line,
  middle,
  on,
  popup,
  rewardCell,
  ribbonLine,
  screenHeight,
  screenWidth,
  stretch,
  title,
  track,
  turningLight,
} from '../pieces/index';
import type { ScreenStates } from '../states';

/** Each thing springs out of its card once that has come. */
const unwrap: TransitionDef = {
  name: 'unwrap',
  auto: { times: 1 },
  tracks: [
    ...grow('icon', [0, 0.3, 'hold'], [0.12, 0.3, 'quadOut'], [0.3, 1.3, 'sineInOut'], [0.5, 1]),
    track('icon', 'rotation', [0.12, -14, 'quadOut'], [0.3, 8, 'sineInOut'], [0.5, 0]),
  ],
};

/** The window is small while it comes in, and must cover the screen even then. */
const beyondScreen: Box = { x: -300, y: -500, width: screenWidth + 600, height: screenHeight + 1000 };

/** A few rewards on light. Whoever taps anywhere takes them. */
const rewards: ComponentDef = {
  name: 'GeneralRewardDlg',
  width: screenWidth,
  height: screenHeight,
  opaque: false,
  children: [
    // The park would show through the light.
    { type: 'graph', shape: 'rect', fill: '#2A142680', ...beyondScreen, touchable: false, follow: stretch },
    image('rays', { x: -90, y: 258, width: 900, height: 900 }, { name: 'light', pivot: [0.5, 0.5], follow: middle }),
    image('ribbon', { x: 110, y: 300, width: 500, height: 116 }, { follow: middle }),
    title(
      '恭喜获得',
      { x: 200, y: 306, width: 320, height: 96 },
      { name: 'title', size: 44, outline: ribbonLine, fit: 'shrink', follow: middle },
    ),
    {
      type: 'list',
      name: 'list',
      cell: ui('RewardCell'),
      x: 6,
      y: 430,
      width: 708,
      height: 600,
      flow: 'wrap-row',
      align: 'center',
      valign: 'middle',
      gap: [8, 16],
      follow: middle,
    },
    title(
      '点一下收进口袋',
      { x: 160, y: 1050, width: 400, height: 48 },
      { size: 28, colour: '#FFF4DC', follow: middle },
    ),
    image('pill_ink', beyondScreen, { name: 'mask', alpha: 0, follow: stretch }),
  ],
  transitions: [turningLight],
};

/** Many rewards: they wait for their button. What was credited before is only shown. */
const muchRewards = popup({
  name: 'GeneralRewardMuchDlg',
  titleName: 'title',
  height: 640,
  controllers: [{ name: 'ctrl', pages: ['showOnly', 'notShow'], page: 1 }],
  children: [
    ...framedList(
      'list',
      ui('MuchRewardCell'),
      { x: 26, y: 66, width: 604, height: 430 },
      { flow: 'wrap-row', gap: [0, 8], align: 'center', valign: 'middle' },
    ),
    // In the middle, which stays where it is while the window grows.
    anchor('effectNode', 328, 281),
    button('btn', '全部领取', 'leaf', { x: 168, y: 508, width: 320, height: 96 }, { pages: on('ctrl', 'notShow') }),
    line(
      '都收进背包啦！',
      { x: 68, y: 530, width: 520, height: 48 },
      { size: 28, align: 'center', pages: on('ctrl', 'showOnly') },
    ),
  ],
});

export const rewardComponents: ComponentDef[] = [
  rewardCell('RewardCell', { icon: 'icon', words: 'desc', width: 168, dimmed: true }, { transitions: [unwrap] }),
  rewardCell('MuchRewardCell', { icon: 'icon', words: 'title', width: 146 }),
  rewards,
  muchRewards,
];

const item = (id: number) => img(itemLargePicture(id));

export const rewardStates: ScreenStates = {
  GeneralRewardDlg: {
    title: '恭喜获得',
    list: [
      { icon: item(1), desc: 'X12500' },
      { icon: item(2), desc: 'X20' },
      { icon: item(402), desc: '考古铲' },
      { icon: img(vornPicture(2, 1, 'portrait')), desc: '石角沃恩X2' },
    ],
  },
  GeneralRewardMuchDlg: {
    title: '探索完成',
    list: [
      { icon: ui(itemPicture(1)), title: '12500' },
      { icon: ui(itemPicture(2)), title: '20' },
      { icon: ui(itemPicture(5)), title: '3' },
      { icon: ui(itemPicture(403)), title: '大钱柜X1' },
      { icon: img(vornPicture(2, 1, 'portrait')), title: '石角沃恩X2' },
    ],
  },
};
