import { createHash } from 'node:crypto';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { storeKinds } from '../store/fixture';
import type { Store } from '../store/Store';
import type { Content } from './Content';
import { Notes } from './Notes';
import { type Login, Players, type Visitor } from './Players';
import { changeRole, startRun } from './roleData';

let folder: string;
let stores: Store[];
let codes: number;

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'park-'));
  stores = [];
  codes = 0;
  let now = Date.now();
  vi.spyOn(Date, 'now').mockImplementation(() => ++now);
});

afterEach(async () => {
  vi.restoreAllMocks();
  for (const store of stores) await store.close();
  rmSync(folder, { recursive: true });
});

/** A phone with the login that it has stored. */
class Phone {
  login?: Login;

  constructor(private readonly _players: Players) {}

  /** The host gives a code each time. Answers what tells the park from others. */
  async comeBack(number: string, run?: number): Promise<unknown> {
    const { former } = this._next();
    this.login = await this._players.logInByNumber('wx', number, run, former);
    return this.login.player.role.park;
  }

  /** At a server that can't ask the host. On a bad line, some replies get lost before one comes. */
  async comeAsCode(lost = 0, shop = 'wx'): Promise<unknown> {
    const { code, former } = this._next();
    const login = await this._players.logInByCode(shop, code, false, former);
    if (lost > 0) return this.comeAsCode(lost - 1, shop);
    this.login = login;
    return login.player.role.park;
  }

  async play(park: string, saves: number, run = 0): Promise<void> {
    const data = 'data';
    await this._players.visit(this.login!.player.openid, data, this._sign(data), ({ player }) => {
      startRun(player);
      changeRole(player, { park, __save_count: saves, ...(run && { __run: run }) });
    });
  }

  /** A game that starts asks for all its data. */
  async start(): Promise<unknown> {
    const data = 'start';
    const act = ({ player }: Visitor) => {
      startRun(player);
      return player.role.park;
    };
    return this._players.visit(this.login!.player.openid, data, this._sign(data), act, true);
  }

  private _next() {
    const code = `code ${++codes}`;
    return { code, former: { openid: `${this.login?.player.openid}`, data: code, secret: this._sign(code) } };
  }

  private _sign(data: string): string {
    const key = this.login?.userKey;
    return createHash('sha1').update(`${key}${data}${key}${data}`).digest('hex');
  }
}

describe.each(storeKinds('players'))('who has several phones, with players in $where,', ({ prepare, open }) => {
  beforeEach(async () => prepare?.());

  /** Each at a server of its own. */
  async function phones(count: number): Promise<Phone[]> {
    const made: Phone[] = [];
    for (let i = 0; i < count; i += 1) {
      const store = open(folder);
      stores.push(store);
      const notes = new Notes(store);
      await notes.look();
      made.push(new Phone(new Players(store, notes, {} as Content)));
    }
    return made;
  }

  it('finds on each what is played there, and on a new one what was played last', async () => {
    const [one, two, third, fourth] = await phones(4);
    for (const phone of [one, two]) await phone.comeAsCode();
    await one.play('old', 9000);
    await two.play('new', 1000);
    const comeBoth = () => Promise.all([one.comeBack('anna'), two.comeBack('anna')]);
    expect([await comeBoth(), await comeBoth()]).toEqual([
      ['old', 'new'],
      ['old', 'new'],
    ]);
    await two.play('new', 1001);
    expect(await third.comeBack('anna')).toBe('new');
    await one.play('old', 9001);
    expect([await fourth.comeBack('anna'), await third.comeBack('anna')]).toEqual(['old', 'new']);
  });

  it('finds the old park again after a look around on a new phone, but not in the midst of that', async () => {
    const [old, fresh] = await phones(2);
    await old.comeAsCode();
    await old.play('old', 900);
    await fresh.comeBack('anna');
    await fresh.play('new', 20);
    expect([await fresh.comeBack('anna', 1), await old.comeBack('anna')]).toEqual(['new', 'old']);
    expect(await fresh.comeBack('anna')).toBe('old');
  });

  it('finds one park when both phones come for the first time at the same moment', async () => {
    const [old, fresh] = await phones(2);
    await old.comeAsCode();
    await old.play('old', 900);
    const comeBoth = () => Promise.all([old.comeBack('anna'), fresh.comeBack('anna')]);
    await comeBoth();
    expect(await comeBoth()).toEqual(['old', 'old']);
  });

  it('goes on at a server that can’t ask the host, and afterwards', async () => {
    const [one, two] = await phones(2);
    await one.comeBack('anna');
    await one.play('anna', 9000);
    await two.comeBack('anna');
    for (const phone of [one, two]) {
      expect([await phone.comeAsCode(4), await phone.comeBack('anna')]).toEqual(['anna', 'anna']);
    }
  });

  it('finds a big park again after a day without the host’s settings, whatever was played meanwhile', async () => {
    const [old, fresh, next] = await phones(3);
    await old.comeBack('anna');
    await old.play('old', 90_000);
    await fresh.comeAsCode();
    await fresh.play('new', 500);
    expect([await fresh.comeBack('anna'), await next.comeBack('anna')]).toEqual(['old', 'old']);
  });

  it('keeps what was played for hours on one, however far the other gets', async () => {
    const [one, two] = await phones(2);
    for (const phone of [one, two]) await phone.comeAsCode();
    await one.play('old', 20_000);
    await two.play('new', 5000);
    for (const phone of [one, two]) await phone.comeBack('anna');
    await one.play('old', 900_000);
    expect([await two.comeBack('anna'), await one.comeBack('anna')]).toEqual(['new', 'old']);
  });

  it('loses no park to a game that runs in one which is unknown here', async () => {
    const [old, same, fresh] = await phones(3);
    await old.comeBack('anna');
    // After a server has lost its count, the game's own number is the higher one.
    const run = Date.now() + 1000;
    await old.play('old', 9000, run);
    const runNow = async (phone: Phone, number: number) => {
      await phone.comeBack('anna', number);
      return phone.login!.player.run!;
    };
    const given = await runNow(old, run);
    expect(await runNow(same, run)).toBe(given);
    // So it hears that another game was started, and saves nothing any more.
    expect(await runNow(fresh, 1)).toBeGreaterThan(run);
  });

  it('opens a park by no login that somebody has seen at another host', async () => {
    const [phone] = await phones(1);
    await phone.comeBack('anna');
    await phone.play('anna', 9000);
    expect([await phone.comeAsCode(), await phone.comeAsCode(0, 'tt')]).toEqual(['anna', undefined]);
  });

  it('gets no old data when its login ends elsewhere in the midst of a start', async () => {
    const [phone] = await phones(1);
    await phone.comeAsCode();
    await phone.play('old', 9000);
    const [store] = stores;
    const replace = store.replace.bind(store);
    vi.spyOn(store, 'replace').mockImplementationOnce(async (name, before) => {
      await replace(name, before, JSON.stringify({ ...JSON.parse(before!), logins: {} }));
      return false;
    });
    await expect(phone.start()).rejects.toThrow('sha1Error');
  });

  it('gets nobody else’s park, and keeps an own one without its key', async () => {
    const [anna, bert] = await phones(2);
    await anna.comeAsCode();
    await anna.play('anna', 900);
    const { player } = anna.login!;
    const wrong = { player, login: '1', userKey: 'wrong' };
    bert.login = wrong;
    expect(await bert.comeBack('bert')).toBeUndefined();
    expect(await anna.comeBack('anna')).toBe('anna');
    bert.login = anna.login;
    expect(await bert.comeBack('bert')).toBeUndefined();
    anna.login = wrong;
    expect(await anna.comeBack('anna')).toBe('anna');
  });
});
