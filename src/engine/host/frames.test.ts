import { expect, it, vi } from 'vitest';
import { findRequestFrame } from './frames';

it('asks for frames by any name that the host has for it', () => {
  const webkitRequestAnimationFrame = vi.fn();
  const callback = () => {};
  findRequestFrame({ webkitRequestAnimationFrame })(callback);
  expect(webkitRequestAnimationFrame).toHaveBeenCalledWith(callback);
});

it('makes frames of a sixtieth of a second where the host has none, without a time stamp', () => {
  vi.useFakeTimers();
  const callback = vi.fn();
  findRequestFrame({})(callback);
  vi.advanceTimersByTime(15);
  expect(callback).not.toHaveBeenCalled();
  vi.advanceTimersByTime(2);
  expect(callback).toHaveBeenCalledExactlyOnceWith();
  vi.useRealTimers();
});
