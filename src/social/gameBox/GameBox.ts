/*
 * Keeps the list of other games on offer, draws one of them for the entry and sends the player
 * there through the host. `_build` copies the games from the table, closes the flags that were met
 * before and collects the entries with their weights. `enter` waits for the host's answer, then
 * has `_noteVisit` store the flags and close them in the copy, and listeners hear of it by
 * `GameListChanged`. From the stored visits `_build` closes the same flags at the next start.
 */
import type { GameBoxGame } from '../../../world/tables/types/system';
import { TableParser } from '../../data/tables/TableParser';
import { _Math } from '../../foundation/_Math';
import { AppSetting } from '../../foundation/AppSetting';
import { Cfg } from '../../foundation/Cfg';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { Promise5T } from '../../foundation/Promise5';
import { SysDataKey } from '../../foundation/storageKeys';
import { TimeUtil } from '../../foundation/TimeUtil';
import { ttt } from '../../foundation/text';
import { BGAsk } from '../../link/BGAsk';
import { StorageEntry } from '../../link/store/StorageEntry';
import { WebAPI } from '../../link/WebAPI';
import { Platform } from '../../platform/Platform';
import { MessageTip } from '../../ui/dialogs/MessageTip';

interface Entry {
  /** In the list as the player sees it. */
  index: number;
  /**
   * Counts in relation to the sum of all entries.
   */
  weight: number;
}
/** By a game's app id, the flags that the player has met there. */
type Visits = Record<string, Record<string, true>>;

interface Journey {
  appId: string;
  path?: string;
  extraData?: unknown;
  envVersion?: string;
  success(): void;
  fail(error: unknown): void;
}
interface Host {
  navigateToMiniProgram?(journey: Journey): void;
}

const usualWeight = 10;

/** Other games, to which the host leads. What marks a game as new goes once the player has been there. */
export class GameBox extends EventDispatcher {
  /** Comes with the list. */
  static readonly GameListChanged = 'GameListChanged';

  private static _me: GameBox | null = null;

  private _visits: Visits = StorageEntry.remote.getValue(SysDataKey.GameBox)?.visits ?? {};
  private _games: GameBoxGame[] = [];
  private _entries: Entry[] = [];

  private constructor() {
    super();
    this._build();
  }

  static get me(): GameBox {
    GameBox._me ??= new GameBox();
    return GameBox._me;
  }

  fetchGameList(): Promise5T<GameBoxGame[]> {
    // This is the list itself and no copy: its flags close as visits are noted.
    return new Promise5T((resolve) => resolve(this._games));
  }

  /** One of them by chance, as heavy as its entry says. */
  fetchGameEntry(): Promise5T<GameBoxGame | undefined> {
    return new Promise5T((resolve) => resolve(this._pick()));
  }

  /** Answers whether the player has gone there. */
  enter(game: GameBoxGame | undefined): Promise5T<boolean> {
    return new Promise5T((resolve) => {
      if (!game) {
        resolve(false);
        return;
      }
      this._travel(game, (hasArrived) => {
        // Comes before the answer, so that whoever waits for it finds the flags already changed.
        this._noteVisit(game);
        resolve(hasArrived);
      });
    });
  }

  enterByAppID(appID: string): Promise5T<boolean> {
    return this.enter(this._find(appID));
  }

  /** Whether one of the games still shows it. */
  checkAnyFlag(name: string): boolean {
    return this._games.some(({ flag }) => flag?.[name] && !flag[name].close);
  }

  clearVisits(): void {
    this._visits = {};
    this._saveVisits();
    // Visits have closed flags only in the copy, so a new copy from the table opens them again.
    this._build();
    this.event(GameBox.GameListChanged, [this._games]);
  }

  private _find(appID: string): GameBoxGame | undefined {
    return this._games.find(({ appId }) => appId === appID);
  }

  private _build(): void {
    // A deep copy, because `close` is written into the flags below and the table must keep its own
    // values.
    this._games = structuredClone(Cfg.GameBoxCfg.GameList.filter(isOffered));
    for (const { appId, flag = {} } of this._games) {
      const met = this._visits[appId] ?? {};
      // What the table has closed stays closed. A flag with `once: false` stays open however often
      // it was met; one without `once` closes after the first visit.
      for (const [name, one] of Object.entries(flag)) one.close ||= one.once !== false && met[name] === true;
    }
    this._entries = [];
    // With two games on offer, an entry for index 2 is dropped. One whose weight cannot be read as
    // a number gets 10.
    TableParser.parseKVS(Cfg.GameBoxCfg.EntryList, (_, index, weight) => {
      if (index < this._games.length)
        this._entries.push({ index, weight: Number.isNaN(weight) ? usualWeight : weight });
    });
  }

  private _pick(): GameBoxGame | undefined {
    const total = this._entries.reduce((sum, { weight }) => sum + weight, 0);
    // With the weights 10 and 30, a draw of 25 is above the first, leaves 15 and ends at the
    // second. Without entries the loop finds nothing, and `enter` answers false for the missing
    // game.
    let rest = _Math.random_range(0, total > 0 ? total : usualWeight);
    for (const { index, weight } of this._entries) {
      if (rest <= weight) return this._games[index];
      rest -= weight;
    }
    return undefined;
  }

  private _travel(game: GameBoxGame, done: (hasArrived: boolean) => void): void {
    const host = (globalThis as { wx?: Host }).wx;
    // Without `wx` nothing is said to the player; a host that merely lacks the function leads to a
    // hint.
    if (!host?.navigateToMiniProgram) {
      if (host) tellOldHost();
      done(false);
      return;
    }
    const { appId, name, cp, path, extraData, envVersion } = game;
    host.navigateToMiniProgram({
      ...{ appId, path: path || undefined, extraData: extraData || undefined, envVersion: envVersion || undefined },
      success() {
        // Reported only when the host has opened the other game; `done` does not wait for the
        // server.
        BGAsk.req(WebAPI.GameBox.JumpTo, { AppID: appId, Name: name, CP: cp });
        done(true);
      },
      fail(error) {
        console.log('nav to prg failed', appId, error);
        done(false);
      },
    });
  }

  private _noteVisit(visited: GameBoxGame): void {
    // The caller may hold a game from an earlier list. The flags to close are those of the present
    // one, if the game is still in it.
    const { appId, flag = {} } = this._find(visited.appId) ?? visited;
    const open = Object.entries(flag).filter(([, { close }]) => !close);
    const met = this._visits[appId] ?? {};
    // Saves only when there is something new. Flags with `once: false` are noted as well, though
    // they stay open.
    if (open.some(([name]) => !met[name])) {
      this._visits[appId] = { ...met, ...Object.fromEntries(open.map(([name]) => [name, true as const])) };
      this._saveVisits();
    }
    const passing = open.filter(([, { once }]) => once !== false);
    // The same result as in `_build`, without building the list again.
    for (const [, one] of passing) one.close = true;
    if (passing.length) this.event(GameBox.GameListChanged, [this._games]);
  }

  private _saveVisits(): void {
    StorageEntry.remote.setValue(SysDataKey.GameBox, { visits: this._visits });
  }
}

function isOffered(game: GameBoxGame | null | undefined): boolean {
  if (!game || game.close) return false;
  const { envVersion, debug, time } = game;
  // A game without `envVersion` counts as released.
  if (AppSetting.isOuter && ((envVersion && envVersion !== 'release') || debug)) return false;
  // Brings seconds to the milliseconds of `Date.parse`.
  const now = TimeUtil.nowTime * 1000;
  // A date that cannot be read gives NaN, with which both comparisons are false: the period is
  // then open on that side, and the game stays on offer.
  return !time || !(Date.parse(time.begin) > now || Date.parse(time.end) < now);
}

function tellOldHost(): void {
  console.log('跳转接口不支持');
  MessageTip.popTip(
    Platform.isRealWeixin
      ? ttt('您的微信版本过低<br/>更新微信后可体验更多精彩小游戏')
      : ttt('微信上才能跳转到其它游戏'),
  );
}
