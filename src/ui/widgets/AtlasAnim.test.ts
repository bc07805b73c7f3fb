import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loader } from '../../engine/load/Loader';
import type { FrameSheet } from '../../engine/rig/FrameAnimation';
import { Sprite } from '../../engine/tree/Sprite';
import { stage } from '../../engine/tree/Stage';
import type { Handler } from '../../foundation/Handler';
import { pass } from '../fixture';
import { AtlasAnim } from './AtlasAnim';

const rect: [number, number, number, number] = [0, 0, 8, 8];
const sheet: FrameSheet = {
  file: { atlas: 'boom.png', density: 2, frames: { first: rect, second: rect, third: rect } },
  texture: null,
};
let requests: { url: string; done: Handler }[];

beforeEach(() => {
  requests = [];
  vi.spyOn(loader, 'load').mockImplementation((url, done) => void requests.push({ url: url as string, done: done! }));
});
afterEach(() => vi.restoreAllMocks());

it('plays once when its atlas has come, and is gone', () => {
  const anim = AtlasAnim.playOnce('fx/boom.png', undefined, 30, 40);
  pass(1);
  expect([requests[0].url, anim.ready, anim.root?.parent]).toEqual(['fx/boom.atlas', false, stage]);
  requests[0].done.runWith([sheet]);
  const shown = [0.1, 0.2, 0.2].map((seconds) => {
    pass(seconds);
    return anim.root?.index;
  });
  expect([shown, anim.ready]).toEqual([[0, 1, 2], true]);
  const { root } = anim;
  pass(0.2);
  expect([anim.root, root?.parent, anim.frequency, anim.loop]).toEqual([null, null, 0.2, true]);
});

it('goes on until it is ended, below what it was put under', () => {
  const parent = new Sprite();
  parent.addChild(new Sprite());
  let anim: AtlasAnim | null = AtlasAnim.playLoop('boom', parent, 0, 0, -5);
  requests[0].done.runWith([sheet]);
  pass(0.7);
  expect([parent.getChildIndex(anim.root!), anim.root!.index]).toEqual([0, 0]);
  anim = AtlasAnim.destroy(anim);
  expect([anim, parent.numChildren]).toEqual([null, 1]);
});

it('leaves nothing behind when its atlas does not come, or comes too late', () => {
  const missing = AtlasAnim.playOnce('missing');
  requests[0].done.runWith([null]);
  const late = AtlasAnim.playLoop('late');
  AtlasAnim.destroy(late);
  requests[1].done.runWith([sheet]);
  expect([missing.root, late.root]).toEqual([null, null]);
});

it.each([
  [20, 10],
  [0.001, 0.01],
  [Number.NaN, 0.2],
])('shows a frame for %s seconds as %s', (wanted, seconds) => {
  expect(AtlasAnim.create('a.b/c', wanted).frequency).toBe(seconds);
  expect(requests[0].url).toBe('a.b/c.atlas');
});
