import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { walker } from '../../tests/fixtures/walker';
import { loader } from '../engine/load/Loader';
import type { Figure } from '../engine/rig/Figure';
import { stage } from '../engine/tree/Stage';
import { makeScene, pass } from './fixture';
import type { SceneNode } from './SceneNode';
import { SkeletonAnimScene } from './SkeletonAnimScene';

let node: SceneNode;
let anim: SkeletonAnimScene;
let log: string[];

/** The walker idles and walks without end and jumps within half a second. */
beforeEach(() => {
  vi.spyOn(loader, 'getRes').mockReturnValue({ file: walker(), texture: null });
  const scene = makeScene();
  stage.addChild(scene.root.sprite.displayObject);
  node = scene.root.createChild();
  anim = node.addComponent(SkeletonAnimScene, 'rig/walker', 'idle');
  log = [];
  const figure = anim.native.children[0] as Figure;
  const play = figure.play;
  figure.play = (...args) => {
    log.push(`${args[0]}${args[1] ? '...' : ''}`);
    play.apply(figure, args);
  };
  anim.on(SkeletonAnimScene.Event.AnimStop, null, () => log.push('stop'));
});

afterEach(() => {
  node.root.dispose();
  vi.restoreAllMocks();
});

const done = (name: string) => log.push(`${name} done`);
const heard = () => log.splice(0).join(', ');

describe('a request', () => {
  it('plays as often as asked, and the default action after it', () => {
    anim.play('jump', 3, null, done);
    pass(0.9);
    expect(heard()).toBe('jump, jump');
    pass(0.8);
    expect(heard()).toBe('jump, idle..., jump done, stop');
    anim.play('jump', 0, null, done);
    expect(heard()).toBe('idle..., jump done, stop');
  });

  it('ends when a newer one comes, without a glimpse of the default action', () => {
    anim.play('walk', true, null, done);
    anim.play('jump', false, null, done);
    expect(heard()).toBe('walk..., walk done, stop, jump');
    pass(1);
    expect(heard()).toBe('idle..., jump done, stop');
  });

  it('goes on without a break when the same is asked for again, without the old limit', () => {
    const first = anim.play('walk', true, 0.5, done);
    const second = anim.play('walk', true, null, done);
    expect([second - first, heard()]).toEqual([1, 'walk..., walk done, stop']);
    pass(2);
    expect([anim.stop(first), heard()]).toEqual([null, '']);
    anim.stop(second);
    expect(heard()).toBe('idle..., walk done, stop');
    anim.stop();
    expect(heard()).toBe('');
  });

  it('is over when its time is up', () => {
    anim.play('walk', true, 0.5, done);
    pass(0.48);
    expect(heard()).toBe('walk...');
    pass(0.04);
    expect(heard()).toBe('idle..., walk done, stop');
  });

  it('has its callback called once, also when a callback asks for something else', () => {
    anim.play('walk', true, null, () => {
      done('walk');
      anim.play('idle', true, null, done);
    });
    anim.play('jump', false, null, done);
    expect(heard()).toBe('walk..., walk done, idle..., stop, jump, idle done, stop');
    pass(1);
    expect(heard()).toBe('idle..., jump done, stop');
  });

  it('without end comes back after a sleep, any other is over', () => {
    anim.play('walk', true, null, done);
    node.activeSelf = false;
    expect(heard()).toBe('walk...');
    node.activeSelf = true;
    expect(heard()).toBe('walk done, stop, walk...');
    anim.play('jump', 2, null, done);
    heard();
    node.activeSelf = false;
    expect(heard()).toBe('jump done, stop');
    node.activeSelf = true;
    expect(heard()).toBe('idle...');
  });

  it('ends with its component: told when it was counted, silently when not', () => {
    anim.play('jump', false, null, done);
    anim.dispose();
    expect(heard()).toBe('jump, jump done, stop');
    const other = node.addComponent(SkeletonAnimScene, 'rig/walker');
    other.play('walk', true, null, done);
    other.dispose();
    pass(1);
    expect([heard(), node.container?.container.numChildren]).toEqual(['', 0]);
  });
});

it('multiplies the rate asked for with that of the action', () => {
  const rate = () => (anim.native.children[0] as Figure).playbackRate;
  anim.setPlayRateScale('jump', 0.5);
  anim.play('jump', false, null, null, null, 2);
  expect(rate()).toBe(1);
  anim.play('jump');
  expect(rate()).toBe(0.5);
  anim.play('walk', true);
  expect(rate()).toBe(1);
});
