import { accessSync, constants, existsSync, mkdirSync } from 'node:fs';
import { join, relative, resolve, sep } from 'node:path';
import pg from 'pg';
import proxyAddress from 'proxy-addr';
import type { GameServerOptions } from '../server/game/GameServer';
import { type Apps, HostLogins } from '../server/game/HostLogins';
import type { ServerOptions } from '../server/main';
import { openStore } from '../server/store/openStore';
import { refusal } from './refusal';

interface Settings {
  /** It listens at the first that is free; 0 stands for any. */
  ports: number[];
  address: Pick<ServerOptions, 'host' | 'base'>;
  game: GameServerOptions;
  /** Where the players lie, in words. */
  players: string;
}

const usualPort = 5173;

/**
 * What the environment says of a server, for strangers or for whoever develops the game; server/README.md explains each setting.
 * All that can't be meant so is refused at once, before anybody is let in.
 */
export function readSettings({ isPublic }: { isPublic: boolean }): Settings {
  const faults: string[] = [];
  /** One that is empty isn't there: so lists of settings read that nobody has filled in. */
  const read = (name: string, isSound: (value: string) => boolean = () => true, rule = '') => {
    const value = process.env[name]?.trim() || undefined;
    // Shells take quotes away, files of services often don't. What stands in them may be a secret.
    if (value && /^(["']).*\1$/.test(value)) faults.push(`${name} must stand there without quotes.`);
    else if (value && !isSound(value)) faults.push(`${name}=${value} ${rule}`);
    return value;
  };
  const readApp = (name: string) => {
    const [id, secret] = [read(`${name}_APP`), read(`${name}_SECRET`)];
    if (!id !== !secret) faults.push(`${name}_APP and ${name}_SECRET belong together: one alone can't ask who plays.`);
    return id && secret ? { id, secret } : undefined;
  };

  const port = read('PORT', (text) => /^\d+$/.test(text) && Number(text) < 65_536, 'is no number of a port.');
  const host = read('HOST');
  const base = read('BASE', (text) => /^[^:?#]+$/.test(text), 'must be a folder: /park/ for https://games.test/park/.');
  const proxies = read('PROXIES', (text) => listOf(text).every(isAddress), 'must be IP addresses: 10.0.0.5,10.0.0.6.');
  const apps: Apps = { wx: readApp('WX'), nqq: readApp('QQ'), tt: readApp('TT') };
  const newPlayer = read(
    'NEW_PLAYER',
    (name) => existsSync(`server/players/${name}.json`),
    'is none of server/players/.',
  );
  const testBuild = read('TEST_BUILD', (text) => /^[01]$/.test(text), 'must be 1, or not be there.') === '1';
  if (isPublic && testBuild)
    faults.push('TEST_BUILD=1 would let strangers set their own money: only npm start takes it.');

  // Node takes an unknown one for UTC without a word, and an empty one, too; and so it does with this name of the machine's own.
  const isMachines = (name: string) => /^:?\/etc\/localtime$/.test(name);
  const zone = read(
    'TZ',
    (name) => isMachines(name) || knowsZone(name),
    'is no time zone; they are called as Asia/Shanghai is.',
  );
  if (!zone || isMachines(zone)) delete process.env.TZ;

  const database = read('DATABASE_URL');
  // It holds a password, which belongs into no log.
  if (database && !isDatabase(database)) faults.push('DATABASE_URL must read postgres://user:password@machine/name.');
  const data = resolve(
    read('DATA', (path) => !/^[~$]/.test(path), 'must be a whole path: only a shell knows this.') ?? '.data',
  );
  if (!isPublic && isServed(data)) faults.push(`DATA=${data} lies where the page's server shows it to everybody.`);
  // That makes the folder: not while something is wrong.
  else if (!database && faults.length === 0 && !canWrite(data))
    faults.push(`DATA=${data} is no folder into which this server can write.`);

  if (faults.length > 0) throw refusal(['The settings are wrong:', ...faults].join('\n  '));
  return {
    // Whoever develops may have the park open twice; strangers look for it at one place.
    ports: port ? [Number(port)] : isPublic ? [usualPort] : [usualPort, 0],
    address: { host, base },
    game: {
      store: openStore(data, database),
      hosts: new HostLogins(apps),
      isPublic,
      proxies: listOf(proxies),
      newPlayer,
      testBuild,
    },
    players: database ? 'a database' : data,
  };
}

const listOf = (text = '') => text.split(/[\s,]+/).filter(Boolean);

/** Also a whole net of them, as proxies may have. */
function isAddress(text: string): boolean {
  try {
    proxyAddress.compile(text);
    return true;
  } catch {
    return false;
  }
}

function isDatabase(url: string): boolean {
  try {
    // It only reads the address.
    new pg.Client(url);
    return /^(postgres(ql)?:|socket:|\/)/.test(url);
  } catch {
    return false;
  }
}

/** Whether the page's server would take it for a folder of sources: of the project's own, it keeps only those called .data to itself. */
function isServed(folder: string): boolean {
  const steps = relative('.', folder).split(sep);
  return steps[0] !== '..' && !steps.includes('.data');
}

/** Whether the clock goes by it now. Also "CST-8" is one, but "CST" is none. */
function knowsZone(name: string): boolean {
  process.env.TZ = name;
  const now = new Date();
  if (now.getTimezoneOffset() !== 0) return true;
  const timeIn = (timeZone: string) => now.toLocaleTimeString('en', { timeZone });
  try {
    return timeIn(name.replace(/^:/, '')) === timeIn('UTC');
  } catch {
    return false;
  }
}

function canWrite(folder: string): boolean {
  try {
    mkdirSync(folder, { recursive: true });
    // What an administrator has brought back from a backup may be the administrator's only.
    const parts = [folder, join(folder, 'players'), join(folder, 'secret')];
    for (const part of parts.filter(existsSync)) accessSync(part, constants.R_OK | constants.W_OK);
    return true;
  } catch {
    return false;
  }
}
