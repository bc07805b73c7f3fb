import { once } from 'node:events';
import fs, { mkdirSync, mkdtempSync, createReadStream as openStream, rmSync, writeFileSync } from 'node:fs';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { brotliCompressSync, deflateSync } from 'node:zlib';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { WebSocket } from 'ws';
import { GameServer } from './game/GameServer';
import { type RunningServer, startServer } from './main';
import { openPublished } from './published';

const list = '0123456789abcdef0123456789abcdef';
const page = '<!doctype html>'.repeat(50);
let folder: string;
let server: RunningServer;

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), 'park-'));
  mkdirSync(join(folder, 'assets'));
  const files = {
    'index.html': page,
    'index.html.br': brotliCompressSync(page),
    'assets/index-a1B2_-c3.js': 'start()',
    '图.json': '{}',
    'versions.json': JSON.stringify({ Resource: list }),
    [`${list}.zip`]: deflateSync(`MVER 1 ${list}\n图.json:图.json?v=12345678\n`),
  };
  for (const [name, content] of Object.entries(files)) writeFileSync(join(folder, name), content);
  const game = new GameServer({ data: join(folder, '.data'), world: folder, isPublic: true, log: () => {} });
  server = await startServer({ base: '/games/park', page: openPublished(folder), game });
});

afterEach(async () => {
  await server.close();
  rmSync(folder, { recursive: true });
});

it('browsers keep what its address vouches for, and ask again for the rest', async () => {
  const lifetime = async (path: string) => (await fetch(server.address + path)).headers.get('cache-control');
  const forEver = expect.stringContaining('immutable');
  expect(await lifetime('')).toBe('no-cache');
  expect(await lifetime('assets/index-a1B2_-c3.js')).toEqual(forEver);
  expect(await lifetime(`${list}.zip`)).toEqual(forEver);
  expect(await lifetime('图.json?v=12345678')).toEqual(forEver);
  // What another version of the game asks for isn't this file.
  expect(await lifetime('图.json?v=87654321')).toBe('no-cache');
  expect(await lifetime('no-such.json?v=12345678')).toBe(null);
  const asBrowser = { 'Accept-Encoding': 'gzip, deflate, br', 'Cache-Control': 'max-age=0' };
  const { headers } = await fetch(server.address, { headers: asBrowser });
  const again = await fetch(server.address, { headers: { ...asBrowser, 'If-None-Match': headers.get('etag')! } });
  expect([headers.get('content-encoding'), again.status]).toEqual(['br', 304]);
});

it('browsers do not keep what a newer game has put in the place of a file', async () => {
  const newer = list.replace('0', 'f');
  writeFileSync(join(folder, `${newer}.zip`), deflateSync(`MVER 1 ${newer}\n图.json:图.json?v=87654321\n`));
  writeFileSync(join(folder, 'versions.json'), JSON.stringify({ Resource: newer }));
  const lifetimes = ['12345678', '87654321'].map(async (version) => {
    return (await fetch(`${server.address}图.json?v=${version}`)).headers.get('cache-control');
  });
  expect(await Promise.all(lifetimes)).toEqual(['no-cache', expect.stringContaining('immutable')]);
});

it('it lies in its folder, beside its server, without tools and players', async () => {
  const { origin } = new URL(server.address);
  const entered = await fetch(`${origin}/games/park`);
  expect([entered.url, await entered.text()]).toEqual([server.address, page]);
  expect(await (await fetch(`${server.address}wx/confversion/get?cv=1`)).json()).toHaveProperty('Resource', list);
  const socket = new WebSocket(`${server.address.replace('http', 'ws')}ws`);
  await once(socket, 'open');
  socket.send(JSON.stringify({ URL: `${server.address}wx/confversion/time`, Method: 'GET', Data: '' }));
  const { Name, Cnt } = JSON.parse(String((await once(socket, 'message'))[0]));
  expect([Name, JSON.parse(Cnt)]).toEqual(['wx/confversion/time', { SrvTime: expect.any(Number) }]);
  const data = Buffer.from('{"Code":"play_settled_1"}').toString('base64');
  const login = await fetch(`${server.address}wx/code`, { method: 'POST', body: `game=Vorn&data=${data}` });
  expect(await login.json()).toEqual({ ErrCode: 'badRequest' });
  const paths = ['hand/pass', 'play/settled', '.data/secret', '%2e%2e/package.json', 'assets', '%', '../../'];
  const answers = await Promise.all(paths.map(async (path) => (await fetch(server.address + path)).status));
  expect(answers).toEqual([404, 404, 404, 404, 404, 400, 404]);
});

it('neither odd ranges nor files that go away end it', async () => {
  for (const Range of ['bytes=5-2', 'bytes=900000-', 'bytes=x']) await fetch(server.address, { headers: { Range } });
  rmSync(join(folder, 'assets'), { recursive: true });
  expect((await fetch(`${server.address}assets/index-a1B2_-c3.js`)).status).toBe(404);
  expect((await fetch(server.address)).status).toBe(200);
});

it('nobody keeps for a year that a file could not be opened', async () => {
  const open = vi.spyOn(fs, 'createReadStream').mockImplementation(() => openStream(join(folder, 'no-such')));
  const { status, headers } = await fetch(`${server.address}assets/index-a1B2_-c3.js`);
  open.mockRestore();
  expect([status, headers.get('cache-control')]).toEqual([404, null]);
});

it('a phone gets all files that it asks for at once on one connection', async () => {
  const { port, pathname } = new URL(server.address);
  const phone = connect(Number(port), '127.0.0.1');
  const ask = (path: string, more = '') =>
    phone.write(`GET ${pathname}${path} HTTP/1.1\r\nHost: localhost\r\n${more}\r\n`);
  for (const path of ['', 'wx/confversion/time', 'versions.json']) ask(path);
  ask('assets/index-a1B2_-c3.js', 'Connection: close\r\n');
  let text = '';
  for await (const chunk of phone) text += chunk;
  expect(text.match(/<!doctype|SrvTime|Resource|start\(\)/g)).toEqual([
    ...page.match(/<!doctype/g)!,
    'SrvTime',
    'Resource',
    'start()',
  ]);
});

it('who asks for more and more without taking a reply opens no files here', async () => {
  const open = vi.spyOn(fs, 'createReadStream');
  const { port, pathname } = new URL(server.address);
  const stranger = connect(Number(port), '127.0.0.1');
  stranger.on('error', () => {});
  stranger.write(`GET ${pathname} HTTP/1.1\r\nHost: localhost\r\n\r\n`.repeat(50));
  stranger.resume();
  await once(stranger, 'close');
  expect(open.mock.calls.length).toBeLessThan(2);
  open.mockRestore();
});
