/*
 * Gets the player's profile in two steps: it reads the host's settings first, and asks for the
 * user info only if `scope.userInfo` is already granted there. Whatever is obtained goes through
 * `_deliver`, which completes the record and passes it to `playerInfo`.
 */
import type { HostProfile } from '../PlayerInfo';
import { PlayerInfoBtn } from '../PlayerInfoBtn';
import { askHost } from './askHost';
import type { HostUserInfo, MiniGameHost } from './MiniGameHost';

type ProfileHost = Pick<MiniGameHost, 'getSetting' | 'getUserInfo'>;

/** Where a host tells the player's profile only to those whom the player has allowed it. */
export abstract class HostProfileBtn extends PlayerInfoBtn {
  protected abstract readonly _host: ProfileHost | undefined;

  override tryGet(): void {
    askHost<{ authSetting?: Record<string, boolean> }>(
      (ends) => this._host!.getSetting!(ends),
      ({ authSetting }) => {
        console.log('getSetting success');
        // No settings, a refusal or a host without `getUserInfo` all end here, with nothing
        // delivered.
        if (authSetting?.['scope.userInfo'] && this._host?.getUserInfo) this._fetch();
      },
      () => console.log('getSetting fail'),
    );
  }

  protected _deliver(info: HostUserInfo, fromTap: boolean): HostProfile {
    // Defaults replace only undefined: `{ nickName: 'A' }` gives all six fields, but a null would
    // pass through.
    const { nickName = '', avatarUrl = '', gender = 0, city = '', province = '', country = '' } = info;
    const profile = { nickName, avatarUrl, gender, city, province, country };
    this.playerInfo.__revData(profile, fromTap);
    return profile;
  }

  private _fetch(): void {
    askHost<{ userInfo: HostUserInfo }>(
      (ends) => this._host!.getUserInfo!(ends),
      ({ userInfo }) => {
        console.log('getUserInfo success');
        this._deliver(userInfo, false);
      },
      () => console.log('getUserInfo fail'),
    );
  }
}
