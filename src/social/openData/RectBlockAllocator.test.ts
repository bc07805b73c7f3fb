/*
 * Checks the sheet by known numbers first, then by a long random run. A request grows by the
 * border of 2 on both axes, so 100 by 50 takes 102 by 52, and the areas compared here include it.
 * The callback collects the extents, by which the texture corners are divided. Errors go to the
 * console rather than being thrown, hence the spies.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { SeedRandom } from '../../foundation/SeedRandom';
import type { RectBin } from './RectBin';
import { RectBlockAllocator } from './RectBlockAllocator';

afterEach(() => void vi.restoreAllMocks());

const areaOf = ({ rect: { x, y, width, height } }: RectBin) => [x, y, width, height];

it('cuts blocks out of a sheet, joins what comes back, and follows how far they reach', () => {
  const extents: number[][] = [];
  // A border of 0 falls back to the usual 2.
  const sheet = new RectBlockAllocator(720, 1280, 0, null, (...extent) => extents.push(extent));

  const first = sheet.alloc(100, 50);
  expect([areaOf(first), first.width, first.height]).toEqual([[0, 0, 102, 52], 100, 50]);
  expect(first.uv).toEqual([0, 0, 100 / 102, 0, 100 / 102, 50 / 52, 0, 50 / 52]);

  // Into the smaller of two remainders that overlap: the other one loses what both had.
  const second = sheet.alloc(200, 100);
  // The remainder on the right, 618 by 1280, is smaller than the one below, 720 by 1228; the
  // latter is cut to a width of 102.
  expect(areaOf(second)).toEqual([102, 0, 202, 102]);
  expect(first.uv.slice(4, 6)).toEqual([100 / 304, 50 / 102]);

  sheet.free(first);
  // Fits exactly into the freed block joined with the strip below it, 52 + 1228 = 1280, so no
  // children are cut.
  const column = sheet.alloc(100, 1278);
  expect([areaOf(column), column.children.length]).toEqual([[0, 0, 102, 1280], 0]);

  sheet.free(column);
  sheet.free(second);
  expect([sheet.allocCount, extents.at(-1)]).toEqual([0, [304, 1280]]);
  // Alone on the sheet, a block may shrink the extent, which freeing had left at 304 by 1280.
  sheet.alloc(50, 50);
  expect(extents).toEqual([
    [102, 52],
    [304, 102],
    [304, 1280],
    [52, 52],
  ]);
});

it('says that there is no room, and that a block is none, and changes nothing', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const sheet = new RectBlockAllocator(720, 1280);
  const whole = sheet.alloc(718, 1278);
  const none = sheet.alloc(1, 1);
  sheet.free(none);
  expect([none.width, none.uv, sheet.allocCount, whole.uv[4]]).toEqual([0, [], 1, 718 / 720]);
  expect(error.mock.calls).toEqual([
    ['sheet alloc failed', 1, 3, 3],
    ['block handle error', 0, 0, 0, 0, 0, 0],
  ]);
});

it('never gives the same pixels to two, and has the whole sheet again in the end', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const dice = new SeedRandom(7);
  const upTo = (most: number) => dice.randInt(0, most);
  const sheet = new RectBlockAllocator(400, 400);
  const held: RectBin[] = [];
  for (let turn = 0; turn < 600; turn += 1) {
    if (held.length && upTo(2)) {
      sheet.free(held.splice(upTo(held.length), 1)[0]);
    } else {
      const block = sheet.alloc(1 + upTo(90), 1 + upTo(90));
      if (!block.occupied) continue;
      expect(block.rect.xMax <= 400 && block.rect.yMax <= 400).toBe(true);
      expect(held.filter((other) => other.rect.intersect(block.rect))).toEqual([]);
      held.push(block);
    }
  }
  expect(error.mock.calls.filter(([text]) => text !== 'sheet alloc failed')).toEqual([]);
  for (const block of held) sheet.free(block);
  // Takes all 400 by 400 with the border, which works only if the free space has become one again.
  expect(sheet.alloc(398, 398).occupied).toBe(true);
});
