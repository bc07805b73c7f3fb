import { afterEach, expect, it, vi } from 'vitest';
import { frameClock } from '../../foundation/FrameClock';
import { pictures } from '../host/pictures';
import { TextureSource } from '../pixi';
import { latePictures } from './latePictures';

afterEach(() => vi.restoreAllMocks());

it('reads pictures one a frame once it is told to, passing over those that are gone or broken', () => {
  const prepared: number[] = [];
  const sizes = [1, 2, 3, 4];
  const read = (file: ArrayBuffer | Blob) => new TextureSource({ width: (file as ArrayBuffer).byteLength });
  vi.spyOn(pictures, 'open').mockImplementation((file, done) => done(read(file)));
  vi.spyOn(pictures, 'prepare').mockImplementation(({ width }) => prepared.push(width));
  const decode = vi.spyOn(pictures, 'decode').mockImplementation((file, done) => {
    const source = read(file);
    done(source.width === 3 ? null : source);
  });
  const sources = sizes.map((size) => {
    let opened!: TextureSource;
    latePictures.open(new ArrayBuffer(size), (source) => {
      opened = source!;
    });
    return opened;
  });
  frameClock.step(16);
  expect(decode).not.toHaveBeenCalled();

  sources[1].destroy();
  latePictures.readAll();
  const after = sizes.map(() => {
    frameClock.step(16);
    return [...prepared];
  });
  expect(after).toEqual([[1], [1], [1], [1, 4]]);
});
