import type { BannerIds, BannerPlace } from '../../world/tables/types/shop';
import { AppSetting } from '../foundation/AppSetting';
import { Cfg } from '../foundation/Cfg';
import type { Listener } from '../foundation/EventDispatcher';
import { arrays } from '../foundation/ferrun/arrays';
import { Point } from '../foundation/geometry';
import { Occlude } from '../foundation/Occlude';
import { random } from '../foundation/random';
import type { GComponent } from '../kit/GComponent';
import type { GObject } from '../kit/GObject';
import { UiRoot } from '../kit/UiRoot';
import type { BannerRequest, BannerVector } from '../platform/ads';
import { placeBanner } from '../platform/minigame/placeBanner';
import { Platform } from '../platform/Platform';
import type { HostProfile } from '../platform/PlayerInfo';
import { DlgMgr } from './DlgMgr';
import { bannerSlot } from './services';
import { UIBase } from './UIBase';
import { UVec2, type UVec2Like } from './UVec2';

/** What a dialog wants of the host's banner. */
export type BannerSettings = Omit<BannerPlace, 'ads'> & { ads?: string | BannerIds };

/** For dialogs that want none while they are shown. */
export const noBanner: BannerSettings = {};

/** How far the host's menu button stays below what we move down, in units of its window. */
const menuButtonGap = 12;
const usualNotch = 50;
/** Higher windows, measured in their width, count as notched. */
const plainAspect = 18 / 9;
const homeBar = 60;
const lowestBanner = 10;
const usualBannerHeight = 200;

/**
 * What ties a dialog to the host around it: banners, the button that asks for the player's profile, and screens with a
 * notch or a bar at the foot. The host measures in units of its own window.
 */
export abstract class HostedDlg extends UIBase {
  /** How far the top of a screen moves down; below 0 there is nothing in its way, and nothing before somebody has asked. */
  static s_fringeOffY: number | undefined;
  static s_isNotchDevice: boolean | null = null;

  private _forbinWxUserBtn = true;

  abstract get dlgName(): string;
  abstract get window(): GComponent;
  abstract get valid(): boolean;
  abstract get closed(): boolean;

  /** The banner while this dialog is the newest: nothing leaves it to the others. */
  OnWxBanner(): BannerSettings | undefined {
    return undefined;
  }

  xPosUI2Win(xOrWidth: number): number {
    return (xOrWidth * Platform.inst.getDeviceInfo().windowWidth) / this.screenWidth;
  }

  yPosUI2Win(yOrHeight: number): number {
    return (yOrHeight * Platform.inst.getDeviceInfo().windowHeight) / this.screenHeight;
  }

  winToStageY(winY: number): number {
    return (winY * this.screenHeight) / Platform.inst.getDeviceInfo().windowHeight;
  }

  // Banners.

  applyBanner(settings: BannerSettings | null | undefined, from: string): void {
    const banner = settings ?? this.OnWxBanner();
    if (!banner) return;
    const ids = this._idsFor(banner);
    const id = ids[Math.floor(random() * ids.length)];
    bannerSlot.use.opBanner(this._toBannerReq(id, banner), from);
  }

  cancelBanner(from: string): void {
    bannerSlot.use.cancel(this, from);
  }

  /**
   * Ends the window, or an object that reaches down as far, above the usual banner where the host has one. For screens with
   * something to press at their foot, also for those that leave the banner of the screen below them.
   */
  adaptBanner(ui: GObject = this.window): void {
    if (Occlude.isOccluded(Cfg.Occ?.banner)) return;
    const usual: BannerSettings = Cfg.AdvCfg.Banner.default;
    const { location } = this._toBannerReq(this._idsFor(usual)[0], usual);
    if (location) ui.height -= this.screenHeight - this.winToStageY(placeBanner(location).top);
  }

  /** Lets the host fetch the usual banners before they are needed. */
  preloadBannerAds(): void {
    const { preload, default: place } = Cfg.AdvCfg.Banner;
    if (!preload) return;
    const ids = this._parseBannerIDs(Cfg.AdvCfg.Banner[preload] as BannerIds);
    if (ids.length) Platform.inst.preloadBannerAds(ids.map((id) => this._toBannerReq(id, place)));
  }

  private _idsFor({ ads }: BannerSettings): string[] {
    return this._parseBannerIDs(typeof ads === 'string' ? (Cfg.AdvCfg.Banner[ads] as BannerIds) : ads);
  }

  /** The ad units of a set for this host and the channel that the game came through. */
  _parseBannerIDs(set: BannerIds | null | undefined): string[] {
    if (!set) return [];
    const { real_name: host } = Platform.inst;
    console.log(`parse banner ${host} ${Platform.channel}`);
    const ids = set[host];
    if (!ids || typeof ids === 'string' || Array.isArray(ids)) return toList(ids);
    return toList(ids[Platform.channel] || ids.default);
  }

  _toBannerReq(id: string | undefined, banner: BannerSettings): BannerRequest {
    if (!id) return { user: this, id };
    const usual = Cfg.AdvCfg.Banner.default;
    const location = banner.location ?? usual.location;
    return {
      user: this,
      id,
      pars: this._toBannerArea({ ...usual, ...banner }),
      location: location && {
        size: this._toWindow(withUsualSize(location.size)),
        pivot: this._toWindow(location.pivot),
        pos: this._toWindow(location.pos),
      },
    };
  }

  private _toBannerArea({ leftTop, rightBottom, align }: BannerSettings): BannerRequest['pars'] {
    const { x: left, y: top } = UVec2.absPos(leftTop ?? {}, this.screenWidth, this.screenHeight);
    const { x: right, y: bottom } = UVec2.absPos(rightBottom ?? {}, this.screenWidth, this.screenHeight);
    return {
      left: this.xPosUI2Win(left),
      top: this.yPosUI2Win(top),
      width: this.xPosUI2Win(right - left),
      height: this.yPosUI2Win(Math.max(lowestBanner, bottom - top)),
      align,
    };
  }

  private _toWindow({ sx = 0, x = 0, sy = 0, y = 0 }: UVec2Like = {}): BannerVector {
    return { sx, x: this.xPosUI2Win(x), sy, y: this.yPosUI2Win(y) };
  }

  // The button that asks for the profile.

  /** Whether the host's profile button hides while this dialog is to be seen. */
  get forbidWxUserBtn(): boolean {
    return this._forbinWxUserBtn;
  }

  set forbidWxUserBtn(forbid: boolean) {
    if (forbid === this._forbinWxUserBtn) return;
    this._forbinWxUserBtn = forbid;
    if (this.valid) DlgMgr.checkUserInfoBtn(`${this.dlgName}.setval`);
  }

  /**
   * Lays the host's profile button over an object; `callback` gets the profile and whether it came from a tap. Answers
   * whether there is a button: a profile that is known comes at once.
   */
  bindWxUserBtn(ui: GObject, callback: (info: HostProfile, tapped: boolean) => void): boolean {
    const { playerInfo, piBtn } = Platform.inst;
    if (playerInfo.ready) {
      playerInfo.onGetInfo(callback);
      return false;
    }
    playerInfo.onGetInfo(this._profileCame, this);
    this.forbidWxUserBtn = false;
    const { x, y } = UIBase.toGlobalPos2(ui, 0, 0, true, corner);
    piBtn.createUserButton({
      bind: ui,
      x: this.xPosUI2Win(x),
      y: this.yPosUI2Win(y),
      width: this.xPosUI2Win(ui.width),
      height: this.yPosUI2Win(ui.height),
      visible: AppSetting.isTest,
      rudely: false,
      callee: this,
      onTap: callback as Listener,
    });
    return true;
  }

  unbindWxUserBtn(): void {
    const { playerInfo, piBtn } = Platform.inst;
    playerInfo.offGetInfo(this._profileCame, this);
    const request = piBtn.userBtnData.find(({ callee }) => callee === this);
    if (request) {
      piBtn.destroyUserButton();
      arrays.remove(piBtn.userBtnData, request);
    }
    this.forbidWxUserBtn = true;
  }

  private _profileCame(): void {
    if (!this.closed) this.unbindWxUserBtn();
  }

  // Notches and bars.

  get isNotchDevice(): boolean {
    HostedDlg.s_isNotchDevice ??= findNotch();
    return HostedDlg.s_isNotchDevice;
  }

  /** Whether something of the host or the device lies over the top of the screen. */
  get needAdaptFringe(): boolean {
    HostedDlg.s_fringeOffY ??= this._measureFringe();
    return HostedDlg.s_fringeOffY >= 0 || this.isNotchDevice;
  }

  /**
   * Moves an object, or the whole window, out of the way. Each letter of `adj` is one change: "y" moves down, "h" makes
   * it lower by as much, "b" moves up by 100. Answers whether there was need.
   */
  adaptFringe(ui?: GObject | null, yMoreOff = 0, adj = ui ? 'y' : 'yh'): boolean {
    if (!this.needAdaptFringe) return false;
    const amount = HostedDlg.s_fringeOffY! + yMoreOff;
    const moved = ui ?? this.window;
    if (adj.includes('y')) moved.y += amount;
    if (adj.includes('h')) moved.height -= amount;
    if (adj.includes('b')) moved.y -= 100;
    return true;
  }

  /** Ends an object beside the host's menu, which reaches farther to the left on narrow screens. */
  adaptMenu(ui: GObject): void {
    const menu = Platform.inst.getMenuButtonBoundingClientRect();
    if (!menu) return;
    const start = (menu.x * this.screenWidth) / Platform.inst.getDeviceInfo().windowWidth;
    ui.width = Math.min(ui.width, start - ui.x);
  }

  /** Leaves room for the bar at the foot of some phones. */
  adaptIPhoneXBar(): void {
    const { model } = Platform.inst.getDeviceInfo();
    if (!['iPhone X', 'iPhone 11', 'iPhone12'].some((name) => model.includes(name))) return;
    this.window.setSize(UiRoot.inst.width, UiRoot.inst.height - homeBar);
  }

  private _measureFringe(): number {
    const button = Platform.inst.getMenuButtonBoundingClientRect();
    const offset = button ? this.winToStageY(button.y - menuButtonGap) : -1;
    return offset < 0 && this.isNotchDevice ? usualNotch : offset;
  }
}

function toList(ids: unknown): string[] {
  if (Array.isArray(ids)) return ids;
  return typeof ids === 'string' && ids ? [ids] : [];
}

/** A size that names no width fills the window; one that names no height has the usual one. */
function withUsualSize(size: UVec2Like = {}): UVec2Like {
  const wide = size.x! <= 0 && size.sx! <= 0 ? { sx: 1 } : {};
  const high = size.y! <= 0 && size.sy! <= 0 ? { y: usualBannerHeight } : {};
  return { ...size, ...wide, ...high };
}

function findNotch(): boolean {
  const { model, windowWidth, windowHeight } = Platform.inst.getDeviceInfo();
  const { NotNotchDevs, NotchDevs } = Cfg.SystemCfg;
  if (NotNotchDevs.includes(model)) return false;
  return NotchDevs.includes(model) || windowHeight / windowWidth > plainAspect;
}

const corner = new Point();
