import { ExtensionType, type InstructionSet, type Renderer, type RenderPipe } from '../pixi';
import type { Body } from './Body';

/** Teaches pixi to draw figures: in one go with the pictures around them. */
export class BodyPipe implements RenderPipe<Body> {
  static readonly extension = { type: ExtensionType.WebGLPipes, name: 'figure' };

  constructor(private readonly _renderer: Renderer) {}

  addRenderable({ mesh }: Body, instructions: InstructionSet): void {
    this._renderer.renderPipes.batch.addToBatch(mesh, instructions);
  }

  updateRenderable({ mesh }: Body): void {
    mesh._batcher.updateElement(mesh);
  }

  /** All skins of a figure lie in one atlas, so another one never changes the plan. */
  validateRenderable(): boolean {
    return false;
  }

  destroy(): void {}
}
