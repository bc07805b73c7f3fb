import { expect, it, vi } from 'vitest';
import { Mesh3D } from '../../engine/three/Mesh3D';
import { stage } from '../../engine/tree/Stage';
import { frameClock } from '../../foundation/FrameClock';
import { Files, texture } from './fixture';
import { Model3D } from './Model3D';
import { PureColorMaterial } from './PureColorMaterial';
import { SceneRenderer } from './SceneRenderer';

const triangle = { positions: [0, 0, 0, 1, 0, 0, 0, 1, 0], uvs: [0, 1, 1, 1, 0, 0], triangles: [0, 1, 2] };

it('hangs a copy of its own below its root when the model has come, and takes it along', () => {
  // As the game's start does.
  PureColorMaterial.load_shader();
  const files = new Files({ bone: { file: { ...triangle, position: [3, 4, 5] }, texture: texture() } });
  const ready = vi.fn();
  const [one, two] = [Model3D.create('bone'), Model3D.create('bone')];
  one.onReady(ready);
  one.onReady(ready);
  files.come();
  expect(ready).toHaveBeenCalledExactlyOnceWith(one);
  const copy = one.sprite.children[0];
  expect([one.sprite.children.length, two.sprite.children[0] === copy, files.asked]).toEqual([1, false, ['bone']]);
  expect(copy.transform.localPosition.toArray()).toEqual([0, 0, 0]);
  const { drawing } = copy.getPart(Mesh3D)!;
  expect((drawing.material as PureColorMaterial).diffuse_texture?.image).toEqual({ width: 8, height: 8 });
  one.url = 'gone';
  expect([copy.destroyed, one.ready]).toEqual([true, false]);
  one.onReady(ready);
  files.come();
  expect([one.ready, one.sprite.children.length, ready.mock.calls.length]).toEqual([true, 0, 2]);
  for (const model of [one, two]) model.destroy();
});

it('plays the last clip that was asked for as soon as the model is there', () => {
  const clip = (name: string, x: number) => ({
    name,
    duration: 1,
    tracks: [{ name: '.position', type: 'vector', times: [0, 1], values: [0, 0, 0, x, 0, 0] }],
  });
  const files = new Files({
    crab: { file: { ...triangle, clips: [clip('left', -8), clip('right', 8)] }, texture: null },
  });
  const scene = SceneRenderer.create(stage);
  const crab = Model3D.create('crab');
  crab.putInScene(scene);
  crab.playAnimByName('left');
  crab.playAnimByName('right', 2);
  files.come();
  const [copy] = crab.sprite.children;
  frameClock.step(250);
  expect(copy.transform.localPosition.x).toBeCloseTo(4);
  crab.playAnimByName('left');
  frameClock.step(250);
  expect(copy.transform.localPosition.x).toBeCloseTo(-2);
  crab.destroy();
  SceneRenderer.destroy(scene);
});
