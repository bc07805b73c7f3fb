import { type BufferGeometry, type Material, Mesh, PlaneGeometry } from 'three';
import type { Part3D } from './Node3D';

/** A flat rectangle about its node's origin, facing the camera, over which a texture lies upright. Share it between meshes. */
export function makeQuad(width: number, height: number): BufferGeometry {
  const quad = new PlaneGeometry(width, height);
  // The rows of our textures count from above.
  const uv = quad.getAttribute('uv');
  for (let i = 0; i < uv.count; i += 1) uv.setY(i, 1 - uv.getY(i));
  return quad;
}

/** A shape with a material. Both belong to whoever made them and outlive the mesh. */
export class Mesh3D implements Part3D {
  constructor(
    shape: BufferGeometry,
    material: Material,
    readonly drawing: Mesh = new Mesh(shape, material),
  ) {}

  clone(): Mesh3D {
    return new Mesh3D(this.drawing.geometry, this.drawing.material as Material);
  }

  destroy(): void {
    this.drawing.removeFromParent();
  }
}
