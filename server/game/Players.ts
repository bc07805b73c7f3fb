import { createHash, createHmac, randomBytes, timingSafeEqual } from 'node:crypto';
import { join } from 'node:path';
import type { Content } from './Content';
import { readJson, readText, writeWhole } from './files';
import { addLogin, type RoleCopies, type RoleData } from './roleData';

/** All that the server knows of a player, as it lies in the player's file. */
export interface Player extends RoleCopies {
  openid: string;
  /** The name that friends and rank lists may see. */
  uniqueId: string;
  /** Opens the developer functions. */
  developer: boolean;
  /** What the server counts itself. */
  wallet: { Rmb: number; RmbTimed: number; Vouchers: unknown[]; RedPacket: number };
  redPackets: { balance: number; claimed: Record<string, number>; drawn: Record<string, number> };
  deletedMails: unknown[];
  /** Friends who came by the player's invitations: all of them, and those of a day. */
  invited?: { friends: number; day: string; today: number };
  /** For who plays a prepared player: when this game of it began. */
  preparedAt?: number;
}

/** A player, and the login with which a request came. */
export interface Visitor {
  player: Player;
  login: string;
}

const preparedCode = /^play_([\w-]+?)_(\d+)$/;
const sha256 = (text: string) => createHash('sha256').update(text).digest('hex');

/** The players' files, one each. They hold no keys: what signs a player's requests follows from the server's secret. */
export class Players {
  private readonly _secret: string;

  constructor(
    private readonly _folder: string,
    private readonly _content: Content,
    /** The prepared player or the role data with which new ones begin; without it they begin with nothing. */
    private readonly _newcomer?: string | RoleData,
  ) {
    const file = join(_folder, 'secret');
    this._secret = readText(file) ?? '';
    if (this._secret) return;
    this._secret = randomBytes(32).toString('hex');
    writeWhole(file, this._secret);
  }

  /** The player behind a login code, who is new when the code is. `shop` is the host that has given the code. */
  logIn(shop: string, code: string): Visitor & { userKey: string } {
    const [, prepared, time] = preparedCode.exec(code) ?? [];
    const player = prepared
      ? this._prepare(prepared, Math.min(Number(time), Date.now()))
      : this._welcome(sha256(`${shop}|${code}`));
    const login = addLogin(player);
    this.save(player);
    return { player, login, userKey: this._keyOf(player.openid, login) };
  }

  /** Who has signed the data; nobody when the signature fits no login. */
  whoSigned(openid: string, data: string, secret: string): Visitor | null {
    const player = this._find(openid);
    const login = Object.keys(player?.logins ?? {}).find((name) => {
      const key = this._keyOf(openid, name);
      return isSame(secret, createHash('sha1').update(`${key}${data}${key}${data}`).digest('hex'));
    });
    return player && login ? { player, login } : null;
  }

  save(player: Player): void {
    writeWhole(this._fileOf(player.openid), JSON.stringify(player, null, 1));
  }

  /** Everything begins anew; the logins stay. */
  clear({ openid, logins }: Player): void {
    this.save({
      ...this._makeNew(openid),
      logins: Object.fromEntries(Object.keys(logins).map((name) => [name, null])),
    });
  }

  private _welcome(digest: string): Player {
    const openid = `p${digest.slice(0, 24)}`;
    return this._find(openid) ?? this._makeNew(openid);
  }

  private _makeNew(openid: string): Player {
    const role = this._newcomer || {};
    return newPlayer(openid, typeof role === 'string' ? this._content.player(role).role : role);
  }

  /** A prepared player starts as its file says, each time that somebody asks for it anew. */
  private _prepare(name: string, time: number): Player {
    const known = this._find(name);
    if (known?.preparedAt !== undefined && known.preparedAt >= time) return known;
    const { role, ...more } = this._content.player(name);
    return { ...newPlayer(name, role), ...more, openid: name, preparedAt: time };
  }

  private _find(openid: string): Player | undefined {
    return /^[\w-]{1,64}$/.test(openid) ? readJson(this._fileOf(openid)) : undefined;
  }

  private _fileOf(openid: string): string {
    return join(this._folder, 'players', `${openid}.json`);
  }

  private _keyOf(openid: string, login: string): string {
    return createHmac('sha256', this._secret).update(`${openid}|${login}`).digest('hex').slice(0, 40);
  }
}

function newPlayer(openid: string, role: RoleData): Player {
  return {
    openid,
    uniqueId: sha256(`unique|${openid}`).slice(0, 12),
    developer: false,
    wallet: { Rmb: 0, RmbTimed: 0, Vouchers: [], RedPacket: 0 },
    redPackets: { balance: 0, claimed: {}, drawn: {} },
    deletedMails: [],
    logins: {},
    role,
  };
}

function isSame(given: string, right: string): boolean {
  const [left, other] = [Buffer.from(given), Buffer.from(right)];
  return left.length === other.length && timingSafeEqual(left, other);
}
