import { AppSetting } from '../../foundation/AppSetting';
import { Cfg } from '../../foundation/Cfg';
import { frameClock } from '../../foundation/FrameClock';
import { noticeSlot } from '../../foundation/notices';
import { GameDataKey } from '../../foundation/storageKeys';
import { TimerServer } from '../../foundation/TimerServer';
import { format_string, ttt } from '../../foundation/text';
import { smartCall } from '../../foundation/values';
import { xlaya } from '../../foundation/xlaya';
import { BGAsk } from '../../link/BGAsk';
import { Stat, type UserInfo } from '../../link/Stat';
import { loadingSlot } from '../../link/services';
import { PersistentFields } from '../../link/store/PersistentFields';
import { StorageEntry } from '../../link/store/StorageEntry';
import { VersionCheck } from '../../link/VersionCheck';
import { WebAPI } from '../../link/WebAPI';
import { Platform } from '../../platform/Platform';
import { RpcServer } from '../records/RpcServer';
import { VornWhere } from '../records/VornSpeci';
import { parkTargetSlot } from '../services';
import { TableServer } from '../tables/TableServer';

/** What everybody asks about the player. */
export class Player {
  /** The player's id in rankings; null until the server has told it. */
  static mid: unknown = null;

  private static _Gender = 0;
  private static _avatarUrl: string | null = null;
  private static _nickName: string | null = null;

  // Who it is. The ids are there from the login on.

  static get openID(): string {
    return BGAsk.openID;
  }

  static get uniqueID(): string {
    return BGAsk.uniqueID;
  }

  /** 1 male, 2 female, 0 not given. */
  static get gender(): number {
    return Player._Gender;
  }

  static get avatarUrl(): string | null {
    return Player._avatarUrl;
  }

  static get nickName(): string | null {
    return Player._nickName;
  }

  /** Takes the profile that the host has told. */
  static _RefreshUserWxInfo(profile?: UserInfo | null): void {
    if (!profile) return;
    Player._Gender = profile.gender ?? 0;
    Player._avatarUrl = profile.avatarUrl ?? null;
    Player._nickName = profile.nickName ?? null;
    Stat.uploadUserInfo(profile);
  }

  // How far the player has come.

  /** The park level. */
  static get level(): number {
    return parkTargetSlot.use.parkLevel();
  }

  /** Stamina. */
  static get power(): number {
    return RpcServer.powerData.curPower;
  }

  /** The park's popularity: from the vorns in its habitats, and from those lit in the illustration book. */
  static get popular(): number {
    const { vornTable } = TableServer;
    let popular = Cfg.InitCfg.initPopular;
    RpcServer.vornData.traverseVorn(VornWhere.Habitat, 0, ({ id, num }) => {
      popular += vornTable.getVorn(id)!.popularity * num;
    });
    const lit: Record<string, boolean> = StorageEntry.remote.getValue(GameDataKey.VornLighten, {});
    for (const [id, isLit] of Object.entries(lit)) {
      if (isLit === true) popular += vornTable.getVorn(id)?.lightenPopularity ?? 0;
    }
    return popular;
  }

  // Coming and going.

  /** Logs the player in and opens the stores with the player's data. Calls back when they are ready. */
  static login(caller: unknown, callback: () => void): void {
    BGAsk.login(null, (openID, _userKey, clientData) => {
      if (!openID) {
        console.log('登录失败...有BUG理论上不能进入这里..');
        return;
      }
      xlaya.version = format_string('{0}|{1}', AppSetting.version, Platform.pkgVer);
      xlaya.write_error = (line) => {
        if (VersionCheck.reportSwitch.err) Stat.log(line);
        console.error(line);
      };
      loadingSlot.use.setInfo(ttt('请求数据..'), 0.9);
      StorageEntry.init(clientData, () => smartCall(callback, caller));
    });
  }

  /** For developers: begins anew, once the player has agreed. Nothing of this run is saved any more. */
  static clearAsNewPlayer(): void {
    noticeSlot.use.askOK(ttt('确定一键新手？你的所有数据都会丢失'), () => {
      StorageEntry.local.clear();
      BGAsk.rpc(WebAPI.Userdata.Clear).then(({ success }) => {
        noticeSlot.use.littleTip(
          success
            ? ttt('清理所有数据，变成新玩家。\n重启动游戏后生效')
            : ttt('清档失败，可以再试一次，\n或者确认下服务器是否正常！'),
        );
      });
      PersistentFields.disableStore();
      BGAsk.loginData.Clear();
      BGAsk.loginData.SyncToStorage();
      frameClock.clearAll(TimerServer.me);
      noticeSlot.use.infoTip(ttt('数据已清空，请及时重启'));
    });
  }
}
