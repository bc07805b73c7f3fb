import { TalentState } from '../../src/battle/talents/kinds';
import { TalentMgr } from '../../src/battle/talents/TalentMgr';
import type { TalentNode } from '../../src/battle/talents/TalentNode';
import { TableServer } from '../../src/data/tables/TableServer';
import { item } from '../../world/tables/items';
import type { ItemCount } from '../../world/tables/types';
import type { Place } from './fights';

const pointsOf = (rewards: readonly ItemCount[]) =>
  rewards.reduce((sum, { id, num }) => sum + (id === item.talentPoint ? num : 0), 0);

/** What the first victories of all levels before this one have paid. */
export function pointsBefore({ chapter, index }: Place): number {
  const { battleTable } = TableServer;
  let points = 0;
  for (const { id, levels, rewards } of battleTable.getChapters()) {
    if (id > chapter) break;
    const won = id < chapter ? levels : levels.slice(0, index);
    for (const level of won) points += pointsOf(battleTable.getLevelByID(level).firstRewards);
    if (id < chapter) points += pointsOf(rewards);
  }
  return points;
}

/** Those that can be learned now, for so many points. */
export function talentsFor(points: number): TalentNode[] {
  const found: TalentNode[] = [];
  TalentMgr.me.traverseAll((node) => {
    if (node.state !== TalentState.cant && !node.isMaxLevel && node.upgradeCost <= points) found.push(node);
  });
  return found;
}

/** Forgets all talents, and buys new ones as far as these points go: first those that help this battle type. */
export function learn(points: number, battleType = 1): void {
  TalentMgr.me.revert();
  const order = (node: TalentNode) =>
    Number(node.battleType !== battleType) * 1e6 + node.level * 1e4 + node.upgradeCost;
  const next = (left: number) => talentsFor(left).sort((a, b) => order(a) - order(b))[0];
  let left = points;
  for (let node = next(left); node; node = next(left)) {
    left -= node.upgradeCost;
    node.upgrade();
  }
}
