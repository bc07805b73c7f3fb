import { TableServer } from '../../src/data/tables/TableServer';
import { VornParticularDlg } from '../../src/dig/revival/VornParticularDlg';
import { Cfg } from '../../src/foundation/Cfg';
import { RedPacketRewardDlg } from '../../src/shop/redPackets/RedPacketRewardDlg';
import { DlgMgr } from '../../src/ui/DlgMgr';
import { EventRewardType, RandomEventRewardDlg } from '../../src/visitors/events/RandomEventRewardDlg';
import { vornId } from '../../world/tables/species';

const details = (id: number) =>
  DlgMgr.fetchDlg(VornParticularDlg, (dlg) => dlg.setVorn(TableServer.vornTable.getVorn(id)!));

function tellOfChild(): void {
  const { title, contentSave, rewardID: id, rewardNum: num } = Cfg.CustomerCfg.cryCustomerTips;
  RandomEventRewardDlg.Show({ id, num }, null, EventRewardType.Claim, title, contentSave);
}

/** What happens in the park, and what is found there. */
export const findWays: Record<string, () => void> = {
  VornParticularDlg: () => details(vornId(2, 3)),
  'VornParticularDlg, holy': () => details(vornId(100, 1)),
  RandomEventRewardDlg: tellOfChild,
  'RandomEventRewardDlg, guest': () =>
    RandomEventRewardDlg.Show(Cfg.CustomerCfg.randomEventDiamondReward, null, EventRewardType.Promote),
  RedPacketRewardDlg: () =>
    DlgMgr.fetchDlg(RedPacketRewardDlg, (dlg) => dlg.setData(2500, 500, vornId(2, 1), () => {})),
};
