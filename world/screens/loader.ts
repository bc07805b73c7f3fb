import { tone } from '../art/draw/colour';
import type { ChildDef, ComponentDef, FollowDef, PackageDef } from '../format/screen';
import { makeButton } from './pieces/buttons';
import { image, middle } from './pieces/frames';
import { track } from './pieces/index';
import { note, paragraph, stretch, title } from './pieces/texts';

const foot: FollowDef[] = [{ x: 'center', y: 'bottom' }];

/** The game's name: four letters that lean on each other, each with a thick foot below it. */
function wordmark(): ComponentDef {
  const letters = [
    { letter: '沃', lean: -7, drop: 8 },
    { letter: '恩', lean: 3, drop: -8 },
    { letter: '乐', lean: -3, drop: 2 },
    { letter: '园', lean: 6, drop: -4 },
  ];
  const letterAt = (i: number, foot: boolean): ChildDef => {
    const { letter, lean, drop } = letters[i];
    const y = 34 + drop + (foot ? 9 : 0);
    const face = i % 2 ? '#FFE9A8' : tone.white;
    const look = foot
      ? { colour: tone.ink, outline: tone.ink, outlineWidth: 0.3 }
      : { colour: face, outline: '#D8452F', outlineWidth: 0.17 };
    return title(
      letter,
      { x: 7 + i * 132, y, width: 160, height: 190 },
      { size: 142, rotation: lean, pivot: [0.5, 0.5], ...look },
    );
  };
  return {
    name: 'LoadName',
    width: 570,
    height: 240,
    opaque: false,
    children: [
      ...letters.map((_, i) => letterAt(i, true)),
      image('sprig', { x: 51, y: 26, width: 96, height: 60 }, { rotation: -10, pivot: [0.5, 1] }),
      ...letters.map((_, i) => letterAt(i, false)),
    ],
  };
}

const barWidth = 544;

/**
 * The bar is filled by code, which sets the width of "mask". What flows in it is longer than the bar, and the little
 * vorn rides on its end.
 */
const loadBar: ComponentDef = {
  name: 'LoadBar',
  width: barWidth,
  height: 40,
  children: [
    { type: 'component', of: 'LoadWater', name: 'mask', x: 0, y: 0, width: barWidth, height: 40 },
    image(
      'icon_vorn',
      { x: barWidth - 52, y: -72, width: 76, height: 76 },
      {
        name: 'rider',
        pivot: [0.5, 0.9],
        follow: [{ to: 'mask', x: 'right' }],
      },
    ),
  ],
  transitions: [
    {
      name: 'ride',
      auto: { times: -1 },
      tracks: [track('rider', 'rotation', [0, -5, 'sineInOut'], [0.5, 6, 'sineInOut'], [1, -5])],
    },
  ],
};

const loadWater: ComponentDef = {
  name: 'LoadWater',
  width: barWidth,
  height: 40,
  overflow: 'clip',
  children: [image('loading_water', { x: 0, y: 0, width: 720, height: 42 }, { name: 'water' })],
  transitions: [
    {
      name: 'flow',
      auto: { times: -1 },
      tracks: [track('water', 'x', [0, -120, 'linear'], [2.4, 0])],
    },
  ],
};

const loadProgress: ComponentDef = {
  name: 'LoadProgress',
  kind: 'progress',
  width: 560,
  height: 52,
  children: [
    {
      type: 'loader',
      name: 'bg',
      url: 'ui://Loader/loading_trough',
      fit: 'stretch',
      ...{ x: 0, y: 0, width: 560, height: 52 },
    },
    { type: 'component', of: 'LoadBar', name: 'bar', x: 8, y: 6 },
    image('loading_rim', { x: 0, y: 0, width: 560, height: 52 }),
  ],
};

const retryButton = makeButton('RetryBtn', 'amber', { width: 200, height: 88 });

/** The first thing anyone sees. Its ground is 1600 high and stands on the screen's foot. */
const loadDlg: ComponentDef = {
  name: 'LoadDlg',
  width: 720,
  height: 1280,
  children: [
    image('loading_scene', { x: 0, y: -320, width: 720, height: 1600 }, { follow: foot }),
    // More sky, for folded phones.
    { type: 'graph', shape: 'rect', fill: '#6DC2CF', x: 0, y: -619, width: 720, height: 300, follow: foot },
    { type: 'component', of: 'LoadName', x: 75, y: 116, follow: middle },
    { type: 'component', of: 'LoadProgress', name: 'LoadProgress', x: 80, y: 1098, follow: foot },
    // In the place of the bar, when nothing comes.
    {
      type: 'component',
      of: 'RetryBtn',
      name: 'retryBtn',
      title: '重试',
      visible: false,
      x: 260,
      y: 1068,
      follow: foot,
    },
    paragraph(
      '准备游戏环境..',
      { x: 60, y: 1164, width: 600, height: 70 },
      {
        name: 'title',
        size: 26,
        bold: true,
        colour: tone.cream,
        align: 'center',
        leading: 0,
        follow: foot,
      },
    ),
    note(
      'v1.0.0',
      { x: 24, y: 1240, width: 672, height: 32 },
      { name: 'version', colour: '#D9AE93', align: 'center', follow: foot },
    ),
    paragraph(
      '',
      { x: 24, y: 60, width: 672, height: 1040 },
      { name: 'debug', size: 22, leading: -2, touchable: false, follow: stretch },
    ),
  ],
};

/** A short message with a picture. The ground grows with the text; everything lets presses through. */
const messageTip: ComponentDef = {
  name: 'MessageTip',
  width: 720,
  height: 1280,
  opaque: false,
  children: [
    image(
      'tip_pill',
      { x: 70, y: 596, width: 580, height: 88 },
      { name: 'ground', touchable: false, follow: [{ to: 'msg', y: 'stretch' }] },
    ),
    {
      type: 'loader',
      name: 'icon',
      url: 'ui://Loader/warn',
      fit: 'fit',
      align: 'center',
      valign: 'middle',
      x: 94,
      y: 608,
      width: 64,
      height: 64,
      touchable: false,
      follow: [{ to: 'msg', y: 'middle' }],
    },
    {
      type: 'richtext',
      name: 'msg',
      text: '网络开小差了，请稍后再试',
      face: 'body',
      size: 26,
      bold: true,
      colour: tone.cream,
      x: 176,
      y: 640,
      width: 440,
      height: 34,
      pivot: [0, 0.5],
      anchor: true,
      align: 'center',
      wrap: true,
      fit: 'height',
      touchable: false,
      follow: [{ y: 'middle' }],
    },
  ],
};

/** Lies among the program's own files and works before anything else is loaded. */
export const loader: PackageDef = {
  name: 'Loader',
  path: 'local/Loader/Loader',
  components: [loadDlg, wordmark(), loadProgress, loadBar, loadWater, retryButton, messageTip],
  pictures: ['warn'],
};
