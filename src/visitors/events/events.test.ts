/*
 * Runs the park's chance events, the gift guests and the reward window against a played park with
 * a fixed random source and short intervals. `visit` builds the park and hands back its event
 * manager, `pass` moves the time on, and `setGate` opens or closes the gate on the way. The first
 * group follows lost children, stray vorns and shares. The second puts bare dispatchers in the
 * place of guests, so that a test decides when one leaves. The last keeps the end of a video or
 * share in `end` and checks what the window pays and what its caller hears.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { leaveGame } from '../../../tests/unit/beginGame';
import { ItemBag } from '../../data/items/ItemBag';
import { BuildingType } from '../../data/kinds';
import { RpcServer } from '../../data/records/RpcServer';
import { Cfg } from '../../foundation/Cfg';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { Promise5T3 } from '../../foundation/Promise5';
import { setRandomSource } from '../../foundation/random';
import { GameDataKey } from '../../foundation/storageKeys';
import { TimeUtil } from '../../foundation/TimeUtil';
import { ShareUtil } from '../../link/ShareUtil';
import { StorageEntry } from '../../link/store/StorageEntry';
import { find, habitat, openScreens, play, read, vorn } from '../../park/dialogs/fixture';
import { Gate } from '../../park/Gate';
import type { Habitat } from '../../park/habitat/Habitat';
import { functionSlot, randomEventSlot, visitorSlot } from '../../park/services';
import { VornPark } from '../../park/VornPark';
import { FreePromote, FreePromoteResult, FreePromoteWay } from '../../shop/promotions/FreePromote';
import { DlgMgr } from '../../ui/DlgMgr';
import { pass } from '../../ui/fixture';
import { Npc } from '../../walkers/Npc';
import type { Customer } from '../customer/Customer';
import { CustomerHolder } from '../customer/CustomerHolder';
import { RandomEventMgr } from './RandomEventMgr';
import { EventRewardType, RandomEventRewardDlg } from './RandomEventRewardDlg';

/**
 * The random source answers the same number each time. 0.1 makes the even chance fall on the
 * child, 0.9 on the vorn; the same number then picks the habitat.
 */
const [child, stray] = [0.1, 0.9];

/**
 * Two vorns each, because an empty habitat would only put the event off for some seconds.
 */
const homesOf = (...species: number[]) => species.map((type) => habitat({ [vorn(type)]: 2 }));

/** Three habitats behind the gate; what happens next is a child or a stray vorn. */
function visit(
  roleData: Record<string, unknown> = {},
  { isOpen = true, next = child, parkLevel = 20, buildings = homesOf(1, 2, 3) } = {},
) {
  // Clears away the game before, so that one test can visit twice.
  leaveGame();
  visitorSlot.fill({ create: () => new CustomerHolder() });
  setRandomSource(() => next);
  play(buildings, { parkLevel, gate: { endTime: isOpen ? TimeUtil.nowTime + 1e6 : 0 } });
  functionSlot.fill({ isFuncOpen: (entry) => entry !== Cfg.FuncList.explore });
  // The intervals are read when a timer is planned, so this has to come before `start`.
  Object.assign(Cfg.CustomerCfg, {
    cryCustomerInterval: [10, 11],
    vornErrorInterval: [10, 11],
    rdmEventCoolingTime: 20,
    diamondCustomerInterval: [5, 6],
    itemCustomerInterval: [5, 6],
  });
  // Must be stored before the manager is made on the next line: its constructor takes up the saved
  // events.
  for (const [key, value] of Object.entries(roleData)) StorageEntry.remote.setValue(key, value);
  const events = RandomEventMgr.me;
  // Nobody comes unless a test calls `welcome`. After a null the guest line rests until it is
  // started again.
  vi.spyOn(CustomerHolder.me, 'createEventCustomer').mockReturnValue(null);
  vi.spyOn(CustomerHolder.me, 'createItemCustomer').mockReturnValue(null);
  return events;
}

function setGate(isOpen: boolean): void {
  const endTime = isOpen ? TimeUtil.nowTime + 1e6 : 0;
  RpcServer.parkData.ticketLobby = { ...RpcServer.parkData.ticketLobby, endTime };
  // The record above got a new object, so the gate's own `data` needs the new end time as well.
  Reflect.get(VornPark.me.gate, 'data').endTime = endTime;
  // Opening is announced by hand; closing is left to the gate's own look at its end time.
  if (isOpen) VornPark.me.gate.event(Gate.Event.GateOpen);
  else VornPark.me.gate.checkTicketLobbyTime();
}

const home = (index: number) => VornPark.me.getBuilding(index) as Habitat;
const pending = ({ randomEvents }: RandomEventMgr) => randomEvents.map(({ id }) => id);

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
});

afterEach(() => vi.restoreAllMocks());

describe('what happens by chance', () => {
  it('comes once the gate is open, out of sight, one at a time', () => {
    const events = visit();
    vi.spyOn(VornPark.me, 'curBuildingIndex', 'get').mockReturnValue(1);
    events.start();
    pass(9);
    expect(pending(events)).toEqual([]);
    pass(30);
    // The player stands at 1, which leaves 2 and 3; floor(0.1 * 2) is 0, so the child is lost at
    // 2.
    expect([pending(events), events.cryCustomerInfo?.habitatID]).toEqual([[1], 2]);
    events.saveCryCustomer();
    expect([pending(events), events.todaySolveTimes, events.cryCustomerInfo]).toEqual([[], 1, null]);
    // Cooling takes 20 + 1 seconds and the interval at least 10 more, so the next child is due
    // after 31: not yet at 19, but there at 34.
    pass(19);
    expect(pending(events)).toEqual([]);
    pass(15);
    expect(pending(events)).toEqual([1]);
  });

  it('is to be seen also on a page that was left long ago', () => {
    const store = { type: BuildingType.store, level: 1 };
    const events = visit({}, { buildings: [...homesOf(1, 2, 3, 4, 5), store, ...homesOf(6, 7, 8, 9, 10)] });
    const showCryingChild = vi.fn();
    randomEventSlot.fill({ cryingChild: () => events.cryCustomerInfo, showCryingChild, placeCryingChild: () => {} });
    VornPark.me.locateBuilding(1);
    VornPark.me.locateBuilding(11);
    // Habitat 1 has its vorns but is not projected, so nothing can be shown there when the child
    // gets lost.
    expect([home(1).vornNum, home(1).hasProjected]).toEqual([2, false]);
    events.start();
    pass(30);
    expect(events.cryCustomerInfo?.habitatID).toBe(1);
    VornPark.me.locateBuilding(1);
    expect(showCryingChild).toHaveBeenCalledOnce();
  });

  // Closing drops the planned draw and each opening plans a new one. A timer left over from an
  // earlier opening would show up here.
  it('comes no second time when the gate closes and opens on the way', () => {
    const events = visit({}, { next: stray });
    events.start();
    pass(5);
    setGate(false);
    pass(20);
    expect(pending(events)).toEqual([]);
    setGate(true);
    pass(5);
    setGate(false);
    setGate(true);
    pass(60);
    expect(pending(events)).toEqual([2]);
    // 0.9 picks the last of the list: the vorn leaves 3, and of the remaining habitats 2 is the
    // last. Home hides it, and the other one shows a fake.
    expect([1, 2, 3].map((i) => [home(i).hideVornList.length, home(i).fakeVornList.length])).toEqual([
      [0, 0],
      [0, 1],
      [1, 0],
    ]);
  });

  it('waits for the park to grow, and ends with the day’s last one', () => {
    const young = visit({}, { parkLevel: 1 });
    young.start();
    pass(60);
    // Below the required level the opening is not marked as started, so a later level-up can still
    // begin the events.
    expect(pending(young)).toEqual([]);
    const events = visit();
    events.todaySolveTimes = Cfg.CustomerCfg.rdmEventSolveTimes;
    events.start();
    pass(60);
    expect(pending(events)).toEqual([]);
  });

  it('lets a stray vorn go home from where it is, and from nowhere else', () => {
    const strayed = { originHabitat: 1, targetHabitat: 2, vornID: vorn(1) };
    const events = visit({ [GameDataKey.ErrorVornInfo]: strayed });
    expect([pending(events), home(1).hideVornList.length, home(2).fakeVornList.length]).toEqual([[2], 1, 1]);
    expect([events.saveErrorVorn(vorn(1), 3), events.saveErrorVorn(vorn(2), 2)]).toEqual([false, false]);
    // The second try fails because the first has cleared the saved vorn; that keeps one vorn from
    // counting as two solved events.
    expect([events.saveErrorVorn(vorn(1), 2), events.saveErrorVorn(vorn(1), 2)]).toEqual([true, false]);
    expect([pending(events), home(1).hideVornList.length, home(2).fakeVornList.length]).toEqual([[], 0, 0]);
    expect(events.todaySolveTimes).toBe(1);
  });

  // A stray needs both its habitats. Here the origin still stands, but the target is none, and so
  // the whole event is dropped.
  it('forgets what has happened at a place that is no habitat any more', () => {
    const events = visit({
      [GameDataKey.ErrorVornInfo]: { originHabitat: 1, targetHabitat: 0, vornID: vorn(1) },
      [GameDataKey.CryCustomerInfo]: { habitatID: 99 },
    });
    expect([pending(events), events.vornErrorInfo, events.cryCustomerInfo]).toEqual([[], null, null]);
  });

  it.each([
    ['in time', 30, 0],
    ['too late, at the first opening', -30, 1],
  ])('ends what wants to be shared %s', (_, left, solved) => {
    const events = visit({ [GameDataKey.UrgentShareInfo]: { deadTime: TimeUtil.nowTime + left } });
    // Restoring shows the share even when its time is over; the deadline is first looked at when
    // the events start.
    expect(pending(events)).toEqual([3]);
    events.start();
    expect(events.todaySolveTimes).toBe(solved);
    pass(31);
    expect([events.todaySolveTimes, events.urgentShareInfo]).toEqual([1, null]);
  });
});

describe('guests with gifts', () => {
  /** Somebody who leaves when the test wants it. */
  function welcome(create: 'createEventCustomer' | 'createItemCustomer') {
    const guests: Npc[] = [];
    // Call this after `visit`, whose spies answer null and would otherwise win.
    const spy = vi.spyOn(CustomerHolder.me, create).mockImplementation(() => {
      // A guest line only listens for the guest's `Destroy`, so a plain dispatcher will do.
      const npc = new EventDispatcher() as Npc;
      guests.push(npc);
      return { npc } as Customer;
    });
    return { spy, guests, leave: () => guests.at(-1)!.event(Npc.Event.Destroy) };
  }

  it('come one after another, also over a closed gate, until the day’s diamonds are gone', () => {
    const events = visit();
    const { guests, leave } = welcome('createEventCustomer');
    events.start();
    pass(6);
    setGate(false);
    setGate(true);
    pass(20);
    // Reopening plans nobody while the first guest is still here.
    expect(guests).toHaveLength(1);
    leave();
    pass(6);
    expect(guests).toHaveLength(2);
    leave();
    // The third guest is already planned when `leave` returns. The limit is checked again when the
    // time is up, and so nobody comes.
    events.todayDiamondGetTime = Cfg.CustomerCfg.diamondCustomerGetTimes;
    pass(20);
    expect(guests).toHaveLength(2);
  });

  it('bring what the player can use, as often as the day allows', () => {
    const events = visit();
    const { spy, leave } = welcome('createItemCustomer');
    events.start();
    pass(6);
    leave();
    pass(6);
    // The turn passes to entry 1, but that one depends on `explore`, which is closed, so the
    // search wraps round to 0.
    expect(spy.mock.calls.map(([entry]) => entry?.index)).toEqual([0, 0]);
    // Now no entry is left to plan, and the line falls idle. Opening the function alone does not
    // wake it; `start` does.
    events.todayItemGetTimes = { 0: Cfg.CustomerCfg.itemCustomerCfgs[0].itemCustomerGetTimes };
    leave();
    pass(20);
    expect(spy).toHaveBeenCalledTimes(2);
    functionSlot.fill({ isFuncOpen: () => true });
    events.start();
    pass(6);
    expect(spy.mock.lastCall?.[0]?.index).toBe(1);
  });
});

describe('the reward', () => {
  const reward = { id: ItemBag.DiamondId, num: 7 };
  const { Tell, Promote, Claim, Share } = EventRewardType;
  /** Runs when the video or the share has ended. */
  let end: (success: boolean) => void;

  function show(type: EventRewardType) {
    visit();
    vi.spyOn(FreePromote.me, 'execute').mockImplementation(
      () =>
        new Promise5T3((resolve) => {
          // Each press sets `end` anew, so it belongs to the latest video or share.
          end = (success) => {
            const result = success ? FreePromoteResult.Success : FreePromoteResult.Cancel;
            resolve(result, FreePromoteWay.Adv, undefined);
          };
        }),
    );
    vi.spyOn(ShareUtil, 'share').mockImplementation((_1, _2, caller, callback) => {
      end = (success) => callback!.call(caller, success, {});
    });
    const done = vi.fn();
    RandomEventRewardDlg.Show(reward, done, type, '标题', '内容');
    return { dlg: DlgMgr.getDlg(RandomEventRewardDlg)!, done };
  }

  it.each([
    ['told only', Tell, 'knowButton', false],
    ['turned down', Promote, 'sys_closeButton', false],
    ['earned before', Claim, 'getBtn', true],
  ])('%s: closing pays as it should', (_, type, button, isPaid) => {
    const { dlg, done } = show(type);
    expect(read(dlg, 'title', 'desc', 'diamondNumText', button)).toEqual(['标题', '内容', 'X7', expect.any(String)]);
    find(dlg, button).event('click');
    pass(1);
    expect([done.mock.calls, openScreens()]).toEqual([[[isPaid]], isPaid ? 'GeneralRewardDlg' : '']);
    pass(9);
    expect(ItemBag.me.getItemNum(ItemBag.DiamondId)).toBe(isPaid ? 7 : 0);
  });

  it.each([
    ['a video', Promote, 'videoBtn'],
    ['a share', Share, 'shareBtn'],
  ])('is paid for %s, also when the window has gone meanwhile', (_, type, button) => {
    const { dlg, done } = show(type);
    const press = find(dlg, button);
    press.event('click');
    expect(press.enabled).toBe(false);
    end(false);
    // A failed try gives the button back and tells the caller nothing, for the window is still
    // open.
    expect([press.enabled, done.mock.calls]).toEqual([true, []]);
    press.event('click');
    dlg.Close();
    pass(1);
    end(true);
    // Closing answers false at once. The press had kept the callback, so the late success still
    // pays and answers true.
    expect([done.mock.calls, openScreens()]).toEqual([[[false], [true]], 'GeneralRewardDlg']);
  });
});
