/*
 * Previews a closed dig level. LedgeWrapper opens it from the sign of a level whose lock page is
 * `yes` and passes the level's row to show, which fills in the icons and the park level needed.
 * The button leads to the park's targets and closes the preview.
 */
import type { DigLevelBase } from '../../data/tables/DigLevelTable';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import { homeDoorSlot } from '../../park/home/services';
import { DlgBase } from '../../ui/DlgBase';
import type { BannerSettings } from '../../ui/HostedDlg';
import { UIDocker } from '../../ui/UIDocker';
import { firstFossilOf } from './firstFossilOf';

/** What a level that is still closed will bring, and when it opens. */
export class LedgeForeshowDlg extends DlgBase {
  constructor() {
    super('LedgeForeshowDlg');
  }

  override OnWxBanner(): BannerSettings {
    return Cfg.AdvCfg.Banner.default;
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this.GetUIChild('button')?.onClick(this, this._openTargets);
  }

  show({ existVorn, unlockLv }: DigLevelBase): void {
    // Icons count from 0 here, while the signs in LedgeWrapper start at board1.
    for (const [i, vornID] of existVorn.entries()) {
      this.SetIcon(`icon${i}`, firstFossilOf(vornID)?.fossilDarkHeadRes ?? '');
    }
    this.SetText('tip', ttt('解锁条件：公园等级达到{0}级', unlockLv));
  }

  private _openTargets(): void {
    homeDoorSlot.use.targets();
    this.Close();
  }
}
