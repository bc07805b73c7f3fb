import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { readSettings } from './settings';

const names = ['PORT', 'HOST', 'BASE', 'PROXIES', 'DATA', 'DATABASE_URL', 'TZ', 'NEW_PLAYER', 'TEST_BUILD'];
const ofHosts = ['WX', 'QQ', 'TT'].flatMap((host) => [`${host}_APP`, `${host}_SECRET`]);
let folder: string;

beforeEach(() => {
  for (const name of [...names, ...ofHosts]) vi.stubEnv(name, '');
  folder = mkdtempSync(join(tmpdir(), 'park-'));
  vi.stubEnv('DATA', folder);
});

afterEach(() => {
  vi.unstubAllEnvs();
  rmSync(folder, { recursive: true });
});

it('takes an empty setting for one that is not there', () => {
  vi.stubEnv('TZ', undefined);
  const here = new Date(0).toString();
  for (const name of names) vi.stubEnv(name, ' ');
  const { ports, address, game } = readSettings({ isPublic: true });
  expect([ports, address]).toEqual([[5173], { host: undefined, base: undefined }]);
  expect(game).toMatchObject({ proxies: [], newPlayer: undefined, testBuild: false });
  expect(new Date(0).toString()).toBe(here);
});

it.each([
  ['PORT', ['80a', '-1', '70000'], '8080'],
  ['BASE', ['https://games.test/park/', 'C:/Git/park/'], 'park'],
  ['PROXIES', ['proxy.test', '10.0.0.5;10.0.0.6'], '10.0.0.5, 10.0.0.6 10.1.0.0/16,'],
  ['DATABASE_URL', ['localhost/park', 'postgres://park:a#b@localhost/park'], 'postgres://park@localhost/park'],
  ['DATA', [join(import.meta.filename, 'park'), 'world', '~/park', '"/srv/park"'], '.data'],
  ['TZ', ['Asia/Shangai', 'asia/shanghai', 'CST', '+08:00'], 'CST-8'],
  ['TZ', [], 'UTC'],
  ['TZ', [], ':/etc/localtime'],
  ['NEW_PLAYER', ['setled'], 'settled'],
  ['TEST_BUILD', ['yes'], '1'],
])('refuses a %s that can not be meant so', (name, wrong, right) => {
  for (const value of wrong) {
    vi.stubEnv(name, value);
    expect(() => readSettings({ isPublic: false }), value).toThrow(name);
  }
  vi.stubEnv(name, right);
  readSettings({ isPublic: false });
});

it('names all faults at once, and no password', () => {
  vi.stubEnv('TEST_BUILD', '1');
  vi.stubEnv('QQ_SECRET', 'key to all');
  vi.stubEnv('DATABASE_URL', 'postgres://park:key to#all@localhost/park');
  const read = () => readSettings({ isPublic: true });
  expect(read).toThrow(/^The settings are wrong:(\n.*(DATABASE_URL|TEST_BUILD|QQ_APP).*){3}$/);
  expect(read).not.toThrow('key');
});
