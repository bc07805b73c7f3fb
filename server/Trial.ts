import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { GameServer, type GameServerOptions } from './game/GameServer';
import type { RoleData } from './game/roleData';
import { type Page, type RunningServer, startServer } from './main';

/** Page and game's server for one try, with players of their own that go with it. No guide leads them, unless asked for. */
export class Trial {
  private readonly _data = mkdtempSync(join(tmpdir(), 'vorn-park-'));
  private _server: RunningServer | null = null;
  private _port = 0;

  private constructor(
    private readonly _options: GameServerOptions,
    private readonly _page?: Page,
  ) {}

  /** Without a page of its own, it serves the present sources. */
  static async open(options: GameServerOptions = {}, page?: Page): Promise<Trial> {
    const trial = new Trial(options, page);
    await trial.start();
    return trial;
  }

  /** Where the page lies; stays the same when the server stops and starts again. */
  get address(): string {
    return `http://127.0.0.1:${this._port}/`;
  }

  async start(): Promise<void> {
    const game = new GameServer({ data: this._data, log: () => {}, newPlayer: 'settled', ...this._options });
    this._server = await startServer({ port: this._port, game, page: this._page });
    this._port = Number(new URL(this._server.address).port);
  }

  /** Nobody answers any more, until `start`. */
  async stop(): Promise<void> {
    await this._server?.close();
    this._server = null;
  }

  /** What the server has of its players, the role data of each. */
  savedRoles(): RoleData[] {
    const folder = join(this._data, 'players');
    return readdirSync(folder).map((file) => JSON.parse(readFileSync(join(folder, file), 'utf8')).role);
  }

  async close(): Promise<void> {
    await this.stop();
    rmSync(this._data, { recursive: true, force: true });
  }
}
