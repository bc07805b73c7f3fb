import { parkTargetSlot } from '../services';

/** What everybody asks about the player. */
export class Player {
  /** The park level. */
  static get level(): number {
    return parkTargetSlot.use.parkLevel();
  }
}
