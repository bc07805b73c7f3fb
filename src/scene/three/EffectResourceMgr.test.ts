import { beforeEach, expect, it, vi } from 'vitest';
import { pass } from '../fixture';
import { EffectResourceMgr } from './EffectResourceMgr';
import { effectOf, Files, system } from './fixture';

let files: Files;
let me: EffectResourceMgr;
let turn = 0;

/** Names that no test before has used. */
const fresh = (count: number) => Array.from({ length: count }, () => `effect/${++turn}`);

function add(...names: string[]): void {
  for (const name of names) files.content[name] = effectOf(system());
}

/** Which of them are there without being loaded anew. */
function kept(names: string[]): string[] {
  const before = files.asked.length;
  for (const name of names) me.preload(name);
  return names.filter((name) => !files.asked.slice(before).includes(name));
}

beforeEach(() => {
  files = new Files();
  me = EffectResourceMgr.me;
  // Old files out of the way.
  for (const name of fresh(7)) {
    add(name);
    me.preload(name);
    files.come();
  }
  files.asked.length = 0;
});

it('makes room for a seventh effect by dropping the oldest that nobody holds', () => {
  const [a, b, ...more] = fresh(7);
  add(a, b, ...more);
  const held = me.fetch(a);
  for (const name of [b, ...more]) me.preload(name);
  files.come();
  expect(kept([a, ...more])).toEqual([a, ...more]);
  expect(kept([b])).toEqual([]);
  me.release(held);
});

it('grows while all of them are held', () => {
  const names = fresh(8);
  add(...names);
  const handles = names.map((name) => me.fetch(name));
  files.come();
  expect(kept(names)).toEqual(names);
  for (const handle of handles) expect(me.release(handle)).toBe(null);
});

it('tells users of a loaded effect in the next frame, in their order, or at once when they ask for it', () => {
  const [name] = fresh(1);
  add(name);
  const heard: string[] = [];
  const note = (who: string) => () => void heard.push(who);
  me.fetch(name, note('while loading'));
  files.come();
  const handles = [me.fetch(name, note('first')), me.fetch(name, note('second'))];
  me.fetch(name, note('at once'), null, true);
  const silent = me.fetch(name);
  expect([...handles, silent].map(({ complete }) => complete)).toEqual([false, false, true]);
  pass(0.02);
  pass(0.02);
  expect(heard).toEqual(['while loading', 'at once', 'first', 'second']);
});

it('gives each handle one copy, and the copy to the next when the handle is released', () => {
  const [name] = fresh(1);
  add(name);
  const [one, two] = [me.fetch(name), me.fetch(name)];
  expect(one.sprite).toBe(null);
  files.come();
  const copy = one.sprite!;
  expect([one.sprite === copy, two.sprite === copy]).toEqual([true, false]);
  copy.object.position.set(7, 7, 7);
  me.release(one);
  me.release(one);
  const next = me.fetch(name);
  expect([next.sprite, copy.object.position.x]).toEqual([copy, 0]);
});

it('tries a failed effect again once nobody holds it, and survives a file that is none', () => {
  const [name] = fresh(1);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  files.content[name] = { file: 'broken' };
  const handle = me.fetch(name);
  files.come();
  expect([handle.complete, handle.sprite]).toEqual([true, null]);
  add(name);
  me.fetch(name, (second) => me.release(second), null, true);
  expect(files.asked).toEqual([name]);
  me.release(handle);
  const again = me.fetch(name);
  files.come();
  expect([files.asked.length, again.sprite !== null]).toEqual([2, true]);
});

it('ignores an answer that comes after its effect was dropped', () => {
  const names = fresh(7);
  add(...names);
  for (const name of names) me.preload(name);
  const late = me.fetch(names[0]);
  files.come();
  expect([late.complete, files.asked.filter((url) => url === names[0]).length]).toEqual([true, 2]);
});

it('takes a name without a configured path for a path', () => {
  expect([me.effectName2Path('named'), me.effectName2Path('effect/x')]).toEqual(['effect/pop', 'effect/x']);
});
