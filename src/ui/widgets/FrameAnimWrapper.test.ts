/*
 * Runs an animation on the test's own clock and reads off which picture is visible: `shown` joins
 * the last letters of the visible loaders' addresses, so two pictures at once would show as two
 * letters.
 */
import { expect, it } from 'vitest';
import { pass } from '../fixture';
import { FrameAnimWrapper } from './FrameAnimWrapper';

const urls = (...names: string[]) => names.map((name) => `ui://Some/${name}`);

it('lets its pictures take turns', () => {
  const anim = FrameAnimWrapper.create(urls('a', 'b', 'c'), 0.1);
  const root = anim.rootComponent;
  const shown = () =>
    root.children
      .filter(({ visible }) => visible)
      .map(({ icon }) => icon.at(-1))
      .join('');
  const turns: string[] = [];
  for (let i = 0; i < 4; i += 1) {
    turns.push(shown());
    pass(0.1);
  }
  expect(turns).toEqual(['a', 'b', 'c', 'a']);
  anim.pause();
  pass(1);
  expect(shown()).toBe('b');
  anim.play();
  pass(0.1);
  expect(shown()).toBe('c');

  // Null keeps the pictures, the time is raised to 0.01 seconds and index 7 is clamped to 2, which
  // is "c"; so the turn comes between 0.008 and 0.016.
  anim.play(null, 0.0001, 7);
  expect(shown()).toBe('c');
  pass(0.008);
  expect(shown()).toBe('c');
  pass(0.008);
  expect(shown()).toBe('a');

  root.setSize(80, 60);
  anim.play(urls('x', 'y'));
  expect([shown(), root.numChildren, root.children[0].width]).toEqual(['x', 2, 80]);
  anim.play(urls('z'));
  pass(1);
  expect(shown()).toBe('z');
  anim.play([]);
  expect(root.numChildren).toBe(0);
  anim.play(urls('x', 'y'));
  anim.destroy();
  pass(1);
  expect(shown()).toBe('');
});
