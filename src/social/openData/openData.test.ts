/*
 * Runs the open-data side of the platform against a fake script that records messages and owns a
 * canvas. The setup builds a new `wxOpen` for each test once the stubbed host is in place, and
 * `pass` moves the time on. Widgets gather requests until a frame goes by, send one render, then
 * show their part of the shared canvas as a texture. Reading messages through `told` or `names`
 * empties the record, so a later check sees just what came since.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { Texture } from '../../engine/pixi';
import { Sprite } from '../../engine/tree/Sprite';
import { replaceCfg } from '../../foundation/Cfg';
import { Platform } from '../../platform/Platform';
import { quiet } from '../../platform/standins/fixture';
import { StandinOpenData } from '../../platform/standins/StandinOpenData';
import { pass } from '../../ui/fixture';
import { wxColorStyle } from './wxColorStyle';
import { wxImageStyle } from './wxImageStyle';
import { wxOpen } from './wxOpen';
import type { wxOpenGUI } from './wxOpenGUI';
import { FieldType } from './wxRankWidget';
import { wxTextStyle } from './wxTextStyle';
import { immediateBindIntervals } from './wxWidget';

let script: StandinOpenData;
let open: wxOpen;
let gui: wxOpenGUI;

/** What the script has been told since the last time, without the command. */
const told = () =>
  script.messages
    .splice(0)
    .map(({ _sys_command, _sys_callee, _sys_func, ...rest }) => [_sys_func ?? _sys_command, rest]);
const names = () => told().map(([name]) => name);

Platform.init({ createRankPolicy: () => null });

beforeEach(() => {
  quiet();
  replaceCfg({ SystemCfg: { versionCode: 7 } } as never);
  script = new StandinOpenData();
  // Must stand before `init`, which already sends the script its first message.
  vi.stubGlobal('wx', { getOpenDataContext: () => script });
  open = new wxOpen();
  open.init();
  gui = open.openGUI!;
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  replaceCfg(null);
});

it('tells the script of the game, the player and whatever else', () => {
  open.postMsg('selfID', 'me');
  open.rpc('GUI', 'renderAll');
  expect(script.messages).toEqual([
    { _sys_command: 'init', vc: 7, test: false },
    { _sys_command: 'selfID', value: 'me' },
    { _sys_command: 'rpc', _sys_callee: 'GUI', _sys_func: 'renderAll' },
  ]);
});

it.each([
  ['has no such script', {}],
  ['breaks', { getOpenDataContext: () => ({ postMessage: () => expect.fail('broken') }) }],
])('goes on where the host %s', (_, host) => {
  // The second host throws at a message; neither case may stop the widget's calls or the passing
  // of time, and the sprite merely stays without a picture.
  vi.stubGlobal('wx', host);
  const silent = new wxOpen();
  silent.init();
  const sprite = new Sprite();
  silent.openGUI!.createWidget('mood', sprite, 100, 50).refresh();
  pass(1);
  expect([sprite.visible, sprite.view.children.length]).toEqual([true, 0]);
});

it('has a widget drawn once for all that is asked in a frame, and shows its part of the canvas', () => {
  const sprite = new Sprite();
  const widget = gui.createWidget('mood', sprite, 100, 50);
  widget.bgColor = '#ffffff';
  // Creating a widget and colouring it sends nothing; the one `init` comes from the setup.
  pass(1);
  expect([sprite.visible, names()]).toEqual([false, ['init']]);

  widget.refresh('sad');
  // Overwrites the data of the call before: the one render of this frame carries `glad`.
  widget.refresh('glad');
  pass(0.02);
  const place = { x: 0, y: 0, width: 100, height: 50 };
  expect(told()).toEqual([
    ['renderAll', {}],
    ['render', { id: 1, type: 'mood', ...place, bg: { color: '#ffffff' }, data: 'glad' }],
  ]);
  // The size of the block with its border of 2.
  expect(script.canvas).toMatchObject({ width: 102, height: 52 });

  // This block, 202 wide with its border, lies beside the first: 102 + 202 = 304. The first
  // widget's frame keeps its 100 by 50 within the larger source.
  const other = gui.createRankWidget(new Sprite(), 200, 100);
  other.refresh();
  pass(0.2);
  const { texture } = sprite.view.children[0] as unknown as { texture: Texture };
  expect([sprite.visible, texture.source.width, texture.frame.width, texture.frame.height]).toEqual([
    true,
    304,
    100,
    50,
  ]);
});

it('looks at the canvas again and again, and once more when that has changed its size', () => {
  const sprite = new Sprite();
  const looks = vi.spyOn(sprite.view, 'addChildAt');
  const widget = gui.createWidget('mood', sprite, 100, 50);
  // Counts one stretch of time alone, as the spy is cleared before the time passes.
  const looksIn = (seconds: number) => {
    looks.mockClear();
    pass(seconds);
    return looks.mock.calls.length;
  };
  widget.refresh();
  // One look falls between 0.08 and 0.18 seconds, four more come up to 8.98, then none: the
  // looking ends by itself.
  expect([looksIn(0.08), looksIn(0.1), looksIn(8.8), looksIn(20)]).toEqual([0, 1, 4, 0]);

  // With these intervals a single look ends it.
  widget.bindIntervals = immediateBindIntervals;
  widget.refresh();
  expect([looksIn(0.6), looksIn(20)]).toEqual([1, 0]);
  // A block of 300 by 300 makes the canvas grow; the first widget looks again although nobody has
  // refreshed it, since its share of the canvas has changed.
  gui.createWidget('other', new Sprite(), 300, 300).refresh();
  expect([looksIn(0.6), looksIn(0.5), looksIn(20)]).toEqual([1, 1, 0]);
});

it('forgets a widget that is hidden, and draws it when it is shown if somebody has asked meanwhile', () => {
  const widget = gui.createWidget('mood', new Sprite(), 100, 50);
  const afterwards = (change: () => void) => {
    change();
    pass(0.02);
    return names();
  };
  // The result is dropped: this clears `init` and the first render out of the record.
  afterwards(() => widget.refresh());
  expect(afterwards(() => (widget.visible = false))).toEqual(['remove']);
  expect(afterwards(() => (widget.visible = true))).toEqual([]);
  widget.visible = false;
  // The request is remembered rather than sent; its render comes with the next showing.
  expect(afterwards(() => widget.refresh())).toEqual([]);
  expect(afterwards(() => (widget.visible = true))).toEqual(['render']);
  expect(afterwards(() => gui.removeWidget(widget))).toEqual(['remove']);
  // Its block is free again: the next one lies there.
  afterwards(() => gui.createWidget('next', new Sprite(), 100, 50).refresh());
  // Had the removed widget kept its block, the canvas would have to be larger than 102 by 52.
  expect(script.canvas).toMatchObject({ width: 102, height: 52 });
});

it('describes a rank list, and turns its pages once', () => {
  const widget = gui.createRankWidget(new Sprite(), 300, 200);
  // Takes the last message of the frame, since others may come before the render.
  const rendered = () => {
    pass(0.02);
    return told().at(-1)![1];
  };
  widget.refresh();
  expect(rendered()).toMatchObject({
    type: 'rank',
    rank: 'friend',
    cellWidth: 100,
    rowHeight: 50,
    vertPadding: 0,
    pageMove: 0,
    pageSet: -1,
    fields: [],
  });
  // Moves add up within a frame. Choosing a list afterwards puts both `pageMove` and `pageSet` to
  // 0 for the next render.
  widget.movePage(1);
  widget.movePage(1);
  expect(rendered()).toMatchObject({ pageMove: 2 });
  widget.setRankList('chat', 'ticket');
  expect(rendered()).toMatchObject({ rank: 'chat', shareTicket: 'ticket', pageMove: 0, pageSet: 0 });

  widget.setRowBg('row.png', new wxImageStyle('fit'));
  // Width comes before x: the field spans 10 to 110, and a gap of 4 puts the next one at 114.
  widget.addField(FieldType.Text, 'name', 100, 10, new wxTextStyle(40));
  widget.addDetailField(FieldType.Text, 'const', { const: '分', x: widget.nextFieldX(4) });
  const font = 'normal normal normal 40px/40px sans-serif';
  // `pageSet` is back at -1, so the 0 of the new list was sent just once.
  expect(rendered()).toMatchObject({
    pageSet: -1,
    rowBg: {
      image: 'row.png',
      rect: { sx: 0, rx: 0, sy: 0, ry: 0, sw: 1, rw: 0, sh: 1, rh: 0 },
      style: { scaleType: 'fit' },
    },
    fields: [
      { type: 'text', name: 'name', x: 10, width: 100, style: { font, color: '#000000' } },
      { type: 'text', name: 'const', const: '分', x: 114 },
    ],
  });
});

it('writes styles into records', () => {
  expect(new wxTextStyle().font).toBe(wxTextStyle.defaultFont);

  const image = new wxImageStyle();
  expect(image.toJson()).toEqual({});
  image.setScaleType('keep', 40, 30);
  const record = image.toJson();
  expect(record).toEqual({ scaleType: 'keep', width: 40, height: 30, changed: true });
  record.changed = false;
  // With nothing set in between, writing into the same record doesn't raise the flag again.
  expect(image.toJson(record).changed).toBe(false);
  // Clears the type and its size, and the record written before must lose those values, too.
  image.setScaleType();
  expect(image.toJson(record)).toEqual({ changed: true });

  const colour = new wxColorStyle();
  // A single stop without a gradient comes out as a plain colour.
  colour.addColorStop(0, '#ff0000');
  expect([colour.toJson(), colour.changed]).toEqual([{ color: '#ff0000' }, false]);
  colour.setLinearGradient(0, 0, 0, 1);
  const line = { startX: 0, startY: 0, endX: 0, endY: 1 };
  // In the record the image wins over the gradient; the clone below carries the gradient and its
  // stop but not the image.
  colour.image = 'sky.png';
  expect(colour.toJson()).toEqual({ image: 'sky.png' });
  expect(colour.clone().toJson()).toEqual({ colorStops: [{ stop: 0, color: '#ff0000' }], linearGradient: line });
});
