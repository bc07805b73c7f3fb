import { afterEach, expect, it, vi } from 'vitest';
import { frameClock } from '../../foundation/FrameClock';
import { Handler } from '../../foundation/Handler';
import { type HttpEnd, network } from '../host/network';
import { pictures } from '../host/pictures';
import { TextureSource } from '../pixi';
import { Loader } from './Loader';
import { latePictures } from './latePictures';

afterEach(() => vi.restoreAllMocks());

it('goes on with empty pictures, fetches what is shown before the others, and asks again for what does not come', async () => {
  const asked: string[] = [];
  const lines = new Map<string, (end: HttpEnd) => void>();
  vi.spyOn(network, 'send').mockImplementation(({ url }, done) => {
    asked.push(url.at(-1)!);
    lines.set(url.at(-1)!, done);
    return () => {};
  });
  for (const channel of ['warn', 'error'] as const) vi.spyOn(console, channel).mockReturnValue();
  vi.spyOn(pictures, 'decode').mockImplementation((file, done) => done(new TextureSource({ resource: file })));
  const answer = (name: string, status = 200) => {
    lines.get(name)!({ how: 'load', status, statusText: '', data: name });
    frameClock.step(16);
  };

  const loader = new Loader();
  loader.retryNum = 0;
  const went = vi.fn();
  const list = [...'abcd'].map((url) => ({ url, type: 'image' as const, size: [8, 4] as [number, number] }));
  loader.load(list, Handler.create(null, went));
  frameClock.step(16);
  expect(went).toHaveBeenCalledExactlyOnceWith(true);
  expect(asked).toEqual([]);
  const sources = [...'abcd'].map((url) => loader.getTexture(url)!.source);
  expect(sources.map(({ width, height }) => [width, height])).toEqual(sources.map(() => [8, 4]));

  latePictures.want(sources[3]);
  latePictures.fetchAll();
  expect([asked.join(''), latePictures.missing]).toEqual(['dab', 1]);
  answer('d', 404);
  expect(latePictures.missing).toBe(1);
  frameClock.step(3000);
  answer('d');
  expect([asked.join(''), latePictures.missing]).toEqual(['dabd', 0]);
  expect(sources.map(({ resource }) => resource)).toEqual([undefined, undefined, undefined, 'd']);
  answer('a');
  answer('b');
  answer('c');
  expect(sources.map(({ resource }) => resource)).toEqual([...'abcd']);
  expect(latePictures.isOver).toBe(true);
});
