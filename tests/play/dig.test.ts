import { afterAll, beforeAll, expect, it } from 'vitest';
import { Game } from './Game';

let game: Game;

beforeAll(async () => {
  game = await Game.prepare();
  await game.newDevice();
  await game.start();
});

afterAll(() => game?.close());

const cell = async (row: number, column: number) => {
  const { x, y, width } = (await game.find('DigFragmentDlg/digArea'))!;
  return [x + ((column + 0.5) * width) / 5, y + ((row + 0.5) * width) / 5] as const;
};

/** For buttons that never stand still: it is enough when their middle does. */
async function pressMoving(path: string): Promise<void> {
  const middle = await game.page.waitForFunction((wanted) => {
    const { x, y, width, height, touchable } = window.hand.find(wanted) ?? {};
    const now = [x! + width! / 2, y! + height! / 2] as const;
    const isStill = String(now.map(Math.round)) === Reflect.get(window, 'middleBefore');
    Reflect.set(window, 'middleBefore', String(now.map(Math.round)));
    return touchable && isStill ? now : null;
  }, path);
  await game.page.mouse.click(...(await middle.jsonValue())!);
}

it('digs up a whole skeleton for one stamina, and knows of it after a reload', async () => {
  const { stamina } = await game.state();
  await game.click('MainDlg/bottomPanel/digBtn');
  await pressMoving('LedgeChooseDlg/area/Ledge1/digBtn');
  // A tap on the loading bar before it would be lost.
  await game.page.waitForFunction(() => window.hand.buttons().some(({ name }) => name.startsWith('/DigFragmentDlg')));
  // Two pieces lie under stones, which the first tap breaks.
  const finds = [
    [1, 1],
    [4, 1],
    [1, 3],
    [2, 0],
    [3, 4],
    [5, 2],
    [5, 4],
    [1, 1],
    [4, 1],
  ];
  for (const [row, column] of finds) {
    await game.page.mouse.click(...(await cell(row, column)));
    await game.pass(1);
  }
  await pressMoving('DigFragmentDlg/confirmBtn');
  await game.click('DigEndDlg/returnBtn');
  await game.shows('DigFragmentDlg', false);
  await game.start();
  expect((await game.state()).stamina).toBe(stamina - 1);
  await game.click('MainDlg/bottomPanel/vornChooseBtn');
  // The first vorn has all its bones.
  await game.page.waitForFunction(() => window.hand.find('VornChooseDlg/list/0/content/Reminder')?.visible);
  expect(game.complaints).toEqual([]);
});
