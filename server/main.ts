import { once } from 'node:events';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { createServer as createPage, type Plugin } from 'vite';
import { type WebSocket, WebSocketServer } from 'ws';
import { longestBody } from './game/envelope';

/** They hold the server's secret, too, and change all the time. */
const playersFiles = '**/.data/**';
const usuallyDenied = ['.env', '.env.*', '*.{crt,pem}', '**/.git/**'];
/** The page's server would open files in an editor of this machine, for whoever asks: also for a link on a website. */
const withoutEditor: Plugin = {
  name: 'without-editor',
  configureServer({ middlewares }) {
    middlewares.use('/__open-in-editor', (_request, response) => void response.writeHead(404).end());
  },
};

/** What answers the game's own requests; the page and the world's files are served beside it. */
export interface GameService {
  /** Answers a request, or says with false that it isn't one of the game's. */
  answer(request: IncomingMessage, response: ServerResponse): boolean;
  /** A player's websocket has opened. */
  connect(socket: WebSocket, request: IncomingMessage): void;
  /** The server ends: write down what must not be lost. */
  close(): void | Promise<void>;
}

export interface ServerOptions {
  /** 0, the default, takes any free port. */
  port?: number;
  /** Only this machine unless told otherwise. */
  host?: string;
  /** Whether the page follows changes of its sources. Tests want it to stand still. */
  follow?: boolean;
  game?: GameService;
}

export interface RunningServer {
  /** Where the page lies, with a "/" at the end. */
  address: string;
  close(): Promise<void>;
}

/** One process, one port: the page, the world's files and the game's server. */
export async function startServer(options: ServerOptions = {}): Promise<RunningServer> {
  const { port = 0, host = '127.0.0.1', follow = false, game } = options;
  const server = createServer((request, response) => {
    if (!game?.answer(request, response)) page.middlewares(request, response);
  });
  const page = await createPage({
    plugins: [withoutEditor],
    server: {
      middlewareMode: true,
      ws: { server },
      hmr: follow,
      watch: follow ? { ignored: [playersFiles] } : null,
      fs: { deny: [...usuallyDenied, playersFiles] },
    },
    logLevel: 'warn',
  });
  const sockets = new WebSocketServer({ noServer: true, maxPayload: longestBody });
  server.on('upgrade', (request, socket, head) => {
    // The page has a link of its own, by which it follows its sources.
    if (request.headers['sec-websocket-protocol']?.startsWith('vite')) return;
    if (!game || request.url?.split('?')[0] !== '/ws') socket.destroy();
    else sockets.handleUpgrade(request, socket, head, (client) => game.connect(client, request));
  });
  try {
    server.listen(port, host);
    await once(server, 'listening');
  } catch (error) {
    await page.close();
    throw error;
  }
  const shown = host === '0.0.0.0' || host === '::' ? 'localhost' : host;
  return {
    address: `http://${shown.includes(':') ? `[${shown}]` : shown}:${(server.address() as AddressInfo).port}/`,
    async close() {
      for (const client of sockets.clients) client.terminate();
      await page.close();
      server.closeAllConnections();
      await new Promise((done) => server.close(done));
      await game?.close();
    },
  };
}
