import { type ChildProcess, spawn } from 'node:child_process';
import { existsSync } from 'node:fs';
import { createServer } from 'node:net';
import { setTimeout } from 'node:timers/promises';
import type { Place } from '../../src/hand/place';

const programs = ['/usr/bin/WebKitWebDriver', '/usr/bin/xvfb-run'];
const millisecondsBetween = 300;

/** The engine of Safari, and so of every browser on iPhones, as Debian has it: webkit2gtk-driver and xvfb. */
export class WebKit {
  static readonly isHere = programs.every((path) => existsSync(path));

  private constructor(
    private readonly _driver: ChildProcess,
    private readonly _address: string,
  ) {}

  static async launch(): Promise<WebKit> {
    const port = await freePort();
    const [driver, screen] = programs;
    // With a group of its own, since the screen's program leaves what it has started.
    const process = spawn(screen, ['-a', driver, `--port=${port}`], { stdio: 'ignore', detached: true });
    const address = `http://127.0.0.1:${port}/session`;
    const begin = () => send(address, { capabilities: {} }).catch(() => null);
    let session = await begin();
    for (; !session; session = await begin()) await setTimeout(millisecondsBetween);
    const browser = new WebKit(process, `${address}/${session.sessionId}`);
    // Nobody looks, and drawing is what takes longest.
    await send(`${browser._address}/window/rect`, { width: 225, height: 400 });
    return browser;
  }

  async close(): Promise<void> {
    await fetch(this._address, { method: 'DELETE' });
    process.kill(-this._driver.pid!);
  }

  async open(url: string): Promise<void> {
    await send(`${this._address}/url`, { url });
  }

  /** Presses a thing, in its middle or elsewhere, until that has brought what it should: while it still moves, a press may miss. */
  async press(path: string, expected: string, right = 0.5, down = 0.5): Promise<void> {
    while (!(await this._read(expected))) {
      const place = await this._read<Place | null>(`hand.find('${path}')`);
      if (place?.visible) await this._pressAt(place.x + place.width * right, place.y + place.height * down);
      await setTimeout(millisecondsBetween);
    }
  }

  /** What an expression comes to in the page, once that has its hand. */
  private _read<T>(expression: string): Promise<T> {
    return send(`${this._address}/execute/sync`, { script: `return window.hand && ${expression}`, args: [] });
  }

  private async _pressAt(x: number, y: number): Promise<void> {
    const press = ['pointerDown', 'pointerUp'].map((type) => ({ type, button: 0 }));
    const actions = [{ type: 'pointerMove', x: Math.round(x), y: Math.round(y) }, ...press];
    await send(`${this._address}/actions`, { actions: [{ type: 'pointer', id: 'mouse', actions }] });
  }
}

async function send(address: string, body: object) {
  const reply = await fetch(address, { method: 'POST', body: JSON.stringify(body) });
  const { value } = await reply.json();
  if (!reply.ok) throw new Error(value.message);
  return value;
}

function freePort(): Promise<number> {
  return new Promise((done) => {
    const server = createServer().listen(0, '127.0.0.1', () => {
      const { port } = server.address() as { port: number };
      server.close(() => done(port));
    });
  });
}
