import { vi } from 'vitest';
import { type HttpRequest, type NativeSocket, network } from '../engine/host/network';
import { deviceStore } from '../engine/host/storage';
import { AppSetting } from '../foundation/AppSetting';
import { frameClock } from '../foundation/FrameClock';
import { Platform } from '../platform/Platform';

export interface Asked {
  path: string;
  /** Undefined for a GET. */
  pars: Record<string, unknown> | undefined;
  openid: string | null;
  secret: string | null;
}
type Reply = object | null | ((pars: Record<string, unknown>) => object | null);

const real = { ...network };

/** A device on which nobody has played. */
export function newDevice(): void {
  const texts = new Map<string, string>();
  deviceStore.backing = {
    getItem: (key) => texts.get(key) ?? null,
    setItem: (key, text) => void texts.set(key, text),
    removeItem: (key) => void texts.delete(key),
    clear: () => texts.clear(),
  };
  Platform.init({ createRankPolicy: () => null });
}

/** The game's server as tests want it: replies by path, at once or when they are let go; null is a dead line. */
export class FakeServer {
  readonly asked: Asked[] = [];
  replies: Record<string, Reply> = {};
  /** While set, requests wait here for `release`. */
  held: (() => void)[] | null = null;

  constructor() {
    newDevice();
    AppSetting.weburl = 'http://server/';
    network.send = (request, done) => {
      const { path, pars } = this._note(request);
      const answer = () => {
        const name = path.split('?')[0];
        const reply = name in this.replies ? this.replies[name] : {};
        const data = typeof reply === 'function' ? reply(pars ?? {}) : reply;
        if (data) done({ how: 'load', status: 200, statusText: '', data });
        else done({ how: 'error', status: 0, statusText: 'refused', data: undefined });
      };
      if (this.held) this.held.push(answer);
      else answer();
      return () => {};
    };
  }

  get paths(): string[] {
    return this.asked.map(({ path }) => path);
  }

  /** Answers what waits, and from now on at once. */
  release(): void {
    const held = this.held ?? [];
    this.held = null;
    for (const answer of held) answer();
  }

  close(): void {
    Object.assign(network, real);
    AppSetting.dynamicWebUrl = '';
  }

  private _note({ url, body = '' }: HttpRequest): Asked {
    const form = new Map(body.split('&').map((pair) => pair.split(/=(.*)/s) as [string, string]));
    const data = form.get('data');
    const pars = data === undefined ? undefined : JSON.parse(Buffer.from(data, 'base64').toString());
    const path = url.replace(AppSetting.getWebUrl(), '');
    const asked = { path, pars, openid: form.get('openid') ?? null, secret: form.get('secret') ?? null };
    this.asked.push(asked);
    return asked;
  }
}

/** Sockets that a test opens, feeds and breaks by hand. */
export class FakeSockets {
  readonly all: (NativeSocket & { url: string; sent: { URL: string; Method: string; Data: string }[] })[] = [];

  constructor() {
    network.openSocket = (url) => {
      const sent: { URL: string; Method: string; Data: string }[] = [];
      const socket = { url, sent, send: (text: string) => sent.push(JSON.parse(text)), close: () => {} };
      this.all.push(socket as never);
      return socket as never;
    };
  }

  get last(): FakeSockets['all'][number] {
    return this.all.at(-1)!;
  }

  open(): void {
    this.last.onopen?.({} as never);
  }

  receive(frame: object | string): void {
    this.last.onmessage?.({ data: typeof frame === 'string' ? frame : JSON.stringify(frame) } as never);
  }

  drop(): void {
    this.last.onclose?.({} as never);
  }
}

/** Lets so many seconds pass, in frames of a tenth. */
export function pass(seconds: number): void {
  for (let left = Math.round(seconds * 10); left > 0; left -= 1) frameClock.step(100);
}

/** Everything that is written to the console, as one text. */
export function listenToConsole(): () => string {
  const lines: unknown[][] = [];
  for (const channel of ['log', 'warn', 'error'] as const) {
    vi.spyOn(console, channel).mockImplementation((...values) => void lines.push(values));
  }
  return () =>
    lines.map((values) => values.map((value) => JSON.stringify(value) ?? String(value)).join(' ')).join('\n');
}
