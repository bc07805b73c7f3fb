import type { Socket } from 'node:net';
import { expect, it, vi } from 'vitest';
import { Unread } from './Unread';

it('cuts off who has sent most without an end, before the memory is full', () => {
  const unread = new Unread();
  const megabyte = 1024 * 1024;
  const strangers = Array.from({ length: 70 }, () => ({ destroy: vi.fn() }) as unknown as Socket);
  const player = { destroy: vi.fn() } as unknown as Socket;
  for (let saves = 0; saves < 1000; saves += 1) {
    unread.add(player, megabyte);
    unread.end(player);
  }
  for (const stranger of strangers) unread.add(stranger, 4 * megabyte);
  unread.add(player, megabyte);
  expect(strangers.filter(({ destroy }) => vi.mocked(destroy).mock.calls.length)).toHaveLength(7);
  expect(player.destroy).not.toHaveBeenCalled();
});
