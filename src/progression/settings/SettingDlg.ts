/*
 * Connects the controls of the settings dialog with the managers that keep the values. The
 * switches are set from SoundMgr when the dialog opens, and later taps write back to it. A typed
 * gift code passes a level check here before CDKMgr gets it, and a tap on the version opens the
 * support's information.
 */
import { AppSetting } from '../../foundation/AppSetting';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import { Controller } from '../../kit/Controller';
import type { UiButton } from '../../kit/UiButton';
import { SoundMgr } from '../../platform/SoundMgr';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import type { BannerSettings } from '../../ui/HostedDlg';
import { UIDocker } from '../../ui/UIDocker';
import { FuncMgr } from '../functions/FuncMgr';
import { CDKMgr } from './CDKMgr';
import { GameInfoDlg } from './GameInfoDlg';

/** The player's switches, gift codes, and the version. */
export class SettingDlg extends DlgBase {
  constructor() {
    super('SettingDlg');
  }

  override OnWxBanner(): BannerSettings {
    return Cfg.AdvCfg.Banner.default;
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this._initSwitches();
    this.GetUIChild('cdkBtn')!.onClick(this, this._redeem);
    const version = this.GetUIChild('version')!;
    version.text = ttt('v{0}', AppSetting.version);
    version.onClick(this, () => DlgMgr.fetchDlg(GameInfoDlg));
  }

  private _initSwitches(): void {
    const music = this._switchOf('musicBtn');
    const vibration = this._switchOf('vibrateBtn');
    // They stand where they are, and don't glide there.
    Controller.easing = false;
    // Easing is a static flag that all controllers share, so it has to be turned on again right
    // after both switches are set, or other controllers would jump as well.
    music.selected = SoundMgr.musicOpened;
    vibration.selected = SoundMgr.vibrateOpened;
    Controller.easing = true;
    music.onClick(this, () => {
      SoundMgr.musicOpened = !SoundMgr.musicOpened;
      // Sounds follow the new music value instead of being flipped themselves. If music was on and
      // sounds were off, the first tap turns both off and the second both on; flipping each would
      // keep them apart.
      SoundMgr.soundOpened = SoundMgr.musicOpened;
    });
    vibration.onClick(this, () => {
      SoundMgr.vibrateOpened = !SoundMgr.vibrateOpened;
    });
  }

  private _switchOf(name: string): UiButton {
    return this.GetButton('btn', name)!;
  }

  private _redeem(): void {
    const { cdk } = Cfg.FuncList;
    // The text goes on as it was typed, even when empty: testCDKey answers that with a tip of its
    // own. Below the level nothing is asked of the server.
    if (FuncMgr.me.isFuncOpen(cdk)) CDKMgr.me.testCDKey(this.GetTextInput('cdkInput')!.text);
    else MessageTip.popTip(ttt('达到{0}级才能使用兑换码', FuncMgr.me.getFuncUnlockLvl(cdk)));
  }
}
