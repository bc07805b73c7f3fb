import { sheets } from '../engine/load/sheets';
import { paintAhead } from '../engine/text/paint';
import { frameClock } from '../foundation/FrameClock';
import { GComponent } from '../kit/GComponent';
import { UIPackage } from '../kit/UIPackage';
import { UiRoot } from '../kit/UiRoot';
import { DlgLayer } from './DlgLayer';
import { DlgMgr } from './DlgMgr';
import { ProgressBarWrapper } from './widgets/ProgressBarWrapper';

/** Milliseconds for which nobody needs to be told that something is missing. */
const patience = 300;
/** Milliseconds for which even careless taps get no screen with holes in it: most pictures come by then. */
const leastWait = 3000;
/** Milliseconds after which a screen is better than none, even with holes in it. */
const longestWait = 20_000;
/** Frames for which letters are drawn and pictures read before a screen comes: after more a tap would seem lost. */
const longestWork = 15;
/** Milliseconds for the same, where frames are long. */
const longestDelay = 500;

interface Waiting {
  /** For how many it has been looked at. */
  frames: number;
  /** When that began. */
  since: number;
  /** Until it has been told. */
  shown: (() => void) | null;
}

const viewOf = (window: GComponent) => window.displayObject.view;

/**
 * Nobody wants to see a screen with holes in it, nor to see the park stand still until all its letters are drawn: it comes when
 * everything is there. That takes a few frames; in the first seconds of a game, while pictures are on their way, it may take
 * longer, and the bar of the loading screen stands in its place.
 */
export class PictureWait {
  private static _isRunning = false;
  /** Those that wait, or may have to on another page. */
  private static readonly _windows = new Map<GComponent, Waiting>();
  /** What the clock showed when the first of the missing pictures was asked for. */
  private static _since: number | null = null;
  private static _most = 0;
  private static _cover: GComponent | null = null;
  private static _bar: ProgressBarWrapper | null = null;

  /** Whether a screen is open that nobody sees yet. */
  static get isHolding(): boolean {
    return [...PictureWait._windows.keys()].some((window) => !window.disposed && !viewOf(window).renderable);
  }

  /** For the time after the loading screen, which waits for all that lies below it. */
  static start(): void {
    PictureWait._isRunning = true;
  }

  /**
   * Draws nothing of a window until its letters and pictures are there; pictures it waits for on its later pages, too. One that
   * will have nothing behind it comes at once if this device has all its pictures. `shown` is told when it first comes.
   */
  static hold(window: GComponent, hasGround: boolean, shown: () => void): void {
    if (!PictureWait._isRunning) {
      shown();
      return;
    }
    viewOf(window).renderable = false;
    PictureWait._windows.set(window, { frames: hasGround ? 0 : longestWork, since: 0, shown });
    frameClock.loop(PictureWait, PictureWait._look);
    // Building the window has already filled this frame.
    if (!hasGround) PictureWait._look();
  }

  private static _look(): void {
    const { now } = frameClock;
    const windows = PictureWait._windows;
    for (const window of windows.keys()) if (window.disposed) windows.delete(window);
    const missing = sheets.missingIn(...[...windows.keys()].map(viewOf));
    PictureWait._since = missing ? (PictureWait._since ?? now) : null;
    const waited = now - (PictureWait._since ?? now);
    const isTooLong = waited >= longestWait;
    for (const [window, waiting] of windows) {
      const view = viewOf(window);
      const { frames, shown } = waiting;
      if (!frames) waiting.since = now;
      const isDone = paintAhead(view) && sheets.areHereFor(view);
      // Once shown it isn't taken away for what this device can do by itself.
      const canWait = !view.renderable && frames < longestWork && now - waiting.since < longestDelay;
      view.renderable = isTooLong || (!sheets.missingIn(view) && (isDone || !canWait));
      waiting.frames += 1;
      if (view.renderable && shown) {
        waiting.shown = null;
        shown();
      }
      if (view.renderable && sheets.areComplete) windows.delete(window);
    }
    if (!missing || isTooLong) PictureWait._end();
    else PictureWait._wait(missing, waited);
    if (!windows.size) frameClock.clear(PictureWait, PictureWait._look);
  }

  private static _wait(missing: number, waited: number): void {
    PictureWait._most = Math.max(PictureWait._most, missing);
    PictureWait._cover ??= PictureWait._openCover();
    PictureWait._keepAbove(PictureWait._cover);
    if (waited < patience) return;
    PictureWait._bar ??= PictureWait._openBar(PictureWait._cover);
    PictureWait._bar.progress = 1 - missing / PictureWait._most;
  }

  /** A question that came later and isn't seen yet would keep presses from it, with nothing to answer. */
  private static _keepAbove(cover: GComponent): void {
    const layer = cover.parent!;
    const place = layer.getChildIndex(cover);
    const hidden = [...PictureWait._windows.keys()].filter((window) => !viewOf(window).renderable);
    if (hidden.some((window) => layer.getChildIndex(window) > place)) layer.addChild(cover);
  }

  /** It takes the presses that are meant for what can't be seen. */
  private static _openCover(): GComponent {
    const cover = DlgMgr.getLayerRoot(DlgLayer.Topest).addChild(new GComponent());
    cover.setSize(UiRoot.inst.width, UiRoot.inst.height);
    cover.opaque = true;
    return cover;
  }

  /** Who still presses after a while doesn't want to wait: then the screen comes as it is. */
  private static _openBar(cover: GComponent): ProgressBarWrapper {
    cover.onClick(null, () => {
      if (frameClock.now - PictureWait._since! >= leastWait) PictureWait._since = Number.NEGATIVE_INFINITY;
    });
    const root = cover.addChild(UIPackage.createObject('Loader', 'LoadProgress')!);
    root.setXY((cover.width - root.width) / 2, (cover.height - root.height) / 2);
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
