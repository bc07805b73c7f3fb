import { ttt } from '../foundation/text';
import type { SceneNode } from '../scene/SceneNode';
import { MessageTip } from '../ui/dialogs/MessageTip';
import { Building } from './Building';
import { BuildingScene } from './BuildingScene';

/** The building site behind the last page. It is never saved. */
export class Construct extends Building {
  protected override onApplyNode(node: SceneNode): void {
    node.addComponent(ConstructScene, this);
  }
}

export class ConstructScene extends BuildingScene {
  get construct(): Construct {
    return this.building as Construct;
  }

  override onInit(construct: Construct): void {
    super.onInit(construct);
    const board = this.GetUIChild('shigongzhong');
    if (!board) return;
    board.touchable = true;
    board.onClick(this, () => MessageTip.popLittleTip(ttt('挖化石解锁更多沃恩')));
  }
}
