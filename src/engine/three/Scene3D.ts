import { OrthographicCamera, type WebGLRenderTarget } from 'three';
import { RenderContainer, type Renderer, type WebGLRenderer } from '../pixi';
import { Sprite } from '../tree/Sprite';
import type { Colour } from './colours';
import { drawScene, earlyScenes } from './drawScene';
import { Node3D } from './Node3D';

/**
 * What a scene is seen with: an upright orthographic camera in the middle of the stage. Its place is that of a node that
 * belongs to the scene.
 */
export class Camera3D extends Node3D {
  /** Height of what it sees, in scene units. */
  size = 1280;
  near = 0.1;
  far = 1000;
  /** "depth" draws over the 2D picture beneath; "solid" covers it with the clear colour first. */
  clear: 'depth' | 'solid' = 'depth';
  clearColour: Colour = [0, 0, 0, 0];
  /** The scene is drawn into this texture, in its turn, instead of onto the stage. */
  target: WebGLRenderTarget | null = null;

  constructor(readonly lens = new OrthographicCamera()) {
    super('camera', lens);
  }
}

/**
 * A 3D scene that is at the same time a node of the 2D tree: it is drawn in its place among them, over what lies beneath,
 * and always covers the whole stage, wherever it hangs. Making one is cheap, and one that hangs nowhere costs nothing.
 */
export class Scene3D extends Sprite {
  /** What the scene shows hangs below it. */
  readonly root = new Node3D('scene');
  readonly camera = new Camera3D();
  /** On: it is used again, and only taken out when the node that it hangs on ends. */
  lasting = false;

  private _order = 0;

  constructor() {
    super(new RenderContainer({ render: (renderer: Renderer) => drawScene(this, renderer as WebGLRenderer) }));
    this.touchable = false;
    this.root._scene = this;
    this.root.object.add(this.camera.object);
    this.camera.object.position.z = 100;
  }

  /**
   * Scenes of a lower order are drawn first, wherever they hang: what one draws into a texture, others show in the same frame.
   */
  get order(): number {
    return this._order;
  }

  set order(order: number) {
    this._order = order;
    if (order < 0) earlyScenes.add(this);
    else earlyScenes.delete(this);
  }

  /** Takes everything out of the scene, and ends it unless told otherwise. */
  clearContent(destroy = true): void {
    for (const node of [...this.root.children]) {
      if (destroy) node.destroy();
      else node.removeSelf();
    }
  }

  override destroy(destroyChildren = true): void {
    if (this.lasting) {
      this.removeSelf();
      return;
    }
    this.order = 0;
    this.root.destroy();
    super.destroy(destroyChildren);
  }
}
