import type { GuideStep } from '../../../world/tables/types';
import { TableServer } from '../../data/tables/TableServer';
import { ease } from '../../engine/time/ease';
import { Event } from '../../engine/tree/Event';
import { stage } from '../../engine/tree/Stage';
import { Cfg } from '../../foundation/Cfg';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import { VersionCheck } from '../../link/VersionCheck';
import { Platform } from '../../platform/Platform';
import { DlgBase } from '../../ui/DlgBase';
import { DlgLayer } from '../../ui/DlgLayer';
import { type SelfTween, TweenMgr } from '../../ui/effects/TweenMgr';
import { type BannerSettings, HostedDlg, noBanner } from '../../ui/HostedDlg';
import { BonesAnim } from '../../ui/widgets/BonesAnim';
import { GuideMgr } from './GuideMgr';
import { GuideMidType, GuideType } from './kinds';
import { placeOf } from './targets';

interface Place {
  x: number;
  y: number;
}
interface Area extends Place {
  width: number;
  height: number;
}

/** The figure table's row of the girl who guides. */
const girlID = 9998;
const girlRig = () => TableServer.animTable.getAnim(girlID)!.res;
const GirlAction = { idle: 'idle' } as const;
const hands = { rest: 'guide/手指1.png', press: 'guide/手指2.png' } as const;
/** From the hand's corner to its fingertip, where the trail begins. */
const fingertip = { x: 20, y: 36 };
/** The dark pieces stop short of what is pointed at. */
const gap = 20;
/** Just enough for the eye to find the hole. */
const usualDarkness = 0.1;
/** A path along one axis still gets a hole that a finger finds. */
const leastHole = 100;
const wipeSeconds = 0.5;

/** Shows one step of a guide, above everything else. It never takes the press on what it points at. */
export class GuideDlg extends DlgBase {
  /** How much wider the screen is than the design. */
  private _adapt = 1;
  private _pointHandTimer: number | null = null;
  private _pointHandTween: SelfTween | null = null;

  constructor() {
    super('GuideDlg', DlgLayer.Topest);
  }

  /** Brings the girl's figure, so that her words don't come without her. */
  static callGirl(): void {
    BonesAnim.fetch(girlRig());
  }

  override OnInit(): void {
    const skip = this.GetButton('skipBtn')!;
    skip.visible = VersionCheck.isTest;
    skip.onClick(this, () => GuideMgr.me.skipCurGuide());
    const { screenWidth, screenHeight } = Platform.inst.getDeviceInfo();
    this._adapt = screenWidth / screenHeight / (720 / 1280);
  }

  override OnClose(): void {
    this._pointHandTimer = this.clearTimer(this._pointHandTimer);
    this._stopHand();
  }

  override OnGetBGAlpha(): number {
    return 0;
  }

  override OnWxBanner(): BannerSettings {
    return noBanner;
  }

  /** The girl speaks. */
  talkGuide(step: GuideStep): void {
    this._setPage(step);
    const talk = this.GetUIComp('talkCom')!;
    this.SetText('talk', step.tip?.desc ?? '', talk);
    this.loadBonesAnim(girlRig(), this.GetUIChild('animHook', talk)!.displayObject).playByName(GirlAction.idle, true);
  }

  /** Points at a button, and follows it; or at a place. */
  arrowGuide(step: GuideStep, button?: GObject | null, rect?: Area | null): void {
    if (!button && !rect) return;
    this._setPage(step);
    const arrow = this.GetUIChild('arrow')!;
    const usual = { x: arrow.scaleX, y: arrow.scaleY };
    let shown = '';
    const place = () => {
      const area = scaled(button ? placeOf(button) : rect!, step.rscale);
      const { x, y, width, height } = area;
      const now = [x, y, width, height, this.window.height].join();
      if (now === shown) return;
      shown = now;
      const fitting = this._hasRoomFor(step, area) ? step : fromAbove(step);
      this._freshMaskAndTip(area, fitting);
      const { x: offX = 0, y: offY = 0, scaleX = 1, scaleY = 1 } = fitting.arrow ?? {};
      arrow.setScale(usual.x * scaleX, usual.y * scaleY);
      arrow.setXY(x + width / 2 + offX, y + offY);
    };
    place();
    if (button) this.addFrameTimer(-1, place);
  }

  /** Shows a place. */
  handGuide(step: GuideStep, rect?: Area | null): void {
    this._setPage(step);
    const hand = this.GetUIChild('hand')!;
    if (rect) hand.setXY(rect.x + rect.width / 2, rect.y + rect.height / 2);
    this._freshMaskAndTip(rect ?? null, step);
    hand.setXY(hand.x + (step.touch?.x ?? 0), hand.y + (step.touch?.y ?? 0));
  }

  /** Shows a way that the finger should take, again and again. */
  pointHandGuide(step: GuideStep, startPoint: Place, endPoint: Place): void {
    const notch = this.needAdaptFringe ? HostedDlg.s_fringeOffY! : 0;
    const down = step.btn === undefined ? notch : 0;
    const start = { x: startPoint.x, y: startPoint.y + down };
    const end = { x: endPoint.x, y: endPoint.y + down };
    this._setPage(step);
    this._pointHandTimer = this.clearTimer(this._pointHandTimer);
    if (step.handIcon) this._showHandIcon(step.handIcon);
    const { pointHandSpe, pointHandInterval, pointHandStartInterval } = Cfg.GuideCfg;
    const seconds = Math.hypot(end.x - start.x, end.y - start.y) / pointHandSpe;
    const pass = () => this._pointHandMove(start, end, seconds, !step.handIcon);
    pass();
    this._pointHandTimer = this.addEndlessTimer(seconds + pointHandInterval + pointHandStartInterval, pass);
    this._freshMaskAndTip(step.rectui ? this._fitted(step.rectui, notch) : around(start, end), step);
  }

  private _setPage({ type }: GuideStep): void {
    this.window.getController('type')!.page = type;
  }

  private _fitted({ x, y, width, height }: Area, notch: number): Area {
    // All of the design is on the screen there, as large as it was drawn.
    if (stage.scaleMode === 'all') return { x, y: y + notch, width, height };
    return { x, y: y + notch, width: width / this._adapt, height: height / this._adapt };
  }

  // The sliding hand.

  /** What the hand carries. Both are out of the way while the player drags the real thing. */
  private _showHandIcon({ url, alpha = 1, offset }: NonNullable<GuideStep['handIcon']>): void {
    const icon = this.GetLoader('icon')!;
    const hand = this.GetLoader('pointHand')!;
    icon.url = url;
    icon.alpha = alpha;
    icon.setXY(icon.x + (offset?.x ?? 0), icon.y + (offset?.y ?? 0));
    const show = (visible: boolean) => {
      icon.visible = visible;
      hand.visible = visible;
    };
    show(true);
    this.addEvent(stage, Event.ANY_PRESS, () => show(false));
    this.addEvent(stage, Event.ANY_RELEASE, () => show(true));
  }

  private _pointHandMove(start: Place, end: Place, seconds: number, leavesTrail: boolean): void {
    const hand = this.GetLoader('pointHand')!;
    hand.url = hands.rest;
    hand.setXY(start.x, start.y);
    const trail = this.GetUIComp('moveLine')!;
    const line = this.GetImage('icon', trail)!;
    trail.visible = leavesTrail;
    if (leavesTrail) {
      trail.setXY(start.x + fingertip.x, start.y + fingertip.y);
      trail.rotation = (Math.atan2(end.y - start.y, end.x - start.x) * 180) / Math.PI;
      trail.width = 0;
      line.width = Math.hypot(end.x - start.x, end.y - start.y);
      line.setXY(0, line.height / 2);
    }
    this.addDelayTimer(Cfg.GuideCfg.pointHandStartInterval, () => {
      hand.url = hands.press;
      this._stopHand();
      this._pointHandTween = TweenMgr.get(hand, () => {
        this._pointHandTween = null;
      });
      this._pointHandTween.to({ x: end.x, y: end.y }, seconds * 1000, ease.quadInOut).start();
      if (!leavesTrail) return;
      this.tweenTo(trail, { width: line.width }, seconds, ease.quadInOut, null, () => {
        this.tweenTo(line, { x: line.width }, wipeSeconds, ease.circInOut);
      });
    });
  }

  private _stopHand(): void {
    if (this._pointHandTween) TweenMgr.recycle(this._pointHandTween);
    this._pointHandTween = null;
  }

  // Mask and text.

  private _freshMaskAndTip(area: Area | null, step: GuideStep): void {
    this._freshTip(area ?? { x: 0, y: 0, width: 100, height: 100 }, step);
    if (!area) return;
    const { x, y, width, height } = area;
    const { width: right, height: bottom } = this.window;
    const upper = y - gap;
    const lower = y + height + gap;
    const pieces = [
      this._layMask('top', 0, 0, right, upper),
      this._layMask('bottom', 0, lower, right, bottom - lower),
      this._layMask('left', 0, upper, x - gap, lower - upper),
      this._layMask('right', x + width + gap, upper, right - (x + width + gap), lower - upper),
      this._showHole(this._layMask('mid', x, y, width, height).asCom!, step),
    ];
    for (const piece of pieces) piece.alpha = step.alpha ?? usualDarkness;
  }

  private _layMask(name: string, x: number, y: number, width: number, height: number): GObject {
    const piece = this.GetUIChild(name)!;
    piece.visible = true;
    piece.setXY(x, y);
    piece.setSize(Math.max(0, width), Math.max(0, height));
    return piece;
  }

  /** Answers what is dark of it. Its edge shines in any case, but not around all of the park, where a finger may slide. */
  private _showHole(hole: GComponent, { type, midType }: GuideStep): GObject {
    const { circle, rect } = Cfg.GuideFuncCfg.minTypeRes;
    const isRect = midType === GuideMidType.rect;
    this.GetUIChild('edge', hole)!.visible = isRect && type !== GuideType.pointHand;
    const icon = this.GetLoader('icon', hole)!;
    icon.url = isRect ? rect : circle;
    return icon;
  }

  /** On a short screen, words and arrow below a low button would lie over it. */
  private _hasRoomFor({ tip }: GuideStep, { y, height }: Area): boolean {
    const end = y + height + (tip?.oy ?? 0) + this.GetUIComp('tip')!.height;
    return tip?.pos !== 'b' || end <= this.window.height;
  }

  private _freshTip({ x, y, width, height }: Area, { tip }: GuideStep): void {
    const box = this.GetUIComp('tip')!;
    box.visible = Boolean(tip);
    if (!tip) return;
    const middle = x + (width - box.width) / 2;
    const level = y + (height - box.height) / 2;
    const places: Record<string, Place> = {
      b: { x: middle, y: y + height },
      t: { x: middle, y: y - box.height },
      l: { x: x - box.width, y: level },
      r: { x: x + width, y: level },
    };
    const place = places[tip.pos ?? 'ori'] ?? { x: 0, y: 0 };
    // What is pointed at may stand at the edge; the text never leaves the screen.
    const [right, bottom] = [this.window.width - box.width, this.window.height - box.height];
    box.setXY(clamp(place.x + (tip.ox ?? 0), right), clamp(place.y + (tip.oy ?? 0), bottom));
    this.SetText('desc', tip.desc, box);
  }
}

/** The same step with its arrow and words above what they are about. */
function fromAbove({ tip, ...step }: GuideStep): GuideStep {
  return { ...step, arrow: undefined, tip: tip && { ...tip, pos: 't', oy: -(tip.oy ?? 0) } };
}

/** Grown or shrunk about its centre. */
function scaled({ x, y, width, height }: Area, scale = 1): Area {
  const area = { width: width * scale, height: height * scale };
  return { x: x + (width - area.width) / 2, y: y + (height - area.height) / 2, ...area };
}

function around(start: Place, end: Place): Area {
  return {
    x: Math.min(start.x, end.x),
    y: Math.min(start.y, end.y),
    width: Math.max(leastHole, Math.abs(end.x - start.x)),
    height: Math.max(leastHole, Math.abs(end.y - start.y)),
  };
}

const clamp = (value: number, most: number) => Math.max(0, Math.min(value, most));
