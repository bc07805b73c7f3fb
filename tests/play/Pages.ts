import type { Browser, BrowserContextOptions, Page } from 'playwright-core';
import { afterAll, beforeAll, inject } from 'vitest';
import { launchBrowser } from '../../scripts/browser';
import { type RunningServer, startServer } from '../../server/main';
import { openPublished } from '../../server/published';

/** Milliseconds for one thing; only a fault, or a very busy machine, lets it take so long. */
export const longestWait = 90_000;

const design = { width: 720, height: 1280 };
/** Nobody looks at these pictures, and drawing is what takes longest. The canvas is twice as fine. */
export const coarse = { viewport: design, deviceScaleFactor: 0.125 };

/** For the tests of one file: a browser for the pages of `tests/pages/`. */
export class Pages {
  /** What nobody caught in them. */
  readonly errors: string[] = [];
  /** What they have written to their consoles. */
  readonly lines: { type: string; text: string }[] = [];
  private _server!: RunningServer;
  private _browser!: Browser;

  constructor() {
    beforeAll(async () => {
      this._server = await startServer({ page: openPublished(inject('builtPages')) });
      this._browser = await launchBrowser();
    });
    afterAll(async () => {
      await this._browser?.close();
      await this._server?.close();
    });
  }

  /** Opens a page, "park.html", and waits until it is ready. */
  async open(name: string, options: BrowserContextOptions = coarse): Promise<Page> {
    const page = await this._browser.newPage(options);
    page.setDefaultTimeout(longestWait);
    page.on('pageerror', (error) => this.errors.push(error.stack || String(error)));
    page.on('console', (line) => this.lines.push({ type: line.type(), text: line.text() }));
    await page.goto(`${this._server.address}tests/pages/${name}`);
    await page.waitForFunction('window.ready');
    return page;
  }
}
