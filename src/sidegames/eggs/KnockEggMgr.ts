import type { EggPrize } from '../../../world/tables/types';
import { RewardVO } from '../../data/rewards';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { GameDataKey } from '../../foundation/storageKeys';
import { TimeUtil } from '../../foundation/TimeUtil';
import { toNumber } from '../../foundation/values';
import { StorageEntry } from '../../link/store/StorageEntry';
import { functionSlot } from '../../park/services';

/** What is in the two eggs, and how often each may be knocked today. */
export class KnockEggMgr {
  private static _me: KnockEggMgr | null = null;

  private readonly _goldWeights = Cfg.KnockEggCfg.goldRwdPool.map(({ prob }) => prob);
  private readonly _silverWeights = Cfg.KnockEggCfg.silverRwdPool.map(({ prob }) => prob);

  static get me(): KnockEggMgr {
    KnockEggMgr._me ??= new KnockEggMgr();
    return KnockEggMgr._me;
  }

  // What comes out.

  getGoldRwd(): RewardVO {
    return drawPrize(Cfg.KnockEggCfg.goldRwdPool, this._goldWeights);
  }

  getSilverRwd(): RewardVO {
    return drawPrize(Cfg.KnockEggCfg.silverRwdPool, this._silverWeights);
  }

  // How often.

  get goldKnockCount(): number {
    return toNumber(StorageEntry.today.getValue(GameDataKey.KnockGoldCount, 0));
  }

  set goldKnockCount(count: number) {
    StorageEntry.today.setValue(GameDataKey.KnockGoldCount, count);
  }

  /** Free ones and others. */
  get silverKnockCount(): number {
    return toNumber(StorageEntry.today.getValue(GameDataKey.KnockSilverCount, 0));
  }

  set silverKnockCount(count: number) {
    StorageEntry.today.setValue(GameDataKey.KnockSilverCount, count);
  }

  getGoldRestTimes(): number {
    return Cfg.KnockEggCfg.goldTimes - this.goldKnockCount;
  }

  getSilverRestTimes(): number {
    return Cfg.KnockEggCfg.silverTimes + this.getFreeSilverRestTimes();
  }

  /** Below 0 once others than the free ones were made. */
  getFreeSilverRestTimes(): number {
    return Cfg.KnockEggCfg.freeTimes - this.silverKnockCount;
  }

  get knockCount(): number {
    return this.goldKnockCount + this.silverKnockCount;
  }

  get restKnockTimeToday(): number {
    return this.getGoldRestTimes() + this.getSilverRestTimes();
  }

  refreshReminder(): boolean {
    return functionSlot.use.isFuncOpen(Cfg.FuncList.knockEgg) && this.getSilverRestTimes() > 0;
  }

  // The pause of the silver egg. It is kept where the prize is: nobody waits for an egg that was lost.

  /** Nothing while there is no pause; one that has run out may be below 0. */
  getCDRestTime(): number | undefined {
    const end = toNumber(StorageEntry.remote.getValue(GameDataKey.KnockCDEndTime, 0));
    return end ? end - TimeUtil.nowTime : undefined;
  }

  /** 0 takes the pause away. */
  setCDEnd(time: number): void {
    StorageEntry.remote.setValue(GameDataKey.KnockCDEndTime, time);
  }

  get silverInCD(): boolean {
    return (this.getCDRestTime() ?? 0) > 0;
  }
}

function drawPrize(pool: readonly EggPrize[], weights: number[]): RewardVO {
  const { itemId, num, type } = pool[_Math.rand_weigth_array(weights)];
  return new RewardVO(itemId, num, type);
}
