import { Mesh, Texture, Vector4 } from 'three';
import type { ParticleDef } from '../../world/format/effect';
import { frameClock } from '../foundation/FrameClock';
import { canDraw, Graphics } from './pixi';
import { Cloud } from './three/Cloud';
import { makeQuad } from './three/Mesh3D';
import { trailMaterial } from './three/materials';
import { Node3D } from './three/Node3D';
import { Scene3D } from './three/Scene3D';
import { Sprite } from './tree/Sprite';
import { stage } from './tree/Stage';

const nothing: ParticleDef = { duration: 0, looping: false, max: 1, life: 1, speed: 0, size: 0, colours: [] };

/** Changes no colour. */
const same = [1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0];

/**
 * Has the graphics card make the programs of all 3D effects, of filters and of large shapes, by drawing nothing with them. That
 * takes a phone several frames, which would be missing when the first of them is shown.
 */
export function warmUp(): void {
  if (!canDraw()) return;
  const scene = new Scene3D();
  const cloud = new Cloud(nothing, { texture: new Texture(), frame: new Vector4(), aspect: 1 });
  const trail = new Mesh(makeQuad(0, 0), trailMaterial(null));
  scene.root.addChild(new Node3D()).object.add(cloud.mesh, trail);
  const flat = new Sprite();
  flat.view.addChild(makeClear());
  flat.colourFilters = [same];
  stage.addChildAt(scene, 0).addChild(flat);
  // In the second frame from here the first has been drawn. The materials stay: with the last of its kind a program goes.
  frameClock.later(0, () => frameClock.later(0, () => scene.destroy()));
}

/** A pixel without a colour, drawn as shapes of many corners are: apart from all others, with a program of their own. */
function makeClear(): Graphics {
  const shape = new Graphics().rect(0, 0, 1, 1).fill({ color: 0, alpha: 0 });
  shape.context.batchMode = 'no-batch';
  return shape;
}
