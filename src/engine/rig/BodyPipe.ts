import { ExtensionType, type InstructionSet, type Renderer, type RenderPipe } from '../pixi';
import type { Body } from './Body';

/** Teaches pixi to draw figures: in one go with the pictures around them. */
export class BodyPipe implements RenderPipe<Body> {
  static readonly extension = { type: ExtensionType.WebGLPipes, name: 'figure' };

  constructor(private readonly _renderer: Renderer) {}

  addRenderable({ pieces }: Body, instructions: InstructionSet): void {
    const { batch } = this._renderer.renderPipes;
    for (const piece of pieces) {
      piece.follow();
      batch.addToBatch(piece, instructions);
    }
  }

  updateRenderable({ pieces }: Body): void {
    for (const piece of pieces) {
      piece.follow();
      piece._batcher.updateElement(piece);
    }
  }

  /** All skins of a figure lie in one atlas, so another one never changes the plan. */
  validateRenderable(): boolean {
    return false;
  }

  destroy(): void {}
}
