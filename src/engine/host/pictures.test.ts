import sharp from 'sharp';
import { expect, it } from 'vitest';
import type { TextureSource } from '../pixi';
import { pictures } from './pictures';

const plain = () => sharp({ create: { width: 30, height: 20, channels: 3, background: 'red' } });

it.each([
  ['PNG', () => plain().png(), [30, 20]],
  [
    'JPEG',
    () =>
      plain()
        .jpeg()
        .withExif({ IFD0: { Copyright: 'us' } }),
    [30, 20],
  ],
  ['progressive JPEG', () => plain().jpeg({ progressive: true }), [30, 20]],
  ['neither', () => plain().raw(), null],
] as const)('knows the size of a picture without a canvas: %s', async (_, make, size) => {
  const bytes = new Uint8Array(await make().toBuffer()).buffer;
  const source = await new Promise<TextureSource | null>((done) => pictures.decode(bytes, done));
  expect(source && [source.width, source.height]).toEqual(size);
});
