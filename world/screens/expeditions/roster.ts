import type { ChildDef, ComponentDef, FollowDef } from '../../format/screen';
import { explorerPicture, itemPicture, ui } from '../../names';
import { explorerGap } from '../dialogs/explorers';
import {
  button,
  component,
  figure,
  framedList,
  image,
  line,
  makeButton,
  on,
  picture,
  sinks,
  title,
  touchArea,
  track,
} from '../pieces/index';
import type { ScreenState, ScreenStates } from '../states';
import { qualities, qualityGrounds } from './people';

const size = { width: 612, height: 800 };
const foot: FollowDef[] = [{ y: 'bottom' }];

/** The first explorer of a day comes for nothing, the others want a letter. */
const hire = makeButton('HireButton', 'amber', {
  width: 330,
  height: 96,
  title: null,
  controllers: [{ name: 'isFirst', pages: ['first', 'notFirst'] }],
  children: [
    title(
      '免费招募',
      { x: 16, y: 8, width: 298, height: 72 },
      { size: 36, outline: '#B64400', pages: [sinks(8), ...on('isFirst', 'first')] },
    ),
    title(
      '招募',
      { x: 30, y: 8, width: 130, height: 72 },
      { size: 36, outline: '#B64400', pages: [sinks(8), ...on('isFirst', 'notFirst')] },
    ),
    image('pill_ink', { x: 172, y: 26, width: 118, height: 38 }, { pages: [sinks(26), ...on('isFirst', 'notFirst')] }),
    picture(
      '',
      { x: 170, y: 20, width: 50, height: 50 },
      { url: ui(itemPicture(12)), pages: [sinks(20), ...on('isFirst', 'notFirst')] },
    ),
    title(
      '1',
      { x: 220, y: 26, width: 60, height: 38 },
      { face: 'number', size: 27, outline: undefined, pages: [sinks(26), ...on('isFirst', 'notFirst')] },
    ),
  ],
});

/** Chooses all of a quality at once. */
const qualityButton: ComponentDef = {
  name: 'QualityButton',
  kind: 'button',
  button: 'check',
  width: 172,
  height: 72,
  controllers: [
    { name: 'button', pages: ['up', 'down', 'selected', 'selectedDown'] },
    { name: 'qualityCtrl', pages: qualities },
  ],
  children: [
    ...qualityGrounds('qualityCtrl', { x: -4, y: -4, width: 180, height: 80 }),
    ...qualities.map((word) =>
      title(word, { x: 14, y: 6, width: 100, height: 58 }, { size: 28, pages: on('qualityCtrl', word) }),
    ),
    image('check', { x: 118, y: 18, width: 42, height: 36 }, { pages: on('button', 'selected', 'selectedDown') }),
  ],
};

const normal = { follow: foot, pages: on('fireCtrl', '正常') };
const firing = { follow: foot, pages: on('fireCtrl', '解雇') };
const filter = { x: 10, y: 352, width: 196, height: 340 };

/** Grows out of the button below it. */
const popTracks = ['quaList', 'quaListBg'].flatMap((child) => [
  track(child, 'alpha', [0, 0, 'linear'], [0.15, 1]),
  track(child, 'scaleY', [0, 0.3, 'backOut'], [0.25, 1]),
]);

const grows = { pivot: [0.5, 1] as [number, number], follow: foot, visible: false };

const empty: ChildDef[] = [
  picture('', { x: 196, y: 50, width: 220, height: 300 }, { url: `img/${explorerPicture(1, 'body')}.png` }),
  line('还没有探索者，快去招募吧！', { x: 56, y: 362, width: 500, height: 50 }, { size: 28, align: 'center' }),
].map((child) => ({ ...child, pages: on('ctrl', '无探索者') }));

const roster: ComponentDef = {
  name: 'ExplorerRoster',
  ...size,
  opaque: false,
  controllers: [
    { name: 'fireCtrl', pages: ['正常', '解雇'] },
    { name: 'ctrl', pages: ['无探索者', '有探索者'] },
  ],
  children: [
    ...framedList(
      'explorerList',
      ui('ExplorerCard'),
      { x: 0, y: 0, width: size.width, height: 694 },
      { deep: true, flow: 'wrap-row', gap: [explorerGap, explorerGap], align: 'left', follow: [{ y: 'stretch' }] },
    ),
    ...empty,
    // Below the buttons: who has chosen a quality goes on to them at once.
    touchArea('hideQuaListBtn', { x: 0, y: 0, ...size }, { visible: false, follow: [{ y: 'stretch' }] }),
    button('fireBtn', '解雇', 'coral', { x: 4, y: 702, width: 140, height: 96 }, normal),
    image('chip', { x: 158, y: 720, width: 104, height: 56 }, normal),
    picture('', { x: 150, y: 718, width: 58, height: 58 }, { url: ui(itemPicture(12)), ...normal }),
    figure(
      '0',
      { x: 206, y: 720, width: 48, height: 54 },
      { name: 'invitationNum', align: 'center', fit: 'shrink', ...normal },
    ),
    component('HireButton', { name: 'hireBtn', x: 276, y: 702, ...normal }),
    button('qualitySelecteBtn', '按品质', 'lagoon', { x: 4, y: 702, width: 190, height: 96 }, firing),
    button('cancelBtn', '取消', 'leaf', { x: 204, y: 702, width: 190, height: 96 }, firing),
    button('confirmBtn', '解雇', 'coral', { x: 408, y: 702, width: 200, height: 96 }, firing),
    image('card', filter, { name: 'quaListBg', ...grows }),
    {
      type: 'list',
      name: 'quaList',
      cell: ui('QualityButton'),
      x: filter.x + 12,
      y: filter.y + 14,
      width: 172,
      height: 312,
      gap: [0, 8],
      ...grows,
    },
  ],
  transitions: [{ name: 'pop', tracks: popTracks }],
};

export const rosterComponents: ComponentDef[] = [hire, qualityButton, roster];

const somebody = (kind: number, name: string, quality: number): ScreenState => ({
  icon: ui(explorerPicture(kind, 'head')),
  name,
  lvlCtrl: quality - 1,
});

export const rosterStates: ScreenStates = {
  ExplorerRoster: {
    ctrl: '有探索者',
    invitationNum: '3',
    explorerList: [
      somebody(4, '化石迷', 4),
      somebody(1, '赶路好手', 3),
      somebody(2, '淘金客', 2),
      somebody(5, '收藏家', 2),
      somebody(3, '宝石匠', 1),
    ],
  },
};
