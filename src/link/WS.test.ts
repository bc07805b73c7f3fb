/*
 * Drives the link to the game's server from both ends: requests go in through BGAsk, while
 * FakeSockets plays the far side of the socket and FakeServer answers HTTP. What `ask` sends ends
 * as an entry in `ends`, in the order of the answers, and `server.paths` shows what went over HTTP
 * instead of the link. The tests move time by stepping frameClock. WS.me and BGAsk's static fields
 * outlive a test, so setup and teardown put them back by hand.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { frameClock } from '../foundation/FrameClock';
import type { WebReqItem } from '../platform/WebReqItem';
import { BGAsk } from './BGAsk';
import { FakeServer, FakeSockets, listenToConsole, pass } from './fixture';
import { VersionCheck } from './VersionCheck';
import { WebAPI } from './WebAPI';
import { WS } from './WS';

const close = { Tp: 2, Name: 'WsClose' };
/**
 * `Cnt` is a JSON text within the frame, so the data is encoded here and once more when
 * FakeSockets delivers the frame.
 */
const reply = (Name: string, data: unknown) => ({ Tp: 1, Name, Cnt: JSON.stringify(data) });

let server: FakeServer;
let sockets: FakeSockets;
let written: () => string;
let ends: unknown[];

beforeEach(() => {
  written = listenToConsole();
  server = new FakeServer();
  sockets = new FakeSockets();
  server.replies['wx/confversion/get'] = { State: 2, WsOk: true };
  ends = [];
  BGAsk.forbidWssSimu = false;
  BGAsk.loginData.Set('code', 'key', 'unique', 'open');
});

afterEach(() => {
  // The link outlives a test: let it end as if there were no server any more.
  server.replies['wx/confversion/get'] = { State: 2, WsOk: false };
  WS.me.close();
  // Four drops are enough even for a link that was up: one to lose it and three for the attempts
  // that follow. Two seconds outlast the 1.66 that WS waits between attempts.
  for (let i = 0; i < 4; i += 1) {
    sockets.drop();
    pass(2);
  }
  server.close();
  vi.restoreAllMocks();
});

/** Opens the link; what is asked from now on goes through it. */
function connect(): void {
  BGAsk.openWebSocketSimulation(() => {});
  sockets.open();
}

const ask = (): void =>
  BGAsk.req(WebAPI.Mail.Sync, { StartTime: 0 }, null, (item: WebReqItem) => ends.push(item.error ?? item.data));

it('carries requests one by one and takes only the reply that belongs to them', () => {
  connect();
  ask();
  ask();
  expect(sockets.last.url).toBe('wss://server/ws');
  // Two were asked but one was sent: the second waits until the first is answered.
  expect(sockets.last.sent).toEqual([
    {
      URL: 'http://server/wx/mail/sync',
      Method: 'POST',
      Data: expect.stringMatching(/^game=Vorn&data=.*&openid=open&secret=\w{40}$/),
    },
  ]);
  // None of these three may end the request: the first names a path that isn't in its URL, the
  // second can't be parsed, the third has an unknown `Tp`.
  sockets.receive(reply('wx/userData/put', { late: true }));
  sockets.receive('{ torn');
  sockets.receive({ Tp: 3 });
  expect(ends).toEqual([]);
  sockets.receive(reply('wx/mail/sync', { Mail: [] }));
  // A reply without a name goes to the oldest open request, by now the second one.
  sockets.receive({ Tp: 1, Cnt: 'no json' });
  expect(ends).toEqual([{ Mail: [] }, 'parse failed\nno json']);
  expect(server.paths).toEqual([]);
});

it('brings messages to their handlers, and leaves the link when the server says so', () => {
  connect();
  const mails: unknown[] = [];
  WS.me.reg('NewMail', ({ Cnt }) => mails.push(Cnt));
  sockets.receive({ Tp: 2, Name: 'NewMail', Cnt: { ID: 1 } });
  // Handlers stand in a Map, so a name that plain objects inherit finds none.
  sockets.receive({ Tp: 2, Name: 'constructor' });
  WS.me.reg('NewMail', null);
  sockets.receive({ Tp: 2, Name: 'NewMail', Cnt: { ID: 2 } });
  expect(mails).toEqual([{ ID: 1 }]);
  ask();
  // The first request is already on the link and stays there; the next goes over HTTP, is answered
  // at once with {} and so ends before the older one.
  sockets.receive(close);
  ask();
  expect(server.paths).toEqual(['wx/mail/sync']);
  sockets.receive(reply('wx/mail/sync', 'old'));
  expect(ends).toEqual([{}, 'old']);
});

it('stays on HTTP after three attempts that fail', () => {
  const done = vi.fn();
  BGAsk.openWebSocketSimulation(done);
  for (let i = 0; i < 3; i += 1) {
    expect(done).not.toHaveBeenCalled();
    sockets.drop();
    pass(2);
  }
  expect(sockets.all).toHaveLength(3);
  expect(done).toHaveBeenCalledOnce();
  expect(BGAsk.isWssSimu).toBe(false);
  // Even a minute later there is no fourth socket.
  pass(60);
  expect(sockets.all).toHaveLength(3);
});

it('sends a request again after a silence, over the next link, and then lets it go', () => {
  connect();
  ask();
  pass(5.8);
  expect(sockets.all).toHaveLength(1);
  pass(0.2);
  // Silence has closed the link; the server was asked and allows another.
  expect(server.paths).toEqual(['wx/confversion/get?cv=0.2.0']);
  expect(sockets.all).toHaveLength(2);
  sockets.open();
  expect(sockets.last.sent).toHaveLength(1);
  pass(6);
  expect(ends).toEqual(['time out']);
  // The request that timed out still stands first in the link's `_asked`. It therefore takes the
  // first reply with this path, and the new request gets the second.
  ask();
  sockets.receive(reply('wx/mail/sync', 'too late'));
  expect(ends).toHaveLength(1);
  sockets.receive(reply('wx/mail/sync', 'in time'));
  expect(ends).toEqual(['time out', 'in time']);
});

it('takes a reply that the device hands over only after a pause', () => {
  connect();
  ask();
  // One frame of a whole minute, where `pass` would make 600: such a jump must not count as
  // silence.
  frameClock.step(60_000);
  sockets.receive(reply('wx/mail/sync', 'in time'));
  expect(ends).toEqual(['in time']);
});

it('sends nothing twice by itself that the server might do twice', () => {
  connect();
  BGAsk.req(WebAPI.wangZhuan.draw, { Grade: 3 }, null, ({ error }: WebReqItem) => ends.push(error));
  pass(6);
  sockets.open();
  // `draw` is listed in WebAPI.once, so the new link opens with nothing to send.
  expect([ends, sockets.all.length, sockets.last.sent]).toEqual([['time out'], 2, []]);
});

it('asks nothing more on a link that it gives up', () => {
  connect();
  for (const Grade of [1, 2]) {
    BGAsk.req(WebAPI.wangZhuan.draw, { Grade }, null, ({ error, data }: WebReqItem) => ends.push(error ?? data));
  }
  pass(6);
  // The second draw must not slip onto the old link when the first times out. Never sent, it can
  // still go over the next link without being done twice.
  expect(sockets.all[0].sent).toHaveLength(1);
  sockets.open();
  sockets.receive(reply('vorn/wangzhuan/draw', 'drawn'));
  expect(ends).toEqual(['time out', 'drawn']);
});

it('ends what waits for a link that will not come back', () => {
  connect();
  ask();
  ask();
  server.replies['wx/confversion/get'] = { State: 2, WsOk: false };
  pass(6);
  expect(VersionCheck.wsOK).toBe(false);
  expect(ends).toEqual(['connect lost', 'connect lost']);
  ask();
  expect(ends).toHaveLength(3);
  expect(written()).not.toContain('secret');
});

it('tries a link that was given up again from time to time', () => {
  connect();
  WS.me.close();
  for (let i = 0; i < 3; i += 1) {
    sockets.drop();
    pass(2);
  }
  ask();
  expect([BGAsk.isWssSimu, server.paths.at(-1)]).toEqual([false, 'wx/mail/sync']);
  // After the failed attempts requests use HTTP, but a minute is enough for a new socket to be
  // there to open.
  pass(60);
  sockets.open();
  expect(BGAsk.isWssSimu).toBe(true);
});

it('comes back by itself when the connection drops', () => {
  connect();
  const changes: boolean[] = [];
  const note = (up: boolean) => changes.push(up);
  WS.me.on(WS.Event_ConntectChanged, null, note);
  sockets.drop();
  pass(2);
  sockets.open();
  // The drop itself isn't announced: WS tells false only when it is closed from here or gives up.
  expect([changes, BGAsk.isWssSimu]).toEqual([[true], true]);
  ask();
  sockets.receive(reply('', 1));
  expect(ends).toEqual([1]);
  // WS.me is shared by the tests and would go on calling `note`.
  WS.me.off(WS.Event_ConntectChanged, null, note);
});
