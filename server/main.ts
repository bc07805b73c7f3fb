import { once } from 'node:events';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo, Socket } from 'node:net';
import { posix } from 'node:path';
import type { WebSocket } from 'ws';
import { openSockets } from './sockets';

/** Who takes nothing more of a reply for so long is gone, or would hold a file open here for good. */
const longestStandstill = 5 * 60_000;
/** Phones ask for several files at once on one connection; more would only fill the memory here. */
const mostAskedAtOnce = 30;

/** What answers the game's own requests; the page and the world's files are served beside it. */
export interface GameService {
  /** Somebody has come in, and may be about to ask something. */
  welcome?(): void;
  /** Answers a request, or says with false that it isn't one of the game's. */
  answer(request: IncomingMessage, response: ServerResponse): boolean;
  /** A player's websocket has opened. */
  connect(socket: WebSocket, request: IncomingMessage): void;
  /** The server ends: write down what must not be lost. */
  close(): void | Promise<void>;
}

/** What serves the page and the world's files. */
export interface Page {
  answer(request: IncomingMessage, response: ServerResponse): void;
  /** Whether it is the page that opens this websocket, and takes care of it. */
  links?(request: IncomingMessage): boolean;
  close(): Promise<void>;
}

/** Hears which source was saved, and says whether it has taken it over. What goes wrong then is told on the page. */
export type Follow = (file: string) => Promise<boolean>;

export interface ServerOptions {
  /** 0, the default, takes any free port. */
  port?: number;
  /** Only this machine unless told otherwise. */
  host?: string;
  /** The folder below which everything lies, for a proxy that doesn't cut it off. */
  base?: string;
  /** The page follows changes of its sources, and this takes over others. Tests want it all to stand still. */
  follow?: Follow;
  /** Instead of the page as its sources are now. */
  page?: Page;
  game?: GameService;
}

export interface RunningServer {
  /** Where the page lies, with a "/" at the end. */
  address: string;
  close(): Promise<void>;
}

/** One process, one port: the page, the world's files and the game's server. */
export async function startServer(options: ServerOptions = {}): Promise<RunningServer> {
  const { port = 0, follow, game } = options;
  // Node would take an empty one for all that the machine has.
  const host = options.host || '127.0.0.1';
  // People write it with and without the "/" at its ends, and in letters that no request has.
  const base = new URL(posix.join('/', options.base ?? '', '/'), 'http://server').pathname;
  const answer = (request: IncomingMessage, response: ServerResponse) => {
    if (!comesInto(base, request)) sendInto(base, request, response);
    else if (!game?.answer(request, response)) page.answer(request, response);
  };
  const server = createServer(oneByOne(answer));
  server.timeout = longestStandstill;
  server.on('connection', () => game?.welcome?.());
  const page = options.page ?? (await (await import('./sources')).openSources(server, follow));
  const sockets = game && openSockets(game.connect.bind(game));
  server.on('upgrade', (request, socket, head) => {
    if (page.links?.(request)) return;
    if (!sockets || !comesInto(base, request) || request.url?.split('?')[0] !== '/ws') socket.destroy();
    else sockets.open(request, socket, head);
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
    address: `http://${shown.includes(':') ? `[${shown}]` : shown}:${(server.address() as AddressInfo).port}${base}`,
    async close() {
      sockets?.close();
      await page.close();
      server.closeAllConnections();
      await new Promise((done) => server.close(done));
      await game?.close();
    },
  };
}

/** Nothing is done for a request before the last reply has left its connection: replies and open files would pile up here. */
function oneByOne(answer: (request: IncomingMessage, response: ServerResponse) => void): typeof answer {
  const waiting = new WeakMap<Socket, number>();
  return (request, response) => {
    const { socket } = request;
    const count = waiting.get(socket) ?? 0;
    if (response.socket) answer(request, response);
    else if (count === mostAskedAtOnce) socket.destroy();
    else {
      waiting.set(socket, count + 1);
      response.once('socket', () => {
        waiting.set(socket, waiting.get(socket)! - 1);
        setImmediate(answer, request, response);
      });
    }
  };
}

/** Whether a request is for something in the folder. Its address begins there from now on. */
function comesInto(base: string, request: IncomingMessage): boolean {
  const { url = '' } = request;
  if (!url.startsWith(base)) return false;
  request.url = url.slice(base.length - 1);
  return true;
}

/** Without the "/" at its end, the page would look for its files beside the folder. */
function sendInto(base: string, { url = '' }: IncomingMessage, response: ServerResponse): void {
  const [path] = url.split('?');
  const isFolder = path === base.slice(0, -1);
  if (isFolder) response.writeHead(308, { Location: `${base.split('/').at(-2)}/${url.slice(path.length)}` }).end();
  else response.writeHead(404).end();
}
