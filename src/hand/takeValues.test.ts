import { afterEach, expect, it, vi } from 'vitest';
import { BlindGame } from '../../tests/play/BlindGame';
import { tour } from '../../tests/play/tour';
import { newValues } from '../../world/format/newValues';
import { packages } from '../../world/screens/index';
import { makeConfig } from '../../world/tables';
import type { ConfigSections } from '../../world/tables/types';
import { UIPackage } from '../kit/UIPackage';
import { VornPark } from '../park/VornPark';
import { takeValues } from './takeValues';
import { watchPlayer } from './whereabouts';

afterEach(() => vi.restoreAllMocks());

/** The running game hears of what `change` does to the world. */
function save(change: (world: ReturnType<typeof read>) => void): Promise<boolean> {
  const world = read();
  change(world);
  return takeValues(newValues(read(), world)!);
}

const read = () => ({
  tables: makeConfig(),
  screens: Object.fromEntries(packages.map(({ name, components }) => [name, structuredClone(components)])),
});

it('shows what is saved where the player is, but for what lies over the park all the time', async () => {
  const game = new BlindGame('veteran', 1);
  await game.start();
  watchPlayer();
  VornPark.me.locateBuilding(1);
  await game.click('park/habitat/0');
  await game.pass(1);
  const { x } = (await game.find('HabitatDlg/upCom'))!;
  UIPackage.getPlan('GameUI', 'HabitatDlg')!.buildAhead();
  const childOf = ({ screens }: ReturnType<typeof read>, screen: string, child: string) =>
    screens.GameUI.find(({ name }) => name === screen)!.children.find(({ name }) => name === child)!;

  const isShown = await save((world) => {
    for (const row of world.tables.Tables.habitat.slice(1)) row[5] = 777;
    childOf(world, 'HabitatDlg', 'upCom').x += 10;
  });
  await game.pass(1);
  expect(isShown).toBe(true);
  expect(await game.find('HabitatDlg/upCom')).toMatchObject({ x: x + 10 });
  expect(await game.find('HabitatDlg/upCom/costNum')).toMatchObject({ text: '777' });
  expect(await save((world) => (childOf(world, 'MainDlg', 'missionBtn').x += 10))).toBe(false);
  expect(game.complaints).toEqual([]);
});

/** Every word of the tables gets a mark, but for those that are read once. */
function markWords(): ConfigSections {
  const tables = makeConfig();
  const { talent, mission } = tables.Tables;
  const mark = (node: object) => {
    for (const [name, value] of Object.entries(node)) {
      if (typeof value === 'string' && /\p{Script=Han}/u.test(value)) Reflect.set(node, name, `${value}※`);
      else if (value && typeof value === 'object' && value !== talent && value !== mission) mark(value);
    }
  };
  mark(tables);
  return tables;
}

/** All that can be read in the game, with its place. */
async function readAll(readTables: typeof makeConfig, change?: () => Promise<unknown>): Promise<Set<string>> {
  vi.spyOn(Date, 'now').mockReturnValue(new Date(2026, 0, 14, 8).getTime());
  const game = new BlindGame('complete', 3, readTables);
  await game.start();
  await change?.();
  const found = new Set<string>();
  await tour(game, (where, texts) => {
    for (const text of texts) found.add(`${where}: ${text}`);
  });
  return found;
}

it('shows on every screen what a game does that starts with the new values', { timeout: 300_000 }, async () => {
  const late = await readAll(makeConfig, () =>
    takeValues(newValues({ tables: makeConfig() }, { tables: markWords() })!),
  );
  const fresh = await readAll(markWords);
  const marked = [...fresh].filter((text) => text.includes('※'));
  expect(marked.length).toBeGreaterThan(100);
  // Of what chance shows here and there, each has seen something else.
  const isOld = (text: string) => late.has(text) && !fresh.has(text);
  expect(marked.map((text) => text.replaceAll('※', '')).filter(isOld)).toEqual([]);
});
