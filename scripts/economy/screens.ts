import { frameClock } from '../../src/foundation/FrameClock';
import { descend } from '../../src/hand/place';
import type { GObject } from '../../src/kit/GObject';
import { GeneralRewardDlg } from '../../src/park/home/GeneralRewardDlg';
import { GeneralRewardMuchDlg } from '../../src/park/home/GeneralRewardMuchDlg';
import type { DlgBase } from '../../src/ui/DlgBase';
import { DlgMgr } from '../../src/ui/DlgMgr';
import { MessageBox } from '../../src/ui/dialogs/MessageBox';

// The game's own screens, played without anybody seeing them.

export function openScreen<Screen extends DlgBase>(type: new () => Screen): Screen {
  DlgMgr.fetchDlg(type);
  return DlgMgr.getDlg(type)!;
}

const isShown = (object: GObject | null): boolean => !object || (object.shown && isShown(object.parent));

/** Answers whether there was a button that could be pressed. */
export function press(dlg: DlgBase, path: string): boolean {
  const button = dlg.closed ? null : descend(dlg.window, path.split('/'));
  if (!button?.enabled || !button.touchable || !isShown(button)) return false;
  button.event('click');
  return true;
}

/** Says yes, and takes what is shown. */
export function accept(): void {
  const question = DlgMgr.getDlg(MessageBox);
  if (question && !press(question, 'btn')) press(question, 'btn3');
  const prizes = DlgMgr.getDlg(GeneralRewardMuchDlg);
  if (prizes) press(prizes, 'btn');
  DlgMgr.closeDlg(GeneralRewardDlg);
}

/** Lets time pass in steps that motions on the screen need. */
export function watchFor(seconds: number): void {
  for (let left = seconds; left > 0; left -= 0.05) frameClock.step(50);
}
