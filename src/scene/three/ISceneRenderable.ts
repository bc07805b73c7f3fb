import type { Node3D } from '../../engine/three/Node3D';
import type { SceneRenderer } from './SceneRenderer';

/** What can be put into a 3D scene and kept at the place of a UI object. */
export interface ISceneRenderable {
  readonly scene: SceneRenderer | null;
  /** Whether the scene is left alone when the object ends. */
  readonly sceneHold: boolean;
  /** Below a node of the scene, or its root; null takes it out. */
  putInScene(scene: SceneRenderer | null, parent?: Node3D | null): void;
  setPosition(x: number, y: number, z?: number | null, local?: boolean): void;
  setScale(sx: number, sy: number): void;
  destroy(): void;
}
