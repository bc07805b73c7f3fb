import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Script } from '../standins/Director';
import { pass, quiet } from '../standins/fixture';
import { StandinHost } from '../standins/StandinHost';
import { WSocket } from '../WSocket';
import { wxWebSocket } from './wxWebSocket';

let host: StandinHost;

beforeEach(() => {
  quiet();
  host = new StandinHost('wx', new Script());
  vi.stubGlobal('wx', host);
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it('counts a connection as closed when the host never says so, or breaks', async () => {
  const closed = vi.fn();
  const task = { onOpen() {}, onClose() {}, onError() {}, onMessage() {}, send() {}, close: vi.fn() };
  vi.spyOn(host, 'connectSocket').mockReturnValue(task);
  new wxWebSocket('wss://a').close(closed);
  expect([task.close.mock.calls[0][0].code, closed.mock.calls.length]).toEqual([1000, 0]);
  await pass(3.1);
  // The host answers after the limit of 3 seconds has already ended the close; closed must not be
  // called again.
  task.close.mock.calls[0][0].complete();
  expect(closed).toHaveBeenCalledTimes(1);
  task.close.mockImplementation(() => {
    throw new Error('broken host');
  });
  new wxWebSocket('wss://a').close(closed);
  // The throw ends the close at once. Waiting past the limit shows that the timer adds no further
  // call.
  await pass(4);
  expect(closed).toHaveBeenCalledTimes(2);
});

it('gives up a connection that never opens', async () => {
  const task = { onOpen() {}, onClose() {}, onError() {}, onMessage() {}, send() {}, close() {} };
  vi.spyOn(host, 'connectSocket').mockReturnValue(task);
  const failed = vi.fn();
  new wxWebSocket('wss://a').on(WSocket.ERROR, null, failed);
  await pass(9);
  // The limit for opening lies between 9 and 19 seconds.
  expect(failed).not.toHaveBeenCalled();
  await pass(10);
  expect(failed).toHaveBeenCalledTimes(1);
});

it('tells later that it could not connect', async () => {
  // Without connectSocket the constructor fails, but it tells so in a microtask, which leaves time
  // to add the listener below.
  vi.stubGlobal('wx', {});
  const socket = new wxWebSocket('wss://a');
  const failed = vi.fn();
  socket.on(WSocket.ERROR, null, failed);
  await null;
  expect(failed).toHaveBeenCalledTimes(1);
});
