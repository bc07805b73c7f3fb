import { afterEach, expect, it, vi } from 'vitest';
import { digging } from '../../../world/tables/digging';
import { startDig } from '../../dig/screen/fixture';
import { pointer } from '../../engine/pointer/Pointer';
import { Cfg } from '../../foundation/Cfg';
import { guideProgressSlot } from '../../park/services';
import { pass } from '../../ui/fixture';
import { guideSlot } from '../../ui/services';
import { guideProgress, guides } from './fillings';
import { GuideMgr } from './GuideMgr';

afterEach(() => {
  GuideMgr.me.skipAllGuides();
  vi.restoreAllMocks();
});

/** Numbers that look random, and are the same each time. */
function dice(seed: number): (below: number) => number {
  let state = seed;
  return (below) => {
    state = (state * 48_271) % 2_147_483_647;
    return state % below;
  };
}

it.each([1, 2, 3, 4, 5, 6, 7, 8])('the first dig comes to its end however wildly the player taps (%i)', (seed) => {
  guideSlot.fill(guides);
  guideProgressSlot.fill(guideProgress);
  const dlg = startDig(digging.DigLevelCfg.spLevel1_1);
  const { Dig } = Cfg.SelfTriggerGuideStep;
  GuideMgr.me.startGuide(Cfg.GuideName.Dig, Dig.breakStone);
  const roll = dice(seed * 7_919);
  for (let taps = 0; taps < 600 && GuideMgr.me.guidingIdx <= Dig.dragAllFrag; taps += 1) {
    const { x, y } = dlg.digArea.localToGlobal(roll(600), roll(720));
    pointer.press(x, y);
    pointer.release(x, y);
    pass(roll(40) / 100);
  }
  expect([GuideMgr.me.guidingIdx, dlg.GetUIChild('confirmBtn')!.visible]).toEqual([Dig.dragAllFrag + 1, true]);
});
