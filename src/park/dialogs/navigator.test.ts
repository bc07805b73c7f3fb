import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { BuildingType } from '../../data/kinds';
import type { BuildingData } from '../../data/records/buildings';
import { RpcServer } from '../../data/records/RpcServer';
import { DlgMgr } from '../../ui/DlgMgr';
import { pass } from '../../ui/fixture';
import { guideProgressSlot } from '../services';
import type { VornPark } from '../VornPark';
import { habitat, play, vorn } from './fixture';
import { ParkNavigateDlg } from './ParkNavigateDlg';
import { ParkNavigateMgr } from './ParkNavigateMgr';

const startGuide = vi.fn();

/** As the player gets them; the last ones are holy. */
const species = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 100];

/** The park of a player with so many species; of those in `pairs` there are two young ones. */
function start(count: number, pairs: number[] = [], wealth?: Parameters<typeof play>[1]): VornPark {
  const buildings: BuildingData[] = species
    .slice(0, count)
    .map((type) => habitat(pairs.includes(type) ? { [vorn(type, 2)]: 2 } : { [vorn(type)]: 1 }));
  const store = { type: BuildingType.store, level: 1 };
  if (count >= 5) buildings.splice(5, 0, store);
  if (count >= 10) buildings.splice(11, 0, store);
  return play(buildings, wealth);
}

function open() {
  DlgMgr.fetchDlg(ParkNavigateDlg);
  const list = DlgMgr.getDlg(ParkNavigateDlg)!.GetList('list')!;
  const areas = list.children.map((cell) => cell.asCom!);
  const vorns = areas.map((area) => [1, 2, 3, 4, 5].map((n) => area.getChild(`vorn${n}`)!.asCom!));
  return { list, areas, vorns };
}

const texts = (cells: { visible: boolean; getChild(name: string): { text: string } | null }[]) =>
  cells.filter((cell) => cell.visible).map((cell) => cell.getChild('n2')!.text);

beforeEach(() => {
  ParkNavigateMgr.me.navDlgOpened = false;
  guideProgressSlot.fill({ startGuide });
});
afterEach(() => {
  startGuide.mockClear();
});

it('shows who lives in each part of the park, and what the next part takes', () => {
  start(7);
  RpcServer.vornData.setVornTypeUnlock(7, false);
  const { areas, vorns } = open();
  expect(areas.map((area) => [area.getChild('name')!.text, area.getController('isUnlock')!.page])).toEqual([
    ['大门广场', 1],
    ['沙漠区', 1],
    ['雪原区', 0],
  ]);
  expect(texts(vorns[0])).toEqual(['嫩叶沃恩', '石角沃恩', '短尾沃恩', '长颈沃恩', '甲背沃恩']);
  expect([texts(vorns[1]), texts(vorns[2])]).toEqual([['快爪沃恩', '？'], []]);
  expect(areas[2].getChild('condition')!.text).toBe('解锁条件：拥有10种沃恩');
  expect(startGuide).toHaveBeenCalledTimes(1);
});

it('has only the gate at first, and no guide to a store', () => {
  start(1);
  const { areas } = open();
  expect([areas.length, areas[1].getChild('condition')!.text]).toEqual([2, '解锁条件：拥有5种沃恩']);
  expect(startGuide).not.toHaveBeenCalled();
});

it('leads to a habitat or a store, and closes', () => {
  const park = start(6);
  open().vorns[0][3].event('click');
  expect(park.curBuildingIndex).toBe(4);
  pass(1);
  open().areas[1].getChild('n12')!.event('click');
  expect(park.curBuildingIndex).toBe(6);
  pass(1);
  expect(DlgMgr.getDlg(ParkNavigateDlg)).toBe(null);
});

it.each<[string, Parameters<typeof play>[1], boolean, boolean]>([
  ['below the park level of the merge', { coins: 1e6, parkLevel: 3 }, false, false],
  ['without coins', { coins: 99, parkLevel: 4 }, true, false],
  ['when all is there', { coins: 1e6, parkLevel: 4 }, true, true],
])('points at a merge %s: %o, arrow %s, dot on the button %s', (_, wealth, arrow, dot) => {
  start(7, [2, 7], wealth);
  expect(ParkNavigateMgr.me.refreshReminder()).toBe(dot);
  const { areas, vorns } = open();
  const arrows = vorns.map((cells) => cells.map((cell) => cell.getChild('arrow')!.visible));
  expect(arrows.map((row) => row.indexOf(true))).toEqual(arrow ? [1, 1, -1] : [-1, -1, -1]);
  expect(areas.map((area) => area.getChild('reminder')!.visible)).toEqual([arrow, arrow, false]);
});

it.each([
  [[100], true],
  [[1, 100], false],
])('scrolls to the first merge: of species %j', (pairs, isFar) => {
  start(11, pairs, { parkLevel: 99 });
  const { list } = open();
  pass(1);
  expect(list.scroll!.posY > 0).toBe(isFar);
});

it('is silent once it has been seen, but still points', () => {
  start(2, [1], { coins: 1e6, parkLevel: 9 });
  expect(ParkNavigateMgr.me.refreshReminder()).toBe(true);
  open();
  DlgMgr.closeDlg(ParkNavigateDlg);
  pass(1);
  expect(ParkNavigateMgr.me.refreshReminder()).toBe(false);
  const { areas, vorns } = open();
  expect([areas[0].getChild('reminder')!.visible, vorns[0][0].getChild('arrow')!.visible]).toEqual([false, true]);
});
