import { Promise5T } from '../../foundation/Promise5';
import { ttt } from '../../foundation/text';
import { smartCall } from '../../foundation/values';
import { BGAsk } from '../../link/BGAsk';
import { DlgBase } from '../DlgBase';
import { DlgLayer } from '../DlgLayer';
import { DlgMgr } from '../DlgMgr';
import { keepTapsOff, secondsToSee } from '../keepTapsOff';
import { UIDocker } from '../UIDocker';

export const BtnID = { OK: 0, Cancel: 1, SysClose: 2 } as const;
/** What a press on OK costs: the button shows it. */
export const BtnType = { Normal: 0, Share: 1, Advideo: 2 } as const;
export const BtnStyle = { Ok: 0, YesNo: 1 } as const;

const costIcons: Record<number, string | undefined> = {
  [BtnType.Share]: 'ui://GameUI/icon_share',
  [BtnType.Advideo]: 'ui://GameUI/icon_video',
};

const secondsOfRest = 1;

type Maybe<T> = T | null;
type Answer = Maybe<(btn: MessageBoxBtn) => unknown>;

/** What was asked; the callbacks get it back. */
export interface MessageBoxBtn {
  id: number;
  text?: Maybe<string>;
  noText?: Maybe<string>;
  callee?: unknown;
  callback?: Answer;
  noCallback?: Answer;
  // biome-ignore lint/suspicious/noExplicitAny: whatever the caller wants back
  userdata?: any;
  dlg: MessageBox;
  type: number;
  style?: number;
}

/**
 * Asks the player: one button, or yes and no. Several boxes may be open, the newest on top. Texts may hold marks; what
 * players have written goes through `escapeMarks` first.
 */
export class MessageBox extends DlgBase {
  private _autoClose = true;
  /** Whether OK or yes was pressed. */
  private _btnClicked = false;
  private _btn: MessageBoxBtn | null = null;
  private _closeCall: ((confirmed: boolean) => void) | null = null;

  constructor() {
    super('MessageBox', DlgLayer.Topest);
  }

  /** `delayClose` closes it after so many seconds; `noSysClose` leaves the player no other way than the button. */
  static popOK(
    msg: string,
    title?: Maybe<string>,
    btnText: Maybe<string> = ttt('确定'),
    callee?: unknown,
    callback?: Answer,
    userdata?: unknown,
    autoClose?: Maybe<boolean>,
    btnType?: Maybe<number>,
    delayClose?: Maybe<number>,
    noSysClose?: Maybe<boolean>,
  ): Promise5T<MessageBox> {
    const btn = { text: btnText, callee, callback, userdata, type: btnType ?? BtnType.Normal };
    return MessageBox._pop(msg, title, btn, autoClose, delayClose, noSysClose);
  }

  static popYesNo(
    msg: string,
    title?: Maybe<string>,
    btnText?: Maybe<string>,
    noBtnText?: Maybe<string>,
    callee?: unknown,
    callback?: Answer,
    noCallback?: Answer,
    userdata?: unknown,
    autoClose?: Maybe<boolean>,
    btnType?: Maybe<number>,
    delayClose?: Maybe<number>,
    noSysClose?: Maybe<boolean>,
  ): Promise5T<MessageBox> {
    const texts = { text: btnText || ttt('确 定'), noText: noBtnText || ttt('取 消') };
    const type = btnType ?? BtnType.Normal;
    const btn = { ...texts, callee, callback, noCallback, userdata, type, style: BtnStyle.YesNo };
    return MessageBox._pop(msg, title, btn, autoClose, delayClose, noSysClose);
  }

  private static _pop(
    msg: string,
    title: Maybe<string> | undefined,
    btn: Omit<MessageBoxBtn, 'id' | 'dlg'>,
    autoClose: Maybe<boolean> | undefined,
    delayClose: Maybe<number> | undefined,
    noSysClose: Maybe<boolean> | undefined,
  ): Promise5T<MessageBox> {
    return new Promise5T((resolve) => {
      DlgMgr.createDlg(MessageBox, (box) => {
        box.setMsg(msg, title, { id: BtnID.OK, ...btn, dlg: box });
        box.setAutoClose(autoClose ?? true, delayClose, noSysClose);
        resolve(box);
      });
    });
  }

  override OnInit(): void {
    this.GetButton('btn')?.onClick(this, this._onYes);
    this.GetButton('btn3')?.onClick(this, this._onYes);
    this.GetButton('btn2')?.onClick(this, this._onNo);
    // The second tap of a quick finger is no answer: it would buy what the first one only asked about.
    this.window.touchable = false;
    this.whenSeen(() => {
      if (BGAsk.loginData.valid) this.dock(UIDocker.Dock.Bubble);
      this.addDelayTimer(secondsToSee, () => {
        this.window.touchable = true;
      });
    });
  }

  override OnBgClickClose(): boolean {
    return false;
  }

  override OnClose(): void {
    this._closeCall?.(this._btnClicked);
  }

  /** Some other offer may lie where the answer was: who goes on tapping would ask for that one, and say yes again. */
  protected override _restFinger(): void {
    super._restFinger();
    keepTapsOff(secondsOfRest, DlgMgr.getLayerRoot(DlgLayer.Normal));
  }

  setMsg(msg: string, title?: Maybe<string>, btn?: Maybe<MessageBoxBtn>): void {
    this.SetText('msg', msg);
    if (title) this.SetText('title', title);
    if (btn) {
      this._btn = btn;
      this._showButtons(btn);
    }
    const isChoice = this._btn?.style === BtnStyle.YesNo;
    const style = this.rootComponent.getController('DlgStyle');
    if (style) style.pageName = isChoice ? 'YesNo' : 'OK';
    const tone = this.GetButton('btn')?.getController('tone');
    if (tone) tone.pageName = isChoice ? 'choice' : 'agree';
  }

  setAutoClose(autoClose: boolean, delayClose?: Maybe<number>, noSysClose?: Maybe<boolean>): void {
    this._autoClose = autoClose;
    if (delayClose) this.addDelayTimer(delayClose, this.Close);
    const close = this.GetUIChild('sys_closeButton');
    if (noSysClose && close) close.visible = false;
  }

  /** Runs when the box has closed, in whatever way, with whether OK or yes was pressed. */
  setCloseDo(func: (confirmed: boolean) => void): void {
    this._closeCall = func;
  }

  private _showButtons({ text, noText, type }: MessageBoxBtn): void {
    this.SetText('btn', text || ttt('确定'));
    this.SetText('btn3', text || ttt('确定'));
    this.SetText('btn2', noText || ttt('取消'));
    const icon = costIcons[type];
    const plain = this.GetButton('btn');
    const costly = this.GetButton('btn3');
    if (plain) plain.visible = !icon;
    if (!costly) return;
    costly.visible = Boolean(icon);
    if (icon) costly.icon = icon;
  }

  private _onYes(): void {
    this._btnClicked = true;
    if (this._autoClose) this.Close();
    if (this._btn) smartCall(this._btn.callback, this._btn.callee, this._btn);
  }

  private _onNo(): void {
    if (this._autoClose || !this._btn?.noCallback) this.Close();
    if (this._btn) smartCall(this._btn.noCallback, this._btn.callee, this._btn);
  }
}
