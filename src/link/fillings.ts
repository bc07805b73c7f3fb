/*
 * Fills in what the foundation needs from the link: the debug level and developer account, drawn
 * from BGAsk, Cfg and VersionCheck, and the server's time with a log.
 */
import { type BuildState, DebugLevel } from '../foundation/AppSetting';
import { Cfg } from '../foundation/Cfg';
import { Promise5T } from '../foundation/Promise5';
import type { TimeSource } from '../foundation/TimeUtil';
import { toNumber } from '../foundation/values';
import { Platform } from '../platform/Platform';
import { BGAsk } from './BGAsk';
import { Stat } from './Stat';
import { VersionCheck } from './VersionCheck';
import { WebAPI } from './WebAPI';

// What the link brings to the floors below.

/** Everybody's level is what the server says of the build; a developer's account may raise it. */
export const buildState: BuildState = {
  level() {
    const account = buildState.account();
    const own = account ? toNumber(account.debug, DebugLevel.Test) : DebugLevel.Review;
    // The higher level wins, so an account can't lower the build's.
    return Math.max(own, levelOfBuild());
  },
  account() {
    const { openID } = BGAsk;
    // Ids are compared as texts; before login there is no account.
    return openID ? Cfg.GMs?.find(({ id }) => String(id) === openID) : undefined;
  },
  isPublicHost: () => Platform.isRealWeixin,
};

export const serverTime: TimeSource = {
  ask: () => new Promise5T((answer) => BGAsk.rpc_wild(WebAPI.Login.Version.Time_Get).then(answer)),
  log: (line) => Stat.log(line),
};

function levelOfBuild(): number {
  // Review goes first: it wins over a release.
  if (VersionCheck.isReview) return DebugLevel.Review;
  return VersionCheck.isRelease ? DebugLevel.Release : DebugLevel.Test;
}
