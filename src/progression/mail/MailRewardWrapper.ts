import { Reward } from '../../data/Reward';
import type { RewardVO } from '../../data/rewards';
import { UIWrapperBase } from '../../ui/UIWrapperBase';

/** One of the things that a mail brings. */
export class MailRewardWrapper extends UIWrapperBase {
  resetData(reward: RewardVO): void {
    this.SetIcon('icon', Reward.icon(reward));
    this.SetText('numTxt', Reward.amount(reward));
  }
}
