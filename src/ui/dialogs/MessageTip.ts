import { ease } from '../../engine/time/ease';
import { Cfg } from '../../foundation/Cfg';
import { frameClock } from '../../foundation/FrameClock';
import { isNumber } from '../../foundation/values';
import { DlgBase } from '../DlgBase';
import { DlgLayer } from '../DlgLayer';
import { DlgMgr } from '../DlgMgr';
import { LittleTipsDlg } from './LittleTipsDlg';
import { LoadDlg } from './LoadDlg';

/** Pictures until the configuration names others; "little" is none, but asks for a little tip. */
const earlyIcons = {
  info: 'UI/OutLoad/tip_info.png',
  success: 'UI/OutLoad/tip_success.png',
  warn: 'UI/OutLoad/tip_warn.png',
  error: 'UI/OutLoad/tip_error.png',
  little: 'little',
};

const usualDuration = 1.2;
const fadeDuration = 0.6;

type Maybe<T> = T | null;

/**
 * Short messages that go by themselves: one with a picture at a time, and beside it a little one that rises. Durations and
 * delays are seconds. Texts may hold marks; what players have written goes through `escapeMarks` first.
 */
export class MessageTip extends DlgBase {
  /** A picture that is there from the start. */
  static readonly LoaderWarn = 'ui://Loader/warn';

  private static _shown: MessageTip | null = null;

  private _callback: Maybe<() => void> = null;

  constructor() {
    super('MessageTip', DlgLayer.Top, 'Loader');
  }

  /** `callback` runs once, when the tip has gone or a newer one has taken its place. */
  static popTip(
    text: Maybe<string>,
    icon?: Maybe<string>,
    duration?: Maybe<number>,
    delay?: Maybe<number>,
    callback?: Maybe<() => void>,
  ): void {
    if (icon && icon === Cfg.MiniCfg?.Tip.little) {
      MessageTip.popLittleTip(text, duration, delay, null, callback);
      return;
    }
    if (!text) return;
    const show = () => MessageTip._replace(text, icon || icons().info, duration || usualDuration, callback ?? null);
    if (isNumber(delay)) frameClock.later(delay * 1000, show);
    else show();
  }

  static popInfoTip(text: Maybe<string>, duration?: Maybe<number>, delay?: Maybe<number>): void {
    MessageTip.popTip(text, icons().info, duration, delay);
  }

  static popSuccessTip(
    text: Maybe<string>,
    duration?: Maybe<number>,
    delay?: Maybe<number>,
    callback?: Maybe<() => void>,
  ): void {
    MessageTip.popTip(text, icons().success, duration, delay, callback);
  }

  static popWarnTip(text: Maybe<string>, duration?: Maybe<number>, delay?: Maybe<number>): void {
    MessageTip.popTip(text, icons().warn, duration, delay);
  }

  static popErrorTip(text: Maybe<string>, duration?: Maybe<number>, delay?: Maybe<number>): void {
    MessageTip.popTip(text, icons().error, duration, delay);
  }

  /** A line that rises from a point of the stage, by default its middle. */
  static popLittleTip(
    text: Maybe<string>,
    duration?: Maybe<number>,
    delay?: Maybe<number>,
    startPos?: Maybe<{ x: number; y: number }>,
    callback?: Maybe<() => void>,
  ): void {
    LittleTipsDlg.Play(text, duration, delay, startPos, callback);
  }

  private static _replace(text: string, icon: string, duration: number, callback: Maybe<() => void>): void {
    DlgMgr.createDlg(MessageTip, (tip) => {
      const before = MessageTip._shown;
      MessageTip._shown = tip;
      tip._callback = callback;
      tip.SetText('msg', text);
      tip.SetIcon('icon', icon);
      tip._narrow();
      tip.tweenTo(tip, { alpha: 0 }, fadeDuration, ease.quadIn, duration, tip.Close);
      // Whoever hears of its end may show yet another one, which takes this one's place.
      before?.Close();
    });
  }

  /** Ground and picture close in on a short text. */
  private _narrow(): void {
    const text = this.GetTextField('msg');
    const ground = this.GetUIChild('ground');
    if (!text || !ground) return;
    const spare = Math.max(0, (text.width - text.textWidth) / 2);
    ground.x += spare;
    ground.width -= spare * 2;
    this.GetUIChild('icon')!.x += spare;
  }

  override OnInit(): void {
    this.forbidWxUserBtn = false;
    // What the start has to say must lie over its screen.
    if (DlgMgr.getDlg(LoadDlg)) this.setLayer(DlgLayer.Topest);
  }

  override OnGetBGAlpha(): number {
    return 0;
  }

  override OnClose(): void {
    if (MessageTip._shown === this) MessageTip._shown = null;
    const callback = this._callback;
    this._callback = null;
    callback?.();
  }
}

function icons(): typeof earlyIcons {
  return Cfg.MiniCfg?.Tip ?? earlyIcons;
}
