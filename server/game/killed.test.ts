import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { BGAsk } from '../../src/link/BGAsk';
import { WebAPI } from '../../src/link/WebAPI';
import type { WebReqItem } from '../../src/platform/WebReqItem';
import { logIn, setUpGame, until } from './player';

let folder: string;
let server: ChildProcess | undefined;

beforeEach(() => {
  for (const channel of ['log', 'error'] as const) vi.spyOn(console, channel).mockImplementation(() => {});
  folder = mkdtempSync(join(tmpdir(), 'park-'));
  setUpGame();
});

afterEach(() => {
  server?.kill('SIGKILL');
  rmSync(folder, { recursive: true });
  vi.restoreAllMocks();
});

async function startServer(): Promise<string> {
  const command = ['--import', 'tsx', join(import.meta.dirname, 'alone.ts'), folder];
  server = spawn(process.execPath, command, { stdio: ['ignore', 'pipe', 'inherit'] });
  const [address] = await once(server.stdout!, 'data');
  return String(address).trim();
}

it('keeps whole data, and all that it has confirmed, when it is killed in the middle of writes', async () => {
  const keys = ['a', 'b', 'c', 'd'];
  const load = '沃恩'.repeat(5000);
  let count = 0;
  let confirmed = 0;
  let open = 0;
  const write = () => {
    count += 1;
    const number = count;
    const Data = Object.fromEntries([...keys.map((key) => [key, `${number} ${load}`]), ['__save_count', number]]);
    open += 1;
    BGAsk.req(WebAPI.Userdata.Put, { Data }, null, (item: WebReqItem) => {
      open -= 1;
      if (item.success) confirmed = number;
    });
  };
  const readRole = () => {
    const { role } = JSON.parse(readFileSync(join(folder, 'players', `${BGAsk.openID}.json`), 'utf8'));
    expect(keys.map((key) => role[key])).toEqual(Array(4).fill(`${role.__save_count} ${load}`));
    return role;
  };
  for (let round = 0; round < 3; round += 1) {
    await logIn(await startServer());
    const enough = confirmed + 25 + Math.random() * 50;
    for (let i = 0; i < 150; i += 1) write();
    // What can be read at any moment is what a death at that moment would leave.
    await until(() => {
      if (confirmed) readRole();
      return confirmed > enough;
    });
    server!.kill('SIGKILL');
    await once(server!, 'exit');
    expect(readRole().__save_count).toBeGreaterThanOrEqual(confirmed);
    await until(() => open === 0);
  }
}, 60_000);
