import type { ComponentDef, EaseName, TrackDef } from '../format/screen';
import { itemPicture, ui } from '../names';
import {
  anchor,
  bar,
  brightFigure,
  button,
  framedList,
  hand,
  heading,
  image,
  itemCell,
  paragraph,
  picture,
  ribbonLine,
  starRow,
  stretch,
  title,
  toggleSwitch,
  track,
  typing,
  videoButton,
} from './pieces/index';

const turn = (child: string, seconds: number, degrees: number, ease: EaseName = 'linear'): TrackDef =>
  track(child, 'rotation', [0, 0, ease], [seconds, degrees]);

/** A wheel that carries gems, which carry stars: each turns within the one that holds it. */
const wheel: ComponentDef[] = [
  {
    name: 'SampleGem',
    width: 80,
    height: 80,
    pivot: [0.5, 0.5],
    opaque: false,
    children: [
      picture('', { x: 8, y: 8, width: 64, height: 64 }, { url: ui(itemPicture(2)) }),
      image('star', { x: 46, y: -6, width: 40, height: 40 }, { name: 'star', pivot: [0.5, 0.5] }),
    ],
    transitions: [{ name: 'turn', auto: { times: -1 }, tracks: [turn('star', 2, 360)] }],
  },
  {
    name: 'SampleWheel',
    width: 200,
    height: 200,
    pivot: [0.5, 0.5],
    opaque: false,
    children: [
      picture('', { x: 50, y: 50, width: 100, height: 100 }, { url: ui('icon_play') }),
      { type: 'component', of: 'SampleGem', name: 'left', x: -6, y: 60, scale: 0.8 },
      { type: 'component', of: 'SampleGem', name: 'right', x: 126, y: 60, scale: 0.8 },
    ],
    transitions: [{ name: 'turn', auto: { times: -1 }, tracks: [turn('left', 6, -360), turn('right', 6, -360)] }],
  },
];

const mixed = '沃恩在泥土里睡了很久，现在它们醒了。Vorns slept for ages, and now they wake: 好好照顾它们，好吗？';

/** One of everything that engine and kit can do, on one screen; its page brings it to life. */
export const showcaseComponents: ComponentDef[] = [
  ...wheel,
  itemCell('ShowcaseCell', { icon: 'icon', number: 'title' }, { kind: 'button' }),
  {
    name: 'Showcase',
    width: 720,
    height: 1280,
    children: [
      image('page_ground', { x: 0, y: 0, width: 720, height: 1280 }, { follow: stretch }),
      image('ribbon', { x: 110, y: 16, width: 500, height: 116 }),
      title(
        '样样都有 Sampler',
        { x: 222, y: 22, width: 276, height: 96 },
        { size: 44, outline: ribbonLine, fit: 'shrink' },
      ),

      image('stage_sunny', { x: 36, y: 146, width: 648, height: 290 }),
      { type: 'component', of: 'SampleWheel', name: 'wheel', x: 436, y: 150, scale: 0.8, rotation: 12 },
      anchor('back', 180, 400),
      anchor('middle', 360, 410),
      anchor('front', 540, 418),

      heading('文字 Text', { x: 36, y: 452, width: 200, height: 44 }),
      brightFigure('123,456 +89%', { x: 440, y: 452, width: 244, height: 44 }, { align: 'right', size: 32 }),
      paragraph(mixed, { x: 36, y: 502, width: 400, height: 140 }),
      {
        type: 'richtext',
        x: 462,
        y: 502,
        width: 222,
        height: 130,
        wrap: true,
        size: 24,
        leading: 6,
        colour: '#4A2A38',
        text: '<color=#B0213A>红字</color>、<b>粗字</b><br/><size=34>大字</size>、图<img=ui://GameUI/icon_gift>',
      },

      // The effect that its page adds lies over the one and under the other.
      button('sound', '听一听', 'amber', { x: 36, y: 650, width: 350, height: 104 }),
      anchor('effect', 330, 756),
      videoButton('go', '动起来', { x: 346, y: 666, width: 338, height: 104 }),

      ...framedList(
        'list',
        'ShowcaseCell',
        { x: 36, y: 792, width: 648, height: 160 },
        { flow: 'row', scroll: { direction: 'horizontal' } },
      ),

      bar('bar', 'leaf', { x: 36, y: 976, width: 380, height: 42 }, { value: 64, max: 100 }),
      ...starRow(436, 978, 3, 3),
      { ...toggleSwitch('switch', 552, 962), selected: true },

      image('field', { x: 36, y: 1040, width: 380, height: 72 }),
      typing('input', '在这里写字 Type here', { x: 58, y: 1040, width: 340, height: 72 }),
      heading('', { x: 436, y: 1040, width: 248, height: 72 }, { name: 'told', fit: 'shrink' }),

      picture('runner', { x: 36, y: 1142, width: 84, height: 84 }, { url: ui('icon_vorn'), pivot: [0.5, 0.5] }),
      hand('hand', 150, 722, { visible: true }),
    ],
    transitions: [
      {
        name: 'run',
        auto: { times: -1 },
        tracks: [
          track('runner', 'x', [0, 36], [2, 600], [4, 36]),
          {
            child: 'runner',
            prop: 'y',
            keys: [0, 1, 2, 3, 4].flatMap((at) => [
              { at, value: 1142, ease: 'quadOut' as const },
              { at: at + 0.5, value: 1104, ease: 'quadIn' as const },
            ]),
          },
        ],
      },
    ],
  },
];
