import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import pg from 'pg';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { WebSocket } from 'ws';
import { serveAlone } from '../game/alone';
import { Complaints } from '../game/Complaints';
import { storeKinds } from './fixture';
import { openStore } from './openStore';
import { change, type Store } from './Store';

let folder: string;
let stores: Store[];

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'park-'));
  stores = [];
});

afterEach(async () => {
  for (const store of stores) await store.close();
  rmSync(folder, { recursive: true });
});

describe.each(storeKinds('stores'))('in $where', ({ prepare, open }) => {
  beforeEach(async () => prepare?.());

  /** As another server would open it. */
  const openAnother = () => {
    const store = open(folder);
    stores.push(store);
    return store;
  };

  it('a text changes only from what was read', async () => {
    const store = openAnother();
    expect(await store.read(['players/a.json'])).toEqual([undefined]);
    expect(await store.replace('players/a.json', 'other', '1')).toBe(false);
    expect(await store.replace('players/a.json', undefined, '沃恩\\u0000"1"')).toBe(true);
    expect(await store.replace('players/a.json', undefined, '2')).toBe(false);
    expect(await store.replace('players/a.json', 'other', '2')).toBe(false);
    expect(await openAnother().read(['players/b.json', 'players/a.json'])).toEqual([undefined, '沃恩\\u0000"1"']);
  });

  it('nothing is lost when several servers change one text at the same time', async () => {
    const servers = [openAnother(), openAnother(), openAnother()];
    const add = (i: number) => change(servers[i % 3], 'sum', (text = '0') => String(Number(text) + 1));
    await Promise.all(Array.from({ length: 60 }, (_, i) => add(i)));
    expect(await servers[0].read(['sum'])).toEqual(['60']);
  });

  it('a player moves between servers that have started together', async () => {
    const open = async () => serveAlone({ store: openAnother(), log: () => {} });
    const servers = await Promise.all([open(), open()]);
    let login = { Openid: '', UserKey: '' };
    const ask = async (server: number, path: string, pars: object) => {
      const data = Buffer.from(JSON.stringify(pars)).toString('base64');
      const { Openid, UserKey } = login;
      const secret = createHash('sha1').update(`${UserKey}${data}${UserKey}${data}`).digest('hex');
      const body = `game=Vorn&data=${data}&openid=${Openid}&secret=${secret}`;
      return (await fetch(servers[server].address + path, { method: 'POST', body })).json();
    };
    // Both at once, as when a reply is late and the game asks again.
    const Code = 'laya_0123456789abcdefghijklmnopqrstuv';
    [login] = await Promise.all([ask(0, 'wx/code', { Code }), ask(1, 'wx/code', { Code })]);
    const keys = Array.from({ length: 20 }, (_, i) => `key${i}`);
    await Promise.all(keys.map((key, i) => ask(i % 2, 'wx/userData/put', { Data: { [key]: i } })));
    expect(Object.keys(await ask(0, 'wx/userData/get', { Type: ['all'] }))).toEqual(expect.arrayContaining(keys));
    const socket = new WebSocket(`${servers[1].address.replace('http', 'ws')}ws`);
    await once(socket, 'open');
    const heard = once(socket, 'message');
    servers[prepare ? 0 : 1].game.push('NewMail', { ID: 1 });
    expect(JSON.parse(String((await heard)[0]))).toEqual({ Tp: 2, Name: 'NewMail', Cnt: { ID: 1 } });
    // What one server learns, the other knows a moment later.
    await servers[0].game.clock.pass(3600);
    await change(stores[0], 'content/mails.json', () => '[{"ID":77}]');
    await expect.poll(() => ask(1, 'wx/mail/sync', {}), { timeout: 5000 }).toMatchObject({ Mail: [{ ID: 77 }] });
    expect(Math.round((servers[1].game.clock.now - Date.now()) / 60_000)).toBe(60);
    for (const server of servers) await server.close();
  });

  it.runIf(prepare)('begins with the players of the folder', async () => {
    writeFileSync(join(folder, 'secret'), 'old');
    expect(await Promise.all([openAnother(), openAnother()].map((store) => store.read(['secret'])))).toEqual([
      ['old'],
      ['old'],
    ]);
  });
});

it('tells once that the database is gone, however often it is tried', async () => {
  const told = vi.spyOn(console, 'error').mockImplementation(() => {});
  const tries = vi.spyOn(pg.Client.prototype, 'connect');
  // Nobody listens there.
  const store = openStore(folder, 'postgres://127.0.0.1:1/park');
  stores.push(store);
  store.hear(() => {});
  const complaints = new Complaints();
  await vi.waitFor(() => expect(told).toHaveBeenCalled());
  await vi.waitFor(
    async () => {
      await Promise.resolve(store.read(['secret'])).catch((error) => complaints.tell(error));
      expect(tries.mock.contexts.length).toBeGreaterThan(3);
    },
    { timeout: 10_000, interval: 500 },
  );
  expect(told).toHaveBeenCalledOnce();
  vi.restoreAllMocks();
});
