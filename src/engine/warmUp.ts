import { Mesh, Texture, Vector4 } from 'three';
import type { ParticleDef } from '../../world/format/effect';
import { frameClock } from '../foundation/FrameClock';
import { canDraw } from './pixi';
import { Cloud } from './three/Cloud';
import { makeQuad } from './three/Mesh3D';
import { trailMaterial } from './three/materials';
import { Node3D } from './three/Node3D';
import { Scene3D } from './three/Scene3D';
import { stage } from './tree/Stage';

const nothing: ParticleDef = { duration: 0, looping: false, max: 1, life: 1, speed: 0, size: 0, colours: [] };

/**
 * Has the graphics card make the programs of all 3D effects, by drawing nothing with them. That takes a phone several frames,
 * which would be missing when the first effect plays.
 */
export function warmUp(): void {
  if (!canDraw()) return;
  const scene = new Scene3D();
  const cloud = new Cloud(nothing, { texture: new Texture(), frame: new Vector4(), aspect: 1 });
  const trail = new Mesh(makeQuad(0, 0), trailMaterial(null));
  scene.root.addChild(new Node3D()).object.add(cloud.mesh, trail);
  stage.addChildAt(scene, 0);
  // In the second frame from here the first has been drawn. The materials stay: with the last of its kind a program goes.
  frameClock.later(0, () => frameClock.later(0, () => scene.destroy()));
}
