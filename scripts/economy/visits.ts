import { ItemBag } from '../../src/data/items/ItemBag';
import { frameClock } from '../../src/foundation/FrameClock';
import { item } from '../../world/tables/items';
import { beginBubbles } from './activities/bubbles';
import { activities } from './activities/index';
import { builder, type Habits, type ParkPlayer } from './ParkPlayer';

const minute = 60;
const hour = 60 * minute;
const day = 24 * hour;

export interface Visits {
  /** Of the very first one, in seconds. */
  first: number;
  others: number;
  /** When the others come, in hours after the first one and after the same time of each later day. */
  hours: number[];
  /** Stays away on the other days of a week; the first one is a Monday. */
  weekdays?: number[];
}

/** The first day begins with a long visit; then come five short ones a day. */
export const visits: Visits = { first: 45 * minute, others: 15 * minute, hours: [2, 5, 8, 11, 14] };
/** From all that there is beside the park, by each visit but the first, for a player who cares for nothing else. */
const diamonds = 12;

const alike = (minutes: number, hours: number[]): Visits => ({
  first: minutes * minute,
  others: minutes * minute,
  hours,
});
const fourTimes = [4, 8, 13, 24];
const ordinary: Habits = { pace: 1.6, videos: 3, rounds: 1, activities };

/** Whoever balances the park for some of them has the others to see whether it holds. */
export const kinds = {
  builder: { habits: builder, visits },
  hurried: { habits: { ...ordinary, videos: 2 }, visits: alike(5, [12, 24]) },
  ordinary: { habits: ordinary, visits: alike(7.5, fourTimes) },
  /** Knows the way, plays everything as often as it goes, and watches many videos. */
  keen: { habits: { pace: 1, videos: 10, rounds: 10, activities }, visits: alike(30, fourTimes) },
  onceADay: { habits: ordinary, visits: alike(20, [24]) },
  weekends: { habits: ordinary, visits: { ...alike(30, [5, 10, 24]), weekdays: [5, 6] } },
  saver: { habits: { ...ordinary, saves: true }, visits: alike(7.5, fourTimes) },
  withoutVideos: { habits: { ...ordinary, videos: 0 }, visits: alike(7.5, fourTimes) },
  /** Buys whatever there is for diamonds, and has none left when a habitat asks for them. */
  spender: { habits: { ...ordinary, videos: 0, rounds: 10, splurges: true }, visits: alike(7.5, fourTimes) },
  /** Begins every visit with all the videos of the shop. */
  viewer: { habits: { ...ordinary, videos: 20, rounds: 5, watchesForCoins: true }, visits: alike(7.5, fourTimes) },
  /** Would rather keep all vorns as they are. */
  keeper: { habits: { ...ordinary, mergesWhenTold: true }, visits: alike(7.5, fourTimes) },
} satisfies Record<string, { habits: Habits; visits: Visits }>;

/** What somebody who watches a player wants to hear of. */
export interface Watcher {
  onArrival?(): void;
  onLeaving?(): void;
  onDay?(): void;
}

export function playDays(player: ParkPlayer, count: number, plan = visits, watcher: Watcher = {}): void {
  const { first, others, hours, weekdays } = plan;
  const visit = (seconds: number) => {
    watcher.onArrival?.();
    player.play(seconds);
    watcher.onLeaving?.();
  };
  visit(first);
  for (let days = 0; days < count; days += 1) {
    for (const at of hours) {
      // A day is over before its last visit, when that is the first of the next.
      if (at >= 24) watcher.onDay?.();
      if (weekdays && !weekdays.includes((days + Math.floor(at / 24)) % 7)) continue;
      // A game that was hidden comes back with one long frame.
      frameClock.step((days * day + at * hour - player.time) * 1000);
      beginBubbles();
      if (!player.habits.activities.length) ItemBag.me.addItem(item.diamond, diamonds);
      visit(others);
    }
    if (hours.at(-1)! < 24) watcher.onDay?.();
  }
}
