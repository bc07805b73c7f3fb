import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { beginGame } from '../../tests/unit/beginGame';
import { makeConfig } from '../../world/tables';
import { Player } from '../data/player/Player';
import { engine } from '../engine/Engine';
import { loader } from '../engine/load/Loader';
import { replaceCfg } from '../foundation/Cfg';
import { Promise5T } from '../foundation/Promise5';
import { makePackage } from '../kit/fixture';
import { missSlot } from '../kit/missSlot';
import { BGAsk } from '../link/BGAsk';
import { CfgInit } from '../link/CfgInit';
import { ResMgr } from '../link/ResMgr';
import { Stat } from '../link/Stat';
import { VersionCheck } from '../link/VersionCheck';
import { DlgMgr } from '../ui/DlgMgr';
import { LoadDlg } from '../ui/dialogs/LoadDlg';
import { pass } from '../ui/fixture';
import { UIPrepare } from '../ui/UIPrepare';
import type { IGame } from './IGame';
import { laya_entry } from './laya_entry';

const goOn = (callee: unknown, callback: () => void) => callback.call(callee);

/** Writes down how it is driven. */
class Game implements IGame {
  static log: string[];
  init_at_entry = goOn;
  init_before = goOn;
  init = (callee: unknown, callback: () => void) => {
    Game.log.push(`init ${loader.retryDelay}`);
    callback.call(callee);
  };
  enter = () => void Game.log.push('enter');
  update = () => void Game.log.push('update');
  onVisible = (visible: boolean) => void Game.log.push(`visible ${visible} ${loader.retryDelay}`);
  onAudioInterruptionEnd(): void {}
  onTouchEnd(): void {}
  onExit(): void {}
  createRankPolicy = () => null;
}

/** How often the lists of the files' versions will still fail to come. */
let failures = 2;
const titleOf = () => DlgMgr.getDlg(LoadDlg)?.GetUIChild('title')?.text;

beforeEach(() => {
  Game.log = [];
  const title = { type: 'text', name: 'title' };
  makePackage([{ name: 'LoadDlg', children: [title] as never }, { name: 'MessageTip' }], { name: 'Loader' });
  for (const name of ['log', 'error'] as const) vi.spyOn(console, name).mockImplementation(() => {});
  vi.spyOn(engine, 'start').mockResolvedValue();
  vi.spyOn(loader, 'load').mockImplementation((_, done) => done?.runWith([null]));
  vi.spyOn(UIPrepare, 'loadLoader').mockImplementation((done) => done(null));
  vi.spyOn(VersionCheck, 'init').mockImplementation((done) => done());
  vi.spyOn(BGAsk, 'openWebSocketSimulation').mockImplementation((done) => done());
  vi.spyOn(ResMgr.me, 'sync').mockImplementation((_, done) => done(failures-- > 0 ? 'no list' : undefined));
  vi.spyOn(CfgInit, 'init').mockImplementation((done) => {
    replaceCfg(makeConfig());
    done();
  });
  vi.spyOn(UIPrepare, 'loadMain').mockImplementation((done) => done('success'));
  vi.spyOn(Player, 'login').mockImplementation(goOn);
  vi.spyOn(Stat, 'start').mockImplementation((step) => {
    Game.log.push(step);
    return new Promise5T(() => {});
  });
});
afterEach(() => vi.restoreAllMocks());

it('starts the game step by step, and asks again for what did not come', () => {
  beginGame();
  // Its screens are bare.
  missSlot.fill(null);
  laya_entry.enter(Game);
  pass(0.2);
  expect([Game.log.join(' '), titleOf()]).toEqual(['OpenLoadDlg CheckVersion WSInit ResSync', '资源检查失败']);
  pass(6.1);
  expect(Game.log.slice(4).join(' ')).toMatch(
    /^PlatformInit UIInit LoadScene Login GameInit init 100 visible true 3000 CloseLoadDlg( update)* enter( update)+$/,
  );
  expect(titleOf()).toBeUndefined();
});

it('goes on without a link that neither opens nor fails, and once only when it opens later', () => {
  beginGame();
  // Its screens are bare.
  missSlot.fill(null);
  let opened = () => {};
  vi.mocked(BGAsk.openWebSocketSimulation).mockImplementation((done) => {
    opened = done;
  });
  const syncs = () => Game.log.filter((entry) => entry === 'ResSync').length;
  laya_entry.enter(Game);
  pass(2);
  expect([Game.log.includes('WSInit'), syncs()]).toEqual([true, 0]);
  pass(3);
  opened();
  expect(syncs()).toBe(1);
});
