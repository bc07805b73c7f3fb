import { ttt } from '../foundation/text';
import { MessageTip } from '../ui/dialogs/MessageTip';
import { BuildingScene } from './BuildingScene';
import type { Construct } from './Construct';

/** The page of the building site, with the board that says how to go on. */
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
