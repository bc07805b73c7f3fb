import { logIn } from '../data/fixture';
import { BuildingType } from '../data/kinds';
import { VornWhere } from '../data/records/VornSpeci';
import type { EnemyBase } from '../data/tables/BattleTable';
import { TableServer } from '../data/tables/TableServer';
import type { VornBase } from '../data/tables/VornBase';
import { Cfg } from '../foundation/Cfg';
import { setRandomSource } from '../foundation/random';
import { functionSlot } from '../park/services';
import { BattleMgr } from './BattleMgr';
import type { Battleground } from './fight/Battleground';
import { battleScreenSlot } from './services';
import { type TalentAffectType, TalentType } from './talents/kinds';
import { TalentMgr } from './talents/TalentMgr';
import { UnseenField } from './UnseenField';

/** For tests: these numbers fall in turn, again and again. */
export function setDice(...dice: number[]): void {
  let thrown = 0;
  setRandomSource(() => dice[thrown++ % dice.length]);
}

/** For tests: a player with so many of these vorns, by id, in the habitats. */
export function startBattles(vorns: Record<number, number>): void {
  const units = Object.entries(vorns).map(([id, num]) => ({ id: Number(id), num, where: VornWhere.Habitat }));
  const typeOf = ({ id }: { id: number }) => Math.floor((id % 10_000) / 10);
  const habitats = [...new Set(units.map(typeOf))].map((type) => ({
    type: BuildingType.habitat,
    vorn: { type, vorns: units.filter((unit) => typeOf(unit) === type) },
  }));
  logIn({ _SSDScene: { Building: [{ type: BuildingType.gate }, ...habitats] } });
  functionSlot.fill({ isFuncOpen: () => true });
  setDice(0.5);
}

/** Without luck, a blow deals the attack and 3. */
const plain = { critRate: 0, dodgeRate: 0, defendRate: 0 };

/**
 * For tests: these vorns stand before these enemies, with the values given here and without luck. A talent, by what it raises and
 * by how many percent, is for all of them.
 */
export function meet(
  own: [id: number, values: Partial<VornBase>][],
  foes: Partial<EnemyBase>[],
  talents: Partial<Record<TalentAffectType, number>> = {},
): { field: UnseenField; battleground: Battleground } {
  startBattles(Object.fromEntries(own.map(([id]) => [id, 1])));
  Object.assign(Cfg.BattleCfg, { restraintHurtUp: 0.25, atkFloat: 0.1 });
  for (const skill of Object.values(Cfg.BattleCfg.skillInfos)) skill.effectRate = 0.5;
  const { battleTable, vornTable } = TableServer;
  for (const [id, values] of own) Object.assign(vornTable.getVorn(id)!, plain, values);
  for (const [i, values] of foes.entries()) Object.assign(battleTable.getEnemyByID(i + 1)!, plain, values);
  const ones = foes.map(() => '1');
  const level = battleTable.getLevelByID(1);
  Object.assign(level, { npcIds: foes.map((_, i) => i + 1), attackFactors: ones, hpFactors: ones });
  TalentMgr.me.traverseAll((node) => {
    const factor = talents[node.affectType];
    if (factor) Object.assign(node, { type: TalentType.big, factors: [factor], level: 1 });
  });
  const field = new UnseenField();
  battleScreenSlot.fill(field);
  BattleMgr.me.startBattle(1);
  const battleground = BattleMgr.me.battleground!;
  battleground.addFriendVornByOneKey();
  return { field, battleground };
}
