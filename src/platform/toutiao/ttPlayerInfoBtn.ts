import { smartCall } from '../../foundation/values';
import { askHost } from '../minigame/askHost';
import { HostProfileBtn } from '../minigame/HostProfileBtn';
import type { HostUserInfo } from '../minigame/MiniGameHost';
import type { UserBtnRequest } from '../PlayerInfoBtn';
import { type ToutiaoHost, ttObject } from './ToutiaoHost';

/** This host has no button of its own: it asks for the profile when a control of the game is tapped. */
export class ttPlayerInfoBtn extends HostProfileBtn {
  protected get _host(): ToutiaoHost | undefined {
    return ttObject();
  }

  override createUserButton(request: UserBtnRequest | null): void {
    if (!request || this.playerInfo.ready) return;
    if (!request.bind) {
      console.error('获取用户信息，必须指定绑定的UI元素，以在其点击的时候，调用平台接口获取授权拿用户信息');
      return;
    }
    if (!this.userBtnData.includes(request)) this.userBtnData.push(request);
    request.bind.onClick(this, this._onClick);
  }

  override resetBtnDatas(): void {
    for (const { bind } of this.userBtnData) bind?.offClick(this, this._onClick);
    this.userBtnData.length = 0;
  }

  /** Who refuses has a profile without anything in it, and isn't asked again. */
  private _onClick(): void {
    askHost<{ userInfo: HostUserInfo }>(
      (ends) => this._host!.getUserInfo!(ends),
      ({ userInfo }) => {
        console.log('getUserInfo调用成功');
        this._tell(userInfo);
      },
      () => {
        console.log('getUserInfo调用失败');
        this._tell({});
      },
    );
  }

  private _tell(info: HostUserInfo): void {
    const profile = this._deliver(info, true);
    for (const { onTap, callee } of [...this.userBtnData]) smartCall(onTap, callee, profile, true);
  }
}
