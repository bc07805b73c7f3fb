import { once } from 'node:events';
import { afterEach, expect, it, vi } from 'vitest';
import { WebSocket } from 'ws';
import { startServer } from './main';

afterEach(() => vi.useRealTimers());

it('a silent link stays open for a proxy to see, and ends when nobody answers there any more', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const server = await startServer({
    page: { answer: () => {}, close: async () => {} },
    game: { answer: () => false, connect: () => {}, close: () => {} },
  });
  const open = async (autoPong: boolean) => {
    const socket = new WebSocket(`${server.address.replace('http', 'ws')}ws`, { autoPong });
    await once(socket, 'open');
    return socket;
  };
  const [player, gone] = [await open(true), await open(false)];
  const end = once(gone, 'close');
  for (let pings = 0; pings < 10; pings += 1) {
    const heard = [player, gone].map((socket) => once(socket, 'ping'));
    vi.advanceTimersByTime(30_000);
    await Promise.all(heard);
  }
  const heard = once(player, 'ping');
  vi.advanceTimersByTime(30_000);
  await Promise.all([heard, end]);
  expect(player.readyState).toBe(WebSocket.OPEN);
  await server.close();
});
