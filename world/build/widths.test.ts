import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import subsetFont from 'subset-font';
import { expect, it } from 'vitest';
import { root } from './sources';
import { boldnessOf, widthsOf } from './widths';

it.each([
  ['zcool-kuaile-400', { usual: 920, A: 793, 沃: undefined }],
  ['noto-sans-sc-700', { usual: 1000, A: 641, 沃: undefined }],
  ['baloo-2-800', { usual: 1000, A: 627, 沃: undefined }],
])('widths of %s', async (file, { usual, ...expected }) => {
  const font = readFileSync(join(root, 'world/fonts', `${file}.woff2`));
  const widths = widthsOf(await subsetFont(font, 'ABC沃恩乐园', { targetFormat: 'truetype' }), 'ABC沃恩乐园');
  expect(widths.usual).toBe(usual);
  for (const [character, width] of Object.entries(expected)) {
    expect(widths.listed.find(([, characters]) => characters.includes(character))?.[0]).toBe(width);
  }
});

it('letters with room between their strokes get a thicker line, crowded ones none', async () => {
  const font = readFileSync(join(root, 'world/fonts/zcool-kuaile-400.woff2'));
  const letters = '大沃镶';
  const lines = boldnessOf(await subsetFont(font, letters, { targetFormat: 'truetype' }), letters, 0.035);
  const of = (letter: string) => lines.find(([, characters]) => characters.includes(letter))?.[0] ?? 0;
  expect(of('大')).toBe(0.035);
  expect(of('沃')).toBeGreaterThan(0);
  expect(of('沃')).toBeLessThan(0.035);
  expect(of('镶')).toBe(0);
});
