import { expect, it } from 'vitest';
import { loadTables } from '../data/fixture';
import { Cfg } from '../foundation/Cfg';
import { BattlegroundHelper } from './BattlegroundHelper';
import type { BattleVorn } from './fight/BattleVorn';
import { BattleAttackType, BattleHurtType } from './fight/kinds';
import { setDice } from './fixture';

it('reckons the power from what a fighter deals and stands', () => {
  loadTables();
  const power = (fightFactor: number, ...values: Parameters<typeof BattlegroundHelper.calculateFight>) => {
    Object.assign(Cfg.BattleCfg, { fightFactor, defendFactor: 0.5 });
    return BattlegroundHelper.calculateFight(...values);
  };
  expect(power(10, 500, 80, 0, 2, 0, 0, 0, 0, 0, 0, 1)).toBe(4000);
  expect(power(100, 1000, 100, 0.1, 2, 0.05, 0.1, 0, 0, 0.9, 0.9, 1)).toBe(1112);
  expect(power(100, 1000, 100, 0.1, 2, 0.05, 0.1, 0.1, 0.2, 0, 0, 1.5)).toBe(2167);
});

it('throws the dice for a blow: critical, missed, blocked or plain', () => {
  loadTables();
  Object.assign(Cfg.BattleCfg, { atkFloat: 0.1, critFactors: [1, 0.5, 0.5], defendFactor: 0.5, restraintHurtUp: 0.5 });
  const fighter = { attack: 100, crit: 0.2, critHurt: 2, dodge: 0.1, defend: 0.1, blindRate: 0, battleType: 1 };
  const vornInfo = { getSkillHurt: (targets: number) => 1 / targets, extraSkillHurt: 0.5 };
  const unit = (values: object) => ({ ...fighter, vornInfo, ...values }) as unknown as BattleVorn;
  const { critAttack, dodge, defend, normalAttack } = BattleAttackType;
  const cases: [dice: number[], targets: number, source: object, target: object, atkType: number, hurt: number][] = [
    [[0.2, 0.5, 0], 1, {}, {}, critAttack, 201],
    [[0.3, 0.5, 0], 1, {}, {}, dodge, 101],
    [[0.35, 0.5, 0], 1, {}, {}, defend, 51],
    [[0.35, 0.5, 0], 1, { blindRate: 0.1 }, {}, dodge, 101],
    [[0.5, 0, 0], 1, {}, {}, normalAttack, 91],
    [[0.5, 0.9999, 0.9999], 1, {}, {}, normalAttack, 115],
    [[0.5, 0.5, 0], 1, {}, { battleType: 2 }, normalAttack, 151],
    // A skill that hits two is less often critical.
    [[0.2, 0.5, 0], 2, {}, {}, dodge, 76],
  ];
  const helper = new BattlegroundHelper([]);
  for (const [dice, targets, source, target, atkType, hurt] of cases) {
    setDice(...dice);
    const record = helper.getAtkData(unit(source), unit(target), targets, BattleHurtType.normalHurt);
    expect([dice, record.atkType, record.hurt]).toEqual([dice, atkType, hurt]);
  }
});
