import { Cfg } from '../../foundation/Cfg';
import { DlgBase } from '../../ui/DlgBase';
import type { BannerSettings } from '../../ui/HostedDlg';
import { UIDocker } from '../../ui/UIDocker';
import { ParkVisibleLevel } from '../ParkVisibleLevel';

/** A popup over the park: who walks there is hidden, and the host may show its banner. */
export abstract class ParkDlg extends DlgBase {
  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
  }

  override OnWxBanner(): BannerSettings {
    return Cfg.AdvCfg.Banner.default;
  }

  override onSceneState(): number {
    return ParkVisibleLevel.parkScene;
  }
}
