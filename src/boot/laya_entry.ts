import { Player } from '../data/player/Player';
import { TableServer } from '../data/tables/TableServer';
import { engine } from '../engine/Engine';
import { pageFolder } from '../engine/host/network';
import { display } from '../engine/host/screen';
import { loader } from '../engine/load/Loader';
import { sheets } from '../engine/load/sheets';
import { SoundManager } from '../engine/sound/SoundManager';
import { loadFonts } from '../engine/text/loadFonts';
import { Text } from '../engine/text/Text';
import { Stage, stage } from '../engine/tree/Stage';
import { warmUp } from '../engine/warmUp';
import { AppSetting } from '../foundation/AppSetting';
import { Cfg } from '../foundation/Cfg';
import { frameClock } from '../foundation/FrameClock';
import { Handler } from '../foundation/Handler';
import { ParallelCall } from '../foundation/ParallelCall';
import { TimeUtil } from '../foundation/TimeUtil';
import { format_string, ttt } from '../foundation/text';
import { xlaya } from '../foundation/xlaya';
import { BGAsk } from '../link/BGAsk';
import { CfgInit } from '../link/CfgInit';
import { ResMgr } from '../link/ResMgr';
import { ShareUtil } from '../link/ShareUtil';
import { Stat, startupCompleteKey } from '../link/Stat';
import { tryAgain } from '../link/tryAgain';
import { VersionCheck } from '../link/VersionCheck';
import { adaptors } from '../platform/adaptors';
import { NativeFuncCaller } from '../platform/native/NativeFuncCaller';
import { type IPlatformPolicy, Platform } from '../platform/Platform';
import { SoundMgr } from '../platform/SoundMgr';
import { PureColorMaterial } from '../scene/three/PureColorMaterial';
import { DlgMgr } from '../ui/DlgMgr';
import { LoadDlg } from '../ui/dialogs/LoadDlg';
import { LogDlg } from '../ui/dialogs/LogDlg';
import { MessageTip } from '../ui/dialogs/MessageTip';
import { PictureWait } from '../ui/PictureWait';
import { bannerSlot } from '../ui/services';
import { UIPrepare } from '../ui/UIPrepare';
import { TextFix } from '../ui/widgets/TextFix';
import type { IGame } from './IGame';
import { readyScreens } from './readyScreens';
import { fillSlots } from './slots';

const step = Stat.StartupStep;

/** Seen where the park doesn't reach. */
const background = '#2A1426';

/** How often the lists of the files' versions are asked for, and the seconds between. */
const resources = { attempts: 5, pause: 3 };

/** Milliseconds for which the start waits for the websocket. Some networks swallow it without a word; it may still come later. */
const longestLink = 3000;

/** Milliseconds for which the loading screen waits for the pictures of the home screen. */
const longestWait = 20_000;

const notDrawn = '这个浏览器画不出游戏：它需要 WebGL。请换一个浏览器，或在设置里打开硬件加速。';
const notDrawnByHost = '这里画不出游戏。请更新应用和手机系统，然后重新打开游戏。';
const notLoaded = '游戏没有加载成功。请检查网络，然后重新打开游戏。';

/**
 * The program's entry: sets up engine and host, then takes the start from one step to the next until the game runs. While a
 * step waits for a file or a reply, the frames go on.
 */
export class laya_entry {
  private static _me: laya_entry;

  private _frameCount = 0;
  /** The frame on which the start begins. Browsers have more to do with the page than hosts, which hand over a ready one. */
  private readonly _startFrame = Platform.isLayaIDE ? 10 : 1;
  private _inited = false;

  private constructor(private readonly _game: IGame & IPlatformPolicy) {
    laya_entry._me = this;
    _game.init_at_entry(this, this._setUp);
  }

  static enter(Game: new () => IGame & IPlatformPolicy): void {
    console.log('laya_entry enter');
    new laya_entry(new Game());
  }

  static get me(): laya_entry {
    return laya_entry._me;
  }

  /** Whether the start is over and the player plays. */
  get inited(): boolean {
    return this._inited;
  }

  // The ground.

  private _setUp(): void {
    engine.isHidden = true;
    engine
      .start({ canvas: display.findCanvas(), background })
      .catch((error) => giveUp(error, Platform.isLayaIDE ? notDrawn : notDrawnByHost));
    fillSlots();
    Platform.init(this._game, adaptors);
    NativeFuncCaller.me.initChannelName();
    const { screenWidth, screenHeight } = Platform.inst.getDeviceInfo();
    const isWide = screenWidth / screenHeight > Stage.DESIGN_WIDTH / Stage.DESIGN_HEIGHT;
    stage.scaleMode = Platform.isNative && isWide ? 'all' : 'width';
    if (Platform.isLayaIDE) this._setUpBrowser();
    frameClock.loop(this, this._onFrame);
  }

  private _setUpBrowser(): void {
    xlaya.isTest = true;
    Text.defaultFont = 'Noto Sans SC';
    ResMgr.hijackLayaForDebug();
    // The server that has sent the page answers the game, too.
    if (!import.meta.env?.VITE_GAME_SERVER) AppSetting.weburl = pageFolder();
  }

  private _onFrame(): void {
    this._frameCount += 1;
    TimeUtil.updateAppRunningTime();
    if (this._frameCount === this._startFrame) this._game.init_before(this, this._begin);
    else if (this._inited) this._game.update();
  }

  // The loading screen.

  private _begin(): void {
    Platform.inst.setProgress(12);
    DlgMgr.init();
    Stat.start(step.OpenLoadDlg);
    new ParallelCall()
      .add('fonts', (done) => loadFonts(Handler.create(null, done)))
      .add('loading screen', (done) => {
        UIPrepare.loadLoader((error) => {
          if (!error) done();
          else {
            giveUp(error, notLoaded);
            display.reopen();
          }
        });
      })
      .do(null, () => this._showLoading());
  }

  private _showLoading(): void {
    Platform.inst.setProgress(50);
    Object.assign(loader, { maxLoader: 5, retryNum: 5, retryDelay: 100 });
    LoadDlg.showLoading();
    frameClock.later(0, display.unveil);
    LoadDlg.setVersion(`v${AppSetting.version}`);
    Platform.inst.setProgress(100);
    Stat.start(step.CheckVersion);
    VersionCheck.init(() => this._openLink());
  }

  // Server, files and configuration.

  private _openLink(): void {
    BGAsk.forbidWssSimu = !VersionCheck.wsOK && !VersionCheck.isTest;
    Stat.start(step.WSInit);
    let isWaiting = true;
    const goOn = () => {
      if (!isWaiting) return;
      isWaiting = false;
      Stat.start(step.ResSync);
      this._syncResources(1);
    };
    BGAsk.openWebSocketSimulation(goOn);
    frameClock.later(longestLink, goOn);
  }

  private _syncResources(attempt: number): void {
    ResMgr.me.sync(VersionCheck.resourceVersion, (error) => {
      if (error) {
        this._repeatSync(error, attempt);
        return;
      }
      // As much of the resources' version as tells it from others.
      const resources = VersionCheck.resourceVersion?.slice(0, 8) ?? '';
      LoadDlg.setVersion(format_string('v{0} {1}', AppSetting.version, resources));
      LoadDlg.setInfo(ttt('准备游戏环境..'), 0.4);
      CfgInit.init(() => this._checkTables());
    });
  }

  private _repeatSync(error: string, attempt: number): void {
    LoadDlg.debug(error);
    if (attempt === resources.attempts) {
      tryAgain(ttt('资源检查失败，请检查网络后重新打开游戏'), () => this._syncResources(1));
      return;
    }
    LoadDlg.popError(ttt('资源检查失败'));
    MessageTip.popTip(ttt('资源检查失败,请检查网络然后重试！'), MessageTip.LoaderWarn, 1);
    frameClock.later(resources.pause * 1000, () => this._syncResources(attempt + 1));
  }

  /** Nothing looks at the tables again: what is wrong in them would break the game later, and somewhere else. */
  private _checkTables(): void {
    const fault = TableServer.findFault();
    if (fault) {
      console.error(fault);
      LoadDlg.popError(fault);
      return;
    }
    Stat.start(step.PlatformInit);
    Platform.inst.initAsyn().then(() => this._loadScreens());
  }

  private _loadScreens(): void {
    TextFix.me.makeLayaTextAdapted();
    Stat.start(step.UIInit);
    LoadDlg.setInfo(ttt('加载主界面..'), 0.6, 0.8);
    UIPrepare.loadMain(() => this._login());
    warmUp();
  }

  // The player and the game.

  private _login(): void {
    Stat.start(step.LoadScene);
    NativeFuncCaller.me.postTsLoadFinish();
    Platform.inst.setProgress(94);
    Platform.inst.sdkLoadingFinish();
    Platform.inst.setProgress(99);
    PureColorMaterial.load_shader();
    Stat.start(step.Login);
    LoadDlg.setInfo(ttt('登录..'), 0.8);
    Player.login(this, this._initGame);
  }

  private _initGame(): void {
    Platform.inst.sdkInit({ appId: AppSetting.appid, openId: Player.openID });
    LoadDlg.setInfo(ttt('初始化游戏..'), 0.91);
    Platform.inst.setProgress(100);
    ShareUtil.init();
    if (Platform.inst.getLocalStorage('console', false)) LogDlg.open(true);
    const { takes, setting } = Cfg.SoundCfg;
    const { trafficCtrlDur, trafficCtrlNum } = setting;
    SoundManager.setTakes(takes.map((files) => files.map(SoundMgr.fmtUrl)));
    SoundManager.trafficCtrlDur = trafficCtrlDur;
    SoundManager.trafficCtrlNum = trafficCtrlNum * (Platform.isIOS ? 1 : 2);
    // What the player gets while the loading screen stands would chime behind it.
    SoundManager.soundMuted = true;
    Stat.start(step.GameInit);
    try {
      this._game.init(this, this._run);
    } catch (error) {
      LoadDlg.popError(ttt('初始化游戏失败，请重新打开游戏'));
      throw error;
    }
  }

  private _run(): void {
    Object.assign(loader, { maxLoader: 5, retryNum: 5, retryDelay: 3000 });
    this._game.onVisible(true, Platform.inst.getLaunchInfo());
    this._hearHost();
    loader.awaitPictures(longestWait, () => this._enter());
  }

  /** Nobody wants to see a park without its houses. */
  private _enter(): void {
    LoadDlg.setInfo(ttt('进入游戏..'), 0.99);
    this._inited = true;
    LoadDlg.closeLoading();
    engine.isHidden = false;
    loader.isGentle = true;
    sheets.fetchAll();
    PictureWait.start();
    // By then the loading screen has gone.
    frameClock.later(0, () => this._game.enter());
    display.surround();
    readyScreens();
    SoundMgr.synBtnClickSound();
    // Before, its file would keep pictures waiting.
    SoundMgr.synMusicPlay();
    SoundManager.fetchTakes();
    Stat.start(step.CloseLoadDlg, { OpenID: BGAsk.openID }).then(({ success }) => {
      if (success) Platform.inst.setLocalStorage(startupCompleteKey, true);
    });
  }

  private _hearHost(): void {
    const { inst } = Platform;
    inst.onVisible((visible, info) => {
      this._game.onVisible(visible, info);
      if (visible) bannerSlot.use.refreshBanner();
      else Stat.gameHide();
    });
    inst.onAudioInterruptionEnd(() => {
      console.log('中断结束');
      this._game.onAudioInterruptionEnd();
    });
    inst.onExit(() => this._game.onExit());
    inst.onTouchEnd((touch) => this._game.onTouchEnd(touch));
  }
}

/** Nobody wants to hear a game that can't be seen, or to wait for one that won't come. */
function giveUp(error: unknown, why: string): void {
  console.error(error);
  engine.stop();
  if (!display.findCanvas()) return;
  loadFonts();
  display.write(ttt(why));
}
