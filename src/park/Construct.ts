import type { SceneNode } from '../scene/SceneNode';
import { Building } from './Building';
import { ConstructScene } from './ConstructScene';

/** The building site behind the last page. It is never saved. */
export class Construct extends Building {
  protected override onApplyNode(node: SceneNode): void {
    node.addComponent(ConstructScene, this);
  }
}
