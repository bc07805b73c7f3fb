import { sheets } from '../engine/load/sheets';
import { frameClock } from '../foundation/FrameClock';
import { GComponent } from '../kit/GComponent';
import { UIPackage } from '../kit/UIPackage';
import { UiRoot } from '../kit/UiRoot';
import { DlgLayer } from './DlgLayer';
import { DlgMgr } from './DlgMgr';
import { ProgressBarWrapper } from './widgets/ProgressBarWrapper';

/** Milliseconds for which nobody needs to be told that something is missing. */
const patience = 300;
/** Milliseconds after which a screen is better than none, even with holes in it. */
const longestWait = 20_000;

const viewOf = (window: GComponent) => window.displayObject.view;

/**
 * In the first seconds of a game some pictures are still on their way. Nobody wants to see a screen with holes in it: the bar
 * of the loading screen stands in its place until all is there.
 */
export class PictureWait {
  private static _isRunning = false;
  /** All that have opened since the game runs. */
  private static _windows: GComponent[] = [];
  /** What the clock showed when the first of the missing pictures was asked for. */
  private static _since: number | null = null;
  private static _most = 0;
  private static _cover: GComponent | null = null;
  private static _bar: ProgressBarWrapper | null = null;

  /** For the time after the loading screen, which waits for all that lies below it. */
  static start(): void {
    PictureWait._isRunning = true;
    frameClock.loop(PictureWait, PictureWait._look);
  }

  /** Draws nothing of a window while pictures of it are missing, be it new or on another page now. */
  static hold(window: GComponent): void {
    if (!PictureWait._isRunning) return;
    PictureWait._windows.push(window);
    PictureWait._look();
  }

  private static _look(): void {
    const { now } = frameClock;
    const open = PictureWait._windows.filter((window) => !window.disposed);
    const missing = sheets.missingIn(...open.map(viewOf));
    PictureWait._windows = open;
    PictureWait._since = missing ? (PictureWait._since ?? now) : null;
    const waited = now - (PictureWait._since ?? now);
    const isOver = !missing || waited >= longestWait;
    for (const view of open.map(viewOf)) view.renderable = isOver || !sheets.missingIn(view);
    if (isOver) PictureWait._end();
    else PictureWait._wait(missing, waited);
    if (!sheets.areComplete) return;
    PictureWait._isRunning = false;
    PictureWait._windows = [];
    frameClock.clear(PictureWait, PictureWait._look);
  }

  private static _wait(missing: number, waited: number): void {
    PictureWait._most = Math.max(PictureWait._most, missing);
    if (waited < patience) return;
    PictureWait._bar ??= PictureWait._openBar();
    PictureWait._bar.progress = 1 - missing / PictureWait._most;
  }

  /** It takes the presses that are meant for what can't be seen. */
  private static _openBar(): ProgressBarWrapper {
    const { width, height } = UiRoot.inst;
    const cover = DlgMgr.getLayerRoot(DlgLayer.Topest).addChild(new GComponent());
    cover.setSize(width, height);
    const root = cover.addChild(UIPackage.createObject('Loader', 'LoadProgress')!);
    root.setXY((width - root.width) / 2, (height - root.height) / 2);
    PictureWait._cover = cover;
    const bar = new ProgressBarWrapper();
    bar.init(root, [0]);
    return bar;
  }

  private static _end(): void {
    PictureWait._most = 0;
    PictureWait._bar?.destroy();
    PictureWait._cover?.dispose();
    PictureWait._bar = PictureWait._cover = null;
  }
}
