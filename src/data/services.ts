import { Slot } from '../foundation/Slot';

/** What lies under the ground: the fragment manager draws each dig from its level's pools. */
export interface DigDraws {
  /** The fossils of the next dig, one to three; nothing where nothing can be dug. */
  randomFossilByScene(level: number): number[] | null;
  randomCollects(level: number): number[];
  randomLimitItem(level: number): number | null | undefined;
  randomFakeNum(level: number): number;
  /** The ordinary goods; `others` is how many other objects lie there already. */
  randomItem(level: number, others: number): { money: number; diamond: number; hireTicket: number; other: number[] };
  /** Takes the fossil at this place of the last draw out of its pool; answers the pool's map of fossils got. */
  getFragment(place: number): object | null | undefined;
}

export const digDrawsSlot = new Slot<DigDraws>('dig draws', {
  randomFossilByScene: () => null,
  getFragment: () => null,
});
