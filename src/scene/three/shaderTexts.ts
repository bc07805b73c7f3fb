import { loader } from '../../engine/load/Loader';
import { Handler } from '../../foundation/Handler';

/** A material class whose shader may be built in, or lie in two files. */
export interface ShaderOwner {
  /** The texts; empty until their files have come. */
  s_VS_Shader: string;
  s_PS_Shader: string;
  s_ShaderLoaded: boolean;
  s_Shader_Loaded_Handler: Handler | null;
  /** Registers the shader once both texts are there; answers whether it did. */
  init_shader(): boolean;
}

const files = [
  ['s_VS_Shader', 'vert'],
  ['s_PS_Shader', 'frag'],
] as const;

/** Sees to the shader at the first call, and runs that call's handler when it is registered. */
export function loadShader(owner: ShaderOwner, path: string, handler?: Handler | null): void {
  if (owner.s_ShaderLoaded) return;
  owner.s_ShaderLoaded = true;
  owner.s_Shader_Loaded_Handler = handler ?? null;
  if (owner.init_shader()) return;
  for (const [text, extension] of files) {
    const take = (content: string | null) => {
      owner[text] = (content ?? '').replace(/\r\n?/g, '\n');
      owner.init_shader();
    };
    loader.load(`${path}.${extension}`, Handler.create(null, take), 'text');
  }
}

/** Runs the handler of the first call, once. */
export function tellLoaded(owner: ShaderOwner): void {
  const handler = owner.s_Shader_Loaded_Handler;
  owner.s_Shader_Loaded_Handler = null;
  handler?.run();
}
