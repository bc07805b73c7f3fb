import type { Browser, BrowserContext, Page } from 'playwright-core';
import { inject } from 'vitest';
import { launchBrowser } from '../../scripts/browser';
import type { GameServerOptions } from '../../server/game/GameServer';
import { openPublished } from '../../server/published';
import { Trial } from '../../server/Trial';
import type { Button } from '../../src/hand/buttons';
import type { Place } from '../../src/hand/place';
import type { GameState } from '../../src/hand/state';
import type { Entry } from '../pages/journal';
import { coarse, longestWait } from './Pages';

/**
 * The whole game, to be played with a real mouse: a server with players of its own, a browser, and one player's device. What
 * takes time is waited for by what there is to see, never by the clock.
 */
export class Game {
  /** What the page has complained about. */
  readonly complaints: string[] = [];
  page!: Page;
  private _device!: BrowserContext;

  private constructor(
    readonly server: Trial,
    readonly browser: Browser,
  ) {}

  /** Server and browser; the page opens with `start`. */
  static async prepare(options?: GameServerOptions): Promise<Game> {
    const [server, browser] = await Promise.all([
      Trial.open(options, openPublished(inject('builtPages'))),
      launchBrowser(),
    ]);
    return new Game(server, browser);
  }

  async close(): Promise<void> {
    await this.browser.close();
    await this.server.close();
  }

  // The player comes and goes.

  /** A device on which nobody has played. */
  async newDevice(viewport = coarse.viewport): Promise<void> {
    await this._device?.close();
    this._device = await this.browser.newContext({ ...coarse, viewport });
    this.complaints.length = 0;
    await this._openPage();
  }

  /** The same player in one more tab of this browser, or on another device. */
  async besides(where: 'tab' | 'device'): Promise<Game> {
    const other = new Game(this.server, this.browser);
    other._device = this._device;
    if (where === 'device') {
      const login = await this.page.evaluate(() => localStorage.getItem('_login_code'));
      other._device = await this.browser.newContext(coarse);
      await other._device.addInitScript((code) => localStorage.setItem('_login_code', code ?? ''), login);
    }
    await other._openPage();
    return other;
  }

  /** The page dies, as if the device had run out of memory: it can't save anything any more. */
  async crash(): Promise<void> {
    const dying = this.page;
    const crashed = dying.waitForEvent('crash');
    const session = await this._device.newCDPSession(dying);
    session.send('Page.crash').catch(() => {});
    await crashed;
    await this._openPage();
    await dying.close();
  }

  private async _openPage(): Promise<void> {
    this.page = await this._device.newPage();
    this.page.setDefaultTimeout(longestWait);
    this.page.on('console', (message) => {
      if (message.type() !== 'error') return;
      // What can't be had is named apart from the words.
      const [text, { url }] = [message.text(), message.location()];
      this.complaints.push(text.startsWith('Failed to load') ? `${text} ${url}` : text);
    });
    this.page.on('pageerror', (error) => this.complaints.push(error.stack || String(error)));
  }

  /** Opens the page, or loads it anew. */
  async load(query = ''): Promise<void> {
    await this.page.goto(this.server.address + query);
    await this._come(this.page.waitForFunction(() => 'hand' in window));
  }

  /** The same, up to the home screen. */
  async start(query = ''): Promise<void> {
    await this.load(query);
    await this.running();
  }

  /** Time passes while nobody plays. */
  async waitOutside(seconds: number): Promise<void> {
    const reply = await fetch(`${this.server.address}hand/pass`, { method: 'POST', body: JSON.stringify({ seconds }) });
    if (!reply.ok) throw new Error(`The clock stands still: ${reply.status}`);
  }

  /** Ends the game, and stays where the browser's store of it can be reached. */
  async leave(): Promise<void> {
    const outside = `${this.server.address}outside`;
    // Of a page that names no icon some browsers ask the server for one, and complain that there is none.
    const body = '<link rel="icon" href="data:,">';
    await this.page.route(outside, (route) => route.fulfill({ contentType: 'text/html', body }));
    await this.page.goto(outside);
  }

  /** Leaves the device its login and nothing else: what the player has reached must come from the server. */
  async forgetProgress(): Promise<void> {
    // The running game would write it down again.
    await this.leave();
    await this.page.evaluate(() => {
      for (const key of Object.keys(localStorage)) if (key.startsWith('__remote_cache')) localStorage.removeItem(key);
    });
  }

  async running(): Promise<void> {
    await this._come(this.page.waitForFunction(() => Reflect.get(window, 'ready')));
  }

  /** Whoever waits in vain hears what the page shows instead, and what it has complained about. */
  private _come<Wanted>(waiting: Promise<Wanted>, path = ''): Promise<Wanted> {
    return waiting.catch(async (error) => {
      const shown = await this.page
        .waitForFunction((wanted) => JSON.stringify([wanted, window.hand.find(wanted), window.hand.open()]), path)
        .then((seen) => seen.jsonValue())
        .catch(() => 'The page shows nothing.');
      throw new Error([error.message, shown, ...this.complaints].join('\n'));
    });
  }

  // What there is to see.

  state(): Promise<GameState> {
    return this.page.evaluate(() => window.hand.state() as GameState);
  }

  open(): Promise<string[]> {
    return this.page.evaluate(() => window.hand.open());
  }

  find(path: string): Promise<Place | null> {
    return this.page.evaluate((wanted) => window.hand.find(wanted), path);
  }

  buttons(): Promise<Button[]> {
    return this.page.evaluate(() => window.hand.buttons());
  }

  /** From now on, what each frame brings is written down. */
  async keepJournal(): Promise<void> {
    await this.page.evaluate("import('/tests/pages/journal.js').then(() => keepJournal())");
  }

  /** All that is new since the last call, and the last entry of that one. */
  readJournal(): Promise<Entry[]> {
    return this.page.evaluate('readJournal()');
  }

  /** Waits until the thing can be pressed and stands still. */
  async ready(path: string): Promise<Place> {
    const standing = this.page.waitForFunction((wanted) => {
      const found = window.hand.find(wanted);
      const seen = JSON.stringify(found);
      const isStill = Reflect.get(window, 'seenBefore') === seen;
      Reflect.set(window, 'seenBefore', seen);
      return isStill && found?.touchable ? found : null;
    }, path);
    const place = await this._come(standing, path);
    return (await place.jsonValue()) as Place;
  }

  /** Waits until a thing shows that text; "" for a thing that has gone. */
  async reads(path: string, text: string): Promise<void> {
    const reading = this.page.waitForFunction(
      ([wanted, expected]) => (window.hand.find(wanted)?.text ?? '').includes(expected),
      [path, text],
    );
    await this._come(reading, path);
  }

  /** Waits until a dialog is open, or has gone. */
  async shows(dialog: string, isOpen = true): Promise<void> {
    const showing = this.page.waitForFunction(
      ([name, wanted]) => window.hand.open().includes(name as string) === wanted,
      [dialog, isOpen],
    );
    await this._come(showing, dialog);
  }

  // What the player does.

  async click(path: string): Promise<void> {
    const { x, y, width, height } = await this.ready(path);
    await this.page.mouse.click(x + width / 2, y + height / 2);
  }

  pass(seconds: number): Promise<void> {
    return this.page.evaluate((time) => window.hand.pass(time), seconds);
  }
}
