import {
  BackSide,
  type BufferGeometry,
  type Camera,
  ClampToEdgeWrapping,
  CustomBlending,
  FrontSide,
  LessDepth,
  Matrix4,
  type Object3D,
  OneMinusSrcAlphaFactor,
  RawShaderMaterial,
  RepeatWrapping,
  type Scene,
  SkinnedMesh,
  SrcAlphaFactor,
  type Texture,
  type WebGLRenderer,
} from 'three';

/** The texts of a shader in GLSL ES 1.00. */
export interface ShaderDef {
  vertex: string;
  fragment: string;
  /** What the texts call the parts of a mesh. */
  attributes: Record<string, 'position' | 'uv' | 'skinIndex' | 'skinWeight'>;
  /** What they call the way from the mesh to the picture. */
  matrix: string;
  /** What they call the ways of the joints that bend a mesh. "BONE" is there for meshes that have some. */
  bones?: string;
  /** The uniforms that each material sets for itself. */
  uniforms: readonly string[];
}

/** Where materials stand that nobody has moved. */
export const usualQueue = 3000;

const shaders = new Map<string, ShaderDef>();

/** Lets materials name the shader from now on. */
export function registerShader(name: string, shader: ShaderDef): void {
  shaders.set(name, shader);
}

/** "HIGHPRECISION" is there where the device can do it. */
const beginning = `
#ifdef GL_FRAGMENT_PRECISION_HIGH
#define HIGHPRECISION
#endif
`;

/** A material with a shader of the game's own. New ones lie over what is there, by their alpha, and show their front only. */
export class Material3D extends RawShaderMaterial {
  /** Within a scene, what has the lower number is drawn first. */
  renderQueue = usualQueue;
  private readonly _matrix = new Matrix4();
  private readonly _bones: { value: Float32Array | null } = { value: null };

  constructor(shaderName: string) {
    const shader = shaders.get(shaderName);
    if (!shader) throw new Error(`The shader "${shaderName}" is not registered`);
    const names = Object.entries(shader.attributes).map(([name, part]) => `#define ${name} ${part}\n`);
    super({
      vertexShader: beginning + names.join('') + shader.vertex,
      fragmentShader: beginning + shader.fragment,
      uniforms: Object.fromEntries(shader.uniforms.map((name) => [name, { value: null }])),
      transparent: true,
    });
    this.uniforms[shader.matrix] = { value: this._matrix };
    if (shader.bones) this.uniforms[shader.bones] = this._bones;
    this.reset();
  }

  /** Back to how a new one is drawn. */
  reset(): void {
    this.renderQueue = usualQueue;
    this.depthWrite = false;
    this.depthTest = true;
    this.depthFunc = LessDepth;
    this.blending = CustomBlending;
    this.blendSrc = SrcAlphaFactor;
    this.blendDst = OneMinusSrcAlphaFactor;
    this.blendSrcAlpha = this.blendDstAlpha = this.blendEquationAlpha = null;
  }

  /** Whether it is for meshes that bend. */
  set bends(bends: boolean) {
    this._define('BONE', bends);
  }

  /** A value that one of the shader's names stands for. */
  protected _get<T>(uniform: string): T | null {
    return this.uniforms[uniform].value;
  }

  protected _set(uniform: string, value: unknown): void {
    this.uniforms[uniform].value = value;
    this.uniformsNeedUpdate = true;
  }

  /**
   * Beyond its edges the texture begins anew with `repeat`, else its last pixels are drawn out. Loaded pictures have their
   * colours multiplied by their alpha, drawn ones don't: the shader is told by a define, the uniform's name and
   * "_PREMULTIPLIED".
   */
  protected _setTexture(uniform: string, texture: Texture | null, repeat = false): void {
    const wrapping = repeat ? RepeatWrapping : ClampToEdgeWrapping;
    if (texture && texture.wrapS !== wrapping) {
      texture.wrapS = texture.wrapT = wrapping;
      texture.needsUpdate = true;
    }
    this._define(`${uniform}_PREMULTIPLIED`, texture?.premultiplyAlpha ?? false);
    this._set(uniform, texture);
  }

  /** Chooses a variant of the shader. */
  protected _define(name: string, on: boolean): void {
    if (name in this.defines === on) return;
    if (on) this.defines[name] = '';
    else delete this.defines[name];
    this.needsUpdate = true;
  }

  override onBeforeRender(_: WebGLRenderer, __: Scene, camera: Camera, ___: BufferGeometry, object: Object3D): void {
    if (object instanceof SkinnedMesh) {
      // The joints take each corner into the scene, wherever its mesh is.
      this._matrix.multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse);
      this._bones.value = object.skeleton.boneMatrices as Float32Array;
    } else {
      this._matrix.multiplyMatrices(camera.projectionMatrix, object.modelViewMatrix);
    }
    this.uniformsNeedUpdate = true;
    // A picture drawn upside down, as those in textures are, turns every front into a back.
    this.side = camera.projectionMatrix.determinant() > 0 ? BackSide : FrontSide;
  }
}
