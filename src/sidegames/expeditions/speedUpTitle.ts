import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';

/** What a speed-up does for an expedition of the usual length. */
export function speedUpTitle(): string {
  const { reduceTime, time } = Cfg.ExploreCfg;
  return reduceTime * 3600 >= time ? ttt('立刻完成') : ttt('加速{0}小时', reduceTime);
}
