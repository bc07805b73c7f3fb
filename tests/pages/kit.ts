// A screen of the UI kit whose package is made here, for the eye and for a test with a real mouse.
import { engine } from '../../src/engine/Engine';
import { loader } from '../../src/engine/load/Loader';
import { Texture } from '../../src/engine/pixi';
import { loadFonts } from '../../src/engine/text/loadFonts';
import { stage } from '../../src/engine/tree/Stage';
import { Handler } from '../../src/foundation/Handler';
import { UIPackage } from '../../src/kit/UIPackage';
import type { UiLoader } from '../../src/kit/UiLoader';
import { UiRoot } from '../../src/kit/UiRoot';
import type { PictureFrame } from '../../world/format/package';
import type { ChildDef, ComponentDef, TextStyle } from '../../world/format/screen';

const density = 2;
const pictures: Record<string, PictureFrame> = {};
const sheet = document.createElement('canvas');
sheet.width = 1024;
sheet.height = 128;
const pen = sheet.getContext('2d')!;
let free = 2;

/** Draws a picture into the atlas, side by side with the others. */
function draw(name: string, size: number, nine: number, paint: () => void): void {
  pen.save();
  pen.translate(free, 2);
  pen.scale(density, density);
  paint();
  pen.restore();
  const rect: PictureFrame['rect'] = [free, 2, size * density, size * density];
  pictures[name] = { atlas: 0, rect, width: size, height: size, density: density };
  if (nine) pictures[name].nine = [nine, nine, nine, nine];
  free += size * density + 2;
}

function box(face: string, line: string, lip: string) {
  return () => {
    pen.fillStyle = line;
    pen.beginPath();
    pen.roundRect(0, 0, 48, 48, 16);
    pen.fill();
    pen.fillStyle = lip;
    pen.beginPath();
    pen.roundRect(4, 4, 40, 40, 12);
    pen.fill();
    pen.fillStyle = face;
    pen.beginPath();
    pen.roundRect(4, 4, 40, 34, 12);
    pen.fill();
  };
}

draw('amber', 48, 18, box('#FFB52E', '#4A2A38', '#DA7800'));
draw('stone', 48, 18, box('#CDBBA6', '#4A2A38', '#A08979'));
draw('cream', 48, 18, box('#FFF4DC', '#4A2A38', '#C98A5A'));
draw('clay', 48, 18, box('#C98A5A', '#4A2A38', '#A96649'));
draw('trough', 24, 10, () => {
  pen.fillStyle = '#6B4552';
  pen.beginPath();
  pen.roundRect(0, 0, 24, 24, 12);
  pen.fill();
});
draw('leaf', 24, 10, () => {
  pen.fillStyle = '#7DB843';
  pen.beginPath();
  pen.roundRect(0, 0, 24, 24, 12);
  pen.fill();
});
for (const [i, name] of ['curl1', 'curl2', 'curl3'].entries()) {
  draw(name, 40, 0, () => {
    pen.strokeStyle = '#4A2A38';
    pen.lineWidth = 5;
    pen.lineCap = 'round';
    pen.beginPath();
    for (let t = 0; t <= 1; t += 0.02) {
      const radius = 17 * (1 - 0.9 * t);
      const angle = t * 4 * Math.PI + i * 2.1;
      pen.lineTo(20 + radius * Math.cos(angle), 20 + radius * Math.sin(angle));
    }
    pen.stroke();
  });
}

const title: TextStyle = {
  face: 'title',
  size: 32,
  colour: '#ffffff',
  outline: '#4A2A38',
  align: 'center',
  valign: 'middle',
};
const body: TextStyle = { size: 24, colour: '#4A2A38' };
const stretch = [{ x: 'stretch' as const, y: 'stretch' as const }];

/** A button: its face sinks while it is pressed. */
function button(name: string, face: string, other: string, more: Partial<ComponentDef> = {}): ComponentDef {
  const sink = { controller: 'button', set: { down: { y: 5 } }, ease: { seconds: 0.06 } };
  const faceOn = (picture: string, show: string[]): ChildDef => ({
    type: 'image',
    picture,
    x: 0,
    y: 0,
    width: 200,
    height: 80,
    follow: stretch,
    pages: [{ ...sink, show }],
  });
  return {
    name,
    kind: 'button',
    width: 200,
    height: 80,
    controllers: [{ name: 'button', pages: ['up', 'down', 'selected', 'disabled'] }],
    children: [
      faceOn(face, ['up', 'down']),
      faceOn(other, ['selected', 'disabled']),
      { type: 'text', name: 'title', x: 0, y: 0, width: 200, height: 72, ...title, follow: stretch, pages: [sink] },
    ],
    ...more,
  };
}

const tab = (title: string, page: number): ChildDef => ({
  type: 'component',
  of: 'tab',
  name: `tab${page}`,
  title,
  x: 40 + page * 210,
  y: 130,
  width: 200,
  drives: { controller: 'tabs', page },
});

const on = (page: string) => [{ controller: 'tabs', show: [page] }];

const components: ComponentDef[] = [
  button('button', 'amber', 'stone'),
  button('tab', 'clay', 'cream', { button: 'radio' }),
  {
    name: 'bar',
    kind: 'progress',
    width: 300,
    height: 36,
    children: [
      { type: 'image', picture: 'trough', x: 0, y: 0, width: 300, height: 36, follow: stretch },
      {
        type: 'image',
        name: 'fill',
        picture: 'leaf',
        x: 3,
        y: 3,
        width: 294,
        height: 30,
        follow: stretch,
        fill: { method: 'right' },
      },
      {
        type: 'text',
        name: 'title',
        x: 0,
        y: 0,
        width: 300,
        height: 36,
        ...title,
        face: 'number',
        size: 24,
        follow: stretch,
      },
    ],
  },
  {
    name: 'row',
    kind: 'button',
    width: 600,
    height: 84,
    controllers: [{ name: 'kind', pages: ['small', 'large'] }],
    children: [
      { type: 'image', picture: 'cream', x: 0, y: 0, width: 600, height: 84, follow: stretch },
      { type: 'loader', name: 'icon', x: 20, y: 16, width: 48, height: 48, fit: 'fit' },
      { type: 'text', name: 'title', x: 90, y: 0, width: 480, height: 76, ...body, valign: 'middle' },
    ],
  },
  {
    name: 'Window',
    width: 720,
    height: 1280,
    controllers: [{ name: 'tabs', pages: ['list', 'moves', 'texts'] }],
    children: [
      { type: 'text', x: 0, y: 40, width: 720, height: 60, ...title, size: 44, text: '沃恩乐园 UI kit' },
      tab('列表', 0),
      tab('动画', 1),
      tab('文字', 2),
      {
        type: 'list',
        name: 'list',
        cell: 'row',
        x: 60,
        y: 240,
        width: 600,
        height: 900,
        gap: [0, 8],
        scroll: { direction: 'vertical' },
        follow: [{ y: 'stretch' }],
        pages: on('list'),
      },
      { type: 'component', of: 'mover', name: 'mover', x: 60, y: 260, pages: on('moves') },
      { type: 'component', of: 'page', name: 'page', x: 60, y: 240, pages: on('texts') },
      { type: 'component', of: 'button', name: 'add', title: '+ 10', x: 60, y: 1170, follow: [{ y: 'bottom' }] },
      { type: 'component', of: 'bar', name: 'bar', x: 300, y: 1192, value: 35, max: 100, follow: [{ y: 'bottom' }] },
    ],
  },
  {
    name: 'mover',
    width: 600,
    height: 700,
    overflow: 'clip',
    children: [
      {
        type: 'graph',
        shape: 'rect',
        fill: '#5FA08E55',
        line: '#4A2A38',
        lineSize: 4,
        corner: 24,
        x: 0,
        y: 0,
        width: 600,
        height: 700,
      },
      { type: 'image', name: 'curl', picture: 'curl1', x: 60, y: 60, width: 80, height: 80, pivot: [0.5, 0.5] },
      { type: 'clip', clip: 'curls', x: 300, y: 40, width: 80, height: 80 },
      {
        type: 'image',
        name: 'ring',
        picture: 'amber',
        x: 440,
        y: 40,
        width: 80,
        height: 80,
        fill: { method: 'ring', amount: 0.7 },
      },
      { type: 'image', picture: 'curl2', x: 60, y: 220, colour: '#E8362F' },
      { type: 'image', picture: 'curl2', x: 140, y: 220, width: 80, flip: 'x' },
      { type: 'component', of: 'button', name: 'play', title: '播放', x: 40, y: 560 },
      { type: 'component', of: 'button', name: 'off', title: '不可用', x: 280, y: 560, width: 240 },
      { type: 'component', of: 'button', name: 'grey', title: '灰色', x: 40, y: 440, greyed: true },
      { type: 'text', name: 'log', x: 280, y: 460, ...body, text: '' },
    ],
    transitions: [
      {
        name: 'run',
        tracks: [
          {
            child: 'curl',
            prop: 'x',
            keys: [
              { at: 0, value: 60, ease: 'quadInOut' },
              { at: 1, value: 460 },
            ],
          },
          {
            child: 'curl',
            prop: 'y',
            keys: [
              { at: 0, value: 60, ease: 'bounceOut' },
              { at: 1, value: 300 },
            ],
          },
          {
            child: 'curl',
            prop: 'rotation',
            keys: [
              { at: 0, value: 0 },
              { at: 1, value: 360 },
            ],
          },
        ],
        labels: [{ name: 'half', at: 0.5 }],
      },
    ],
  },
  {
    name: 'page',
    width: 600,
    height: 700,
    children: [
      { type: 'image', picture: 'cream', x: 0, y: 0, width: 600, height: 700 },
      {
        type: 'text',
        x: 30,
        y: 30,
        width: 540,
        ...body,
        fit: 'height',
        text: '一行长文字会在宽度处换行，盒子也会跟着变高。The quick visitor feeds the lazy vorn, and the box grows with its lines.',
      },
      {
        type: 'richtext',
        name: 'rich',
        x: 30,
        y: 200,
        width: 540,
        height: 120,
        wrap: true,
        ...body,
        text: '红色<color=#E8362F>沃恩</color>和<b>粗体</b>，<size=36>大字</size><br/>图<img=ui://Demo/curl1>案 &lt;b&gt; 不是标记',
      },
      { type: 'text', x: 30, y: 340, width: 160, height: 40, ...body, fit: 'shrink', text: '缩小到能放下为止的文字' },
      { type: 'text', name: 'template', x: 30, y: 400, ...body, template: true, text: 'QQ群：{qq=12345}' },
      { type: 'image', picture: 'trough', x: 30, y: 460, width: 300, height: 50 },
      {
        type: 'input',
        name: 'input',
        x: 45,
        y: 460,
        width: 270,
        height: 50,
        ...body,
        colour: '#ffffff',
        valign: 'middle',
        prompt: '请输入兑换码',
      },
    ],
  },
];

const clips = [{ name: 'curls', width: 40, height: 40, frames: ['curl1', 'curl2', 'curl3'], interval: 0.2 }];

function open(): void {
  const texture = Texture.from(sheet);
  UIPackage.addFile({ name: 'Demo', components, clips, atlases: ['sheet'], pictures }, () => texture);
  const root = UiRoot.inst;
  stage.addChild(root.displayObject);
  const window_ = UIPackage.createObject('Demo', 'Window')!.asCom!;
  root.addChild(window_);
  window_.followSize(root);

  const list = window_.getChild('list')!.asList!;
  list.setVirtual();
  list.setRenderer(null, (index, cell) => {
    cell.height = index % 5 ? 84 : 140;
    cell.text = `第 ${index + 1} 行`;
    (cell.asCom!.getChild('icon') as UiLoader).url = `ui://Demo/curl${(index % 3) + 1}`;
  });
  list.count = 1000;

  const bar = window_.getChild('bar')!.asProgress!;
  bar.titleMode = 'valueOfMax';
  window_.getChild('add')!.onClick(null, () => bar.glide((Math.round(bar.value) + 10) % 110, 0.3));

  const mover = window_.getChild('mover')!.asCom!;
  const log = mover.getChild('log')!;
  const run = mover.getTransition('run')!;
  run.setHook('half', null, () => {
    log.text += ' half';
  });
  mover.getChild('off')!.enabled = false;
  mover.getChild('play')!.onClick(null, () => {
    log.text = 'play';
    run.play({
      done: Handler.create(null, () => {
        log.text += ' done';
      }),
    });
  });
  Object.assign(window, { kit: window_, ready: true });
}

Object.assign(window, { ready: false });
await engine.start({ canvas: document.querySelector('canvas'), background: '#8FB8A8' });
loader.basePath = `${location.origin}/`;
loadFonts(Handler.create(null, open));
