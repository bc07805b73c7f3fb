import type { FlyConfig } from '../../../world/tables/types';
import type { Gain } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { PendingCredits } from '../../data/PendingCredits';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { frameClock } from '../../foundation/FrameClock';
import { arrays } from '../../foundation/ferrun/arrays';
import { Point } from '../../foundation/geometry';
import { GComponent } from '../../kit/GComponent';
import { GObject } from '../../kit/GObject';
import { SoundMgr } from '../../platform/SoundMgr';
import { DlgMgr } from '../../ui/DlgMgr';
import { StageLayer } from '../../ui/StageLayer';
import { UIBase } from '../../ui/UIBase';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { AnimMgr } from '../../walkers/AnimMgr';
import { FlyIcon, type Place, pick } from './FlyIcon';
import { MoneyBarDlg } from './MoneyBarDlg';
import { middleOf } from './middleOf';

/** What flies: an item of the bag, or a bare picture. */
export const FlyItemType = { item: 0, popularIcon: 1 } as const;
export type FlyItemType = (typeof FlyItemType)[keyof typeof FlyItemType];

/** Where a flight begins: a point in the money bar's own coordinates (`globalToLocal`), or an object, from whose middle it goes. */
export type FlyFrom = GObject | Place;
type FlyEnded = ((playID: number) => void) | null;

/** Where the parts of the money bar are while it is closed. */
const usualPlaces = {
  getMoneyPos: new Point(382, 27),
  getDiamondPos: new Point(228, 27),
  getPopularPos: new Point(46, 27),
  getLevelPos: new Point(17, 88),
};

const pictures = { popularity: 'ui://GameUI/icon_popularity', level: 'ui://GameUI/icon_level' };

interface Flight {
  type: FlyItemType;
  /** Bare pictures have none. */
  itemID?: number;
  num: number;
  /** The item's own picture, unless it says otherwise. */
  url?: string;
  callback?: FlyEnded;
  /** Counts when the last icon has landed. Without one, the flight is only to be looked at. */
  gain?: Gain;
  /** Out of the bar, and in silence. */
  thrown?: boolean;
}

/**
 * Rewards that fly to the money bar as a swarm of icons. What was booked counts when the last icon has landed, and not before,
 * since the bar counts up as they land. All flights answer their play id.
 */
export class ItemFly extends UIWrapperBase {
  /** All that were ever made; the free ones fly again. */
  private static s_flyList: ItemFly[] = [];
  private static s_nextGlobalID = 1;
  /** Holds the flights while there is no money bar. */
  private static tempCom: GComponent | null = null;

  private _icons: FlyIcon[] = [];
  private _playID = 0;
  private _flight: Flight | null = null;

  // Flights.

  /** Brings what was booked to the player. `parent` and `to` are for screens that count it in a place of their own. */
  static flyGain(
    gain: Gain,
    from: FlyFrom,
    { parent = null, to, flyCfg }: { parent?: GComponent | null; to?: Place; flyCfg?: FlyConfig } = {},
  ): number {
    const { id, number: num } = gain;
    return ItemFly._send({ type: FlyItemType.item, itemID: id, num, gain }, parent, ItemFly._startOf(from), to, flyCfg);
  }

  static flyCoin(
    num: number,
    from: FlyFrom,
    to?: Place | null,
    callback?: FlyEnded,
    flyCfg?: FlyConfig | null,
  ): number {
    const start = ItemFly._startOf(from);
    return ItemFly.createFly(FlyItemType.item, null, ItemBag.MoneyId, num, start, to, callback, flyCfg);
  }

  static flyDiamond(
    num: number,
    from: FlyFrom,
    to?: Place | null,
    callback?: FlyEnded,
    flyCfg?: FlyConfig | null,
  ): number {
    const start = ItemFly._startOf(from);
    return ItemFly.createFly(FlyItemType.item, null, ItemBag.DiamondId, num, start, to, callback, flyCfg);
  }

  static flyPopularIcon(
    num: number,
    from: FlyFrom,
    to?: Place | null,
    callback?: FlyEnded,
    flyCfg?: FlyConfig | null,
  ): number {
    return ItemFly._flyPicture(pictures.popularity, 'getPopularPos', num, from, to, callback, flyCfg);
  }

  static flyLevelIcon(
    num: number,
    from: FlyFrom,
    to?: Place | null,
    callback?: FlyEnded,
    flyCfg?: FlyConfig | null,
  ): number {
    return ItemFly._flyPicture(pictures.level, 'getLevelPos', num, from, to, callback, flyCfg);
  }

  /**
   * `idOrUrl` is an item's id, or the picture's address. Both points are in the parent's own coordinates; only coins and
   * diamonds find their way without `to`.
   */
  static createFly(
    flyItemType: FlyItemType,
    parent: GComponent | null,
    idOrUrl: number | string,
    num: number,
    from: Place,
    to?: Place | null,
    callback?: FlyEnded,
    flyCfg?: FlyConfig | null,
  ): number {
    const isItem = flyItemType === FlyItemType.item;
    const itemID = isItem ? Number(idOrUrl) : undefined;
    const url = isItem ? undefined : String(idOrUrl);
    return ItemFly._send({ type: flyItemType, itemID, num, url, callback }, parent, from, to, flyCfg);
  }

  /** Throws coins out of the bar, all over the target. It never credits. */
  static createThrowCoin(
    num: number,
    target: GObject,
    from?: Place | null,
    callback?: FlyEnded,
    flyCfg?: FlyConfig | null,
  ): number {
    const cfg = flyCfg ?? Cfg.ItemFlyCfg.Fly.throw;
    const itemID = ItemBag.MoneyId;
    const url = cfg.res;
    const flight = { type: FlyItemType.item, itemID, num, url, callback, thrown: true };
    const start = from ?? ItemFly.globalToLocal(ItemFly._placeOf('getMoneyPos'));
    const { x, y } = ItemFly.globalToLocal(UIBase.toGlobalPos2(target, 0, 0));
    return ItemFly._fetch()._play(flight, ItemFly._bar, cfg, start, () => ({
      x: x + _Math.random_range_int(0, target.width),
      y: y + _Math.random_range_int(0, target.height),
    }));
  }

  /** Ends a flight now, with its credit. Answers 0. */
  static destroy(playID: number, needCallback = false): 0 {
    if (playID > 0) ItemFly.s_flyList.find((flyer) => flyer._playID === playID)?._gabage(needCallback);
    return 0;
  }

  static isFlying(playID: number): boolean {
    return playID > 0 && ItemFly.s_flyList.some((flyer) => flyer._playID === playID);
  }

  /** Whether something of that item is still on its way to the bag. */
  static isCarrying(itemID: number): boolean {
    return ItemFly.s_flyList.some(({ _flight }) => _flight?.itemID === itemID && !_flight.thrown);
  }

  /** How many icons fly for that amount. */
  static getFlyNum(itemID: number | null | undefined, num: number): number {
    const { CoinFlyNum, FlyNum } = Cfg.ItemFlyCfg;
    const isCoin = itemID === ItemBag.MoneyId;
    const reached = isCoin ? ItemBag.me.getFlyCoinPart(num) : num;
    return (isCoin ? CoinFlyNum : FlyNum).find(({ floor }) => floor <= reached)?.num ?? 0;
  }

  /** Credits what an earlier run has left behind. */
  static getMissingItem(): void {
    PendingCredits.payLeftovers();
  }

  /** From the stage to the money bar's own coordinates. */
  static globalToLocal({ x, y }: Place): Point {
    return ItemFly._bar.globalToLocal(x, y);
  }

  private static _flyPicture(
    url: string,
    place: keyof typeof usualPlaces,
    num: number,
    from: FlyFrom,
    to: Place | null | undefined,
    callback: FlyEnded | undefined,
    flyCfg: FlyConfig | null | undefined,
  ): number {
    const start = ItemFly._startOf(from);
    const target = to ?? ItemFly.globalToLocal(ItemFly._placeOf(place));
    const cfg = flyCfg ?? Cfg.ItemFlyCfg.Fly.popularIcon;
    return ItemFly.createFly(FlyItemType.popularIcon, null, url, num, start, target, callback, cfg);
  }

  private static _send(
    flight: Flight,
    parent: GComponent | null,
    from: Place,
    to: Place | null | undefined,
    flyCfg: FlyConfig | null | undefined,
  ): number {
    const home = parent ?? ItemFly._bar;
    const target = to ?? ItemFly._targetOf(flight.itemID, home);
    return ItemFly._fetch()._play(flight, home, flyCfg ?? Cfg.ItemFlyCfg.Fly.default, from, () => target);
  }

  private static _startOf(from: FlyFrom): Place {
    return from instanceof GObject ? ItemFly.globalToLocal(middleOf(from)) : from;
  }

  private static _targetOf(itemID: number | undefined, parent: GComponent): Place {
    const isDiamond = ItemBag.me.fetchItemBase(itemID ?? 0).type === ItemBag.DiamondType;
    const { x, y } = ItemFly._placeOf(isDiamond ? 'getDiamondPos' : 'getMoneyPos');
    return parent.globalToLocal(x, y);
  }

  /** The flights' usual parent. */
  private static get _bar(): GComponent {
    const bar = ItemFly._findBar();
    if (bar) return bar.getRootCom();
    if (!ItemFly.tempCom) {
      ItemFly.tempCom = new GComponent();
      StageLayer.ui.addChild(ItemFly.tempCom.displayObject);
    }
    return ItemFly.tempCom;
  }

  private static _placeOf(place: keyof typeof usualPlaces): Point {
    return ItemFly._findBar()?.[place]() ?? usualPlaces[place];
  }

  private static _findBar(): MoneyBarDlg | null {
    const bar = DlgMgr.getDlg(MoneyBarDlg);
    if (!bar) console.log('金币条Dlg未获取到');
    return bar;
  }

  private static _fetch(): ItemFly {
    return ItemFly.s_flyList.find(({ _playID }) => !_playID) ?? ItemFly._make();
  }

  private static _make(): ItemFly {
    const root = new GComponent();
    root.touchable = false;
    const flyer = new ItemFly();
    flyer.init(root);
    ItemFly.s_flyList.push(flyer);
    return flyer;
  }

  // One flyer.

  override onDestroy(): void {
    if (this._playID) this._gabage(false);
  }

  private _play(flight: Flight, parent: GComponent, cfg: FlyConfig, from: Place, nextTarget: () => Place): number {
    const { type, itemID, num, thrown, url = ItemBag.me.fetchItemBase(itemID ?? 0).icon } = flight;
    const playID = ItemFly.s_nextGlobalID++;
    this._playID = playID;
    this._flight = flight;
    parent.addChild(this.root);
    const count = ItemFly.getFlyNum(itemID, num);
    let startTime = now();
    for (let i = 0; i < count; i += 1) {
      if (i) startTime += pick('delay', cfg)!;
      const icon = FlyIcon.fetch(url, pick('width', cfg)!, pick('height', cfg)!);
      icon.add = Math.floor(num / count);
      icon.launch(from, nextTarget(), cfg, startTime);
      this.rootComponent.addChild(icon.loader);
      this._icons.push(icon);
    }
    this.addFrameTimer(-1, this._handleUpdate);
    if (!thrown) AnimMgr.me.event(AnimMgr.Event.ItemFlyBegin, [type, itemID]);
    return playID;
  }

  private _handleUpdate(): void {
    // The screen that it flies over has ended.
    if (this.root.disposed) {
      this._gabage(true);
      return;
    }
    const { type, itemID, thrown } = this._flight!;
    let landed = 0;
    for (const icon of this._icons) {
      if (icon.landed) continue;
      icon.move(now());
      if (!icon.landed) continue;
      landed += icon.add;
      if (itemID === ItemBag.MoneyId && !thrown) SoundMgr.playSound(Cfg.SoundCfg.moneyIncrease);
    }
    if (this._icons.every((icon) => icon.landed)) this._gabage(true);
    else if (landed > 0 && !thrown) AnimMgr.me.event(AnimMgr.Event.ItemFlyOnce, [type, itemID, landed]);
  }

  /** Ends the flight. The flyer is free before anybody hears of it: whoever does may fly on. */
  private _gabage(needCallback: boolean): void {
    const playID = this._playID;
    const { type, itemID, callback, gain, thrown } = this._flight!;
    this._playID = 0;
    this._flight = null;
    this.clearAllTimers();
    if (this.root.disposed) arrays.remove(ItemFly.s_flyList, this);
    this.root.removeFromParent();
    for (const icon of this._icons) FlyIcon.gabage(icon);
    this._icons = [];
    try {
      if (!thrown) AnimMgr.me.event(AnimMgr.Event.ItemFlyEnd, [type, itemID]);
    } finally {
      gain?.credit();
    }
    if (needCallback) callback?.(playID);
  }
}

/** The clock of the frames: the game's own may be set back by the server in mid-flight. */
function now(): number {
  return frameClock.now / 1000;
}
