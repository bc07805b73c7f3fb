import { ItemBag } from '../../src/data/items/ItemBag';
import { frameClock } from '../../src/foundation/FrameClock';
import { item } from '../../world/tables/items';
import { activities } from './activities/index';
import { builder, type Habits, type ParkPlayer } from './ParkPlayer';

const minute = 60;
const hour = 60 * minute;
const day = 24 * hour;

export interface Visits {
  /** Of the very first one, in seconds. */
  first: number;
  others: number;
  /** After the first one, each day. */
  hours: number[];
}

/** The first day begins with a long visit; then come five short ones a day. */
export const visits: Visits = { first: 45 * minute, others: 15 * minute, hours: [2, 5, 8, 11, 14] };
/** From all that there is beside the park, by each visit but the first, for a player who cares for nothing else. */
const diamonds = 12;

export const kinds = {
  builder: { habits: builder, visits },
  /** Knows the way, plays everything as often as it goes, and watches many videos. */
  eager: { habits: { pace: 1, videos: 12, rounds: 10, activities }, visits },
  /** Three times ten minutes a day, a few videos, and each game once. */
  ordinary: {
    habits: { pace: 1.6, videos: 3, rounds: 1, activities },
    visits: { first: 10 * minute, others: 10 * minute, hours: [5, 12, 24] },
  },
} satisfies Record<string, { habits: Habits; visits: Visits }>;

export function playDays(player: ParkPlayer, count: number, { first, others, hours } = visits, onDay = () => {}): void {
  player.play(first);
  for (let days = 0; days < count; days += 1) {
    for (const at of hours) {
      // A day is over before its last visit, when that is the first of the next.
      if (at >= 24) onDay();
      // A game that was hidden comes back with one long frame.
      frameClock.step((days * day + at * hour - player.time) * 1000);
      if (!player.habits.activities.length) ItemBag.me.addItem(item.diamond, diamonds);
      player.play(others);
    }
    if (hours.at(-1)! < 24) onDay();
  }
}
