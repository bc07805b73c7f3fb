/*
 * Checks the hub that owns the records, the storing and events that the records share, and the
 * remote operations that they ask for. A login before each test provides the synced hub, whose
 * records are then reached as static members of `RpcServer`. Answers arrive through `then`, and
 * where chance would decide a dig, `drawing` puts fixed draws in its place. Several tests rely on
 * operations running at once, so that their effects can be checked on the next line.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { StorageEntry } from '../../link/store/StorageEntry';
import { logIn, savedPlayer } from '../fixture';
import { digDrawsSlot } from '../services';
import { TableServer } from '../tables/TableServer';
import { rpc } from './operations';
import { RpcDataBase } from './RpcDataBase';
import { RpcServer } from './RpcServer';

beforeEach(() => void logIn());
afterEach(() => vi.restoreAllMocks());

describe('RpcServer', () => {
  it('is built once', () => {
    const { vornData } = RpcServer;
    expect(() => new RpcServer()).toThrow('RpcServer constructed more than once!');
    expect(RpcServer.vornData).toBe(vornData);
  });

  it('gives every record its own part before one reads another’s', () => {
    const passes: string[] = [];
    // Replacing the method on the prototype catches the call for every record at once, and `this`
    // tells which one it was.
    vi.spyOn(RpcDataBase.prototype, 'sync').mockImplementation(function (this: RpcDataBase) {
      passes.push(`${this.msgType} 1`);
    });
    vi.spyOn(RpcDataBase.prototype, 'after_sync').mockImplementation(function (this: RpcDataBase) {
      passes.push(`${this.msgType} 2`);
    });
    RpcServer.me!.syncData({}, false);
    const types = ['Bag', 'Dig', 'Scene', 'Func', 'Explore', 'PowerData'];
    // All first passes come before any second one, so a record may read another's fields in
    // `onAfterSync`, but not yet in `onSync`.
    expect(passes).toEqual([...types.map((type) => `${type} 1`), ...types.map((type) => `${type} 2`)]);
  });

  // The first type has no record at all; the second has one, but it doesn't handle that name. Each
  // case is logged in its own words and doesn't throw.
  it.each([
    ['Nobody', 'addFossilNum', ['msg type not implemented:', 'Nobody']],
    ['Func', 'unlock', ['msg not implemented:', 'Func', 'unlock']],
  ])('says that nobody takes the message %s %s', (type, name, line) => {
    const log = vi.spyOn(console, 'log').mockImplementation(() => {});
    RpcServer.me!.syncMsg(type, name, {});
    expect(log.mock.calls).toEqual([line]);
  });
});

describe('a record', () => {
  it('stores what has changed, and lists always', () => {
    const { digData } = RpcServer;
    const changed = vi.fn();
    digData.on(RpcDataBase.AnyChanged, null, changed);
    const list = [1];
    // The first 5 is stored and the second skipped. Null has the type 'object', so both nulls are
    // stored like the two lists: 1 + 2 + 2 = 5 changes.
    for (const value of [5, 5, null, null, list, list]) digData.setValue('x', value);
    expect(changed).toHaveBeenCalledTimes(5);
    // A change in place without `setValue` doesn't reach the saved player, which still shows the
    // list as it was last stored.
    list.push(2);
    expect(savedPlayer()._SSDDig).toEqual({ x: [1] });
    digData.setValue('x', null);
    // A stored null counts as a value; the default stands in for a field that is undefined.
    expect([digData.getValue('x', 7), digData.getValue('y', 7)]).toEqual([null, 7]);
  });

  it('tells its events to a second dispatcher, too', () => {
    const { digData } = RpcServer;
    const [heard, other] = [vi.fn(), new EventDispatcher()];
    other.on('dug', null, heard);
    expect(digData.pipe(other)).toBeNull();
    // The answer speaks for the record's own listeners, of which there are none, although the
    // second dispatcher has heard the event. The array arrives there as separate arguments.
    expect(digData.event('dug', [1, 2])).toBe(false);
    expect(heard).toHaveBeenCalledWith(1, 2);
    // Calling it without a target ends the forwarding and hands back the dispatcher that was set.
    expect(digData.pipe()).toBe(other);
  });

  it.each([
    ['success', true],
    ['failed', false],
  ] as const)('hands the answer of a local operation to whoever asks later: %s', (result, success) => {
    const answer = vi.fn();
    // The operation has already run when `then` is called, and the continuation still gets its
    // answer. `detail.result` alone decides the success flag; the content is passed on either way.
    const operation = RpcServer.digData.spc((detail) => {
      detail.result = result;
      return 'refused';
    });
    operation.then(answer);
    expect(answer).toHaveBeenCalledWith('refused', success, { result, content: 'refused' });
  });
});

describe('remote operations', () => {
  const fossils = () =>
    TableServer.digLevelTable
      .getDigLevel(1)!
      .pool1.slice(0, 3)
      .map(({ id }) => id);
  // Null for the fossils stands for a place where nothing can be dug. The returned mock shows how
  // much room was asked for.
  const drawing = (fossil: number[] | null) => {
    const randomItem = vi.fn(() => ({ money: 1, diamond: 2, hireTicket: 0, other: [14] }));
    digDrawsSlot.fill({
      randomFossilByScene: () => fossil,
      randomCollects: () => [401],
      randomLimitItem: () => 14,
      randomFakeNum: () => 4,
      randomItem,
      // The first place yields a fragment and the others yield null, so a test can tell a place
      // that was drawn without luck from one that was left out.
      getFragment: (place) => (place === 0 ? { 1: [{ id: 7, num: 1 }] } : { 1: null }),
    });
    return randomItem;
  };

  it('draw a dig whose goods get the room that all else leaves', () => {
    const drawn = fossils();
    const parts = drawn.flatMap((id) => TableServer.fossilTable.getFossil(id)!.part);
    const randomItem = drawing(drawn);
    const answer = vi.fn();
    RpcServer.digData.askDig(1).then(answer);
    // The second argument counts what is already in the ground: the parts of the three fossils,
    // one collect, four fakes and the limited item.
    expect(randomItem).toHaveBeenCalledWith(1, parts.length + 1 + 4 + 1);
    // The third argument, the detail, is left out of the comparison.
    expect(answer.mock.calls[0].slice(0, 2)).toEqual([
      {
        fossil: drawn,
        moneyNum: 1,
        diamondNum: 2,
        hireTicketNum: 0,
        otherItems: [14],
        collects: [401],
        limit: 14,
        fakeNum: 4,
      },
      true,
    ]);
  });

  it('fail where nothing can be dug', () => {
    drawing(null);
    const answer = vi.fn();
    RpcServer.digData.askDig(1).then(answer);
    expect(answer.mock.calls[0].slice(0, 2)).toEqual([undefined, false]);
  });

  it('have changed the records when their answer comes', () => {
    drawing(fossils());
    const { digData } = RpcServer;
    // The undefined entry keeps its position, so the second place ends as an empty object while
    // the third still gets its own draw.
    digData.digReward([20011, undefined, 20013], []).then(() => {
      expect([digData.gotFragments1, digData.gotFragments2, digData.gotFragments3]).toEqual([
        { 1: [{ id: 7, num: 1 }] },
        {},
        { 1: null },
      ]);
      expect(digData.digCompensation).toBe(false);
      digData.setDigCompensation(true);
    });
    // The reward had cleared the flag, so true here shows that the continuation has already run,
    // after the records were changed.
    expect(digData.digCompensation).toBe(true);
    digData.digReward([20011], []);
    expect(digData.digCompensation).toBe(false);
    // Without a single fragment to draw, the operation sets the flag by itself.
    digData.digReward([undefined, undefined], []);
    expect(digData.digCompensation).toBe(true);
  });

  it('that nobody answers change nothing', () => {
    // The count is read before the operation, so that an equal one afterwards shows that nothing
    // was stored.
    const before = StorageEntry.remote.getValue('__save_count');
    const answer = vi.fn();
    RpcServer.parkData.rpc(rpc.park.buildLvUp, {}).then(answer);
    // An operation without an answer still reports success, with undefined as its content, so
    // callers can't tell from the flag that nothing happened.
    expect(answer.mock.calls[0].slice(0, 2)).toEqual([undefined, true]);
    expect(StorageEntry.remote.getValue('__save_count')).toBe(before);
  });
});
