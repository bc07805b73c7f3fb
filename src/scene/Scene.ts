import type { GObject } from '../kit/GObject';
import { SceneCamera } from './SceneCamera';
import { type ComponentType, SceneNode, type SpriteDisposer } from './SceneNode';
import type { SceneNodeComponent } from './SceneNodeComponent';
import { SceneProjector } from './SceneProjector';

/** Nodes over one component of the UI kit, seen through a camera. Its owner disposes the nodes that it made. */
export class Scene {
  private readonly _root: SceneNode;
  private readonly _camera: SceneCamera;
  private readonly _projector: SceneProjector;

  constructor(sprite?: GObject | null) {
    this._root = SceneNode.create(this, sprite);
    this._root.refreshActive();
    const cameraNode = this._root.createChild();
    this._camera = cameraNode.addComponent(SceneCamera, this._root);
    this._projector = cameraNode.addComponent(SceneProjector);
  }

  get root(): SceneNode {
    return this._root;
  }

  get camera(): SceneCamera {
    return this._camera;
  }

  get projector(): SceneProjector {
    return this._projector;
  }

  /** A node of this scene that hangs nowhere yet. */
  createNode(spriteOrName?: GObject | string | number | null, disposeSprite?: SpriteDisposer): SceneNode {
    return SceneNode.create(this, spriteOrName, disposeSprite);
  }

  /** Visits every node below the root, each before its children, until an answer is false. */
  traverseNodes(callback: (node: SceneNode) => unknown, thisObj?: unknown): boolean {
    return this._root.traverse(callback, thisObj, true);
  }

  traverseComponents<T extends SceneNodeComponent>(
    type: ComponentType<T>,
    callback: (component: T) => unknown,
    thisObj?: unknown,
  ): void {
    this._root.traverseComponents(type, callback, thisObj, true);
  }

  stage2sceneX(x: number): number {
    return x - this._root.localX;
  }

  stage2sceneY(y: number): number {
    return y - this._root.localY;
  }

  scene2stageX(x: number): number {
    return x + this._root.localX;
  }

  scene2stageY(y: number): number {
    return y + this._root.localY;
  }
}
