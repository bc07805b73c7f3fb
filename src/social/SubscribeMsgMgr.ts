import { AppVersion } from '../foundation/AppVersion';
import { Cfg } from '../foundation/Cfg';
import { GameDataKey } from '../foundation/storageKeys';
import { isNumber } from '../foundation/values';
import { StorageEntry } from '../link/store/StorageEntry';
import { Platform } from '../platform/Platform';

/** What the host says of the player's choices: "accept", or something else, by template. */
type Choices = Record<string, string>;

interface SubscribeHost {
  requestSubscribeMessage?(question: {
    tmplIds: string[];
    success: (choices: Choices) => void;
    fail: (error: unknown) => void;
    complete: () => void;
  }): void;
}

/** Below that the host has no such messages. */
const firstLibrary = '2.8.2';
/** Below these it asks for one at a time. */
const firstForMany = { android: '7.0.7', ios: '7.0.6' };

/** Asks the player whether the host may send messages, and counts for the server how many of each it may send. */
export class SubscribeMsgMgr {
  private static _me: SubscribeMsgMgr | null = null;

  /** How often each template was accepted, by its key. */
  private readonly _counts: Record<string, number>;
  /** The templates of the open question. */
  private _asked: string[] | null = null;

  private constructor() {
    const none = Object.fromEntries(Cfg.SubscribeMsgCfg.MsgArray.map((id) => [keyOf(id), 0]));
    this._counts = StorageEntry.remote.getValue(GameDataKey.SubscribeMsgs, none);
  }

  static get me(): SubscribeMsgMgr {
    SubscribeMsgMgr._me ??= new SubscribeMsgMgr();
    return SubscribeMsgMgr._me;
  }

  /** Whether the player was asked today. */
  get todayHasPop(): boolean {
    return StorageEntry.today.getValue(GameDataKey.TodayHasPopSub, false);
  }

  set todayHasPop(hasPopped: boolean) {
    StorageEntry.today.setValue(GameDataKey.TodayHasPopSub, hasPopped);
  }

  /** The day's question for all messages; only from within a touch that the host reports. */
  askToday(): void {
    if (this.todayHasPop) return;
    // Yesterday's question is over, also if the host never said so.
    this._asked = null;
    this.trySubScribe(Cfg.SubscribeMsgCfg.MsgArray);
    this.todayHasPop = true;
  }

  /** Only from within a touch that the host reports. With `ignoreFilter` also for what was accepted before. */
  trySubScribe(msgs: readonly string[], ignoreFilter = false): void {
    if (!Platform.isWeixin || this._asked) return;
    const open = ignoreFilter ? msgs : msgs.filter((id) => !this._counts[keyOf(id)]);
    const asked = open.slice(0, mostAtOnce());
    if (asked.length) this._ask(asked);
  }

  /** The player lets the host send one more of these. */
  addNewSubscribeMsg(id: string): void {
    const key = keyOf(id);
    this._counts[key] = (this._counts[key] ?? 0) + 1;
    const { remote } = StorageEntry;
    remote.setValue(GameDataKey.SubscribeMsgs, this._counts);
    // The server sends the messages by these: it must have them, also when they are as before.
    const send = (name: string, value: unknown) => remote.setValue(name, value, undefined, true);
    send(GameDataKey.MaxPower, remote.getValue(GameDataKey.MaxPower, 0));
    for (const name of [GameDataKey.MaxLobbyCoinTime, GameDataKey.MaxPowerTimeStamp]) {
      const time: unknown = remote.getValue(name);
      send(name, isNumber(time) ? Math.trunc(time) : null);
    }
  }

  private _ask(tmplIds: string[]): void {
    const host = (globalThis as { wx?: SubscribeHost }).wx;
    if (!host?.requestSubscribeMessage) return;
    this._asked = tmplIds;
    host.requestSubscribeMessage({
      tmplIds,
      success: (choices) => {
        console.log('订阅消息成功', choices);
        if (choices.errMsg !== 'requestSubscribeMessage:ok') return;
        for (const id of tmplIds) if (choices[id] === 'accept') this.addNewSubscribeMsg(id);
      },
      fail: (error) => console.log('订阅消息失败', error),
      complete: () => {
        console.log('订阅消息完成');
        this._asked = null;
      },
    });
  }
}

function keyOf(id: string): string {
  return Cfg.SubscribeMsgCfg.Msgs[id]?.key ?? id;
}

function mostAtOnce(): number {
  const { SDKVersion, version } = Platform.inst.getDeviceInfo();
  if (AppVersion.check(SDKVersion, firstLibrary) < 0) return 0;
  const isOld =
    (Platform.isAndroid && AppVersion.check(version, firstForMany.android) < 0) ||
    (Platform.isIOS && AppVersion.check(version, firstForMany.ios) < 0);
  return isOld ? 1 : Number.POSITIVE_INFINITY;
}
