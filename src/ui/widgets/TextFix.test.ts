/*
 * Checks the tables that `TextFix` gives to `Text`, by pretending to be one host after another.
 * They are shared by all texts, so they are taken back after each test.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { Text } from '../../engine/text/Text';
import { Platform } from '../../platform/Platform';
import { TextFix } from './TextFix';

type Flag = 'isLayaIDE' | 'isWeixinIDE' | 'isRealWeixin' | 'isQQ' | 'isTT' | 'isAndroid' | 'isIOS';
const flags: Flag[] = ['isLayaIDE', 'isWeixinIDE', 'isRealWeixin', 'isQQ', 'isTT', 'isAndroid', 'isIOS'];

afterEach(() => {
  vi.restoreAllMocks();
  Text.setMetrics();
  Text.setOffset();
});

/** Starts on a host that answers yes to these questions. */
function startOn(...host: Flag[]): Text {
  // Every flag is answered, also with no, so the machine that runs the tests has no say.
  for (const flag of flags) vi.spyOn(Platform, flag, 'get').mockReturnValue(host.includes(flag));
  Text.setOffset();
  TextFix.me.makeLayaTextAdapted();
  return new Text();
}

it('knows a height for every size, and none is lower than that of a smaller font', () => {
  const text = startOn('isLayaIDE');
  expect([text.measureFullHeight(11, false), text.measureFullHeight(60, false)]).toEqual([20, 82]);
  // Past the last measured size the function answers: 1.2748 * 61 + 5.2072 = 82.97.
  expect(text.measureFullHeight(61, false)).toBeCloseTo(82.97);
  for (const bold of [false, true]) {
    for (let size = 11; size <= 60; size += 1) {
      const [full, middle] = [text.measureFullHeight(size, bold), text.measureMiddleHeight(size, bold)];
      // Table values are whole pixels; a fraction would mean that a size had fallen through to the
      // function.
      expect(full % 1 || middle % 1).toBe(0);
      expect(full).toBeGreaterThanOrEqual(text.measureFullHeight(size - 1, bold));
      expect(middle).toBeGreaterThanOrEqual(text.measureMiddleHeight(size - 1, bold));
    }
  }
});

// Where two flags are set, the one asked first decides: the IDE before the real host, the
// mini-game before Android. Size 20.5 has no row and gets the function's 4, though 20 has 3.
it.each<[Flag[], size: number, normal: number, bold: number]>([
  [['isLayaIDE'], 14, 0, 1],
  [['isLayaIDE'], 60, -3, -3],
  [['isWeixinIDE', 'isRealWeixin'], 43, 10, 9],
  [['isRealWeixin'], 20, 3, 3],
  [['isRealWeixin'], 20.5, 4, 4],
  [['isTT', 'isAndroid'], 60, 4, 5],
  [['isIOS'], 30, -3, -3],
  [[], 30, 0, 0],
])('lifts letters on %j of size %d', (host, size, normal, bold) => {
  const text = startOn(...host);
  expect([text.measureOffset(size, false), text.measureOffset(size, true)]).toEqual([normal, bold]);
});
