/*
 * Chooses who judges a share on WeChat. Below base library 2.3.0 the host's success and fail
 * callbacks settle it; from that version on the answers come from PolicySharer. So 2.2.9 uses the
 * callbacks, and 2.3.0 itself no longer does.
 */
import { AppVersion } from '../../foundation/AppVersion';
import type { PendingShare } from '../minigame/HostSharer';
import { PolicySharer } from '../minigame/PolicySharer';
import { Platform } from '../Platform';
import type { ShareResult } from '../Sharer';

/** From this base library on, the host no longer says what became of a share. */
const silentSince = '2.3.0';

export class wxSharer extends PolicySharer {
  override get _verOfHasCB(): boolean {
    return AppVersion.check(Platform.inst.getDeviceInfo().SDKVersion, silentSince) < 0;
  }

  protected override _answers(complete: (success: boolean, result?: ShareResult) => void): Partial<PendingShare> {
    if (!this._verOfHasCB) return super._answers(complete);
    return { success: (result) => complete(true, result as ShareResult), fail: () => complete(false) };
  }
}
