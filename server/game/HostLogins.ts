import { Complaints } from './Complaints';
import { Refusal } from './Refusal';

/** A game at a mini-game host: its number there, and what only the host and this server know. */
export interface App {
  id: string;
  secret: string;
}

/** The first part of the path at which a host's players log in. */
export type Shop = 'wx' | 'nqq' | 'tt';
export type Apps = Partial<Record<Shop, App>>;

const hosts = {
  wx: { address: 'https://api.weixin.qq.com/sns/jscode2session', code: 'js_code' },
  nqq: { address: 'https://api.q.qq.com/sns/jscode2session', code: 'js_code' },
  tt: { address: 'https://minigame.zijieapi.com/mgplatform/api/apps/jscode2session', code: 'code' },
};

/** Busy, asked too often, or a code that isn't good any more: nothing that anybody could mend here. */
const usualErrors = new Set([-1, 45011, 40029, 40018]);

/** Browsers and the native shell make codes of their own, for good. Those of hosts are new each time. */
export const isOfHost = (code: string) => !/^(laya|play)_/.test(code);

/** Asks the hosts who has logged in. A code of theirs is good for one question; the player's number there stays the same. */
export class HostLogins {
  private readonly _complaints = new Complaints();
  /** Hosts whose last answer was of no use to anybody. */
  private readonly _failing = new Set<string>();

  constructor(
    private readonly _apps: Apps,
    /** Tests have hosts of their own. */
    private readonly _fetch: typeof fetch = fetch,
    private readonly _longestWait = 5000,
  ) {}

  /** Whether the host can be asked who has logged in. */
  knows(shop: string): shop is Shop {
    return Boolean(this._apps[shop as Shop]);
  }

  /** The same, unless it failed the last time: that must keep out nobody who has a good login. */
  answers(shop: string): boolean {
    return this.knows(shop) && !this._failing.has(shop);
  }

  /** The player's number at the host. What goes wrong is refused: the game comes again, with a new code. */
  async askFor(shop: Shop, code: string): Promise<string> {
    const { id, secret } = this._apps[shop]!;
    const { address, code: name } = hosts[shop];
    const query = new URLSearchParams({ appid: id, secret, [name]: code, grant_type: 'authorization_code' });
    // Whatever is told of this question must not hold the secret, so no error of its own leaves this place.
    const answer = await this._fetch(`${address}?${query}`, {
      redirect: 'error',
      signal: AbortSignal.timeout(this._longestWait),
    })
      .then((response) => response.json())
      .catch(() => null);
    this._failing.delete(shop);
    if (typeof answer?.openid === 'string' && answer.openid) return answer.openid;
    const error = answer?.errcode ?? answer?.error;
    if (!usualErrors.has(error)) this._failing.add(shop);
    if (!answer) this._complaints.tell(`The host of ${shop} can't be reached: nobody logs in there`);
    else if (!usualErrors.has(error)) this._complaints.tell(`The host of ${shop} refuses logins: ${Number(error)}`);
    throw new Refusal('hostBusy');
  }
}
