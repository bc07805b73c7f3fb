/*
 * Draws a mesh with two textures in one opaque pass, both sampled from the same mesh coordinates.
 * `load_shader` hands the class to `loadShader`, `init_shader` registers the two texts under
 * `s_Shader_Name`, and the constructor passes that name to the base, so registration has to come
 * first. From then on the setters store textures and tilings under the uniform names that the
 * shader texts declare.
 */
import { NoBlending, type Texture, Vector4 } from 'three';
import { Material3D, registerShader } from '../../engine/three/Material3D';
import type { Handler } from '../../foundation/Handler';
import { loadShader, tellLoaded } from './shaderTexts';

/**
 * With a tiling of (2, 2, 0.5, 0) the coordinate (0.25, 1) becomes (1, 2).
 */
const vertex = `
attribute vec4 a_Position;
attribute vec2 a_Texcoord0;
uniform mat4 u_MvpMatrix;
uniform vec4 u_TilingOffset_0;
uniform vec4 u_TilingOffset_1;
varying vec2 v_Texcoord0;
varying vec2 v_Texcoord1;

void main() {
  gl_Position = u_MvpMatrix * a_Position;
  v_Texcoord0 = a_Texcoord0 * u_TilingOffset_0.xy + u_TilingOffset_0.zw;
  v_Texcoord1 = a_Texcoord0 * u_TilingOffset_1.xy + u_TilingOffset_1.zw;
}`;

/**
 * The sum needs the upper colour multiplied by its alpha and the lower one not, so each is
 * converted only when its texture is the other way. A straight upper 0.8 with alpha 0.5 over a
 * lower 0.4 gives 0.4 + 0.4 * 0.5 = 0.6. The bound of 0.001 keeps a lower alpha of 0 from dividing
 * by zero.
 */
const fragment = `
#ifdef HIGHPRECISION
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D u_DiffuseTexture_0;
uniform sampler2D u_DiffuseTexture_1;
varying vec2 v_Texcoord0;
varying vec2 v_Texcoord1;

void main() {
  vec4 below = texture2D(u_DiffuseTexture_0, v_Texcoord0);
  vec4 above = texture2D(u_DiffuseTexture_1, v_Texcoord1);
#ifdef u_DiffuseTexture_0_PREMULTIPLIED
  below.rgb /= max(below.a, 0.001);
#endif
#ifndef u_DiffuseTexture_1_PREMULTIPLIED
  above.rgb *= above.a;
#endif
  gl_FragColor = vec4(above.rgb + below.rgb * (1.0 - above.a), 1.0);
}`;

/** Lays one texture over another by its alpha, each with its own tiling; what lies behind is covered. */
export class MultiUVMaterial extends Material3D {
  static readonly s_Shader_Name = 'MultiUV';
  static s_VS_Shader = vertex;
  static s_PS_Shader = fragment;
  static s_ShaderLoaded = false;
  static s_Shader_Loaded_Handler: Handler | null = null;

  /** To be called before the first material is made. Only the first call counts, and runs its handler. */
  static load_shader(handler?: Handler | null): void {
    loadShader(MultiUVMaterial, 'shader/multi_uv', handler);
  }

  static init_shader(): boolean {
    const { s_VS_Shader: vertex, s_PS_Shader: fragment } = MultiUVMaterial;
    // Nothing is registered until both texts are there.
    if (!vertex || !fragment) return false;
    registerShader(MultiUVMaterial.s_Shader_Name, {
      vertex,
      fragment,
      attributes: { a_Position: 'position', a_Texcoord0: 'uv' },
      matrix: 'u_MvpMatrix',
      uniforms: ['u_DiffuseTexture_0', 'u_DiffuseTexture_1', 'u_TilingOffset_0', 'u_TilingOffset_1'],
    });
    // Comes after the registration, so that a handler may make a material at once.
    tellLoaded(MultiUVMaterial);
    return true;
  }

  constructor() {
    super(MultiUVMaterial.s_Shader_Name);
  }

  /** The textures stay. */
  override reset(): void {
    super.reset();
    this.renderQueue = 2000;
    // The shader has mixed the textures itself and writes an alpha of 1, so its colour simply
    // replaces what was drawn before.
    this.blending = NoBlending;
    this.tiling_offset_0 = this.tiling_offset_1 = new Vector4(1, 1, 0, 0);
  }

  get diffuse_texture_0(): Texture | null {
    return this._get('u_DiffuseTexture_0');
  }

  set diffuse_texture_0(texture: Texture | null) {
    this._setTexture('u_DiffuseTexture_0', texture, true);
  }

  get diffuse_texture_1(): Texture | null {
    return this._get('u_DiffuseTexture_1');
  }

  set diffuse_texture_1(texture: Texture | null) {
    this._setTexture('u_DiffuseTexture_1', texture, true);
  }

  /** Factors for both texture coordinates, and what is added to them. */
  get tiling_offset_0(): Vector4 {
    return this._get('u_TilingOffset_0')!;
  }

  set tiling_offset_0(tiling: Vector4) {
    this._set('u_TilingOffset_0', tiling);
  }

  get tiling_offset_1(): Vector4 {
    return this._get('u_TilingOffset_1')!;
  }

  set tiling_offset_1(tiling: Vector4) {
    this._set('u_TilingOffset_1', tiling);
  }
}
