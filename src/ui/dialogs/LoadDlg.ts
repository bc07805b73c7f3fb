import { AppSetting } from '../../foundation/AppSetting';
import { DlgBase } from '../DlgBase';
import { DlgLayer } from '../DlgLayer';
import { DlgMgr } from '../DlgMgr';
import { ProgressBarWrapper } from '../widgets/ProgressBarWrapper';

const mostLines = 40;

/** The loading screen, there before anything else. What it is told while it isn't open is lost. */
export class LoadDlg extends DlgBase {
  private _bar: ProgressBarWrapper | null = null;
  /** For developers; the oldest line first. */
  private _logs: string[] = [];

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

  /** Title of the stage, and how far the start has come: 0 to 1. */
  static setInfo(title: string, progress: number): void {
    LoadDlg.setTitle(title);
    LoadDlg.setProgress(progress);
  }

  static setTitle(title: string): void {
    DlgMgr.getDlg(LoadDlg)?.SetText('title', title);
  }

  static setProgress(progress: number): void {
    const bar = DlgMgr.getDlg(LoadDlg)?._bar;
    if (bar) bar.progress = progress;
  }

  static popError(error: string): void {
    LoadDlg.setTitle(error);
  }

  /** A line on the screen of test builds. */
  static debug(...args: unknown[]): void {
    if (AppSetting.isTest) DlgMgr.getDlg(LoadDlg)?.addLog(args.join(' '));
  }

  override OnInit(): void {
    this._bar = this.wrapUI(ProgressBarWrapper, 'LoadProgress', 0);
  }

  /** The start must not lose its screen, however high the phone. */
  override OnBgClickClose(): boolean {
    return false;
  }

  addLog(text: string): void {
    this._logs = [...this._logs, ...(text ?? '').split(/\r\n|\r|\n/)].slice(-mostLines);
    this.SetText('debug', this._logs.join('\n'));
  }
}
