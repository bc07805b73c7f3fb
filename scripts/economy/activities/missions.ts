import { DailyMissionMgr } from '../../../src/progression/missions/DailyMissionMgr';
import { MissionDlg } from '../../../src/progression/missions/MissionDlg';
import type { Activity } from '../ParkPlayer';
import { accept, openScreen, press } from '../screens';

/** Takes what the missions of the day pay. */
export const missions: Activity = {
  name: 'missions',
  play(player) {
    const mgr = DailyMissionMgr.me;
    if (!mgr.refreshReminder()) return;
    const paying = mgr.getSortedMissions().map(({ type }) => mgr.isMissionUnlocked(type) && mgr.missionRwdCanGet(type));
    const screen = openScreen(MissionDlg);
    screen.setToggle(false);
    const list = screen.GetUIComp('DailyMissionCom')!.getChild('missionList')!.asList!;
    for (const [i, pays] of paying.entries()) {
      if (!pays) continue;
      list.scrollToCell(i);
      press(screen, `DailyMissionCom/missionList/${i}`);
      player.spend(1.5);
    }
    press(screen, 'DailyMissionCom/getBtn');
    accept();
    player.spend(2);
    screen.Close();
  },
};
