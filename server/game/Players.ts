import { createHash, createHmac, timingSafeEqual } from 'node:crypto';
import { parseJson } from '../store/files';
import { andThen, type Later, orElse } from '../store/later';
import { change, type Store } from '../store/Store';
import type { Content } from './Content';
import { longestBody } from './envelope';
import { addLogin, type Logins } from './logins';
import type { Notes } from './Notes';
import { Refusal } from './Refusal';
import { beginAnew, type RoleCopy, type RoleData, runOf, savesOf, startRun } from './roleData';
import { heaviest, weigh } from './weigh';

/** All that the server knows of a player, as it lies in the store. */
export interface Player extends RoleCopy {
  openid: string;
  logins: Logins;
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
  /** The mini-game host where the park is played. */
  shop?: string;
  /** The account there to which the player belongs, once the host could be asked. */
  account?: string;
  /** For who plays a prepared player: when this game of it began. */
  preparedAt?: number;
}

/** A player, and the login with which a request came. */
export interface Visitor {
  player: Player;
  login: string;
}

export interface Login extends Visitor {
  userKey: string;
}

/** What a login has signed. */
export interface Proof {
  openid: string;
  data: string;
  secret: string;
}

const preparedCode = /^play_([\w-]{1,64}?)_(\d+)$/;
const sha256 = (text: string) => createHash('sha256').update(text).digest('hex');
const nameOf = (identity: string) => `p${sha256(identity).slice(0, 24)}`;
const fileOf = (openid: string) => `players/${openid}.json`;
const noteOf = (account: string) => `accounts/${account}`;
const isName = (openid: string) => /^[\w-]{1,64}$/.test(openid);
/** A player has made so many after five minutes, and after an hour. */
const savesOfABeginner = 400;
const savesOfAnHour = 5000;

/** The players, a text each. It holds no keys: what signs a player's requests follows from the server's secret. */
export class Players {
  constructor(
    private readonly _store: Store,
    private readonly _notes: Notes,
    private readonly _content: Content,
    /** The prepared player or the role data with which new ones begin; without it they begin with nothing. */
    private readonly _newcomer?: string | RoleData,
  ) {}

  /**
   * The player behind a login code, who is new when the code is. `shop` is the host that has given the code. A game that runs
   * already keeps its number.
   */
  logIn(shop: string, code: string, isRunning: boolean): Later<Login> {
    const [, prepared, time] = preparedCode.exec(code) ?? [];
    const openid = prepared ?? nameOf(`${shop}|${code}`);
    return this._enter(openid, isRunning, (known) =>
      prepared ? this._prepare(prepared, Math.min(Number(time), Date.now()), known) : (known ?? this._makeNew(openid)),
    );
  }

  /**
   * The same for a code of a host that can't be asked whose it is: a device goes on as the player of its last login. It gets the
   * same one again, which stays good however many replies get lost.
   */
  logInByCode(shop: string, code: string, isRunning: boolean, former: Proof): Later<Login> {
    const goOn = ({ player, login }: Visitor): Login | undefined => {
      // Whoever has seen a login at one host could else repeat it at another that isn't asked.
      if (player.shop && player.shop !== shop) return undefined;
      if (!isRunning) startRun(player);
      return { player, login, userKey: this._keyOf(player.openid, login) };
    };
    return andThen(
      this._visitAs(former, goOn),
      (own) => own ?? this._enterAt(nameOf(`${shop}|${code}`), isRunning, { shop }),
    );
  }

  /**
   * The same for whom a host knows by a number. A device goes on in the park of its last login, so that none is lost which somebody
   * plays; a new device finds the one that was started last. `run` is the number of a game that runs already.
   */
  async logInByNumber(shop: string, number: string, run: unknown, former: Proof): Promise<Login> {
    const isRunning = run !== undefined;
    const account = nameOf(`${shop} number|${number}`);
    const own = await this._claim(account, former);
    const [main = account] = await this._store.read([noteOf(account)]);
    const other = await this._find(main);
    if (own && (isRunning || isWorthKeeping(own, other))) {
      return this._enterAt(own.openid, isRunning, { shop, account });
    }
    // A game that was begun in a park unknown here would put that in the place of the main one.
    const goesOn = isRunning && (!other || !savesOf(other) || run === runOf(other));
    return this._enterAt(main, goesOn, { shop, account });
  }

  /** As a player of a mini-game host. */
  private _enterAt(openid: string, isRunning: boolean, signs: Pick<Player, 'shop' | 'account'>): Later<Login> {
    return this._enter(openid, isRunning, (known) => ({ ...(known ?? this._makeNew(openid)), ...signs }));
  }

  /** The park of a device's last login. One that is nobody's yet is the account's from now on, if the login has signed for it. */
  private async _claim(account: string, former: Proof): Promise<Player | undefined> {
    const player = isName(former.openid) ? await this._find(former.openid) : undefined;
    // The host vouches for the number, also when other devices have ended the login.
    if (!player || player.account) return player?.account === account ? player : undefined;
    return this._visitAs(former, (visitor) => {
      visitor.player.account ??= account;
      return visitor.player.account === account ? visitor.player : undefined;
    });
  }

  /** Undefined when the login isn't good any more. */
  private _visitAs<T>({ openid, data, secret }: Proof, act: (visitor: Visitor) => T): Later<T | undefined> {
    return orElse<T | undefined>(
      () => this.visit(openid, data, secret, act),
      (error) => {
        if (error instanceof Refusal && error.code === 'sha1Error') return undefined;
        throw error;
      },
    );
  }

  /** A park of an account has been started: new devices find it from now on. */
  private _becomeMain(player: Player, account: string): Later<void> {
    const name = noteOf(account);
    return andThen(this._store.read([name]), ([note]) => {
      const main = note ?? account;
      if (main === player.openid) return;
      return andThen(this._find(main), (other) => {
        if (!isWorthKeeping(player, other)) return;
        // Who was faster has been started just now, too.
        return andThen(this._store.replace(name, note, player.openid), () => {});
      });
    });
  }

  private _find(openid: string): Later<Player | undefined> {
    const file = fileOf(openid);
    return andThen(this._store.read([file]), ([text]) => parseJson(file, text));
  }

  private _enter(openid: string, isRunning: boolean, begin: (known?: Player) => Player): Later<Login> {
    const enter = (known?: Player): [Player, Login] => {
      const player = begin(known);
      const login = addLogin(player.logins);
      if (!isRunning) startRun(player);
      return [player, { player, login, userKey: this._keyOf(openid, login) }];
    };
    return this._change(openid, enter, { isLogin: true });
  }

  /**
   * Lets the player who has signed the data do something, and keeps what it changes. When another server is faster, all is done
   * anew: `act` must leave no other traces. With `mayForget` it is answered also when there is no room to keep anything.
   */
  visit<T>(openid: string, data: string, secret: string, act: (visitor: Visitor) => T, mayForget = false): Later<T> {
    if (!isName(openid)) throw new Refusal('sha1Error');
    const signed = Buffer.from(data);
    const work = (player?: Player): [Player, T] => {
      const login = Object.keys(player?.logins ?? {}).find((name) => {
        const key = this._keyOf(openid, name);
        const right = createHash('sha1').update(key).update(signed).update(key).update(signed).digest('hex');
        return isSame(secret, right);
      });
      if (!player || !login) throw new Refusal('sha1Error');
      return [player, act({ player, login })];
    };
    return this._change(openid, work, { mayForget });
  }

  /** Everything begins anew; the logins stay. */
  clear(player: Player): void {
    const { openid, logins, shop, account } = player;
    const fresh = this._makeNew(openid);
    const begun = beginAnew(fresh.role, player);
    for (const key of Object.keys(player)) Reflect.deleteProperty(player, key);
    Object.assign(player, fresh, begun, { logins, shop, account });
  }

  private _change<T>(
    openid: string,
    work: (player: Player | undefined) => [Player, T],
    { mayForget = false, isLogin = false } = {},
  ): Later<T> {
    const file = fileOf(openid);
    let result: T | undefined;
    let started: Player | undefined;
    const toText = (before: string | undefined) => {
      // Of an earlier try, before another server was faster.
      result = undefined;
      const known: Player | undefined = parseJson(file, before);
      const run = known?.run;
      const [player, answer] = work(known);
      result = answer;
      started = player.run === run ? undefined : player;
      const after = JSON.stringify(player);
      // A login adds next to nothing, and whoever has too much comes in, too.
      if (!isLogin && after !== before && growsTooLarge(before ?? '', after)) throw new Refusal('tooLarge');
      return after;
    };
    const noteStart = () => started?.account && this._becomeMain(started, started.account);
    const keep = () => andThen(change(this._store, file, toText), () => andThen(noteStart(), () => result as T));
    return orElse(keep, (error) => {
      if (!mayForget || result === undefined) throw error;
      return result;
    });
  }

  private _makeNew(openid: string): Player {
    const role = this._newcomer || {};
    return newPlayer(openid, typeof role === 'string' ? this._content.player(role).role : role);
  }

  /** A prepared player starts as its file says, each time that somebody asks for it anew. */
  private _prepare(name: string, time: number, known?: Player): Player {
    if (known?.preparedAt !== undefined && known.preparedAt >= time) return known;
    const { role, ...more } = this._content.player(name);
    return { ...newPlayer(name, role), ...more, ...beginAnew(role, known), openid: name, preparedAt: time };
  }

  private _keyOf(openid: string, login: string): string {
    return createHmac('sha256', this._notes.secret).update(`${openid}|${login}`).digest('hex').slice(0, 40);
  }
}

/**
 * Beside the main park of its account. Who has only looked around on a new phone would rather have the old one's; but what somebody
 * has played for an hour stays, however large the other grows.
 */
function isWorthKeeping(park: Player, main: Player | undefined): boolean {
  const most = savesOf(main);
  const enough = Math.max(savesOfABeginner, Math.min(most / 10, savesOfAnHour));
  return savesOf(park) >= Math.min(enough, most);
}

/** Who has too much already may still have less. */
function growsTooLarge(before: string, after: string): boolean {
  if (after.length > longestBody) return after.length > before.length;
  // Shorter ones can't hold so many values that it would matter.
  if (after.length < longestBody / 8) return false;
  const weight = weigh(Buffer.from(after));
  return weight > heaviest && weight > weigh(Buffer.from(before));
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
