import type { IncomingMessage, ServerResponse } from 'node:http';
import { join, resolve } from 'node:path';
import type { WebSocket } from 'ws';
import type { GameService } from '../main';
import { FileStore } from '../store/FileStore';
import { readJson } from '../store/files';
import { andThen, type Later } from '../store/later';
import type { Store } from '../store/Store';
import { Allowance } from './Allowance';
import { Clock } from './Clock';
import { Complaints } from './Complaints';
import { Content } from './Content';
import { decode, longestBody, readLetter, readRecord } from './envelope';
import { exchanges, type Realm, remoteFile } from './exchanges';
import { HostLogins } from './HostLogins';
import { Memory } from './Memory';
import { Notes } from './Notes';
import { Players, type Visitor } from './Players';
import { Post } from './Post';
import { renewPlayerCookie } from './playerCookie';
import { Refusal } from './Refusal';
import type { RoleData } from './roleData';
import { Turns } from './Turns';
import { answerTool } from './tools';

const project = resolve(import.meta.dirname, '../..');
const gamesPaths = /^\/+(wx|nqq|tt|vorn\/wangzhuan)\//;
/** The folder of the game's address, which a proxy cuts off elsewhere, but not in here. */
const folder = /^.*?(?=\/(wx|nqq|tt|vorn\/wangzhuan)\/)/;
const toolsPaths = /^\/+(hand|play)\//;

/** The game sends these, and a page from elsewhere must ask first whether it may. */
const openToPages = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Headers': 'content-type, cache-control, pragma, expires',
  'Access-Control-Allow-Methods': 'GET, POST',
  'Access-Control-Max-Age': '86400',
};

/** What a message takes beside its text while it waits to leave. */
const besideMessage = 1000;

export interface GameServerOptions {
  /** Where the players lie: a folder, or any other store. */
  data?: string;
  store?: Store;
  /** Who asks the mini-game hosts for their players. Without it, each code of theirs is a player. */
  hosts?: HostLogins;
  /** The folder of "players" and "content". */
  content?: string;
  /** The folder of the world's files. */
  world?: string;
  /** Whether strangers play here. There are neither tools for developers nor prepared players for them. */
  isPublic?: boolean;
  /** Machines that hand on the strangers' requests, besides this one. */
  proxies?: string[];
  /** Whether the game runs as a test build, with its developer functions. */
  testBuild?: boolean;
  /** What new players begin with instead of nothing: role data, or a prepared player's name. */
  newPlayer?: string | RoleData;
  /** Whether the native shell may log in with the number of its device. For tests with a shell of their own. */
  shellLogins?: boolean;
  log?: (line: string) => void;
}

/** An open websocket, with the player who has asked something there. */
interface Link {
  player: string | null;
  request?: IncomingMessage;
}

/** The game's server as far as the game can see it. Whatever is wrong with a request, the answer is an error code. */
export class GameServer implements GameService {
  readonly clock: Clock;
  private readonly _realm: Realm;
  private readonly _store: Store;
  private readonly _notes: Notes;
  private readonly _playersIn: (store: Store) => Players;
  private readonly _allowance: Allowance | null;
  private readonly _turns = new Turns();
  private readonly _memory = new Memory((connection) => {
    this._turns.forget(connection);
    connection.destroy();
  });
  private readonly _complaints = new Complaints();
  private readonly _post: Post;
  private readonly _sockets = new Map<WebSocket, Link>();

  constructor(options: GameServerOptions = {}) {
    const { data = join(project, '.data'), log = console.log } = options;
    this._store = options.store ?? new FileStore(data);
    this._store.hear((message) => this._pass(message));
    this._notes = new Notes(this._store);
    this.clock = new Clock(this._notes);
    const content = new Content(options.content ?? join(project, 'server'), this.clock, this._notes);
    this._post = new Post(
      () => andThen(this._notes.look(), () => content.mails),
      (mail) => this._deliver('NewMail', mail),
    );
    const { world = join(project, 'build/world'), isPublic = false } = options;
    this._playersIn = (store) => new Players(store, this._notes, content, options.newPlayer);
    this._allowance = isPublic ? new Allowance(options.proxies) : null;
    this._realm = {
      clock: this.clock,
      content,
      players: this._playersIn(this._store),
      hosts: options.hosts ?? new HostLogins({}),
      testBuild: options.testBuild ?? false,
      isPublic,
      shellLogins: options.shellLogins ?? false,
      resourceVersion: () => readJson(join(world, 'versions.json'))?.Resource ?? '',
      log,
      tell: (openid, name, message) => this.push(name, message, openid),
    };
  }

  answer(request: IncomingMessage, response: ServerResponse): boolean {
    const url = request.url ?? '';
    if (!gamesPaths.test(url) && (this._realm.isPublic || !toolsPaths.test(url))) return false;
    if (request.method === 'OPTIONS') {
      response.writeHead(204, openToPages).end();
      return true;
    }
    // When the game has hung up, nobody waits for an answer.
    this._serve(request, response).catch(() => response.destroy());
    return true;
  }

  welcome(): void {
    this._turns.welcome();
  }

  connect(socket: WebSocket, request?: IncomingMessage): void {
    this._sockets.set(socket, { player: null, request });
    this._post.open();
    if (request) this._allowance?.addressOf(request);
    socket.on('error', () => socket.terminate());
    // The game knows replies by their order only.
    let last: Later<void>;
    let waiting = 0;
    /** Bytes of what hasn't been answered yet: also of a link that has closed, for its last save still counts. */
    let unanswered = 0;
    const release = () => {
      if (waiting > 0) return;
      this._release(request, unanswered);
      unanswered = 0;
    };
    request?.socket.prependListener('data', ({ length }) => {
      unanswered += length;
      this._hold(request, length);
    });
    socket.on('close', () => {
      this._sockets.delete(socket);
      release();
    });
    socket.on('message', (frame) => {
      // Further requests stay with whoever sends them: here they would fill the memory.
      waiting += 1;
      socket.pause();
      const answer = () =>
        andThen(this._turnOf(request), () => this._replyToFrame(socket, Buffer.from(frame as Buffer), request));
      last = andThen(last, () =>
        andThen(answer(), (reply) => {
          this._send(socket, reply, request);
          waiting -= 1;
          release();
          if (waiting === 0) socket.resume();
        }),
      );
    });
  }

  /** Sends a message of the server's own: to everybody who plays, or to one player, on whatever server. */
  push(name: string, content: unknown, openid?: string): void {
    this._store.tell(JSON.stringify({ name, content, openid }));
  }

  private _pass(message: string): void {
    const { name, content, openid } = JSON.parse(message);
    this._deliver(name, content, openid);
  }

  private _deliver(name: string, content: unknown, openid?: string): void {
    for (const [socket, { player, request }] of this._sockets) {
      if (!openid || player === openid) this._send(socket, { Tp: 2, Name: name, Cnt: content }, request);
    }
  }

  /** Whom one can play by opening "/play/<name>". */
  get preparedPlayers(): string[] {
    return this._realm.content.playerNames;
  }

  /** Every answer is written before it is sent, so that nothing is left to write. */
  close(): Later<void> {
    this._post.close();
    return this._store.close();
  }

  /** Who doesn't read what it has asked for is cut off, before it fills the memory. */
  private _send(socket: WebSocket, message: object, request?: IncomingMessage): void {
    if (socket.bufferedAmount > longestBody) {
      socket.terminate();
      return;
    }
    // As a text it would take four times as much until it has left.
    const bytes = Buffer.from(JSON.stringify(message));
    const size = bytes.length + besideMessage;
    this._hold(request, size);
    socket.send(bytes, { binary: false }, () => this._release(request, size));
  }

  private _hold(request: IncomingMessage | undefined, bytes: number): void {
    if (request) this._memory.hold(this._allowance?.addressOf(request) ?? '', request.socket, bytes);
  }

  private _release(request: IncomingMessage | undefined, bytes?: number): void {
    if (request) this._memory.release(request.socket, bytes);
  }

  private async _serve(request: IncomingMessage, response: ServerResponse): Promise<void> {
    this._allowance?.addressOf(request);
    const release = () => this._release(request);
    try {
      const body = await this._readBody(request);
      if (!this._realm.isPublic && (await answerTool(this, request, response, body))) return;
      await this._turnOf(request);
      const text = await this._guard(() => this._exchange(request.method ?? '', request.url ?? '', body, request));
      const reply = typeof text === 'string' ? Buffer.from(text) : text;
      release();
      this._hold(request, reply.length);
      const type = { 'Content-Type': 'application/json; charset=utf-8' };
      response.writeHead(200, { ...openToPages, ...type, ...renewPlayerCookie(request) }).end(reply);
    } finally {
      // Whoever has gone meanwhile takes no reply any more.
      if (response.closed) release();
      else response.once('close', release);
    }
  }

  /** Reads on when there is too much, so that the game gets its answer; but keeps no more than what shows that. */
  private async _readBody(request: IncomingMessage): Promise<string> {
    const chunks: Buffer[] = [];
    let length = 0;
    for await (const chunk of request) {
      if (length <= longestBody) {
        chunks.push(chunk);
        this._hold(request, chunk.length);
      }
      length += chunk.length;
    }
    return Buffer.concat(chunks).toString();
  }

  private _replyToFrame(
    socket: WebSocket,
    frame: Buffer,
    request?: IncomingMessage,
  ): Later<{ Tp: 1; Name: string; Cnt: string }> {
    let Name = '';
    const reply = this._guard(() => {
      const { address, method, body } = readFrame(frame);
      const path = address.pathname.replace(folder, '');
      Name = path.replace(/^\/+/, '');
      return this._exchange(method, path + address.search, body, request, (openid) => {
        const link = this._sockets.get(socket);
        if (link) link.player = openid;
      });
    });
    return andThen(reply, (text) => ({ Tp: 1, Name, Cnt: String(text) }));
  }

  private _exchange(
    method: string,
    url: string,
    body: string,
    request?: IncomingMessage,
    identify?: (openid: string) => void,
  ): Later<object> {
    const letter = readLetter(method, url, body);
    const { path, data, openid, secret } = letter;
    const [, file] = /^wx\/remote\/(.+)$/.exec(path) ?? [];
    const exchange = file ? remoteFile(decode(file)) : Object.hasOwn(exchanges, path) ? exchanges[path] : undefined;
    if (exchange?.method !== method) {
      // Strangers may ask for anything; the game's own questions stand in its sources.
      if (!this._realm.isPublic) this._complaints.tell(`nothing answers ${method} ${path}`);
      throw new Refusal('noSuchPath');
    }
    if (exchange.inTestOnly && !this._realm.testBuild) throw new Refusal('testOnly');
    const realm = this._realmFor(request);
    return andThen(this._notes.look(), () => {
      if (exchange.who === 'anyone') return exchange.answer(realm, letter.pars);
      const act = (visitor: Visitor) => {
        identify?.(openid);
        return exchange.answer(realm, letter.pars, visitor);
      };
      return realm.players.visit(openid, data, secret, act, exchange.mayForget);
    });
  }

  /** Strangers wait for each other; whoever develops is answered inside the call. */
  private _turnOf(request?: IncomingMessage): Later<void> {
    if (this._allowance && request) return this._turns.wait(this._allowance.addressOf(request), request.socket);
  }

  /** Strangers may let the players' data and the log grow only so much. */
  private _realmFor(request?: IncomingMessage): Realm {
    if (!this._allowance || !request) return this._realm;
    const store = this._allowance.limit(this._store, request);
    const address = this._allowance.addressOf(request);
    const read = (names: string[]) => this._turns.ask(() => store.read(names), address, request.socket);
    return {
      ...this._realm,
      players: this._playersIn({ ...store, read }),
      log: this._allowance.limitLog(this._realm.log, request),
    };
  }

  /** The body of a reply: what is answered, or why nothing is. */
  private _guard(answer: () => Later<object>): Later<string | Buffer> {
    const toText = (reply: object) => (Buffer.isBuffer(reply) ? reply : JSON.stringify(reply));
    const toCode = (error: unknown) => {
      if (error instanceof Refusal) return JSON.stringify({ ErrCode: error.code });
      this._complaints.tell(error);
      return '{"ErrCode":"serverError"}';
    };
    try {
      const reply = answer();
      return reply instanceof Promise ? reply.then(toText).catch(toCode) : toText(reply);
    } catch (error) {
      return toCode(error);
    }
  }
}

function readFrame(frame: Buffer): { address: URL; method: string; body: string } {
  const { URL: address, Method: method, Data: body } = readRecord(frame);
  // Names of machines in other letters take a time that grows with the square of their length.
  const isShort = typeof address === 'string' && address.length < 2000;
  if (!isShort || !URL.canParse(address) || typeof method !== 'string' || typeof body !== 'string') {
    throw new Refusal('badRequest');
  }
  return { address: new URL(address), method, body };
}
