import { frameClock } from '../../foundation/FrameClock';
import type { Ends, HostPromise } from './MiniGameHost';

/** Milliseconds that a question may take for which the host needs no player. */
export const longestSilence = 10_000;

/**
 * Calls a function of the host that answers later. One that is missing or throws has failed, and so has one that stays silent for
 * longer than the limit. Only the first end counts.
 */
export function askHost<Result>(
  call: (ends: Required<Pick<Ends<Result>, 'success' | 'fail'>>) => unknown,
  success: (result: Result) => void,
  fail: (error: unknown) => void,
  limit?: number,
): void {
  let isOver = false;
  const first =
    <Value>(end: (value: Value) => void) =>
    (value: Value) => {
      if (isOver) return;
      isOver = true;
      if (stopWaiting) stopWaiting();
      end(value);
    };
  const ends = { success: first(success), fail: first(fail) };
  const stopWaiting = limit && frameClock.later(limit, () => ends.fail('The host stays silent.'));
  try {
    call(ends);
  } catch (error) {
    // Over already, it is the game that threw, and not the host.
    if (isOver) throw error;
    ends.fail(error);
  }
}

/** The same for what answers by a promise of the host's own. The end never comes inside this call, not even a failure. */
export function awaitHost(
  call: () => HostPromise,
  success: () => void,
  fail: (error: unknown) => void,
  limit?: number,
): void {
  askHost((ends) => new Promise((resolve) => resolve(call())).then(ends.success, ends.fail), success, fail, limit);
}
