import { noticeSlot } from '../foundation/notices';
import { SysDataKey } from '../foundation/storageKeys';
import { TimerServer } from '../foundation/TimerServer';
import { ttt } from '../foundation/text';
import { Platform } from '../platform/Platform';
import type { WebReqItem } from '../platform/WebReqItem';
import { BGAsk, sign } from './BGAsk';
import type { BGLoginData } from './BGLoginData';
import { loadingSlot } from './services';
import { tryAgain } from './tryAgain';

/** After so many further attempts the player is told, and asked. */
const repeats = 3;
const secondsBetween = 1.23;

/** Logs in with a code of the host's, and tries until it has worked. */
export class FreshLogin {
  /** `done` gets the player's data where the server's reply holds them. */
  constructor(
    private readonly _record: BGLoginData,
    private readonly _done: (clientData: unknown) => void,
  ) {}

  /** The last login proves to the server who has played here. Should this one be cut off, the next start needs it, too. */
  private _former: { openID: string; userKey: string } | null = null;

  start(attempt = 0): void {
    console.log(`第${attempt}次尝试登录...`);
    loadingSlot.use.debug(`login...${attempt || ''}`);
    const { valid, openID, userKey } = this._record;
    if (valid) {
      this._former = { openID: openID!, userKey: userKey! };
      Platform.inst.setLocalStorage(SysDataKey.FormerLogin, this._former);
    } else this._former ??= Platform.inst.getLocalStorage(SysDataKey.FormerLogin, null);
    this._record.Clear();
    this._record.SyncToStorage();
    Platform.inst.login(this, (answer) => {
      if (!answer?.Code) this._fail(attempt, ttt('登录平台失败，未获取到code'));
      else this._askServer(attempt, answer);
    });
  }

  private _askServer(attempt: number, answer: { Code: string }): void {
    const { api, post } = Platform.inst.codeapi;
    const Former = this._former && {
      Openid: this._former.openID,
      Secret: sign(this._former.userKey, answer.Code),
    };
    // A game that runs already names its number: it is no new one, and takes nothing from one that was started later.
    BGAsk.specialAsk(
      api,
      { ...answer, Run: BGAsk.run, ...(Former && { Former }) },
      post,
      null,
      (item?: WebReqItem | null) => {
        if (!item) this._fail(attempt, ttt('登录游戏返回空'));
        else if (!item.success) this._fail(attempt, ttt('登录游戏失败：{0}', item.error), '登录游戏失败');
        else if (this._accept(answer.Code, item.data)) this._done(item.data.ClientData);
        else this._fail(attempt, ttt('登录数据自检失败'));
      },
    );
  }

  private _accept(code: string, reply: { UserKey?: string; UniqueID?: string; Openid?: string } | null): boolean {
    if (!this._record.Set(code, reply?.UserKey, reply?.UniqueID, reply?.Openid)) return false;
    this._record.SyncToStorage();
    Platform.inst.removeLocalStorage(SysDataKey.FormerLogin);
    return true;
  }

  private _fail(attempt: number, shown: string, logged = shown): void {
    console.error(logged);
    loadingSlot.use.popError(shown);
    // What the server has sent may be half a login: nothing is signed with that.
    this._record.Clear();
    if (attempt < repeats) {
      TimerServer.me.delay(secondsBetween, this, () => this.start(attempt + 1));
      return;
    }
    const failed = ttt('网络故障，登录失败');
    if (tryAgain(failed, () => this.start(repeats))) return;
    noticeSlot.use.askYesNo(failed, ttt('游戏登录'), ttt('重试'), () => this.start(), ttt('取消'));
  }
}
