import { expect, it, vi } from 'vitest';
import { TextureSource, type WebGLRenderer } from '../pixi';
import { Uploads } from './Uploads';

it('brings all of a picture to a card that has lost the beginning of it', () => {
  const rows: number[] = [];
  let loseAll = () => {};
  const renderer = {
    context: { webGLVersion: 2 },
    runners: { contextChange: { add: (system: { contextChange: () => void }) => (loseAll = system.contextChange) } },
    texture: { bind: () => {}, getGlSource: () => ({}) },
    gl: { pixelStorei: () => {}, texSubImage2D: (...[, , , row]: number[]) => rows.push(row) },
  };
  const uploads = new Uploads(renderer as unknown as WebGLRenderer);
  const source = new TextureSource({ resource: { width: 1024, height: 300 } });
  source.uploadMethodId = 'bitmap';
  const done = vi.fn();
  uploads.add(source, done);
  // No time is left: one piece at a time.
  uploads.work(0);
  uploads.work(0);
  loseAll();
  while (!done.mock.calls.length) uploads.work(0);
  const [, second, ...again] = rows;
  expect(again.slice(0, 2)).toEqual([0, second]);
});
