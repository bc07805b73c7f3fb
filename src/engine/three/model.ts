import { AnimationClip, type AnimationClipJSON, BufferAttribute, BufferGeometry, type Texture } from 'three';
import type { Texture as PixiTexture } from '../pixi';
import { shareTexture } from './picture';

/** A model's file: triangles, the picture that covers them (`atlas`, beside the file), and how they can move. */
export interface ModelFile {
  atlas?: string;
  /** x, y and z of each corner. */
  positions: number[];
  /** Where each corner lies on the picture, from its top left to its bottom right. */
  uvs: number[];
  /** Three corners a triangle, against the clock. */
  triangles: number[];
  /** As three.js writes them; their tracks (`.position`, `.quaternion`, `.scale`) move the model as a whole. */
  clips?: AnimationClipJSON[];
}

export interface Model {
  shape: BufferGeometry;
  texture: Texture | null;
  clips: readonly AnimationClip[];
}

/** Makes a model of what `loader` answers for its file. */
export function makeModel({ file, texture }: { file: ModelFile; texture: PixiTexture | null }): Model {
  const shape = new BufferGeometry();
  shape.setAttribute('position', new BufferAttribute(new Float32Array(file.positions), 3));
  shape.setAttribute('uv', new BufferAttribute(new Float32Array(file.uvs), 2));
  shape.setIndex(file.triangles);
  return { shape, texture: texture && shareTexture(texture.source), clips: file.clips?.map(makeClip) ?? [] };
}

/** three.js tells clips apart by their uuid, and files have none. */
const makeClip = (clip: AnimationClipJSON) => AnimationClip.parse({ ...clip, uuid: clip.name });
