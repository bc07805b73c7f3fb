import sharp from 'sharp';
import { expect, it } from 'vitest';
import { resetIds } from '../draw/parts';
import { type Ground, scenery } from './index';

const width = 720;

/** The colours down the left and the right edge of a picture, at one pixel a unit. */
async function measure(name: string): Promise<{ left: number[]; right: number[] }> {
  const picture = scenery.find((one) => one.name === name)!;
  resetIds();
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${picture.height}">${picture.draw()}</svg>`;
  const { data, info } = await sharp(Buffer.from(svg)).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  const column = (x: number) =>
    Array.from({ length: info.height }, (_, y) => (y * info.width + x) * 4).flatMap((at) => [
      ...data.subarray(at, at + 4),
    ]);
  return { left: column(0), right: column(width - 1) };
}

const measured = new Map<string, ReturnType<typeof measure>>();
function edgesOf(name: string): ReturnType<typeof measure> {
  if (!measured.has(name)) measured.set(name, measure(name));
  return measured.get(name)!;
}

// As they stand side by side in the park.
const neighbours: [Ground, Ground][] = [
  ['meadow', 'meadow'],
  ['meadow', 'gift'],
  ['gift', 'desert'],
  ['desert', 'desert'],
  ['desert', 'ice'],
  ['ice', 'snow'],
  ['snow', 'snow'],
];

it.each(neighbours)('the land runs on from %s to %s', async (first, second) => {
  for (const layer of ['sky', 'far', 'near']) {
    const [{ right }, { left }] = [await edgesOf(`${layer}_${first}`), await edgesOf(`${layer}_${second}`)];
    const off = right.map((value, i) => Math.abs(value - left[i]));
    expect(off.reduce((sum, value) => sum + value, 0) / off.length, layer).toBeLessThan(3);
  }
});
