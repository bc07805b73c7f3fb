import { book } from '../../../src/data/booking';
import { RewardVO } from '../../../src/data/rewards';
import { GeneralRewardDlg } from '../../../src/park/home/GeneralRewardDlg';
import { RandomRwdMgr } from '../../../src/progression/gifts/RandomRwdMgr';
import type { Activity } from '../ParkPlayer';
import { accept } from '../screens';

let last = 0;

/** The reward bubble of the home screen. */
export const bubbles: Activity = {
  name: 'bubbles',
  play(player) {
    const { me } = RandomRwdMgr;
    const { randomRwdCfg: reward, appearTime } = me;
    if (!reward || appearTime === last) return;
    last = appearTime;
    if (player.watches()) {
      const gain = [RewardVO.item(reward.itemId, reward.num)];
      GeneralRewardDlg.show(book({ gain, mark: () => me.gainRandomReward(reward) }));
      accept();
      player.spend(2);
    }
    me.cutDownInterval();
    me.planNextRandomEvent();
  },
};
