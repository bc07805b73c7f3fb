/*
 * Plays effects on the stepped frame clock and checks when they end, how often they tell it and
 * what they leave behind. Files stands in for loading: what was asked for arrives when a test
 * calls come, so a test chooses whether an effect is ready before it is created or comes late.
 * Most cases go through Effect3D; the last two drive EffectInstance directly.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { effects } from '../../../world/effects';
import { frameClock } from '../../foundation/FrameClock';
import { pass } from '../fixture';
import { Effect3D } from './Effect3D';
import { EffectInstance } from './EffectInstance';
import { EffectResourceMgr } from './EffectResourceMgr';
import { effectOf, Files, system } from './fixture';

let files: Files;
let turn = 0;

beforeEach(() => {
  files = new Files();
});

/** An effect that is loaded already. */
function loaded(...nodes: ReturnType<typeof system>[]): string {
  // The number is never reset between tests, so no test meets an effect that an earlier one loaded
  // under the same name.
  const name = `play/${++turn}`;
  files.content[name] = effectOf(...nodes);
  EffectResourceMgr.me.preload(name);
  files.come();
  return name;
}

/** After how many seconds it ended, to a twentieth; null when it never did. */
function endOf(name: string, duration?: number): number | null {
  let ended: number | null = null;
  const start = frameClock.now;
  const effect = Effect3D.create(name, duration, () => {
    expect(ended).toBe(null);
    ended = frameClock.now - start;
  });
  // The end must not be told from inside create, when the caller doesn't hold the effect yet.
  expect(ended).toBe(null);
  files.come();
  pass(9);
  // Read before destroy, which also tells the end of an effect that is still playing and would
  // turn a null into a time.
  const seconds = ended;
  effect.destroy();
  // The clock counts milliseconds: 1910 / 50 rounds to 38, and 38 / 20 gives 1.9.
  return seconds === null ? null : Math.round(seconds / 50) / 20;
}

const trail = { name: 'trail', trail: { seconds: 1, width: 4, colours: ['#ffffff'] } };

describe('an effect ends', () => {
  // A duration can only cut an effect short: the one that ends by itself at 1.9 still does so with
  // 3, but ends at 1 with 1. A duration of 0 sets no limit, as the case that lasts 3 seconds
  // shows.
  it.each<[string, ReturnType<typeof system>[], number | undefined, number | null]>([
    ['with its last particle', [system({ startDelay: 0.5 })], undefined, 1.9],
    ['no later for a longer duration', [system({ startDelay: 0.5 })], 3, 1.9],
    ['before, when it is to', [system({ startDelay: 0.5 })], 1, 1],
    ['with the last of its systems', [system(), system({ rate: 0, bursts: [{ at: 0, count: 1 }], life: 3 })], 0, 3],
    ['never, with a system that loops', [system(), system({ looping: true })], undefined, null],
    ['after its duration when it loops', [system(), system({ looping: true })], 2, 2],
    ['never, with a trail', [trail], undefined, null],
    ['at once when nothing in it is seen', [system({ picture: undefined })], 3, 0],
  ])('%s', (_, nodes, duration, end) => {
    expect(endOf(loaded(...nodes), duration)).toBe(end);
  });

  // One frame of 20 ms rounds to 0, so 0 stands for the next frame here.
  it('in the next frame when it does not come, or has no name', () => {
    expect([endOf('missing', 3), endOf('', 3)]).toEqual([0, 0]);
  });

  it('after its duration also while it is still being loaded', () => {
    files.content.late = effectOf(system({ looping: true }));
    const [first, second] = [vi.fn(), vi.fn()];
    // Hides the imported list of the same name within this test.
    const effects = [Effect3D.create('late', 3, first)];
    pass(2);
    effects.push(Effect3D.create('late', 3, second));
    pass(1.1);
    // At 3.1 seconds the first has ended without its file. The second, begun at 2, has waited 1.1
    // seconds, yet its 3 seconds count anew from here: it still plays 2.8 seconds later and is
    // over after 3.1.
    files.come();
    expect([first.mock.calls.length, second.mock.calls.length]).toEqual([1, 0]);
    pass(2.8);
    expect(second).not.toHaveBeenCalled();
    pass(0.3);
    expect([first.mock.calls.length, second.mock.calls.length]).toEqual([1, 1]);
    for (const effect of effects) effect.destroy();
  });

  it('in the world that we have, each one that can', () => {
    for (const { name, root } of effects) {
      const end = endOf(loaded(...root.children!));
      // One looping system anywhere is enough to keep the whole effect going. The others must end
      // well within the 9 seconds that endOf waits; a null fails the comparison, too, so an effect
      // that never ends without a loop is caught.
      const loops = JSON.stringify(root).includes('"looping":true');
      expect([name, loops ? end === null : end! > 0.1 && end! < 8.5]).toEqual([name, true]);
    }
  });
});

it('tells its end once: at the end, or when it is destroyed before', () => {
  const name = loaded(system());
  const [cut, over] = [vi.fn(), vi.fn()];
  const first = Effect3D.create(name, null, cut);
  const second = Effect3D.create(name, null, over);
  first.destroy();
  first.destroy();
  expect(cut).toHaveBeenCalledExactlyOnceWith(first);
  pass(3);
  expect(over).toHaveBeenCalledTimes(1);
  // Its end has been told already, so destroying it now must add no second call.
  second.destroy();
  expect([cut.mock.calls.length, over.mock.calls.length]).toEqual([1, 1]);
});

it('may end its owner, and begin anew, from inside its end', () => {
  const name = loaded(system());
  const ends: string[] = [];
  Effect3D.create(name, null, (effect) => {
    ends.push('first');
    // Destroying from inside the end must not tell it again, or 'first' would be listed twice.
    effect.destroy();
    // The very same objects play again.
    Effect3D.create(name, null, () => void ends.push('second'));
  });
  pass(2);
  expect(ends).toEqual(['first']);
  pass(2);
  expect(ends).toEqual(['first', 'second']);
});

it('leaves nothing running behind', () => {
  // Reaches into the clock's private list, as nothing else here shows what is still running. Only
  // the difference counts, since other calls may be live already.
  const calls = () => (frameClock as unknown as { _calls: { live: boolean }[] })._calls.filter((c) => c.live).length;
  const name = loaded(system({ looping: true }), trail, system());
  pass(0.1);
  const before = calls();
  const effect = Effect3D.create(name, 1);
  expect(calls()).toBe(before + 3);
  pass(1.1);
  // Counted before destroy: the end by itself has to release everything.
  expect(calls()).toBe(before);
  effect.destroy();
});

it('is placed at depth 0, and its height is a factor of the z axis', () => {
  const effect = Effect3D.create(loaded(system()));
  effect.setPosition(3, 4, 5);
  // The depth is left out this time and must come out as 0, not as the 5 given before.
  effect.setPosition(3, 4);
  effect.scaleY = 2;
  const { localPosition, localScale } = effect.sprite.transform;
  expect([localPosition.toArray(), localScale.toArray(), effect.scaleY]).toEqual([[3, 4, 0], [1, 1, 2], 2]);
  effect.destroy();
});

it('gives every play an id of its own, and can be silenced', () => {
  const heard = vi.fn();
  const play = () => {
    const instance = EffectInstance.create('none', null, heard);
    instance.play();
    // With false as its second argument, destroy keeps the end callback quiet; the id can still be
    // read afterwards.
    EffectInstance.destroy(instance, false);
    return instance.globalID;
  };
  const first = play();
  expect([play(), play()]).toEqual([first + 1, first + 2]);
  files.come();
  pass(0.1);
  expect(heard).not.toHaveBeenCalled();
});

it('begins when the effect has come, as its ready callback leaves it', () => {
  files.content.slow = effectOf(system());
  // This play replaces the one asked for during loading: with 9 seconds the instance would still
  // be playing 0.6 seconds after the file came.
  const ready = vi.fn((instance: EffectInstance) => instance.play(0.5));
  const ended = vi.fn();
  const instance = EffectInstance.create('slow', null, ended, ready);
  instance.play(9);
  pass(1);
  expect([instance.playing, ready.mock.calls.length]).toEqual([false, 0]);
  files.come();
  expect([instance.playing, ready.mock.calls.length]).toEqual([true, 1]);
  pass(0.6);
  expect([instance.playing, ended.mock.calls.length]).toEqual([false, 1]);
  EffectInstance.destroy(instance);
});
