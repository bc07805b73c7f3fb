/*
 * Passes a drawing's triangles to pixi's batch pipe and tells whether an update in place is
 * enough. Reading `triangles` redraws a stale drawing first, so the methods work on current
 * indices.
 */
import { ExtensionType, type InstructionSet, type Renderer, type RenderPipe } from '../pixi';
import type { Drawing } from './Drawing';

/** Teaches pixi to draw our drawings. */
export class DrawingPipe implements RenderPipe<Drawing> {
  static readonly extension = { type: ExtensionType.WebGLPipes, name: 'drawing' };

  constructor(private readonly _renderer: Renderer) {}

  addRenderable({ triangles }: Drawing, instructions: InstructionSet): void {
    // Remembered even when empty, since validation compares this very array by identity.
    triangles.planned = triangles.indices;
    if (triangles.indexSize) this._renderer.renderPipes.batch.addToBatch(triangles, instructions);
  }

  updateRenderable({ triangles }: Drawing): void {
    if (triangles.indexSize) triangles._batcher.updateElement(triangles);
  }

  /** Whether a drawing has changed so much that pixi has to plan anew. */
  validateRenderable({ triangles }: Drawing): boolean {
    const { planned, indices, texture } = triangles;
    // A replaced index array calls for a new plan, except while `planned` is null.
    if (!planned || planned !== indices) return planned !== null;
    return indices.length > 0 && !triangles._batcher.checkAndUpdateTexture(triangles, texture);
  }

  destroy(): void {}
}
