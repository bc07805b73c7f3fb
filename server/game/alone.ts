import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { pathToFileURL } from 'node:url';
import { WebSocketServer } from 'ws';
import { openStore } from '../store/openStore';
import { GameServer, type GameServerOptions } from './GameServer';

/** The game's server without the page, on any free port of this machine: for tests. */
export async function serveAlone(options: GameServerOptions) {
  const game = new GameServer(options);
  const server = createServer((request, response) => {
    if (!game.answer(request, response)) response.writeHead(404).end();
  });
  const sockets = new WebSocketServer({ server, path: '/ws' });
  sockets.on('connection', (socket) => game.connect(socket));
  server.listen(0, '127.0.0.1');
  await once(server, 'listening');
  return {
    game,
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}/`,
    async close() {
      for (const client of sockets.clients) client.terminate();
      server.closeAllConnections();
      await new Promise((done) => server.close(done));
    },
  };
}

// As a process of its own, so that a test can kill it. Says where it listens.
if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  const { DATA = '', DATABASE_URL } = process.env;
  console.log((await serveAlone({ store: openStore(DATA, DATABASE_URL) })).address);
}
