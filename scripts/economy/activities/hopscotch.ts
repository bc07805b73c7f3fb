import { random } from '../../../src/foundation/random';
import { HopscotchDlg } from '../../../src/sidegames/hopscotch/HopscotchDlg';
import { HopscotchMgr } from '../../../src/sidegames/hopscotch/HopscotchMgr';
import type { Activity } from '../ParkPlayer';
import { accept, openScreen, press, watchFor } from '../screens';

const longestWalk = 20;

/** Throws the dice of the day. */
export const hopscotch: Activity = {
  name: 'hopscotch',
  play(player) {
    if (!HopscotchMgr.me.refreshReminder()) return;
    const screen = openScreen(HopscotchDlg);
    while (HopscotchMgr.me.diceNum > 0) {
      watchFor(0.3 + random());
      if (!press(screen, 'rollButton')) break;
      for (let seconds = 0; seconds < longestWalk && !screen.GetButton('rollButton')!.enabled; seconds += 1)
        watchFor(1);
      accept();
    }
    player.spend(2);
    screen.Close();
  },
};
