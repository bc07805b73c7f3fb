/*
 * Plays effects over a button of a screen and checks the UI3D bindings that result: when their end
 * is told, where they stand, and what becomes of their scenes and objects. The owner reaches the
 * 3D code through `layer3DSlot`, which is filled before each test and emptied after it. Time moves
 * on when a test calls `pass`, so the end of an effect can be placed before or after another
 * event.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { stage } from '../../engine/tree/Stage';
import { makeComponent } from '../../kit/fixture';
import type { GComponent } from '../../kit/GComponent';
import { _UIBase } from '../../ui/_UIBase';
import { layer3DSlot } from '../../ui/services';
import { pass } from '../fixture';
import { Effect3D } from './Effect3D';
import { EffectResourceMgr } from './EffectResourceMgr';
import { effectOf, Files, system } from './fixture';
import { layer3D } from './layer3D';
import type { UI3D } from './UI3D';

let owner: _UIBase;
let root: GComponent;
let button: GComponent;

beforeEach(() => {
  const files = new Files({ 'effect/pop': effectOf(system()) });
  EffectResourceMgr.me.preload('named');
  // Answers the request of the preload, so that the effect is loaded before a test plays it.
  files.come();
  layer3DSlot.fill(layer3D);
  root = makeComponent({});
  stage.addChild(root.displayObject);
  button = root.addChild(makeComponent({}));
  button.name = 'button';
  button.setXY(460, 340);
  owner = new _UIBase();
  owner._b_init(root);
});

afterEach(() => {
  owner._b_destroy();
  root.dispose();
  layer3DSlot.fill(null);
  // One test makes the stage 640 high; the places that the others expect rest on 720 by 1280.
  stage.fit(720, 1280);
});

const play = (done?: () => void, track?: string) =>
  owner.playParticle('named', 'button', null, undefined, done, track) as UI3D;

/** Place and scale of what a binding shows. */
function placed({ obj3D }: UI3D): number[] {
  // The vertical scale of the UI is read from z: a button scaled 2 by 3 gives 2 and 3 here.
  // Rounding takes away small errors of the conversion.
  const { position, localScale } = (obj3D as Effect3D).sprite.transform;
  return [position.x, position.y, localScale.x, localScale.z].map((value) => Math.round(value * 100) / 100);
}

// The number in each row is how often the callback has run right after the act. It is 0 where the
// button goes or hides, since the effect then runs on to its usual end.
describe('the end of an effect over a button is told once', () => {
  it.each<[string, () => unknown, number]>([
    ['when it is over', () => pass(2), 1],
    ['when the screen closes before', () => owner._b_destroy(), 1],
    ['when it is unbound', () => owner.unbindObj3D('button'), 1],
    ['when somebody ends the effect itself', () => (owner.getBindObj3D('button') as Effect3D).destroy(), 1],
    ['at its usual time when the button goes', () => button.dispose(), 0],
    ['at its usual time when the button hides', () => Object.assign(button, { visible: false }), 0],
  ])('%s', (_, act, atOnce) => {
    const reward = vi.fn();
    // Taken out now, because a binding that has ended no longer knows its scene.
    const { scene } = play(reward);
    expect(button.displayObject.children).toContain(scene?.scene);
    act();
    expect(reward).toHaveBeenCalledTimes(atOnce);
    pass(2);
    owner._b_destroy();
    // Neither the passing time nor the closing of the screen may call a second time. The scene
    // hangs nowhere but is not destroyed, as it goes back to the pool.
    expect([reward.mock.calls.length, scene?.scene.parent, scene?.scene.destroyed]).toEqual([1, null, false]);
  });

  it('also when what the one before has brought went wrong', () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const reward = vi.fn();
    play(reward);
    // An error in this callback must not cost the other effect its own call.
    play(() => {
      throw new Error('reward');
    });
    owner._b_destroy();
    expect(reward).toHaveBeenCalledTimes(1);
  });
});

it('stands where the button was, or follows it', () => {
  const [still, follower] = [play(), play(undefined, 'track')];
  // With a camera of size 1280 at the middle, 460 becomes 460 - 360 = 100 and 340 becomes 640 -
  // 340 = 300.
  expect([placed(still), placed(follower)]).toEqual([
    [100, 300, 1, 1],
    [100, 300, 1, 1],
  ]);
  button.setXY(360, 640);
  button.setScale(2, 3);
  pass(0.02);
  expect([placed(still), placed(follower)]).toEqual([
    [100, 300, 1, 1],
    [0, 0, 2, 3],
  ]);
  // An offset places the object at once, even without a frame timer, so `still` now takes over the
  // button's new place and scale too. Its y is 640 - (640 + 40) = -40.
  still.setOffset(undefined, 40);
  expect(placed(still)).toEqual([0, -40, 2, 3]);
});

it('has its own size on every stage when it is asked to', () => {
  stage.fit(720, 640);
  button.setScale(0.5, 0.5);
  // The design's height is twice that of this stage, so the factor 2 makes up for the button's
  // scale of 0.5.
  expect(placed(play().adjustUIScale())).toEqual([expect.any(Number), expect.any(Number), 1, 1]);
});

it('hands out scenes and effects again instead of making new ones', () => {
  const first = play();
  // Read before the unbinding, after which the binding has let go of its object and scene.
  const used = [first, first.obj3D, first.scene];
  owner.unbindObj3D(first);
  const second = play();
  expect([second, second.obj3D, second.scene]).toEqual(used);
  expect(button.displayObject.children.filter((child) => child === second.scene?.scene)).toHaveLength(1);
});

it('leaves an object alive that is not its own', () => {
  const ended = vi.fn();
  const effect = Effect3D.create('named', null, ended);
  // Without `hold` the effect is taken out of the scene before the scene is emptied for the pool,
  // so it stays usable.
  const binding = owner.bindObj3D('button', effect, false) as UI3D;
  const unbound = vi.fn();
  binding.setUnbindCallback(unbound);
  expect(owner.unbindObj3D('button')).toBe(effect);
  expect([effect.scene, effect.sprite.destroyed, ended.mock.calls.length]).toEqual([null, false, 0]);
  expect(unbound).toHaveBeenCalledExactlyOnceWith(binding);
  // Bound again without that argument, the effect belongs to the binding and ends with the screen.
  owner.bindObj3D('button', effect);
  owner._b_destroy();
  expect(ended).toHaveBeenCalledTimes(1);
});
