import type { VornUnit } from '../../data/records/VornSpeci';
import { VornWhere } from '../../data/records/VornSpeci';
import { TableServer } from '../../data/tables/TableServer';
import type { VornBase } from '../../data/tables/VornBase';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { Rect } from '../../foundation/Rect';
import { SoundMgr } from '../../platform/SoundMgr';
import { SceneNodeComponent } from '../../scene/SceneNodeComponent';
import { TouchInput } from '../../scene/TouchInput';
import { ParkVisibleController } from '../ParkVisibleController';
import { guideProgressSlot, randomEventSlot } from '../services';
import { VornPark } from '../VornPark';
import { Habitat } from './Habitat';
import type { HabitatScene } from './HabitatScene';
import { VornScene } from './VornScene';

interface Place {
  x: number;
  y: number;
}

/** Before all others on the page. */
const liftedZ = 9999;
/** Who has strayed here is looked for: nobody may stand before it. */
const strayZ = 9000;
/** Seconds for which a finger rests on a vorn before it lifts it. In a full habitat most swipes begin on somebody. */
const secondsToLift = 0.2;
/** A newcomer is seen before those who have long lived here, until its sparkles are gone. */
const newcomerZ = 8000;
/** So many places are drawn for each vorn, which takes the one farthest from all others: few stand on each other then. */
const drawnPlaces = 6;

/**
 * The vorns on a habitat's page, one for each that the record has there. Whoever moves or merges vorns changes the record;
 * the page follows in the next frame. The player can lift them and put them down elsewhere.
 */
export class HabitatVorns extends SceneNodeComponent {
  /** Where those who come next appear, all of them; without it each finds a place of its own. */
  arrival: Place | null = null;

  private _page!: HabitatScene;
  private _shown: VornScene[] = [];
  /** Those of the shown ones who have strayed away. */
  private _hidden: VornScene[] = [];
  /** Of another species, strayed into this habitat. */
  private _fakes: VornScene[] = [];
  private _pageVisible = false;
  /** All who live there have been there once: who comes from now on is a newcomer. */
  private _isFull = false;
  private _syncTimer: number | null = null;
  /** How far the finger is above or below a vorn that stands at the edge of its zone. */
  private _debt = 0;

  override onInit(page: HabitatScene): void {
    this._page = page;
    const { habitat } = page;
    this.addEvent(habitat, Habitat.Event.VornFake, this._handleFake);
    this.addEvent(habitat, Habitat.Event.VornHide, this._handleHide);
    this.addEvent(habitat, Habitat.Event.Visible, this._handlePageVisible);
    this.addEvent(ParkVisibleController.me, ParkVisibleController.Events.customer_vornVis, this._refreshVisible);
    this._pageVisible = habitat.isInView;
    // A page that is built ahead takes long enough without them.
    if (this._pageVisible) this._sync();
    else this.syncSoon();
    for (const vornInfo of habitat.fakeVornList) this._handleFake({ vornInfo, isAdd: true });
  }

  /** Whatever happens in this frame is shown in the next one. */
  syncSoon(): void {
    this._syncTimer ??= this.addNextFrameTimer(this._sync);
  }

  /** Where nobody looks, one vorn comes a frame: a whole habitat at once would hold up the picture. */
  private _sync(): void {
    this._syncTimer = this.clearTimer(this._syncTimer);
    const { arrival, _shown: old } = this;
    const { habitat } = this._page;
    const isNew = this._isFull && habitat.hasProjected;
    const most = this._pageVisible ? Number.POSITIVE_INFINITY : 1;
    let missing = 0;
    this.arrival = null;
    this._shown = [];
    habitat.traverseVorn(VornWhere.Habitat, ({ id, num }) => {
      for (let i = 0; i < num; i += 1) {
        const vorn = this._takeOld(old, id) ?? (missing++ < most ? this._create(id, isNew, arrival) : null);
        if (vorn) this._shown.push(vorn);
      }
    });
    for (const vorn of old) vorn.node.dispose();
    this._hidden = this._hidden.filter((vorn) => !vorn.isDisposed);
    if (missing > most) this.syncSoon();
    else if (!this._isFull) this._beFull();
    this._refreshVisible();
  }

  private _beFull(): void {
    this._isFull = true;
    for (const vornInfo of this._page.habitat.hideVornList) this._handleHide({ vornInfo, isAdd: true });
  }

  /** Who has strayed away stays the one who is missing. */
  private _takeOld(old: VornScene[], id: number): VornScene | undefined {
    const isSame = (vorn: VornScene) => vorn.vornID === id;
    const found = old.find((vorn) => isSame(vorn) && this._hidden.includes(vorn)) ?? old.find(isSame);
    if (found) old.splice(old.indexOf(found), 1);
    return found;
  }

  private _create(id: number, isNew: boolean, place: Place | null = null): VornScene {
    const row = TableServer.vornTable.getVorn(id)!;
    const vorn = VornScene.create(this.node, row, { vornZone: this._roomFor(row) }, null, this._page.zStart);
    const { x, y } = place ?? this._findPlace(vorn.zone);
    vorn.setLocalPosition(x, y);
    vorn.ai.ai_turn = _Math.expect(0.5) ? 1 : -1;
    if (isNew) this._welcome(vorn, row.level === 1);
    else this._letTouch(vorn);
    return vorn;
  }

  /** Where its feet may go so that its face stays in the zone, wherever it looks. */
  private _roomFor({ faceReach }: VornBase): Rect {
    const { x, y, width, height } = this._page.vornZone;
    return new Rect(x + faceReach, y, width - 2 * faceReach, height);
  }

  private _findPlace({ left, right, top, bottom }: Rect): Place {
    const places = Array.from({ length: drawnPlaces }, () => {
      const [x, y] = [_Math.random_range(left, right), _Math.random_range(top, bottom)];
      return { x, y, room: Math.min(...this._shown.map((vorn) => _Math.distance(x, y, vorn.localX, vorn.localY))) };
    });
    return places.reduce((best, one) => (one.room > best.room ? one : best));
  }

  private _welcome(vorn: VornScene, isCub: boolean): void {
    VornPark.me.event(VornPark.Event.NewVornInHabitat, vorn.sceneNpc.modelRoot.sprite.localToGlobal(0, 0));
    if (isCub) SoundMgr.playSound(Cfg.SoundCfg.createVorn);
    else this._letTouch(vorn);
    vorn.zOrder.z = newcomerZ;
    vorn.playGrowAnim(() => {
      if (vorn.isDisposed) return;
      vorn.zOrder.z = null;
      if (isCub) this._letTouch(vorn);
    });
  }

  private _letTouch({ sceneNpc, isDisposed }: VornScene): void {
    if (isDisposed) return;
    const { TouchDown, Drag, TouchUp } = TouchInput.Event;
    sceneNpc.getComponent(TouchInput)!.restTime = secondsToLift;
    sceneNpc.on(TouchDown, this, this._handleTouchDown);
    sceneNpc.on(Drag, this, this._handleDrag);
    sceneNpc.on(TouchUp, this, this._handleTouchUp);
    sceneNpc.touchable = true;
  }

  // Touches.

  private get _isTeaching(): boolean {
    return !guideProgressSlot.use.checkGuideDone(Cfg.GuideName.Active);
  }

  private _handleTouchDown({ node }: TouchInput): void {
    const vorn = node.getComponent(VornScene);
    if (!vorn || this._isTeaching) return;
    if (this._fakes.includes(vorn)) {
      this._bringHome(vorn);
      return;
    }
    vorn.ai.stopAI();
    vorn.playDragUpAnim();
  }

  private _handleDrag({ node }: TouchInput, dx: number, dy: number): void {
    const vorn = node.getComponent(VornScene);
    if (!vorn || this._isTeaching) return;
    const { left, right, top, bottom } = vorn.zone;
    const y = vorn.localY + this._payDebt(dy, vorn.localY);
    vorn.setLocalPosition(_Math.clamp(left, right, vorn.localX + dx), _Math.clamp(top, bottom, y));
    vorn.zOrder.z = liftedZ;
  }

  private _handleTouchUp({ node }: TouchInput): void {
    this._debt = 0;
    const vorn = node.getComponent(VornScene);
    if (!vorn) return;
    vorn.zOrder.z = null;
    vorn.ai.startAI();
    vorn.playDragDowmAnim();
  }

  /** A vorn that was pushed against an edge follows the finger only when that has come back to where it left the vorn. */
  private _payDebt(dy: number, y: number): number {
    const { top, bottom } = this._page.vornZone;
    const overshoot = y + dy - _Math.clamp(top, bottom, y + dy);
    if (overshoot || !this._debt) {
      this._debt += overshoot;
      return dy;
    }
    const before = this._debt;
    const after = before + dy;
    this._debt = before * after > 0 ? after : 0;
    return this._debt ? 0 : after;
  }

  /** The first event that waits pays, and the stray one goes. */
  private _bringHome({ vornID, node }: VornScene): void {
    const [event] = randomEventSlot.use.randomEvents();
    if (!event) return;
    randomEventSlot.use.showReward(event, () => {
      randomEventSlot.use.saveErrorVorn(vornID, this._page.habitat.index, node.sprite);
    });
  }

  // Who can be seen.

  private _handleFake({ vornInfo: { id }, isAdd }: { vornInfo: VornUnit; isAdd: boolean }): void {
    if (isAdd) {
      this._fakes.push(this._create(id, false));
      this._refreshVisible();
      return;
    }
    const index = this._fakes.findIndex(({ vornID }) => vornID === id);
    if (index >= 0) this._fakes.splice(index, 1)[0].node.dispose();
  }

  private _handleHide({ vornInfo: { id }, isAdd }: { vornInfo: VornUnit; isAdd: boolean }): void {
    if (!this._isFull) return;
    const isSame = (vorn: VornScene) => vorn.vornID === id;
    if (isAdd) {
      const stray = this._shown.find((vorn) => isSame(vorn) && !this._hidden.includes(vorn));
      if (stray) this._hidden.push(stray);
    } else {
      const index = this._hidden.findIndex(isSame);
      if (index >= 0) this._hidden.splice(index, 1);
    }
    this._refreshVisible();
  }

  private _handlePageVisible(visible: boolean): void {
    this._pageVisible = visible;
    if (visible && !this._isFull) this._sync();
    this._refreshVisible();
  }

  /** Neither while a screen hides all vorns, nor off the screen, where they would only cost time. */
  private _refreshVisible(): void {
    const visible = ParkVisibleController.CustomerVornVis && this._pageVisible;
    for (const vorn of this._shown) vorn.visible = visible && !this._hidden.includes(vorn);
    // Each sleep of the page forgets it.
    for (const vorn of this._fakes) vorn.zOrder.z = strayZ;
  }
}
