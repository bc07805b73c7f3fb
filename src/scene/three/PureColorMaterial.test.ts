import { Vector4 } from 'three';
import { expect, it, vi } from 'vitest';
import { Handler } from '../../foundation/Handler';
import { PureColorMaterial } from './PureColorMaterial';

it('registers its shader with the first call, which alone is answered', () => {
  expect(() => new PureColorMaterial()).toThrow('Pure_Color');
  const [first, second] = [vi.fn(), vi.fn()];
  PureColorMaterial.load_shader(Handler.create(null, first));
  PureColorMaterial.load_shader(Handler.create(null, second));
  expect([first.mock.calls.length, second.mock.calls.length]).toEqual([1, 0]);
});

it('leaves out of its shader what it does not use', () => {
  const material = new PureColorMaterial();
  const variant = () => Object.keys(material.defines).join();
  material.exposure = new Vector4(-0.2, 0, 0, 0);
  expect(variant()).toBe('');
  material.exposure = new Vector4(0, 0.2, 0, 0);
  material.tiling_offset = new Vector4(2, 2, 0, 0);
  expect(variant()).toBe('EXPOSURE_CTRL,TILINGOFFSET');
  material.reset();
  expect(variant()).toBe('');
});
