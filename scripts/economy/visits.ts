import { ItemBag } from '../../src/data/items/ItemBag';
import { frameClock } from '../../src/foundation/FrameClock';
import { item } from '../../world/tables/items';
import type { EagerPlayer } from './EagerPlayer';

const minute = 60;
const hour = 60 * minute;
const day = 24 * hour;

/** The first day begins with a long visit; then come five short ones a day, at these hours after it. */
export const visits = { first: 45 * minute, others: 15 * minute, hours: [2, 5, 8, 11, 14] };
/** From missions, the sign-in, visitors and bubbles, by each visit but the first. */
const diamonds = 12;

export function playDays(player: EagerPlayer, count: number): void {
  player.play(visits.first);
  for (let days = 0; days < count; days += 1) {
    for (const at of visits.hours) {
      // A game that was hidden comes back with one long frame.
      frameClock.step((days * day + at * hour - player.time) * 1000);
      ItemBag.me.addItem(item.diamond, diamonds);
      player.play(visits.others);
    }
  }
}
