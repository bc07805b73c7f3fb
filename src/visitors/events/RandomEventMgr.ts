import type { ItemCustomer } from '../../../world/tables/types';
import { Player } from '../../data/player/Player';
import { VornWhere } from '../../data/records/VornSpeci';
import { parkTargetSlot } from '../../data/services';
import { TableServer } from '../../data/tables/TableServer';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { random } from '../../foundation/random';
import { GameDataKey } from '../../foundation/storageKeys';
import { TimerServer } from '../../foundation/TimerServer';
import { TimeUtil } from '../../foundation/TimeUtil';
import { StorageEntry } from '../../link/store/StorageEntry';
import { Gate } from '../../park/Gate';
import { Habitat } from '../../park/habitat/Habitat';
import { type CryingChild, functionSlot, type RandomEvent } from '../../park/services';
import { VornPark } from '../../park/VornPark';
import { CustomerHolder } from '../customer/CustomerHolder';
import { GuestLine, type GuestPlan } from './GuestLine';

/** A vorn that has left its own habitat and stands in another one. Habitats are named by their places in the park. */
export interface StrayVorn {
  originHabitat: number;
  targetHabitat: number;
  vornID: number;
}

interface UrgentShare {
  /** Game time in seconds. */
  deadTime: number;
}

/** Seconds until the next try, when nobody can get lost just now. */
const retry = { soon: 5, later: 10 };

const drawn = <T>(list: readonly T[]): T => list[Math.floor(random() * list.length)];

/**
 * What happens in the park by chance, while its gate is open: guests bring diamonds and other things, children lose their
 * way, vorns stray into the wrong habitat. What waits for the player is saved, and there again at the next start.
 */
export class RandomEventMgr extends EventDispatcher {
  static readonly Events = {
    /** An event has come or gone. */
    change: 'rdmEventChange',
  } as const;

  private static _me: RandomEventMgr | null = null;

  /** Whether this opening of the gate has its events already. */
  private _gateOpen = false;
  private readonly _eventDatas: RandomEvent[] = [];
  /** Leads to the next event; there is only ever one. */
  private _drawTimer: number | null = null;
  private _shareTimer: number | null = null;
  private readonly _specialGuests = new GuestLine(() => this._planSpecialCustomer());
  private readonly _itemGuests = new GuestLine(() => this._planItemCustomer());
  /** Where the next search among the item guests begins. */
  private _itemEventIndex: number | null = null;

  private constructor() {
    super();
    const { gate } = VornPark.me;
    gate.on(Gate.Event.GateOpen, this, this.start);
    gate.on(Gate.Event.GateClose, this, this._gateClose);
    parkTargetSlot.use.onLevelUp(this, this.start);
    this._restore();
  }

  /** The first call takes up the saved events; the park stands by then. */
  static get me(): RandomEventMgr {
    RandomEventMgr._me ??= new RandomEventMgr();
    return RandomEventMgr._me;
  }

  /** Lets things happen, if the gate is open. */
  start(): void {
    if (!VornPark.me.gate.isOpen) return;
    this._startEvent();
    this._itemGuests.start();
  }

  /** Those that wait for the player, the oldest first. */
  get randomEvents(): readonly RandomEvent[] {
    return this._eventDatas;
  }

  // What is saved.

  /** Diamonds that guests have given today. */
  get todayDiamondGetTime(): number {
    return StorageEntry.today.getValue(GameDataKey.DiamondCustomer, 0);
  }

  set todayDiamondGetTime(times: number) {
    StorageEntry.today.setValue(GameDataKey.DiamondCustomer, times);
  }

  /** The same for other things, by the place in `itemCustomerCfgs`. */
  get todayItemGetTimes(): Record<number, number> {
    return StorageEntry.today.getValue(GameDataKey.ItemCustomer, {});
  }

  set todayItemGetTimes(times: Record<number, number>) {
    StorageEntry.today.setValue(GameDataKey.ItemCustomer, times);
  }

  get todaySolveTimes(): number {
    return StorageEntry.today.getValue(GameDataKey.RandomEventSolveTimes, 0);
  }

  set todaySolveTimes(times: number) {
    StorageEntry.today.setValue(GameDataKey.RandomEventSolveTimes, times);
  }

  get cryCustomerInfo(): CryingChild | null {
    return StorageEntry.remote.getValue(GameDataKey.CryCustomerInfo) ?? null;
  }

  set cryCustomerInfo(child: CryingChild | null) {
    StorageEntry.remote.setValue(GameDataKey.CryCustomerInfo, child);
  }

  /** None when the tables no longer know its species. */
  get vornErrorInfo(): StrayVorn | null {
    const stray: StrayVorn | undefined = StorageEntry.remote.getValue(GameDataKey.ErrorVornInfo);
    return stray && TableServer.vornTable.getVorn(stray.vornID) ? stray : null;
  }

  private set vornErrorInfo(stray: StrayVorn | null) {
    StorageEntry.remote.setValue(GameDataKey.ErrorVornInfo, stray);
  }

  get urgentShareInfo(): UrgentShare | null {
    return StorageEntry.remote.getValue(GameDataKey.UrgentShareInfo) ?? null;
  }

  private get _isPending(): boolean {
    return Boolean(this.cryCustomerInfo || this.vornErrorInfo || this.urgentShareInfo);
  }

  /** Events of a park that has changed since are forgotten: nobody could solve them. */
  private _restore(): void {
    const stray = this.vornErrorInfo;
    if (stray && habitatAt(stray.originHabitat) && habitatAt(stray.targetHabitat)) {
      this._showStray(stray, true);
      this._addEvent(Cfg.CustomerCfg.vornErrorTips);
    } else if (stray) {
      this.vornErrorInfo = null;
    }
    const child = this.cryCustomerInfo;
    if (child && habitatAt(child.habitatID)) this._addEvent(Cfg.CustomerCfg.cryCustomerTips);
    else if (child) this.cryCustomerInfo = null;
    if (this.urgentShareInfo) {
      const { descs, ...event } = Cfg.CustomerCfg.shareEventTips;
      this._addEvent({ ...event, ...drawn(descs) });
    }
  }

  // An opening of the gate.

  private _startEvent(): void {
    if (this._gateOpen || Player.level < (Cfg.FuncList.randomEvent.condition?.parkLevel ?? 0)) return;
    this._gateOpen = true;
    this._specialGuests.start();
    const share = this.urgentShareInfo;
    if (share) this._awaitShareEnd(share);
    else this._tryCreateRandomEvent();
  }

  private _awaitShareEnd({ deadTime }: UrgentShare): void {
    TimerServer.me.destroy(this._shareTimer);
    const left = deadTime - TimeUtil.nowTime;
    if (left > 0) this._shareTimer = TimerServer.me.delay(left, this, this.completeShareEvent);
    else this.completeShareEvent();
  }

  private _gateClose(): void {
    this._gateOpen = false;
    this._specialGuests.stop();
    this._itemGuests.stop();
    this._drawTimer = TimerServer.me.destroy(this._drawTimer);
  }

  // Guests.

  private _planSpecialCustomer(): GuestPlan | null {
    const { diamondCustomerGetTimes, diamondCustomerInterval } = Cfg.CustomerCfg;
    const isWanted = () => this.todayDiamondGetTime < diamondCustomerGetTimes;
    if (!isWanted()) return null;
    return {
      seconds: _Math.random_range_int(...diamondCustomerInterval),
      create: () => {
        const { gate } = VornPark.me;
        return gate.isOpen && isWanted() ? CustomerHolder.me.createEventCustomer() : null;
      },
    };
  }

  private _planItemCustomer(): GuestPlan | null {
    const entry = this._findItemCustomer();
    if (!entry) return null;
    return {
      seconds: _Math.random_range_int(...Cfg.CustomerCfg.itemCustomerInterval),
      create: () => {
        const { gate } = VornPark.me;
        return gate.isOpen ? CustomerHolder.me.createItemCustomer(entry) : null;
      },
    };
  }

  /** They take turns. */
  private _findItemCustomer(): ItemCustomer | undefined {
    const entries = Cfg.CustomerCfg.itemCustomerCfgs;
    const first = this._itemEventIndex ?? _Math.random_range_int(0, entries.length);
    const times = this.todayItemGetTimes;
    const found = entries
      .map((_, i) => (first + i) % entries.length)
      .find((i) => isFuncOpen(entries[i].unlockFollow) && (times[i] ?? 0) < entries[i].itemCustomerGetTimes);
    this._itemEventIndex = found === undefined ? first : first + 1;
    return found === undefined ? undefined : entries[found];
  }

  // Who gets lost.

  private _drawLater(delay: number, next: () => void): void {
    TimerServer.me.destroy(this._drawTimer);
    this._drawTimer = TimerServer.me.delay(delay, this, () => {
      this._drawTimer = null;
      if (VornPark.me.gate.isOpen && !this._isPending) next.call(this);
    });
  }

  private _tryCreateRandomEvent(): void {
    const { rdmEventSolveTimes, rdmEventCoolingTime, cryCustomerInterval, vornErrorInterval } = Cfg.CustomerCfg;
    if (this._isPending || this.todaySolveTimes >= rdmEventSolveTimes || !VornPark.me.gate.isOpen) return;
    const passed = TimeUtil.nowTime - StorageEntry.remote.getValue(GameDataKey.RdmEventSolveLastTime, 0);
    if (passed < rdmEventCoolingTime) {
      this._drawLater(rdmEventCoolingTime - passed + 1, this._tryCreateRandomEvent);
    } else if (_Math.expect(0.5)) {
      this._drawLater(_Math.random_range_int(...cryCustomerInterval), this._generateCryCustomer);
    } else {
      this._drawLater(_Math.random_range_int(...vornErrorInterval), this._generateErrorVorn);
    }
  }

  /** A child gets lost somewhere out of the player's sight. */
  private _generateCryCustomer(): void {
    const habitats = VornPark.me.getAllUnlockHabitat();
    if (!habitats.length) return;
    const elsewhere = habitats.filter(isOutOfView);
    const habitat = elsewhere.length ? drawn(elsewhere) : null;
    if (!habitat?.vornNum) {
      this._drawLater(retry.soon, this._generateCryCustomer);
      return;
    }
    this.cryCustomerInfo = { habitatID: habitat.index };
    habitat.event(Habitat.Event.ChildLost);
    this._addEvent(Cfg.CustomerCfg.cryCustomerTips);
  }

  /** A vorn goes to see how others live. */
  private _generateErrorVorn(): void {
    const habitats = VornPark.me.getAllUnlockHabitat();
    if (habitats.length < 2) {
      this._tryCreateRandomEvent();
      return;
    }
    const elsewhere = habitats.filter(isOutOfView);
    if (elsewhere.length < 2) {
      this._drawLater(retry.soon, this._generateErrorVorn);
      return;
    }
    const origin = drawn(elsewhere);
    const target = drawn(elsewhere.filter((habitat) => habitat !== origin));
    const ids = new Set<number>();
    origin.traverseVorn(VornWhere.Habitat, ({ id }) => void ids.add(id));
    if (!ids.size || !target.vornNum) {
      this._drawLater(retry.later, this._generateErrorVorn);
      return;
    }
    const stray = { originHabitat: origin.index, targetHabitat: target.index, vornID: drawn([...ids]) };
    this.vornErrorInfo = stray;
    this._showStray(stray, true);
    this._addEvent(Cfg.CustomerCfg.vornErrorTips);
  }

  /** Away from home and in the other habitat, or back again. What the player owns stays the same. */
  private _showStray({ originHabitat, targetHabitat, vornID }: StrayVorn, isAway: boolean): void {
    const unit = { id: vornID, num: 1, where: VornWhere.Habitat };
    habitatAt(originHabitat)?.changeHideVornList(unit, isAway);
    habitatAt(targetHabitat)?.changeFakeVornList(unit, isAway);
  }

  // What the player has solved. Whoever calls this has paid the reward.

  saveCryCustomer(): void {
    this._countSolved();
    this.cryCustomerInfo = null;
    this._goOn(Cfg.CustomerCfg.cryCustomerTips.id);
  }

  /** False when it is another one than the vorn that has strayed. */
  saveErrorVorn(vornID: number, habitat: number): boolean {
    const stray = this.vornErrorInfo;
    if (stray?.vornID !== vornID || stray.targetHabitat !== habitat) return false;
    this._showStray(stray, false);
    this._countSolved();
    this.vornErrorInfo = null;
    this._goOn(Cfg.CustomerCfg.vornErrorTips.id);
    return true;
  }

  /** Shared, or too late for it. */
  completeShareEvent(): boolean {
    if (!this.urgentShareInfo) return false;
    this._shareTimer = TimerServer.me.destroy(this._shareTimer);
    this._countSolved();
    StorageEntry.remote.setValue(GameDataKey.UrgentShareInfo, null);
    this._goOn(Cfg.CustomerCfg.shareEventTips.id);
    return true;
  }

  private _countSolved(): void {
    this.todaySolveTimes += 1;
    StorageEntry.remote.setValue(GameDataKey.RdmEventSolveLastTime, TimeUtil.nowTime);
  }

  private _goOn(solvedID: number): void {
    if (this._gateOpen) this._tryCreateRandomEvent();
    const index = this._eventDatas.findIndex(({ id }) => id === solvedID);
    if (index >= 0) this._eventDatas.splice(index, 1);
    this.event(RandomEventMgr.Events.change);
  }

  private _addEvent(event: RandomEvent): void {
    this._eventDatas.push(event);
    this.event(RandomEventMgr.Events.change);
  }
}

function habitatAt(index: number): Habitat | null {
  const building = VornPark.me.getBuilding(index);
  return building instanceof Habitat ? building : null;
}

const isOutOfView = ({ index }: Habitat) => index !== VornPark.me.curBuildingIndex;

function isFuncOpen(name: string): boolean {
  const entry = Cfg.FuncList[name];
  return entry !== undefined && functionSlot.use.isFuncOpen(entry);
}
