/*
 * Keeps two lists apart: the requests in userBtnData, and the host buttons made from them. A
 * request is stored at once but gets its button only while _visible is on; otherwise the visible
 * setter makes it later. A tap with a profile goes to _onAllowed, which delivers it, and a tap
 * without one is reported as a refusal.
 */
import { AppSetting } from '../../foundation/AppSetting';
import { isNumber, smartCall } from '../../foundation/values';
import { Platform } from '../Platform';
import type { UserBtnRequest } from '../PlayerInfoBtn';
import { playerSlot } from '../services';
import { HostProfileBtn } from './HostProfileBtn';
import { type HostUserButton, type HostUserInfo, type MiniGameHost, wxObject } from './MiniGameHost';

/** Lays clear buttons of the host over controls of the game: a tap there asks for the profile. */
export class wxPlayerInfoBtn extends HostProfileBtn {
  private _buttons: HostUserButton[] = [];
  private _visible = false;

  protected get _host(): MiniGameHost | undefined {
    return wxObject();
  }

  /**
   * Getter and setter have to be overridden together: with one alone, the other would be undefined
   * on this class.
   */
  override get visible(): boolean {
    return this._visible;
  }

  /** Buttons that were asked for while none was allowed are made now. */
  override set visible(on: boolean) {
    // Set before the loop below, since createUserButton makes nothing while this is false.
    this._visible = on;
    if (this._buttons.length) {
      for (const button of this._buttons) {
        if (on) button.show();
        else button.hide();
      }
    } else if (on) {
      for (const request of [...this.userBtnData]) this.createUserButton(request);
    }
  }

  override tryGet(): void {
    console.log('tryGet');
    super.tryGet();
  }

  override createUserButton(request: UserBtnRequest | null): void {
    if (!request || (this.playerInfo.ready && !request.rudely)) return;
    // Compared by identity: the same object is stored once, an equal but separate one counts as a
    // new request.
    if (!this.userBtnData.includes(request)) this.userBtnData.push(request);
    if (!this._visible) return;
    const button = this._host?.createUserInfoButton?.({
      type: 'text',
      text: '',
      image: '',
      style: this._toUserBtnStyle(request),
      withCredentials: true,
    });
    // Without a button the request still stays in userBtnData.
    if (!button) return;
    button.onTap(({ userInfo }) => {
      if (userInfo) this._onAllowed(button, request, userInfo);
      else Platform.inst.sdkRefuseAuth();
    });
    this._buttons.push(button);
  }

  /** The requests stay, and get buttons again when these are allowed. */
  override destroyUserButton(): void {
    for (const button of this._buttons) button.destroy();
    // Emptied so that turning visible on again makes new buttons instead of showing destroyed
    // ones.
    this._buttons = [];
    this._visible = false;
  }

  override resetBtnDatas(): void {
    this.userBtnData.length = 0;
    this._buttons = [];
  }

  /**
   * The request's visible only draws a red border and doesn't decide whether the button is shown.
   * The default left centres the width actually used, so a width of 100 in a window of 375 gives
   * 137.5.
   */
  _toUserBtnStyle({ x, y, width, height, visible }: UserBtnRequest): object {
    const { windowWidth, windowHeight } = Platform.inst.getDeviceInfo();
    const wide = isNumber(width) ? width : 300;
    return {
      width: wide,
      height: isNumber(height) ? height : 80,
      left: isNumber(x) ? x : (windowWidth - wide) / 2,
      top: isNumber(y) ? y : windowHeight - 200,
      backgroundColor: '',
      borderColor: visible ? '#ff0000' : '',
      borderWidth: visible ? 2 : 0,
      borderRadius: false,
      textAlign: 'center',
      fontSize: 24,
      lineHeight: 30,
    };
  }

  /**
   * Takes the button as an argument, because _buttons may already be empty once the profile has
   * been delivered.
   */
  private _onAllowed(button: HostUserButton, { onTap, callee }: UserBtnRequest, info: HostUserInfo): void {
    // Whoever waits for the profile may destroy the button here.
    const profile = this._deliver(info, true);
    button.hide();
    smartCall(onTap, callee, profile, true);
    Platform.inst.sdkInit({ appId: AppSetting.appid, openId: playerSlot.use.openID() });
  }
}
