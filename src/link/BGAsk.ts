import { AppSetting } from '../foundation/AppSetting';
import type { Listener } from '../foundation/EventDispatcher';
import { Base64 } from '../foundation/ferrun/Base64';
import { sha1 } from '../foundation/ferrun/sha1';
import { noticeSlot } from '../foundation/notices';
import { Promise5T } from '../foundation/Promise5';
import { TimerServer } from '../foundation/TimerServer';
import { __any_to_str, ttt } from '../foundation/text';
import { smartCall } from '../foundation/values';
import { Platform } from '../platform/Platform';
import { type WebParams, WebReqItem } from '../platform/WebReqItem';
import { escaped, type WebRequester } from '../platform/WebRequester';
import { BGLoginData } from './BGLoginData';
import { FreshLogin } from './FreshLogin';
import { Stat } from './Stat';
import { VersionCheck } from './VersionCheck';
import type { ApiEntry } from './WebAPI';
import { WS } from './WS';
import { wsWebRequester } from './wsWebRequester';

type Pars = Record<string, unknown> | null | undefined;

/** Between two tries to bring a lost link back. */
const secondsUntilReopening = 60;

/** A request that its caller has described and nobody has signed yet. */
interface Question {
  path: string;
  pars: Pars;
  post: boolean;
  caller?: unknown;
  callback?: Listener | null;
  args?: unknown;
  rawType?: number | null;
}

/** Hears of a login: the player's id, the key that signs requests, and the player's data where the reply held them. */
export type LoggedIn = (openID: string, userKey: string, clientData: unknown) => void;

/**
 * The one way to the game's server. Requests are signed with the key of the login, and wait while there is none; they go
 * out one by one, over HTTP or, while the link is up, through the websocket.
 */
export class BGAsk {
  /** Keeps requests on HTTP. */
  static forbidWssSimu = false;
  /** Number of this run of the game, once the server has given it one. */
  static run: number | undefined = undefined;

  private static readonly _loginData = new BGLoginData();
  private static _waitings: Question[] = [];
  private static _web: WebRequester | null = null;
  private static _sub: WebRequester | null = null;
  private static _onLogin: { caller: unknown; func: LoggedIn } | null = null;

  // The login, empty until there is one.

  static get loginData(): BGLoginData {
    return BGAsk._loginData;
  }

  static get loginCode(): string {
    return BGAsk._loginData.loginCode ?? '';
  }

  static get userKey(): string {
    return BGAsk._loginData.userKey ?? '';
  }

  static get uniqueID(): string {
    return BGAsk._loginData.uniqueID ?? '';
  }

  static get openID(): string {
    return BGAsk._loginData.openID ?? '';
  }

  // Requests that wait for the login. The callback gets the finished request, also when it has failed.

  static ask(
    path: string,
    pars: Pars,
    post: boolean,
    caller?: unknown,
    callback?: Listener | null,
    args?: unknown,
    rawType?: number | null,
  ): void {
    const question = { path, pars, post, caller, callback, args, rawType };
    if (BGAsk._loginData.valid) BGAsk._send(question);
    else BGAsk._waitings.push(question);
  }

  static req(api: ApiEntry, pars?: Pars, caller?: unknown, callback?: Listener | null, args?: unknown): void {
    BGAsk.ask(api.api, pars, api.post, caller, callback, args);
  }

  static rpc(api: ApiEntry, pars?: Pars, rawType?: number | null): Promise5T<WebReqItem> {
    return new Promise5T((resolve) => {
      const answer = (item: WebReqItem) => {
        // No more than that: the request is signed, and the reply is the player's own.
        console.log(api.api, item.error ?? 'ok');
        resolve(item);
      };
      BGAsk.ask(api.api, pars, api.post, null, answer, null, rawType);
    });
  }

  static request(
    path: string,
    pars: Pars,
    post: boolean,
    args?: unknown,
    rawType?: number | null,
  ): Promise5T<WebReqItem> {
    return new Promise5T((resolve) => BGAsk.ask(path, pars, post, null, resolve, args, rawType));
  }

  // Requests that go out at once, without signature while there is no login.

  static specialAsk(
    path: string,
    pars: Pars,
    post: boolean,
    caller?: unknown,
    callback?: Listener | null,
    args?: unknown,
    rawType?: number | null,
  ): void {
    BGAsk._send({ path, pars, post, caller, callback, args, rawType });
  }

  static rpc_wild(api: ApiEntry, pars?: Pars, rawType?: number | null): Promise5T<WebReqItem> {
    return BGAsk.request_wild(api.api, pars, api.post, null, rawType);
  }

  static request_wild(
    path: string,
    pars: Pars,
    post: boolean,
    args?: unknown,
    rawType?: number | null,
  ): Promise5T<WebReqItem> {
    return new Promise5T((resolve) => BGAsk.specialAsk(path, pars, post, null, resolve, args, rawType));
  }

  /** Never signed, and never behind the other requests. */
  static subReq(api: ApiEntry, pars?: Pars, args?: unknown, rawType?: number | null): Promise5T<WebReqItem> {
    return new Promise5T((resolve) => {
      const question = { path: api.api, pars, post: api.post, callback: resolve, args, rawType };
      BGAsk.sub.Req(toItem(question, toEnvelope(question)));
    });
  }

  /** To any address, with the parameters as they are. */
  static directReq(
    url: string,
    pars: WebParams | null,
    post: boolean,
    caller?: unknown,
    callback?: Listener | null,
    args?: unknown,
    rawType?: number | null,
  ): void {
    const item = new WebReqItem(url, pars, post, caller, callback, args);
    item.rawType = rawType;
    BGAsk.web.Req(item);
  }

  private static _send(question: Question): void {
    const envelope = toEnvelope(question);
    const { valid, openID, userKey } = BGAsk._loginData;
    if (valid) Object.assign(envelope, { openid: openID, secret: sign(userKey!, envelope.data) });
    BGAsk.web.Req(toItem(question, envelope));
  }

  // Logging in.

  /** Calls back once, when the player is logged in; failures are repeated until then. */
  static login(caller: unknown, func: LoggedIn): void {
    BGAsk._onLogin = { caller, func };
    if (!BGAsk._loginData.SyncFromStorage()) {
      console.log('本地登录数据无效，重新登录');
      BGAsk._logInAnew();
      return;
    }
    Platform.inst.checkSession(BGAsk, (valid) => {
      console.log(valid ? 'sesion检测通过，绕开登录' : 'sesion检测失败，重新登录');
      if (valid) BGAsk._completeLogin(null);
      else BGAsk._logInAnew();
    });
  }

  private static _logInAnew(): void {
    new FreshLogin(BGAsk._loginData, (clientData) => BGAsk._completeLogin(clientData)).start();
  }

  private static _completeLogin(clientData: unknown): void {
    BGAsk.web.SetErrorMonitor(BGAsk, BGAsk._onError);
    Platform.inst.piBtn.tryGet();
    const waiting = BGAsk._onLogin;
    BGAsk._onLogin = null;
    smartCall(waiting?.func, waiting?.caller, BGAsk.openID, BGAsk.userKey, clientData);
    Stat.gameLaunch('appLaunch', Platform.inst.getLaunchInfo());
    Platform.inst.open.postMsg('selfID', BGAsk.openID);
    const questions = BGAsk._waitings;
    BGAsk._waitings = [];
    for (const question of questions) BGAsk._send(question);
  }

  private static _onError(item: WebReqItem, error: unknown): void {
    if (error !== 'sha1Error' || !BGAsk._isSignedNow(item)) return;
    noticeSlot.use.errorTip(ttt('游戏账户校验中...'));
    BGAsk._logInAnew();
  }

  /** What an older login has signed needs no new one: that has come since, or is under way. */
  private static _isSignedNow({ param }: WebReqItem): boolean {
    const { valid, userKey } = BGAsk._loginData;
    return valid && param?.secret === sign(userKey!, String(param?.data));
  }

  // The way that requests take.

  /** What sends the next request. A requester that is replaced finishes what it holds. */
  static get web(): WebRequester {
    BGAsk._web ??= BGAsk._watched(Platform.inst.createWebRequester());
    return BGAsk._web;
  }

  /** The second requester, for what must not wait. */
  static get sub(): WebRequester {
    BGAsk._sub ??= Platform.inst.createWebRequester();
    return BGAsk._sub;
  }

  static get isWssSimu(): boolean {
    return BGAsk._web instanceof wsWebRequester;
  }

  /** Opens the websocket, and lets requests go through it once it is up. Calls back whether or not it comes up. */
  static openWebSocketSimulation(done: () => void): void {
    if (BGAsk.forbidWssSimu) {
      WS.me.giveUp();
      done();
      return;
    }
    WS.me.once(WS.Event_ConntectChanged, null, (connected: boolean) => {
      if (connected) BGAsk._useWebSocket();
      else console.error('开启websocket模拟http失败！继续使用原生http!');
      done();
    });
    WS.me.open(AppSetting.getWssUrl());
  }

  private static _useWebSocket(): void {
    BGAsk._web = BGAsk._watched(new wsWebRequester());
    WS.me.on(WS.Event_ConntectChanged, BGAsk, BGAsk._onLink);
    WS.me.reg('WsClose', () => {
      BGAsk._web = null;
    });
  }

  /** The link has been given up: back to HTTP, until it can be opened again. */
  private static _onLink(connected: boolean): void {
    if (connected) return;
    WS.me.off(WS.Event_ConntectChanged, BGAsk, BGAsk._onLink);
    BGAsk._web = BGAsk._watched(Platform.inst.createWebRequester());
    BGAsk._reopenLink();
  }

  /** Tries for as long as the server allows it: what the server tells by itself comes no other way. */
  private static _reopenLink(): void {
    VersionCheck.init(() => {
      BGAsk.forbidWssSimu = !VersionCheck.wsOK;
      BGAsk.openWebSocketSimulation(() => {
        if (BGAsk.forbidWssSimu || WS.me.connected) return;
        TimerServer.me.delay(secondsUntilReopening, BGAsk, BGAsk._reopenLink);
      });
    });
  }

  private static _watched(requester: WebRequester): WebRequester {
    if (BGAsk._loginData.valid) requester.SetErrorMonitor(BGAsk, BGAsk._onError);
    return requester;
  }
}

/** Proves that the request comes from whoever has the key. */
export function sign(userKey: string, data: string): string {
  return sha1.hash(userKey + data + userKey + data);
}

/** What a GET asks stands in its address, so that its envelope is empty. */
function toEnvelope({ pars, post }: Question): { game: string; data: string; [field: string]: unknown } {
  return { game: AppSetting.game, data: Base64.encode(JSON.stringify((post && pars) || {})) };
}

function toItem({ path, pars, post, caller, callback, args, rawType }: Question, envelope: WebParams): WebReqItem {
  const url = AppSetting.getWebUrl() + path + (post ? '' : toQuery(pars));
  const item = new WebReqItem(url, envelope, post, caller, callback, args);
  item.rawType = rawType;
  return item;
}

function toQuery(pars: Pars): string {
  const pairs = Object.entries(pars ?? {}).map(([name, value]) => `${name}=${escaped(__any_to_str(value))}`);
  return pairs.length ? `?${pairs.join('&')}` : '';
}
