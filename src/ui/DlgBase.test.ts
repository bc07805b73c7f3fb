import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { sheets } from '../engine/load/sheets';
import { pointer } from '../engine/pointer/Pointer';
import { Event } from '../engine/tree/Event';
import { stage } from '../engine/tree/Stage';
import { replaceCfg } from '../foundation/Cfg';
import { frameClock } from '../foundation/FrameClock';
import { xlaya } from '../foundation/xlaya';
import { makePackage } from '../kit/fixture';
import { GComponent } from '../kit/GComponent';
import { DlgBase, DlgStatus } from './DlgBase';
import { DlgLayer } from './DlgLayer';
import { DlgMgr } from './DlgMgr';
import { pass, startUI } from './fixture';
import { PictureWait } from './PictureWait';
import { guideSlot, parkVisibilitySlot } from './services';
import { UIDocker } from './UIDocker';
import { UIWrapperBase } from './UIWrapperBase';

const part = (name: string, x: number) =>
  ({ type: 'graph', name, shape: 'rect', x, y: 0, width: 100, height: 100 }) as const;

startUI([
  { name: 'Plain', width: 720, height: 1280, children: [part('sys_closeButton', 0), part('sys_helpButton', 200)] },
  { name: 'Dark', width: 720, height: 1280, children: [part('sys_black', 0), part('shop', 300)] },
  { name: 'Tall', width: 720, height: 1280, leastHeight: 1200, children: [] },
]);

/** Notes its hooks; each test gives it what it needs. */
class Screen extends DlgBase {
  static log: string[] = [];
  static alpha = 0.7;
  static onInit: (dlg: Screen) => void = () => {};

  constructor(name = 'Plain') {
    super(name);
  }

  override OnInit(): void {
    Screen.log.push('init');
    Screen.onInit(this);
  }
  override OnVisible(visible: boolean): void {
    Screen.log.push(`visible ${visible}`);
  }
  override OnClose(): void {
    Screen.log.push(`close ${this.closed}`);
  }
  override OnDockOut(): void {
    Screen.log.push('dockOut');
  }
  override OnHelp(): void {
    Screen.log.push('help');
  }
  override OnSize(): void {
    Screen.log.push('size');
  }
  override OnPosition(): void {
    Screen.log.push('position');
  }
  override OnGetBGAlpha(): number {
    return Screen.alpha;
  }
  override onSceneState(): number {
    return 2;
  }
}

class Dark extends Screen {
  constructor() {
    super('Dark');
  }
}

class Tall extends Screen {
  constructor() {
    super('Tall');
  }
}

let states: string[];
const layer = () => DlgMgr.getLayerRoot(DlgLayer.Normal);
const tap = (x: number, y: number) => {
  pointer.press(x, y);
  pointer.release(x, y);
};
function open<D extends Screen>(type: new () => D): D {
  let opened: D | null = null;
  DlgMgr.fetchDlg(type, (dlg) => {
    opened = dlg;
  });
  return opened!;
}

/** They never come. */
function losePictures(): void {
  vi.spyOn(sheets, 'missingIn').mockImplementation((...views) => views.length);
  vi.spyOn(sheets, 'areComplete', 'get').mockReturnValue(false);
}

beforeEach(() => {
  Screen.log = [];
  Screen.alpha = 0.7;
  Screen.onInit = () => {};
  states = [];
  parkVisibilitySlot.fill({
    pushState: ({ dlgName, state }) => states.push(`${dlgName} ${state}`),
    removeState: (name) => states.push(`${name} gone`),
  });
});

afterEach(() => {
  DlgMgr.traverse((dlg) => dlg.Close());
  pass(1);
  expect(layer().numChildren).toBe(0);
  guideSlot.fill(null);
  replaceCfg(null);
  xlaya.isTest = false;
  vi.restoreAllMocks();
});

describe('a screen without animation', () => {
  it('stands and is gone within the calls, its window one frame later', () => {
    const dlg = open(Screen);
    const { window } = dlg;
    expect([dlg.status, layer().children.at(-1), window.width, window.height]).toEqual([1, window, 720, 1280]);
    expect([Screen.log, states]).toEqual([['init', 'visible true'], ['Plain 2']]);
    dlg.Close();
    dlg.Close();
    expect([dlg.status, DlgMgr.getDlg(Screen), window.disposed]).toEqual([DlgStatus.Closed, null, false]);
    expect(Screen.log.slice(2)).toEqual(['visible false', 'close false']);
    expect(states).toEqual(['Plain 2', 'Plain gone']);
    frameClock.step(16);
    expect(window.disposed).toBe(true);
  });

  it('lets the park be seen until its own pictures have come', () => {
    PictureWait.start();
    const missing = vi.spyOn(sheets, 'missingIn').mockReturnValue(1);
    const dlg = open(Screen);
    pass(0.1);
    expect([states, dlg.window.displayObject.view.renderable]).toEqual([[], false]);
    missing.mockReturnValue(0);
    pass(0.1);
    expect([states, dlg.window.displayObject.view.renderable]).toEqual([['Plain 2'], true]);
  });

  it('begins what is to be watched only when its pictures have come', () => {
    PictureWait.start();
    const missing = vi.spyOn(sheets, 'missingIn').mockReturnValue(1);
    const film = vi.fn();
    const dlg = open(Screen);
    dlg.whenSeen(film);
    pass(1);
    expect(film).not.toHaveBeenCalled();
    missing.mockReturnValue(0);
    pass(0.1);
    expect(film).toHaveBeenCalledTimes(1);
    dlg.whenSeen(film);
    expect(film).toHaveBeenCalledTimes(2);
  });

  it('begins nothing when it is closed in the frame in which it would come', () => {
    PictureWait.start();
    const missing = vi.spyOn(sheets, 'missingIn').mockReturnValue(1);
    const [first, second] = [open(Screen), open(Dark)];
    const film = vi.fn();
    first.whenSeen(() => second.Close());
    second.whenSeen(film);
    missing.mockReturnValue(0);
    pass(0.1);
    expect([second.closed, film.mock.calls.length]).toEqual([true, 0]);
  });

  it('takes no press while it waits for pictures; who still presses after a while sees it without them', () => {
    makePackage([{ name: 'LoadProgress' }], { name: 'Loader' });
    PictureWait.start();
    losePictures();
    const dlg = open(Screen);
    const seen = [0.1, 1, 2].map((seconds) => {
      pass(seconds);
      tap(50, 50);
      pass(0.1);
      return dlg.window.displayObject.view.renderable;
    });
    expect([seen, dlg.closed]).toEqual([[false, false, true], false]);
    pass(0.4);
    tap(50, 50);
    expect(dlg.closed).toBe(true);
  });

  it('shows also a question without its pictures, to who presses while they and others are on their way', () => {
    makePackage([{ name: 'LoadProgress' }], { name: 'Loader' });
    PictureWait.start();
    losePictures();
    open(Screen);
    pass(3);
    Screen.onInit = (dlg) => dlg.setLayer(DlgLayer.Topest);
    const question = open(Dark);
    pass(0.5);
    const seen = [350, 50].map((x) => {
      const { renderable } = question.window.displayObject.view;
      tap(x, 50);
      pass(0.1);
      return renderable;
    });
    expect(seen).toEqual([false, true]);
  });

  it('takes no press either while only its letters are drawn, and keeps it from what lies below', () => {
    const lower = open(Screen);
    pass(0.5);
    PictureWait.start();
    const ready = vi.spyOn(sheets, 'areHereFor').mockReturnValue(false);
    vi.spyOn(Screen.prototype, 'onSceneState').mockReturnValue(0);
    const upper = open(Dark);
    upper.GetUIChild('shop')!.onClick(null, () => upper.Close());
    for (const x of [350, 50]) tap(x, 50);
    expect([lower.valid, upper.valid]).toEqual([true, true]);
    ready.mockReturnValue(true);
    pass(0.1);
    tap(350, 50);
    expect(upper.closed).toBe(true);
  });

  it('comes soon where frames are long, too', () => {
    PictureWait.start();
    vi.spyOn(sheets, 'areHereFor').mockReturnValue(false);
    vi.spyOn(Screen.prototype, 'onSceneState').mockReturnValue(0);
    const { view } = open(Screen).window.displayObject;
    const seen = [300, 300, 300].map((length) => {
      frameClock.step(length);
      return view.renderable;
    });
    expect(seen).toEqual([false, false, true]);
  });

  it('hides and shows without ending', () => {
    const dlg = open(Screen);
    dlg.Hide();
    expect(open(Screen).visible).toBe(false);
    DlgMgr.fetchShowDlg(Screen);
    expect([dlg.visible, dlg.valid]).toEqual([true, true]);
    expect(Screen.log.slice(2)).toEqual(['visible false', 'dockOut', 'dockOut', 'visible true', 'dockOut']);
  });

  it('tells of changes of place and size, once each', () => {
    const dlg = open(Screen);
    Screen.log = [];
    dlg.setSize(720, 1280);
    dlg.width = 700;
    dlg.setPosition(0, 0);
    dlg.y = 5;
    expect(Screen.log).toEqual(['size', 'position']);
  });

  it('grows with the stage, and keeps the room that was made for a notch', () => {
    const dlg = open(Screen);
    dlg.window.y += 40;
    dlg.window.height -= 40;
    stage.fit(720, 1500);
    expect([dlg.window.y, dlg.window.height]).toEqual([40, 1460]);
    stage.fit(720, 1280);
  });

  it('is smaller as a whole on a stage that is too low for it', () => {
    stage.fit(720, 960);
    const { window } = open(Tall);
    expect([window.scaleX, window.scaleY, window.width, window.height]).toEqual([0.8, 0.8, 900, 1200]);
    stage.fit(720, 1280);
  });
});

describe('taps', () => {
  const openLongAgo: typeof open = (type) => {
    const dlg = open(type);
    pass(0.5);
    return dlg;
  };

  it('beside the panel close, unless the screen says no; help and close buttons answer', () => {
    openLongAgo(Screen);
    tap(250, 50);
    expect(Screen.log.at(-1)).toBe('help');
    tap(500, 900);
    expect(DlgMgr.getDlg(Screen)).toBe(null);
    const stays = vi.spyOn(Screen.prototype, 'OnBgClickClose').mockReturnValue(false);
    const dlg = openLongAgo(Screen);
    tap(500, 900);
    expect([dlg.valid, stays.mock.calls.length]).toEqual([true, 1]);
    tap(50, 50);
    expect(dlg.closed).toBe(true);
  });

  it('leave a screen open that has only just come: they were meant for the button that opens it', () => {
    const dlg = open(Screen);
    pass(0.2);
    tap(500, 900);
    expect(dlg.valid).toBe(true);
  });

  it('reach only the upper of two screens, and close them one by one', () => {
    const lower = openLongAgo(Screen);
    const upper = openLongAgo(Dark);
    tap(500, 900);
    expect([lower.valid, upper.closed]).toEqual([true, true]);
    pass(0.4);
    tap(500, 900);
    expect(lower.closed).toBe(true);
  });

  it('of a finger that goes on tapping reach neither what lay below a closed screen nor what has just come', () => {
    const closedAfter = (seconds: number, x: number, y: number) => {
      pass(seconds);
      const count = layer().numChildren;
      tap(x, y);
      frameClock.step(0);
      return layer().numChildren < count;
    };
    const openAnother = () => DlgMgr.createDlg(Screen);
    for (let i = 0; i < 4; i += 1) openAnother();
    expect([closedAfter(0.5, 50, 50), closedAfter(0.3, 80, 20), closedAfter(0.1, 50, 50)]).toEqual([true, false, true]);
    expect([closedAfter(0.5, 500, 900), closedAfter(0.3, 520, 880), closedAfter(0, 50, 50)]).toEqual([
      true,
      false,
      true,
    ]);
    pass(0.5);
    openAnother();
    expect([closedAfter(0.3, 50, 50), closedAfter(0.1, 50, 50)]).toEqual([false, true]);
  });

  it('leave a place that has just been tapped to a finger that moves on: it drags what lies there, and clicks nothing', () => {
    const lower = openLongAgo(Screen);
    openLongAgo(Dark);
    tap(500, 900);
    const held = vi.fn();
    lower.GetUIChild('sys_helpButton')!.displayObject.on(Event.MOUSE_DOWN, null, held);
    const presses = vi.fn();
    stage.on(Event.ANY_PRESS, null, presses);
    pointer.press(500, 900);
    pointer.move(540, 900);
    expect(held).not.toHaveBeenCalled();
    for (const x of [220, 250]) pointer.move(x, 50);
    pointer.release(250, 50);
    expect([held.mock.calls.length, presses.mock.calls.length, Screen.log.includes('help')]).toEqual([1, 1, false]);
  });

  it('close the screen that was brought to the front first', () => {
    const lower = openLongAgo(Screen);
    const upper = openLongAgo(Dark);
    lower.moveToFront();
    tap(500, 900);
    expect([lower.closed, upper.valid]).toEqual([true, true]);
  });

  it('pass a hidden screen and its dimmer', () => {
    const lower = openLongAgo(Screen);
    const upper = openLongAgo(Dark);
    upper.Hide();
    tap(500, 900);
    expect([lower.closed, upper.valid]).toEqual([true, true]);
  });

  it('on a dark ground of its own close a screen without a dimmer', () => {
    Screen.alpha = 0;
    const dlg = openLongAgo(Dark);
    expect(layer().numChildren).toBe(1);
    tap(350, 50);
    expect(dlg.valid).toBe(true);
    tap(50, 50);
    expect(dlg.closed).toBe(true);
  });
});

describe('a screen that docks', () => {
  beforeEach(() => {
    Screen.onInit = (dlg) => dlg.dock(UIDocker.Dock.Bubble);
  });

  it('leaves the park alone when its pictures come on its way out', () => {
    PictureWait.start();
    const missing = vi.spyOn(sheets, 'missingIn').mockReturnValue(1);
    const dlg = open(Screen);
    pass(0.1);
    dlg.Close();
    missing.mockReturnValue(0);
    pass(1);
    expect([dlg.closed, states]).toEqual([true, ['Plain gone']]);
  });

  it('comes with its dimmer, and ends only when it has gone', () => {
    const dlg = open(Screen);
    const [dimmer, window] = layer().children;
    expect([window.alpha, dimmer.alpha]).toEqual([0, 0]);
    pass(0.5);
    expect([window.scaleX, dimmer.alpha, Screen.log.at(-1)]).toEqual([1, 0.7, 'dockOut']);
    dlg.Close();
    dlg.Close();
    expect([dlg.valid, window.touchable]).toEqual([true, false]);
    pass(0.5);
    expect([dlg.closed, Screen.log.filter((line) => line.startsWith('close')).length]).toEqual([true, 1]);
  });

  it('stays when it is asked for on its way out; the park it had dimmed stays as it is', () => {
    const dlg = open(Screen);
    pass(0.5);
    dlg.Close();
    pass(0.2);
    expect(open(Screen)).toBe(dlg);
    pass(0.5);
    expect([dlg.valid, dlg.window.alpha, dlg.window.touchable]).toEqual([true, 1, true]);
    expect(states).toEqual(['Plain 2', 'Plain gone']);
  });

  it('does what was asked last: a hide after a close leaves it open', () => {
    const dlg = open(Screen);
    pass(0.5);
    dlg.Close();
    dlg.Hide();
    pass(0.5);
    expect([dlg.valid, dlg.visible]).toEqual([true, false]);
    dlg.Close();
    expect(dlg.closed).toBe(false);
    dlg.Show();
    pass(0.5);
    dlg.Hide();
    dlg.Close();
    pass(0.5);
    expect(dlg.closed).toBe(true);
  });

  it('just stands there while a guide runs', () => {
    guideSlot.fill({ isGuiding: () => true });
    const dlg = open(Screen);
    expect([dlg.window.alpha, Screen.log]).toEqual([1, ['init', 'visible true']]);
  });
});

it('takes window and dimmer along, even when a part of it fails at its end', () => {
  class Part extends UIWrapperBase {
    override onDestroy(): void {
      throw new Error('gone already');
    }
  }
  const dlg = open(Screen);
  dlg.wrapUI(Part, 'sys_helpButton');
  expect(() => dlg.Close()).toThrow('gone already');
  frameClock.step(16);
  expect([dlg.closed, layer().numChildren]).toEqual([true, 0]);
});

describe('a build that breaks off', () => {
  const fail = () => {
    throw new Error('no data');
  };

  it('leaves nothing behind, and the screen opens the next time', () => {
    const error = vi.spyOn(console, 'error').mockReturnValue();
    Screen.onInit = fail;
    expect(open(Screen)).toBe(null);
    expect(String(error.mock.calls[0])).toContain('Dlg._realInit');
    frameClock.step(16);
    expect(layer().numChildren).toBe(0);
    Screen.onInit = () => {};
    expect(open(Screen).valid).toBe(true);
  });

  it('lets developers see the error', () => {
    xlaya.isTest = true;
    Screen.onInit = fail;
    expect(() => open(Screen)).toThrow('no data');
    class Unknown extends Screen {
      constructor() {
        super('Unknown');
      }
    }
    expect(() => open(Unknown)).toThrow('no component Unknown');
    expect(DlgMgr.getDlg(Unknown)).toBe(null);
  });

  it('is no error when the screen closes itself', () => {
    Screen.onInit = (dlg) => dlg.Close();
    expect([open(Screen), Screen.log, states]).toEqual([
      null,
      ['init', 'visible false', 'close false'],
      ['Plain gone'],
    ]);
  });
});

it('hides what the configuration closes in this build', () => {
  replaceCfg({ Occ: { UI: { Dark: [{ name: 'shop', debug: 'all' }] } } });
  expect(open(Dark).GetUIChild('shop')?.visible).toBe(false);
});

it('lets pictures take turns', () => {
  const dlg = open(Screen);
  const frame = dlg.window.addChild(new GComponent());
  dlg.applyFrameAnim(frame, ['ui://GameUI/a', 'ui://GameUI/b']);
  const shown = () => frame.children.map((picture) => picture.visible);
  expect(shown()).toEqual([true, false]);
  pass(0.21);
  expect(shown()).toEqual([false, true]);
  pass(0.2);
  expect(shown()).toEqual([true, false]);
});
