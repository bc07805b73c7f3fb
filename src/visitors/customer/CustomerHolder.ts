/*
 * Keeps the crowd of the park at the number it attracts. Changes in the records recompute that
 * number, and while fewer ordinary visitors are there, a single timer creates them one after
 * another; each departure can set it going again. Ordinary visitors, children, guests and
 * onlookers are made by one shared method, which lists them until their NPC is destroyed, and then
 * get a logic that moves them. Only ordinary visitors count against the capacity. A new vorn cuts
 * in: those inside get a rush on top of their visit, and onlookers come in addition.
 */
import type { ItemCustomer, VisitPars } from '../../../world/tables/types';
import { Player } from '../../data/player/Player';
import { ParkData } from '../../data/records/ParkData';
import { RpcServer } from '../../data/records/RpcServer';
import { VornData } from '../../data/records/VornData';
import { VornWhere } from '../../data/records/VornSpeci';
import { TableServer } from '../../data/tables/TableServer';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { FreeList } from '../../foundation/ferrun/FreeList';
import { SMPar } from '../../foundation/SMPar';
import { GameDataKey } from '../../foundation/storageKeys';
import { TimerServer } from '../../foundation/TimerServer';
import { StorageEntry } from '../../link/store/StorageEntry';
import type { Visitors } from '../../park/services';
import { VornPark } from '../../park/VornPark';
import { Npc } from '../../walkers/Npc';
import { NpcData } from '../../walkers/NpcData';
import type { CustomerRoad } from '../../walkers/roads/CustomerRoad';
import { CustomerRoadNode, CustomerRoadNodeFlag as Flag } from '../../walkers/roads/CustomerRoadNode';
import { Customer } from './Customer';
import { CustomerLogic } from './CustomerLogic';
import { CustomerEmotion, CustomerState, CustomerUsage } from './kinds';
import { CustomerCrazyLogic } from './logics/CustomerCrazyLogic';
import { CustomerFollowLogic } from './logics/CustomerFollowLogic';
import { CustomerNormalLogic } from './logics/CustomerNormalLogic';
import { CustomerOnlookerLogic } from './logics/CustomerOnlookerLogic';

/** Room that a visitor takes up, for the camera's sake. */
const figure = { width: 150, height: 200 };
/** The queue reaches back to here, and gets denser then. */
const lastJamU = 0.1;
/** Who comes to see a vorn keeps this far from the ends of its habitat. */
const habitatEdge = 50;

/** All who visit the park: how many there are, who comes next, and where they begin. */
export class CustomerHolder implements Visitors {
  /** The section of the configuration that is about visitors. */
  readonly customerPar = SMPar.wrap(Cfg.CustomerCfg);

  /** Everybody, in the order in which they came. */
  private readonly _customers = new FreeList<Customer>();
  /**
   * The wanted number of ordinary visitors, 0 until the first refresh and unaffected by the switch
   * that `capacity` heeds.
   */
  private _baseNum = 0;
  /**
   * Not null while a birth is planned, so that there is at most one timer.
   */
  private _creationTimer: number | null = null;

  constructor() {
    const { vornData, parkData } = RpcServer;
    vornData.on(VornData.Event.VornNum, this, this._refreshBaseNum);
    vornData.on(VornData.Event.NewVornExhibit, this, this._handleNewVorn);
    parkData.on(ParkData.Event.BuildingUnlocked, this, this._refreshBaseNum);
  }

  /** Those of the park that stands. */
  static get me(): CustomerHolder {
    // The park knows it only as Visitors; the cast holds if the slot was filled with this class.
    return VornPark.me.customerHolder as CustomerHolder;
  }

  moveIn(): void {
    this._refreshBaseNum();
    // A null from _createOne has to end this, be it that births are switched off or that there is
    // no path; else the loop would never stop.
    while (this._countOf(CustomerUsage.Normal) < this._baseNum && this._createOne(true));
  }

  /** How many ordinary visitors the park attracts. */
  get capacity(): number {
    return StorageEntry.remote.getValue(GameDataKey.CloseCustomerBorn, false) ? 0 : this._baseNum;
  }

  get customerNum(): number {
    return this._customers.length;
  }

  /** In the order in which they came; an answer of false ends it. */
  traverse(callback: (customer: Customer) => unknown): void {
    this._customers.foreach_safe(callback);
  }

  /** Without `initialise` its creator brings it to life. */
  createCustomer(
    usage: CustomerUsage,
    road: CustomerRoad,
    location: CustomerRoadNode,
    state: CustomerState,
    initialise = true,
  ): Customer {
    const data = NpcData.create();
    data.name = 'customer';
    data.globalID = NpcData.nextGlobalID;
    data.npcBase = TableServer.customerTable.randomBase(Cfg.CustomerCfg.random[usage])!;
    data.parent = VornPark.me.customerNode;
    data.originWidth = figure.width;
    data.originHeight = figure.height;
    const npc = Npc.createNpc(data);
    const customer = npc.addComponent(Customer, usage, road, location, state);
    // It is listed and listened to before it is initialised, so what starts during initialisation
    // already finds it counted.
    this._customers.push(customer);
    npc.on(Npc.Event.Destroy, this, () => {
      // Removal comes first: with 12 of 12 there, _planNext would otherwise still find the park
      // full and plan nobody.
      this._customers.remove(customer);
      this._planNext();
    });
    if (initialise) npc.internal_init();
    return customer;
  }

  /** Null when there is no road to walk on. */
  createNormalCustomer(
    usage: CustomerUsage,
    state: CustomerState,
    pars: VisitPars,
    withChildren = true,
  ): Customer | null {
    const road = VornPark.me.randomRoad;
    if (!road || road.numOfNodes < 2) {
      console.error('公园路径为空');
      return null;
    }
    const location = this._beginOf(road, state);
    if (!location) {
      console.error('在公园里面随机一个游客位置失败');
      return null;
    }
    const customer = this.createCustomer(usage, road, location, state);
    const visit = CustomerLogic.create(CustomerNormalLogic, customer, pars);
    // They have to hear of its first step.
    if (withChildren && VornPark.me.gate.isOpen) this._createChildren(customer);
    // The NPC is ready by now, so this starts the visit at once.
    customer.pushLogic(visit);
    return customer;
  }

  /** Somebody who gives away diamonds for a video. */
  createEventCustomer(): Customer | null {
    return this._createGuest(CustomerEmotion.Adv);
  }

  /** Somebody who gives away an item. */
  createItemCustomer(entry: ItemCustomer): Customer | null {
    return this._createGuest(CustomerEmotion.Item, entry);
  }

  /** Somebody who only comes for what is to be seen between two x of the scene. */
  createOnlookerCustomer(leftX: number, rightX: number, initialise = true): Customer | null {
    const road = VornPark.me.randomRoad;
    if (!road) {
      console.error('公园没有道路');
      return null;
    }
    const { customerPar: par } = this;
    const location = new CustomerRoadNode();
    if (!road.entry(par.rangePar('vRadius'), location)) {
      console.error('公园路径为空');
      return null;
    }
    // Not yet initialised, so the logic is on the stack before the NPC comes to life; its
    // initialisation then starts it.
    const customer = this.createCustomer(CustomerUsage.Onlooker, road, location, CustomerState.Enter, false);
    const [speed, crazySpeed, happyDur] = ['speed', 'crazySpeed', 'happyDur'].map((name) => par.rangePar(name));
    customer.pushLogic(
      CustomerLogic.create(CustomerOnlookerLogic, customer, leftX, rightX, speed, crazySpeed, happyDur),
    );
    if (initialise) customer.npc.internal_init();
    return customer;
  }

  /** Where the next visitor joins the queue of that road. */
  getNextJamU(roadIndex: number): number {
    // The queue grows towards smaller u, so its end is the smallest one. With the last at 300 and
    // an interval of 40 the next stands at 260; with the last at 20 it stands at 0.1, where
    // several may share a place. An empty queue begins at the road's Jam node, or at 0 without
    // one.
    let last = Number.POSITIVE_INFINITY;
    this._customers.foreach_safe(({ state, road, u }) => {
      if (state === CustomerState.Jam && road.index === roadIndex) last = Math.min(last, u);
    });
    if (last < Number.POSITIVE_INFINITY) return Math.max(lastJamU, last - this.customerPar.rangePar('jamInterval'));
    const road = VornPark.me.getRoad(roadIndex);
    return road?.getNode(road.indexOfNodeByFlag(Flag.Jam))?.u ?? 0;
  }

  private _countOf(usage: CustomerUsage): number {
    let count = 0;
    this._customers.foreach_safe((customer) => {
      if (customer.usage === usage) count += 1;
    });
    return count;
  }

  private _refreshBaseNum(): void {
    const { customerPow, baseCustomer, maxCustomer } = Cfg.CustomerCfg;
    let species = 0;
    RpcServer.vornData.traverseVornSpeci((one) => {
      if (one.hasVorn(0, VornWhere.Habitat)) species += 1;
    });
    // With 3 species, a popularity of 100, a power of 0.5 and a base of 4 this is 3 + 10 + 4 = 17,
    // which a maximum of 15 cuts to 15.
    const wanted = Math.ceil(species + Player.popular ** customerPow + baseCustomer);
    const baseNum = Math.min(wanted, maxCustomer);
    if (baseNum === this._baseNum) return;
    // A lower number sends nobody away; it only holds back births until enough have left.
    this._baseNum = baseNum;
    this._planNext();
  }

  private _planNext(): void {
    if (this._creationTimer !== null || this._countOf(CustomerUsage.Normal) >= this.capacity) return;
    const seconds = this.customerPar.rangePar('creatInterval');
    this._creationTimer = TimerServer.me.delay(seconds, this, () => {
      // Cleared first, or the _planNext below would take the timer that has just fired for a
      // pending one and stop.
      this._creationTimer = null;
      this._createOne(false);
      // Planned again even if nobody could be created, so a failure is tried again after another
      // interval.
      this._planNext();
    });
  }

  /** An ordinary visitor, if there is room for one. At the start of the game it is there already. */
  private _createOne(isStart: boolean): Customer | null {
    // Asked again because the capacity may have dropped while the timer ran.
    if (this._countOf(CustomerUsage.Normal) >= this.capacity) return null;
    const { Enter, Jam, TourIn, TourBack } = CustomerState;
    const inside = () => (_Math.expect(0.5) ? TourBack : TourIn);
    const present = () => (VornPark.me.gate.isOpen ? inside() : Jam);
    return this.createNormalCustomer(CustomerUsage.Normal, isStart ? present() : Enter, Cfg.CustomerCfg.AI.normal);
  }

  /**
   * Neither checks the capacity nor counts against it, and comes without children. The mood is set
   * only after the visit has been pushed.
   */
  private _createGuest(emotion: CustomerEmotion, data?: ItemCustomer): Customer | null {
    const { event } = Cfg.CustomerCfg.AI;
    const guest = this.createNormalCustomer(CustomerUsage.Event, CustomerState.Enter, event, false);
    guest?.setEmotion(emotion, data);
    return guest;
  }

  private _beginOf(road: CustomerRoad, state: CustomerState): CustomerRoadNode | null {
    const location = new CustomerRoadNode(0, this.customerPar.rangePar('vRadius'), Flag.Apex);
    if (state === CustomerState.TourIn || state === CustomerState.TourBack) {
      // A road without a Jam node gives -1, which is raised to its first node.
      const gate = Math.max(0, road.indexOfNodeByFlag(Flag.Jam));
      return road.random(location.v, gate, -1, location) ? location : null;
    }
    if (state === CustomerState.Jam) {
      location.u = this.getNextJamU(road.index);
      road.roadToScene(location);
    } else {
      road.entry(location.v, location);
    }
    return location;
  }

  private _createChildren(parent: Customer): void {
    const count = this.customerPar.arrayPar('customerChildProb', 0);
    if (!(count > 0)) return;
    // Fewer children keep wider distances: one gets a radius of 30, four get 20 and follow at 30,
    // 50, 70 and 90.
    const radius = 10 + 20 / Math.sqrt(count);
    for (let i = 0; i < count; i += 1) {
      const location = new CustomerRoadNode();
      // A copy, because a location belongs to one visitor and changes as that one moves.
      parent.location.copyTo(location);
      const child = this.createCustomer(CustomerUsage.Child, parent.road, location, parent.state);
      const { child: pars } = Cfg.CustomerCfg.AI;
      const uOffset = 30 + i * radius;
      const vOffset = _Math.random_range(-20, 20);
      child.pushLogic(CustomerLogic.create(CustomerFollowLogic, child, parent, pars, uOffset, vOffset, radius));
    }
  }

  /** Those who are in the park run to the new vorn, and others come for it. */
  private _handleNewVorn(vornType: number): void {
    const habitat = VornPark.me.getHabitatByVornType(vornType);
    if (!habitat) return;
    // A habitat from 1000 to 1600 draws them to between 1050 and 1550.
    const leftX = habitat.x + habitatEdge;
    const rightX = habitat.x + habitat.width - habitatEdge;
    const { customerPar: par } = this;
    let budget = par.singlePar('crazyCustomerMax', 15);
    this._customers.foreach_safe((customer) => {
      if (budget <= 0) return false;
      // Everybody costs one, even who can't rush. With 15 to spend and 6 listed, 9 are left, so at
      // most 9 onlookers are filled up to below.
      budget -= 1;
      if (!canRush(customer)) return true;
      const [speed, happyDur] = [par.rangePar('crazySpeed', 1000), par.rangePar('happyDur', 3)];
      customer.pushLogic(CustomerLogic.create(CustomerCrazyLogic, customer, leftX, rightX, speed, happyDur));
      return true;
    });
    if (!VornPark.me.gate.isOpen) return;
    const limit = Math.min(par.rangePar('onlookerNum', 10, true), budget);
    // Onlookers from an earlier call count too, and a null ends the loop where there is no road.
    while (this._countOf(CustomerUsage.Onlooker) < limit && this.createOnlookerCustomer(leftX, rightX));
  }
}

/**
 * Children are left out, as they follow their parent; guests and those still outside or in the
 * queue go on undisturbed.
 */
function canRush({ usage, state }: Customer): boolean {
  const isInside = state === CustomerState.TourIn || state === CustomerState.TourBack;
  return isInside && (usage === CustomerUsage.Normal || usage === CustomerUsage.Onlooker);
}
