import { loader } from '../../engine/load/Loader';
import { AppSetting } from '../../foundation/AppSetting';
import { frameClock } from '../../foundation/FrameClock';
import { DlgBase } from '../DlgBase';
import { DlgLayer } from '../DlgLayer';
import { DlgMgr } from '../DlgMgr';
import { ProgressBarWrapper } from '../widgets/ProgressBarWrapper';

const mostLines = 40;

/** How far the start has come at its stages, and how much of its time has gone by then on a slow line. */
const pace = [
  [0, 0],
  [0.4, 0.2],
  [0.6, 0.3],
  [0.8, 0.58],
  [0.95, 0.7],
  [0.99, 1],
];

function shareOfTime(progress: number): number {
  const next = pace.findIndex(([reached]) => reached > progress);
  if (next < 0) return 1;
  const [[from, begun], [to, ended]] = [pace[next - 1], pace[next]];
  return begun + ((ended - begun) * (progress - from)) / (to - from);
}

/** Seconds in which the bar makes good most of its way to what has been reached, and towards the stage that comes next. */
const seconds = { behind: 0.3, ahead: 3 };

/** The loading screen, there before anything else. What it is told while it isn't open is lost. */
export class LoadDlg extends DlgBase {
  private _bar: ProgressBarWrapper | null = null;
  private _retry: (() => void) | null = null;
  /** For developers; the oldest line first. */
  private _logs: string[] = [];
  /** The present stage: the bar goes from one to the other while files come, counted from so many. */
  private _stage = { from: 0, to: 0, before: 0 };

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

  /** Title of the stage, and how far the start has come: 0 to 1, or to `next` while the files of a long stage come. */
  static setInfo(title: string, progress: number, next = progress): void {
    LoadDlg.setTitle(title);
    LoadDlg.setProgress(progress, next);
  }

  static setTitle(title: string): void {
    DlgMgr.getDlg(LoadDlg)?._show(title, null);
  }

  static setProgress(progress: number, next = progress): void {
    const dlg = DlgMgr.getDlg(LoadDlg);
    if (dlg) dlg._stage = { from: progress, to: next, before: loader.progress.ended };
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
    this.addFrameTimer(-1, () => this._moveBar());
    this.GetUIChild('retryBtn')?.onClick(this, () => this._retry?.());
  }

  /** The start must not lose its screen, however high the phone. */
  override OnBgClickClose(): boolean {
    return false;
  }

  /** Evenly, and never back: a file may ask for others, and nobody knows how long a reply takes. */
  private _moveBar(): void {
    if (!this._bar) return;
    const { from, to, before } = this._stage;
    const { pending, ended } = loader.progress;
    const came = ended - before;
    const reached = shareOfTime(from + ((to - from) * came) / Math.max(1, came + pending));
    const { progress } = this._bar;
    const isBehind = progress < reached;
    const goal = isBehind ? reached : (pace.find(([, share]) => share > reached)?.[1] ?? 1);
    const time = isBehind ? seconds.behind : seconds.ahead;
    this._bar.progress += Math.max(0, goal - progress) * Math.min(1, frameClock.deltaSeconds / time);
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
