/*
 * Checks how TextureMgr shares, keeps and drops textures, both loaded pictures and wrapped ones.
 * Requests stay open until `files.come()` answers them, so a test can act while a picture is still
 * loading. The manager is a single object for all tests, which is why its names are cleared before
 * each one.
 */
import { Texture } from 'three';
import { beforeEach, expect, it, vi } from 'vitest';
import { loader } from '../../engine/load/Loader';
import { pass } from '../fixture';
import { Files, texture } from './fixture';
import { TextureMgr } from './TextureMgr';

const { me } = TextureMgr;
let files: Files;

beforeEach(() => {
  files = new Files();
  for (const name of 'abcdefgh') files.content[`${name}.png`] = texture();
  for (const name of 'abcdefgh') me.clear(`${name}.png`);
  // Comes after the clearing, which can itself call `clearRes`, so that a test counts just its own
  // calls.
  vi.spyOn(loader, 'clearRes').mockReset();
});

const there = () => [...'abcde'].filter((name) => me.exist(`${name}.png`)).join('');

it('keeps four pictures, and drops the oldest that nobody shows for a fifth', () => {
  const handles = [...'abcd'].map((name) => me.fetch(`${name}.png`));
  files.come();
  me.release(handles[1]);
  // The cache is made for four. The fifth picture pushes out b, the one without a handle, and its
  // file is cleared in the loader.
  const last = me.fetch('e.png');
  expect([there(), vi.mocked(loader.clearRes).mock.calls]).toEqual(['acde', [['b.png']]]);
  const more = me.fetch('b.png');
  // Now all the others are held, so nothing can be dropped and the cache grows past four.
  expect(there()).toBe('abcde');
  for (const handle of [...handles, last, more]) me.release(handle);
});

it('loads a picture once for all who ask, and calls them in their order', () => {
  const heard: string[] = [];
  const fetch = (who: string, immediate?: boolean) => me.fetch('a.png', () => heard.push(who), null, immediate);
  const first = fetch('first');
  fetch('second');
  expect([first.complete, first.texture]).toEqual([false, null]);
  files.come();
  expect([first.complete, first.texture?.image]).toEqual([true, { width: 8, height: 8 }]);
  fetch('next frame');
  fetch('at once', true);
  // The picture is there by now, so an immediate request is answered inside `fetch`, ahead of the
  // earlier one that waits for its frame.
  expect(heard).toEqual(['first', 'second', 'at once']);
  pass(0.02);
  pass(0.02);
  expect(heard.at(-1)).toBe('next frame');
  expect(files.asked).toEqual(['a.png']);
});

it('ends a texture of the game with its last handle, if it is held', () => {
  const [held, free] = [new Texture(), new Texture()];
  const ended = vi.fn();
  for (const one of [held, free]) one.addEventListener('dispose', ({ target }) => ended(target));
  // Wrapping the same texture under the same name again adds a handle to the one resource. The
  // last argument makes `free` a texture that is dropped without being disposed of.
  const handles = [me.wrap('held', held), me.wrap('held', held), me.wrap('free', free, false)];
  const shown = me.fetch('held');
  for (const handle of handles) me.release(handle);
  // The handle from `fetch` still counts, so `held` outlives the release of both handles from
  // `wrap`.
  expect([shown.texture, me.exist('free'), ended.mock.calls.length]).toEqual([held, false, 0]);
  me.release(shown);
  expect([me.exist('held'), ended.mock.calls]).toEqual([false, [[held]]]);
});

it('leaves those without a texture who hold one that is dropped by force', () => {
  const waiting = vi.fn();
  const [old, loading] = [me.wrap('name', new Texture()), me.fetch('a.png', waiting)];
  const fresh = new Texture();
  // Another texture under a used name drops the earlier resource first, which empties the handle
  // `old`.
  const next = me.wrap('name', fresh);
  me.clear('a.png');
  expect([old.texture, loading.texture, next.texture]).toEqual([null, null, fresh]);
  // A handle that waits is called even when its picture is dropped, and finds no texture then.
  expect(waiting).toHaveBeenCalledExactlyOnceWith(loading);
  // The late answer is ignored, because the resource no longer counts as loading. Releasing `old`
  // must not touch the new texture of the same name either.
  files.come();
  me.release(old);
  expect([waiting.mock.calls.length, me.exist('a.png'), next.texture]).toEqual([1, false, fresh]);
  me.release(next);
});
