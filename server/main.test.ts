import { once } from 'node:events';
import { afterEach, expect, test } from 'vitest';
import { WebSocket } from 'ws';
import { type RunningServer, startServer } from './main';

let server: RunningServer;
afterEach(() => server.close());

test('the game answers its own requests and sockets; the page and the missing files are served beside it', async () => {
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

test('a port that is taken is refused', async () => {
  server = await startServer();
  const port = Number(new URL(server.address).port);
  await expect(startServer({ port })).rejects.toMatchObject({ code: 'EADDRINUSE' });
});
