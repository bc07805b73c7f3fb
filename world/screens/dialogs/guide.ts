import type { ChildDef, ComponentDef } from '../../format/screen';
import { ui } from '../../names';
import {
  anchor,
  button,
  component,
  fullScreen,
  hand,
  image,
  on,
  paragraph,
  screenHeight,
  screenWidth,
  speech,
  stretch,
  track,
} from '../pieces/index';
import type { ScreenStates } from '../states';

const dark = '#2A1426';

/** One of the four pieces around the hole; code gives it any size. It takes presses up to the hole, across the gap between them. */
const shade: ComponentDef = {
  name: 'GuideShade',
  width: 100,
  height: 100,
  children: [
    { type: 'graph', shape: 'rect', fill: dark, alpha: 0, x: -20, y: -20, width: 140, height: 140, follow: stretch },
    {
      type: 'graph',
      shape: 'rect',
      fill: dark,
      x: 0,
      y: 0,
      width: 100,
      height: 100,
      touchable: false,
      follow: stretch,
    },
  ],
};

/** The hole itself, with a lit edge. Its picture reaches over the gap that the four pieces leave around it. */
const hole: ComponentDef = {
  name: 'GuideHole',
  width: 200,
  height: 200,
  opaque: false,
  children: [
    {
      type: 'loader',
      name: 'icon',
      url: ui('guide_hole_rect'),
      fit: 'stretch',
      x: -20,
      y: -20,
      width: 240,
      height: 240,
      touchable: false,
      follow: stretch,
    },
    image('guide_edge', { x: -8, y: -8, width: 216, height: 216 }, { name: 'edge', touchable: false, follow: stretch }),
  ],
};

/** Points down at what lies below its own place. */
const arrow: ComponentDef = {
  name: 'GuideArrow',
  width: 1,
  height: 1,
  opaque: false,
  children: [
    image(
      'arrow',
      { x: -40, y: -104, width: 80, height: 84 },
      { name: 'tip', pivot: [0.5, 0.5], rotation: 90, touchable: false },
    ),
  ],
  transitions: [
    {
      name: 'nod',
      auto: { times: -1 },
      tracks: [track('tip', 'y', [0, -104, 'sineInOut'], [0.4, -124, 'sineInOut'], [0.8, -104])],
    },
  ],
};

/** The guide speaks, and covers the screen so that a press only goes on. The park behind her stays as bright as ever. */
const talk: ComponentDef = {
  name: 'GuideTalk',
  width: screenWidth,
  height: screenHeight,
  children: [
    ...speech('talk', '', { x: 200, y: 816, width: 508, height: 190 }).map(
      (child): ChildDef => ({ ...child, follow: [{ y: 'bottom' }] }),
    ),
    anchor('animHook', 128, 1266, { follow: [{ y: 'bottom' }] }),
  ],
};

/** What she says while the player does it; stands above or below what it speaks of. */
const tip: ComponentDef = {
  name: 'GuideTip',
  width: 476,
  height: 112,
  opaque: false,
  children: [
    image('bubble', { x: 38, y: 10, width: 428, height: 92 }, { touchable: false }),
    image('guide_head', { x: 4, y: 2, width: 104, height: 104 }, { touchable: false }),
    paragraph(
      '',
      { x: 106, y: 16, width: 352, height: 78 },
      { name: 'desc', size: 25, bold: true, leading: 2, align: 'center', valign: 'middle', touchable: false },
    ),
  ],
};

/** The way that the hand has gone: code widens it, then wipes it away. */
const trail: ComponentDef = {
  name: 'GuideTrail',
  width: 300,
  height: 30,
  opaque: false,
  overflow: 'clip',
  children: [
    image('bar_amber_thin', { x: 0, y: 7, width: 300, height: 16 }, { name: 'icon', alpha: 0.85, touchable: false }),
  ],
};
const masked = { controller: 'type', show: [1, 2, 3] };

const piece = (name: string, frees = false): ChildDef =>
  component('GuideShade', {
    name,
    ...fullScreen,
    visible: false,
    alpha: 0.1,
    // While the player learns to drag, the thumb may begin beside the hole.
    pages: frees ? [masked, { controller: 'type', set: { pointHand: { touchable: false } } }] : [masked],
  });

const guide: ComponentDef = {
  name: 'GuideDlg',
  width: screenWidth,
  height: screenHeight,
  opaque: false,
  controllers: [{ name: 'type', pages: ['talk', 'arrow', 'hand', 'pointHand'] }],
  children: [
    piece('top'),
    piece('bottom'),
    piece('left', true),
    piece('right', true),
    component('GuideHole', { name: 'mid', x: 260, y: 540, visible: false, touchable: false, pages: [masked] }),
    component('GuideTalk', { name: 'talkCom', ...fullScreen, pages: on('type', 0), follow: stretch }),
    component('GuideTrail', { name: 'moveLine', x: 200, y: 640, touchable: false, pages: on('type', 3) }),
    component('GuideTip', { name: 'tip', x: 130, y: 400, visible: false, touchable: false }),
    component('GuideArrow', { name: 'arrow', x: 360, y: 540, touchable: false, pages: on('type', 1) }),
    component('GuideHand', { name: 'hand', x: 360, y: 640, touchable: false, pages: on('type', 2) }),
    {
      type: 'loader',
      name: 'icon',
      fit: 'size',
      x: 300,
      y: 600,
      width: 100,
      height: 100,
      visible: false,
      touchable: false,
      pages: on('type', 3),
    },
    {
      type: 'loader',
      name: 'pointHand',
      url: 'guide/手指1.png',
      fit: 'size',
      x: 180,
      y: 640,
      width: 110,
      height: 120,
      touchable: false,
      pages: on('type', 3),
    },
    button('skipBtn', '跳过', 'stone', { x: 570, y: 130, width: 130, height: 76 }, { visible: false }),
  ],
};

export const guideComponents: ComponentDef[] = [
  shade,
  hole,
  arrow,
  { name: 'GuideHand', width: 1, height: 1, opaque: false, children: [hand('point', 0, 0, { visible: true })] },
  talk,
  tip,
  trail,
  guide,
];

export const guideStates: ScreenStates = {
  GuideDlg: {
    type: 0,
    'talkCom/talk': '你好呀，新园长！我是小螺。\n这片土地下面，睡着好多好多沃恩。',
    'talkCom/animHook': { rig: 'rig/guide' },
  },
};
