import type { Notices } from '../foundation/notices';
import type { LoadingScreen } from '../link/services';
import { LoadDlg } from './dialogs/LoadDlg';
import { MessageBox } from './dialogs/MessageBox';
import { MessageTip } from './dialogs/MessageTip';

// What the screens bring to the floors below.

export const notices: Notices = {
  askYesNo(message, title, confirmText, done, cancelText) {
    MessageBox.popYesNo(message, title, confirmText, cancelText).then((box) => box.setCloseDo(done));
  },
  askOK(message, done) {
    MessageBox.popOK(message, null, undefined, null, done);
  },
  infoTip: (text) => MessageTip.popInfoTip(text),
  errorTip: (text) => MessageTip.popErrorTip(text),
  littleTip: (text) => MessageTip.popLittleTip(text),
};

export const loadingScreen: LoadingScreen = {
  setInfo: (title, progress) => LoadDlg.setInfo(title, progress),
  popError: (text) => LoadDlg.popError(text),
  offerRetry: (text, retry) => LoadDlg.offerRetry(text, retry),
  debug: (...values) => LoadDlg.debug(...values),
  warn: (text) => MessageTip.popTip(text, MessageTip.LoaderWarn, 1),
};
