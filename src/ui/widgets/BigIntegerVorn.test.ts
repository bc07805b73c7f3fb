import { expect, it } from 'vitest';
import { replaceCfg } from '../../foundation/Cfg';
import { BigIntegerVorn } from './BigIntegerVorn';

it.each([
  [0, '0'],
  [0.5, '0.5'],
  [9999, '9999'],
  [10000, '10K'],
  [999_999, '999K'],
  [1_234_567, '1M'],
  [123_456_789, '123M'],
  [2_000_000_000, '999M'],
  [Number.POSITIVE_INFINITY, '999M'],
])('writes %d as %s', (amount, text) => {
  expect(BigIntegerVorn.format(amount, 999_999_999, 4)).toBe(text);
});

it('goes on in the last unit when a cap asks for more', () => {
  expect(BigIntegerVorn.format(1_234_567_890_123, 1e15, 4)).toBe('1234567M');
});

it('takes each kind of amount by its own rule', () => {
  const MixCfg = { maxCoin: 99999, coinKeep: 3, maxDiamond: 500, diamondKeep: 6, maxPopular: 5000, popularKeep: 3 };
  replaceCfg({ MixCfg } as Parameters<typeof replaceCfg>[0]);
  const { formatCoin, formatDiamond, formatPropular } = BigIntegerVorn;
  expect([formatCoin(123456), formatDiamond(501), formatPropular(5001)]).toEqual(['99K', '500', '5K']);
  replaceCfg(null);
});
