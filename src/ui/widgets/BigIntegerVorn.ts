import { Cfg } from '../../foundation/Cfg';

/** Short texts for large amounts: 12K, 3M. Caps and lengths stand in the configuration. */
export class BigIntegerVorn {
  static readonly units: readonly string[] = ['K', 'M'];

  static formatCoin(amount: number): string {
    return BigIntegerVorn.format(amount, Cfg.MixCfg.maxCoin, Cfg.MixCfg.coinKeep);
  }

  static formatDiamond(amount: number): string {
    return BigIntegerVorn.format(amount, Cfg.MixCfg.maxDiamond, Cfg.MixCfg.diamondKeep);
  }

  static formatPropular(amount: number): string {
    return BigIntegerVorn.format(amount, Cfg.MixCfg.maxPopular, Cfg.MixCfg.popularKeep);
  }

  /** Never more than the cap. What has more than `length` digits loses its last threes, as few as leave fewer than that. */
  static format(amount: number, cap: number, length: number): string {
    const { units } = BigIntegerVorn;
    const value = Math.min(amount, cap);
    const digits = String(Math.floor(Math.abs(value))).length;
    if (digits <= length) return String(value);
    // Beyond the last unit the number in front of it grows.
    const threes = Math.min(Math.floor((digits - length) / 3) + 1, units.length);
    return Math.floor(value / 1000 ** threes) + units[threes - 1];
  }
}
