import { ItemBag } from '../../src/data/items/ItemBag';
import { Player } from '../../src/data/player/Player';
import { RpcServer } from '../../src/data/records/RpcServer';
import type { DigStart } from '../../src/data/records/SimuRpcProxy';
import { VornWhere } from '../../src/data/records/VornSpeci';
import { TableServer } from '../../src/data/tables/TableServer';
import { VornChooseMgr } from '../../src/dig/VornChooseMgr';
import { Cfg } from '../../src/foundation/Cfg';
import { frameClock } from '../../src/foundation/FrameClock';
import { TimeUtil } from '../../src/foundation/TimeUtil';
import { Gate } from '../../src/park/Gate';
import { Habitat } from '../../src/park/habitat/Habitat';
import { Store } from '../../src/park/Store';
import { functionSlot } from '../../src/park/services';
import { VornPark } from '../../src/park/VornPark';
import { item } from '../../world/tables/items';
import { type Finds, oneOf, unearth } from './digging';
import { Ledger } from './Ledger';
import { coinsPerSecond, openSteps, type Step, stepName } from './steps';
import { claim, leadsToTarget, reachedTargets, wantedSpecies } from './targets';

/** Seconds that each thing takes somebody who knows the way. */
const takes = { dig: 30, revival: 12, merge: 5, purchase: 1.5, collection: 1.5, claim: 4, look: 5, video: 30 };
/** Nobody goes to a till that holds less than this part of what the next purchase costs. */
const worthATap = 1 / 50;
/** Seconds that pass in one frame: as often as the habitats earn. */
const stride = 5;
/** So many diamonds are kept for the next habitat that has to be advanced. */
const advanceSavings = 20;

/** The purse and the diamond of a dig that was laid out by hand. */
const presetFinds = { coinParts: 0.4, diamonds: 2, goods: [] };

/** Something beside the park that pays or costs. */
export interface Activity {
  /** As the ledger calls it. */
  name: string;
  /** Plays what there is to play now, if there is anything. */
  play(player: ParkPlayer): void;
}

export interface Habits {
  /** How much longer everything takes than for somebody who knows the way. */
  pace: number;
  /** Videos that are watched in a day, at most. */
  videos: number;
  /** How often a game that lies beside the park is played in a day, at most. */
  rounds: number;
  activities: readonly Activity[];
  /** Buys first what the open targets ask for, and saves for it; others take the cheapest. */
  saves?: boolean;
  /** Merges only what a target or the sign of a habitat asks for. */
  mergesWhenTold?: boolean;
  /** Takes the shop's purses, too. */
  watchesForCoins?: boolean;
  /** Keeps no diamonds for the habitats. */
  splurges?: boolean;
}

/** Digs, builds and reaches targets as fast as it goes, and nothing else. */
export const builder: Habits = { pace: 1, videos: 0, rounds: 0, activities: [] };

export interface Deed {
  /** Seconds since the player came for the first time. */
  time: number;
  kind: 'buys' | 'revives' | 'reaches';
  what: string;
  /** In the bag, after it. */
  coins: number;
}

/**
 * Plays the open game: sees to the coins, buys the cheapest thing as soon as there is enough for it, digs whenever there is
 * stamina, and does in between what else the player cares for. Keeps a diary and a ledger.
 */
export class ParkPlayer {
  readonly ledger = new Ledger();
  readonly diary: Deed[] = [];
  /** When there was first enough for a step, by its name. */
  readonly affordable = new Map<string, number>();
  /** When each park level came, and what the park earned then. */
  readonly levels = [{ time: 0, coinsPerSecond: 0 }];
  /** Hears of each new park level, before the player goes on. */
  onLevel: (level: number) => void = () => {};

  private readonly _start = TimeUtil.nowTime;
  /** How often the player has done something, by the day. */
  private readonly _deeds = new Map<string, number>();

  constructor(readonly habits: Habits = builder) {}

  /** Whole milliseconds: a hair less, left over from adding frames, would be another day. */
  get time(): number {
    return Math.round((TimeUtil.nowTime - this._start) * 1000) / 1000;
  }

  /** Plays for so many seconds, or a little longer. */
  play(seconds: number): void {
    const end = this.time + seconds;
    const { ledger } = this;
    while (this.time < end) {
      ledger.during('buildings', () => this._collect());
      ledger.during('targets', () => this._claim());
      this._openBoxes();
      this._light();
      ledger.during('buildings', () => this._buy());
      for (const activity of this.habits.activities) ledger.during(activity.name, () => activity.play(this));
      if (RpcServer.powerData.usePower()) ledger.during('digs', () => this._dig());
      else this.spend(takes.look);
    }
    // Nobody goes while there is something to buy.
    ledger.during('targets', () => this._claim());
    ledger.during('buildings', () => this._buy());
  }

  /** The longest stretch without a purchase before that time. */
  longestWait(until: number): number {
    const times = this.diary.filter(({ kind, time }) => kind === 'buys' && time < until).map(({ time }) => time);
    return Math.max(...[...times, until].map((time, i) => time - (times[i - 1] ?? 0)));
  }

  /** Is busy for so long, and longer who has less practice. */
  spend(seconds: number): void {
    for (let left = seconds * this.habits.pace; left > 0; left -= stride)
      frameClock.step(Math.min(left, stride) * 1000);
  }

  timesToday(deed: string): number {
    return this._deeds.get(`${TimeUtil.now.toDateString()} ${deed}`) ?? 0;
  }

  countToday(deed: string): void {
    this._deeds.set(`${TimeUtil.now.toDateString()} ${deed}`, this.timesToday(deed) + 1);
  }

  /** Answers whether the player watches one more video today; it takes its time. */
  watches(): boolean {
    if (this.timesToday('video') >= this.habits.videos) return false;
    this.countToday('video');
    for (let left = takes.video; left > 0; left -= stride) frameClock.step(stride * 1000);
    return true;
  }

  /** Diamonds that no habitat waits for, or all of them. */
  get spareDiamonds(): number {
    if (this.habits.splurges) return ItemBag.me.getItemNum(item.diamond);
    const wanted = openSteps().filter(({ price }) => price.id === item.diamond);
    return ItemBag.me.getItemNum(item.diamond) - Math.max(advanceSavings, ...wanted.map(({ price }) => price.num));
  }

  private _write(kind: Deed['kind'], what: string): void {
    this.diary.push({ time: this.time, kind, what, coins: ItemBag.me.getItemNum(item.coin) });
  }

  private _collect(): void {
    const { parkData, vornData } = RpcServer;
    // Nobody comes to an empty park.
    if (!parkData.ticketLobby.endTime && vornData.getVornNum()) parkData.getTicketLobbyMoney();
    const prices = openSteps().flatMap(({ price }) => (price.id === item.coin ? price.num : []));
    const least = Math.min(...prices) * worthATap;
    VornPark.me.traverseBuilding((building) => {
      const { income } = building.data;
      if (!income || income < least) return;
      if (building instanceof Gate) parkData.getTicketLobbyMoney();
      else if (building instanceof Store) parkData.getStoreMoney(building.index);
      else if (building instanceof Habitat) {
        building.getIncome();
        ItemBag.me.addItem(item.coin, income);
      }
      this.spend(takes.collection);
    });
  }

  private _claim(): void {
    for (const target of reachedTargets()) {
      claim(target);
      this.levels.push({ time: this.time, coinsPerSecond: coinsPerSecond() });
      this._write('reaches', `park level ${Player.level} (${target.title} ${target.target})`);
      this.onLevel(Player.level);
      this.spend(takes.claim);
    }
  }

  /** In the book, for the popularity. */
  private _light(): void {
    for (const id of VornChooseMgr.me.canLightenIds.slice()) VornChooseMgr.me.lightenVorn(id);
  }

  private _buy(): void {
    for (let step = this._choose(); step; step = this._choose()) {
      ItemBag.me.removeItem(step.price.id, step.price.num);
      step.take();
      this._write('buys', `${stepName(step)} for ${step.price.num}`);
      this.spend(step.kind === 'merge' ? takes.merge : takes.purchase);
    }
  }

  private _choose(): Step | undefined {
    const isWelcome = (step: Step) =>
      step.kind !== 'merge' || !this.habits.mergesWhenTold || step.isAskedFor || leadsToTarget(step);
    const steps = openSteps()
      .filter(isWelcome)
      .sort((a, b) => a.price.num - b.price.num);
    const payable = steps.filter(({ price }) => ItemBag.me.checkItem(price.id, price.num, false));
    for (const name of payable.map(stepName)) if (!this.affordable.has(name)) this.affordable.set(name, this.time);
    const isForCoins = ({ price }: Step) => price.id === item.coin;
    const wanted = this.habits.saves && steps.find((step) => isForCoins(step) && leadsToTarget(step));
    return wanted ? payable.find((step) => step === wanted || !isForCoins(step)) : payable[0];
  }

  private _dig(): void {
    const { digData } = RpcServer;
    const level = chooseDigLevel();
    const preset = Cfg.DigLevelCfg[`spLevel${level}_${digData.getDigCountByStage(level) + 1}`];
    if (preset) this._takeHome({ fossils: preset.fossils, ...presetFinds });
    else {
      digData.askDig(level).then((start: DigStart) => {
        const finds = unearth(start, level);
        digData.digReward(finds.fossils, finds.goods);
        this._takeHome(finds);
      });
    }
    digData.addOnceDigCount(level);
    this.spend(takes.dig);
    this._revive();
  }

  private _takeHome({ fossils, coinParts, diamonds, goods }: Finds): void {
    for (const id of fossils) if (id) RpcServer.vornData.addFossilNum(id, 1);
    if (coinParts) ItemBag.me.addItem(item.coinPart, coinParts);
    if (diamonds) ItemBag.me.addItem(item.diamond, diamonds);
    for (const id of goods) ItemBag.me.addItem(id, 1);
    if (goods.some((id) => ItemBag.IsCollection(id))) functionSlot.use.unlockFunc(Cfg.FuncList.collection);
  }

  /** Everybody whose skeleton is complete. */
  private _revive(): void {
    const { vornData } = RpcServer;
    for (const [{ id, parts, name }] of TableServer.vornTable.vornTypeDic.values()) {
      // Some species have no bones: their only part is no number.
      if (!parts.every((part) => vornData.getFossilNum(part.id) >= part.num)) continue;
      for (const part of parts) vornData.addFossilNum(part.id, -part.num);
      vornData.addVorn(id, 1);
      vornData.addVornTimesToday += 1;
      this._write('revives', name);
      this.spend(takes.revival);
    }
  }

  /** Whoever is the first of a species waits in a box. */
  private _openBoxes(): void {
    const { vornData } = RpcServer;
    const waiting: number[] = [];
    vornData.traverseVorn(VornWhere.Box, 0, ({ id }) => void waiting.push(id));
    for (const id of waiting) {
      vornData.transferVorn(id, 0, VornWhere.Box, VornWhere.Habitat);
      vornData.setVornTypeUnlock(TableServer.vornTable.getVornType(id), true);
    }
  }
}

/** Where the vorns of an open target lie, or a new species; else anywhere, since more of each are wanted. */
function chooseDigLevel(): number {
  const open = TableServer.digLevelTable.digLevelDic.values().slice(0, RpcServer.digData.unlockLevelNum());
  const wanted = wantedSpecies();
  const isWanted = (vorn: number) => {
    return !RpcServer.vornData.getVornSpeciByVorn(vorn) || wanted.includes(TableServer.vornTable.getVornType(vorn));
  };
  const best = open.filter(({ existVorn }) => existVorn.some(isWanted));
  return oneOf(best.length ? best : open).id;
}
