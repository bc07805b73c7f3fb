import { expect, test } from 'vitest';
import { DlgBase } from './DlgBase';
import { DlgMgr } from './DlgMgr';
import { startUI } from './fixture';

startUI([{ name: 'MailDlg' }]);

class MailDlg extends DlgBase {
  constructor() {
    super('MailDlg');
  }
}

test('a dialog whose package is there stands before the request returns, and is gone when it is closed', () => {
  let got: MailDlg | null = null;
  DlgMgr.fetchDlg(MailDlg, (dlg) => {
    got = dlg;
  });
  expect(DlgMgr.getDlg(MailDlg)).toBe(got);
  expect(got!.window.width).toBe(720);
  DlgMgr.closeDlg(MailDlg);
  expect(DlgMgr.getDlg(MailDlg)).toBe(null);
});
