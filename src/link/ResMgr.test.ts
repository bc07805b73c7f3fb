/*
 * Runs the resource manager and the configuration step of the start against a table of files in
 * place of the network. A test fills `files` by the address the loader asks for, starts a sync or
 * a load, and calls `pass` to let the replies come; `asked` keeps the requested addresses. The
 * loader, `Cfg` and the language outlive a test, so they are put back afterwards, while the
 * manager is made anew.
 */
import { deflateSync } from 'node:zlib';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { network } from '../engine/host/network';
import { loader } from '../engine/load/Loader';
import { AppSetting } from '../foundation/AppSetting';
import { Cfg, replaceCfg } from '../foundation/Cfg';
import { frameClock } from '../foundation/FrameClock';
import { PlatformType } from '../platform/host';
import { Platform } from '../platform/Platform';
import { CfgInit, overlay } from './CfgInit';
import { FakeServer, listenToConsole, pass } from './fixture';
import { ResMgr } from './ResMgr';
import { loadingSlot } from './services';
import { parseVersionList } from './versionLists';

/**
 * A string is packed as it stands, so a test can supply a malformed list or text that is no JSON.
 */
const zip = (content: unknown) => deflateSync(typeof content === 'string' ? content : JSON.stringify(content));

let server: FakeServer;
let files: Record<string, unknown>;
let asked: string[];
let manager: ResMgr;

beforeEach(() => {
  listenToConsole();
  server = new FakeServer();
  files = {};
  asked = [];
  network.send = ({ url }, done) => {
    asked.push(url);
    const end = { how: 'load' as const, status: url in files ? 200 : 404, statusText: '', data: files[url] };
    // Replying later, not within `send`, lets several askers meet while a file is still on its
    // way.
    frameClock.later(0, () => done(end));
    return () => {};
  };
  manager = new ResMgr();
  // `CfgInit` reaches the manager through `ResMgr.me`; without this, files kept by one test would
  // answer the next.
  vi.spyOn(ResMgr, 'me', 'get').mockReturnValue(manager);
  vi.spyOn(AppSetting, 'getResRootUrl').mockReturnValue('https://cdn/');
  loader.retryNum = 0;
});

afterEach(() => {
  for (const url of Object.keys(files)) loader.clearRes(url.replace('https://cdn/', ''));
  // The hooks hold on to this test's manager and would go on mapping names by its lists.
  Object.assign(loader, { basePath: '', mapUrl: null, unmapUrl: null });
  server.close();
  loadingSlot.fill(null);
  replaceCfg(null);
  AppSetting.lan = 'ch';
  vi.restoreAllMocks();
});

/** Answers what the synchronisation says on a phone; undefined is a success. */
function sync(version: string): unknown {
  // On this host the manager reads the packaged list before the version lists, and hands their
  // errors to the callback.
  vi.spyOn(Platform, 'type', 'get').mockReturnValue(PlatformType.WX);
  const done = vi.fn();
  manager.sync(version, done);
  pass(1);
  expect(done).toHaveBeenCalledOnce();
  return done.mock.calls[0][0];
}

describe('versions', () => {
  it('lead from the name of a file to its newest copy, and back', () => {
    files['https://cdn/local/local_cdn.zip'] = zip('MLIST\n0F.png\n\n');
    files['https://cdn/base.zip'] = zip('MVER 1 base\na.png: 0E.png\nb.png:0F.png');
    files['https://cdn/diff.zip'] = zip('MVER 1 diff\na.png:0D.png\n');
    expect(loader.formatUrl('a.png')).toBe('a.png');
    expect(sync('base-diff')).toBeUndefined();
    // a.png is 0E.png in the base but 0D.png in the diff, which wins. b.png becomes 0F.png, which
    // the packaged list places under "res/". c.png is in no list and keeps its name.
    const names = ['a.png', 'b.png', 'c.png'];
    const paths = ['0D.png', 'res/0F.png', 'c.png'];
    expect(names.map((name) => loader.mapUrl!(name))).toEqual(paths);
    expect(paths.map((path) => loader.unmapUrl!(path))).toEqual(names);
    expect(manager.verifyPath('a.png')).toBe('https://cdn/0D.png');
    // An empty version replaces the learned lists with empty ones, so the name leads to itself
    // again.
    expect(sync('')).toBeUndefined();
    expect(loader.mapUrl!('a.png')).toBe('a.png');
  });

  it('of a server mean nothing to a package that holds all files', () => {
    // Without a resource address the sync ends after the local settings, so the list "newer" is
    // not even requested.
    vi.spyOn(AppSetting, 'resourceUrl', 'get').mockReturnValue('');
    expect(sync('newer')).toBeUndefined();
    expect(loader.formatUrl('a.png')).toBe('a.png');
  });

  it('are used by a published page, which goes on without them', () => {
    vi.stubEnv('PROD', true);
    const done = vi.fn();
    manager.sync('base', done);
    pass(1);
    // The list is missing, yet the callback gets no argument: on this path the error is dropped
    // and names stay as they are.
    expect([done.mock.calls, loader.formatUrl('a.png')]).toEqual([[[]], 'a.png']);
    files['base.zip'] = zip('MVER 1 base\na.png:a.png?v=1\n');
    manager.sync('base', done);
    pass(1);
    expect([done.mock.calls, loader.formatUrl('a.png')]).toEqual([[[], []], 'a.png?v=1']);
    vi.unstubAllEnvs();
  });

  it('that could not be read are asked for again the next time', () => {
    expect(sync('base')).toBe('update base.zip failed');
    // The next sync first drops failed files from the cache; otherwise the old failure would be
    // answered again without a request.
    files['https://cdn/base.zip'] = zip('MVER 1 base');
    expect(sync('base')).toBeUndefined();
  });

  // Base and diff are both checked before either is read, so even the last case, whose base is
  // well formed, requests no list.
  it.each(['-diff', '../secret', 'https://evil/list', 'base-//evil/list'])(
    'are not looked for under "%s"',
    (version) => {
      expect(sync(version)).toBe(`resource version invalid: ${version}`);
      expect(asked.join()).not.toMatch(/evil|secret/);
    },
  );

  it.each([
    ['MVER 1', '[verlist] header invalid'],
    ['MLIST 1 name', '[verlist] header flat invalid: MLIST'],
    ['MVER 1 other', '[verlist] md5 invalid: other != name'],
    ['MVER 1 name\n\na:b\n ', '[verlist] content error at line 4\n '],
    ['MVER 1 name\na:', '[verlist] content error at line 2\na:'],
    ['MVER 1 name\na:b\na :c', '[verlist] file duplicated: a line(3)'],
    ['MVER 1 name\na:https://evil/b', '[verlist] content error at line 2\na:https://evil/b'],
    ['MVER 1 name\na:b/%2E./c', '[verlist] content error at line 2\na:b/%2E./c'],
    ['MVER 1 name\na:\\\\evil', '[verlist] content error at line 2\na:\\\\evil'],
  ])('in %j are refused', (text, error) => {
    expect(parseVersionList('name', text)).toBe(error);
  });
});

it('loads a file once for all who ask', () => {
  files.data = zip([1]);
  const heard: unknown[] = [];
  const ask = (name: string) =>
    manager.fetchFile('data', 'json', (ok, data) => heard.push([name, ok, data]), ResMgr.Persist.never, true);
  ask('a');
  ask('b');
  expect(heard).toEqual([]);
  pass(0.1);
  // The file is complete by now, so this answer comes within the call, without another `pass`.
  ask('c');
  expect(heard).toEqual(['a', 'b', 'c'].map((name) => [name, true, [1]]));
  expect(asked).toEqual(['data']);
});

it('follows the page from "bin" to the resources beside it', () => {
  const root = loader.rootPath;
  // Only a last folder named exactly "bin" is exchanged for "cdn"; "cabin" merely ends in the same
  // letters.
  const folders = ['http://host/game/bin/', 'http://host/game/', 'http://host/cabin/'].map((path) => {
    loader.rootPath = path;
    ResMgr.hijackLayaForDebug();
    return loader.formatUrl('UI/x');
  });
  // The clean-up after each test resets `basePath` but not this path.
  loader.rootPath = root;
  expect(folders).toEqual(['http://host/game/cdn/UI/x', 'http://host/game/UI/x', 'http://host/cabin/UI/x']);
});

describe('the configuration', () => {
  const load = () => {
    const done = vi.fn();
    const errors: string[] = [];
    // `push` returns the new length, so the offer records the reason and answers true.
    loadingSlot.fill({ offerRetry: (why) => errors.push(why) > 0 });
    CfgInit.init(done);
    pass(1);
    return [done.mock.calls.length, ...errors];
  };

  it('comes from its archive, fitted to host and build', () => {
    files['config.zip'] = zip({ MixCfg: { qqGroup: 'a', _laya_: { qqGroup: 'b' } }, Occ: {} });
    expect(load()).toEqual([1]);
    expect([Cfg.MixCfg.qqGroup, Cfg.LocalSetting, Cfg.GMs]).toEqual(['b', {}, undefined]);
    // The language is "ch" here, so no archive of texts is requested before the configuration.
    expect(asked).toEqual(['config.zip']);
  });

  // The archive is absent, no zlib stream, or a sound stream around text that is no JSON. All
  // three end as undefined content, and so in the same message.
  it.each([undefined, Buffer.from('torn'), zip('no json')])('stops the start when it is unreadable', (archive) => {
    if (archive) files['config.zip'] = archive;
    expect(load()).toEqual([0, 'load config data failed.']);
  });

  it('is asked for again until it comes', () => {
    expect(load()).toEqual([0, 'load config data failed.']);
    const done = vi.fn();
    // The failed archive is still in the manager's cache, so this start fails at once, before the
    // new archive is in place. Only a retry, which goes through `sync` and drops the failure, can
    // find it.
    CfgInit.init(done);
    files['config.zip'] = zip({ Occ: {} });
    pass(10);
    expect(done).toHaveBeenCalledOnce();
  });

  it('of another language needs its texts', () => {
    files['local/gameset.json'] = { config: { lan: 'en' } };
    // The sync stores the settings in the manager; `init` then takes "en" from them and stops at
    // the missing texts, before it asks for the configuration.
    manager.sync('', () => {});
    pass(1);
    expect(load()).toEqual([0, 'local language data read failed.']);
    expect(AppSetting.lan).toBe('en');
  });

  // Keys apply in the order given, so `_release_` has the last word: a goes from 1 to 3 to 4. An
  // overlay whose key isn't asked for stays in place. Values are replaced whole, not merged, which
  // is why y is lost from s. Overlays deeper down count only where `_shift_meta_` names the path;
  // an array there is fitted element by element, and a path that leads nowhere is passed over.
  it.each([
    [
      { a: 1, b: 2, _wx_: { a: 3 }, _release_: { a: 4, c: 5 } },
      { a: 4, b: 2, c: 5 },
    ],
    [
      { a: 1, _tt_: { a: 3 } },
      { a: 1, _tt_: { a: 3 } },
    ],
    [{ s: { x: 1, y: 2 }, _wx_: { s: { x: 3 } } }, { s: { x: 3 } }],
    [{ s: { x: 1, _wx_: { x: 3 } } }, { s: { x: 1, _wx_: { x: 3 } } }],
    [
      { _shift_meta_: ['s.t', 's.gone.t'], s: { t: [{ x: 1, _wx_: { x: 3 } }] } },
      { _shift_meta_: ['s.t', 's.gone.t'], s: { t: [{ x: 3 }] } },
    ],
  ])('%j becomes %j', (node, fitted) => {
    overlay(node, ['_wx_', '_release_']);
    expect(node).toEqual(fitted);
  });
});
