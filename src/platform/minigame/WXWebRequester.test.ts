import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type HttpEnd, type HttpRequest, network } from '../../engine/host/network';
import { frameClock } from '../../foundation/FrameClock';
import { Script } from '../standins/Director';
import { pass, quiet } from '../standins/fixture';
import { StandinHost } from '../standins/StandinHost';
import { WebReqItem } from '../WebReqItem';
import { WXWebRequester } from './WXWebRequester';

/**
 * Copied before `send` is replaced, so that the shared object can be restored after each test.
 */
const real = { ...network };
const { Text } = WebReqItem.RawType;

let host: StandinHost;
let sent: HttpRequest[];
let answers: ((end: Partial<HttpEnd>) => void)[];
let requester: WXWebRequester;

beforeEach(() => {
  quiet();
  host = new StandinHost('wx', new Script());
  vi.stubGlobal('wx', host);
  sent = [];
  answers = [];
  requester = new WXWebRequester();
  network.send = (request, done) => {
    sent.push(request);
    // A test names only what differs: `answers[0]({})` is a loaded reply with status 200 and the
    // text '{}'.
    answers.push((end) => done({ how: 'load', status: 200, statusText: 'OK', data: '{}', ...end }));
    return () => {};
  };
});

afterEach(() => {
  Object.assign(network, real);
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

function ask(url: string, rawType?: number, post = true): WebReqItem {
  // Both '+' and '=' need escaping, so the value must arrive as `a%2Bb%3D`.
  const item = new WebReqItem(url, { data: 'a+b=' }, post);
  item.rawType = rawType;
  requester.Req(item);
  return item;
}

it.each<[string, Partial<HttpEnd>, number | undefined, unknown, unknown]>([
  ['a record', { data: '{"a":1}' }, undefined, null, { a: 1 }],
  ['a refusal', { data: '{"ErrCode":"sha1Error"}' }, undefined, 'sha1Error', { ErrCode: 'sha1Error' }],
  ['the page of a gateway', { data: '<html>' }, undefined, 'parse failed\nrequest:ok', null],
  ['a text that is wanted', { data: '<html>' }, Text, null, '<html>'],
  ['nothing', { data: '' }, undefined, 'request:ok', ''],
  ['a broken server', { status: 500, data: '{"a":1}' }, undefined, 'error web status:500', { a: 1 }],
  ['a dead line', { how: 'error', status: 0, statusText: 'refused' }, undefined, 'request:fail error refused', null],
])('%s ends the request in its own way', (_, end, rawType, error, data) => {
  const item = ask('http://a/b', rawType);
  answers[0](end);
  expect([item.error, item.data]).toEqual([error, data]);
});

it('sends parameters in the body, or with the address', () => {
  ask('http://a/b');
  // Ends the first request, as the next one is sent only when none is under way.
  answers[0]({});
  ask('http://a/c?x=1', undefined, false);
  expect(sent.map(({ method, url, body }) => [method, url, body])).toEqual([
    ['POST', 'http://a/b', 'data=a%2Bb%3D'],
    ['GET', 'http://a/c?x=1&data=a%2Bb%3D', undefined],
  ]);
});

it('goes on when the host breaks, or never answers', async () => {
  const request = vi.spyOn(host, 'request').mockImplementationOnce(() => {
    throw new Error('broken host');
  });
  const [broken, silent, good] = [ask('a'), ask('b'), ask('c')];
  // Hidden for an hour, the game gets no frames, and no replies either.
  frameClock.step(3600_000);
  // The long step must not count as waiting: 'b' still has no error. The two calls are those of
  // 'a' and 'b', so 'c' is still queued.
  await pass(28);
  expect([broken.error, silent.error, request.mock.calls.length]).toEqual([
    'request failed: Error: broken host',
    null,
    2,
  ]);
  await pass(1.2);
  expect(silent.error).toBe('timeout: ');
  // Too late: it must not end the next one.
  answers[0]({ data: '{"late":1}' });
  // 'a' threw before reaching `network.send`, so `answers[0]` belongs to 'b' and `answers[1]` to
  // 'c'. The late reply changes neither item.
  expect([good.statusCode, silent.data]).toEqual([0, null]);
  answers[1]({ data: '{"good":1}' });
  expect(good.data).toEqual({ good: 1 });
});
