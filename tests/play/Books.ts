import { item, relics } from '../../world/tables/items';
import type { Entry } from '../pages/journal';
import type { Played } from './RandomPlayer';

/** Seconds after which nothing may take away any more what the player has seen. */
const safeAfter = 2;

/** Above them lie the ids of vorns, and of fossils. */
const [leastVorn, leastFossil] = [10_000, 20_000];

/**
 * Checks the sums of a running game: each coin that leaves a till arrives once, none goes for nothing, and whatever ends the
 * game, the next start brings back what was there.
 */
export class Books {
  /** The last seconds of the game before, or of this one. */
  private _entries: Entry[] = [];

  constructor(private readonly _game: Pick<Played, 'keepJournal' | 'readJournal'>) {}

  /** Whenever the game has started. */
  async open(): Promise<void> {
    const before = this._entries;
    await this._game.keepJournal();
    this._entries = await this._game.readJournal();
    if (before.length) compareStarts(before, this._entries[0]);
  }

  /** Now and then, and before the game ends. */
  async check(): Promise<void> {
    const news = await this._game.readJournal();
    for (const [i, now] of news.entries()) if (i) compareFrames(news[i - 1], now);
    const end = news[news.length - 1].until;
    this._entries = [...this._entries.slice(0, -1), ...news].filter(({ until }) => until >= end - safeAfter);
  }
}

/** In the bag, or on the way there. */
const purse = ({ coins, flying }: Entry) => coins + (flying[item.coin] ?? 0);
const waiting = ({ buildings }: Entry) => buildings.reduce((sum, { income }) => sum + income, 0);

/** All that isn't coins, in every detail. */
function goods({ items, flying, vorns, buildings, parkLevel }: Entry): string {
  const others = Object.keys({ ...items, ...flying }).filter((id) => Number(id) !== item.coin);
  return JSON.stringify([
    others.map((id) => [id, (items[Number(id)] ?? 0) + (flying[Number(id)] ?? 0)]),
    vorns.map(({ id, where }) => `${id} ${where}`).sort(),
    buildings.map(({ type, level }) => `${type} ${level}`),
    parkLevel,
  ]);
}

/** What packs hold is only known when they are opened, and so is where a new vorn will live. */
function kindOf(id: number): string {
  if (id === item.relicPack || relics.some((relic) => relic === id)) return 'relics';
  return id === item.vornPack || id === item.ancientEgg || id > leastVorn ? 'vorns' : String(id);
}

/** How many of each kind the player has, with what is on its way. */
function holdings({ items, flying, vorns, waking, buildings, parkLevel }: Entry): string {
  const counts: Record<string, number> = { vorns: vorns.length + waking };
  for (const [key, num] of [...Object.entries(items), ...Object.entries(flying)]) {
    const id = Number(key);
    // Stamina comes back by itself, and nobody sees the fossils here.
    if (id === item.coin || id === item.stamina || id > leastFossil) continue;
    counts[kindOf(id)] = (counts[kindOf(id)] ?? 0) + num;
  }
  return JSON.stringify([Object.entries(counts).sort(), buildings.map(({ type, level }) => [type, level]), parkLevel]);
}

function compareFrames(before: Entry, now: Entry): void {
  const taken = before.buildings.reduce((sum, { income }, i) => {
    return sum + Math.max(0, income - (now.buildings[i]?.income ?? 0));
  }, 0);
  const gain = purse(now) - purse(before);
  const hasLanded = (now.flying[item.coin] ?? 0) < (before.flying[item.coin] ?? 0);
  // A building may have counted once more before it was emptied.
  const lastCount = now.earning * Math.max(1, now.time - before.until) + 1;
  // What flies and was taken from no building is a reward.
  const isReward = !taken && now.launched > before.launched;
  if ((taken || hasLanded) && !isReward && gain > taken + lastCount)
    fail(`${taken} coins were taken, but ${gain} came`, before, now);
  if (gain < taken && goods(before) === goods(now)) fail(`${taken - gain} coins went for nothing`, before, now);
}

/** The game must go on from one moment of the last seconds, whole, with what the buildings have earned since. */
function compareStarts(before: Entry[], now: Entry): void {
  const isNext = (last: Entry) => {
    const time = Math.max(0, now.time - last.time);
    // Habitats count every five seconds, and everybody rounds up.
    const earned = last.overdue + last.earning * (time + 5) + last.buildings.length * (time + 1);
    const gain = purse(now) + waiting(now) - purse(last) - waiting(last);
    return holdings(last) === holdings(now) && gain >= 0 && gain <= earned && purse(now) >= purse(last);
  };
  if (!before.some(isNext)) fail('The new start brought something else', ...before, now);
}

function fail(what: string, ...entries: Entry[]): never {
  throw new Error([what, ...entries.map((entry) => JSON.stringify(entry))].join('\n'));
}
