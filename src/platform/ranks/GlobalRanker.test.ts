/*
 * Drives `RankListEntry`, and through it `GlobalRanker`, against a small server made of `serve`
 * and `reply`. Requests are noted in `asked`; answers come within the call unless `held` is a
 * list, which then collects them for the test to release in its own order. Promises here call back
 * at once, so the tests check results without awaiting.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { frameClock } from '../../foundation/FrameClock';
import { Promise5T } from '../../foundation/Promise5';
import { PlayerInfo } from '../PlayerInfo';
import { gameServerSlot, playerSlot } from '../services';
import { WebReqItem } from '../WebReqItem';
import { RankListEntry } from './RankListEntry';
import { type IRankPolicy, type RankRow, RankType } from './rank';

/** The higher score ranks ahead. */
const policy: IRankPolicy = {
  needRefresh: () => false,
  interpret: () => {},
  // Negative when `a` ranks ahead: 990 against 970 gives -20. A tie gives 0, which puts the player
  // before the other row.
  compare: (a, b) => (b['score'] as number) - (a['score'] as number),
};

/** Rows of the server's, from a place on; the score falls by ten with each place. */
const rowsFrom = (place: number, count: number): RankRow[] =>
  Array.from({ length: count }, (_, i) => ({ Rank: place + i, MID: `m${place + i}`, score: 1000 - 10 * (place + i) }));

describe('server ranks', () => {
  let asked: Record<string, unknown>[];
  let reply: (pars: Record<string, unknown>) => object | null;
  let held: (() => void)[] | null;
  let stored: Record<string, unknown>;

  beforeEach(() => {
    asked = [];
    held = null;
    stored = {};
    const serve = (pars: Record<string, unknown>): Promise5T<WebReqItem> =>
      new Promise5T((resolve) => {
        asked.push(pars);
        const answer = (): void => {
          const item = new WebReqItem('', null, true);
          item.data = reply(pars);
          // A reply of null stands for a request that failed.
          if (!item.data) item.error = 'down';
          resolve(item);
        };
        if (held) held.push(answer);
        else answer();
      });
    gameServerSlot.fill({
      rpc: (_, pars) => serve(pars),
      getValue: (key, fallback) => stored[key] ?? fallback,
      // Copied, so that later changes to the caller's object don't reach what was stored.
      setValue: (key, value) => void (stored[key] = structuredClone(value)),
    });
    // Without `NextRank` it is the brief, with ten rows. Page 11 brings places 11 to 20, page 21
    // brings 21 to 30 and ends the list.
    reply = ({ NextRank }) =>
      NextRank
        ? { Code: 'Global', TopList: rowsFrom(NextRank as number, 10), GetEnd: (NextRank as number) > 20 }
        : { Global: { Rank: 15, Beat: 0.123, TopList: rowsFrom(1, 10) } };
  });

  afterEach(() => {
    gameServerSlot.fill(null);
    playerSlot.fill(null);
    vi.restoreAllMocks();
  });

  const makeEntry = (own: Partial<IRankPolicy> = {}): RankListEntry =>
    new RankListEntry({ policy: { createRankPolicy: () => ({ ...policy, ...own }) }, playerInfo: new PlayerInfo() });

  const fetch = (entry: RankListEntry, start: number, count: number): { places: string; count: number } | undefined => {
    let got: { places: string; count: number } | undefined;
    entry.fetch(RankType.Global, start, count).then((rows, _, available) => {
      // The player's own row is built without a `MID`, which tells it from the server's rows.
      got = { places: rows.map((row) => row.MID ?? 'me').join(' '), count: available };
    });
    return got;
  };

  it.each([
    [1000, 'me m1 m2 m3 m4 m5 m6 m7 m8 m9 m10', 1],
    [970, 'm1 m2 me m3 m4 m5 m6 m7 m8 m9 m10', 3],
    [10, 'm1 m2 m3 m4 m5 m6 m7 m8 m9 m10', 15],
  ])('puts a player with %i points where they belong', (score, places, rank) => {
    // With 970 points the player ties with m3 and takes place 3. With 10 points they rank behind
    // m10's 900, so they stay out of the rows and keep the server's place, 15.
    const entry = makeEntry({
      interpret: (row, _source, _kind, isMyself) => {
        if (isMyself) row['score'] = score;
      },
    });
    expect(fetch(entry, 0, 10)?.places).toBe(places);
    // Must follow the list, whose making writes the new place into the player's row. The server's
    // beat of 0.123 is rounded up to 0.13.
    entry.fetchMyself(RankType.Global).then((row) => expect([row?.Rank, row?.Beat]).toEqual([rank, 0.13]));
    expect(asked).toEqual([{ Type: 'RstScore' }]);
  });

  it('asks for further pages until it has the rows or the list ends', () => {
    const entry = makeEntry();
    expect(fetch(entry, 5, 10)?.count).toBe(10);
    expect(fetch(entry, 0, 100)?.count).toBe(30);
    expect(fetch(entry, 25, 100)?.count).toBe(5);
    // Rows up to 15 need the page from 11, and up to 100 the one from 21. The last fetch asks
    // nothing, as the list has ended: 30 rows less 25 leave 5.
    expect(asked.map((pars) => pars['NextRank'])).toEqual([undefined, 11, 21]);
  });

  it('lets one request serve all who wait, and drops what comes too late', () => {
    held = [];
    let needsRefresh = false;
    const entry = makeEntry({ needRefresh: () => needsRefresh });
    const answered: number[] = [];
    for (const n of [1, 2]) entry.fetchMyself(RankType.Global).then(() => answered.push(n));
    // Forces a second request while the first is under way; those who wait for the first now wait
    // for the second.
    needsRefresh = true;
    entry.fetchMyself(RankType.Global).then(() => answered.push(3));
    const [first, second] = held;
    first();
    // The first reply carries an outdated stamp and is dropped without answering anyone.
    expect([held.length, answered]).toEqual([2, []]);
    second();
    expect(answered).toEqual([1, 2, 3]);
  });

  it('asks anew after a failure', () => {
    const entry = makeEntry();
    const working = reply;
    reply = () => null;
    // A failed brief leaves its callers unanswered but forgets the time of asking, so the next
    // fetch asks again.
    expect(fetch(entry, 0, 10)).toBeUndefined();
    reply = working;
    expect(fetch(entry, 0, 10)?.count).toBe(10);
  });

  it('keeps scores and tells the host all of them after a while', () => {
    const entry = makeEntry();
    const told = vi.spyOn(entry, '_syncRankScore');
    entry.scoreSyncDelay = 2;
    entry.setRankScore(7);
    frameClock.step(3000);
    entry.setRankScore(8, 'Other');
    // Scores are stored at once, the one without a name under `Main`, while the host hears of them
    // later.
    expect([told.mock.calls, stored]).toEqual([[], { Rank: { Main: 7, Other: 8 } }]);
    frameClock.step(2000);
    expect(told.mock.calls).toEqual([
      ['Main', 7],
      ['Other', 8],
    ]);
  });

  it('makes friends up', () => {
    const entry = makeEntry();
    const counts = [25, 30].map((start) => {
      let count = -1;
      entry.fetch(RankType.Friends, start, 10).then((_rows, _offset, available) => {
        count = available;
      });
      return count;
    });
    // Place 25 leaves 2 friends and place 30 none; the initial -1 would show that no answer came.
    expect(counts).toEqual([2, 0]);
  });
});
