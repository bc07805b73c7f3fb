// Runs in the page: the gallery's player gets explorers, one team of whom is out.
import type { ExplorerVO } from '../../src/data/records/ExploreData';
import { RpcServer } from '../../src/data/records/RpcServer';
import { TimeUtil } from '../../src/foundation/TimeUtil';
import { DispatchDlg } from '../../src/sidegames/expeditions/DispatchDlg';
import { ExploreDetilDlg } from '../../src/sidegames/expeditions/ExploreDetilDlg';
import { ExploreDlg } from '../../src/sidegames/expeditions/ExploreDlg';
import { ExploreMgr } from '../../src/sidegames/expeditions/ExploreMgr';
import { ExplorerUpgradeDlg } from '../../src/sidegames/expeditions/ExplorerUpgradeDlg';
import { FireDlg } from '../../src/sidegames/expeditions/FireDlg';
import { RewardPreviewDlg } from '../../src/sidegames/expeditions/RewardPreviewDlg';
import { DlgMgr } from '../../src/ui/DlgMgr';

const qualities = [1, 2, 3, 4, 2, 1, 3];
const members = [2, 5];

/** Answers a good one of them. */
function hire(): ExplorerVO {
  qualities.forEach((quality, i) => {
    const teamID = members.includes(i + 1) ? 1 : -1;
    RpcServer.exploreData.setExplorer({ id: i + 1, time: 0, teamID, quality, buffId: (i % 5) + 1 });
  });
  return RpcServer.exploreData.getExplorer(3)!;
}

function showPreview(): void {
  hire();
  const startTime = TimeUtil.seconds;
  const rwds = ExploreMgr.me.getRewardArr({ members, level: 1 });
  const team = { id: 1, members, startTime, endTime: startTime + 9000, rwdGeted: false, level: 1, rwds };
  RpcServer.exploreData.setExploreTeam(team);
  DlgMgr.fetchDlg(RewardPreviewDlg, (dlg) => dlg.setTeam(team));
}

function showRoster(): void {
  hire();
  DlgMgr.fetchDlg(ExploreDlg, (dlg) => dlg.GetButton('rightToggle')!.fireClick());
}

function showDispatch(): void {
  hire();
  DlgMgr.fetchDlg(DispatchDlg, (dlg) => {
    dlg.setLedgeLevel(2);
    dlg.GetButton('oneKeyBtn')!.fireClick();
  });
}

export const expeditionWays: Record<string, () => void> = {
  ExploreDlg: () => DlgMgr.fetchDlg(ExploreDlg),
  'ExploreDlg, roster': showRoster,
  DispatchDlg: showDispatch,
  RewardPreviewDlg: showPreview,
  ExploreDetilDlg: () => DlgMgr.fetchDlg(ExploreDetilDlg, (dlg) => dlg.setExplorer(hire())),
  ExplorerUpgradeDlg: () => DlgMgr.fetchDlg(ExplorerUpgradeDlg, (dlg) => dlg.fillData(hire())),
  FireDlg: () => {
    hire();
    DlgMgr.fetchDlg(FireDlg, (dlg) => dlg.setExplorer([1, 3, 4], 2));
  },
};
