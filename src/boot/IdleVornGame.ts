import type { ItemCount } from '../../world/tables/types';
import { book, credit } from '../data/booking';
import { Player } from '../data/player/Player';
import { RpcServer } from '../data/records/RpcServer';
import { RewardVO } from '../data/rewards';
import { DigFragmentMgr } from '../dig/DigFragmentMgr';
import { DigFragmentDlg } from '../dig/screen/DigFragmentDlg';
import { engine } from '../engine/Engine';
import { Cfg } from '../foundation/Cfg';
import { GameDataKey } from '../foundation/storageKeys';
import { TimeUtil } from '../foundation/TimeUtil';
import { ttt } from '../foundation/text';
import { Stat } from '../link/Stat';
import { RemoteStorage } from '../link/store/RemoteStorage';
import { StorageEntry } from '../link/store/StorageEntry';
import { ItemFly } from '../park/home/ItemFly';
import { MainDlg } from '../park/home/MainDlg';
import { MoneyBarDlg } from '../park/home/MoneyBarDlg';
import { VornPark } from '../park/VornPark';
import { type LaunchInfo, qqSceneId, wxSceneID } from '../platform/host';
import { type IPlatformPolicy, Platform } from '../platform/Platform';
import { SoundMgr } from '../platform/SoundMgr';
import { FuncMgr } from '../progression/functions/FuncMgr';
import { GuideMgr } from '../progression/guides/GuideMgr';
import { FishingDlg } from '../sidegames/fishing/FishingDlg';
import { FishingRun } from '../sidegames/fishing/FishingRun';
import { HopscotchDlg } from '../sidegames/hopscotch/HopscotchDlg';
import { HopscotchMgr } from '../sidegames/hopscotch/HopscotchMgr';
import { MyMiniGameDlg } from '../social/MyMiniGameDlg';
import { DlgMgr } from '../ui/DlgMgr';
import { LoadDlg } from '../ui/dialogs/LoadDlg';
import { MessageBox } from '../ui/dialogs/MessageBox';
import { NotifyMgr } from '../ui/notify/NotifyMgr';
import { TouchMgr } from '../ui/widgets/TouchMgr';
import type { IGame } from './IGame';
import { managers } from './managers';

/** The game itself: builds its managers when the player has logged in, and answers the host from then on. */
export class IdleVornGame implements IGame, IPlatformPolicy {
  private static _me: IdleVornGame;
  private _inited = false;

  constructor() {
    IdleVornGame._me = this;
  }

  static get me(): IdleVornGame {
    return IdleVornGame._me;
  }

  get inited(): boolean {
    return this._inited;
  }

  // The start.

  init_at_entry(callee: unknown, callback: () => void): void {
    callback.call(callee);
  }

  init_before(callee: unknown, callback: () => void): void {
    callback.call(callee);
  }

  init(callee: unknown, callback: () => void): void {
    for (const { start } of managers) start();
    LoadDlg.setInfo(ttt('准备公园场景'), 0.95, 0.99);
    // Whoever is near the camera asks for pictures now: the loading screen stays until they are there.
    VornPark.me.scene.projector.invalidatePlaceholder(null, 0);
    this.backHome(null, () => {
      Platform.inst.playerInfo.onGetInfo(Player._RefreshUserWxInfo, Player);
      this.processLaunchOrShow(Platform.inst.getLaunchInfo(), true);
      callback.call(callee);
    });
    this._welcomeNewPlayer();
    const { remote } = StorageEntry;
    if (remote.isReplaced) offerReturn();
    else remote.once(RemoteStorage.Event_Replaced, null, offerReturn);
    this._inited = true;
  }

  enter(): void {
    GuideMgr.me.tryRestartGuide();
    DigFragmentDlg.leadToHabitat();
    this._playOn();
    FuncMgr.me.leadOn();
  }

  /** Calls back when the home screen is open. */
  backHome(callee: unknown, callback: () => void): void {
    DlgMgr.fetchDlg(MainDlg, () => {
      console.log('back home');
      callback.call(callee);
      DlgMgr.fetchDlg(MoneyBarDlg);
    });
  }

  /** What was paid for and left in the middle opens again, one at a time. */
  private _playOn(): void {
    if (DigFragmentMgr.me.checkCurCfgLevel()) return;
    const run = FishingRun.unfinished;
    if (run) FishingDlg.resume(run);
    else if (HopscotchMgr.me.hopsLeft) DlgMgr.fetchDlg(HopscotchDlg);
  }

  private _welcomeNewPlayer(): void {
    if (StorageEntry.remote.getValue(GameDataKey.UserRegTime)) return;
    this._newPlayerReward(() => {
      StorageEntry.remote.setValue(GameDataKey.UserRegTime, Math.floor(Date.now() / 1000));
    });
  }

  _newPlayerReward(mark?: () => void): void {
    const rewards: ItemCount[] = Cfg.InitCfg.NewPlayerReward;
    credit(book({ gain: rewards.map(({ id, num }) => RewardVO.item(id, num)), mark }));
  }

  // The running game.

  /** All that takes time has a timer of its own. */
  update(): void {
    const { root, camera } = VornPark.me.scene;
    // What plays without a touch, like a fight, hides the park.
    engine.isCalm = root.sprite.visible && !camera.isMoving;
  }

  createRankPolicy(_rankName: string): null {
    return null;
  }

  onVisible(visible: boolean, info?: LaunchInfo): void {
    if (visible) this._comeBack(info);
    else this._leave();
  }

  onAudioInterruptionEnd(): void {
    SoundMgr.resume();
  }

  onTouchEnd({ changedTouches }: { changedTouches: Parameters<TouchMgr['handleTouchEnd']>[0] }): void {
    TouchMgr.me.handleTouchEnd(changedTouches);
  }

  onExit(): void {
    StorageEntry.remote._SaveData();
  }

  /** Remembers players who come by their own list of games or by the desktop: they get rewards for it. */
  processLaunchOrShow(info: LaunchInfo | undefined, isLaunch: boolean): void {
    console.log(isLaunch ? 'isLaunch' : 'onShow', info);
    const { MyMiniApp, MyMiniApp_Menu, Desktop } = Platform.isWeixin ? wxSceneID : qqSceneId;
    if (info?.scene === MyMiniApp || info?.scene === MyMiniApp_Menu) {
      StorageEntry.remote.setValue(GameDataKey.MyMiniApp, true);
    } else if (info?.scene === Desktop) {
      StorageEntry.remote.setValue(GameDataKey.Desktop, true);
    }
    DlgMgr.getDlg(MyMiniGameDlg)?.freshDlg();
    if (info?.query && !isLaunch) Stat.gameLaunch('appShow', info);
  }

  private _comeBack(info?: LaunchInfo): void {
    this.processLaunchOrShow(info, false);
    RpcServer.powerData.checkOfflineRecover();
    SoundMgr.resume();
    ItemFly.getMissingItem();
    VornPark.me.checkBuidingOfflineIncome();
    NotifyMgr.me.triggerSomeInvalid();
  }

  private _leave(): void {
    TimeUtil.invalidServerTime();
    console.log('后台切换off ', false, TimeUtil.now);
    StorageEntry.remote._SaveData();
    SoundMgr.pause();
  }
}

/** The player plays on elsewhere, and what happens here counts no more: there is one way back, with the newest park. */
function offerReturn(): void {
  const text = ttt('你的公园正在别处营业：另一个窗口，或者另一台设备。想在这里接着玩，按一下就好。');
  const restart = () => Platform.inst.restart();
  MessageBox.popOK(text, ttt('公园搬家啦'), ttt('在这里玩'), null, restart, null, false, null, null, true);
}
