import { Event } from '../../engine/tree/Event';
import { stage } from '../../engine/tree/Stage';
import { Point } from '../../foundation/geometry';
import { press } from '../../kit/press';
import type { UiButton } from '../../kit/UiButton';
import { DlgBase } from '../DlgBase';
import { DlgLayer } from '../DlgLayer';
import { DlgMgr } from '../DlgMgr';
import { type BannerSettings, noBanner } from '../HostedDlg';

/** What the console did when the program began; the configuration may silence it later. */
const { log: _log, error: _error, warn: _warn } = console;

/** How far the thumb moves before it carries the button; less is a press. */
const dragStart = 12;

/** The console on the screen of a phone: a button that can be moved, and behind it all that was written. */
export class LogDlg extends DlgBase {
  /** Writing a line may open the dialog, and that may write lines. */
  private static _busy = false;

  /** From the thumb to the button that it holds. */
  private readonly _grip = new Point();
  private _dragging = false;

  constructor() {
    super('LogDlg', DlgLayer.Topest);
  }

  /** On: what the program writes to the console also comes here. */
  static open(on: boolean): void {
    if (on) {
      Object.assign(console, { log: LogDlg._hook, error: LogDlg._hook, warn: LogDlg._hook });
      DlgMgr.fetchDlg(LogDlg);
    } else {
      Object.assign(console, { log: _log, error: _error, warn: _warn });
      DlgMgr.closeDlg(LogDlg);
    }
  }

  /** Adds a line; opens the dialog when it is closed. */
  static log(...values: unknown[]): void {
    if (!values.length || LogDlg._busy) return;
    LogDlg._busy = true;
    const [first, ...others] = values;
    const line = [toJson(first), ...others.map(toWord)].join(' ');
    try {
      DlgMgr.fetchDlg(LogDlg, (dlg) => dlg._append(line));
    } finally {
      LogDlg._busy = false;
    }
  }

  private static readonly _hook = (...values: unknown[]): void => {
    LogDlg.log(...values);
    _log.apply(console, values);
  };

  override OnInit(): void {
    this._showContent(false);
    this._toggleBtn.on(Event.MOUSE_DOWN, this, this._grab);
    this._toggleBtn.onClick(this, this._toggle);
    this.GetButton('clearBtn')?.onClick(this, () => this.SetText('msg', '', 'contentPanel'));
  }

  override OnGetBGAlpha(): number {
    return 0;
  }

  override OnWxBanner(): BannerSettings {
    return noBanner;
  }

  private _append(line: string): void {
    const field = this.GetUIChild('msg', 'contentPanel');
    if (field) field.text += `${line}\n`;
  }

  private _showContent(shown: boolean): void {
    for (const name of ['contentBg', 'contentPanel', 'clearBtn']) {
      const part = this.GetUIChild(name);
      if (part) part.visible = shown;
    }
  }

  private _toggle(): void {
    this._showContent(!this.GetUIChild('contentBg')?.visible);
  }

  private _grab({ stageX, stageY }: Event): void {
    this._grip.setTo(this._toggleBtn.x - stageX, this._toggleBtn.y - stageY);
    this._dragging = false;
    this.addEvent(stage, Event.MOUSE_MOVE, this._drag);
    this.addEvent(stage, Event.ANY_RELEASE, this._letGo);
  }

  private _drag({ stageX, stageY }: Event): void {
    const button = this._toggleBtn;
    const x = this._grip.x + stageX;
    const y = this._grip.y + stageY;
    this._dragging ||= Math.hypot(x - button.x, y - button.y) >= dragStart;
    if (this._dragging) button.setXY(x, y);
  }

  private _letGo(): void {
    this.removeEvent(stage);
    if (this._dragging) press.cancelClick();
  }

  private get _toggleBtn(): UiButton {
    return this.GetButton('toggleBtn')!;
  }
}

function toWord(value: unknown): string {
  if (typeof value === 'function') return 'function';
  return typeof value === 'object' ? toJson(value) : String(value);
}

function toJson(value: unknown): string {
  try {
    return JSON.stringify(value) ?? String(value);
  } catch {
    return 'console error!';
  }
}
