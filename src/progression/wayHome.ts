import type { DlgBase } from '../ui/DlgBase';
import { DlgMgr } from '../ui/DlgMgr';

/** With the money bar, and what flies over both. */
const homeScreens = ['MainDlg', 'MoneyTopDlg', 'TopDlg'];

/** Whether the player has left all screens but the home screen, and none is on its way. */
export function isHomeAlone(): boolean {
  let isAlone = true;
  DlgMgr.traverse(({ dlgName }) => (isAlone = homeScreens.includes(dlgName)), null, 'r');
  return isAlone;
}

/**
 * Brings the player home from what he only looks at; answers whether he is there. In the midst of something he stays where he is:
 * a run, a fight, a film or a question, which no stray tap can end, is his alone to end.
 */
export function bringHome(): boolean {
  const open: DlgBase[] = [];
  DlgMgr.traverse((dlg) => homeScreens.includes(dlg.dlgName) || open.push(dlg));
  if (open.some((dlg) => !dlg.OnBgClickClose())) return false;
  // The newest first: it may show the one again that it has hidden.
  for (const dlg of open.reverse()) dlg.Close();
  return true;
}
