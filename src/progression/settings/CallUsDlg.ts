/*
 * Shows the players' group number with a button that copies it, and remembers for good that the
 * dialog was opened. The number is read from the configuration once, so the text and the clipboard
 * get the same value.
 */
import { Cfg } from '../../foundation/Cfg';
import { GameDataKey } from '../../foundation/storageKeys';
import { StorageEntry } from '../../link/store/StorageEntry';
import { Platform } from '../../platform/Platform';
import { DlgBase } from '../../ui/DlgBase';
import type { BannerSettings } from '../../ui/HostedDlg';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { UIDocker } from '../../ui/UIDocker';
import { canCopy } from './copying';

/** Where players reach us. */
export class CallUsDlg extends DlgBase {
  constructor() {
    super('CallUsDlg');
  }

  override OnWxBanner(): BannerSettings {
    return Cfg.AdvCfg.Banner.default;
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    const { qqGroup } = Cfg.MixCfg;
    this.GetTextField('groupId')!.setVar('qq', qqGroup).flushVars();
    const copyBtn = this.GetUIChild('copyBtn')!;
    // The button is wired in either case, but where the host can't copy nobody sees it.
    copyBtn.visible = canCopy();
    copyBtn.onClick(this, () => Platform.inst.copy2clipboard(qqGroup));
    // Stored before the node is invalidated, so that a check made from then on finds the new
    // value.
    StorageEntry.remote.setValue(GameDataKey.CallUsDlgOpened, true);
    NotifyMgr.me.invalidNode(NotifyNodeID.serviceBtn);
  }
}
