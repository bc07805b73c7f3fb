import { WebGLRenderTarget } from 'three';
import type { Colour } from '../../engine/three/colours';
import type { Camera3D } from '../../engine/three/Scene3D';
import type { Sprite } from '../../engine/tree/Sprite';
import { SceneRenderer } from './SceneRenderer';
import { type TextureHandle, TextureMgr } from './TextureMgr';

/**
 * A texture that a 3D scene is drawn into while the scene hangs on a shown node. Images show it by its name. Unless it is cleared
 * with a colour it keeps what was drawn before.
 */
export class UIRtt {
  private static g_nextID = 1;

  /** One unit of it is one pixel of the texture. */
  readonly scene: SceneRenderer;
  readonly name: string;
  private _rttH: TextureHandle | null;

  constructor(
    node: Sprite,
    readonly width: number,
    readonly height: number,
    clearColor?: Colour | null,
    clearFlag: Camera3D['clear'] = clearColor ? 'solid' : 'depth',
  ) {
    const target = new WebGLRenderTarget(width, height);
    target.texture.addEventListener('dispose', () => target.dispose());
    this.scene = SceneRenderer.create(node);
    this.scene.kept = true;
    this.scene.scene.order = -1;
    const { camera } = this.scene;
    camera.size = height;
    camera.target = target;
    camera.clear = clearFlag;
    camera.clearColour = clearColor ?? camera.clearColour;
    this.name = `_native_mask${UIRtt.g_nextID++}`;
    this._rttH = TextureMgr.me.wrap(this.name, target.texture);
  }

  /** An image that still shows the texture keeps it alive. */
  dispose(): void {
    if (!this._rttH) return;
    SceneRenderer.destroy(this.scene);
    this._rttH = TextureMgr.me.release(this._rttH);
  }

  // Between pixels of the texture (from the top left, y down) and the scene (from the middle, y up).

  x_UI2Scene(uix: number, offX = 0): number {
    return uix + offX - this.width / 2;
  }

  y_UI2Scene(uiy: number, offY = 0): number {
    return this.height / 2 - uiy - offY;
  }

  x_Scene2UI(x: number): number {
    return this.width / 2 + x;
  }

  y_Scene2UI(y: number): number {
    return this.height / 2 - y;
  }
}
