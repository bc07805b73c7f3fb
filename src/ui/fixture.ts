import type { ComponentDef } from '../../world/format/screen';
import { frameClock } from '../foundation/FrameClock';
import { makePackage } from '../kit/fixture';
import { Platform } from '../platform/Platform';
import { DlgMgr } from './DlgMgr';
import { UIWrapperUtil } from './UIWrapperUtil';

/** For tests, once a file: the dialog manager as the running game has it, with these components as the main package. */
export function startUI(components: (Partial<ComponentDef> & { name: string })[]): void {
  Platform.init({ createRankPolicy: () => null });
  DlgMgr.init();
  UIWrapperUtil.init();
  makePackage(components, { name: 'GameUI' });
}

/** Lets game time pass, frame by frame. */
export function pass(seconds: number): void {
  for (let left = seconds * 1000; left > 0; left -= 20) frameClock.step(Math.min(left, 20));
}
