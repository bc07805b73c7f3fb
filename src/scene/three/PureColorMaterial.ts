/*
 * Draws a texture or plain white, multiplied by a tint, brightness and alpha, with optional bones,
 * tiling, second tint and added light. `load_shader` has to lead to the registration in
 * `init_shader` before a material is made, since the constructor refers to the shader by name.
 * Optional features are compiled in by defines: their setters switch the define and store the
 * uniform together, so a material that doesn't use a feature doesn't pay for it in its shader.
 * `reset` goes through the same setters, which keeps defines and uniforms in step.
 */
import { type Texture, Vector4 } from 'three';
import type { Colour } from '../../engine/three/colours';
import { Material3D, registerShader } from '../../engine/three/Material3D';
import { mostJoints } from '../../engine/three/model';
import type { Handler } from '../../foundation/Handler';
import { loadShader, tellLoaded } from './shaderTexts';

/**
 * With `BONE` a vertex is moved by the sum of four bone matrices, each times its weight, before
 * the projection. `v_Split` carries the coordinate without tiling, so the border between the tints
 * stays put on the mesh when the texture is tiled or shifted.
 */
const vertex = `
attribute vec4 a_Position;
attribute vec2 a_Texcoord0;
uniform mat4 u_MvpMatrix;
#ifdef BONE
attribute vec4 a_BoneIndices;
attribute vec4 a_BoneWeights;
uniform mat4 u_Bones[${mostJoints}];
#endif
uniform vec4 u_TilingOffset;
varying vec2 v_Texcoord0;
varying vec2 v_Split;

void main() {
  vec4 place = a_Position;
#ifdef BONE
  mat4 skin = u_Bones[int(a_BoneIndices.x)] * a_BoneWeights.x + u_Bones[int(a_BoneIndices.y)] * a_BoneWeights.y
    + u_Bones[int(a_BoneIndices.z)] * a_BoneWeights.z + u_Bones[int(a_BoneIndices.w)] * a_BoneWeights.w;
  place = skin * place;
#endif
  gl_Position = u_MvpMatrix * place;
  v_Texcoord0 = a_Texcoord0;
#ifdef TILINGOFFSET
  v_Texcoord0 = a_Texcoord0 * u_TilingOffset.xy + u_TilingOffset.zw;
#endif
  v_Split = a_Texcoord0;
}`;

/**
 * Premultiplied colour is divided by its alpha first, so that the tint works on the straight
 * colour. Brightness scales all four channels, `u_Alpha` only the last, and exposure is added
 * after both, so neither dims it. White with brightness 0.5, alpha 0.5 and exposure 0.2 ends as
 * colour 0.7 and alpha 0.25.
 */
const fragment = `
#ifdef HIGHPRECISION
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D u_DiffuseTexture;
uniform vec4 u_BaseColor;
uniform vec4 u_BaseColor_2;
uniform float u_Color_Split;
uniform float u_Brightness;
uniform float u_Alpha;
uniform vec4 u_Exposure;
varying vec2 v_Texcoord0;
varying vec2 v_Split;

void main() {
  vec4 colour = vec4(1.0);
#ifdef DIFFUSEMAP
  colour = texture2D(u_DiffuseTexture, v_Texcoord0);
#ifdef u_DiffuseTexture_PREMULTIPLIED
  colour.rgb /= max(colour.a, 0.001);
#endif
#endif
  vec4 tint = u_BaseColor;
#ifdef COLOR_SPLIT
  if (v_Split.y >= u_Color_Split) tint = u_BaseColor_2;
#endif
  colour *= tint * u_Brightness;
  colour.a *= u_Alpha;
#ifdef EXPOSURE_CTRL
  colour.rgb += u_Exposure.rgb;
#endif
  gl_FragColor = colour;
}`;

/** The material of pictures and models in 3D scenes: a texture, tinted, lit and blended over what lies behind. */
export class PureColorMaterial extends Material3D {
  static readonly s_Shader_Name = 'Pure_Color';
  static s_VS_Shader = vertex;
  static s_PS_Shader = fragment;
  static s_ShaderLoaded = false;
  static s_Shader_Loaded_Handler: Handler | null = null;

  /** To be called before the first material is made. Only the first call counts, and runs its handler. */
  static load_shader(handler?: Handler | null): void {
    loadShader(PureColorMaterial, 'shader/pure_color', handler);
  }

  static init_shader(): boolean {
    const { s_VS_Shader: vertex, s_PS_Shader: fragment } = PureColorMaterial;
    // Answers false while either text is empty, so a call between the arrival of the two does no
    // harm.
    if (!vertex || !fragment) return false;
    registerShader(PureColorMaterial.s_Shader_Name, {
      vertex,
      fragment,
      attributes: {
        a_Position: 'position',
        a_Texcoord0: 'uv',
        a_BoneIndices: 'skinIndex',
        a_BoneWeights: 'skinWeight',
      },
      matrix: 'u_MvpMatrix',
      bones: 'u_Bones',
      uniforms: [
        'u_DiffuseTexture',
        'u_BaseColor',
        'u_TilingOffset',
        'u_Brightness',
        'u_BaseColor_2',
        'u_Color_Split',
        'u_Alpha',
        'u_Exposure',
      ],
    });
    // The shader is registered by now, so the handler can already make materials.
    tellLoaded(PureColorMaterial);
    return true;
  }

  constructor() {
    super(PureColorMaterial.s_Shader_Name);
  }

  /** The texture stays. */
  override reset(): void {
    super.reset();
    this.base_color_v4 = new Vector4(1, 1, 1, 1);
    // Null also removes the define, and the shader then takes the mesh's coordinates as they are.
    this.tiling_offset = null;
    this.brightness = 1;
    this.alpha = 1;
    this.exposure = new Vector4(0, 0, 0, 0);
    this.clear_color_split();
  }

  get diffuse_texture(): Texture | null {
    return this._get('u_DiffuseTexture');
  }

  set diffuse_texture(texture: Texture | null) {
    // Without a texture the sampling is left out, and the tint colours plain white.
    this._define('DIFFUSEMAP', texture !== null);
    this._setTexture('u_DiffuseTexture', texture);
  }

  /**
   * Reading gives the stored vector, while writing takes a `Colour` and spreads it into a new one.
   */
  get base_color(): Vector4 {
    return this._get('u_BaseColor')!;
  }

  set base_color(colour: Colour) {
    this.base_color_v4 = new Vector4(...colour);
  }

  /**
   * Has no getter of its own; the value is read through `base_color`.
   */
  set base_color_v4(colour: Vector4) {
    this._set('u_BaseColor', colour);
  }

  /** Factors for both texture coordinates, and what is added to them. */
  get tiling_offset(): Vector4 | null {
    return this._get('u_TilingOffset');
  }

  set tiling_offset(tiling: Vector4 | null) {
    this._define('TILINGOFFSET', tiling !== null);
    this._set('u_TilingOffset', tiling);
  }

  /** Makes the picture darker, and its alpha lower as well. */
  get brightness(): number {
    return this._get('u_Brightness')!;
  }

  set brightness(brightness: number) {
    this._set('u_Brightness', brightness);
  }

  get alpha(): number {
    return this._get('u_Alpha')!;
  }

  set alpha(alpha: number) {
    this._set('u_Alpha', alpha);
  }

  /** Light that is added in the end. */
  get exposure(): Vector4 | null {
    return this._get('u_Exposure');
  }

  set exposure(exposure: Vector4) {
    // Negative parts count only beside a positive one: (-0.2, 0, 0) changes nothing, but (-0.2,
    // 0.1, 0) also takes 0.2 from red. The fourth part is not used.
    this._define('EXPOSURE_CTRL', exposure.x > 0 || exposure.y > 0 || exposure.z > 0);
    this._set('u_Exposure', exposure);
  }

  /** Gives the rows of the texture from that part on another tint. */
  set_color_split(color_2: Colour, color_split: number): void {
    // With a `color_split` of 0.25, a coordinate y of 0.25 or more gets `color_2`, and what lies
    // below keeps the base colour.
    this._define('COLOR_SPLIT', true);
    this._set('u_BaseColor_2', new Vector4(...color_2));
    this._set('u_Color_Split', color_split);
  }

  /**
   * The second tint and the border stay stored but unread; `set_color_split` writes both anew.
   */
  clear_color_split(): void {
    this._define('COLOR_SPLIT', false);
  }
}
