import { BattlegroundHelper } from '../../src/battle/BattlegroundHelper';
import { BattleMgr } from '../../src/battle/BattleMgr';
import type { BattleVornInfo } from '../../src/battle/fight/BattleVornInfo';
import { battleScreenSlot } from '../../src/battle/services';
import { UnseenField } from '../../src/battle/UnseenField';
import { TableServer } from '../../src/data/tables/TableServer';
import { Cfg } from '../../src/foundation/Cfg';

const teamSize = 3;
/** Nobody fights on for more than this in a day. */
const mostFights = 60;

/** A level of a league, by its place there. */
export interface Place {
  chapter: number;
  index: number;
}

export interface Outcome {
  isWin: boolean;
  seconds: number;
  log: string[];
}

export const allPlaces = (): Place[] =>
  TableServer.battleTable.getChapters().flatMap(({ id, levels }) => levels.map((_, index) => ({ chapter: id, index })));

/**
 * How much the player minds the battle types when choosing a team: with 0 the strongest fight, above it those that beat the
 * enemies, below it those that are beaten.
 */
export type Care = -1 | 0 | 1;

function worth({ vornBase, fight, hp, maxHp }: BattleVornInfo, foes: readonly number[], care: Care): number {
  return fight * Math.sqrt(hp / maxHp) * 1.5 ** (care * advantage(vornBase.battleType, foes));
}

/** How many of these battle types it beats, less those that beat it. */
function advantage(own: number, foes: readonly number[]): number {
  const beats = (one: number, other: number) => BattlegroundHelper.getBattleTypeCfg(one)!.restraint.includes(other);
  return foes.reduce((sum, foe) => sum + Number(beats(own, foe)) - Number(beats(foe, own)), 0);
}

/** The battle type that does best there. */
export function bestTypeAt({ chapter, index }: Place): number {
  const foes = battleTypesOf(TableServer.battleTable.getChapterByID(chapter)!.levels[index]);
  const types = Cfg.BattleCfg.fight.map(({ type }) => type);
  return types.sort((a, b) => advantage(b, foes) - advantage(a, foes))[0];
}

function battleTypesOf(level: number): number[] {
  const { battleTable, vornTable } = TableServer;
  const enemies = battleTable.getLevelByID(level).npcIds.map((id) => battleTable.getEnemyByID(id)!);
  return enemies.map(({ vornId }) => vornTable.getVorn(vornId)!.battleType);
}

/** Opens the field and fights the present level there; null when nobody can. The field stays open, its result unseen. */
export function fight(care: Care): { field: UnseenField; outcome: Outcome } | null {
  const field = new UnseenField();
  battleScreenSlot.fill(field);
  const { me } = BattleMgr;
  const level = me.chapter.levels[me.levelProgress];
  me.startBattle(level);
  const battleground = me.battleground!;
  const foes = battleTypesOf(level);
  const team = battleground.awaitSoldiers
    .filter(({ isDead }) => !isDead)
    .sort((a, b) => worth(b, foes, care) - worth(a, foes, care))
    .slice(0, teamSize);
  for (const [i, record] of team.entries()) {
    battleground.placeIsChooseIndex = i;
    battleground.addFriendVornByChooseWay(record);
  }
  if (!team.length) return null;
  const seconds = field.fightOut();
  return { field, outcome: { isWin: field.result!.isWin, seconds, log: field.log } };
}

/** One fight of healthy vorns, of which nothing is kept. */
export function fightAt({ chapter, index }: Place, care: Care): Outcome | null {
  const { me } = BattleMgr;
  me.revert();
  me.dayHasRefresh = true;
  me.chapterId = chapter;
  me.levelProgress = index;
  const fought = fight(care);
  me.endBattle();
  me.revert();
  return fought?.outcome ?? null;
}

/** From the first level on, until nobody is left who could fight; answers how many levels were won. */
export function fightAllDay(): number {
  const { me } = BattleMgr;
  me.revert();
  me.dayHasRefresh = true;
  let won = 0;
  for (let fights = 0; fights < mostFights && me.levelProgress < me.chapter.levelCount; fights += 1) {
    const fought = fight(1);
    fought?.field.goOn();
    me.endBattle();
    if (!fought) break;
    won += Number(fought.outcome.isWin);
  }
  me.revert();
  return won;
}
