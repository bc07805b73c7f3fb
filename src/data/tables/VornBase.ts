import type { Cell } from '../../../world/tables/types';
import { collectionBuffSlot, fightSlot } from '../services';
import { CollectionBuffType } from './CollectionTable';
import { NpcBase, NpcUsage } from './NpcBase';

/** The first species that counts as holy. */
export const holyType = 100;

/** A vorn of one species at one level. The next level has the next id. */
export class VornBase extends NpcBase<'vorn'> {
  readonly type = this._integer('type');
  readonly level = this._integer('level');
  /** What each one adds to the park's popularity while it lives in a habitat. */
  readonly popularity = this._integer('popularity');
  readonly battleType = this._integer('battleType');
  readonly atk = this._integer('atk');
  readonly hp = this._integer('hp');
  readonly spe = this._integer('spe');
  readonly critRate = this._real('critRate');
  readonly critHurt = this._real('critHurt');
  readonly dodgeRate = this._real('dodgeRate');
  readonly defendRate = this._real('defendRate');
  /** Only some have a skill: a key of the battle's list, and the chance that it comes. */
  readonly skillId: string | undefined = this._cell('skillId') ?? undefined;
  readonly skillRate: number | undefined = this._cell('skillRate') ?? undefined;
  readonly skillHurts = this._numbers('skillHurts');
  readonly fightFactor = this._real('fightFactor');
  /** Park level from which two of these merge. */
  readonly parkLevel = this._integer('parkLevel');
  /** Price of the merge; a count of 0 says that there is no next level yet. */
  readonly upgradeCost = this._pair('upgradeCost');
  /** The fossils of the skeleton. */
  readonly parts = this._packed('parts');
  readonly jigsaw = this._text('jigsaw');
  readonly icon = this._text('icon');
  readonly illustration = this._text('illustration');
  /** Shown instead of the illustration while the player has none. */
  readonly silhouette = this._text('silhouette');
  readonly headIcon = this._text('headIcon');
  readonly hpHeight = this._real('hpHeight');
  readonly shadowWidth = this._real('shadowWidth');
  /** From the middle of its feet to the tip of its muzzle. */
  readonly faceReach = this._real('faceReach');
  /** Size of the figure where a screen shows it alone. */
  readonly modelScale = this._real('modelScale');
  readonly sortNumber = this._integer('sortNumber');
  /** Popularity for lighting it in the illustration book. */
  readonly lightenPopularity = this._integer('lightenPopularity');
  /** Its level as a picture. */
  readonly badge = this._text('badge');
  /** How it looks before a fight, when it has fallen in one, as a reward, and while none of its bones has been found. */
  readonly fierce = this._text('fierce');
  readonly dizzy = this._text('dizzy');
  readonly merry = this._text('merry');
  readonly asleep = this._text('asleep');

  private _fight: number | null = null;

  constructor(cells: readonly Cell[]) {
    super(NpcUsage.Vorn, 'vorn', cells);
  }

  /** What two of these merge into. */
  get nextID(): number {
    return this.id + 1;
  }

  get isGodVorn(): boolean {
    return this.type >= holyType;
  }

  /** The price of the merge, lowered by the collectibles. */
  get upgradeCostAfterBuff(): number {
    const thousandths = Math.max(0, 1 - collectionBuffSlot.use.getBuffByType(CollectionBuffType.vornMergeCost)) * 1000;
    return Math.floor((this.upgradeCost.num * thousandths) / 1000);
  }

  /** Power in a fight. */
  get fight(): number {
    this._fight ??= fightSlot.use.calculateFight(
      this.hp,
      this.atk,
      this.critRate,
      this.critHurt,
      this.dodgeRate,
      this.defendRate,
      0,
      0,
      this.skillRate ?? 0,
      0,
      this.fightFactor,
    );
    return this._fight;
  }
}
