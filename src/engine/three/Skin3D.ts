import { type Bone, type BufferGeometry, type Material, Matrix4, Skeleton, SkinnedMesh } from 'three';
import { Mesh3D } from './Mesh3D';
import type { Node3D } from './Node3D';

/** A node that bends a shape, and the way from the shape to that node as both were made. */
export interface Joint {
  name: string;
  inverse: Matrix4;
}

/** A shape that bends with other nodes of its model. Whoever has copied the model lets it `follow` the copies. */
export class Skin3D extends Mesh3D {
  declare readonly drawing: SkinnedMesh;

  constructor(
    shape: BufferGeometry,
    material: Material,
    private readonly _joints: readonly Joint[],
  ) {
    super(shape, material, new SkinnedMesh(shape, material));
    // It may reach far beyond where it was made.
    this.drawing.frustumCulled = false;
  }

  /** `nodes` are those of the model by their names. */
  follow(nodes: ReadonlyMap<string, Node3D>): void {
    const bones = this._joints.map(({ name }) => {
      const node = nodes.get(name);
      if (!node) throw new Error(`The model has no joint ${name}`);
      // three.js asks a bone for nothing but its place.
      return node.object as Bone;
    });
    const inverses = this._joints.map(({ inverse }) => inverse);
    this.drawing.bind(new Skeleton(bones, inverses), new Matrix4());
  }

  override clone(): Skin3D {
    return new Skin3D(this.drawing.geometry, this.drawing.material as Material, this._joints);
  }

  override destroy(): void {
    this.drawing.skeleton?.dispose();
    super.destroy();
  }
}
