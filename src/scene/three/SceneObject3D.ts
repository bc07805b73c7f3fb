/*
 * Remembers which scene an object was put in and hangs its sprite below a node of that scene, or
 * takes it off the tree.
 */
import type { Node3D } from '../../engine/three/Node3D';
import type { ISceneRenderable } from './ISceneRenderable';
import { Placed3D } from './Placed3D';
import type { SceneRenderer } from './SceneRenderer';

/** What screens put into 3D scenes: effects, images, models. */
export abstract class SceneObject3D extends Placed3D implements ISceneRenderable {
  private _scene: SceneRenderer | null = null;

  get scene(): SceneRenderer | null {
    return this._scene;
  }

  /**
   * While this is false, a UI3D binding that ends gives the scene back to the pool, unless the
   * scene is `kept`.
   */
  get sceneHold(): boolean {
    return false;
  }

  /**
   * A null scene leaves the default parent undefined, so the sprite is removed. An explicit null
   * parent removes it too, but the scene is still remembered.
   */
  putInScene(scene: SceneRenderer | null, parent: Node3D | null | undefined = scene?.root): void {
    this._scene = scene;
    if (parent) parent.addChild(this.sprite);
    else this.sprite.removeSelf();
  }

  abstract destroy(): void;
}
