import { AppSetting } from './AppSetting';
import { Util } from './Util';
import { isNull } from './values';

/**
 * At which debug levels something is closed: "all", or a text with the levels, such as "0,1". Nothing set is open
 * everywhere; of a record its `debug` counts.
 */
export type OccludeRule = string | { debug?: OccludeRule | null } | null | undefined;

/** Switches of the configuration that hide functions from review builds and the like. */
export class Occlude {
  static isOccluded(rule: OccludeRule): boolean {
    if (isNull(rule)) return false;
    if (typeof rule === 'object') return Occlude.isOccluded(rule.debug);
    return rule === 'all' || Util.parseInts(rule, true).includes(AppSetting.debugLevel);
  }

  static notOccluded(rule: OccludeRule): boolean {
    return !Occlude.isOccluded(rule);
  }
}
