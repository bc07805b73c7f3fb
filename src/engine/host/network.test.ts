import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, afterEach, beforeAll, expect, it, vi } from 'vitest';
import { WebSocket, WebSocketServer } from 'ws';
import { type HttpEnd, type HttpRequest, type NativeSocket, network, Socket } from './network';

let server: Server;
let sockets: WebSocketServer;
let address = '';

beforeAll(async () => {
  server = createServer((request, response) => {
    if (request.url === '/silence') return;
    if (request.url === '/cut') request.socket.destroy();
    else if (request.url === '/missing') response.writeHead(404).end('no such thing');
    else if (request.url === '/half') response.writeHead(200, { 'content-length': 9 }).write('half');
    else request.pipe(response);
  });
  sockets = new WebSocketServer({ server });
  sockets.on('connection', (socket) => {
    socket.on('message', (data, binary) => socket.send(data, { binary }));
  });
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  address = `127.0.0.1:${(server.address() as AddressInfo).port}`;
});

afterAll(() => {
  server.closeAllConnections();
  server.close();
});

afterEach(() => vi.unstubAllGlobals());

function send(path: string, more: Partial<HttpRequest> = {}): Promise<HttpEnd> {
  return new Promise((done) => network.send({ url: `http://${address}${path}`, ...more }, done));
}

it('reads a reply as text, bytes or JSON, and marks what is no JSON', async () => {
  const post = { method: 'POST', body: '{"a":[1]}' } as const;
  expect(await send('/', post)).toMatchObject({ how: 'load', status: 200, data: '{"a":[1]}' });
  expect(await send('/', { ...post, reply: 'json' })).toMatchObject({ data: { a: [1] } });
  const bytes = (await send('/', { ...post, reply: 'bytes' })).data as ArrayBuffer;
  expect(new Uint8Array(bytes)[0]).toBe('{'.charCodeAt(0));
  expect(await send('/missing', { reply: 'json' })).toMatchObject({ how: 'load', status: 404, data: undefined });
});

it.each([
  ['timeout', '/silence', { limit: 30 }, false],
  ['timeout', '/half', { limit: 30 }, false],
  ['abort', '/silence', {}, true],
  ['error', '/cut', {}, false],
] as const)('ends once with "%s" for %s', async (how, path, more, aborts) => {
  const ends: string[] = [];
  await new Promise<void>((done) => {
    const abort = network.send({ url: `http://${address}${path}`, ...more }, (end) => {
      ends.push(end.how);
      expect(end).toMatchObject({ status: 0, data: undefined });
      expect(end.statusText).not.toBe('');
      done();
    });
    expect(ends).toEqual([]);
    if (aborts) abort();
    if (aborts) abort();
  });
  await send('/missing');
  expect(ends).toEqual([how]);
});

/** Collects what a socket sends until the named event comes. */
function hear(socket: Socket, last: string): Promise<[string, unknown][]> {
  const heard: [string, unknown][] = [];
  return new Promise((done) => {
    for (const type of ['open', 'message', 'close', 'error']) {
      socket.on(type, null, (data) => {
        heard.push([type, data]);
        if (type === last) done(heard);
      });
    }
  });
}

it('carries text and bytes, and is silent once closed', async () => {
  network.openSocket = (url) => new WebSocket(url) as unknown as NativeSocket;
  vi.stubGlobal('location', { protocol: 'http:' });
  const socket = new Socket(`wss://${address}`);
  await hear(socket, 'open');
  socket.send('你好');
  expect(await hear(socket, 'message')).toEqual([['message', '你好']]);
  socket.offAll();
  socket.send(new Uint8Array([1, 2]).buffer);
  const [[, data]] = await hear(socket, 'message');
  expect(new Uint8Array(data as ArrayBuffer)).toEqual(new Uint8Array([1, 2]));

  const heard = vi.fn();
  const [client] = sockets.clients;
  const gone = new Promise((done) => client.once('close', done));
  socket.close();
  socket.on('close', null, heard);
  await gone;
  await send('/missing');
  expect(heard).not.toHaveBeenCalled();
});

it('reports an address that cannot be opened after the constructor has returned', async () => {
  network.openSocket = () => {
    throw new Error('insecure');
  };
  const heard = await hear(new Socket('ws://nowhere'), 'close');
  expect(heard.map(([type]) => type)).toEqual(['error', 'close']);
});

it('closes a connection that was still being made without a sound', async () => {
  network.openSocket = (url) => new WebSocket(url) as unknown as NativeSocket;
  const socket = new Socket(`ws://${address}`);
  const heard = vi.fn();
  for (const type of ['open', 'close', 'error']) socket.on(type, null, heard);
  socket.close();
  await send('/missing');
  expect(heard).not.toHaveBeenCalled();
});
