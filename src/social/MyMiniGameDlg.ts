import { book } from '../data/booking';
import { RewardVO } from '../data/rewards';
import { Cfg } from '../foundation/Cfg';
import { GameDataKey } from '../foundation/storageKeys';
import { StorageEntry } from '../link/store/StorageEntry';
import { GeneralRewardDlg } from '../park/home/GeneralRewardDlg';
import { functionSlot } from '../park/services';
import { PlatformType } from '../platform/host';
import { Platform } from '../platform/Platform';
import { DlgBase } from '../ui/DlgBase';
import type { BannerSettings } from '../ui/HostedDlg';
import { NotifyMgr } from '../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../ui/notify/NotifyNodeID';

/** Shows how to keep the game in the host's own list, and pays once for coming back from there. */
export class MyMiniGameDlg extends DlgBase {
  /** Until the player has looked, the red dot shows once a run. */
  private static _dailyRed = true;

  constructor() {
    super('MyMiniGameDlg');
  }

  static refreshReminder(): boolean {
    const isOffered = Platform.type === PlatformType.WX && functionSlot.use.isFuncOpen(Cfg.FuncList.myMiniGame);
    return isOffered && !isTaken() && (MyMiniGameDlg._dailyRed || hasComeBack());
  }

  override OnWxBanner(): BannerSettings {
    return Cfg.AdvCfg.Banner.default;
  }

  override OnInit(): void {
    MyMiniGameDlg._dailyRed = false;
    this.GetButton('getBtn')!.onClick(this, this._claim);
    this.freshDlg();
  }

  /** The player may have come from the list just now. */
  freshDlg(): void {
    this.GetButton('getBtn')!.visible = hasComeBack() && !isTaken();
    NotifyMgr.me.invalidNode(NotifyNodeID.myMiniGame);
  }

  private _claim(): void {
    const gain = Cfg.AppGuide.miniGame.rewards.map(({ id, num }) => RewardVO.item(id, num));
    this.Close();
    const mark = () => StorageEntry.remote.setValue(GameDataKey.AppGuide, true);
    if (gain.length) GeneralRewardDlg.show(book({ gain, mark }));
    NotifyMgr.me.invalidNode(NotifyNodeID.myMiniGame);
  }
}

function hasComeBack(): boolean {
  return StorageEntry.remote.getValue(GameDataKey.MyMiniApp, false);
}

function isTaken(): boolean {
  return StorageEntry.remote.getValue(GameDataKey.AppGuide, false);
}
