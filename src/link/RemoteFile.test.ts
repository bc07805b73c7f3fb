/*
 * Checks how long `RemoteFile` hands out a copy, after a success and after a failure, and how it
 * bounds its tries. Each test gets a new server and an empty store, and moves the clock by hand.
 * Answers arrive without awaiting, so results are read at once.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { TimeUtil } from '../foundation/TimeUtil';
import { FakeServer, listenToConsole } from './fixture';
import { RemoteFile } from './RemoteFile';

const { Lazy, Immediate, Ever } = RemoteFile.Persist;

let server: FakeServer;
let files: RemoteFile;
let now: number;
let heard: unknown[][];

beforeEach(() => {
  listenToConsole();
  server = new FakeServer();
  server.replies['wx/remote/A.json'] = { a: 1 };
  files = new RemoteFile();
  now = 1000;
  heard = [];
  vi.spyOn(TimeUtil, 'seconds', 'get').mockImplementation(() => now);
});

afterEach(() => {
  server.close();
  vi.restoreAllMocks();
});

const fetch = (path: string, persist: number = Lazy, attempts?: number) =>
  files.fetch(path, persist, null, attempts).then((...answer) => heard.push(answer));

it('downloads once for all who wait, and keeps the copy for its time', () => {
  server.held = [];
  fetch('A.json');
  // Names are compared in lower case, so this call joins the download already under way.
  fetch('a.JSON');
  server.release();
  now += 1800;
  // At exactly 1800 seconds the copy is still good; one second more and it is loaded again.
  fetch('A.json');
  now += 1;
  fetch('A.json');
  fetch('A.json', Immediate);
  const [fresh, kept] = [true, false].map((isFresh) => [{ a: 1 }, isFresh]);
  expect(heard).toEqual([fresh, fresh, kept, fresh, fresh]);
  expect(server.asked).toHaveLength(3);
});

it('believes a failure for a while that grows', () => {
  server.replies['wx/remote/A.json'] = null;
  // The first failure is believed for 10 seconds, the second for 20. Each download makes two
  // requests, so the count rises only at 0, 11 and 32 seconds.
  const asked = [0, 10, 1, 20, 1].map((seconds) => {
    now += seconds;
    fetch('A.json', Ever, 2);
    return server.asked.length;
  });
  expect(asked).toEqual([2, 2, 4, 4, 6]);
  expect(heard.map(([content, fresh]) => [content, fresh])).toEqual(
    [true, false, true, false, true].map((fresh) => [undefined, fresh]),
  );
});

it.each([
  [0, 1],
  [20, 10],
])('tries %i times: that is %i', (wished, times) => {
  files.maxTryTimes = wished;
  expect(files.maxTryTimes).toBe(times);
});
