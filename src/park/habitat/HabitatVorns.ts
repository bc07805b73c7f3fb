import type { VornUnit } from '../../data/records/VornSpeci';
import { VornWhere } from '../../data/records/VornSpeci';
import { TableServer } from '../../data/tables/TableServer';
import type { VornBase } from '../../data/tables/VornBase';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { SoundMgr } from '../../platform/SoundMgr';
import { SceneNodeComponent } from '../../scene/SceneNodeComponent';
import { TouchInput } from '../../scene/TouchInput';
import { ParkVisibleController } from '../ParkVisibleController';
import { guideProgressSlot, randomEventSlot } from '../services';
import { VornPark } from '../VornPark';
import { Beat, type Place } from './Beat';
import { Habitat } from './Habitat';
import type { HabitatScene } from './HabitatScene';
import { Meadow } from './Meadow';
import { VornScene } from './VornScene';

/** Before all others on the page. */
const liftedZ = 9999;
/** Who has strayed here is looked for: nobody may stand before it. */
const strayZ = 9000;
/** Seconds for which a finger rests on a vorn before it lifts it. In a full habitat most swipes begin on somebody. */
const secondsToLift = 0.2;
/** A newcomer is seen before those who have long lived here, until its sparkles are gone. */
const newcomerZ = 8000;

/**
 * The vorns on a habitat's page, one for each that the record has there. Whoever moves or merges vorns changes the record;
 * the page follows in the next frame. The player can lift them and put them down elsewhere.
 */
export class HabitatVorns extends SceneNodeComponent {
  /** Where those who come next appear, all of them; without it each appears at a place of its own. */
  arrival: Place | null = null;

  private _page!: HabitatScene;
  private _meadow!: Meadow;
  private _shown: VornScene[] = [];
  /** Those of the shown ones who have strayed away. */
  private _hidden: VornScene[] = [];
  /** Of another species, strayed into this habitat. */
  private _fakes: VornScene[] = [];
  private _pageVisible = false;
  /** All who live there have been there once: who comes from now on is a newcomer. */
  private _isFull = false;
  private _syncTimer: number | null = null;
  /** How far down fingers want those that they have lifted: a vorn waits at an edge until its finger comes back. */
  private readonly _wantedY = new WeakMap<VornScene, number>();

  override onInit(page: HabitatScene): void {
    this._page = page;
    this._meadow = new Meadow(page.vornZone, page.vornLedge, page.nest);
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
    const fresh: VornScene[] = [];
    let missing = 0;
    this.arrival = null;
    this._shown = [];
    habitat.traverseVorn(VornWhere.Habitat, ({ id, num }) => {
      for (let i = 0; i < num; i += 1) {
        const known = this._takeOld(old, id);
        if (!known && missing++ >= most) continue;
        const vorn = known ?? this._create(id);
        this._shown.push(vorn);
        if (!known) fresh.push(vorn);
      }
    });
    for (const vorn of old) vorn.node.dispose();
    this._hidden = this._hidden.filter((vorn) => !vorn.isDisposed);
    if (arrival) appear(fresh, () => arrival);
    // Nobody sees a page before it is full.
    if (this._isFull ? fresh.length || old.length : missing <= most) this._arrange();
    for (const vorn of fresh) {
      if (isNew) this._welcome(vorn);
      else this._letTouch(vorn);
    }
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

  private _create(id: number): VornScene {
    const { vornTable, animTable } = TableServer;
    const row = vornTable.getVorn(id)!;
    const { type, faceReach: reach } = row;
    const tall = animTable.getAnim(row.model)!.extra.click!.h;
    // The capes of the highest level stream far over low backs.
    const cover = row.level === vornTable.getMaxLvByType(type) ? Math.max(tall, 2 * reach) : tall;
    const beat = new Beat(reach, tall, cover, type !== this._page.habitat.vornType);
    const vorn = VornScene.create(this.node, row, beat, null, this._page.zStart);
    vorn.ai.ai_turn = _Math.expect(0.5) ? 1 : -1;
    return vorn;
  }

  /** Whoever is on the page strolls to its new place. All others appear at theirs, as do all while nobody can see them. */
  private _arrange(): void {
    const vorns = [...this._shown, ...this._fakes];
    if (!this._areSeen) for (const vorn of vorns) beatOf(vorn).walker = null;
    this._meadow.arrange(vorns.map(beatOf));
    appear(vorns, (vorn) => beatOf(vorn).place!);
  }

  private _welcome(vorn: VornScene): void {
    const isCub = (vorn.npc.npcBase as VornBase).level === 1;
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
    const { field, ledge } = this._meadow.roomFor(beatOf(vorn));
    const left = vorn.localY > ledge.bottom ? field.left : ledge.left;
    const x = _Math.clamp(left, field.right, vorn.localX + dx);
    const { top, bottom } = x < field.left ? ledge : field;
    const y = (this._wantedY.get(vorn) ?? vorn.localY) + dy;
    this._wantedY.set(vorn, y);
    vorn.setLocalPosition(x, _Math.clamp(top, bottom, y));
    vorn.zOrder.z = liftedZ;
  }

  private _handleTouchUp({ node }: TouchInput): void {
    const vorn = node.getComponent(VornScene);
    if (!vorn) return;
    this._wantedY.delete(vorn);
    if (vorn.zOrder.z === liftedZ) this._settle(vorn);
    vorn.zOrder.z = this._fakes.includes(vorn) ? strayZ : null;
    vorn.ai.startAI();
    vorn.playDragDowmAnim();
  }

  /** It stays where the player has put it, and the others make room. */
  private _settle(vorn: VornScene): void {
    const beat = beatOf(vorn);
    beat.place = { x: vorn.localX, y: vorn.localY };
    beat.isChosen = true;
    this._arrange();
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
      const vorn = this._create(id);
      this._fakes.push(vorn);
      this._letTouch(vorn);
      if (this._isFull) this._arrange();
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

  private get _areSeen(): boolean {
    return ParkVisibleController.CustomerVornVis && this._pageVisible;
  }

  /** Neither while a screen hides all vorns, nor off the screen, where they would only cost time. */
  private _refreshVisible(): void {
    for (const vorn of this._shown) vorn.visible = this._areSeen && !this._hidden.includes(vorn);
    // Each sleep of the page forgets it.
    for (const vorn of this._fakes) vorn.zOrder.z = strayZ;
  }
}

/** Each vorn here has one. */
const beatOf = ({ home }: VornScene) => home as Beat;

/** Puts those who aren't on the page yet there. */
function appear(vorns: readonly VornScene[], placeOf: (vorn: VornScene) => Place): void {
  for (const vorn of vorns) {
    const beat = beatOf(vorn);
    if (beat.walker) continue;
    const { x, y } = placeOf(vorn);
    vorn.setLocalPosition(x, y);
    beat.walker = vorn;
  }
}
