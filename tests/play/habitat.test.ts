import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { Pages } from './Pages';

const pages = new Pages();
let page: Page;

interface Place {
  x: number;
  y: number;
}
interface View {
  vorns: (Place & { id: number })[];
  income: number;
  till: Place;
  box: Place | null;
}
const look = (): Promise<View> => page.evaluate('look()');

async function open(index: number): Promise<void> {
  page = await pages.open(`habitat.html#${index}`);
}

/** Takes hold of a vorn. They walk about, so the finger may come too late, and reaches for the next one that stands. */
async function take(): Promise<number> {
  const standing = await page.waitForFunction(`(() => {
    const before = window.seen ?? [];
    window.seen = look().vorns;
    return seen.find(({ id, x, y, isFree }) => isFree && before.some((one) => one.id === id && one.x === x && one.y === y));
  })()`);
  const { x, y, id } = (await standing.jsonValue()) as Place & { id: number };
  await page.mouse.move(x, y);
  await page.mouse.down();
  // Nobody is lifted by a finger that comes too late, or doesn't rest.
  const comes = (what: string) => page.waitForFunction(what, null, { timeout: 5000 }).catch(() => null);
  if (await comes(`look().vorns.some((vorn) => vorn.id === ${id} && vorn.isLifted)`)) {
    // Towards the middle: elsewhere it may stand at the edge.
    const to = x + 30 * Math.sign(360 - x);
    await page.mouse.move(to, y, { steps: 4 });
    const isAtFinger = `Math.hypot(vorn.x - ${to}, vorn.y - ${y}) < 5`;
    if (await comes(`look().vorns.some((vorn) => vorn.id === ${id} && vorn.isLifted && ${isAtFinger})`)) return id;
  }
  await page.mouse.up();
  return take();
}

it('puts a vorn down where the finger lets go of it', async () => {
  await open(1);
  await page.waitForFunction('look().vorns.length === 6');
  const id = await take();
  await page.mouse.move(460, 700, { steps: 10 });
  const near = `look().vorns.some((vorn) => vorn.id === ${id} && Math.hypot(vorn.x - 460, vorn.y - 700) < 40)`;
  await page.waitForFunction(near);
  await page.waitForTimeout(300);
  expect(await page.evaluate(near)).toBe(true);
  await page.mouse.up();
  expect(pages.errors).toEqual([]);
});

it('empties the till, and opens the box of a new species', async () => {
  await open(1);
  const { income, till } = await look();
  expect(income).toBeGreaterThan(1000);
  await page.mouse.click(till.x, till.y);
  await page.waitForFunction('look().income < 100');

  await open(3);
  await page.waitForFunction('look().box');
  const { box, vorns } = await look();
  expect(vorns).toEqual([]);
  await page.mouse.click(box!.x, box!.y - 60);
  await page.waitForFunction('look().vorns.length > 2 && !look().box');
  expect(pages.errors).toEqual([]);
});
