/*
 * Hosts the two tabs of expeditions, dig levels on the left and the explorer roster on the right.
 * The dig levels are wrapped when the dialog opens, the roster when its tab is first pressed. Both
 * tab buttons are wired the same way, with a click action, a red dot and a guide target, and their
 * actions switch the page of one controller.
 */
import { Cfg } from '../../foundation/Cfg';
import type { GObject } from '../../kit/GObject';
import { DlgBase } from '../../ui/DlgBase';
import type { BannerSettings } from '../../ui/HostedDlg';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { UIDocker } from '../../ui/UIDocker';
import { UVec2 } from '../../ui/UVec2';
import { ExplorerListWrapper } from './ExplorerListWrapper';
import { LedgeListWrapper } from './LedgeListWrapper';

/** Expeditions: where they go, and on the other tab who goes there. */
export class ExploreDlg extends DlgBase {
  /**
   * Null until the right tab is pressed; afterwards the same wrapper is kept.
   */
  private _roster: ExplorerListWrapper | null = null;

  constructor() {
    super('ExploreDlg');
  }

  override OnWxBanner(): BannerSettings {
    return Cfg.AdvCfg.Banner.default;
  }

  override OnInit(): void {
    this.adaptBanner();
    this.dock(UIDocker.Dock.Bubble);
    this.wrapUI(LedgeListWrapper, 'LedgeListCom');
    this._tab('leftToggle', NotifyNodeID.exploreLedgeTag, Cfg.GuideUIID.exploreToggle, () => this._turn('left'));
    this._tab('rightToggle', NotifyNodeID.explorerHireTag, Cfg.GuideUIID.employToggle, () => {
      // Wrapping again on a later press would build a second roster over the same component, hence
      // the check for an existing one.
      this._roster ??= this.wrapUI(ExplorerListWrapper, 'ExplorerListCom');
      this._turn('right');
    });
    this._turn('left');
  }

  private _tab(name: string, dot: number, guide: string | number, open: () => void): void {
    const button: GObject = this.GetButton(name)!;
    button.onClick(this, open);
    this.bindNode(dot, button, new UVec2(1, 12, 0, 28));
    this.bindGuide(guide, button);
  }

  private _turn(page: string): void {
    this.rootComponent.getController('toggle')!.pageName = page;
  }
}
