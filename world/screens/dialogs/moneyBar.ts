import type { ComponentDef, TransitionDef } from '../../format/screen';
import { itemPicture } from '../../names';
import {
  chip,
  component,
  figure,
  grow,
  image,
  on,
  screenHeight,
  screenWidth,
  stretch,
  sway,
  title,
} from '../pieces/index';
import type { ScreenStates } from '../states';

/** The park level in its badge. */
const levelButton: ComponentDef = {
  name: 'LevelBadge',
  kind: 'button',
  width: 96,
  height: 108,
  pivot: [0.5, 0.5],
  children: [
    image('icon_level', { x: 2, y: 0, width: 92, height: 92 }),
    figure('1', { x: 16, y: 22, width: 64, height: 48 }, { name: 'title', size: 37, align: 'center', fit: 'shrink' }),
    image('pill_dark', { x: 13, y: 78, width: 70, height: 30 }),
    title('等级', { x: 13, y: 77, width: 70, height: 30 }, { size: 22, outline: undefined }),
  ],
};

/** Swells and shakes once; code plays it twice. */
const warning: TransitionDef = {
  name: 't1',
  tracks: [
    ...grow('showLevel', [0, 1, 'backOut'], [0.16, 1.3, 'hold'], [0.34, 1.3, 'quadIn'], [0.5, 1]),
    sway('showLevel', 'rotation', [0, -9, 9, -6, 0], 0.32, 0.1),
  ],
};

/** Lies above nearly all screens: whatever isn't a button lets presses through. */
const moneyBar: ComponentDef = {
  name: 'MoneyTopDlg',
  width: screenWidth,
  height: screenHeight,
  opaque: false,
  controllers: [
    { name: 'popShowCtrl', pages: ['hidden', 'shown'], page: 1 },
    { name: 'lvCtrl', pages: ['等级可见', '等级不可见'] },
  ],
  children: [
    {
      type: 'graph',
      name: 'throwArea',
      x: 60,
      y: 480,
      width: 600,
      height: 420,
      touchable: false,
      follow: [{ y: 'middle' }],
    },
    { ...chip('popularBtn', 'icon_popularity', '0', { x: 8, y: 10, width: 150 }), pages: on('popShowCtrl', 1) },
    chip('diamond', itemPicture(2), '0', { x: 164, y: 10, width: 172 }, true),
    chip('money', itemPicture(1), '0', { x: 342, y: 10, width: 196 }, true),
    // Stamina takes the place of popularity, which hides at the same time.
    { ...chip('power', itemPicture(13), '0/0', { x: 8, y: 10, width: 150 }), visible: false },
    image('pill_dark', { x: 108, y: 88, width: 126, height: 36 }, { name: 'n21', visible: false, touchable: false }),
    title(
      '',
      { x: 114, y: 87, width: 114, height: 36 },
      {
        name: 'powerTime',
        face: 'number',
        size: 23,
        outline: undefined,
        visible: false,
        touchable: false,
        fit: 'shrink',
      },
    ),
    component('LevelBadge', {
      name: 'showLevel',
      title: '1',
      x: 8,
      y: 84,
      width: 96,
      height: 108,
      pages: on('lvCtrl', 0),
    }),
  ],
  transitions: [warning],
};

export const moneyBarComponents: ComponentDef[] = [
  levelButton,
  moneyBar,
  /** Nothing but a place for what flies over everything. */
  { name: 'TopDlg', width: screenWidth, height: screenHeight, opaque: false, children: [] },
  {
    /** Takes every press while a guide waits. */
    name: 'TopMaskDlg',
    width: screenWidth,
    height: screenHeight,
    children: [
      {
        type: 'graph',
        name: 'mask',
        shape: 'rect',
        fill: '#2A1426',
        x: 0,
        y: 0,
        width: screenWidth,
        height: screenHeight,
        follow: stretch,
      },
    ],
  },
];

export const moneyBarStates: ScreenStates = {
  MoneyTopDlg: { popularBtn: '3280', diamond: '126', money: '45600', showLevel: '12' },
  TopMaskDlg: {},
};
