import { book } from '../../../src/data/booking';
import { RewardVO } from '../../../src/data/rewards';
import { Cfg } from '../../../src/foundation/Cfg';
import { TimeUtil } from '../../../src/foundation/TimeUtil';
import { GeneralRewardDlg } from '../../../src/park/home/GeneralRewardDlg';
import { functionSlot } from '../../../src/park/services';
import { RandomRwdMgr } from '../../../src/progression/gifts/RandomRwdMgr';
import type { Activity } from '../ParkPlayer';
import { accept } from '../screens';

let last = 0;

/** Whoever opens the game anew waits for the first bubble as long as at first. */
export function beginBubbles(): void {
  const { me } = RandomRwdMgr;
  me.init();
  if (functionSlot.use.isFuncOpen(Cfg.FuncList.randomRwd)) me.planNextRandomEvent();
}

/** The reward bubble of the home screen. Whoever digs for longer than it stays has missed it. */
export const bubbles: Activity = {
  name: 'bubbles',
  play(player) {
    const { me } = RandomRwdMgr;
    const { randomRwdCfg: reward, appearTime } = me;
    if (!reward || appearTime === last) return;
    last = appearTime;
    const isThere = TimeUtil.nowTime - appearTime <= Cfg.RandomRwdCfg.existDuration;
    if (isThere && player.watches()) {
      const gain = [RewardVO.item(reward.itemId, reward.num)];
      GeneralRewardDlg.show(book({ gain, mark: () => me.gainRandomReward(reward) }));
      accept();
      player.spend(2);
    }
    me.cutDownInterval();
    me.planNextRandomEvent();
  },
};
