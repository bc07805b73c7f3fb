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
/** Milliseconds until the letters of a part are surely drawn. */
const enough = 10_000;

/**
 * Builds what the player may open next, part by part while nothing is touched, and drops it again. Half of the letters of these
 * screens are drawn by then.
 */
export function readyScreens(): void {
  if (!canDraw()) return;
  frameClock.later(beginning, () => {
    for (const name of neighbours) {
      for (const make of UIPackage.partsOf(mainPackage, name)) QuietTime.use(() => ready(make()));
    }
  });
}

function ready(part: GObject): void {
  // What is hidden has its letters drawn one at a time.
  part.visible = false;
  frameClock.later(enough, () => part.dispose());
}
