import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { savedPlayer } from '../data/fixture';
import { Player } from '../data/player/Player';
import { RpcServer } from '../data/records/RpcServer';
import { VornData } from '../data/records/VornData';
import { VornWhere } from '../data/records/VornSpeci';
import { TableServer } from '../data/tables/TableServer';
import { Cfg } from '../foundation/Cfg';
import { openPark } from '../park/fixture';
import { redPacketSlot } from '../park/home/services';
import { VornPark } from '../park/VornPark';
import { VornChooseMgr } from './VornChooseMgr';
import { VornPuzzleMgr } from './VornPuzzleMgr';

const [first, second] = [10011, 10021];
const bones = (vorn: number) => TableServer.vornTable.getVorn(vorn)!.parts;
const owned = (vorn: number) => RpcServer.vornData.getVornNum(VornWhere.All, 0, vorn);

/** The game starts for a player with this role data. */
function start(role: Record<string, unknown> = {}): void {
  openPark(role);
  VornChooseMgr.me.setVornLightenData();
}

/** Sets the fossils in as the puzzle does, each for one that the player holds; stops before the last ones. */
function inset(vorn: number, missing = 0): void {
  const slots = bones(vorn).flatMap(({ id, num }, part) =>
    Array.from({ length: num }, (_, i) => ({ id, pos: `${part + 1}-${i + 1}` })),
  );
  for (const { id, pos } of slots.slice(0, slots.length - missing)) {
    RpcServer.vornData.addFossilNum(id, -1);
    VornPuzzleMgr.me.setVornFossilPosIsInset(vorn, id, pos);
  }
}

function giveBones(vorn: number): void {
  for (const { id, num } of bones(vorn)) RpcServer.vornData.addFossilNum(id, num);
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
});

afterEach(() => vi.restoreAllMocks());

it('a vorn can be revived when every bone is there, held or set in', () => {
  start();
  const choose = VornChooseMgr.me;
  const [skull, ...others] = bones(first);
  const answers = () => [choose.canVornAlive(first), choose.haveCanActiveVorn(), choose.findFirstCanAliveVorn()];
  for (const { id, num } of others) RpcServer.vornData.addFossilNum(id, num + 20);
  expect(answers()).toEqual([false, false, -1]);
  RpcServer.vornData.addFossilNum(skull.id, skull.num);
  expect(answers()).toEqual([true, true, first]);
  inset(first, 1);
  expect(answers()).toEqual([true, true, first]);
  const total = bones(first).reduce((sum, { num }) => sum + num, 0);
  expect(VornPuzzleMgr.me.getVornInsetFossilNum(first)).toEqual({ insetNum: total - 1, confAllNum: total });
  expect(VornPuzzleMgr.me.getVornFossilNum(first)).toBe(1);
  expect(choose.canVornAlive(first + 1)).toBe(false);
});

it('counts each place once where two parts of a skeleton are of one kind', () => {
  start();
  const [skull] = bones(first);
  Object.assign(TableServer.vornTable.getVorn(first)!, {
    parts: [
      { id: skull.id, num: 2 },
      { id: skull.id, num: 1 },
    ],
  });
  const puzzle = VornPuzzleMgr.me;
  RpcServer.vornData.addFossilNum(skull.id, 2);
  expect(puzzle.getVornFossilNum(first)).toBe(2);
  for (const pos of ['1-1', '1-2', '2-1']) puzzle.setVornFossilPosIsInset(first, skull.id, pos);
  expect(puzzle.getVornInsetFossilNum(first)).toEqual({ insetNum: 3, confAllNum: 3 });
  puzzle.resetVornInsetData(first);
  expect(puzzle.getVornInsetFossilNum(first)).toEqual({ insetNum: 0, confAllNum: 3 });
});

it('finishes at the next start a revival that was cut off, and only once', () => {
  start();
  giveBones(first);
  giveBones(second);
  inset(first);
  inset(second, 1);
  const slides: unknown[][] = [];
  const counts = [1, 2, 3].map(() => {
    start(savedPlayer());
    const slide = vi.spyOn(VornPark.prototype, 'locateBuilding');
    // Whoever hears of the new vorn may ask who can be revived.
    RpcServer.vornData.on(VornData.Event.VornNum, null, () => VornChooseMgr.me.haveCanActiveVorn());
    VornPuzzleMgr.me;
    slides.push(...slide.mock.calls);
    return [owned(first), owned(second), VornPuzzleMgr.me.getVornInsetFossilNum(first).insetNum];
  });
  expect(counts).toEqual([
    [1, 0, 0],
    [1, 0, 0],
    [1, 0, 0],
  ]);
  expect(bones(first).map(({ id }) => RpcServer.vornData.getFossilNum(id))).toEqual([0, 0, 0]);
  expect(slides).toEqual([[1, false]]);
});

it('revives once what players of old had set in', () => {
  start();
  const old: Record<string, Record<string, boolean>> = {};
  bones(first).forEach(({ id, num }, part) => {
    old[id] = Object.fromEntries(Array.from({ length: num }, (_, i) => [`${part + 1}-${i + 1}`, true]));
  });
  start({ _SSDDig: { FossilPosInset: { [first]: old } } });
  VornPuzzleMgr.me;
  start(savedPlayer());
  VornPuzzleMgr.me;
  expect(owned(first)).toBe(1);
});

it('lists every species with a skeleton', () => {
  start();
  const items = VornChooseMgr.me.chooseItemArray;
  const { sortedVornTypes } = TableServer.vornTable;
  const boneless = Cfg.SpVornCfg.noBoneVornType;
  expect(items.map(({ id }) => TableServer.vornTable.getVornType(id))).toEqual(
    sortedVornTypes.filter((type) => !boneless.includes(type)),
  );
  expect(items.every(({ num }) => num > 0)).toBe(true);
});

it('lights each vorn of the habitats once, with all levels below it', () => {
  start();
  const choose = VornChooseMgr.me;
  const { vornData } = RpcServer;
  vornData.addVorn(first + 2, 1);
  expect([choose.refreshIlluReminder(), choose.maxLevelDic.keys()]).toEqual([false, []]);
  vornData.transferVorn(first + 2, 1, VornWhere.Box, VornWhere.Habitat);
  expect([choose.canLightenIds, choose.maxLevelDic.getValue(1)]).toEqual([[first, first + 1, first + 2], 3]);

  const before = Player.popular;
  choose.lightenVorn(first + 1);
  choose.lightenVorn(first + 1);
  const gain = TableServer.vornTable.getLightenPopular(first + 1);
  expect([choose.getAllLightenPopularity(), Player.popular - before]).toEqual([gain, gain]);
  expect([choose.canLightenIds, choose.vornLightened(first + 1)]).toEqual([[first, first + 2], true]);
  for (const id of [first, first + 2]) choose.lightenVorn(id);
  expect(choose.refreshIlluReminder()).toBe(false);
  redPacketSlot.fill({ open: true, canGetRedPacketIds: [first] });
  expect(choose.refreshIlluReminder()).toBe(true);
});
