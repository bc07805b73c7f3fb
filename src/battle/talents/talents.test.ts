/*
 * Checks the talents without a screen: how levels open the tree and are saved, when a reminder is
 * due, and how talents or an enemy's level change a fighter's numbers. Each test starts its own
 * battles, and the nodes are taken in the order of traverseAll, which begins at the top of the
 * tree. Costs, factors and table rows are overwritten in place where exact figures are expected.
 */
import { describe, expect, it } from 'vitest';
import { savedPlayer } from '../../data/fixture';
import { ItemBag } from '../../data/items/ItemBag';
import { TableServer } from '../../data/tables/TableServer';
import { BaseProperty, EnemyLevelDecorator, EnemyProperty } from '../fight/properties';
import { startBattles } from '../fixture';
import { TalentAffectType, TalentState, TalentType } from './kinds';
import { TalentDecorator } from './TalentDecorator';
import { TalentMgr } from './TalentMgr';
import type { TalentNode } from './TalentNode';

function talents(): TalentNode[] {
  const nodes: TalentNode[] = [];
  TalentMgr.me.traverseAll((node) => void nodes.push(node));
  return nodes;
}

describe('the talents', () => {
  it('open from the top down, and are saved by level', () => {
    startBattles({});
    // The first two are the pair at the top, the third hangs below both, and the fourth comes
    // after that.
    const [left, right, middle, below] = talents();
    const states = () => [left, right, middle, below].map(({ state }) => state);
    const { can, cant, has } = TalentState;
    expect([talents().length, states()]).toEqual([24, [can, can, cant, cant]]);
    left.upgrade();
    expect(states()).toEqual([has, can, cant, cant]);
    right.upgrade();
    expect(states()).toEqual([has, has, can, cant]);
    expect(savedPlayer()._pr_talents).toEqual({ lv1001: 1, lv1002: 1 });
    // Nine calls after level 1 ask for level 10 at most; the level must stop at maxLevel, and
    // factor and cost must stay at their last entries instead of running past them.
    for (let i = 0; i < 9; i += 1) left.upgrade();
    expect([left.level, left.isMaxLevel, left.nextFactor, left.upgradeCost]).toEqual([
      left.maxLevel,
      true,
      left.factors.at(-1),
      left.costs.at(-1),
    ]);
    TalentMgr.me.revert();
    // Reverting drops the saved record altogether and leaves no zeros behind.
    expect([states(), savedPlayer()._pr_talents]).toEqual([[can, can, cant, cant], undefined]);
  });

  it('are worth a tip when the points are enough for one, and more than a few', () => {
    startBattles({});
    const [first, ...others] = talents();
    const tips = (cost: number, points: number) => {
      // Priced out of reach, so that the first talent alone decides.
      for (const node of others) node.costs.fill(999);
      first.costs[0] = cost;
      // Adds the difference, which may be negative, so that the bag holds exactly the given
      // points.
      ItemBag.me.addItem(ItemBag.TalentPoint, points - ItemBag.me.getItemNum(ItemBag.TalentPoint));
      return TalentMgr.me.refreshReminder();
    };
    // 20 points are too few for a tip even at a cost of 5; 21 are enough, and a cost of exactly 21
    // still counts as affordable, but 22 does not.
    expect([tips(5, 20), tips(21, 21), tips(22, 21)]).toEqual([false, true, false]);
  });
});

describe('a fighter', () => {
  it('has the talents of its species, its battle type and the holy ones', () => {
    startBattles({});
    const { attack, crit, speed } = TalentAffectType;
    const { small, big, god } = TalentType;
    const rows: [type: number, affectType: number, factor: number, vornType?: number][] = [
      [small, attack, 5, 1],
      [big, attack, 10],
      [small, attack, 50, 4],
      [god, attack, 50],
      [big, crit, 25],
      [big, speed, 50],
    ];
    const nodes = talents();
    // Each row turns one node into a talent of level 1, whose single factor is therefore the
    // current one.
    for (const [i, [type, affectType, factor, vornType]] of rows.entries()) {
      Object.assign(nodes[i], { type, affectType, factors: [factor], vornType, level: 1 });
    }
    // Only species 1 and the big type count here: the rows for species 4 and the holy ones would
    // lift attack far above 114. Crit is added, 0.25 + 0.25 = 0.5, while speed is multiplied and
    // cut, 101 * 1.5 = 151.5 to 151.
    const vorn = Object.assign(TableServer.vornTable.getVorn(10011)!, { atk: 100, critRate: 0.25, spe: 101 });
    const property = new TalentDecorator(new BaseProperty(vorn), vorn);
    // 5 and 10 percent are a little less than 15 together.
    expect([property.attack, property.crit, property.speed, property.skillRate]).toEqual([114, 0.5, 151, undefined]);
  });

  it('is an enemy as strong as its level wants it', () => {
    startBattles({});
    const enemy = Object.assign(TableServer.battleTable.getEnemyByID(1)!, {
      attack: 1234,
      hp: 77,
      skillHurts: [1, 2, 3],
    });
    // Attack is scaled and cut, 1234 * 0.8 = 987.2 to 987, while hit points keep their 77 at
    // factor 1. Skill hurts are not scaled and count from 1, so 3 means the last entry.
    const property = new EnemyLevelDecorator(new EnemyProperty(enemy), 0.8, 1);
    expect([property.attack, property.maxHp, property.getSkillHurt(3), property.hitBack]).toEqual([987, 77, 3, 0]);
  });
});
