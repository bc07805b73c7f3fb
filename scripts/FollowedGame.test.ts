import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FollowedGame } from './FollowedGame';

let folder: string;

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'park-'));
  vi.stubEnv('DATA', folder);
});

afterEach(() => {
  vi.unstubAllEnvs();
  rmSync(folder, { recursive: true });
});

it('lets a new server answer after several saves, and only once', async () => {
  const old = { answer: vi.fn(), connect: vi.fn(), close: vi.fn() };
  const game = new FollowedGame(old);
  const saves = ['game/exchanges.ts', 'game/Players.ts'].map((file) => game.follow(`server/${file}`));
  expect(await Promise.all(saves)).toEqual([false, true]);
  expect(old.close).toHaveBeenCalledTimes(1);
  expect(await game.follow('server/game/Turns.test.ts')).toBe(false);
  await game.close();
});

it('reads a table anew from which it knows the items, and no other', async () => {
  const old = { answer: vi.fn(), connect: vi.fn(), close: vi.fn() };
  const game = new FollowedGame(old);
  await game.follow('world/tables/growth.ts');
  expect(old.close).not.toHaveBeenCalled();
  await game.follow('world/tables/items.ts');
  expect(old.close).toHaveBeenCalled();
  await game.close();
});
