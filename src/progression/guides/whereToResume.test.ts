import { expect, it } from 'vitest';
import { digging } from '../../../world/tables/digging';
import { RpcServer } from '../../data/records/RpcServer';
import { GameDataKey } from '../../foundation/storageKeys';
import { openHome } from '../../park/home/fixture';
import { whereToResume } from './whereToResume';

const home = (vorns: object[]) => ({
  _SSDScene: {
    Building: [
      { type: 1, level: 1 },
      { type: 2, level: 1, vorn: { type: 1, vorns } },
    ],
  },
});
const open = { _SSDScene: { Building: [{ type: 1, level: 1, endTime: 9_999_999_999 }] } };

/** The first dig with so many stones in it. */
const board = (stones: number) => {
  const cfg = structuredClone(digging.DigLevelCfg.spLevel1_1);
  const broken = cfg.distribution.flat().filter((cell) => cell?.stone);
  for (const cell of broken.slice(stones)) delete cell!.stone;
  return { [GameDataKey.CurCfgLevel]: { level: 1, cfg } };
};

it.each([
  { what: 'no fossils for a vorn', name: 'Active', role: {}, step: null },
  { what: 'a vorn in its egg', name: 'Active', role: home([{ id: 10011, num: 1, where: 1 }]), step: 5 },
  { what: 'a vorn at home', name: 'Active', role: home([{ id: 10011, num: 1, where: 2 }]), step: 7 },
  { what: 'a closed gate', name: 'Park', role: {}, step: 0 },
  { what: 'an open gate', name: 'Park', role: open, step: 2 },
  { what: 'a claimed target', name: 'Park', role: { ...open, [GameDataKey.ParkTargetComplete]: [1] }, step: null },
  { what: 'a board', name: 'Dig', role: board(2), step: 3 },
  { what: 'a board with one stone left', name: 'Dig', role: board(1), step: 6 },
  { what: 'no board any more', name: 'Dig', role: {}, step: 0 },
])('takes up $name with $what', ({ name, role, step }) => {
  openHome(role);
  expect(whereToResume({ name, step: 3 })).toBe(step);
});

it('calls no second hire free', () => {
  openHome();
  const resume = () => whereToResume({ name: 'Explore', step: 0 });
  expect(resume()).toBe(0);
  RpcServer.exploreData.explorerHireTimesToday += 1;
  expect(resume()).toBeNull();
});
