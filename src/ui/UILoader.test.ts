import { deflateSync } from 'node:zlib';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { loader, type ResourceEntry } from '../engine/load/Loader';
import { replaceCfg } from '../foundation/Cfg';
import type { Handler } from '../foundation/Handler';
import { noticeSlot } from '../foundation/notices';
import { UIPackage } from '../kit/UIPackage';
import { DlgBase } from './DlgBase';
import { DlgLayer } from './DlgLayer';
import { DlgMgr } from './DlgMgr';
import { pass, startUI } from './fixture';
import { UILoader, type UIPackInfo, UIPackState } from './UILoader';
import { UIPrepare } from './UIPrepare';

startUI([]);

let count = 0;
let requests: { entries: ResourceEntry[]; done: Handler }[];
let ui: UILoader;
let log: string[];
const note = (pack: UIPackInfo | null, ready: boolean) => log.push(`${pack?.name.replace(/\d+/, '')} ${ready}`);

/** Describes a package that nobody has loaded; its files hold the component "Box". */
function describePack(name = `Pack${++count}`): UIPackInfo {
  const path = `UI/${name}`;
  return { name, path, resources: [{ url: `${path}.obj`, type: 'buffer' }] };
}
function answer(came: boolean): void {
  for (const { done } of requests.splice(0)) done.runWith(came);
}

beforeEach(() => {
  requests = [];
  log = [];
  ui = new UILoader();
  vi.spyOn(UILoader, 'me', 'get').mockReturnValue(ui);
  vi.spyOn(loader, 'load').mockImplementation((entries, done) => {
    requests.push({ entries: entries as ResourceEntry[], done: done! });
  });
  vi.spyOn(loader, 'getRes').mockImplementation((url) => {
    const name = url.slice(url.lastIndexOf('/') + 1, -'.obj'.length);
    const components = ['Box', 'MessageTip'].map((component) => ({
      name: component,
      width: 9,
      height: 9,
      children: [],
    }));
    return deflateSync(JSON.stringify({ name, components, clips: [], atlases: [], pictures: {} }));
  });
  vi.spyOn(console, 'log').mockReturnValue();
});

afterEach(() => {
  vi.restoreAllMocks();
  replaceCfg(null);
});

describe('a package', () => {
  it('is loaded once for everybody, and answers inside the call from then on', () => {
    const pack = describePack();
    ui.preparePack(pack, note);
    ui.preparePack({ ...pack, path: 'elsewhere' }, note);
    expect([requests.length, log, ui.getPackState(pack.name)]).toEqual([1, [], UIPackState.Loading]);
    expect(ui.loadUISync('Box', pack)).toBe(null);
    answer(true);
    ui.preparePack(pack.name, note);
    expect([log, requests]).toEqual([['Pack true', 'Pack true', 'Pack true'], []]);
    expect(ui.loadUISync('Box', pack)?.address).toBe(`ui://${pack.name}/Box`);
  });

  it('that has failed stays failed, unless somebody goes on trying', () => {
    const pack = describePack();
    ui.preparePack(pack, note);
    answer(false);
    pass(5);
    ui.preparePack(pack, note, null, true);
    expect([log, requests]).toEqual([['Pack false', 'Pack false'], []]);

    log = [];
    ui.preparePack(describePack(), note, null, true);
    for (const came of [false, false, true]) {
      answer(came);
      pass(2);
    }
    expect([log, requests]).toEqual([['Pack false', 'Pack false', 'Pack true'], []]);
  });

  it('that the kit can not read has not come', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    vi.spyOn(loader, 'getRes').mockReturnValue(new Uint8Array([1, 2, 3]));
    ui.preparePack(describePack(), note);
    answer(true);
    expect(log).toEqual(['Pack false']);
  });

  it('that nobody has described is not there', () => {
    ui.preparePack('unknown', note);
    expect([log, ui.getPackState('unknown'), ui.getPackageFullname('')]).toEqual([['undefined false'], 0, 'GameUI']);
  });
});

it('builds an object when its package comes, unless the request was called off', () => {
  const pack = describePack();
  const done = vi.fn();
  const kept = ui.fetchUI('Box', pack, done);
  const released = ui.fetchUI('Box', pack, done);
  expect([kept.ui, ui.releaseUI(released)]).toEqual([null, null]);
  answer(true);
  expect([done.mock.calls, released.ui]).toEqual([[[kept]], null]);
  const object = kept.ui!;
  ui.releaseUI(kept, true);
  expect([object.disposed, kept.ui]).toEqual([true, null]);
});

describe('a screen with a package of its own', () => {
  const pack = describePack();
  class Own extends DlgBase {
    constructor() {
      super('Box', DlgLayer.Normal, pack.name, pack.resources, false, pack.path);
    }
  }

  it('opens when that has come, tells the player of failures, and calls everybody back in turn', () => {
    const littleTip = vi.fn();
    noticeSlot.fill({ littleTip });
    for (const name of ['first', 'second']) DlgMgr.fetchDlg(Own, () => log.push(name));
    expect([DlgMgr.getDlg(Own), requests.length]).toEqual([null, 1]);
    answer(false);
    expect([littleTip.mock.calls, log]).toEqual([[['打开界面失败，请检查网络状态！']], []]);
    pass(2);
    DlgMgr.closeDlg(Own);
    answer(true);
    expect([DlgMgr.getDlg(Own), log]).toEqual([null, ['first', 'second']]);
    noticeSlot.fill(null);
  });

  it('forgets those who wait once somebody has closed it', () => {
    vi.spyOn(ui, 'preparePack').mockImplementation((_pack, callback, caller) => {
      requests.push({ entries: [], done: { runWith: () => callback!.call(caller, pack, true) } as unknown as Handler });
    });
    DlgMgr.fetchDlg(Own, (dlg) => dlg.Close());
    DlgMgr.fetchDlg(Own, () => log.push('too late'));
    answer(true);
    DlgMgr.createDlg(Own);
    DlgMgr.getDlgSafe(Own, () => log.push('never built'));
    DlgMgr.traverse((dlg) => dlg.Close(), null, 'r');
    answer(true);
    expect([log, DlgMgr.getDlg(Own)]).toEqual([[], null]);
  });
});

describe('the packages of the start', () => {
  it('say when the loading screen can not be shown', () => {
    const loaded = vi.fn();
    UIPrepare.loadLoader(loaded);
    answer(false);
    UIPrepare.loadLoader(loaded);
    answer(true);
    expect(loaded.mock.calls).toEqual([['loader loaded failed'], [null]]);
    expect(UIPackage.getByName('Loader')).not.toBe(null);
  });

  it('keep the main package when the start stumbles over something else, and do not try for ever', () => {
    const clear = vi.spyOn(loader, 'clearRes');
    const error = vi.spyOn(console, 'error').mockReturnValue();
    const pack = describePack();
    replaceCfg({ PackageLoadCfg: { gameUI: pack } as never });
    const start = vi.fn(() => {
      throw new Error('no tables');
    });
    UIPrepare.loadMain(start);
    answer(false);
    pass(2);
    answer(true);
    pass(60);
    expect([start.mock.calls.length, clear.mock.calls, error.mock.calls.length]).toEqual([4, [], 4]);
    expect(ui.loadUISync('Box', pack)).not.toBe(null);
  });
});
