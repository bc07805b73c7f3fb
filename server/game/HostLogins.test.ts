import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { BGAsk } from '../../src/link/BGAsk';
import { WebAPI } from '../../src/link/WebAPI';
import { Platform } from '../../src/platform/Platform';
import { serveAlone } from './alone';
import { type Apps, HostLogins } from './HostLogins';
import { ask, logIn, setUpGame } from './player';

const apps: Apps = {
  wx: { id: 'app1', secret: 's1' },
  nqq: { id: 'app2', secret: 's2' },
  tt: { id: 'app3', secret: 's3' },
};
const addresses = [
  '/sns/jscode2session?appid=app1&secret=s1&js_code=',
  '/sns/jscode2session?appid=app2&secret=s2&js_code=',
  '/mgplatform/api/apps/jscode2session?appid=app3&secret=s3&code=',
];

/** Plays all three hosts. A code holds the number of its player, and is good for one question. */
let host: Server;
let used: Set<string>;
let hosts: HostLogins;
/** Soon gives up. Others wait for as long as a crowded machine needs. */
let hurried: HostLogins;

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  used = new Set();
  host = createServer((request, response) => {
    const [, code] = /code=([^&]+)/.exec(request.url ?? '') ?? [];
    const isAsked = addresses.some((address) => request.url?.startsWith(address + code));
    if (code === 'late') return;
    if (code === 'torn') response.end('{"openid":"player');
    else if (code === 'page') response.writeHead(502).end('<html>');
    else if (code === 'busy') response.end('{"errcode":-1,"errmsg":"system error"}');
    else if (!isAsked || used.has(code)) response.end('{"errcode":40029,"errmsg":"invalid code"}');
    else response.end(JSON.stringify({ error: 0, openid: code.split('.')[0], session_key: 'key' }));
    used.add(code);
  });
  host.listen(0, '127.0.0.1');
  await once(host, 'listening');
  const { port } = host.address() as AddressInfo;
  const toHere: typeof fetch = (url, options) =>
    fetch(String(url).replace(/^https:\/\/[^/]+/, `http://127.0.0.1:${port}`), options);
  hosts = new HostLogins(apps, toHere);
  hurried = new HostLogins(apps, toHere, 100);
});

afterEach(() => {
  host.closeAllConnections();
  host.close();
  vi.restoreAllMocks();
});

it.each(['wx', 'nqq', 'tt'] as const)('the host of %s tells who has logged in, once a code', async (shop) => {
  expect(await hosts.askFor(shop, 'anna.1')).toBe('anna');
  for (const [code, answers] of Object.entries({ 'anna.1': true, busy: true, torn: false, page: false })) {
    await expect(hosts.askFor(shop, code), code).rejects.toMatchObject({ code: 'hostBusy' });
    expect(hosts.answers(shop), code).toBe(answers);
  }
  await expect(hurried.askFor(shop, 'late')).rejects.toMatchObject({ code: 'hostBusy' });
  const told = JSON.stringify(vi.mocked(console.error).mock.calls);
  expect([/s1|s2|s3|key|NaN/.test(told), told.match(/can't be reached/g)?.length]).toEqual([false, 2]);
});

describe('a player of a host', () => {
  let folder: string;
  let server: Awaited<ReturnType<typeof serveAlone>>;

  beforeEach(() => {
    vi.spyOn(console, 'log').mockImplementation(() => {});
    folder = mkdtempSync(join(tmpdir(), 'park-'));
    setUpGame();
  });

  afterEach(async () => {
    await server.close();
    rmSync(folder, { recursive: true });
  });

  /** The host gives a new code each time. While its session is good, the stored login is used. */
  const comeBack = async (Code: string, isGood = false) => {
    vi.spyOn(Platform.inst, 'login').mockImplementation((caller, done) => done.call(caller, { Code }));
    vi.spyOn(Platform.inst, 'checkSession').mockImplementation((caller, done) => done.call(caller, isGood));
    return logIn(server.address);
  };
  const save = (coins: number) => ask(WebAPI.Userdata.Put, { Data: { coins } });

  it('finds the same park with each new code, and on another device', async () => {
    server = await serveAlone({ data: folder, hosts });
    await comeBack('anna.1');
    await save(5);
    expect(await comeBack('anna.2')).toHaveProperty('coins', 5);
    setUpGame();
    expect(await comeBack('anna.3')).toHaveProperty('coins', 5);
    expect(await comeBack('bert.1')).not.toHaveProperty('coins');
  });

  it('keeps the park that a code alone stood for', async () => {
    server = await serveAlone({ data: folder });
    await comeBack('a code of the host, from earlier times');
    await save(7);
    const { openID } = BGAsk;
    await server.close();
    server = await serveAlone({ data: folder, hosts });
    expect(await comeBack('anna.1')).toHaveProperty('coins', 7);
    expect(BGAsk.openID).toBe(openID);
    setUpGame();
    expect(await comeBack('anna.2')).toHaveProperty('coins', 7);
    expect(await comeBack('bert.1')).not.toHaveProperty('coins');
  });

  it('finds its big park again by a login from a day on which the host couldn’t be asked', async () => {
    server = await serveAlone({ data: folder, hosts });
    await comeBack('anna.1');
    await ask(WebAPI.Userdata.Put, { Data: { coins: 7, __save_count: 90_000 } });
    await server.close();
    server = await serveAlone({ data: folder });
    setUpGame();
    await comeBack('a code of the host, from a day without it');
    await ask(WebAPI.Userdata.Put, { Data: { coins: 1, __save_count: 500 } });
    await server.close();
    server = await serveAlone({ data: folder, hosts });
    expect(await comeBack('anna.2', true)).toBeNull();
    const [first, second] = [
      await ask(WebAPI.Userdata.Get, { Type: ['all'] }),
      await ask(WebAPI.Userdata.Get, { Type: ['all'] }),
    ];
    expect([first.error, second.data]).toEqual(['sha1Error', expect.objectContaining({ coins: 7 })]);
  });

  it('finds the park that was played more, when a new device came before the old one', async () => {
    server = await serveAlone({ data: folder });
    await comeBack('a code of the host, from earlier times');
    await ask(WebAPI.Userdata.Put, { Data: { coins: 7, __save_count: 90 } });
    await server.close();
    server = await serveAlone({ data: folder, hosts });
    const { loginCode, userKey, uniqueID, openID } = BGAsk.loginData;
    setUpGame();
    await comeBack('anna.1');
    await ask(WebAPI.Userdata.Put, { Data: { coins: 1, __save_count: 3 } });
    setUpGame();
    BGAsk.loginData.Set(loginCode, userKey, uniqueID, openID);
    BGAsk.loginData.SyncToStorage();
    expect(await comeBack('anna.2')).toHaveProperty('coins', 7);
    setUpGame();
    expect(await comeBack('anna.3')).toHaveProperty('coins', 7);
  });
});
