import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';
import { longestBody } from './game/envelope';

/** Proxies cut off a link on which nothing has come for a minute. */
const millisecondsBetweenPings = 30_000;
/** Whoever misses so many is gone, or sends a frame that never ends. The slowest line needs minutes for a whole park. */
const mostMissed = 10;

/** The players' websockets. */
export function openSockets(connect: (socket: WebSocket, request: IncomingMessage) => void) {
  const sockets = new WebSocketServer({ noServer: true, maxPayload: longestBody, allowSynchronousEvents: false });
  const missed = new WeakMap<WebSocket, number>();
  const pings = setInterval(() => {
    for (const socket of sockets.clients) {
      const count = missed.get(socket) ?? 0;
      missed.set(socket, count + 1);
      if (count < mostMissed) socket.ping();
      else socket.terminate();
    }
  }, millisecondsBetweenPings).unref();
  return {
    open(request: IncomingMessage, connection: Duplex, head: Buffer): void {
      sockets.handleUpgrade(request, connection, head, (socket) => {
        socket.on('pong', () => missed.set(socket, 0));
        connect(socket, request);
      });
    },
    close(): void {
      clearInterval(pings);
      for (const socket of sockets.clients) socket.terminate();
    },
  };
}
