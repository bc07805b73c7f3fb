import { loader } from '../../engine/load/Loader';
import { AppSetting } from '../../foundation/AppSetting';
import { DlgBase } from '../DlgBase';
import { DlgLayer } from '../DlgLayer';
import { DlgMgr } from '../DlgMgr';
import { ProgressBarWrapper } from '../widgets/ProgressBarWrapper';

const mostLines = 40;

/** The loading screen, there before anything else. What it is told while it isn't open is lost. */
export class LoadDlg extends DlgBase {
  private _bar: ProgressBarWrapper | null = null;
  private _retry: (() => void) | null = null;
  /** For developers; the oldest line first. */
  private _logs: string[] = [];
  private _fillTimer: number | null = null;

  constructor() {
    super('LoadDlg', DlgLayer.Topest, 'Loader');
  }

  static showLoading(): void {
    DlgMgr.fetchDlg(LoadDlg);
  }

  static closeLoading(): void {
    DlgMgr.closeDlg(LoadDlg);
  }

  static setVersion(text: string): void {
    DlgMgr.getDlg(LoadDlg)?.SetText('version', text);
  }

  /**
   * Title of the stage, and how far the start has come: 0 to 1. While the files of a long stage come, the bar goes on toward
   * `next`.
   */
  static setInfo(title: string, progress: number, next = progress): void {
    LoadDlg.setTitle(title);
    LoadDlg.setProgress(progress);
    DlgMgr.getDlg(LoadDlg)?._followFiles(progress, next);
  }

  static setTitle(title: string): void {
    DlgMgr.getDlg(LoadDlg)?._show(title, null);
  }

  static setProgress(progress: number): void {
    const bar = DlgMgr.getDlg(LoadDlg)?._bar;
    if (bar) bar.progress = progress;
  }

  static popError(error: string): void {
    LoadDlg.setTitle(error);
  }

  /** An error, with a button in the place of the bar until the start goes on. Answers false when the screen isn't open. */
  static offerRetry(error: string, retry: () => void): boolean {
    const dlg = DlgMgr.getDlg(LoadDlg);
    dlg?._show(error, retry);
    return Boolean(dlg);
  }

  /** A line on the screen of test builds. */
  static debug(...args: unknown[]): void {
    if (AppSetting.isTest) DlgMgr.getDlg(LoadDlg)?.addLog(args.join(' '));
  }

  override OnInit(): void {
    this._bar = this.wrapUI(ProgressBarWrapper, 'LoadProgress', 0);
    this.GetUIChild('retryBtn')?.onClick(this, () => this._retry?.());
  }

  /** The start must not lose its screen, however high the phone. */
  override OnBgClickClose(): boolean {
    return false;
  }

  private _followFiles(from: number, to: number): void {
    this._fillTimer = this.clearTimer(this._fillTimer);
    if (to <= from) return;
    const { ended: before } = loader.progress;
    this._fillTimer = this.addFrameTimer(-1, () => {
      const { pending, ended } = loader.progress;
      const reached = from + ((to - from) * (ended - before)) / Math.max(1, ended - before + pending);
      // A file may ask for others; the bar waits for them, and never goes back.
      if (this._bar && reached > this._bar.progress) this._bar.progress = reached;
    });
  }

  addLog(text: string): void {
    this._logs = [...this._logs, ...(text ?? '').split(/\r\n|\r|\n/)].slice(-mostLines);
    this.SetText('debug', this._logs.join('\n'));
  }

  private _show(title: string, retry: (() => void) | null): void {
    this._retry = retry;
    this.SetText('title', title);
    const [bar, button] = [this.GetUIChild('LoadProgress'), this.GetUIChild('retryBtn')];
    if (bar) bar.visible = !retry;
    if (button) button.visible = Boolean(retry);
  }
}
