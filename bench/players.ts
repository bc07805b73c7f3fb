import { Base64 } from '../src/foundation/ferrun/Base64';
import { sign } from '../src/link/BGAsk';
import { newLoginCode } from '../src/platform/browser/loginCode';

const count = 100;
const savesEach = 10;
/** Seconds between two saves of somebody who plays. */
const interval = 15;

type RoleData = Record<string, unknown>;

/** A game's link to the server, without the game. */
class Player {
  private readonly _socket = new WebSocket(`${location.origin.replace('http', 'ws')}/ws`);
  private _login = { Openid: '', UserKey: '' };

  async start(code: string): Promise<RoleData> {
    await new Promise((done) => this._socket.addEventListener('open', done, { once: true }));
    const { ClientData, ...login } = await this._ask('wx/code', { Code: code });
    this._login = login;
    return ClientData;
  }

  save(Data: object): Promise<unknown> {
    return this._ask('wx/userData/put', { Data });
  }

  // biome-ignore lint/suspicious/noExplicitAny: each request has its own reply
  private _ask(path: string, pars: object): Promise<any> {
    const data = Base64.encode(JSON.stringify(pars));
    const { Openid, UserKey } = this._login;
    const Data = `game=Vorn&data=${data}&openid=${Openid}&secret=${sign(UserKey, data)}`;
    this._socket.send(JSON.stringify({ URL: `${location.origin}/${path}`, Method: 'POST', Data }));
    return new Promise((done, fail) => {
      const hear = ({ data: frame }: MessageEvent) => {
        const { Tp, Cnt } = JSON.parse(frame);
        if (Tp !== 1) return;
        this._socket.removeEventListener('message', hear);
        const reply = JSON.parse(Cnt);
        if (reply.ErrCode) fail(new Error(reply.ErrCode));
        else done(reply);
      };
      this._socket.addEventListener('message', hear);
    });
  }
}

let players: Player[] | undefined;
let role: RoleData = {};

/** All have come far. */
async function open(): Promise<Player[]> {
  const { __run, Run, ...far } = await new Player().start(`play_complete_${Date.now()}`);
  role = far;
  const all = Array.from({ length: count }, () => new Player());
  await Promise.all(all.map((player) => player.start(newLoginCode())));
  return all;
}

/** How many one server bears: all save at once, and again as soon as the last save is kept. */
export async function measure(): Promise<Record<string, number>> {
  players ??= await open();
  const waits: number[] = [];
  const start = performance.now();
  await Promise.all(
    players.map(async (player) => {
      for (let i = 0; i < savesEach; i += 1) {
        const sent = performance.now();
        await player.save({ ...role, number: Math.random() });
        waits.push(performance.now() - sent);
      }
    }),
  );
  const rate = (count * savesEach * 1000) / (performance.now() - start);
  return {
    'KB a player': JSON.stringify(role).length / 1024,
    'saves a second': rate,
    'players who save every 15 seconds': rate * interval,
    'ms until a save is kept, with a hundred waiting': waits.sort((a, b) => a - b)[waits.length >> 1],
  };
}

export const rounds = 5;
