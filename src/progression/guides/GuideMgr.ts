import type { GuideStep } from '../../../world/tables/types';
import { engine } from '../../engine/Engine';
import { pointer } from '../../engine/pointer/Pointer';
import { Event as StageEvent } from '../../engine/tree/Event';
import { stage } from '../../engine/tree/Stage';
import { Cfg } from '../../foundation/Cfg';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { TimerServer } from '../../foundation/TimerServer';
import type { GObject } from '../../kit/GObject';
import type { ScrollView } from '../../kit/ScrollView';
import { VornPark } from '../../park/VornPark';
import { TTReport } from '../../platform/native/TTReport';
import { DlgMgr } from '../../ui/DlgMgr';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { PictureWait } from '../../ui/PictureWait';
import { isHomeAlone } from '../wayHome';
import { GuideBook, type SavedStep, stepsOf } from './GuideBook';
import { GuideDlg } from './GuideDlg';
import { GuideEvents } from './GuideEvents';
import { GuideType } from './kinds';
import { followUp } from './order';
import { TopMaskDlg } from './TopMaskDlg';
import { centreOf, isWithinReach } from './targets';
import { whereToResume } from './whereToResume';

/** Seconds of a delay that names none. */
const usualDelay = 0.4;
/** How often it is looked whether the player can reach what the guide points at, in seconds. */
const lookInterval = 0.15;
/** So long the home screen may stand alone, without what the guide points at, before it leads there anew. */
const patience = 2;
/** The same while the game itself should go on. */
const longPatience = 10;
/** So often it does that; who still doesn't want to go there is left in peace. */
const mostDetours = 3;

/**
 * Leads the player through the game, one guide at a time and step by step. A step is over when the player presses something,
 * or when the screens say that it has happened.
 */
export class GuideMgr extends EventDispatcher {
  /** With the guide's name. One ends when its last step is over, or when the player didn't want to follow. */
  static readonly Event = { GuideStart: 'GuideStart', GuideEnd: 'GuideEnd' } as const;

  private static _me: GuideMgr | null = null;

  private readonly _book = new GuideBook();
  private readonly _events = new GuideEvents(
    (guide, step) => this.triggerNextGuide(guide, step),
    (guide) => this.startGuide(guide),
  );
  private readonly _uis = new Map<string | number, GObject>();
  /** Left by the last run, and still to be taken up: until that guide is over, no other one begins. */
  private _saveStep: SavedStep | null = this._book.takeLeftStep();
  private _guidingName: string | null = null;
  private _guiding: GuideStep[] | null = null;
  private _guidingIdx = 0;
  private _delayTimer: number | null = null;
  private _lookTimer: number | null = null;
  /** Seconds for which the player has been back home, with the target out of reach. */
  private _lostFor = 0;
  private _detours = 0;
  /** The button whose click ends the step. */
  private _awaited: GObject | null = null;
  /** Whether the last press ended on it. */
  private _isReleased = false;
  /** Lists that stand still, so that what the guide points at stays where it is. */
  private _held: ScrollView[] = [];

  /** The first call needs the player's data. */
  static get me(): GuideMgr {
    GuideMgr._me ??= new GuideMgr();
    return GuideMgr._me;
  }

  get isGuiding(): boolean {
    return this._guidingName !== null;
  }

  /** The step at which the running guide is. */
  get guidingIdx(): number {
    return this._guidingIdx;
  }

  checkIsGuiding(name: string | undefined): boolean {
    return this.isGuiding && this._guidingName === name;
  }

  checkGuideDone(name: string): boolean {
    return this._book.isDone(name);
  }

  /** Refused while another one runs or waits to be taken up, and when the player has seen it. */
  startGuide(name: string, step = 0): void {
    const left = this._saveStep;
    if (this.checkGuideDone(name) || (left && (left.name !== name || left.step !== step))) return;
    if (this.isGuiding && !step) {
      console.warn('当前正在引导，不能同时触发多个引导', this._guidingName, name);
      return;
    }
    const steps = stepsOf(name);
    if (!steps) {
      console.error('引导配置不存在！', name);
      return;
    }
    if (!steps[step]) {
      console.error('起始步骤错误，未配置:', step);
      return;
    }
    if (this.isGuiding) this._leaveStep();
    NotifyMgr.me.enable = false;
    this._guidingName = name;
    this._guiding = steps;
    this._guidingIdx = step;
    this._detours = 0;
    this._book.saveStep(name, step);
    this.event(GuideMgr.Event.GuideStart, name);
    if (steps[step].type === GuideType.talk) GuideDlg.callGirl();
    // Nobody would see its first words behind the loading screen, but a tap would end them.
    if (!engine.isHidden) this._refreshGuide();
  }

  /** What the guide has waited for has happened; nothing, unless it stands at exactly that step. */
  triggerNextGuide(name: string, step: number): void {
    if (!this.checkIsGuiding(name) || this._guidingIdx !== step) return;
    this._leaveStep();
    this._guideNext();
  }

  /** The park is to be seen: begins what was asked for before, or goes on where the last run of the game has stopped. */
  tryRestartGuide(): void {
    if (this.isGuiding) this._refreshGuide();
    else if (this._saveStep) this._takeUp(this._saveStep);
  }

  /** Ends the running guide as if the player had seen it. */
  skipCurGuide(): void {
    if (this._guidingName !== null) this._book.finish(this._guidingName);
    this._drop();
  }

  skipAllGuides(): void {
    this._book.finish(...Object.values(Cfg.GuideName));
    this._drop();
  }

  // What guides point at.

  /** An id that is bound already keeps its target. */
  bindBtn(id: string | number, target: GObject): void {
    if (this._uis.has(id)) {
      console.error('GuideMgr 重复绑定按钮：', id);
      return;
    }
    this._uis.set(id, target);
    if (this._step?.btn === id) this._refreshGuide();
  }

  /** Forgets the target of the id; with an object, only when it is that one. */
  unbindBtn(id: string | number, target?: GObject): void {
    const bound = this._uis.get(id);
    if (!bound || (target && bound !== target)) return;
    this._uis.delete(id);
    // It has closed its own screen, and is gone before it could tell of its click.
    if (bound === this._awaited && this._isReleased) this._endStep();
  }

  private get _step(): GuideStep | undefined {
    return this._guiding?.[this._guidingIdx];
  }

  private get _target(): GObject | undefined {
    const { btn } = this._step ?? {};
    return btn === undefined ? undefined : this._uis.get(btn);
  }

  // Steps.

  private _refreshGuide(hasWaited = false): void {
    this._leaveStep();
    const step = this._step!;
    if (step.delay && !hasWaited) {
      this._wait(step.delay === true ? usualDelay : step.delay);
      return;
    }
    if (step.type === GuideType.hand && PictureWait.isHolding) {
      // The place that it shows is still to be drawn.
      this._delayTimer = TimerServer.me.delay(lookInterval, this, () => this._refreshGuide(true));
      return;
    }
    this._events.begin(step.evt);
    if (step !== this._step) return;
    this._showStep(step);
    this._saveCurStep(step);
  }

  /** Nothing can be pressed meanwhile. */
  private _wait(seconds: number): void {
    TopMaskDlg.pop();
    this._delayTimer = TimerServer.me.delay(seconds, this, () => this._refreshGuide(true));
  }

  private _showStep(step: GuideStep): void {
    const isButton = step.type === GuideType.arrow && !step.rectui;
    if (isButton) this._awaitClick(step);
    else if (step.type !== GuideType.empty && !step.selfTrigger) stage.once(StageEvent.ANY_PRESS, this, this._endStep);
    this._lostFor = 0;
    if (isButton || step.type === GuideType.empty) {
      this._lookTimer = TimerServer.me.timer(lookInterval, -1, this, this._look);
      this._look();
    } else {
      this._present(step);
    }
  }

  private _awaitClick({ selfTrigger }: GuideStep): void {
    this._awaited = (!selfTrigger && this._target) || null;
    this._isReleased = false;
    if (!this._awaited) return;
    this._awaited.onClick(this, this._endStep);
    stage.on(StageEvent.ANY_RELEASE, this, this._noteRelease);
  }

  private _noteRelease({ stageX, stageY }: StageEvent): void {
    this._isReleased = this._awaited!.displayObject.contains(pointer.nodeAt(stageX, stageY));
  }

  /** Points only at what the player can press: the mask around a thing out of reach would lock the whole game. */
  private _look(): void {
    const target = this._target;
    const isShown = Boolean(DlgMgr.getDlg(GuideDlg));
    if (target && isWithinReach(target)) {
      this._lostFor = 0;
      if (isShown) return;
      this._holdListsOf(target);
      this._present(this._step!);
      return;
    }
    if (isShown) DlgMgr.closeDlg(GuideDlg);
    this._lostFor = isHomeAlone() ? this._lostFor + lookInterval : 0;
    if (this._lostFor >= (this._step!.type === GuideType.empty ? longPatience : patience)) this._findBack();
  }

  private _holdListsOf(target: GObject): void {
    for (let at = target.parent; at; at = at.parent) {
      if (!at.scroll?.dragEnabled) continue;
      at.scroll.dragEnabled = false;
      this._held.push(at.scroll);
    }
  }

  /** The page or the screen of the step was left: leads to it again, from where the next start would do it. */
  private _findBack(): void {
    this._lostFor = 0;
    const { page } = this._step!;
    if (page !== undefined && page !== VornPark.me.curBuildingIndex) {
      VornPark.me.locateBuilding(page);
      return;
    }
    const step = this._book.step && whereToResume(this._book.step);
    if (step === null || this._detours === mostDetours) {
      const name = this._guidingName!;
      this.skipCurGuide();
      this._goOnAfter(name);
      // Others may wait for their turn.
      this.event(GuideMgr.Event.GuideEnd, name);
    } else if (step !== this._guidingIdx) {
      this._detours += 1;
      this._guidingIdx = step;
      this._refreshGuide();
    }
  }

  private _takeUp({ name, step }: SavedStep): void {
    const resume = whereToResume({ name, step });
    if (resume === null) {
      this._book.finish(name);
      this._rest();
      this._goOnAfter(name);
    } else {
      this._saveStep = null;
      this.startGuide(name, resume);
    }
  }

  /** The next of the first guides, also when this one had nothing left to show. */
  private _goOnAfter(name: string): void {
    const next = followUp(name);
    if (next && !this.checkGuideDone(next)) this._takeUp({ name: next, step: 0 });
  }

  private _present(step: GuideStep): void {
    if (step.type === GuideType.empty) return;
    DlgMgr.fetchDlg(GuideDlg, (dlg) => {
      if (step.type === GuideType.talk) dlg.talkGuide(step);
      else if (step.type === GuideType.hand) dlg.handGuide(step, step.rectui && inPopup(step.rectui));
      else if (step.type === GuideType.pointHand) this._presentPath(dlg, step);
      else this._presentArrow(dlg, step);
    });
  }

  private _presentArrow(dlg: GuideDlg, step: GuideStep): void {
    const target = this._target;
    if (!step.rectui) dlg.arrowGuide(step, target);
    else dlg.arrowGuide(step, undefined, target ? { ...step.rectui, ...pointOf(centreOf(target)) } : step.rectui);
  }

  private _presentPath(dlg: GuideDlg, step: GuideStep): void {
    const y = stage.height / 2;
    const { from, to } = step.movePoint ?? { from: { x: 0, y }, to: { x: stage.width, y } };
    const end = this._target ? centreOf(this._target) : to;
    const start = { x: from.x + end.x - to.x, y: from.y + end.y - to.y };
    dlg.pointHandGuide(step, start, pointOf(end));
  }

  /** The player has pressed what there was to press. The end of the step's event comes last, when the next step is shown. */
  private _endStep(): void {
    const evt = this._step?.evt;
    this._leaveStep();
    this._guideNext();
    this._events.end(evt);
  }

  /** Takes away all that the step has put up. */
  private _leaveStep(): void {
    stage.off(StageEvent.ANY_PRESS, this, this._endStep);
    stage.off(StageEvent.ANY_RELEASE, this, this._noteRelease);
    this._awaited?.offClick(this, this._endStep);
    this._awaited = null;
    this._lookTimer = TimerServer.me.destroy(this._lookTimer);
    if (this._delayTimer !== null) TopMaskDlg.close();
    this._delayTimer = TimerServer.me.destroy(this._delayTimer);
    this._events.undo();
    for (const list of this._held.splice(0)) list.dragEnabled = true;
    DlgMgr.closeDlg(GuideDlg);
  }

  private _guideNext(): void {
    const name = this._guidingName!;
    const { reportId } = this._step!;
    this._book.mark(name, reportId);
    TTReport.me.guideReport(reportId, name);
    this._guidingIdx += 1;
    if (this._step) {
      this._refreshGuide();
      return;
    }
    this._book.finish(name);
    this._rest();
    this.event(GuideMgr.Event.GuideEnd, name);
  }

  private _saveCurStep({ noSave, saveTo }: GuideStep): void {
    if (noSave) return;
    const name = this._guidingName!;
    const step = saveTo || this._guidingIdx;
    if (step < this._guiding!.length) {
      this._book.saveStep(name, step);
    } else {
      this._book.finish(name);
      this._book.forgetStep();
    }
  }

  private _drop(): void {
    this._leaveStep();
    this._rest();
  }

  private _rest(): void {
    this._saveStep = null;
    this._guidingName = null;
    this._guiding = null;
    this._guidingIdx = 0;
    this._book.forgetStep();
    NotifyMgr.me.enable = true;
  }
}

const designHeight = 1280;

/** The tables tell places for the design's height; on a higher screen, popups stand in its middle. */
function inPopup<Area extends { y: number }>(area: Area): Area {
  return { ...area, y: area.y + (stage.height - designHeight) / 2 };
}

const pointOf = ({ x, y }: { x: number; y: number }) => ({ x, y });
