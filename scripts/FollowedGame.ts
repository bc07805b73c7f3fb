import type { IncomingMessage, ServerResponse } from 'node:http';
import { relative } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { tsImport } from 'tsx/esm/api';
import type { WebSocket } from 'ws';
import type { GameService } from '../server/main';
import { readJson } from '../server/store/files';
import { modulesBehind } from '../world/build/sources';
import type * as sources from './openGame';

const entry = 'scripts/openGame.ts';
const ofServer = /^server\W(?!.*\.test\.ts$).+\.ts$/;
/** What stands around the game's server, and can't be exchanged while it is open. */
const aroundIt = /^server\W[^/\\]+$/;
/** The server reads them when somebody asks for what is in them. */
const read = /^server\W(content|players)\W[^/\\]+\.json$/;

/**
 * The game's server as its sources are: when one is saved, a new server takes the place of the old one, with the same players. The
 * open games only lose their link, and open it again.
 */
export class FollowedGame implements GameService {
  private readonly _sockets = new Set<WebSocket>();
  private _saves = 0;
  /** Of the world it reads some tables, too. */
  private _sources = modulesBehind(entry);
  /** Whether somebody waits for news of a source of the server. What becomes of a table is told by whoever makes the world. */
  private _isAwaited = false;

  constructor(private _game: GameService) {}

  answer(request: IncomingMessage, response: ServerResponse): boolean {
    return this._game.answer(request, response);
  }

  connect(socket: WebSocket, request: IncomingMessage): void {
    this._sockets.add(socket);
    socket.on('close', () => this._sockets.delete(socket));
    this._game.connect(socket, request);
  }

  close(): void | Promise<void> {
    return this._game.close();
  }

  /** A file was saved. Answers whether it counts from now on: a source by a new server. */
  async follow(file: string): Promise<boolean> {
    const path = relative('.', file);
    if (read.test(path)) {
      // An editor may still be writing it.
      await pause(50);
      readJson(path);
      return true;
    }
    const isServers = ofServer.test(path);
    if (!isServers && !this._sources.has(path)) return false;
    if (isServers && aroundIt.test(path)) {
      console.log(`${path} counts from the next start.`);
      return false;
    }
    this._isAwaited ||= isServers;
    this._saves += 1;
    const save = this._saves;
    // Many files can be saved at once, and again while they are read: the last time counts.
    await pause(50);
    if (save !== this._saves) return false;
    try {
      // Each time all of them are read anew.
      const { openGame }: typeof sources = await tsImport('./openGame.ts', import.meta.url);
      if (save !== this._saves) return false;
      await this._replace(openGame().game);
    } catch (error) {
      if (this._isAwaited) throw error;
      return false;
    }
    const isAwaited = this._isAwaited;
    this._isAwaited = false;
    return isAwaited;
  }

  private async _replace(game: GameService): Promise<void> {
    const old = this._game;
    this._game = game;
    this._sources = modulesBehind(entry);
    for (const socket of this._sockets) socket.terminate();
    await old.close();
  }
}
