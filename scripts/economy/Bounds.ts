import { ItemBag } from '../../src/data/items/ItemBag';
import { Player } from '../../src/data/player/Player';
import { Cfg } from '../../src/foundation/Cfg';
import { VornPark } from '../../src/park/VornPark';
import { amountOf } from '../../src/shop/offers';
import { item } from '../../world/tables/items';
import { reached } from './novelties';
import type { ParkPlayer } from './ParkPlayer';
import { coinsPerSecond, openSteps } from './steps';
import type { Watcher } from './visits';

const day = 24 * 3600;
/** In these days each visit should bring something new; coins that are left don't matter yet. */
const firstDays = 3;

/** Watches a player for what makes people stop: visits without anything new, long waits, coins that buy nothing. */
export class Bounds implements Watcher {
  /** Visits of the first days, and those that brought nothing new. */
  visits = 0;
  dullVisits = 0;
  /** Most days in a row, of those that were played after that, without anything new. */
  dullDays = 0;
  /** Longest time without a new park level, and when it ended: in days, without those on which nobody played. */
  levelWait = 0;
  levelWaitEnd = 0;
  /** Most coins that were left at the end of a visit, in days of income. */
  hoard = 0;
  /** Least that the film for a purse would have brought, in minutes of the whole park's income. */
  film = Number.POSITIVE_INFINITY;
  /** At which part of all arrivals there was enough for something. */
  get rich(): number {
    return this._richArrivals / this._arrivals;
  }
  /** On which day the last target was claimed. */
  end: number | null = null;

  private readonly _known = new Set<string>();
  /** The days on which somebody played, each with the coins that came in and whether it brought something new. */
  private readonly _days: { at: number; gained: number; isNew: boolean }[] = [];
  private _arrivals = 0;
  private _richArrivals = 0;
  private _level = 0;
  private _levelAt = 0;
  private _coins = 0;

  constructor(private readonly _player: ParkPlayer) {
    ItemBag.me.on(ItemBag.Event_Num, this, this._handleItems);
  }

  onArrival(): void {
    const at = Math.floor(this._player.time / day);
    if (this._days.at(-1)?.at !== at) this._days.push({ at, gained: 0, isNew: false });
    let coins = ItemBag.me.getItemNum(item.coin);
    VornPark.me.traverseBuilding(({ data }) => {
      coins += data.income ?? 0;
    });
    this._arrivals += 1;
    if (openSteps().some(({ price }) => price.id === item.coin && price.num <= coins)) this._richArrivals += 1;
  }

  onLeaving(): void {
    const today = this._days.at(-1)!;
    const isEarly = this._player.time < firstDays * day;
    const news = reached().filter((one) => !this._known.has(one));
    for (const one of news) this._known.add(one);
    const isNew = news.length > 0 || Player.level > this._level;
    today.isNew ||= isNew;
    this._followLevel();
    if (isEarly) {
      this.visits += 1;
      if (!isNew) this.dullVisits += 1;
      return;
    }
    const over = this._days.filter(({ at }) => at >= firstDays && at < today.at);
    const lastNew = over.findLastIndex((one) => one.isNew);
    if (this.end === null) this.dullDays = Math.max(this.dullDays, over.length - 1 - lastNew);
    // Of the last two days: today has only begun.
    const income = Math.max(...this._days.slice(-2).map(({ gained }) => gained));
    this.hoard = Math.max(this.hoard, ItemBag.me.getItemNum(item.coin) / income);
    const purse = Cfg.ShopCfg[0].items.find(({ id }) => id === item.coinPart)!;
    this.film = Math.min(this.film, ItemBag.me.goldCoinPartToNum(amountOf(purse)) / coinsPerSecond() / 60);
  }

  toString(): string {
    const targets = Cfg.Tables.mission.length - 1;
    return [
      `${this.dullVisits} of ${this.visits} first visits without news`,
      `later ${this.dullDays} days in a row`,
      `longest wait for a level ${this.levelWait.toFixed(1)} days (until day ${this.levelWaitEnd.toFixed(0)})`,
      `coins left at most ${this.hoard.toFixed(2)} days of income`,
      `a film at least ${this.film.toFixed(0)} min`,
      `enough for something at ${Math.round(100 * this.rich)} % of arrivals`,
      this.end === null ? `${Player.level} of ${targets} targets` : `all ${targets} targets on day ${this.end}`,
    ].join('; ');
  }

  private _followLevel(): void {
    if (this.end !== null) return;
    const { _player: player, _days: days } = this;
    const now = player.time / day;
    const played = (from: number, to: number) => {
      const away = Math.floor(to) - Math.floor(from) - days.filter(({ at }) => at > from && at <= to).length;
      return to - from - away;
    };
    const times = player.levels.slice(this._level + 1).map(({ time }) => time / day);
    for (const time of [...times, now]) {
      const wait = played(this._levelAt, time);
      if (wait > this.levelWait) [this.levelWait, this.levelWaitEnd] = [wait, time];
      if (time !== now) this._levelAt = time;
    }
    this._level = Player.level;
    if (this._level === Cfg.Tables.mission.length - 1) this.end = Math.floor(now);
  }

  private _handleItems(id: number): void {
    if (id !== item.coin) return;
    const held = ItemBag.me.getItemNum(id);
    const today = this._days.at(-1);
    if (today) today.gained += Math.max(0, held - this._coins);
    this._coins = held;
  }
}
