import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { ChildDef, ComponentDef } from '../../../world/format/screen';
import { loader } from '../../engine/load/Loader';
import { pointer } from '../../engine/pointer/Pointer';
import { AppSetting, DebugLevel } from '../../foundation/AppSetting';
import { replaceCfg } from '../../foundation/Cfg';
import { makePackage } from '../../kit/fixture';
import { BGAsk } from '../../link/BGAsk';
import type { DlgBase } from '../DlgBase';
import { DlgMgr } from '../DlgMgr';
import { loadingScreen, notices } from '../fillings';
import { pass, startUI } from '../fixture';
import { LittleTipsDlg } from './LittleTipsDlg';
import { LoadDlg } from './LoadDlg';
import { LogDlg } from './LogDlg';
import { BtnType, MessageBox } from './MessageBox';
import { MessageDlg } from './MessageDlg';
import { MessageTip } from './MessageTip';

/** What reached the host's console, which is taken over before anything is loaded. */
const written = vi.hoisted(() => {
  vi.resetModules();
  const lines: unknown[][] = [];
  console.log = (...values) => void lines.push(values);
  return lines;
});

const style = { text: '', size: 20, colour: '#000000', x: 0, y: 0, width: 100, height: 30 };
const text = (name: string): ChildDef => ({ type: 'text', name, ...style });
const rich = (name: string): ChildDef => ({ type: 'richtext', name, ...style });
const inside = (name: string, of: string, x = 0): ChildDef => ({ type: 'component', of, name, x, y: 0 });
const window = { width: 720, height: 1280 };
const button: Partial<ComponentDef> & { name: string } = {
  name: 'Button',
  kind: 'button',
  children: [text('title'), { type: 'loader', name: 'icon', x: 0, y: 0, width: 10, height: 10 }],
};

makePackage(
  [
    {
      name: 'MessageTip',
      ...window,
      children: [rich('msg'), { type: 'loader', name: 'icon', x: 0, y: 0, width: 1, height: 1 }],
    },
    { name: 'Bar', width: 200, children: [inside('bar', 'Fill')] },
    { name: 'Fill', width: 200, children: [inside('mask', 'Mask')] },
    { name: 'Mask', width: 200 },
    {
      name: 'LoadDlg',
      ...window,
      children: [text('version'), text('title'), text('debug'), inside('LoadProgress', 'Bar')],
    },
  ],
  { name: 'Loader' },
);
startUI([
  button,
  { name: 'LittleTipsDlg', ...window },
  { name: 'LittleTips', width: 300, height: 60, children: [text('text')] },
  { name: 'MessageDlg', ...window, children: [text('content')] },
  { name: 'LogText', children: [text('msg')] },
  {
    name: 'LogDlg',
    ...window,
    opaque: false,
    children: [
      inside('contentBg', 'LittleTips'),
      inside('contentPanel', 'LogText'),
      inside('clearBtn', 'Button'),
      inside('toggleBtn', 'Button', 200),
    ],
  },
  {
    name: 'MessageBox',
    ...window,
    controllers: [{ name: 'DlgStyle', pages: ['OK', 'YesNo'] }],
    children: [
      rich('msg'),
      { ...text('title'), text: '提示' } as ChildDef,
      inside('btn', 'Button'),
      inside('btn2', 'Button', 200),
      inside('btn3', 'Button'),
      inside('sys_closeButton', 'Button', 400),
    ],
  },
]);

/** What stands in a child of the newest open dialog of the class. */
function read<D extends DlgBase>(type: new () => D, ...children: string[]): string[] {
  const dialogs: DlgBase[] = [];
  DlgMgr.traverse((dlg) => dlg instanceof type && dialogs.push(dlg));
  return children.map((child) => dialogs.at(-1)?.GetUIChild(child)?.text ?? 'none');
}
const openDialogs = () => {
  const names: string[] = [];
  DlgMgr.traverse((dlg) => names.push(dlg.dlgName));
  return names.join(' ');
};

beforeEach(() => {
  AppSetting.innerDebugLevel = DebugLevel.Release;
  vi.spyOn(loader, 'load').mockReturnValue();
});

afterEach(() => {
  DlgMgr.traverse((dlg) => dlg.Close());
  pass(1);
  replaceCfg(null);
  vi.restoreAllMocks();
});

describe('the loading screen', () => {
  it('moves on without ever going back, and shows nothing while it is closed', () => {
    loadingScreen.setInfo('too early', 0.5);
    expect(openDialogs()).toBe('');
    LoadDlg.showLoading();
    const mask =
      DlgMgr.getDlg(LoadDlg)!.GetProgress('LoadProgress') ?? DlgMgr.getDlg(LoadDlg)!.GetUIComp('LoadProgress');
    const width = () => mask!.getChild('bar')!.asCom!.getChild('mask')!.width;
    expect([read(LoadDlg, 'title'), width()]).toEqual([[''], 0]);
    LoadDlg.setVersion('v1');
    loadingScreen.setInfo('登录..', 0.4);
    expect(read(LoadDlg, 'version', 'title')).toEqual(['v1', '登录..']);
    loadingScreen.popError('登录游戏失败');
    expect(read(LoadDlg, 'title')).toEqual(['登录游戏失败']);
    // Three of four files have come, then one asks for ten more, and the line is slow.
    const progress = vi.spyOn(loader, 'progress', 'get');
    const widths = [
      [0, 4],
      [3, 1],
      [4, 10],
      [4, 10],
      [14, 0],
    ].map(([ended, pending]) => {
      progress.mockReturnValue({ pending, ended });
      if (!ended) LoadDlg.setInfo('加载主界面..', 0.6, 0.8);
      pass(1);
      return width();
    });
    expect(widths).toEqual([...new Set(widths)].sort((one, other) => one - other));
    expect(widths.at(-1)).toBeLessThan(200);
    LoadDlg.closeLoading();
    expect(openDialogs()).toBe('');
  });

  it('keeps the last forty lines for developers alone', () => {
    LoadDlg.showLoading();
    loadingScreen.debug('secret');
    expect(read(LoadDlg, 'debug')).toEqual(['']);
    AppSetting.innerDebugLevel = DebugLevel.Test;
    const lines = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => `${from + i}`);
    loadingScreen.debug(lines(1, 45).join('\r\n'));
    loadingScreen.debug('46\r47\n48', 1);
    expect(read(LoadDlg, 'debug')).toEqual([[...lines(9, 47), '48 1'].join('\n')]);
  });
});

describe('a tip', () => {
  it('fades after its time; a newer one takes its place at once', () => {
    const gone = vi.fn();
    MessageTip.popTip('one', null, 0, null, () => gone('one'));
    MessageTip.popSuccessTip('two', 2, null, () => gone('two'));
    expect([gone.mock.calls, openDialogs(), read(MessageTip, 'msg')]).toEqual([[['one']], 'MessageTip', ['two']]);
    MessageTip.popTip('');
    pass(2);
    const tip = DlgMgr.getDlg(MessageTip)!;
    expect(tip.alpha).toBe(1);
    pass(0.5);
    expect(tip.alpha).toBeLessThan(0.5);
    pass(0.15);
    expect([tip.closed, gone.mock.calls]).toEqual([true, [['one'], ['two']]]);
  });

  it('may be followed by another one from whoever hears of its end', () => {
    MessageTip.popInfoTip('before');
    MessageTip.popTip('one', null, 0, null, () => MessageTip.popInfoTip('three'));
    MessageTip.popInfoTip('two');
    expect([openDialogs(), read(MessageTip, 'msg')]).toEqual(['MessageTip', ['three']]);
  });

  it('with a delay leaves the one before it alone until then', () => {
    MessageTip.popInfoTip('now', 9);
    MessageTip.popWarnTip('later', 9, 2);
    pass(1.9);
    expect(read(MessageTip, 'msg')).toEqual(['now']);
    pass(0.2);
    expect(read(MessageTip, 'msg')).toEqual(['later']);
  });

  it('is a little one when the configuration says so', () => {
    MessageTip.popTip('large', 'little');
    expect(openDialogs()).toBe('MessageTip');
    replaceCfg({ MiniCfg: { Tip: { little: 'little' } } as never });
    const gone = vi.fn();
    MessageTip.popTip('small', 'little', null, null, gone);
    expect(openDialogs()).toBe('MessageTip LittleTipsDlg');
    pass(2.1);
    expect([openDialogs(), gone.mock.calls.length]).toEqual(['', 1]);
  });

  it('that rises starts anew for the next text', () => {
    const replaced = vi.fn();
    LittleTipsDlg.Play('one', 0, null, null, replaced);
    const window = DlgMgr.getDlg(LittleTipsDlg)!.window;
    const tip = window.getChildAt(0)!;
    expect([tip.x, tip.y]).toEqual([360, 640]);
    pass(1.75);
    expect(Math.round(tip.y)).toBe(590);
    notices.littleTip('two');
    expect([window.numChildren, tip.x, tip.y, tip.alpha]).toEqual([1, 360, 640, 1]);
    MessageTip.popLittleTip('three', 1, null, { x: 100, y: 200 });
    pass(1.25);
    expect([tip.x, Math.round(tip.y)]).toEqual([100, 150]);
    pass(1);
    expect([openDialogs(), replaced.mock.calls.length]).toEqual(['', 0]);
  });
});

describe('a message box', () => {
  const answers: unknown[] = [];
  const press = (name: string) => DlgMgr.getDlg(MessageBox)!.GetButton(name)!.fireClick();
  const shown = () => {
    const box = DlgMgr.getDlg(MessageBox)!;
    return ['btn', 'btn2', 'btn3', 'sys_closeButton'].filter((name) => box.GetButton(name)!.visible).join(' ');
  };
  beforeEach(() => {
    answers.length = 0;
  });

  it('asks with one button, and closes on it', () => {
    MessageBox.popOK('saved');
    expect(read(MessageBox, 'msg', 'title', 'btn')).toEqual(['saved', '提示', '确定']);
    press('btn');
    expect(openDialogs()).toBe('');
  });

  it.each([
    ['btn', 'yes', true],
    ['btn2', 'no', false],
    ['sys_closeButton', undefined, false],
  ])('tells what was pressed: %s', (name, answer, confirmed) => {
    const caller = { answer: (kind: string) => answers.push(kind) };
    const yes = function (this: typeof caller, { userdata }: { userdata?: unknown }) {
      this.answer(`yes${userdata}`);
    };
    const no = () => answers.push('no');
    MessageBox.popYesNo('sure?', 'title', null, null, caller, yes, no, '').then((box) =>
      box.setCloseDo((ok) => answers.push(ok)),
    );
    expect(read(MessageBox, 'btn', 'btn2', 'title')).toEqual(['确 定', '取 消', 'title']);
    press(name);
    expect(answers).toEqual(answer ? [confirmed, answer] : [confirmed]);
    expect(openDialogs()).toBe('');
  });

  it('hears no quick second tap, which was meant for what had opened it', () => {
    MessageBox.popYesNo('buy?', null, null, null, null, () => answers.push('yes'));
    const tapAfter = (seconds: number) => {
      pass(seconds);
      pointer.press(50, 50);
      pointer.release(50, 50);
      return answers.length;
    };
    expect([tapAfter(0.2), tapAfter(0.3)]).toEqual([0, 1]);
  });

  it('keeps taps that go on from what lay below, which might ask the next question', () => {
    DlgMgr.fetchDlg(MessageDlg);
    MessageBox.popOK('bought');
    const openAfter = (seconds: number) => {
      pass(seconds);
      pointer.press(50, 50);
      pointer.release(50, 50);
      pass(0.5);
      return openDialogs();
    };
    expect([openAfter(0.5), openAfter(0.4), openAfter(0)]).toEqual(['MessageDlg', 'MessageDlg', '']);
  });

  it('may stay open, but a plain no closes it', () => {
    MessageBox.popYesNo('again?', null, null, null, null, () => answers.push('yes'), null, null, false);
    press('btn');
    press('btn');
    expect([answers, openDialogs()]).toEqual([['yes', 'yes'], 'MessageBox']);
    press('btn2');
    expect(openDialogs()).toBe('');
  });

  it('shows what yes costs, hides its close button, and closes by itself when told so', () => {
    MessageBox.popYesNo('double?', null, null, null, null, null, null, null, true, BtnType.Share, 3, true);
    const box = DlgMgr.getDlg(MessageBox)!;
    expect([shown(), box.GetButton('btn3')!.icon]).toEqual(['btn2 btn3', 'ui://GameUI/icon_share']);
    box.setCloseDo((ok) => answers.push(ok));
    pointer.press(600, 1200);
    pointer.release(600, 1200);
    pass(2.9);
    expect(answers).toEqual([]);
    pass(0.2);
    expect([answers, openDialogs()]).toEqual([[false], '']);
  });

  it('bubbles up once the player is logged in; then the answer comes before it has gone', () => {
    vi.spyOn(BGAsk.loginData, 'valid', 'get').mockReturnValue(true);
    notices.askYesNo('logged in?', null, null, (ok) => answers.push(ok));
    notices.askOK('sure?', () => answers.push('sure'));
    const boxes: DlgBase[] = [];
    DlgMgr.traverse((dlg) => boxes.push(dlg));
    expect(boxes.map((box) => box.alpha)).toEqual([0, 0]);
    pass(0.5);
    for (const box of boxes) box.GetButton('btn')!.fireClick();
    expect(answers).toEqual(['sure']);
    pass(0.5);
    expect([answers, openDialogs()]).toEqual([['sure', true], '']);
  });
});

it('shows one plain message at a time', () => {
  MessageDlg.pop('one');
  MessageDlg.pop('two');
  expect([openDialogs(), read(MessageDlg, 'content')]).toEqual(['MessageDlg', ['two']]);
});

describe('the console on the screen', () => {
  const content = () => DlgMgr.getDlg(LogDlg)?.GetUIChild('msg', 'contentPanel')?.text;

  it('takes part in what the program writes, until it is closed', () => {
    const real = { ...console };
    written.length = 0;
    LogDlg.open(true);
    console.log('abc', 1);
    console.error('bad');
    const shown = content();
    LogDlg.open(false);
    console.log('after');
    expect(shown).toBe('"abc" 1\n"bad"\n');
    expect(written).toEqual([['abc', 1], ['bad'], ['after']]);
    expect([console.error, console.warn, openDialogs()]).toEqual([real.error, real.warn, '']);
  });

  it('writes one line a call, and opens itself for it', () => {
    LogDlg.log('abc', 1, { a: 1 });
    LogDlg.log(1n, () => {});
    LogDlg.log();
    expect(content()).toBe('"abc" 1 {"a":1}\nconsole error! function\n');
    const dlg = DlgMgr.getDlg(LogDlg)!;
    const shown = () => ['contentBg', 'contentPanel', 'clearBtn'].map((name) => dlg.GetUIChild(name)!.visible).join();
    expect(shown()).toBe('false,false,false');
    const tap = (x: number, toX = x) => {
      pointer.press(x, 50);
      pointer.move(toX, 50);
      pointer.release(toX, 50);
    };
    tap(250, 450);
    expect([dlg.GetUIChild('toggleBtn')!.x, shown()]).toEqual([400, 'false,false,false']);
    tap(450);
    expect(shown()).toBe('true,true,true');
    tap(50);
    expect(content()).toBe('');
  });
});
