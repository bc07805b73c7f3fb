import type { Cell, SheetName } from '../../../world/tables/types';
import type { FastDict } from '../../foundation/ferrun/FastDict';
import { keyRows, readRows, SheetRow } from './SheetRow';
import { TableParser } from './TableParser';

/** An enemy: the looks and the skill of a vorn, with strengths of its own. */
export class EnemyBase extends SheetRow<'npc'> {
  readonly id = this._integer('id');
  readonly vornId = this._integer('vornId');
  readonly attack = this._integer('attack');
  readonly hp = this._integer('hp');
  readonly speed = this._integer('speed');
  readonly critRate = this._real('critRate');
  readonly dodgeRate = this._real('dodgeRate');
  readonly defendRate = this._real('defendRate');
  readonly critHurt = this._real('critHurt');
  readonly skillRate = this._real('skillRate');
  readonly skillHurts = this._numbers('skillHurts');

  constructor(cells: readonly Cell[]) {
    super('npc', cells);
  }
}

/** One fight. */
export class LevelBase extends SheetRow<'level'> {
  readonly id = this._integer('id');
  /** By place; 0 leaves the place empty. */
  readonly npcIds = this._numbers('npcIds');
  /** What the attack and the life of the enemy at each place are multiplied with. */
  readonly attackFactors = this._pieces('attackFactors');
  readonly hpFactors = this._pieces('hpFactors');
  /** Weights of a fossil of grade 0, 1 and 2. */
  readonly fossilProbArr = this._numbers('fossilProbArr');

  constructor(cells: readonly Cell[]) {
    super('level', cells);
  }

  /** A new list each time: who grants it may change it. */
  get rewards() {
    return this._rewards('rewards');
  }

  /** In place of `rewards` when the level is passed for the first time. */
  get firstRewards() {
    return this._rewards('firstRewards');
  }
}

/** Without cells it is an empty chapter, as the list of chapters shows one behind the last. */
export class ChapterBase extends SheetRow<'chapter'> {
  /** Absent from an empty chapter. */
  readonly id: number = this._cell('id');
  readonly name = this._text('name');
  /** Its fights, in the order of play. */
  readonly levels = this._numbers('levels');
  /** Power that a vorn must exceed to fight here. */
  readonly vaildFights = this._real('vaildFights');

  constructor(cells: readonly Cell[] = []) {
    super('chapter', cells);
  }

  get levelCount(): number {
    return this.levels.length;
  }

  /** A new list each time: who grants it may change it. */
  get rewards() {
    return this._rewards('rewards');
  }
}

export class BattleTable {
  private readonly _enemies = readSheet('npc', EnemyBase);
  private readonly _levels = readSheet('level', LevelBase);
  private readonly _chapters = readSheet('chapter', ChapterBase);

  getEnemyByID(id: number | string): EnemyBase | undefined {
    return this._enemies.getValue(id);
  }

  /** The first level for an id that no level has. */
  getLevelByID(id: number | string): LevelBase {
    return this._levels.getValue(id) ?? this._levels.getValue(1)!;
  }

  getChapterByID(id: number | string): ChapterBase | undefined {
    return this._chapters.getValue(id);
  }

  /** A new list, which the caller may extend. */
  getChapters(): ChapterBase[] {
    return this._chapters.values();
  }

  getChapterCount(): number {
    return this._chapters.size;
  }
}

function readSheet<Row extends { id: number | string }>(
  name: SheetName,
  Row: new (cells: readonly Cell[]) => Row,
): FastDict<Row> {
  return keyRows(readRows(TableParser.getTable(name)!, 1, Row), 'id');
}
