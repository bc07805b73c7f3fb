/*
 * Checks that saved players survive the way out and back, whole or damaged. `play` drives the
 * records through a short day, `state` takes a picture of what they answer, and a log-in with the
 * saved player must give the same picture again. Some tests hand in saves with chosen faults and
 * look at what was kept, capped or set aside. The last one lets fast-check put random values into
 * a good save, and then asks for the same round trip. `state` and `play` look the records up in
 * RpcServer at each call, so they work on the player who is logged in at that moment.
 */
import fc from 'fast-check';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Cfg } from '../../foundation/Cfg';
import { frameClock } from '../../foundation/FrameClock';
import { inKey } from '../../foundation/storageKeys';
import { deepClone } from '../../foundation/values';
import { Platform } from '../../platform/Platform';
import { logIn, openPark, savedPlayer } from '../fixture';
import { ItemBag } from '../items/ItemBag';
import { Player } from '../player/Player';
import { digDrawsSlot } from '../services';
import { TableServer } from '../tables/TableServer';
import { RpcServer } from './RpcServer';
import { VornWhere } from './VornSpeci';

/**
 * Two vorns of the lower id merge into one of the middle id; `play` relies on this pair.
 */
const [low, middle] = [10011, 10012];

/** Everything that a player could tell of the records. */
function state() {
  // The answers are cloned at the end because some may be live objects; without that, a later
  // log-in or change could alter a picture already taken and the comparison would prove nothing.
  const { vornData, digData, parkData, funcData, exploreData, powerData } = RpcServer;
  const units: object[] = [];
  const items: object[] = [];
  ItemBag.me.traverse((item) => items.push(item.serialize()));
  vornData.traverseVorn(0, 0, (unit) => void units.push({ ...unit }));
  return deepClone({
    units,
    items,
    player: [Player.popular, powerData.curPower, powerData.recoverRemainTime, powerData.powerBuyCountToday],
    bought: [parkData.getShopBuyCount(3), parkData.habitatUpgradeTimesToday, ItemBag.me.cionBuyTimesToday],
    buildings: parkData.buildingDatas,
    habitats: [1, 2, 3].map((type) => [vornData.getBuildingIndex(type), vornData.getVornTypeUnlock(type)]),
    mergeable: [vornData.findCanMergeVorn(), vornData.getOwnIdsInHabitat()],
    fossils: TableServer.vornTable.getVorn(low)!.parts.map(({ id }) => vornData.getFossilNum(id)),
    counts: [vornData.mergeCount, digData.allDigCount, digData.dayDigCount, exploreData.exploreCount],
    prices: [1, 2, 3].map((level) => digData.getStageNextCost(level)),
    pools: [digData.gotFragments1, digData.gotFragments2, digData.gotFragments3, digData.digCompensation],
    inset: digData.getVornFossilPosIsInset(low, 1, '0-1'),
    open: funcData.isFuncOpen('battle'),
    explorers: [exploreData.myExplorers, exploreData.getExploringTeamIds(), exploreData.restTeamNum],
  });
}

/** A day in short: digs, fossils, two vorns revived from them, merged and moved; functions open, explorers leave. */
function play(): void {
  // Fixed draws take chance out of the day. The random test needs this, since fast-check can only
  // repeat and shrink a failing case that runs the same way each time.
  digDrawsSlot.fill({
    randomFossilByScene: () => [20011],
    randomCollects: () => [],
    randomLimitItem: () => null,
    randomFakeNum: () => 0,
    randomItem: () => ({ money: 0, diamond: 0, hireTicket: 0, other: [] }),
    getFragment: () => ({ 1: [{ id: 20011, num: 1 }] }),
  });
  const hub = RpcServer.me!;
  const { vornData, digData, parkData, funcData, exploreData, powerData } = RpcServer;
  const skeleton = TableServer.vornTable.getVorn(low)!.parts;
  for (let dig = 0; dig < 4; dig += 1) {
    digData.askDig(1).then(({ fossil }: { fossil: number[] }) => digData.digReward(fossil, []));
    hub.syncMsg('Dig', 'digCount', 1);
  }
  // Each round adds one fossil more of each part than it takes away again, so some are left over
  // and the fossil counts in `state` have something to compare.
  for (let vorn = 0; vorn < 5; vorn += 1) {
    for (const { id, num } of skeleton) hub.syncMsg('Bag', 'addFossilNum', { id, num: num + 1 });
    for (const { id, num } of skeleton) hub.syncMsg('Bag', 'addFossilNum', { id, num: -num });
    vornData.addVorn(low, 1);
  }
  hub.syncMsg('Dig', 'fossilPosInset', { vorn: low, fossil: 1, pos: '0-1', inset: true });
  vornData.setVornTypeUnlock(1, true);
  // Of the five vorns three go to the habitat, and the number 0 moves all that are left, two, to
  // the nest. The merge then takes one from each place, which leaves 2 and 1 beside one of the
  // middle id.
  vornData.transferVorn(low, 3, VornWhere.Box, VornWhere.Habitat);
  vornData.transferVorn(low, 0, VornWhere.Box, VornWhere.Nest);
  vornData.mergeVorn(low, { thisObj: vornData, pushEvents: () => {} });
  vornData.mergeCount += 1;
  // This species has not been unlocked, so its two vorns stay in the box and that place is covered
  // as well.
  vornData.addVorn(10021, 2);
  vornData.setCollectionLevel(401, 2);
  funcData._internal_unlockFunc('battle');
  powerData.usePower(3);
  powerData.powerBuyCountToday += 1;
  // Income is put there first so that the next call has something to collect.
  parkData.ticketLobby.income = 40;
  parkData.getTicketLobbyMoney();
  // As the screens do, not beyond the top.
  if (parkData.getBuildingLevel(1) < Cfg.Tables.habitat.length - 1) parkData.levelupBuilding(1);
  parkData.addShopBuyCount(3, 1);
  parkData.habitatUpgradeTimesToday += 1;
  for (const [id, num] of [
    [1, 500],
    [2, -3],
    [401, 2],
  ]) {
    ItemBag.me.addItem(id, num);
  }
  ItemBag.me.cionBuyTimesToday += 1;
  exploreData.setExplorer({ id: 1, time: 5, quality: 2, buffId: 1 });
  exploreData.setExploreTeamUnlocked(1);
  exploreData.setExploreTeam({ id: 1, members: [1], startTime: 0, endTime: 9, rwdGeted: false, level: 1, rwds: [] });
}

// The spy is itself a function, and Vitest would call it as a cleanup if the hook returned it;
// `void` prevents that. The mock also lets the first test ask whether any error was written.
beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}));

afterEach(() => vi.restoreAllMocks());

it('a player comes back as he left', () => {
  logIn();
  openPark();
  play();
  const left = state();
  // Without these fixed units, two equally empty pictures would pass as well. `toMatchObject`
  // wants the list in this order and length.
  expect(left).toMatchObject({
    units: [
      { id: low, num: 2, where: VornWhere.Habitat },
      { id: low, num: 1, where: VornWhere.Nest },
      { id: middle, num: 1, where: VornWhere.Habitat },
      { id: 10021, num: 2, where: VornWhere.Box },
    ],
  });
  logIn(savedPlayer());
  expect(state()).toEqual(left);
  // What the game has saved by itself must be readable without a single complaint.
  expect(console.error).not.toHaveBeenCalled();
});

// Four habits of the forms meet here. The text '3' is read as 3, the unknown field `Later` stays,
// an unreadable species number is told by its vorns (10031 gives type 3), and a place of 7 is
// refused because a unit lies at exactly one of 1, 2 or 4.
it('what can be read is kept, the rest lies aside', () => {
  logIn({
    _SSDBag: { Fossils: [{ id: 5, num: '3' }, 'x', { id: 6 }], Collection: 7, MergeCount: -4, Later: { a: 1 } },
    _SSDDig: 'gone',
    _SSDScene: {
      Building: [
        { type: 1, level: 999 },
        { type: 99 },
        {
          type: 2,
          vorn: {
            type: 1,
            vorns: [
              { id: low, num: 2, where: 2 },
              { id: 10021, num: 1, where: 2 },
              { id: low, num: 1, where: 7 },
            ],
          },
        },
        { type: 2, vorn: { type: '?', vorns: [{ id: 10031, num: 1, where: 2 }] } },
      ],
    },
  });
  const { vornData, parkData } = RpcServer;
  expect([vornData.getFossilNum(5), vornData.getCollectionLevel(1), vornData.mergeCount]).toEqual([3, 0, 0]);
  expect(vornData.getValue('Later')).toEqual({ a: 1 });
  // Two of the first species and one of the third remain; the vorn of a foreign species and the
  // one at place 7 are not counted.
  expect(vornData.getVornNum()).toBe(3);
  expect([1, 3].map((type) => vornData.getBuildingIndex(type))).toEqual([2, 3]);
  // Level 999 is cut down to the last level of the gate's table. The building of type 99 is built
  // anew with the type that the layout has for its position, at level 1.
  const top = Cfg.TicketLobbyUpdateCfg.update.length;
  expect(parkData.buildingDatas.map(({ type, level }) => [type, level])).toEqual([
    [1, top],
    [2, 1],
    [2, 1],
    [2, 1],
  ]);
  // The keys are whole strings, not paths. The foreign vorn still has index 1 because the unit
  // dropped before it was checked stood behind it; had that one stood in front, the index would
  // have moved.
  expect(Platform.inst.getLocalStorage('__damaged_SSDScene')).toMatchObject({
    '_SSDScene.Building[1]': { type: 99 },
    '_SSDScene.Building[2].vorn.vorns[1]': { id: 10021, num: 1, where: 2 },
  });
});

// Team 2 is lost through its level 999, so explorer 2 must come back without a team, or he would
// be away for ever. Explorer 4 is dropped for his own unreadable buff, and -1 stays as it is.
it('nobody stays away with an expedition that can’t be read', () => {
  const explorer = (id: number, teamID: number) => ({ id, time: 0, quality: 1, buffId: 1, teamID });
  const team = (id: number, level: number) => ({ id, members: [id], startTime: 0, endTime: 9, level, rwds: [] });
  logIn({
    _SSDExplore: {
      MyExplorer: { 1: explorer(1, 1), 2: explorer(2, 2), 3: explorer(3, -1), 4: { ...explorer(4, -1), buffId: 999 } },
      ExploreTeam: { 1: team(1, 1), 2: team(2, 999) },
    },
  });
  const { exploreData } = RpcServer;
  expect(exploreData.getExploringTeamIds()).toEqual([1]);
  expect(exploreData.myExplorers.map(({ id, teamID }) => [id, teamID])).toEqual([
    [1, 1],
    [2, undefined],
    [3, -1],
  ]);
});

it('a species that could not be read has a home again when it is won anew', () => {
  logIn();
  openPark();
  const firsts = TableServer.vornTable.sortedVornTypes.map((type) => TableServer.vornTable.getVornsByType(type)![0]);
  // Each species gets a vorn first, so the others already have their homes when the third one
  // loses its entry.
  for (const { id } of firsts) RpcServer.vornData.addVorn(id, 1);
  const player = savedPlayer();
  const home = RpcServer.vornData.getBuildingIndex(firsts[2].type);
  // Only the inhabitant is unreadable here. The habitat keeps its type and its level 7, which the
  // last line checks after one more round trip.
  (player._SSDScene as { Building: object[] }).Building[home] = { type: 2, level: 7, vorn: 'gone' };
  logIn(player);
  openPark();
  RpcServer.vornData.addVorn(firsts[2].id, 1);
  expect(RpcServer.vornData.getBuildingIndex(firsts[2].type)).toBe(home);
  logIn(savedPlayer());
  expect(RpcServer.vornData.getVornNum(0, firsts[2].type)).toBe(1);
  expect(RpcServer.parkData.getBuildingLevel(home)).toBe(7);
});

/** Puts the value somewhere into the record: the numbers choose the way down. */
function damage(node: unknown, way: number[], value: unknown): unknown {
  // Each number picks a key by its remainder: 20 among six keys gives index 2, the third. The way
  // ends early at a plain value or an empty object, which is then replaced. Nodes along the way
  // are copied, so the record passed in stays unchanged.
  if (!way.length || node === null || typeof node !== 'object') return value;
  const keys = Object.keys(node);
  if (!keys.length) return value;
  const copy = (Array.isArray(node) ? [...node] : { ...node }) as Record<string, unknown>;
  const key = keys[way[0] % keys.length];
  copy[key] = damage(copy[key], way.slice(1), value);
  return copy;
}

it('the game starts with whatever it is given, and can be played', () => {
  logIn();
  openPark();
  play();
  const good = savedPlayer();
  // A park of a newer version is refused.
  const records = Object.keys(good).filter((key) => key !== inKey.Version);
  // An empty way replaces a whole record; the longest goes six steps down.
  const wound = fc.tuple(fc.constantFrom(...records), fc.array(fc.nat(20), { maxLength: 6 }), fc.jsonValue());
  fc.assert(
    fc.property(fc.array(wound, { minLength: 1, maxLength: 5 }), (wounds) => {
      // Each run starts from its own copy of the good save, so wounds don't add up from run to
      // run.
      const player = deepClone(good);
      for (const [record, way, value] of wounds) player[record] = damage(player[record], way, value);
      logIn(JSON.parse(JSON.stringify(player)));
      openPark();
      play();
      // The picture is taken after the damaged log-in, not compared with the unhurt player: what
      // couldn't be read may be gone, but a second round trip must lose nothing more.
      const left = state();
      logIn(savedPlayer());
      expect(state()).toEqual(left);
      // The clock moves on after the comparison, so an exception thrown in a later frame fails the
      // run too.
      frameClock.step(100);
    }),
    { numRuns: 100 },
  );
}, 300_000);
