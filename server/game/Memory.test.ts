import type { Socket } from 'node:net';
import { expect, it } from 'vitest';
import { Memory } from './Memory';

const megabyte = 1024 * 1024;

it('who holds much on many connections is cut off, and neither who saves a large park nor who saves often', () => {
  const gone = new Set<Socket>();
  const memory = new Memory((connection) => gone.add(connection));
  const [often, large] = [{} as Socket, {} as Socket];
  for (let saves = 0; saves < 1000; saves += 1) {
    memory.hold('often', often, megabyte);
    memory.release(often);
  }
  memory.hold('large', large, 3 * megabyte);
  const crowd = Array.from({ length: 2000 }, () => ({}) as Socket);
  for (const connection of crowd) memory.hold('stranger', connection, megabyte / 4);
  memory.hold('large', large, megabyte);
  expect([gone.has(often), gone.has(large)]).toEqual([false, false]);
  expect(crowd.length - gone.size).toBeGreaterThan(800);
  expect(crowd.length - gone.size).toBeLessThan(1024);
});

it('at one address, who holds most goes first', () => {
  const gone: Socket[] = [];
  const memory = new Memory((connection) => gone.push(connection));
  const [player, stranger] = [{} as Socket, {} as Socket];
  memory.hold('a', player, 4 * megabyte);
  for (let i = 0; i < 300; i += 1) memory.hold('a', stranger, megabyte);
  expect(new Set(gone)).toEqual(new Set([stranger]));
});
