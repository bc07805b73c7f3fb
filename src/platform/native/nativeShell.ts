/*
 * Offers a few calls of the bridge and the reports as plain functions, which look up `me` only
 * when called, so loading this module creates neither object.
 */
import { NativeFuncCaller } from './NativeFuncCaller';
import { TTReport } from './TTReport';

/** The shell as the game's start, reports and items know it. */
export const nativeShell = {
  initChannelName: () => NativeFuncCaller.me.initChannelName(),
  postTsLoadFinish: () => NativeFuncCaller.me.postTsLoadFinish(),
  askChannel: (done: (channel: string) => void) => NativeFuncCaller.me.askChannel(done),
  startUp: (step: string) => TTReport.me.startUp(step),
  // Callers here give no `method`, so its place is filled to keep `num` in fourth position.
  getItem: (type: string, name: string, num: number) => TTReport.me.getItem(type, name, undefined, num),
  costItem: (type: string, name: string, num: number) => TTReport.me.costItem(type, name, undefined, num),
};
