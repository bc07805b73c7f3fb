import { afterEach, expect, it, vi } from 'vitest';
import { digging } from '../../../world/tables/digging';
import { startDig } from '../../dig/screen/fixture';
import { pointer } from '../../engine/pointer/Pointer';
import { Cfg } from '../../foundation/Cfg';
import { seededDice } from '../../foundation/random';
import { guideProgressSlot } from '../../park/services';
import { pass } from '../../ui/fixture';
import { guideSlot } from '../../ui/services';
import { guideProgress, guides } from './fillings';
import { GuideMgr } from './GuideMgr';

afterEach(() => {
  GuideMgr.me.skipAllGuides();
  vi.restoreAllMocks();
});

it.each([1, 2, 3, 4, 5, 6, 7, 8])('the first dig comes to its end however wildly the player taps (%i)', (seed) => {
  guideSlot.fill(guides);
  guideProgressSlot.fill(guideProgress);
  const dlg = startDig(digging.DigLevelCfg.spLevel1_1);
  const { Dig } = Cfg.SelfTriggerGuideStep;
  GuideMgr.me.startGuide(Cfg.GuideName.Dig, Dig.breakStone);
  const dice = seededDice(seed);
  const roll = (below: number) => Math.floor(dice() * below);
  for (let taps = 0; taps < 600 && GuideMgr.me.guidingIdx <= Dig.dragAllFrag; taps += 1) {
    const { x, y } = dlg.digArea.localToGlobal(roll(600), roll(720));
    pointer.press(x, y);
    pointer.release(x, y);
    pass(roll(40) / 100);
  }
  expect([GuideMgr.me.guidingIdx, dlg.GetUIChild('confirmBtn')!.visible]).toEqual([Dig.dragAllFrag + 1, true]);
});
