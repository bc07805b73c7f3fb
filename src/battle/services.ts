import { Slot } from '../foundation/Slot';
import type { Battleground } from './fight/Battleground';

/** The screens around a fight. */
export interface BattleScreens {
  /** Opens the field. It has to listen to the battleground before this returns: the enemies come at once. */
  openField(battleground: Battleground): void;
  /** Closes it, and with it the places of all fighters. */
  closeField(): void;
  /** Tells how the fight has ended. When the player closes that, `save` runs, then `close`, each once. */
  showResult(isWin: boolean, save: () => void, close: () => void): void;
}

export const battleScreenSlot = new Slot<BattleScreens>('battle screens');

/** The switches with which developers decide a fight while it goes on. */
export interface FightSwitches {
  show(battleground: Battleground): void;
  hide(): void;
}

export const fightSwitchSlot = new Slot<FightSwitches>('fight switches', { show: () => {}, hide: () => {} });
