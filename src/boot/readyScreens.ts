import { canDraw } from '../engine/pixi';
import { frameClock } from '../foundation/FrameClock';
import type { GObject } from '../kit/GObject';
import { UIPackage } from '../kit/UIPackage';
import { QuietTime } from '../ui/QuietTime';
import { mainPackage } from '../ui/UIWrapperUtil';

/** What the buttons of the home screen open, and the cells that fill most of it. */
const neighbours = [
  ...['MissionDlg', 'MissionRow', 'MoreListDlg', 'VornChooseDlg', 'RevivalCell'],
  ...['LedgeChooseDlg', 'DailyPlayDlg', 'HabitatDlg'],
];

/** Milliseconds for which the home screen has the game to itself. */
const beginning = 3000;
/** Milliseconds in which the letters of a part are drawn. */
const pause = 300;

/**
 * Builds what the player may open next, one small part after the other while nothing is touched, and drops it again. Half of the
 * letters of these screens are drawn by then.
 */
export function readyScreens(): void {
  if (!canDraw()) return;
  frameClock.later(beginning, () => readyNext(neighbours.flatMap((name) => UIPackage.partsOf(mainPackage, name))));
}

function readyNext([make, ...others]: (() => GObject)[]): void {
  if (!make) return;
  QuietTime.use(() => {
    const part = make();
    // What is hidden has its letters drawn one at a time.
    part.visible = false;
    frameClock.later(pause, () => {
      part.dispose();
      readyNext(others);
    });
  });
}
