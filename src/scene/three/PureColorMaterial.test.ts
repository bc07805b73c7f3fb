/*
 * Checks how the shader gets registered and which defines the setters switch on. The tests share
 * the static fields of `PureColorMaterial` and must run in this order: the first needs a shader
 * that isn't registered yet, and the last makes a material with what the earlier ones registered.
 */
import { Vector4 } from 'three';
import { expect, it, vi } from 'vitest';
import { loader } from '../../engine/load/Loader';
import { Handler } from '../../foundation/Handler';
import { PureColorMaterial } from './PureColorMaterial';

it('registers its shader with the first call, which alone is answered', () => {
  expect(() => new PureColorMaterial()).toThrow('Pure_Color');
  const [first, second] = [vi.fn(), vi.fn()];
  PureColorMaterial.load_shader(Handler.create(null, first));
  PureColorMaterial.load_shader(Handler.create(null, second));
  expect([first.mock.calls.length, second.mock.calls.length]).toEqual([1, 0]);
});

it('fetches the texts of a shader that isn’t built in, and registers it with the second', () => {
  const { s_VS_Shader: vertex, s_PS_Shader: fragment } = PureColorMaterial;
  // Holds back each answer by its address, so that the test decides which text comes first.
  const files: Record<string, (text: string) => void> = {};
  vi.spyOn(loader, 'load').mockImplementation((url, done) => {
    files[url as string] = (text) => void done!.runWith(text);
  });
  // Empty texts and a lowered flag make `load_shader` start over.
  Object.assign(PureColorMaterial, { s_VS_Shader: '', s_PS_Shader: '', s_ShaderLoaded: false });
  const loaded = vi.fn();
  PureColorMaterial.load_shader(Handler.create(null, loaded));
  // Carriage returns go in here, yet the stored text must equal the original below, so line ends
  // have to be normalised on the way.
  files['shader/pure_color.frag'](fragment.replaceAll('\n', '\r\n'));
  expect([loaded.mock.calls.length, PureColorMaterial.init_shader()]).toEqual([0, false]);
  files['shader/pure_color.vert'](vertex);
  expect([loaded.mock.calls.length, PureColorMaterial.s_PS_Shader === fragment]).toEqual([1, true]);
  vi.restoreAllMocks();
});

it('leaves out of its shader what it does not use', () => {
  const material = new PureColorMaterial();
  const variant = () => Object.keys(material.defines).join();
  // A negative part alone doesn't switch exposure on.
  material.exposure = new Vector4(-0.2, 0, 0, 0);
  expect(variant()).toBe('');
  material.exposure = new Vector4(0, 0.2, 0, 0);
  material.tiling_offset = new Vector4(2, 2, 0, 0);
  // The names stand in the order in which the two setters ran.
  expect(variant()).toBe('EXPOSURE_CTRL,TILINGOFFSET');
  material.reset();
  expect(variant()).toBe('');
});
