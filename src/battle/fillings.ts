import type { FightRules } from '../data/services';
import { BattlegroundHelper } from './BattlegroundHelper';

// What battles bring to the others.

export const fightRules: FightRules = {
  calculateFight: (...values) => BattlegroundHelper.calculateFight(...values),
};
