import { WebSocket } from 'ws';
import { network } from '../../src/engine/host/network';
import { AppSetting } from '../../src/foundation/AppSetting';
import { frameClock } from '../../src/foundation/FrameClock';
import { BGAsk } from '../../src/link/BGAsk';
import { newDevice } from '../../src/link/fixture';
import type { ApiEntry } from '../../src/link/WebAPI';
import type { WebReqItem } from '../../src/platform/WebReqItem';

// The game's own client in Node, for tests of the server.

/** A new device, with sockets such as a page would open. */
export function setUpGame(): void {
  newDevice();
  network.openSocket = (url) => new WebSocket(url.replace('wss:', 'ws:')) as never;
}

/** Lets the game's frames run until something has come true. */
export async function until(isTrue: () => unknown): Promise<void> {
  const end = Date.now() + 10_000;
  while (!isTrue()) {
    if (Date.now() > end) throw new Error(`Still not true: ${isTrue}`);
    frameClock.step(1);
    await new Promise((next) => setImmediate(next));
  }
}

/** Answers with the role data that came with the login, or with null for a login that was stored. */
export async function logIn(address: string): Promise<unknown> {
  AppSetting.weburl = address;
  let role: unknown;
  BGAsk.login(null, (_id, _key, clientData) => {
    role = clientData;
  });
  await until(() => role !== undefined);
  return role;
}

export async function ask(api: ApiEntry, pars: Record<string, unknown>): Promise<WebReqItem> {
  let answer: WebReqItem | undefined;
  BGAsk.rpc(api, pars).then((item) => {
    answer = item;
  });
  await until(() => answer);
  return answer!;
}
