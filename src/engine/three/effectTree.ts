import { Object3D } from 'three';
import type { EffectNodeDef } from '../../../world/format/effect';
import { Node3D } from './Node3D';
import { ParticleSystem } from './ParticleSystem';
import { type EffectResource, effectPicture } from './picture';
import { Trail3D } from './Trail3D';

/**
 * The top of an effect. Effects are flat, and who scales one above its top gives the factor of its height on the z axis,
 * leaving y at 1: here that factor comes to the height.
 */
class EffectObject extends Object3D {
  override updateMatrix(): void {
    super.updateMatrix();
    const above = this.parent?.matrixWorld.elements;
    if (!above) return;
    const height = Math.hypot(above[4], above[5], above[6]);
    const factor = height ? Math.hypot(above[8], above[9], above[10]) / height : 1;
    for (const index of [1, 5, 9, 13]) this.matrix.elements[index] *= factor;
  }
}

/** The node tree of a loaded effect, at rest. Whoever shows it plays its systems; `clone` makes further ones. */
export function effectTree(resource: EffectResource): Node3D {
  return build(resource, resource.file.root, new EffectObject());
}

function build(resource: EffectResource, def: EffectNodeDef, object?: Object3D): Node3D {
  const node = new Node3D(def.name, object);
  const { position = [0, 0, 0], rotation = [0, 0, 0], scale = [1, 1, 1], particles, trail } = def;
  node.object.position.set(...position);
  node.transform.localEuler = node.transform.localEuler.set(...rotation);
  node.object.scale.set(...scale);
  node.active = def.active ?? true;
  if (particles) node.addPart(new ParticleSystem(particles, effectPicture(resource, particles.picture)));
  if (trail) node.addPart(new Trail3D(trail, effectPicture(resource, trail.picture)));
  for (const child of def.children ?? []) node.addChild(build(resource, child));
  return node;
}
