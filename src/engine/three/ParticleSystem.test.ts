import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { ParticleDef } from '../../../world/format/effect';
import { frameClock } from '../../foundation/FrameClock';
import { setRandomSource } from '../../foundation/random';
import { Texture, TextureSource } from '../pixi';
import { stage } from '../tree/Stage';
import { effectTree } from './effectTree';
import type { Node3D } from './Node3D';
import { ParticleSystem } from './ParticleSystem';
import { Scene3D } from './Scene3D';

const texture = new Texture({ source: new TextureSource({ width: 8, height: 8 }) });
let scene: Scene3D;
let trees: Node3D[];

beforeEach(() => {
  scene = stage.addChild(new Scene3D());
  trees = [];
});

afterEach(() => {
  for (const tree of trees) tree.destroy();
  scene.destroy();
  setRandomSource();
});

function make(def: Partial<ParticleDef> = {}): { tree: Node3D; system: ParticleSystem; stopped: () => void } {
  const usual = { duration: 1, looping: false, rate: 10, max: 20, life: 0.5, speed: 1, size: 1, colours: ['#ffffff'] };
  const particles = { picture: 'dot', ...usual, ...def };
  const file = { name: '', density: 1, frames: { dot: [0, 0, 8, 8] }, root: { name: 'top', particles } };
  const tree = effectTree({ file: file as never, texture });
  trees.push(tree);
  const system = tree.getPart(ParticleSystem)!;
  const stopped = vi.fn();
  system.on(ParticleSystem.STOPPED, null, stopped);
  return { tree, system, stopped };
}

const step = (seconds: number) => frameClock.step(seconds * 1000);

/** Moments at which the particles that are still remembered were born. */
function births({ drawing }: ParticleSystem): number[] {
  const { array } = (drawing as never as { geometry: { attributes: { life: { array: Float32Array } } } }).geometry
    .attributes.life;
  return [...array].filter((_, i) => i % 4 === 0).filter((birth) => birth >= 0);
}

describe('the end of a play', () => {
  it.each<[string, Partial<ParticleDef>, number]>([
    ['the last particle is gone', {}, 1.4],
    ['its duration is over, when the particles went before', { rate: 0, bursts: [{ at: 0, count: 3 }] }, 1],
    ['its delay has passed as well', { startDelay: 0.5 }, 1.9],
    ['particles that nobody sees would be gone', { picture: undefined }, 1.4],
  ])('comes when %s', (_, def, end) => {
    const { system, stopped } = make(def);
    system.play();
    for (let time = 0.05; time < end - 0.01; time += 0.05) step(0.05);
    expect(stopped).not.toHaveBeenCalled();
    step(0.1);
    step(9);
    expect(stopped).toHaveBeenCalledTimes(1);
  });

  it('is at once when code stops it, and leaves the next play its whole time', () => {
    const { system, stopped } = make();
    system.play();
    step(1.3);
    system.stop();
    expect([system.playing, births(system)]).toEqual([false, []]);
    expect(stopped).toHaveBeenCalledTimes(1);
    system.play();
    step(1.3);
    system.play();
    step(1.3);
    expect(stopped).toHaveBeenCalledTimes(1);
    step(0.2);
    expect(stopped).toHaveBeenCalledTimes(2);
  });

  it('waits while a node above is switched off', () => {
    const { tree, system, stopped } = make();
    scene.root.addChild(tree);
    system.play();
    scene.root.active = false;
    step(5);
    expect(stopped).not.toHaveBeenCalled();
    scene.root.active = true;
    step(5);
    expect(stopped).toHaveBeenCalledTimes(1);
  });
});

it('bears particles in time, whatever the length of the frames', () => {
  const def = { bursts: [{ at: 0.25, count: 2 }], life: 9 };
  const [smooth, rough] = [make(def).system, make(def).system];
  smooth.play();
  for (let i = 0; i < 20; i += 1) step(0.05);
  rough.play();
  step(3);
  expect(births(rough)).toHaveLength(12);
  expect(births(smooth).sort()).toEqual(births(rough).sort());
});

it('rests when it loops unseen, and does not catch up with a long gap', () => {
  const { tree, system, stopped } = make({ looping: true, bursts: [{ at: 0.5, count: 1 }] });
  scene.root.addChild(tree);
  system.play();
  stage.removeChild(scene);
  step(1);
  expect(births(system)).toEqual([]);
  stage.addChild(scene);
  step(1000.75);
  // Half a second of the flow, and the burst of the last round.
  expect(births(system).length).toBeOneOf([6, 7]);
  expect(Math.min(...births(system))).toBeGreaterThan(1000);
  expect(stopped).not.toHaveBeenCalled();
});

it('leaves the dice of the game alone but for one throw a play', () => {
  const dice = vi.fn(() => 0.5);
  setRandomSource(dice);
  const { system } = make({ startDelay: [0, 0.2] });
  system.play();
  for (let i = 0; i < 9; i += 1) step(0.1);
  expect(births(system).length).toBeGreaterThan(3);
  expect(dice).toHaveBeenCalledTimes(1);
});

it('plays copies on their own', () => {
  const { tree, system } = make();
  const copy = tree.clone();
  trees.push(copy);
  const stopped = vi.fn();
  copy.getPart(ParticleSystem)!.on(ParticleSystem.STOPPED, null, stopped);
  system.play();
  step(5);
  expect(stopped).not.toHaveBeenCalled();
  copy.getPart(ParticleSystem)!.play();
  step(0.5);
  expect([births(system).length, births(copy.getPart(ParticleSystem)!).length]).toEqual([0, 5]);
});
