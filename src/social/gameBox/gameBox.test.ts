/*
 * Drives the game box against a faked jump of the host, a config filled by the tests and a server
 * that records its news. The box's answers arrive within the call, which lets the tests read
 * results straight after asking. The setup makes jumps succeed; a test flips `arrives` to make
 * them fail. The last test opens the dialog to see the badges follow a visit.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { GameBoxGame } from '../../../world/tables/types/system';
import { AppSetting, DebugLevel } from '../../foundation/AppSetting';
import { Cfg } from '../../foundation/Cfg';
import { setRandomSource } from '../../foundation/random';
import { toAny } from '../../foundation/values';
import { play, playAgain } from '../../park/dialogs/fixture';
import { ServerSide } from '../../progression/mail/fixture';
import { open } from '../../sidegames/fixture';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { GameBox } from './GameBox';
import { GameBoxDlg } from './GameBoxDlg';

const game = (appId: string, more: Partial<GameBoxGame> = {}): GameBoxGame => ({
  ...{ appId, name: `game ${appId}`, icon: `${appId}.png` },
  ...more,
});
/**
 * Without `once` a flag goes after a visit, while `once: false` keeps it.
 */
const fresh = { url: 'new.png' };
const lasting = { url: 'hot.png', once: false };

let server: ServerSide;
let arrives: boolean;

function fill(games: GameBoxGame[], EntryList = ''): void {
  Cfg.GameBoxCfg = { GameList: games, EntryList };
}

function listed(): string {
  let ids = '';
  GameBox.me.fetchGameList().then((games) => {
    ids = games.map(({ appId }) => appId).join('');
  });
  // Works because the callback has run by now; a native promise would leave `ids` empty here.
  return ids;
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  play();
  server = new ServerSide();
  arrives = true;
  // Reads `arrives` at the moment of the jump, so that a test can switch the outcome midway.
  const navigateToMiniProgram = (way: { success(): void; fail(error: string): void }) =>
    arrives ? way.success() : way.fail('no');
  toAny(globalThis).wx = { navigateToMiniProgram };
});

afterEach(() => {
  toAny(globalThis).wx = undefined;
  AppSetting.innerDebugLevel = DebugLevel._Auto;
  vi.restoreAllMocks();
});

it('offers what is open to this build, now', () => {
  fill([
    game('a'),
    game('b', { close: true }),
    game('c', { debug: true }),
    game('d', { envVersion: 'trial' }),
    game('e', { time: { begin: '2001-01-01', end: '2002-01-01' } }),
    game('f', { time: { begin: '2001-01-01', end: '2999-01-01' } }),
  ]);
  // The closed `b` and the expired `e` are out at both levels; `c` and `d` show at Test and drop
  // out at Release.
  AppSetting.innerDebugLevel = DebugLevel.Test;
  const seen = [listed()];
  AppSetting.innerDebugLevel = DebugLevel.Release;
  GameBox.me.clearVisits();
  expect([...seen, listed()]).toEqual(['acdf', 'af']);
});

it.each([
  ['0:5|1:5|7:90', 0.5, 'a'],
  ['0:5|1:5|7:90', 0.51, 'b'],
  ['0|1:30', 0.2, 'a'],
  ['7:1', 0.5, undefined],
])('picks an entry of %s by its weight: at %f it is %s', (entries, dice, expected) => {
  // With two games, index 7 names none and its 90 doesn't count: 0.5 of the remaining 10 is 5,
  // still `a`, while 0.51 gives 5.1 and so `b`. If no entry names a game, the answer is undefined.
  fill([game('a'), game('b')], entries);
  setRandomSource(() => dice);
  const picked = vi.fn();
  GameBox.me.fetchGameEntry().then((one) => picked(one?.appId));
  expect(picked).toHaveBeenCalledWith(expected);
});

it('leads to a game, reports it, and forgets there what was new', () => {
  const games = [game('a', { cp: 'x', flag: { fresh, lasting } })];
  fill(games);
  const changed = vi.fn();
  GameBox.me.on(GameBox.GameListChanged, null, changed);
  const answers: boolean[] = [];
  const enter = (appID: string) => GameBox.me.enterByAppID(appID).then((hasArrived) => answers.push(hasArrived));
  enter('nobody');
  arrives = false;
  enter('a');
  arrives = true;
  enter('a');
  // Neither the unknown id nor the failed jump is reported; the one arrival makes one message and
  // one change event.
  expect([answers, server.news, changed.mock.calls.length]).toEqual([
    [false, false, true],
    [['wx/gamebox/jump', { AppID: 'a', Name: 'game a', CP: 'x' }]],
    1,
  ]);
  playAgain();
  fill(games);
  const flags = () => [GameBox.me.checkAnyFlag('fresh'), GameBox.me.checkAnyFlag('lasting')];
  // The visit outlasts `playAgain`, so `fresh` stays away until `clearVisits`.
  expect(flags()).toEqual([false, true]);
  GameBox.me.clearVisits();
  expect(flags()).toEqual([true, true]);
});

it('tells who can’t be led there', () => {
  const tip = vi.spyOn(MessageTip, 'popTip').mockImplementation(() => {});
  fill([game('a')]);
  // A host object without the jump function must lead to the tip, not to an exception.
  toAny(globalThis).wx = {};
  GameBox.me.enterByAppID('a');
  expect(tip.mock.calls).toEqual([['微信上才能跳转到其它游戏']]);
});

it('shows the games with their badges, and follows the list', () => {
  fill([game('a', { flag: { fresh, lasting }, fontSize: 30 }), game('b')]);
  const list = open(GameBoxDlg).GetUIComp('gamelist')!.getChild('list')!.asList!;
  const badges = () =>
    list.children[0]
      .asCom!.getChild('iconRoot')!
      .asCom!.children.filter(({ visible }) => visible)
      .map(({ icon }) => icon);
  expect([list.children.map((cell) => cell.asCom!.getChild('name')!.text), badges()]).toEqual([
    ['game a', 'game b'],
    ['a.png', 'new.png', 'hot.png'],
  ]);
  // The test calls no refresh: the dialog hears the change event and drops the badge itself.
  GameBox.me.enterByAppID('a');
  expect(badges()).toEqual(['a.png', 'hot.png']);
});
