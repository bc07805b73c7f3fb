import { readdirSync, readFileSync, realpathSync, statSync } from 'node:fs';
import { join, sep } from 'node:path';
import { itemTable } from '../../world/tables/items';
import { readJson } from '../store/files';
import type { Clock } from './Clock';
import { Complaints } from './Complaints';
import type { Notes } from './Notes';
import { Refusal } from './Refusal';
import type { RoleData } from './roleData';

/** A mail as the game takes it. In the file, times may be dates. */
export interface Mail {
  ID: number | string;
  Title: string;
  Content: string;
  CreateTime: number;
  StartTime: number;
  Status: number;
  Items: Record<string, number>;
  Type: string;
}

const inCapitals = (code: string) => code.trim().toUpperCase();

/** The first that the game doesn't know: it would leave that out without a word. */
const findStranger = (items: readonly string[]) =>
  items.find((item) => !itemTable.some(({ id }) => id === Number(item)));

/**
 * The files that one edits while the server runs: each is read anew whenever it is needed. Where the players lie, there may be
 * others instead, for all servers.
 */
export class Content {
  private readonly _complaints = new Complaints();

  constructor(
    private readonly _folder: string,
    private readonly _clock: Pick<Clock, 'now'>,
    private readonly _notes?: Notes,
  ) {}

  /** Mails that have begun. The game takes one for each id. */
  get mails(): Mail[] {
    const now = this._clock.now / 1000;
    const ids = new Set<Mail['ID']>();
    return this._read('mails')
      .map(toMail)
      .filter(({ ID, Title, StartTime, Items }: Mail) => {
        const stranger = findStranger(Object.keys(Items));
        if (stranger) this._complain('mails', `"${Title}" brings ${stranger}, which is no item`);
        if (!ID || ids.has(ID)) this._complain('mails', `"${Title}" needs an ID of its own`);
        else if (Number.isNaN(StartTime)) this._complain('mails', `the StartTime of "${Title}" is no date`);
        ids.add(ID);
        return StartTime <= now;
      });
  }

  /** What a code brings, as "id:amount,id:amount-text"; "" for an unknown one. The game notes the code as used, whatever that says. */
  gift(code: string): string {
    const gifts: Record<string, string> = this._read('gifts');
    if (!Object.hasOwn(gifts, code)) return '';
    const items = gifts[code].split('-')[0].split(',');
    const stranger = findStranger(items.map((item) => item.split(':')[0]));
    if (!items.every((item) => /^\s*\d+\s*:\s*\d+\s*$/.test(item))) {
      this._complain('gifts', `${code} must read "id:amount,id:amount-text"`);
    } else if (stranger) this._complain('gifts', `${code} brings ${stranger}, which is no item`);
    else return gifts[code];
    return '';
  }

  /** How the file writes a code that somebody has typed with other capitals, or a blank too many. */
  codeFor(typed: string): string | undefined {
    const codes = Object.keys(this._read('gifts'));
    if (codes.includes(typed)) return typed;
    const alike = codes.filter((code) => inCapitals(code) === inCapitals(typed));
    if (alike.length < 2) return alike[0];
    this._complain('gifts', `${alike.join(' and ')} differ only by capitals: each counts only as it is written`);
  }

  /** The lists "InviteNew", "DailyInvite" and "DailyClick". */
  get friends(): Record<string, unknown[]> {
    return this._read('friends');
  }

  /** Tickets in the packet of a vorn, by its id; "default" is for all others. */
  get redPackets(): Record<string, number> {
    return this._read('redPackets');
  }

  get ranks(): Record<'Province' | 'Global', { Name?: string; Code: string; TopList: object[] }> {
    return this._read('ranks');
  }

  get playerNames(): string[] {
    const files = readdirSync(join(this._folder, 'players'));
    return files.filter((file) => file.endsWith('.json')).map((file) => file.slice(0, -'.json'.length));
  }

  /** A prepared player: its role data, and whatever else its file says. */
  player(name: string): { role: RoleData } {
    const file = readJson(join(this._folder, 'players', `${name}.json`));
    if (!file) throw new Refusal('noSuchPlayer');
    const { about: _, role = {}, ...more } = file;
    return { ...more, role: this._withTimes(role) };
  }

  /** A file for the game's own questions after files. It must lie in its folder, links included. */
  remoteFile(path: string): Buffer {
    const folder = join(this._folder, 'content/remote');
    const file = join(folder, path);
    if (path.includes('\0') || !statSync(file, { throwIfNoEntry: false })?.isFile()) throw new Refusal('noSuchFile');
    if (!realpathSync(file).startsWith(realpathSync(folder) + sep)) throw new Refusal('noSuchFile');
    return readFileSync(file);
  }

  private _complain(name: string, why: string): void {
    this._complaints.tell(`content/${name}.json: ${why}`);
  }

  private _read(name: string): ReturnType<typeof readJson> {
    const file = `content/${name}.json`;
    return this._notes?.read(file) ?? readJson(join(this._folder, file));
  }

  /** "@now-3600" is an hour ago in seconds, "@now-3600ms" the same moment in milliseconds. */
  private _withTimes(role: RoleData): RoleData {
    return JSON.parse(JSON.stringify(role), (_, value) => {
      const found = typeof value === 'string' && /^@now([+-]\d+)?(ms)?$/.exec(value);
      if (!found) return value;
      const [, shift = 0, inMilliseconds] = found;
      const time = Math.floor(this._clock.now / 1000) + Number(shift);
      return inMilliseconds ? time * 1000 : time;
    });
  }
}

export function toMail(mail: Partial<Mail> & { StartTime?: number | string }): Mail {
  const start = typeof mail.StartTime === 'string' ? secondsOf(mail.StartTime) : (mail.StartTime ?? 0);
  return {
    ID: mail.ID ?? '',
    Title: mail.Title ?? '',
    Content: mail.Content ?? '',
    CreateTime: mail.CreateTime ?? start,
    StartTime: start,
    Status: mail.Status ?? 0,
    Items: mail.Items ?? {},
    Type: mail.Type ?? '0',
  };
}

/** A day begins with the server's midnight. By itself, it would be the one of Greenwich. */
const secondsOf = (date: string) => Date.parse(/^\d{4}-\d\d-\d\d$/.test(date) ? `${date}T00:00` : date) / 1000;
