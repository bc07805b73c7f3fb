import {
  AnimationClip,
  type AnimationClipJSON,
  BufferAttribute,
  BufferGeometry,
  Matrix4,
  MeshBasicMaterial,
  Quaternion,
  Vector3,
} from 'three';
import type { Texture as PixiTexture } from '../pixi';
import { Animator3D } from './Animator3D';
import { Mesh3D } from './Mesh3D';
import { Node3D } from './Node3D';
import { SharedTexture } from './SharedTexture';
import { type Joint, Skin3D } from './Skin3D';

/** So many joints can bend a shape. */
export const mostJoints = 24;

/** A node of a model: a shape, or only a place by which others hang, move and bend. */
export interface ModelNode {
  name?: string;
  position?: [x: number, y: number, z: number];
  /** A quaternion. */
  rotation?: [x: number, y: number, z: number, w: number];
  scale?: [x: number, y: number, z: number];
  /** x, y and z of each corner. */
  positions?: number[];
  /** Where each corner lies on the picture, from its top left to its bottom right. */
  uvs?: number[];
  /** Three corners a triangle, against the clock. */
  triangles?: number[];
  /** Lets other nodes bend the shape. */
  skin?: {
    /** Their names. */
    joints: string[];
    /** Four for each corner: which joints it follows, counted from 0. */
    indices: number[];
    /** Four for each corner: how much it follows each; 1 together. */
    weights: number[];
  };
  children?: ModelNode[];
}

/** A model's file: its nodes, the picture that covers them (`atlas`, beside the file), and how they can move. */
export interface ModelFile extends ModelNode {
  atlas?: string;
  /** As three.js writes them. Tracks move the model as a whole (`.position`) or a node of it (`tail.quaternion`). */
  clips?: AnimationClipJSON[];
}

/** Makes a model of what `loader` answers for its file: the only child of the node that comes back. */
export function makeModel({ file, texture }: { file: ModelFile; texture: PixiTexture | null }): Node3D {
  const top = new Node3D();
  const material = new MeshBasicMaterial({ map: texture && SharedTexture.of(texture.source) });
  const nodes = new Map<string, Node3D>();
  const shapes: [Node3D, ModelNode][] = [];
  const add = (parent: Node3D, def: ModelNode): Node3D => {
    const node = parent.addChild(placed(def));
    nodes.set(node.name, node);
    if (def.positions) shapes.push([node, def]);
    for (const child of def.children ?? []) add(node, child);
    return node;
  };
  const model = add(top, file);
  top.object.updateMatrixWorld(true);
  for (const [node, def] of shapes) node.addPart(meshOf(def, node, nodes, material));
  if (file.clips?.length) model.addPart(new Animator3D(file.clips.map(makeClip)));
  return top;
}

function placed({ name = '', position, rotation, scale }: ModelNode): Node3D {
  const node = new Node3D(name);
  // Clips find their nodes by it.
  node.object.name = name;
  if (position) node.transform.localPosition = new Vector3(...position);
  if (rotation) node.transform.localRotation = new Quaternion(...rotation);
  if (scale) node.transform.localScale = new Vector3(...scale);
  return node;
}

function meshOf(
  { positions = [], uvs = [], triangles = [], skin }: ModelNode,
  { object }: Node3D,
  nodes: ReadonlyMap<string, Node3D>,
  material: MeshBasicMaterial,
): Mesh3D {
  const shape = new BufferGeometry();
  const give = (name: string, values: number[], size: number) =>
    shape.setAttribute(name, new BufferAttribute(new Float32Array(values), size));
  give('position', positions, 3);
  give('uv', uvs, 2);
  shape.setIndex(triangles);
  if (!skin) return new Mesh3D(shape, material);
  if (skin.joints.length > mostJoints) throw new Error(`A shape has more than ${mostJoints} joints`);
  give('skinIndex', skin.indices, 4);
  give('skinWeight', skin.weights, 4);
  const joints = skin.joints.map((name): Joint => {
    const inverse = new Matrix4();
    const joint = nodes.get(name);
    if (joint) inverse.copy(joint.object.matrixWorld).invert().multiply(object.matrixWorld);
    return { name, inverse };
  });
  return new Skin3D(shape, material, joints);
}

/** three.js tells clips apart by their uuid, and files have none. */
const makeClip = (clip: AnimationClipJSON) => AnimationClip.parse({ ...clip, uuid: clip.name });
