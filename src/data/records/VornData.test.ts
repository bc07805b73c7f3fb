/*
 * Checks the vorn record through the hub, as the game uses it: a player is logged in from saved
 * data, the record is told to add, move or merge vorns, and its events, the remaining units and
 * the stored data are compared. Before each test a player is set up who owns an empty habitat of
 * the first species, and tests that need another start log in again. Listeners have to be attached
 * after that login and before the action. Results are read straight after the call without
 * waiting, so the tests also hold the record to doing its work inside the call.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { EventDispatcher } from '../../foundation/EventDispatcher';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { logIn, openPark, savedPlayer } from '../fixture';
import { drawVorns } from '../items/drawVorns';
import { parkTargetSlot } from '../services';
import { TableServer } from '../tables/TableServer';
import { ParkData } from './ParkData';
import { RpcServer } from './RpcServer';
import { type EventQueue, VornData } from './VornData';
import { VornWhere } from './VornSpeci';

const { Box, Habitat, Nest } = VornWhere;
/** Three levels of the first species, and the first of the second. */
const [low, middle, high, other] = [10011, 10012, 10013, 10021];

/** Keeps the events of a merge until the test wants them. */
class Waiting implements EventQueue {
  /**
   * Set by the merge itself before it pushes its first event, so it stays undefined when a merge
   * is refused.
   */
  thisObj!: EventDispatcher;
  readonly events: [string, unknown[]][] = [];
  pushEvents(name: string, args: unknown[]): void {
    this.events.push([name, args]);
  }
}

/** All that the record and the park tell, in order; storing is left out. */
function listen(): [string, ...unknown[]][] {
  const heard: [string, ...unknown[]][] = [];
  // Both records write into one array, so the order between vorn events and park events can be
  // checked too.
  for (const name of Object.values(VornData.Event)) {
    RpcServer.vornData.on(name, null, (...args) => heard.push([name, ...args]));
  }
  RpcServer.parkData.on(ParkData.Event.BuildingUnlocked, null, (index) =>
    heard.push([ParkData.Event.BuildingUnlocked, index]),
  );
  return heard;
}

/** "Habitat of 1: 2 of 10011" and so on, without the species. */
function whereabouts(): [id: number, num: number, where: number][] {
  // Zero for place and type leaves nothing out. The units come in the order of the species' own
  // list: an entry that runs empty disappears, and a new one goes to the end.
  const units: [number, number, number][] = [];
  RpcServer.vornData.traverseVorn(0, 0, ({ id, num, where }) => void units.push([id, num, where]));
  return units;
}

/** Owns these vorns from the start. */
function start(...vorns: [id: number, num: number, where: number][]): void {
  const units = vorns.map(([id, num, where]) => ({ id, num, where }));
  // The habitat is the second building, so its index is 1, the number that the record finds for
  // the species on login. The open egg box lets newcomers go on to habitat and nest.
  logIn({
    _SSDScene: {
      Building: [
        { type: 1, level: 1 },
        { type: 2, level: 1, vorn: { type: 1, vorns: units } },
      ],
    },
    _SSDBag: { VornTypeUnlock: [{ tp: 1, unlock: true }] },
  });
  openPark(3);
}

beforeEach(() => start());
// Spies on the console and the notifier would otherwise count calls of later tests.
afterEach(() => vi.restoreAllMocks());

describe('new vorns', () => {
  it('of a new species wait in its egg box, and bring a habitat', () => {
    logIn();
    openPark();
    const heard = listen();
    const arrived = vi.fn(() => heard.push(['camera']));
    RpcServer.vornData.addVorn(low, 2, arrived);
    // A new species gets its habitat first, then the camera callback runs, and only then is the
    // arrival told. The trailing 1 is the reason, `AddRvm`.
    expect(heard).toEqual([
      ['unlock_vorn_speci', 1, low],
      ['building_unlocked', 1],
      ['camera'],
      ['vorn_num_changed', 1, low, 2, Box, 1],
    ]);
    const [, habitat] = RpcServer.parkData.buildingDatas;
    // The `building` inside the entry is the entry's own index in the list.
    expect(habitat).toEqual({
      type: 2,
      level: 1,
      vorn: { building: 1, type: 1, vorns: [{ id: low, num: 2, where: Box }] },
    });
    expect(savedPlayer()._SSDScene).toEqual({ Building: RpcServer.parkData.buildingDatas });
  });

  it('of a known species fill the habitat first, then the nest', () => {
    start([middle, 2, Habitat]);
    const heard = listen();
    RpcServer.vornData.addVorn(low, 3, () => heard.push(['camera']));
    // The camera comes first here, since the habitat was there before. Beside the two already
    // inside there is room for one of the three, so two go on to the nest. Only the arrival in the
    // habitat counts as being seen.
    expect(heard).toEqual([
      ['camera'],
      ['vorn_num_changed', 1, low, 1, Habitat, 1],
      ['vorn_num_changed', 1, low, 2, Nest, 1],
      ['new_vorn_exhibit', 1, low],
    ]);
  });

  it.each([
    [99999, 1],
    [low, 0],
  ])('are refused: %i of number %i', (id, num) => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => {});
    const answer = vi.fn();
    RpcServer.vornData.addVorn(id, num).then(answer);
    // The first answer is the operation's own false; it is there without awaiting anything.
    expect(answer.mock.calls[0].slice(0, 2)).toEqual([false, true]);
    expect([log.mock.calls.length, whereabouts()]).toEqual([1, []]);
  });

  it('are drawn only among species that have a habitat, or the first of all comes', () => {
    const choices = [
      { type: 1, w: 1 },
      { type: 2, w: 1000 },
    ];
    // The second species weighs a thousand times more, but has no habitat, so it can't be drawn.
    // When it is the sole choice, the very first vorn comes instead.
    expect(drawVorns(3, choices)).toEqual([low, low, low]);
    expect(drawVorns(1, choices.slice(1))).toEqual([10011]);
  });
});

describe('transferVorn', () => {
  // A number of 0 moves all that are there. More than are held, the same place twice, or a place
  // without such a vorn is refused, and then nothing changes.
  it.each<[num: number, from: number, to: number, done: boolean, left: [number, number, number][]]>([
    [
      1,
      Nest,
      Habitat,
      true,
      [
        [low, 1, Nest],
        [low, 1, Habitat],
      ],
    ],
    [0, Nest, Habitat, true, [[low, 2, Habitat]]],
    [3, Nest, Habitat, false, [[low, 2, Nest]]],
    [1, Nest, Nest, false, [[low, 2, Nest]]],
    [1, Habitat, Nest, false, [[low, 2, Nest]]],
  ])('moves %i from %i to %i: %s', (num, from, to, done, left) => {
    start([low, 2, Nest]);
    expect(RpcServer.vornData.transferVorn(low, num, from, to)).toBe(done);
    expect(whereabouts()).toEqual(left);
  });
});

describe('mergeVorn', () => {
  // In the third case two of 10012 leave the nest and become 10013; the lowest in the habitat,
  // 10011, is less, so one of it goes to the nest to make room. In the fourth the new 10012 meets
  // only 10012, which isn't lower, so it stays in the nest.
  it.each<[string, [number, number, number][], [number, number, number][]]>([
    [
      'two of the habitat; the highest of the nest moves in',
      [
        [low, 2, Habitat],
        [low, 1, Nest],
        [middle, 1, Nest],
      ],
      [
        [low, 1, Nest],
        [middle, 2, Habitat],
      ],
    ],
    [
      'one here, one there',
      [
        [low, 1, Habitat],
        [low, 1, Nest],
        [high, 1, Nest],
      ],
      [
        [high, 1, Nest],
        [middle, 1, Habitat],
      ],
    ],
    [
      'two of the nest, in the place of somebody lower',
      [
        [middle, 2, Nest],
        [low, 2, Habitat],
      ],
      [
        [low, 1, Habitat],
        [low, 1, Nest],
        [high, 1, Habitat],
      ],
    ],
    [
      'two of the nest, while all in the habitat are as high',
      [
        [low, 2, Nest],
        [middle, 2, Habitat],
      ],
      [
        [middle, 2, Habitat],
        [middle, 1, Nest],
      ],
    ],
  ])('%s', (_, before, after) => {
    start(...before);
    // Merges the first entry that holds two; where there is none, the pair is split between places
    // and the first entry names it.
    const merged = before.find(([, num]) => num === 2) ?? before[0];
    RpcServer.vornData.mergeVorn(merged[0], new Waiting());
    expect(whereabouts()).toEqual(after);
  });

  it('tells of the merge when its owner wants, but of who moves at once', () => {
    start([low, 2, Habitat], [high, 1, Nest]);
    const [heard, queue] = [listen(), new Waiting()];
    RpcServer.vornData.mergeVorn(low, queue);
    // The merge frees a place in the habitat, and the move into it is an ordinary transfer, with
    // reason 3, that doesn't pass through the queue.
    expect(heard).toEqual([
      ['vorn_num_changed', 1, high, -1, Nest, 3],
      ['vorn_num_changed', 1, high, 1, Habitat, 3],
      ['vorn_transfer', 1, high, 1, Nest, Habitat],
      ['new_vorn_exhibit', 1, high],
    ]);
    expect(queue.thisObj).toBe(RpcServer.vornData);
    // The two used up are told one by one, since each may come from a different place.
    expect(queue.events).toEqual([
      ['vorn_num_changed', [1, low, -1, Habitat, 2]],
      ['vorn_num_changed', [1, low, -1, Habitat, 2]],
      ['vorn_num_changed', [1, middle, 1, Habitat, 2]],
      ['vorn_merged', [1, middle, low]],
      ['new_vorn_exhibit', [1, middle]],
    ]);
    // Both are stored as seen already, although the event for the merged one still waits.
    expect(savedPlayer()._SSDBag).toMatchObject({ Exhibit: { [middle]: true, [high]: true } });
  });

  it('needs two', () => {
    start([low, 1, Habitat]);
    const queue = new Waiting();
    RpcServer.vornData.mergeVorn(low, queue);
    // The refusal comes before anything is taken away or queued.
    expect([queue.events, whereabouts()]).toEqual([[], [[low, 1, Habitat]]]);
  });
});

it('answers who is where', () => {
  start([low, 2, Habitat], [middle, 1, Habitat], [high, 2, Nest]);
  const { vornData } = RpcServer;
  expect(vornData.getVornNum()).toBe(5);
  // Places are flags and can be combined: 2 + 1 in the habitat make 3, and the nest's 2 bring it
  // to 5.
  expect([
    vornData.getVornNum(Habitat),
    vornData.getVornNum(Habitat | Nest, 1),
    vornData.getVornNum(0, 0, high),
  ]).toEqual([3, 5, 2]);
  expect([vornData.getVornMaxLevelBySpeci(1, Habitat), vornData.getVornIDOfMaxLevelInSpeci(1)]).toEqual([2, high]);
  // Two at one place are enough for the list, so the pair in the nest is in it; `canMerge` counts
  // the habitat alone, where there is no 10013.
  expect([vornData.findCanMergeVorn(), vornData.canMerge(low), vornData.canMerge(high)]).toEqual([
    [low, high],
    true,
    false,
  ]);
  expect([vornData.getOwnIdsInHabitat(), vornData.getVornSpeciNum(Box)]).toEqual([[low, middle], 0]);
  expect([vornData.getBuildingIndex(1), vornData.getBuildingIndex(2), vornData.getVornTypeByBuilding(1)]).toEqual([
    1, -1, 1,
  ]);
});

it('walks on while vorns come and go', () => {
  start([low, 1, Habitat], [middle, 1, Habitat], [high, 1, Habitat]);
  const { vornData } = RpcServer;
  const met: number[] = [];
  vornData.traverseVorn(Habitat, 1, ({ id }) => {
    met.push(id);
    // Takes the visited entry out of the list being walked and adds one for the nest. Each vorn
    // must still be met once, with none skipped.
    vornData.transferVorn(id, 1, Habitat, Nest);
    // A new species also changes the list of species in the middle of the walk.
    if (id === middle) vornData.addVorn(other, 1);
  });
  expect(met).toEqual([low, middle, high]);
});

describe('what comes with the vorns', () => {
  it('counts fossils by message, never below none', () => {
    const refresh = vi.spyOn(NotifyMgr.me, 'invalidNode');
    const add = (id: number, num: number) => RpcServer.me!.syncMsg('Bag', 'addFossilNum', { id, num });
    for (const [id, num] of [
      [5, 1],
      [5, -3],
      [6, -1],
      [7, 2],
    ])
      add(id, num);
    expect(RpcServer.vornData.getFossilNum(7)).toBe(2);
    // Fossil 5 goes from 1 to 0, not to -2, and keeps its entry; taking from 6, which has none,
    // makes no entry.
    expect(savedPlayer()._SSDBag).toMatchObject({
      Fossils: [
        { id: 5, num: 0 },
        { id: 7, num: 2 },
      ],
    });
    // The notifier is told all four times, even when the count didn't change.
    expect(refresh.mock.calls).toEqual(Array(4).fill([NotifyNodeID.fossilGeted]));
  });

  it('keeps one entry for each collectible and egg box, and tells each change', () => {
    logIn();
    const { vornData } = RpcServer;
    const heard = listen();
    // Asks for the state from within the event: the box must already read as open when listeners
    // hear of it.
    vornData.on(VornData.Event.HabitatUnlock, null, (type) => heard.push(['open', vornData.getVornTypeUnlock(type)]));
    vornData.setCollectionLevel(401, 1);
    vornData.setCollectionLevel(401, 2);
    vornData.setVornTypeUnlock(2, true);
    expect(heard).toEqual([
      ['CollectChange', 401, 1],
      ['CollectChange', 401, 2],
      ['HabitatUnlock', 2],
      ['open', true],
    ]);
    expect([vornData.getCollectionLevel(401), vornData.getVornTypeUnlock(3)]).toEqual([2, false]);
    expect(savedPlayer()._SSDBag).toEqual({
      Collection: [{ id: 401, level: 2 }],
      VornTypeUnlock: [{ tp: 2, unlock: true }],
    });
  });

  it('knows where fossils of a vorn lie, and whose lie in the open levels', () => {
    const { digLevelDic } = TableServer.digLevelTable;
    const [first, second] = digLevelDic.values();
    const { vornData } = RpcServer;
    // Picks a vorn that the first level lacks, so the search has to pass on to the second.
    expect(vornData.findDigLevelByVornId(second.existVorn.find((id) => !first.existVorn.includes(id))!)).toBe(2);
    expect(vornData.findDigLevelByVornId(1)).toBeUndefined();
    // One below what the second level needs, so the open levels end after the first.
    parkTargetSlot.fill({ parkLevel: () => second.unlockLv - 1 });
    expect(vornData.getAllUnlockCfg().map(({ id }) => id)).toEqual(first.existVorn);
  });
});
