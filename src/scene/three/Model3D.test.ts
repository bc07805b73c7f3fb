import { expect, it, vi } from 'vitest';
import { Mesh3D } from '../../engine/three/Mesh3D';
import { Files, texture } from './fixture';
import { Model3D } from './Model3D';
import { PureColorMaterial } from './PureColorMaterial';

const triangle = { positions: [0, 0, 0, 1, 0, 0, 0, 1, 0], uvs: [0, 1, 1, 1, 0, 0], triangles: [0, 1, 2] };

it('hangs a copy of its own below its root when the model has come, and takes it along', () => {
  // As the game's start does.
  PureColorMaterial.load_shader();
  const files = new Files({ bone: { file: triangle, texture: texture() } });
  const ready = vi.fn();
  const [one, two] = [Model3D.create('bone'), Model3D.create('bone')];
  one.onReady(ready);
  one.onReady(ready);
  files.come();
  expect(ready).toHaveBeenCalledExactlyOnceWith(one);
  const copy = one.sprite.children[0];
  expect([one.sprite.children.length, two.sprite.children[0] === copy, files.asked]).toEqual([1, false, ['bone']]);
  const { drawing } = copy.getPart(Mesh3D)!;
  expect((drawing.material as PureColorMaterial).diffuse_texture?.image).toEqual({ width: 8, height: 8 });
  one.url = 'gone';
  expect([copy.destroyed, one.ready]).toEqual([true, false]);
  one.onReady(ready);
  files.come();
  expect([one.ready, one.sprite.children.length, ready.mock.calls.length]).toEqual([true, 0, 2]);
  for (const model of [one, two]) model.destroy();
});
