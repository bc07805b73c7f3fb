import type { IncomingMessage, ServerResponse } from 'node:http';
import { relative } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { tsImport } from 'tsx/esm/api';
import type { WebSocket } from 'ws';
import type { GameService } from '../server/main';
import type * as sources from './openGame';

const ofServer = /^server\W(?!.*\.test\.ts$).+\.ts$/;

/**
 * The game's server as its sources are: when one is saved, a new server takes the place of the old one, with the same players. The
 * open games only lose their link, and open it again.
 */
export class FollowedGame implements GameService {
  private readonly _sockets = new Set<WebSocket>();
  private _isStale = false;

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

  /** A source was saved. Answers whether it belongs to a new server, which answers from now on. */
  async follow(file: string): Promise<boolean> {
    if (this._isStale || !ofServer.test(relative('.', file))) return false;
    this._isStale = true;
    // Many files can be saved at once.
    await pause(50);
    this._isStale = false;
    // Each time all of them are read anew.
    const { openGame }: typeof sources = await tsImport('./openGame.ts', import.meta.url);
    const { game } = openGame();
    const old = this._game;
    this._game = game;
    for (const socket of this._sockets) socket.terminate();
    await old.close();
    return true;
  }
}
