import type { BufferGeometry, Matrix4, MeshBasicMaterial, Quaternion, Vector3 } from 'three';
import { Animator3D } from '../../engine/three/Animator3D';
import { Mesh3D, makeQuad } from '../../engine/three/Mesh3D';
import type { Node3D } from '../../engine/three/Node3D';
import { Skin3D } from '../../engine/three/Skin3D';
import type { Transform3D } from '../../engine/three/Transform3D';
import { isNull, notNull } from '../../foundation/values';
import { PureColorMaterial } from './PureColorMaterial';
import { MatrixPool, QuaternionPool, Vec3Pool } from './valuePools';

/**
 * Work on 3D nodes. The transform's setters take a value fresh from its pool, which then belongs to the transform; the one
 * that it held until then goes back to the pool.
 */
export class Res3DUtil {
  private static readonly _quad_mesh_dic = new Map<string, BufferGeometry>();

  static get identityQuadMesh(): BufferGeometry {
    return Res3DUtil.fetchQuadMesh(1, 1);
  }

  /** Shared by all who ask for that size, and kept for the run. */
  static fetchQuadMesh(width: number, height: number): BufferGeometry {
    const key = `${width}x${height}`;
    let mesh = Res3DUtil._quad_mesh_dic.get(key);
    if (!mesh) Res3DUtil._quad_mesh_dic.set(key, (mesh = makeQuad(width, height)));
    return mesh;
  }

  static resetTrasform(transform: Transform3D): void {
    Res3DUtil.setLocalMatrix(transform, MatrixPool.fetchIdentity());
  }

  static setWorldMatrix(transform: Transform3D, value: Matrix4): void {
    replace(transform, 'worldMatrix', value, MatrixPool);
  }

  static setLocalMatrix(transform: Transform3D, value: Matrix4): void {
    replace(transform, 'localMatrix', value, MatrixPool);
  }

  static setPosition(transform: Transform3D, value: Vector3): void {
    replace(transform, 'position', value, Vec3Pool);
  }

  static setLocalPosition(transform: Transform3D, value: Vector3): void {
    replace(transform, 'localPosition', value, Vec3Pool);
  }

  static setRotation(transform: Transform3D, value: Quaternion): void {
    replace(transform, 'rotation', value, QuaternionPool);
  }

  static setLocalRotation(transform: Transform3D, value: Quaternion): void {
    replace(transform, 'localRotation', value, QuaternionPool);
  }

  static setLocalScale(transform: Transform3D, value: Vector3): void {
    replace(transform, 'localScale', value, Vec3Pool);
  }

  /** Degrees. */
  static setEuler(transform: Transform3D, value: Vector3): void {
    replace(transform, 'euler', value, Vec3Pool);
  }

  /** Degrees. */
  static setLocalEuler(transform: Transform3D, value: Vector3): void {
    replace(transform, 'localEuler', value, Vec3Pool);
  }

  /** A copy of the model in the game's own material: the first child of what is given, or all of it when there is none. */
  static spawnModel(res: Node3D): Node3D {
    const top = res.clone();
    const nodes = new Map<string, Node3D>();
    Res3DUtil.traverseChilds(top, (node) => void nodes.set(node.name, node));
    Res3DUtil.traverseChilds(top, (node) => {
      const mesh = node.getPart(Mesh3D);
      if (!mesh) return;
      const material = new PureColorMaterial();
      material.diffuse_texture = (mesh.drawing.material as MeshBasicMaterial).map;
      mesh.drawing.material = material;
      if (!(mesh instanceof Skin3D)) return;
      material.bends = true;
      mesh.follow(nodes);
    });
    const [model] = top.children;
    if (!model) return top;
    model.removeSelf();
    top.destroy();
    return model;
  }

  /** What moves the model at the root or below it. */
  static findAnimator(root: Node3D | null | undefined): Animator3D | null {
    return Res3DUtil.traverseChilds(root, (node) => node.getPart(Animator3D));
  }

  /** The first node of that name at the root or below it. */
  static findNode(name: string | null | undefined, root: Node3D | null | undefined): Node3D | null {
    if (isNull(name)) return null;
    return Res3DUtil.traverseChilds(root, (node) => (node.name === name ? node : null));
  }

  /** Visits each node before its children, until a visit answers something, and answers that. */
  static traverseChilds<T>(
    root: Node3D | null | undefined,
    callback: (node: Node3D) => T,
    rootInclude = true,
  ): NonNullable<T> | null {
    if (!root) return null;
    const found = rootInclude ? callback(root) : null;
    if (notNull(found)) return found;
    for (const child of root.children) {
      const below = Res3DUtil.traverseChilds(child, callback);
      if (below !== null) return below;
    }
    return null;
  }
}

function replace<Key extends keyof Transform3D>(
  transform: Transform3D,
  key: Key,
  value: Transform3D[Key],
  pool: { gabage(value: Transform3D[Key]): null },
): void {
  const old = transform[key];
  transform[key] = value;
  if (old !== value) pool.gabage(old);
}
