import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { BGAsk } from '../../src/link/BGAsk';
import { WebAPI } from '../../src/link/WebAPI';
import type { WebReqItem } from '../../src/platform/WebReqItem';
import { storeKinds } from '../store/fixture';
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

async function startServer(DATABASE_URL = ''): Promise<string> {
  const command = ['--import', 'tsx', join(import.meta.dirname, 'alone.ts')];
  const env = { ...process.env, DATA: folder, DATABASE_URL };
  server = spawn(process.execPath, command, { env, stdio: ['ignore', 'pipe', 'inherit'] });
  const [address] = await once(server.stdout!, 'data');
  return String(address).trim();
}

it.each(storeKinds('killed'))(
  'keeps whole data in $where, and all that it has confirmed, when it is killed in the middle of writes',
  async ({ DATABASE_URL, prepare, open: openStore }) => {
    await prepare?.();
    const store = openStore(folder);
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
    const readRole = async () => {
      const [text] = await store.read([`players/${BGAsk.openID}.json`]);
      const { role } = JSON.parse(text!);
      expect(keys.map((key) => role[key])).toEqual(Array(4).fill(`${role.__save_count} ${load}`));
      return role;
    };
    for (let round = 0; round < 3; round += 1) {
      await logIn(await startServer(DATABASE_URL));
      const enough = confirmed + 25 + Math.random() * 50;
      for (let i = 0; i < 150; i += 1) write();
      // What can be read at any moment is what a death at that moment would leave.
      while (confirmed <= enough) {
        const before = confirmed;
        await until(() => confirmed > before);
        await readRole();
      }
      server!.kill('SIGKILL');
      await once(server!, 'exit');
      expect((await readRole()).__save_count).toBeGreaterThanOrEqual(confirmed);
      await until(() => open === 0);
    }
    await store.close();
  },
  300_000,
);
