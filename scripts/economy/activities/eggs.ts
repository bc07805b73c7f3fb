import { Cfg } from '../../../src/foundation/Cfg';
import { KnockEggDlg } from '../../../src/sidegames/eggs/KnockEggDlg';
import { KnockEggMgr } from '../../../src/sidegames/eggs/KnockEggMgr';
import type { Activity } from '../ParkPlayer';
import { accept, openScreen, press } from '../screens';

/** The free egg first, others for a video, and golden ones for diamonds that nobody else needs. */
export const eggs: Activity = {
  name: 'eggs',
  play(player) {
    const mgr = KnockEggMgr.me;
    if (!mgr.refreshReminder() && !mgr.getGoldRestTimes()) return;
    const isFree = mgr.getFreeSilverRestTimes() > 0;
    const isGolden = mgr.getGoldRestTimes() > 0 && player.spareDiamonds >= 2 * Cfg.KnockEggCfg.cost.num;
    const isSilver = mgr.getSilverRestTimes() > 0 && !mgr.silverInCD && (isFree || player.watches());
    if (!isSilver && !isGolden) return;
    const screen = openScreen(KnockEggDlg);
    press(screen, isSilver ? 'advBtn' : 'DmdBtn');
    player.spend(3);
    accept();
    player.spend(2);
    screen.Close();
  },
};
