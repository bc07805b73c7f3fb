/*
 * Panel actions about the running program: console, performance readings, hidden screens, garbage
 * collection, clock, socket and errors thrown on purpose. Entries mostly forward to one service,
 * and the longer ones are functions below the table. The console switch keeps its state in the
 * device's storage, from which both its label and its next press are worked out.
 */
import { Player } from '../../data/player/Player';
import { TimerServer } from '../../foundation/TimerServer';
import { TimeUtil } from '../../foundation/TimeUtil';
import { ttt } from '../../foundation/text';
import { xlaya } from '../../foundation/xlaya';
import { UIPackage } from '../../kit/UIPackage';
import { UiRoot } from '../../kit/UiRoot';
import { WS } from '../../link/WS';
import { MainDlg } from '../../park/home/MainDlg';
import { homeDoorSlot } from '../../park/home/services';
import { NativeFuncCaller } from '../../platform/native/NativeFuncCaller';
import { Platform } from '../../platform/Platform';
import type { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { LogDlg } from '../../ui/dialogs/LogDlg';
import { MessageBox } from '../../ui/dialogs/MessageBox';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { BattleGMPanel } from '../BattleGMPanel';
import { PerformancePanel } from '../PerformancePanel';
import type { PanelAction } from './action';

/** The start opens the console by it. */
const consoleKey = 'console';
const isConsoleOpen = () => Boolean(Platform.inst.getLocalStorage(consoleKey, false));
const consoleLabel = () => (isConsoleOpen() ? 'close debug' : 'open debug');

const fail = (where: string) => {
  throw new Error(`错误测试: ${where}`);
};

/** About the program itself: console, clock, links, reports. */
export const programActions = {
  console: {
    label: consoleLabel,
    run(_, button) {
      // Worked out before the storage is written, and the label after it, since both read the
      // stored value. From a stored false, this stores true, titles the button 'close debug' and
      // opens the dialog.
      const open = !isConsoleOpen();
      Platform.inst.setLocalStorage(consoleKey, open);
      button.title = consoleLabel();
      LogDlg.open(open);
    },
  },
  openID: { label: '打印OpenID', run: () => console.log(Player.openID) },
  performance: { label: '开启性能面板', run: () => PerformancePanel.toggle() },
  hideScreens: { label: '隐藏所有界面', run: hideScreens },
  hideButton: {
    label: '隐藏GM按钮',
    run() {
      // Either dialog may be absent, and then its part is skipped.
      DlgMgr.getDlg(MainDlg)?.setGMBtnVis(false);
      const battle = DlgMgr.getDlg(BattleGMPanel);
      if (battle) battle.visible = false;
    },
  },
  collectGarbage: { label: 'GC', run: () => Platform.inst.triggerGC() },
  time: { label: '时间', run: showTime },
  closeSocket: { label: '关闭socket', run: () => WS.me.close() },
  errors: {
    label: '错误测试',
    run() {
      // Errors come from three places: a plain timeout, the game's own timers and the click
      // handler. Both delayed ones have to be set up first, because the last call throws at once
      // and nothing after it would run.
      xlaya.setTimeout(() => fail('timeout'), 5000);
      TimerServer.me.delay(7, null, () => fail('TimerServer'));
      fail('click');
    },
  },
  timers: { label: '定时器数量', run: () => MessageTip.popLittleTip(ttt('数量') + TimerServer.me.timerCount) },
  fakePurchase: {
    label: '上报假支付事件',
    run() {
      const nothing = undefined;
      NativeFuncCaller.me.purchase(nothing, nothing, nothing, nothing, nothing, nothing, true, 6);
    },
  },
  channel: {
    label: '打印渠道+Android version',
    run() {
      const { channelName, androidVersion } = NativeFuncCaller.me;
      // A missing Android version leaves the end of the line empty.
      MessageBox.popOK(`渠道：${channelName},version:${androidVersion ?? ''}`);
    },
  },
} satisfies Record<string, PanelAction>;

/** Leaves the park alone on the screen, with a way back to the panel. */
function hideScreens(panel: DlgBase): void {
  DlgMgr.traverse((dlg) => {
    // Hidden, not closed: the dialogs still exist and can be found through DlgMgr. The panel that
    // was pressed stays visible.
    if (dlg !== panel) dlg.Hide();
  });
  const button = UIPackage.createObject('GameUI', 'CommonButton')?.asButton;
  // Without the button from the package, only the hiding takes place.
  if (!button) return;
  // Sits on the root and not in a dialog, so closing the panel doesn't take it along.
  UiRoot.inst.addChild(button);
  button.setXY(500, 50);
  button.title = 'GM';
  button.onClick(button, () => homeDoorSlot.use.developerPanel());
}

function showTime(): void {
  // Each clock is read once, so its formatted date and its raw seconds below show the same moment.
  const { seconds, localSeconds, isServerTimeOk } = TimeUtil;
  // Placeholders go by the position of the argument, not by their place in the text: {4} in the
  // first line is isServerTimeOk, the last argument.
  const text = ttt(
    '服务器时间({4}): <br>{0}<br>{1}<br>Laya时间: <br>{2}<br>{3}',
    TimeUtil.nowDate(seconds, 3),
    seconds,
    TimeUtil.nowDate(localSeconds, 3),
    localSeconds,
    isServerTimeOk,
  );
  MessageBox.popOK(text);
}
