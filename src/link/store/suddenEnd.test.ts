import { createHash } from 'node:crypto';
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeAll, expect, it, vi } from 'vitest';
import { GameServer } from '../../../server/game/GameServer';
import { addLogin, type Logins } from '../../../server/game/logins';
import type { Refusal } from '../../../server/game/Refusal';
import { changeRole, type RoleCopy, runOf, startRun } from '../../../server/game/roleData';
import { seededDice } from '../../foundation/random';
import { Device, type Server, World } from './fixture';
import { type RoleData, saveCountOf } from './roleData';

/** How often the game starts and dies in each world. */
const lives = 60;

/** Some seconds of work, and more on a busy machine. */
const timeout = 300_000;

beforeAll(() => {
  for (const channel of ['log', 'warn', 'error'] as const) vi.spyOn(console, channel).mockImplementation(() => {});
});

/** The server's rules for a player's data, without its files. */
function quickServer(): Server {
  const copy: RoleCopy = { role: {} };
  const logins: Logins = {};
  const load = (isRunning: boolean) => {
    if (!isRunning) startRun(copy);
    return { ...copy.role, Run: runOf(copy) };
  };
  const sign = (login: string, data: string) =>
    createHash('sha1').update(`key${login}${data}key${login}${data}`).digest('hex');
  return {
    role: () => copy.role,
    answer(path, body) {
      const form = new Map(body.split('&').map((pair) => pair.split(/=(.*)/s) as [string, string]));
      const data = form.get('data') ?? '';
      const { Run, Data, Base } = JSON.parse(Buffer.from(data, 'base64').toString());
      if (path === 'wx/code') {
        const ClientData = load(Run !== undefined);
        return { UserKey: `key${addLogin(logins)}`, UniqueID: 'unique', Openid: 'open', ClientData };
      }
      const login = Object.keys(logins).find((name) => sign(name, data) === form.get('secret'));
      if (!login) return { ErrCode: 'sha1Error' };
      if (path === 'wx/userData/get') return load(Run !== undefined);
      try {
        if (path === 'wx/userData/put') changeRole(copy, Data, Base);
        return {};
      } catch (error) {
        return { ErrCode: (error as Refusal).code };
      }
    },
  };
}

/** The server itself, on its files. It starts anew for each request, as if it had died after the last. */
function wholeServer(folder: string): Server {
  return {
    answer(path, body) {
      let ask: ((frame: string) => void) | undefined;
      let reply = '';
      // Through a socket it answers at once, which suits our clock.
      const socket = {
        on: (event: string, listener: typeof ask) => {
          if (event === 'message') ask = listener;
        },
        pause() {},
        resume() {},
        send: (text: string) => {
          reply = text;
        },
      };
      new GameServer({ data: folder, log: () => {} }).connect(socket as never);
      ask?.(JSON.stringify({ URL: `http://server/${path}`, Method: 'POST', Data: body }));
      return JSON.parse(JSON.parse(reply).Cnt);
    },
    role() {
      const players = join(folder, 'players');
      if (!existsSync(players)) return {};
      return JSON.parse(readFileSync(join(players, readdirSync(players)[0]), 'utf8')).role;
    },
  };
}

/** Says what is wrong with a copy, if anything. */
function faultOf(copy: RoleData, world: World, least = 0): string | null {
  if (saveCountOf(copy) < least) return `only ${saveCountOf(copy)} of ${least} changes are there`;
  if (!world.knows(copy)) return 'no device was ever in this state';
  const { income = 0, coins = 0, earned = 0 } = copy;
  return income + coins === earned ? null : `${income} + ${coins} of ${earned} coins are there`;
}

/** One player with one device, whose game dies again and again. */
function playOnOne(device: Device, server: Server, seed: number): void {
  const roll = seededDice(seed);
  const world = new World(roll, server);
  device.moveTo(world);
  let keptHere = 0;
  for (let life = 1; life <= lives; life += 1) {
    if (device.store === 'broken' && roll() < 0.5) device.replaceStore();
    else if (device.store !== 'broken') device.store = roll() < 0.8 ? 'sound' : roll() < 0.5 ? 'full' : 'broken';
    if (device.store === 'broken') keptHere = 0;
    const least = Math.max(keptHere, saveCountOf(server.role()));
    const copy = device.start(1 + Math.floor(roll() * 120));
    if (copy) {
      const fault = faultOf(copy, world, least);
      if (fault) throw new Error(`seed ${seed}, life ${life}, ${device.store} store: ${fault}`);
      device.play();
    }
    if (device.store === 'sound') keptHere = Math.max(keptHere, device.countToKeep);
  }
  expect(saveCountOf(server.role())).toBeGreaterThan(lives);
}

it('loses nothing older than two seconds, whenever the game dies', { timeout }, async () => {
  const device = await Device.make();
  for (let seed = 1; seed <= 50; seed += 1) playOnOne(device, quickServer(), seed);
});

it('loses nothing with the server as it is', { timeout }, async () => {
  const folder = mkdtempSync(join(tmpdir(), 'park-'));
  try {
    const device = await Device.make();
    for (let seed = 1; seed <= 5; seed += 1) playOnOne(device, wholeServer(join(folder, `${seed}`)), seed);
  } finally {
    rmSync(folder, { recursive: true });
  }
});

it.each(['devices', 'tabs'])(
  'saves the game that was started last, and nothing of the other, on two %s',
  { timeout },
  async (what) => {
    const devices = [await Device.make(), await Device.make()];
    let returns = 0;
    for (let seed = 1; seed <= 50; seed += 1) {
      const roll = seededDice(seed);
      const server = quickServer();
      const world = new World(roll, server);
      for (const device of devices) device.moveTo(world);
      if (what === 'tabs') devices[1].shareStoreOf(devices[0]);
      let device = devices[0];
      for (let turn = 1; turn <= lives; turn += 1) {
        // Often long enough for the login of the other device to expire.
        if (roll() < 0.2) device = devices[1 - devices.indexOf(device)];
        if (!device.isAlive || device.isReplaced) {
          if (device.isAlive) returns += 1;
          const { writer } = world;
          const hasCopy = writer === device || what === 'tabs';
          const least = Math.max(saveCountOf(server.role()), hasCopy && writer ? writer.countToKeep : 0);
          const copy = device.start(1 + Math.floor(roll() ** 4 * 2000));
          const fault = copy && faultOf(copy, world, least);
          if (fault) throw new Error(`seed ${seed}, turn ${turn}: ${fault}`);
        }
        device.play(roll() * 100);
        const fault = faultOf(server.role(), world);
        if (fault) throw new Error(`seed ${seed}, turn ${turn}, on the server: ${fault}`);
      }
    }
    expect(returns).toBeGreaterThan(50);
  },
);
