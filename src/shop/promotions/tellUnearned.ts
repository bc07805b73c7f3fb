import { ttt } from '../../foundation/text';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { FreePromoteResult, FreePromoteWay } from './FreePromote';

/** Tells whoever has broken off a video or a share what they are missing. */
export function tellUnearned(result: FreePromoteResult, way: FreePromoteWay): void {
  if (result !== FreePromoteResult.Cancel && result !== FreePromoteResult.Failed) return;
  if (way === FreePromoteWay.Adv) MessageTip.popLittleTip(ttt('看完视频才有额外奖励哦'));
  else if (way === FreePromoteWay.Share) MessageTip.popLittleTip(ttt('完成分享才有额外奖励啊'));
}
