import fc from 'fast-check';
import { expect, it } from 'vitest';
import { pack, type Size } from './pack';

const sizes = fc.array(
  fc.record({ width: fc.integer({ min: 1, max: 300 }), height: fc.integer({ min: 1, max: 300 }) }),
  {
    maxLength: 60,
  },
);

it('every rectangle lies once on a sheet, inside it and on no other', () => {
  fc.assert(
    fc.property(sizes, (items) => {
      const taken = new Set<number>();
      for (const sheet of pack(items, 256)) {
        const pixels = new Uint8Array(sheet.width * sheet.height);
        for (const { item, x, y } of sheet.places) {
          expect(taken.has(item)).toBe(false);
          taken.add(item);
          cover(pixels, sheet, items[item], x, y);
        }
      }
      expect(taken.size).toBe(items.length);
    }),
  );
});

function cover(pixels: Uint8Array, sheet: Size, { width, height }: Size, x: number, y: number): void {
  expect(x + width <= sheet.width && y + height <= sheet.height).toBe(true);
  for (let row = y; row < y + height; row += 1) {
    const line = pixels.subarray(row * sheet.width + x, row * sheet.width + x + width);
    expect(line.every((pixel) => pixel === 0)).toBe(true);
    line.fill(1);
  }
}

it('a few small rectangles get a small sheet', () => {
  const [sheet, ...others] = pack([{ width: 60, height: 20 }, ...Array(4).fill({ width: 30, height: 20 })], 2048);
  expect(others).toEqual([]);
  expect(sheet.width * sheet.height).toBeLessThanOrEqual(64 * 64);
});
