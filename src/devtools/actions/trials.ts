/*
 * Panel actions for looking at things: they open trial dialogs, switch the display of roads or
 * play a reward screen. Dialogs are named by class and handed to DlgMgr, and some actions also
 * close the panel so that it doesn't cover what is to be seen. The sample rewards are built once
 * when the module loads, and each press shows and books that same list.
 */
import { book } from '../../data/booking';
import { RewardType, RewardVO } from '../../data/rewards';
import { Cfg } from '../../foundation/Cfg';
import { GeneralRewardMuchDlg } from '../../park/home/GeneralRewardMuchDlg';
import { SubscribeMsgMgr } from '../../social/SubscribeMsgMgr';
import { DlgMgr } from '../../ui/DlgMgr';
import { roadFlag } from '../../walkers/roads/CustomerRoadScene';
import { GMUtil } from '../GMUtil';
import { GMHpHeightDlg } from '../trials/GMHpHeightDlg';
import { GMShadowMakerDlg } from '../trials/GMShadowMakerDlg';
import { GMVornAddDlg } from '../trials/GMVornAddDlg';
import { ItemFlyTestDlg } from '../trials/ItemFlyTestDlg';
import { ParticleTestDlg } from '../trials/ParticleTestDlg';
import { UIEffectTestDlg } from '../trials/UIEffectTestDlg';
import type { PanelAction } from './action';

/** One of each kind. */
const sampleRewards = (
  [
    [2, 1000, RewardType.Item],
    [1, 1000, RewardType.Item],
    [15, 1, RewardType.Item],
    [16, 1, RewardType.Item],
    [403, 10, RewardType.Item],
    [10011, 10, RewardType.Vorn],
    [20021, 10, RewardType.Fossil],
    [20022, 10, RewardType.Fossil],
    [20023, 10, RewardType.Fossil],
    [20031, 10, RewardType.Fossil],
    [401, 10, RewardType.Item],
  ] as const
).map(([id, num, type]) => new RewardVO(id, num, type));

/** To see how something looks. */
export const trialActions = {
  subscribe: {
    label: '订阅测试',
    needsTouchEnd: true,
    run(panel) {
      // Asks first and closes the panel afterwards, so the request comes straight out of the
      // finished touch that this action demands.
      SubscribeMsgMgr.me.trySubScribe(Cfg.SubscribeMsgCfg.MsgArray, true);
      panel.Close();
    },
  },
  addVorns: { label: '增加沃恩', colour: '#CF3636', run: () => DlgMgr.fetchDlg(GMVornAddDlg) },
  showRoads: {
    label: '游览路径',
    // Flips the flag, with unset counting as false, so the first press stores true. Being a local
    // flag, it is still there at the next start.
    run: () => GMUtil.me.setLocalFlag(roadFlag, !GMUtil.me.getLocalFlag(roadFlag, false)),
  },
  shadows: { label: '沃恩影子展示', run: () => DlgMgr.fetchDlg(GMShadowMakerDlg) },
  lifeBars: { label: '血条高度配置', run: () => DlgMgr.fetchDlg(GMHpHeightDlg) },
  particles: {
    label: '粒子系统',
    run(panel) {
      DlgMgr.fetchDlg(ParticleTestDlg);
      panel.Close();
    },
  },
  effects: {
    label: 'UI效果测试',
    run(panel) {
      panel.Close();
      DlgMgr.toggleDlg(UIEffectTestDlg);
    },
  },
  rewards: {
    label: '领奖效果',
    // Opening the dialog books nothing. The rewards are booked only when the dialog calls the
    // function it gets as its last argument.
    run: () =>
      DlgMgr.fetchDlg(GeneralRewardMuchDlg, (dlg) =>
        dlg.fillData(sampleRewards, '', () => book({ gain: sampleRewards })),
      ),
  },
  flights: {
    label: '飞金币',
    run(panel) {
      DlgMgr.fetchDlg(ItemFlyTestDlg);
      panel.Close();
    },
  },
} satisfies Record<string, PanelAction>;
