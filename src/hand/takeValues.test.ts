import { afterEach, expect, it, vi } from 'vitest';
import { BlindGame } from '../../tests/play/BlindGame';
import { newValues } from '../../world/format/newValues';
import { packages } from '../../world/screens/index';
import { makeConfig } from '../../world/tables';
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
