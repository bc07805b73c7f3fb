import { once } from 'node:events';
import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { connect } from 'node:net';
import { join, resolve } from 'node:path';
import { afterEach, expect, it, onTestFinished } from 'vitest';
import { WebSocket } from 'ws';
import { type RunningServer, startServer } from './main';

let server: RunningServer;
afterEach(() => server.close());

it('the game answers its own requests and sockets; the page and the missing files are served beside it', async () => {
  let closed = false;
  server = await startServer({
    game: {
      answer(request, response) {
        if (!request.url?.startsWith('/wx/')) return false;
        response.end('{"ErrCode":""}');
        return true;
      },
      connect: (socket) => socket.on('message', (data) => socket.send(`echo ${data}`)),
      close: () => {
        closed = true;
      },
    },
  });
  const text = async (path: string) => (await fetch(server.address + path)).text();
  expect(await text('wx/startup')).toBe('{"ErrCode":""}');
  expect(await text('')).toContain('<canvas');
  // The loader tells by the status that a file is missing: no page may come in its place.
  expect((await fetch(`${server.address}img/no-such.png`)).status).toBe(404);
  expect((await fetch(`${server.address}no/such/path`)).status).toBe(404);

  const socket = new WebSocket(`${server.address.replace('http', 'ws')}ws`);
  await once(socket, 'open');
  socket.send('hello');
  expect(String((await once(socket, 'message'))[0])).toBe('echo hello');
  await server.close();
  expect(closed).toBe(true);
  server = { address: '', close: async () => {} };
});

it('nothing that a stranger asks ends the server, opens an editor or shows the players', async () => {
  server = await startServer({ game: { answer: () => false, connect: () => {}, close: () => {} } });
  const { port } = new URL(server.address);
  // By hand, since every HTTP client tidies an address before it asks.
  const ask = async (path: string, more = '') => {
    const socket = connect(Number(port), '127.0.0.1');
    socket.write(`GET ${path} HTTP/1.1\r\nHost: localhost\r\n${more || 'Connection: close\r\n'}\r\n`);
    let text = '';
    for await (const chunk of socket) text += chunk;
    return Number(text.split(' ')[1]);
  };
  const upgrade = 'Connection: Upgrade\r\nUpgrade: websocket\r\n';
  expect([await ask('///', upgrade), await ask('/elsewhere', upgrade)]).toEqual([Number.NaN, Number.NaN]);
  const folder = resolve(import.meta.dirname, '../.data');
  mkdirSync(folder, { recursive: true });
  const file = join(folder, 'stranger.json');
  writeFileSync(file, '{}');
  onTestFinished(() => rmSync(file));
  for (const path of ['/.data/stranger.json', '/.DATA/stranger.json?raw', `/@fs${file}`, `/@fs${file}?url&import`]) {
    expect([path, (await ask(path)) >= 400]).toEqual([path, true]);
  }
  for (const path of ['/__open-in-editor?file=package.json', '/__Open-In-Editor/?file=package.json']) {
    expect([path, await ask(path)]).toEqual([path, 404]);
  }
});

it('a port that is taken is refused', async () => {
  server = await startServer();
  const port = Number(new URL(server.address).port);
  await expect(startServer({ port })).rejects.toMatchObject({ code: 'EADDRINUSE' });
});
