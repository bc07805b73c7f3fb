/*
 * Checks how a dialog deals with the host around it: banner requests, room at the top and foot of
 * the screen, and the host's profile button. A small dialog is opened through the manager, while
 * the platform's answers are replaced by spies and the game's tables by short ones. What the
 * dialog then asks of the host is compared in host units, its own window in stage units. Device,
 * banner settings and measured values are shared between tests, so they are set before a test
 * opens its screen.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Cfg, replaceCfg } from '../foundation/Cfg';
import { Rectangle } from '../foundation/geometry';
import { setRandomSource } from '../foundation/random';
import { GObject } from '../kit/GObject';
import type { BannerRequest } from '../platform/ads';
import type { DeviceInfo } from '../platform/host';
import { Platform } from '../platform/Platform';
import type { HostProfile } from '../platform/PlayerInfo';
import { PlayerInfoBtn, type UserBtnRequest } from '../platform/PlayerInfoBtn';
import { DlgBase } from './DlgBase';
import { DlgMgr } from './DlgMgr';
import { pass, startUI } from './fixture';
import { type BannerSettings, HostedDlg } from './HostedDlg';
import { bannerSlot } from './services';

startUI([{ name: 'Shop' }]);

/** A window of half the stage's size: a unit of its own for two of ours. */
const device = { model: 'Phone', windowWidth: 360, windowHeight: 640 } as DeviceInfo;

class Shop extends DlgBase {
  static banner: BannerSettings | undefined;
  constructor() {
    super('Shop');
  }
  override OnWxBanner(): BannerSettings | undefined {
    return Shop.banner;
  }
}

/**
 * The non-null mark relies on the screen being built before `fetchDlg` returns. After a `Close`
 * this gives a new dialog, since the manager passes over closed ones.
 */
function open(): Shop {
  DlgMgr.fetchDlg(Shop);
  return DlgMgr.getDlg(Shop)!;
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(Platform.inst, 'getDeviceInfo').mockImplementation(() => device);
  Object.assign(device, { model: 'Phone', windowWidth: 360, windowHeight: 640 });
  // Both values are kept on the class once measured, so without this the first device would answer
  // for those of later tests.
  HostedDlg.s_fringeOffY = undefined;
  HostedDlg.s_isNotchDevice = null;
  Shop.banner = undefined;
});

// Closing comes first because a closing screen still cancels its banner through the slot. Its
// window is disposed only in the next frame, hence the time that passes before the rest is put
// back.
afterEach(() => {
  DlgMgr.closeDlg(Shop);
  pass(0.1);
  bannerSlot.fill(null);
  setRandomSource();
  replaceCfg(null);
  vi.restoreAllMocks();
});

describe('banners', () => {
  const corner = (sx: number, x: number, sy: number, y: number) => ({ sx, x, sy, y });
  // On the stage of 720 by 1280 this is the strip from y 1080 down to 1280, over the full width.
  const usual = { leftTop: corner(0, 0, 1, -200), rightBottom: corner(1, 0, 1, 0), align: 'b' };
  const foot = { laya: { default: ['one', 'two'], other: 'three' }, wx: 'four' };
  let asked: (BannerRequest | string)[];

  beforeEach(() => {
    asked = [];
    replaceCfg({ AdvCfg: { Banner: { default: usual, preload: 'foot', foot } } as never });
    // Requests and the reasons of cancellations go into one list, so their order can be checked
    // too.
    bannerSlot.fill({ opBanner: (request) => asked.push(request), cancel: (_user, from) => asked.push(from) });
  });

  it('come and go with the screen that asks, in units of the host', () => {
    // With two ids, 0.7 picks index floor(0.7 * 2) = 1, which is 'two'.
    setRandomSource(() => 0.7);
    // The size names neither width nor height, so it becomes the full width and the usual height
    // of 200, which is 100 for the host. The x of 10 becomes 5 in the same way, while shares such
    // as 0.5 stay as they are.
    Shop.banner = {
      ads: 'foot',
      location: { size: corner(0, 0, 0, 0), pivot: corner(0.5, 0, 1, 0), pos: corner(0.5, 10, 1, 0) },
    };
    const shop = open();
    expect(asked).toEqual([
      {
        user: shop,
        id: 'two',
        pars: { left: 0, top: 540, width: 360, height: 100, align: 'b' },
        location: { size: corner(1, 0, 0, 100), pivot: corner(0.5, 0, 1, 0), pos: corner(0.5, 5, 1, 0) },
      },
    ]);
    shop.visible = false;
    shop.visible = true;
    shop.Close();
    expect(asked.filter((one) => typeof one === 'string')).toEqual(["Shop's hide", "Shop's close"]);
  });

  it('are left to others, or sent away', () => {
    open().Close();
    expect(asked).toEqual(["Shop's close"]);
    // Empty settings still count as an answer: a request goes out, but without an id it carries
    // neither area nor location. With `undefined`, as above, nothing is requested at all.
    Shop.banner = {};
    const shop = open();
    expect(asked[1]).toEqual({ user: shop, id: undefined });
  });

  // The host is 'laya' here and so is the channel: a channel's own entry wins over `default`, and
  // a set with neither gives an empty list.
  it.each([
    [null, []],
    [{ wx: 'four' }, []],
    [{ laya: 'five' }, ['five']],
    [foot, ['one', 'two']],
    [{ laya: { laya: 'own', default: 'any' } }, ['own']],
    [{ laya: { other: 'three' } }, []],
  ])('has the ad units %j for this host: %j', (set, ids) => {
    expect(open()._parseBannerIDs(set as never)).toEqual(ids);
  });

  it('lie below what a screen has at its foot, where the host has any', () => {
    device.safeArea = { left: 0, top: 0, right: 360, bottom: 620, width: 360, height: 620 };
    const location = { size: corner(1, 0, 0, 0), pivot: corner(0.5, 0, 1, 0), pos: corner(0.5, 0, 1, 0) };
    replaceCfg({ AdvCfg: { Banner: { default: { ...usual, location, ads: 'foot' }, foot } } as never });
    const shop = open();
    Cfg.Occ = { banner: 'all' };
    shop.adaptBanner();
    expect(shop.window.height).toBe(1280);
    Cfg.Occ = {};
    shop.adaptBanner();
    // The banner of 100 units ends at the safe bottom of 620, so its top is 520, or 1040 on the
    // stage. The window loses 1280 - 1040 = 240.
    expect(shop.window.height).toBe(1040);
    // The set has no ids for this host, so the request has no location and the height isn't
    // reduced a second time.
    vi.spyOn(Platform.inst, 'real_name', 'get').mockReturnValue('tt');
    shop.adaptBanner();
    expect(shop.window.height).toBe(1040);
  });

  it('are at least ten units high, and can be fetched before', () => {
    const preload = vi.spyOn(Platform.inst, 'preloadBannerAds').mockReturnValue();
    const shop = open();
    shop.preloadBannerAds();
    expect(preload.mock.calls[0][0].map(({ id }) => id)).toEqual(['one', 'two']);
    // The top comes from the usual place: 1080 to 1085 is only 5 high, which is raised to 10 and
    // halved for the host.
    expect(shop._toBannerReq('x', { rightBottom: corner(1, 0, 1, -195) }).pars?.height).toBe(5);
  });
});

describe('the top of the screen', () => {
  // The aspect must exceed 2, so 1500 / 750 doesn't count as notched but 1501 / 750 does. A button
  // at 32 gives (32 - 12) * 2 = 40; one at 5 gives -14, which a notched device replaces by 50.
  it.each([
    ['an old phone', 'Phone', 750, 1500, null, false, -1],
    ['a high phone', 'Phone', 750, 1501, null, true, 50],
    ['a phone known to have a notch', 'Notched', 750, 1334, null, true, 50],
    ['a high phone known to have none', 'Plain', 750, 1600, null, false, -1],
    ['a menu button', 'Phone', 360, 640, 32, true, 40],
    ['a menu button at the edge', 'Phone', 360, 640, 5, false, -14],
    ['both', 'Notched', 360, 640, 5, true, 50],
  ])('is measured once: %s', (_name, model, windowWidth, windowHeight, buttonTop, adapts, offset) => {
    Object.assign(device, { model, windowWidth, windowHeight });
    replaceCfg({ SystemCfg: { NotchDevs: ['Notched'], NotNotchDevs: ['Plain'] } as never });
    const button = buttonTop === null ? null : new Rectangle(0, buttonTop, 80, 30);
    vi.spyOn(Platform.inst, 'getMenuButtonBoundingClientRect').mockReturnValue(button);
    const shop = open();
    expect([shop.needAdaptFringe, HostedDlg.s_fringeOffY]).toEqual([adapts, offset]);
    const { height } = shop.window;
    const moved = adapts ? offset : 0;
    expect(shop.adaptFringe()).toBe(adapts);
    expect([shop.window.y, shop.window.height]).toEqual([moved, height - moved]);
    const child = new GObject();
    // An object passed in is only moved, here by 3 more than the offset; without one, the window
    // also loses height.
    shop.adaptFringe(child, 3);
    expect(child.y).toBe(adapts ? offset + 3 : 0);
  });

  it('leaves room for the bar at the foot of some phones', () => {
    device.model = 'iPhone 11 Pro<iPhone12,3>';
    const shop = open();
    shop.adaptIPhoneXBar();
    // The model only has to contain one of the known names; 1280 - 60 leaves 1220.
    expect(shop.window.height).toBe(1220);
  });
});

describe("the host's profile button", () => {
  /** A host that lays buttons over the game. */
  class HostBtn extends PlayerInfoBtn {
    shown = true;
    override get visible(): boolean {
      return this.shown;
    }
    override set visible(on: boolean) {
      this.shown = on;
    }
    /**
     * `unbindWxUserBtn` looks in this list for the request whose callee is the dialog, so it must
     * be kept here.
     */
    override createUserButton(request: UserBtnRequest): void {
      this.userBtnData.push(request);
    }
  }
  const profile = { nickName: 'Mo' } as HostProfile;

  it('shows while no screen to be seen forbids it, and goes when the profile comes', () => {
    const { playerInfo } = Platform.inst;
    const button = new HostBtn(playerInfo);
    // This has to precede `open`, which already hides the button: a dialog forbids it until a
    // profile is asked for.
    vi.spyOn(Platform.inst, 'piBtn', 'get').mockReturnValue(button);
    const shop = open();
    expect(button.shown).toBe(false);
    const anchored = shop.window.addChild(new GObject());
    anchored.setXY(100, 60);
    anchored.setSize(80, 40);
    // The pivot is also the anchor, so (100, 60) is the centre and the top left corner is (60,
    // 40), or (30, 20) for the host.
    anchored.setPivot(0.5, 0.5, true);
    const told: unknown[] = [];
    expect(shop.bindWxUserBtn(anchored, (info, tapped) => told.push(info.nickName, tapped))).toBe(true);
    const [request] = button.userBtnData;
    expect([request.x, request.y, request.width, request.height]).toEqual([30, 20, 40, 20]);
    expect(button.shown).toBe(true);
    request.onTap?.(profile, true);
    // The arriving profile removes the request and forbids the button again. The callback isn't
    // told twice, because only the tap leads to it.
    playerInfo.__revData(profile, true);
    expect([button.userBtnData, button.shown, told]).toEqual([[], false, ['Mo', true]]);
    // With the profile known, the callback runs at once, marked as not tapped, and no button is
    // requested.
    expect(shop.bindWxUserBtn(anchored, (info, tapped) => told.push(info, tapped))).toBe(false);
    expect([told.slice(2), button.userBtnData]).toEqual([[profile, false], []]);
    shop.Close();
    expect(button.shown).toBe(true);
  });
});
