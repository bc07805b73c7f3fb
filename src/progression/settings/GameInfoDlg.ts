/*
 * Puts the facts about the running game into one text when the dialog opens, and offers it for
 * selecting or copying. The text is built once, so its time and delay stay those of the opening,
 * and the copy equals what is shown.
 */
import { Player } from '../../data/player/Player';
import { TimeUtil } from '../../foundation/TimeUtil';
import { UiInput } from '../../kit/UiInput';
import { conchObject } from '../../platform/native/shell';
import { Platform } from '../../platform/Platform';
import { DlgBase } from '../../ui/DlgBase';
import { canCopy } from './copying';

/** What the support wants to know. */
export class GameInfoDlg extends DlgBase {
  constructor() {
    super('GameInfoDlg');
  }

  override OnInit(): void {
    const text = describeGame();
    const info = this.GetTextInput('info')!;
    info.text = text;
    // It can be selected, but not changed.
    this.addEvent(info, UiInput.INPUT, () => {
      info.text = text;
    });
    const copyBtn = this.GetUIChild('copyBtn')!;
    copyBtn.visible = canCopy();
    copyBtn.onClick(this, () => Platform.inst.copy2clipboard(text));
    // The hint about selecting by hand takes the button's place: exactly one of them is visible.
    this.GetUIChild('n0')!.visible = !canCopy();
  }
}

function describeGame(): string {
  // The empty first entry makes the text begin with a line break. Number drops the zeros that
  // toFixed leaves, so a delay of 0.5 reads "0.5" and not "0.500".
  const lines = [
    '',
    'OpenID: ',
    Player.uniqueID,
    'Time: ',
    TimeUtil.nowDate(null, 3),
    'Delay: ',
    String(Number(TimeUtil.delay.toFixed(3))),
  ];
  if (Platform.isNative) lines.push(`Laya:${conchObject()?.config?.getRuntimeVersion?.() ?? ''}`);
  return lines.join('\n');
}
