/*
 * Runs the game and a GameServer in one process for tests, on a clock that is moved by hand.
 * `_step` moves `_now`, which Date.now and the server's clock both read, and then the frame clock,
 * which delivers the network's answers. Clicks, waits and the start advance play through it, and
 * game time stands still in between. `start` has to come first; a later one sets the game up anew,
 * while the server and the device's texts stay.
 */
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { onTestFinished, vi } from 'vitest';
import { GameServer, type GameServerOptions } from '../../server/game/GameServer';
import { IdleVornGame } from '../../src/boot/IdleVornGame';
import { fillSlots } from '../../src/boot/slots';
import { Player } from '../../src/data/player/Player';
import { type HttpEnd, type HttpRequest, network } from '../../src/engine/host/network';
import { deviceStore } from '../../src/engine/host/storage';
import { loader } from '../../src/engine/load/Loader';
import { pointer } from '../../src/engine/pointer/Pointer';
import { AppSetting } from '../../src/foundation/AppSetting';
import { replaceCfg } from '../../src/foundation/Cfg';
import { frameClock } from '../../src/foundation/FrameClock';
import { seededDice, setRandomSource } from '../../src/foundation/random';
import { buttons } from '../../src/hand/buttons';
import { find } from '../../src/hand/find';
import { state } from '../../src/hand/state';
import { UIPackage } from '../../src/kit/UIPackage';
import { BGAsk } from '../../src/link/BGAsk';
import { VersionCheck } from '../../src/link/VersionCheck';
import { adaptors } from '../../src/platform/adaptors';
import { Platform } from '../../src/platform/Platform';
import { cinemaSlot } from '../../src/platform/services';
import { DlgMgr } from '../../src/ui/DlgMgr';
import { UILoader } from '../../src/ui/UILoader';
import { packages } from '../../world/screens/index';
import { makeConfig } from '../../world/tables';
import { type Entry, keepJournal, readJournal } from '../pages/journal';
import { beginGame } from '../unit/beginGame';
import type { Played } from './RandomPlayer';

const world = resolve(import.meta.dirname, '../../build/world');
/**
 * Tells requests for files from those for the server: what follows this prefix is read from the
 * world's build folder.
 */
const files = 'http://files/';
/**
 * Milliseconds of one step, so 20 steps make a second of play.
 */
const frame = 50;

export type Answers = 'come' | 'come late' | 'come twice' | 'get lost';

/** Milliseconds until a late answer comes, or a lost one is given up. */
const patience = 4000;
const unanswered: HttpEnd = { how: 'error', status: 0, statusText: 'nobody answers', data: undefined };

export class CutOff extends Error {}

/**
 * The whole game and its server in Node, where nobody draws it: an hour of play takes a minute. What goes wrong on the screen
 * only goes wrong in a browser; what goes wrong in the books goes wrong here, too.
 */
export class BlindGame implements Played {
  readonly complaints: string[] = [];
  readonly server = {
    // Only the flag changes. The GameServer and its data stay, and requests count as unanswered
    // until `start`.
    stop: async () => void (this._isServerUp = false),
    start: async () => void (this._isServerUp = true),
  };

  /** Since this game was made, over all its starts. */
  frames = 0;
  /** Seconds of a film that the host shows: the game goes on meanwhile. Without it, the game shows its own. */
  filmTime = 0;
  /** What becomes of the server's answers. */
  answers: Answers = 'come';
  /** Before that frame whoever plays is interrupted by a `CutOff`, whatever he does. */
  cutAt = 0;

  /**
   * One sequence serves the network's delays, the pauses after clicks and the game's own random
   * source. An additional roll anywhere shifts what follows for the same seed.
   */
  private readonly _roll: () => number;
  private readonly _gameServer: GameServer;
  /** What the device keeps. */
  private readonly _texts = new Map<string, string>();
  /**
   * Initialised before the constructor body replaces Date.now, so it begins at the real time.
   */
  private _now = Date.now();
  /** Counts the starts, so that no reply comes to a later one. */
  private _run = 0;
  private _isRunning = false;
  private _isServerUp = true;

  /** The player begins as a prepared one, or with this role data. */
  constructor(
    newPlayer: GameServerOptions['newPlayer'],
    seed: number,
    private readonly _readTables = makeConfig,
  ) {
    // Not the dice of whoever plays it.
    this._roll = seededDice(seed + 1);
    const data = mkdtempSync(join(tmpdir(), 'vorn-park-'));
    // The hook belongs to the current test, so a BlindGame has to be made while a test runs.
    onTestFinished(() => rmSync(data, { recursive: true }));
    this._gameServer = new GameServer({ data, log: () => {}, newPlayer });
    // Server and game must agree on the time. `_now` can hold fractions, because the pause after a
    // click is rolled, hence the rounding.
    Object.defineProperty(this._gameServer.clock, 'now', { get: () => Math.round(this._now) });
    vi.spyOn(Date, 'now').mockImplementation(() => Math.round(this._now));
    for (const channel of ['log', 'warn'] as const) vi.spyOn(console, channel).mockImplementation(() => {});
    vi.spyOn(console, 'error').mockImplementation((...words) => this._complain(...words));
  }

  // The player comes and goes.

  async start(): Promise<void> {
    // A running game is told that it goes out of sight before the next one begins. After `crash`
    // the flag is down and it gets no such notice.
    if (this._isRunning) IdleVornGame.me.onVisible(false);
    beginGame();
    this._run += 1;
    this._now += 3000;
    this._isRunning = true;
    this._setUp();
    let isHome = false;
    Player.login(null, () => {
      IdleVornGame.me.init(null, () => {
        isHome = true;
      });
    });
    // Replies arrive through the frame clock, so the login only gets on while this loop steps. It
    // gives up after 2001 steps, about 100 seconds of game time.
    for (let frames = 0; !isHome; frames += 1) {
      if (frames > 2000) throw new Error(['The game does not start', ...this.complaints].join('\n'));
      this._step(frame);
    }
    IdleVornGame.me.onVisible(true, Platform.inst.getLaunchInfo());
    IdleVornGame.me.enter();
  }

  async crash(): Promise<void> {
    this._isRunning = false;
  }

  /** What the program's entry does before the login. */
  private _setUp(): void {
    frameClock.now = this._now;
    // The map belongs to this object and not to one start, so the next start finds what the last
    // one saved.
    deviceStore.backing = {
      getItem: (key) => this._texts.get(key) ?? null,
      setItem: (key, text) => void this._texts.set(key, text),
      removeItem: (key) => void this._texts.delete(key),
      clear: () => this._texts.clear(),
    };
    // Each start keeps its own number here. It is compared when the request is delivered, after 50
    // to 250 ms, and again when the answer is: a request still on its way at a restart doesn't
    // reach the server, and a later answer is dropped.
    const run = this._run;
    network.send = (request, done) => {
      const tell = (end: HttpEnd) => run === this._run && done(end);
      frameClock.later(50 + this._roll() * 200, () => run === this._run && this._reply(request, tell));
      return () => {};
    };
    frameClock.onError = (error) => this._complain(error);
    setRandomSource(this._roll);
    AppSetting.weburl = 'http://server/';
    BGAsk.forbidWssSimu = true;
    VersionCheck.reportSwitch.share = true;
    Object.assign(loader, { basePath: files, rootPath: files });
    fillSlots();
    // Read once per start, so a change of `filmTime` takes effect with the next one. A value of 30
    // ends the film after 30,000 ms.
    const { filmTime } = this;
    if (filmTime) cinemaSlot.fill({ play: (ended) => frameClock.later(filmTime * 1000, () => ended(true)) });
    Platform.init(new IdleVornGame(), adaptors);
    replaceCfg(this._readTables());
    // Packages are registered straight from their descriptions, without pictures. `addPackage` is
    // replaced below and just reports success.
    for (const { name, components, clips = [] } of packages) {
      UIPackage.addFile({ name, components, clips, atlases: [], pictures: {} });
    }
    vi.spyOn(UILoader.prototype, 'addPackage').mockReturnValue(true);
    DlgMgr.init();
  }

  private _complain(...words: unknown[]): void {
    this.complaints.push(words.map((word) => (word instanceof Error ? word.stack : String(word))).join(' '));
  }

  // The network.

  private _reply(request: HttpRequest, tell: (end: HttpEnd) => void): void {
    // The server is asked before the answer's fate is decided, so even with 'get lost' it has
    // dealt with the request. With 'come twice' the same answer is told now and again 4000 ms
    // later. Files are exempt from all this.
    const end = this._answer(request);
    const answers = request.url.startsWith(files) ? 'come' : this.answers;
    if (answers === 'get lost') frameClock.later(patience, () => tell(unanswered));
    else if (answers === 'come late') frameClock.later(patience, () => tell(end));
    else tell(end);
    if (answers === 'come twice') frameClock.later(patience, () => tell(end));
  }

  private _answer(request: HttpRequest): HttpEnd {
    const { url, reply } = request;
    const bytes = url.startsWith(files) ? readFile(url.slice(files.length)) : this._ask(request);
    if (!bytes) return unanswered;
    return { how: 'load', status: 200, statusText: '', data: read(bytes, reply) };
  }

  /** Through a socket the server answers at once. */
  private _ask({ url, method = 'GET', body = '' }: HttpRequest): Buffer | null {
    if (!this._isServerUp) return null;
    // `connect` has to register its message listener during the call, and `send` has to run within
    // `ask`; otherwise there is nothing to call, or `answer` is still empty and can't be parsed.
    let ask: ((message: string) => void) | undefined;
    let answer = '';
    const socket = {
      on: (event: string, listener: typeof ask) => {
        if (event === 'message') ask = listener;
      },
      pause() {},
      resume() {},
      send: (text: string) => {
        answer = text;
      },
    };
    this._gameServer.connect(socket as never);
    ask!(JSON.stringify({ URL: url, Method: method, Data: body }));
    return Buffer.from(JSON.parse(answer).Cnt);
  }

  // Time.

  async pass(seconds: number): Promise<void> {
    // The last step takes what is left: 0.12 seconds become steps of 50, 50 and 20 ms. Zero
    // seconds make no step.
    for (let left = seconds * 1000; left > 0; left -= frame) this._step(Math.min(frame, left));
  }

  private _step(milliseconds: number): void {
    this.frames += 1;
    // Thrown before either clock moves, so the interrupted frame doesn't take place. The count is
    // at least 1 here, so a `cutAt` of 0 never cuts.
    if (this.frames === this.cutAt) throw new CutOff();
    // Comes before the frame clock's step, so that callbacks in this frame already read the new
    // time.
    this._now += milliseconds;
    frameClock.step(milliseconds);
  }

  // What there is to see.

  async state() {
    return state()!;
  }

  async open(): Promise<string[]> {
    const names: string[] = [];
    DlgMgr.traverse((dlg) => void names.push(dlg.dlgName));
    return names;
  }

  async find(path: string) {
    return find(path);
  }

  async buttons() {
    return buttons();
  }

  async keepJournal(): Promise<void> {
    keepJournal();
  }

  async readJournal(): Promise<Entry[]> {
    return readJournal();
  }

  // What the player does.

  async click(path: string): Promise<void> {
    // Waits up to 200 steps, 10 seconds of game time, for the place to exist and be touchable, and
    // then presses its middle.
    for (let frames = 0; frames < 200; frames += 1) {
      const place = find(path);
      if (place?.touchable) {
        await this.page.mouse.click(place.x + place.width / 2, place.y + place.height / 2);
        return;
      }
      this._step(frame);
    }
    throw new Error(`${path} can't be pressed`);
  }

  /** A hand takes its time, and so does the next thought. */
  readonly page = {
    mouse: {
      // Without a delay, press and release fall between the same two steps. The pause afterwards
      // lasts 0.05 to 0.45 seconds.
      click: async (x: number, y: number, { delay = 0 } = {}) => {
        pointer.press(x, y);
        await this.pass(delay / 1000);
        pointer.release(x, y);
        await this.pass(0.05 + this._roll() * 0.4);
      },
      dblclick: async (x: number, y: number) => {
        for (let i = 0; i < 2; i += 1) {
          pointer.press(x, y);
          pointer.release(x, y);
          this._step(frame);
        }
      },
      move: async (x: number, y: number, { steps = 1 } = {}) => {
        // The starting point is kept, because `_mouse` changes in the loop. From 0 to 100 in 4
        // steps, x becomes 25, 50, 75 and 100.
        const { x: fromX, y: fromY } = this._mouse;
        for (let i = 1; i <= steps; i += 1) {
          this._mouse = { x: fromX + ((x - fromX) * i) / steps, y: fromY + ((y - fromY) * i) / steps };
          pointer.move(this._mouse.x, this._mouse.y);
          this._step(frame);
        }
      },
      down: async () => pointer.press(this._mouse.x, this._mouse.y),
      up: async () => pointer.release(this._mouse.x, this._mouse.y),
    },
  };

  /**
   * Only `move` changes it. `down` and `up` act here, whereas `click` and `dblclick` bring their
   * own point and leave it alone.
   */
  private _mouse = { x: 0, y: 0 };
}

function read(bytes: Buffer, reply: HttpRequest['reply']): unknown {
  // The copy gets a buffer of exactly its own length. A Node Buffer can be a slice of a larger
  // shared one, whose `buffer` would hold foreign bytes, too.
  if (reply === 'bytes') return new Uint8Array(bytes).buffer;
  return reply === 'json' ? JSON.parse(String(bytes)) : String(bytes);
}

function readFile(address: string): Buffer | null {
  // "a%20b.png?v=1" becomes "a b.png". decodeURI leaves an encoded question mark as it is, so the
  // split finds only a real query.
  const path = join(world, decodeURI(address).split('?')[0]);
  return existsSync(path) ? readFileSync(path) : null;
}
