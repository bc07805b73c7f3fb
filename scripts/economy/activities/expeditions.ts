import { RpcServer } from '../../../src/data/records/RpcServer';
import { DispatchDlg } from '../../../src/sidegames/expeditions/DispatchDlg';
import { ExploreDlg } from '../../../src/sidegames/expeditions/ExploreDlg';
import { ExploreMgr } from '../../../src/sidegames/expeditions/ExploreMgr';
import { ExplorerUpgradeDlg } from '../../../src/sidegames/expeditions/ExplorerUpgradeDlg';
import { DlgMgr } from '../../../src/ui/DlgMgr';
import type { Activity, ParkPlayer } from '../ParkPlayer';
import { accept, openScreen, press } from '../screens';

/** Hires whoever comes, collects from teams that are back, and sends everybody out again. */
export const expeditions: Activity = {
  name: 'expeditions',
  play(player) {
    const { me } = ExploreMgr;
    if (!me.refreshReminder() && !me.refreshExploreHireRemainder()) return;
    const screen = openScreen(ExploreDlg);
    hire(screen, player);
    press(screen, 'leftToggle');
    // The deepest pays best.
    for (let level = me.unlockLedgeNum; level > 0; level -= 1) {
      collect(screen, level, player);
      send(screen, level, player);
    }
    screen.Close();
  },
};

function hire(screen: ExploreDlg, player: ParkPlayer): void {
  press(screen, 'rightToggle');
  while (ExploreMgr.me.refreshExploreHireRemainder() && press(screen, 'ExplorerListCom/hireBtn')) {
    player.spend(2);
    DlgMgr.closeDlg(ExplorerUpgradeDlg);
  }
}

function collect(screen: ExploreDlg, level: number, player: ParkPlayer): void {
  const team = RpcServer.exploreData.getExploreTeamByLevel(level);
  if (!team || ExploreMgr.me.exploreTeamRemainSeconds(team.id) > 0) return;
  press(screen, `LedgeListCom/ledgeList/${level - 1}/overBtn`);
  accept();
  player.spend(3);
}

function send(screen: ExploreDlg, level: number, player: ParkPlayer): void {
  const { me } = ExploreMgr;
  const isOut = RpcServer.exploreData.getExploreTeamByLevel(level) !== undefined;
  if (isOut || me.getFreeTeamID() < 0 || me.allExplorerWorking) return;
  press(screen, `LedgeListCom/ledgeList/${level - 1}/exploreBtn`);
  const choice = DlgMgr.getDlg(DispatchDlg)!;
  press(choice, 'oneKeyBtn');
  press(choice, 'dispatchBtn');
  player.spend(3);
}
