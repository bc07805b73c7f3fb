/*
 * Drives a real `LayaWebRequester` over a fake `network.send`, which records each request in
 * `sent` and keeps a way to finish it in `answers`. A test therefore decides when and how each
 * request ends. Both arrays follow the order of sending, and the next request appears in them only
 * once the current one is answered. Outcomes are read from the item itself or from `log`, which
 * the callbacks and the error monitor share.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { type HttpEnd, type HttpRequest, network } from '../engine/host/network';
import { AppSetting, DebugLevel } from '../foundation/AppSetting';
import { LayaWebRequester } from './browser/LayaWebRequester';
import { type WebParams, WebReqItem } from './WebReqItem';

const { Text, Binary } = WebReqItem.RawType;

describe('LayaWebRequester', () => {
  // `network` is one object shared by all users, so the real function is kept here and put back
  // after each test.
  const send = network.send;
  let sent: HttpRequest[];
  let answers: ((end: Partial<HttpEnd>) => void)[];
  let log: string[];
  let requester: LayaWebRequester;

  beforeEach(() => {
    vi.spyOn(console, 'log').mockImplementation(() => {});
    sent = [];
    answers = [];
    log = [];
    requester = new LayaWebRequester();
    network.send = (request, done) => {
      sent.push(request);
      // The defaults make a good reply, so a test names only what differs. An explicit `data:
      // undefined` still replaces the default, because the spread copies it.
      answers.push((end) => done({ how: 'load', status: 200, statusText: 'OK', data: {}, ...end }));
      return () => {};
    };
  });

  afterEach(() => {
    network.send = send;
    vi.restoreAllMocks();
    AppSetting.innerDebugLevel = DebugLevel._Auto;
  });

  const ask = (url: string, param: WebParams | null = null, onDone?: () => void): WebReqItem => {
    // Logs before running `onDone`, so the entry exists even if `onDone` throws.
    const item = new WebReqItem(url, param, true, null, (got: WebReqItem) => {
      log.push(`${got.url} ${got.error}`);
      onDone?.();
    });
    requester.Req(item);
    return item;
  };

  // The queue is already free when a callback runs, so asking for 'd' inside it sends 'b' at once
  // and leaves 'd' behind 'c', as the fourth request.
  it('sends one request at a time, and goes on whatever a callback does', () => {
    requester.SetErrorMonitor(null, (item: WebReqItem, error: string) => log.push(`monitor ${item.url} ${error}`));
    ask(' a ', null, () => {
      ask('d');
      throw new Error('in a callback');
    });
    ask('b');
    ask('c');
    expect(sent.map((request) => request.url)).toEqual(['a']);
    expect(() => answers[0]({})).toThrow('in a callback');
    // Status 200 with an `ErrCode` counts as an error, and the monitor hears of it before the
    // caller.
    answers[1]({ data: { ErrCode: 'sha1Error' } });
    answers[2]({ how: 'error', status: 0, statusText: 'refused', data: undefined });
    answers[3]({});
    expect(log).toEqual([
      'a null',
      'monitor b sha1Error',
      'b sha1Error',
      'monitor c error: refused',
      'c error: refused',
      'd null',
    ]);
  });

  // The item ends before `ask` returns, so 'b' finds the queue free and fails the same way.
  it('answers when the transport itself throws', () => {
    network.send = () => {
      throw new Error('no network');
    };
    const items = [ask('a'), ask('b')];
    expect(items.map((item) => item.error)).toEqual(Array(2).fill('request failed: Error: no network'));
  });

  // An empty `ErrCode` means none, yet 0 is an error, so success is tested against null and not by
  // truthiness. With a status other than 200 the data is dropped, so its `ErrCode` 'x' never
  // shows: the status text wins, or the number where that is empty.
  it.each<[string, Partial<HttpEnd>, unknown]>([
    ['an empty ErrCode', { data: { ErrCode: '' } }, null],
    ['ErrCode 0', { data: { ErrCode: 0 } }, 0],
    ['no JSON', { data: undefined }, 'parse failed\nOK'],
    ['another status', { status: 500, statusText: 'broken', data: { ErrCode: 'x' } }, 'broken'],
    ['another status without words', { status: 404, statusText: '', data: { ErrCode: 'x' } }, 'error web status:404'],
    ['an abort', { how: 'abort', status: 0, statusText: 'gone', data: undefined }, 'abort: gone'],
    ['the time limit', { how: 'timeout', status: 0, statusText: '', data: undefined }, 'timeout: '],
  ])('%s ends in its error', (_, end, error) => {
    const item = ask('a');
    answers[0](end);
    expect([item.error, item.success]).toEqual([error, error === null]);
  });

  it('writes parameters as a form, or as JSON where asked', () => {
    // Base64 goes out as it is, since it has no `&`, `#`, `%` or white space; `name` has some of
    // these and is encoded.
    ask('a', { data: 'a+b/c==', name: 'x&y z%', n: 5 });
    answers[0]({});
    const param = { n: 1, sendByJson: true };
    ask('b', param);
    answers[1]({});
    requester.Req(new WebReqItem('c', { n: 1 }, false));
    expect(sent.map((request) => [request.method, request.body])).toEqual([
      ['POST', 'data=a+b/c==&name=x%26y%20z%25&n=5'],
      ['POST', '{"n":1}'],
      ['GET', undefined],
    ]);
    // The flag is deleted from the caller's own object, not from a copy.
    expect(param).toEqual({ n: 1 });
    expect(Object.keys(sent[0].headers!)).toEqual(['content-type', 'Cache-Control', 'Pragma', 'Expires']);
  });

  it('asks for the kind of reply that is expected', () => {
    for (const type of [Text, Binary, null]) {
      const item = new WebReqItem('a', null, false);
      item.rawType = type;
      requester.Req(item);
      // Without this answer the next round's request would wait in the queue and never reach
      // `sent`.
      answers.at(-1)!({ data: 'x' });
    }
    expect(sent.map((request) => request.reply)).toEqual(['text', 'bytes', 'json']);
  });

  it('warns a developer of the ninth request to one address within a minute', () => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    AppSetting.innerDebugLevel = DebugLevel.Test;
    for (let i = 0; i < 9; i += 1) {
      ask('a');
      answers[i]({});
    }
    // Eight are allowed, so only the ninth call reports, with its count of 9.
    expect(error.mock.calls).toEqual([['接口请求频率太高！！！', 'a', 9]]);
  });
});
