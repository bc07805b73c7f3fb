import { afterEach, beforeEach, expect, it, type Mock, vi } from 'vitest';
import { walker } from '../../../tests/fixtures/walker';
import { loader } from '../../engine/load/Loader';
import { Figure, type Rig } from '../../engine/rig/Figure';
import { stage } from '../../engine/tree/Stage';
import { frameClock } from '../../foundation/FrameClock';
import type { Handler } from '../../foundation/Handler';
import { BonesAnim } from './BonesAnim';

const rig: Rig = { file: walker(), texture: null };
let requests: { url: string; done: Handler }[];
let anim: BonesAnim;
let heard: Mock<(what: string) => void>;

beforeEach(() => {
  requests = [];
  vi.spyOn(loader, 'load').mockImplementation((url, done) => void requests.push({ url: url as string, done: done! }));
  anim = stage.addChild(new BonesAnim());
  heard = vi.fn<(what: string) => void>();
  for (const type of [BonesAnim.Event_LoadComplete, BonesAnim.Event_LoadFailed, Figure.STOPPED]) {
    anim.on(type, null, heard, [type]);
  }
});

afterEach(() => {
  anim.destroy();
  vi.restoreAllMocks();
});

const answer = (index: number, content: Rig | null) => requests[index].done.runWith([content]);
const figure = () => anim.children[0] as Figure | undefined;
const events = () => heard.mock.calls.splice(0).join(', ');

it('plays what was asked for last while its rig was on its way, and passes its end on', () => {
  anim.load('rig/a', 1);
  anim.playByName('walk', true);
  anim.playByName('jump', false);
  anim.setPlayBackRate(2);
  answer(0, rig);
  expect([events(), figure()?.playing, figure()?.playbackRate]).toEqual(['Event_LoadComplete', 'jump', 2]);
  frameClock.step(1000);
  expect(events()).toBe('stopped');
  anim.playByName('nothing like it', true);
  expect(figure()?.playing).toBeNull();
});

it('stands at once when the rig is there', () => {
  vi.spyOn(loader, 'getRes').mockReturnValue(rig);
  anim.load('rig/a');
  expect([events(), requests.length, anim.numChildren]).toEqual(['Event_LoadComplete', 0, 1]);
  anim.load('rig/a');
  expect([events(), anim.numChildren]).toEqual(['Event_LoadComplete', 1]);
});

it('asks for the rig without its outfit, and puts that on', () => {
  BonesAnim.fetch('rig/a#close');
  anim.load('rig/a#close');
  answer(1, rig);
  const eye = rig.file.slots.findIndex(({ name }) => name === 'eye');
  figure()!.draw();
  expect(requests.map(({ url }) => url)).toEqual(['rig/a', 'rig/a']);
  expect(figure()!.view.skinOf(eye)).toBe(rig.file.slots[eye].skins.close);
});

it('shows only what it was asked for last, whatever comes late', () => {
  anim.load('rig/a');
  anim.load('rig/b');
  const other = { ...rig };
  answer(1, other);
  answer(0, rig);
  expect([figure()?.rig === other, anim.numChildren, events()]).toEqual([true, 1, 'Event_LoadComplete']);
  anim.load('rig/c');
  anim.clear();
  answer(2, rig);
  expect([anim.url, anim.numChildren, events()]).toEqual(['', 0, '']);
});

it('stands when the network is back, and asks for nothing that it no longer shows', () => {
  const complaint = vi.spyOn(console, 'error').mockImplementation(() => {});
  anim.load('rig/a');
  answer(0, null);
  expect([events(), complaint.mock.calls]).toEqual(['Event_LoadFailed', [['parse skeleton failed!', 'rig/a']]]);
  frameClock.step(5000);
  answer(1, rig);
  expect([events(), anim.numChildren]).toEqual(['Event_LoadComplete', 1]);
  anim.load('rig/b');
  answer(2, null);
  anim.clear();
  frameClock.step(5000);
  expect(requests.length).toBe(3);
});

it('lets several figures begin together', () => {
  anim.load('rig/a');
  answer(0, rig);
  anim.waitForSync();
  anim.playByName('walk', true);
  expect(figure()?.playing).toBeNull();
  anim.finishSync();
  expect(figure()?.playing).toBe('walk');
});
